/*
 * Shows the layers, jars and boxes of a level's board at rest and while they are hit. Boards are
 * drawn as text, a sign for each cell, and the shared Legend says what a sign holds; Show hands
 * both to Boards. Boards.Hit and Boards.Swap then act on cells given as row and column, with rows
 * counted from the bottom of the drawing. Films or comparisons record what comes of it.
 */
using Brisklume;

/// <summary>What lies under the pieces, and what is hidden below: at rest, when it is hit, and when it spreads.</summary>
static class Layers
{
    const string Legend = """
        _: { }
        i: { element: Jelly, addition: IceLayer }
        I: { element: Jelly, addition: { type: IceLayer, hp: 2 } }
        t: { element: Jelly, addition: Tiles }
        T: { element: Jelly, addition: { type: Tiles, hp: 2 } }
        U: { element: Jelly, addition: { type: Tiles, hp: 3 } }
        h: { element: Jelly, addition: Honey }
        H: { addition: Honey }
        d: { element: Jelly, addition: Cloud }
        c: { element: Jelly, addition: { type: Cloud, hp: 2 } }
        f: { element: Jelly, addition: { type: Cloud, hp: 3 } }
        D: { addition: { type: Cloud, hp: 2 } }
        C: { addition: { type: Cloud, hp: 3 } }
        E: { addition: { type: Cloud, hp: 1 } }
        R: { addition: { type: Cloud, hp: 1 }, roadNode: { entrySide: 8, exitSide: 16 } }
        1: { addition: IceLayer }
        2: { addition: { type: IceLayer, hp: 2 } }
        3: { addition: Tiles }
        4: { addition: { type: Tiles, hp: 2 } }
        5: { addition: { type: Tiles, hp: 3 } }
        j: { element: Jelly, Jam: true }
        e: { element: Jelly Blue, Jam: true }
        m: { Jam: true }
        J: { element: JamJar }
        K: { element: { type: HoneyJar, subType: 1 } }
        L: { element: { type: HoneyJar, subType: 2 } }
        A: { element: { type: AntiqueBox, hp: 1 }, collection: { type: Antique, direction: 1, rowSpan: 1, colSpan: 1 } }
        B: { element: { type: AntiqueBox, hp: 5 }, collection: { type: Antique, direction: 1, rowSpan: 1, colSpan: 1 } }
        O: { element: { type: AntiqueBox, hp: 5 } }
        M: { element: { type: MiceBox, hp: 1 }, collection: { type: Mice, direction: 1, rowSpan: 1, colSpan: 1 } }
        """;

    static LevelController Show(Page page, string board, string targets = "Jelly Red: 10", float size = 4) =>
        Boards.Show(page, board, Legend, targets, size);

