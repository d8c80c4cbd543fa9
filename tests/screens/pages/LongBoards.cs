/*
 * Shows boards through the camera that belongs to the board, and not through a fixed one, to see
 * what happens at the window's edges. Show builds the level from its text and ties the page's
 * camera to the controller's gridCamera; each page then lets time pass and shoots. The first two
 * pages catch the flight at the beginning of a level, and the last one lays a shade over a board
 * that has no flight.
 */
using Brisklume;

/// <summary>Boards that are larger than what the camera shows of them.</summary>
static class LongBoards
{
    /// <summary>The page looks where the camera of the board does.</summary>
    static LevelController Show(Page page, string level)
    {
        var controller = Boards.Show(level);
        // Without keeping its place in the world, the page's camera takes its pose from the
        // gridCamera and moves along with it. The controller must exist before, and the page's
        // camera has no path of its own.
        page.Camera.Object.SetParent(controller.gridCamera.Object, keepWorld: false);
        // The size is half the height of the view, so 9.2 cells are seen: the 7 rows that the two
        // larger boards ask for, and a margin.
        page.Camera.Size = 4.6f;
        // Puts the board at the origin, so that places in the world and on the board agree; the
        // shade in BoardOfChosenCells is placed by this.
        controller.Object.Position = default;
        return controller;
    }

    /// <summary>The flight over a board with all kinds of edges, at whole cells and between them.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void LongBoardPreview(Page page)
    {
        // The board has 25 columns and 10 rows, while the camera is told of 9 and 7, so it must
        // travel both ways. The numbers in cameraMoveSequenceLevelBegin are found again as
        // cameraTarget on the cells 1, 2 and 3 of the legend; a stop that is added there needs
        // such a cell. Gaps, shafts and exits are spread about to give many kinds of edges.
        Show(page, """
            moves: 20
            targets: { MusicNote: 3 }
            colors: [Red, Blue, Green, Yellow, Purple, Pink]
            grid: { cameraRowCount: 7, cameraColCount: 9, cameraMoveSequenceLevelBegin: "1|2|-3|1" }
            legend:
              1: { element: Jelly, cameraTarget: 1 }
              2: { element: Jelly, cameraTarget: 2 }
              3: { element: Jelly, cameraTarget: 3 }
              N: { element: MusicNote }
              E: { element: Jelly, isExit: true }
              W: { element: { type: Waffle, hp: 3 } }
              i: { addition: IceLayer, element: Jelly }
              j: { element: Jelly, Jam: true }
              "|": { isShaft: true }
            board: |
              - - . . . . . . . . . N . . - - - - - - - - - - -
              - . . . . . . . . . . . . . . . - - . . N . . - -
              . . . . N . . . . W W . . . . . . . . . . . . . -
              . . - . . . - . . W W . - - . . . . - . . . . . .
              . . . . 1 . . . . . . . - 2 . . . . . . . . . . .
              . . . . . . . . i i . . . . . . . . . . 3 . . . .
              . . . . . . . . i i . . . . . W W . . . . . . . .
              - . . . . . j j j . . . . . . W W . . . - - . . -
              - - . . E . - - . . . E . . - - . . . . E . . - -
              - - - - - - - - - - - - - - - - . . . . . . - - -
            """);
        // A tiny step only, so that "begin" shows the board before the flight has got anywhere.
        page.Pass(0.02);
        page.Shoot("begin");
        // Four pictures within a quarter of a second catch the camera between whole cells; the
        // next film covers the rest of the way.
        page.Film("slow", 4, 0.25, 2);
        page.Film("flight", 12, 4.7, 3);
    }

