/*
 * Shows conveyor belts of many shapes and loads on one board, first at rest and then during one
 * step. Show puts the shared legend and a drawn board into the text of a level, and Boards.Show
 * opens it. The page then gives the engine the command that moves the belts, without a player's
 * move.
 */
using Brisklume;

/// <summary>Conveyor belts at rest, and running with all that lies on them.</summary>
static class Belts
{
    /// <summary>
    /// Read against the board as it is drawn, 1 is up, 2 down, 3 left and 4 right, and inDirection
    /// is the way a thing travels as it enters the cell. Equal values make a straight piece,
    /// unequal ones a corner: 3 is entered to the right and left downwards. The closing quotes
    /// stand two columns left of the entries, so each keeps two spaces and nests under "legend:".
    /// </summary>
    const string Legend = """
          1: { element: Jelly, conveyor: { outDirection: 4, inDirection: 1 } }
          2: { element: Jelly, conveyor: { outDirection: 4, inDirection: 4 } }
          3: { element: Jelly, conveyor: { outDirection: 2, inDirection: 4 } }
          4: { element: Jelly, conveyor: { outDirection: 2, inDirection: 2 } }
          5: { element: Jelly, conveyor: { outDirection: 3, inDirection: 2 } }
          6: { element: Jelly, conveyor: { outDirection: 3, inDirection: 3 } }
          7: { element: Jelly, conveyor: { outDirection: 1, inDirection: 3 } }
          8: { element: Jelly, conveyor: { outDirection: 1, inDirection: 1 } }
          i: { element: Jelly, addition: { type: IceLayer, hp: 2 }, conveyor: { outDirection: 4, inDirection: 4 } }
          t: { element: Jelly, addition: { type: Tiles, hp: 2 }, conveyor: { outDirection: 2, inDirection: 2 } }
          j: { element: Jelly, Jam: true, conveyor: { outDirection: 3, inDirection: 3 } }
          p: { element: Jelly, obstacle: Pretzel, conveyor: { outDirection: 4, inDirection: 4 } }
          d: { element: Jelly, dyeRug: 2, conveyor: { outDirection: 3, inDirection: 3 } }
          h: { element: Jelly, addition: Honey, conveyor: { outDirection: 1, inDirection: 1 } }
          w: { element: { type: Waffle, hp: 3 }, conveyor: { outDirection: 3, inDirection: 3 } }
          _: { conveyor: { outDirection: 4, inDirection: 4 } }
          a: { element: Jelly, conveyor: { outDirection: 2, inDirection: 3 } }
          b: { element: Jelly, conveyor: { outDirection: 4, inDirection: 2 } }
          c: { element: Jelly, conveyor: { outDirection: 1, inDirection: 4 } }
          e: { element: Jelly, conveyor: { outDirection: 3, inDirection: 1 } }
          I: { element: Jelly, conveyor: { outDirection: 4, inDirection: 4, teleInId: 1 } }
          O: { element: Jelly, conveyor: { outDirection: 4, inDirection: 4, teleOutId: 1 } }
          U: { element: Jelly, conveyor: { outDirection: 4, inDirection: 4, teleInId: 2 } }
          V: { element: Jelly, conveyor: { outDirection: 4, inDirection: 4, teleOutId: 2 } }
          X: { element: Jelly, conveyor: { outDirection: 4, inDirection: 4, teleInId: 3 } }
          Y: { element: Jelly, conveyor: { outDirection: 4, inDirection: 4, teleOutId: 3 } }
        """;

    static LevelController Show(Page page, string board)
    {
        // Braces mark inserted values in this string, so the literal ones around the targets are
        // inserted as text. Line breaks in the board get two more spaces, as every row must stay
        // indented under "board: |".
        var level = Boards.Show($"""
            moves: 20
            targets: {"{"} Jelly Red: 10 {"}"}
            colors: [Red, Blue, Green, Yellow, Purple, Pink]
            legend:
            {Legend}
            board: |
              {board.ReplaceLineEndings("\n  ")}
            """);
        page.Pass(0.2);
        return level;
    }

    [Page(Width = 1920, Height = 1080)]
    static void BeltsOfAllKinds(Page page)
    {
        var level = Show(page, """
            1 i p _ 2 3 . . . . a e .
            8 1 2 2 3 t . . . . b c .
            8 8 . . 4 4 . . . . . . .
            h 7 j 6 5 4 - . . 1 3 . .
            7 w d 6 6 5 - Y U 8 4 V X
            - . . . . . - . . 7 5 . .
            O 2 2 2 I - - . . . . . .
            """);
        page.Camera.Size = 4.2f;
        page.Shoot("rest");
        // The step is asked for by hand, so the engine is also told that the board is no longer at
        // rest.
        Engine.Instance.AddCommand(new ConveyorMoveCmd(level.level!.currGrid!.conveyorBelts!));
        Engine.Instance.isStable = false;
        // Six pictures over 0.2 seconds are 0.04 apart; the first shows the belts before they
        // move.
        page.Film("running", 6, 0.2, 2);
    }
}