    /// <summary>Each layer by itself and below a piece, as thick as it can be and thinner.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void LayersAtRest(Page page) => Show(page, """
        . . . . . . . . . .
        I i U T t h d j j J
        2 1 5 4 3 H C m m K
        I I U U t H D m j L
        i i T t t h R c f .
        """, size: 2.8f);

    /// <summary>Each layer loses one.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void LayersBreak(Page page)
    {
        var level = Show(page, """
            . . . . . . . .
            I i U T t h D C
            2 1 5 4 3 H E R
            . . . . . . . .
            """, "Tiles: 20", 2.5f);
        // Hits each cell of the two middle rows once, sixteen in all, so a layer with hp 3 loses
        // one step and is not cleared.
        Boards.Hit(level, (2, 0), (2, 1), (2, 2), (2, 3), (2, 4), (2, 5), (2, 6), (1, 0), (1, 1), (1, 2), (1, 3), (1, 4), (1, 5), (1, 6), (1, 7), (2, 7));
        page.Film("moments", 12, 0.9, 3);
    }

    [Page(Width = 1920, Height = 1080)]
    static void HoneyRuns(Page page)
    {
        var level = Show(page, """
            . . . . . . . . .
            . . . . i . . . .
            . . . . . . L . .
            . . K . . - . . .
            . . . . . . . . .
            . . . . . . . . .
            """, size: 3.4f);
        // Rows count from below: the K in the fourth line of six is at row 2, column 2, and the L
        // in the third line at row 3, column 6.
        Boards.Hit(level, (2, 2), (3, 6));
        page.Film("moments", 12, 1.2, 3);
    }

    /// <summary>A match takes jam along, and full jars throw it.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void JamSpreads(Page page)
    {
        // The configuration and the languages are loaded before the board is shown; the wait has
        // no upper limit and ends only when the languages are there.
        GameConfig.Instance!.Load();
        while (!LangConfig.Current.IsLoaded) page.Pass(0.1);
        var level = Show(page, """
            r b g b g b r b g
            b g r J r g r b r
            r b b r J b r g r
            b r g b r r b b g
            r b g e y g r g r
            b r b r e e b r b
            """, "Jam: 40", 3.4f);
        // Swaps the b in the bottom row with the g above it. Row 1 then has b, b and e side by
        // side, three blue ones, and e brings the jam into the match.
        Boards.Swap(level, 0, 2, 1, 2);
        page.Film("match", 12, 1.2, 3);
        // Three hits for each of the two jars, J at row 4, column 3 and J at row 3, column 4.
        Boards.Hit(level, (4, 3), (4, 3), (4, 3), (3, 4), (3, 4), (3, 4));
        page.Film("jar", 12, 1.9, 3);
        page.Pass(1.5);
    }

    /// <summary>Toys under ice and tiles, an antique and a mouse in their boxes.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void HiddenThings(Page page)
    {
        // Written out in full because Show takes no collections. With two dollar signs single
        // braces stay plain text and double ones insert a value. ReplaceLineEndings indents the
        // later lines of the legend by two, so that they stay beneath "legend:" like the first.
        var level = Boards.Show($$"""
            moves: 20
            targets: { ToyDuck: 3, ToyUnicorn: 4, Mice: 1 }
            colors: [Red, Blue, Green, Yellow, Purple, Pink]
            grid:
              collections:
                - { type: 1, direction: 1, row: 0, col: 0, rowSpan: 4, colSpan: 3 }
                - { type: 1, direction: 1, row: 0, col: 3, rowSpan: 3, colSpan: 2 }
                - { type: 1, direction: 1, row: 0, col: 5, rowSpan: 2, colSpan: 1 }
                - { type: 1, direction: 1, row: 3, col: 3, rowSpan: 1, colSpan: 1 }
                - { type: 2, direction: 1, row: 0, col: 6, rowSpan: 2, colSpan: 2 }
                - { type: 2, direction: 1, row: 2, col: 5, rowSpan: 1, colSpan: 1 }
                - { type: 1, direction: 4, row: 3, col: 4, rowSpan: 1, colSpan: 2 }
            legend:
              {{Legend.ReplaceLineEndings("\n  ")}}
            board: |
              . . . . . . . . .
              3 3 3 3 3 3 . . A
              4 3 3 1 2 2 . . .
              3 3 3 2 2 3 1 1 M
              3 3 3 1 1 3 1 1 .
            """);
        new SceneObject("Curves").Add<WqKit.AnimCurveManager>();
        page.Camera.Size = 3;
        page.Pass(0.1);
        page.Shoot("covered");
        Boards.Hit(level, (0, 0), (1, 1), (2, 2), (3, 0), (0, 3), (2, 3), (0, 5), (0, 6), (1, 7));
        page.Pass(0.8);
        page.Shoot("half");
        // Clears what the hits have left. A cover with hp 2 needs more than one crush, so a cell
        // is repeated until it has no addition left.
        foreach (var cell in new ActiveCellWalk(level.level!.currGrid!))
            while (cell.addition is { } cover) Engine.Instance.CrushAddition(cover, true);
        // The boxes of the antique and the mouse, A and M in the last column, both with hp 1, so
        // one hit is enough.
        Boards.Hit(level, (3, 8), (1, 8));
        page.Film("light", 24, 3.2, 4);
    }

    /// <summary>One hit after the other takes a plank off. Only one of the boxes holds something.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void AntiqueBehindPlanks(Page page)
    {
        var level = Show(page, """
            . . . . .
            . B . O .
            . . . . .
            """, "Antique: 2", 1.7f);
        // Four pictures make a round: the first hits both boxes, the others watch, and the last
        // waits longer before the next hit. Six rounds stand against hp 5, so the hits outlast the
        // planks.
        page.Compare("planks", 24, i =>
        {
            if (i % 4 == 0) Boards.Hit(level, (1, 1), (1, 3));
            page.Pass(i % 4 == 3 ? 0.5 : 0.15);
        }, 4);
    }
}