    /// <summary>All that lies on a board ends where the window does.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void LongBoardOfLayers(Page page)
    {
        // The 7 rows fit the camera, but the 13 columns don't fit its 6, so the layers are cut at
        // the sides. The eight conveyor cells form a ring, a c c d above and h f f e below: each
        // outDirection is the inDirection of the next cell, such as 2 from d to e, and h leads
        // back to a with 1. Whoever changes one of them must change its neighbour too.
        Show(page, """
            moves: 20
            targets: { MusicNote: 1 }
            colors: [Red, Blue, Green, Yellow, Purple, Pink]
            grid:
              cameraRowCount: 7
              cameraColCount: 6
              cameraMoveSequenceLevelBegin: "1|2"
              borders:
                "9": { "2": { isSteady: true }, "4": { isSteady: true }, "6": { isSteady: true }, "8": { isSteady: true }, "10": { isSteady: true } }
                "8": { "7": { isSteady: true } }
            legend:
              "|": { isShaft: true }
              1: { element: Jelly, cameraTarget: 1, cameraTargetOffset: 4 }
              2: { element: Jelly, cameraTarget: 2, cameraTargetOffset: 4 }
              p: { element: Jelly, teleId: 1 }
              q: { element: Jelly, teleId: 2 }
              3: { element: MusicNote, isExit: true }
              4: { element: Jelly, isExit: true }
              a: { element: Jelly, conveyor: { outDirection: 4, inDirection: 1 } }
              c: { element: Jelly, conveyor: { outDirection: 4, inDirection: 4 } }
              d: { element: Jelly, conveyor: { outDirection: 2, inDirection: 4 } }
              e: { element: Jelly, conveyor: { outDirection: 3, inDirection: 2 } }
              f: { element: Jelly, conveyor: { outDirection: 3, inDirection: 3 } }
              h: { element: Jelly, conveyor: { outDirection: 1, inDirection: 3 } }
              C: { element: Jelly, curtain: { isOpen: false } }
              E: { element: CottonCandy }
              G: { element: Lock Red }
              "#": { element: Jelly, obstacle: Chain Red }
              l: { roadNode: { entrySide: 8, exitSide: 16 } }
              D: { addition: IceLayer, collection: { type: ToyDuck, direction: 1, rowSpan: 1, colSpan: 1 } }
              "+": { element: Jelly, obstacle: { type: Container, hp: 3 } }
              J: { element: Jelly, Jam: true }
            board: |
              J . a c c d J J G # # J J
              J . h f f e J . . . # . J
              . E E E E . . . . . . p -
              . E 1 E . . . . + 2 + . |
              4 . . . C . . . C . . q .
              . + + + . . . . . . . . .
              l l l l l l l l l 3 . D D
            """);
        page.Pass(0.1);
        page.Shoot("begin");
        // Together with the 0.1 before, this is 0.46 after the start, while the camera is still on
        // its way.
        page.Pass(0.36);
        page.Shoot("flight");
        page.Pass(2);
    }

    /// <summary>Only the cells on which a booster can be used stay light.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void BoardOfChosenCells(Page page)
    {
        // The cells marked "_" have no content of their own in the legend. They are strewn among
        // the filled ones, so that light and dark cells meet along many edges.
        var level = Show(page, """
            moves: 20
            targets: { Jelly Red: 10 }
            colors: [Red, Blue, Green, Yellow, Purple, Pink]
            legend:
              _: { }
              S: { element: { type: Stone, hp: 2 } }
            board: |
              . . . _ . . . . .
              . _ . . . . _ _ .
              . . . . . _ _ _ _
              . . _ _ . . _ . _
              . _ . . _ _ . . .
              _ . . . . . . . .
            """);
        // Centred on (4, 3) with a size of 20 by 12, it reaches from -6 to 14 and from -3 to 9,
        // well past the 9 by 6 cells of the board.
        var shade = new SceneObject("Shade") { LocalPosition = new(4, 3, 0), LocalScale = new(20, 12, 1) }.Add<Sprite>();
        (shade.Picture, shade.Color, shade.SortingLayer) = (Picture.White, Color.Parse("#4b2e1c9d"), "AboveGrid");
        // The shade is drawn only outside the marks, so a marked cell stays light. The marks come
        // with Show below; the shade alone would darken the whole board.
        shade.Mask = new(MaskMode.Outside, GridMaskForUseProp.Mark);
        page.Pass(0.1);
        level.gridMaskForUseProp!.Show();
    }
}
