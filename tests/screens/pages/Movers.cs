/*
 * Sets up small boards from letters and films the pieces on them that move without being swapped.
 * Show adds the shared legend to a board; the page then clears cells or adds commands on the one
 * Engine, marks it as not stable so that it works on the board again, and films what follows.
 * Cells are addressed by row and column from 0, with row 0 at the bottom of the drawn board.
 */
using Brisklume;

/// <summary>What leaves the board, rises, floats or runs by itself: eight moments of each.</summary>
static class Movers
{
    /// <summary>
    /// Case matters here: A to D are mouse boxes with hp 4 to 1, while a, t, c and d are the same
    /// boxes with a mouse inside. A new letter must not take one that the boards already use for
    /// plain pieces, such as b or r.
    /// </summary>
    const string Legend = """
        N: { element: MusicNote }
        M: { element: { type: MusicNote, subType: 2 } }
        K: { element: { type: MusicNote, subType: 3 } }
        O: { element: MusicNote, obstacle: Bubble }
        e: { element: Jelly, isExit: true }
        1: { element: Climber Red }
        2: { element: Climber Blue }
        3: { element: Climber Yellow }
        i: { element: Jelly Green, teleId: 1 }
        o: { element: Climber Pink, teleId: 2 }
        "|": { isShaft: true }
        J: { element: BubbleNozzle }
        j: { element: { type: BubbleNozzle, hp: 101 } }
        Q: { element: { type: BubbleNozzle, hp: 100 } }
        =: { element: Jelly Red, obstacle: Bubble }
        A: { element: { type: MiceBox, hp: 4 } }
        B: { element: { type: MiceBox, hp: 3 } }
        C: { element: { type: MiceBox, hp: 2 } }
        D: { element: { type: MiceBox, hp: 1 } }
        a: { element: { type: MiceBox, hp: 4 }, collection: { type: Mice, direction: 1, rowSpan: 1, colSpan: 1 } }
        t: { element: { type: MiceBox, hp: 3 }, collection: { type: Mice, direction: 1, rowSpan: 1, colSpan: 1 } }
        c: { element: { type: MiceBox, hp: 2 }, collection: { type: Mice, direction: 1, rowSpan: 1, colSpan: 1 } }
        d: { element: { type: MiceBox, hp: 1 }, collection: { type: Mice, direction: 1, rowSpan: 1, colSpan: 1 } }
        v: { element: FlyMob Red }
        w: { element: FlyMob Purple }
        x: { element: FlyMob Yellow }
        z: { element: FlyMob Blue }
        U: { element: Jelly Green, nozzle: { position: 2 } }
        L: { element: Jelly Yellow, nozzle: { position: 3 } }
        R: { element: Jelly Blue, nozzle: { position: 4 } }
        """;

    static LevelController Show(Page page, string board, string targets = "Jelly Red: 10", string more = "") =>
        Boards.Show(page, board, Legend, targets, more: more);

    /// <summary>A match below them lets three notes out.</summary>
    [Page(Width = 1920, Height = 1200)]
    static void Exits(Page page)
    {
        var level = Show(page, """
            g y g b r y g
            b M b N g K b
            g r r b r g y
            b e e r e e g
            """, "MusicNote: 3");
        page.Camera.Size = 2.7f;
        page.Shoot("rest");
        // Rows 0 and 1 are the exits and the pieces on them. Clearing both in these columns frees
        // the way for the notes, which stand in row 2.
        foreach (var col in (ReadOnlySpan<int>)[1, 2, 4, 5])
            for (var row = 0; row < 2; row++) Engine.Instance.EliminateCell(level.level!.currGrid![row, col], ElimSource.Undefined);
        // The cells were cleared directly, without a swap, so the engine has to be told that there
        // is work to do.
        Engine.Instance.isStable = false;
        page.Pass(0.55);
        page.Film("leave", 16, 1.8);
    }

    /// <summary>After a move they rise past what lies above them, through a portal and over a gap; at the top they are gone.</summary>
    [Page(Width = 1920, Height = 1700)]
    static void Balloons(Page page)
    {
        var level = Show(page, """
            g 1 g b r y i
            b g b 2 g g -
            y r r 3 2 y o
            r b 1 g r | y
            g y g b r 1 g
            """, "Climber: 5");
        page.Camera.Size = 3.4f;
        page.Shoot("rest");
        // No piece is swapped here. The flag makes the round count as one with a move, which is
        // what the climbers wait for.
        Engine.Instance.round.isSwapDoneThisRound = true;
        Engine.Instance.isStable = false;
        page.Film("rise", 16, 1.2);
        // These are the places after the rise, one row above those drawn: the 2 from 3, 3 is now
        // at 4, 3, the 3 from 2, 3 at 3, 3, and the 1 from 1, 2 at 2, 2. Another board or a
        // shorter film before this would need other cells.
        foreach (var (row, col) in (ReadOnlySpan<(int, int)>)[(4, 3), (3, 3), (2, 2)]) Engine.Instance.EliminateCell(level.level!.currGrid![row, col], ElimSource.Match);
        Engine.Instance.isStable = false;
        page.Film("burst", 12, 2.2);
    }

    /// <summary>One nozzle is ready and blows; the others show how many hits they still need.</summary>
    [Page(Width = 1920, Height = 1200)]
    static void Bubbles(Page page)
    {
        var level = Show(page, """
            g y g b r y g
            b = b r g g b
            y r Q b j r J
            r b y g r y g
            """);
        page.Camera.Size = 2.7f;
        page.Shoot("rest");
        Engine.Instance.isStable = false;
        page.Film("spray", 12, 1.1, 3);
        // Where the new bubbles land is not fixed here, so the whole grid is searched. The pattern
        // also passes over cells that are null.
        foreach (var row in level.level!.currGrid!.cells)
            foreach (var cell in row)
                if (cell is { HasBubble: true }) Engine.Instance.EliminateCell(cell, ElimSource.Bomb);
        Engine.Instance.isStable = false;
        page.Film("pop", 6, 0.25, 3);
    }

    /// <summary>Nozzles beside the board push a bubble in from each side.</summary>
    [Page(Width = 1920, Height = 1200)]
    static void BubblesFromOutside(Page page)
    {
        // U, L and R hold the nozzles at the bottom, left and right edge. The grid allows three
        // active bubbles, one for each of them.
        Show(page, """
            g y g b r y g
            b r b r g g b
            L r g b y r R
            r b U g r y g
            """, more: "grid: { maxActiveBubbleNum: 3 }");
        page.Camera.Size = 3.4f;
        Engine.Instance.round.isSwapDoneThisRound = true;
        Engine.Instance.isStable = false;
        page.Film("push", 9, 0.9, 3);
    }

    /// <summary>Moths flutter to the pieces that they eat: up, down and to both sides.</summary>
    [Page(Width = 1920, Height = 1200)]
    static void Moths(Page page)
    {
        var level = Show(page, """
            g y g b r y g
            b v r g g b w
            y r g b r r g
            r b x g z g r
            """);
        page.Camera.Size = 2.7f;
        page.Shoot("rest");
        var grid = level.level!.currGrid!;
        // Start and target are given outright, so no search for food decides the flight: v at 2, 1
        // goes to the red piece at 3, 4, and z at 0, 4 goes four columns left to 0, 0. Each start
        // must hold a moth, as its element goes into the command.
        foreach (var (row, col, toRow, toCol) in (ReadOnlySpan<(int, int, int, int)>)[(2, 1, 3, 4), (2, 6, 0, 6), (0, 2, 3, 2), (0, 4, 0, 0)])
            Engine.Instance.AddCommand(new FlyMobActionCmd(grid[row, col]!.element!, grid[row, col], grid[toRow, toCol]!));
        Engine.Instance.isStable = false;
        page.Film("fly", 12, 1.2, 3);
    }

    /// <summary>Mice in all their houses. One runs to each side, one has nowhere to go and hides again, and one is caught.</summary>
    [Page(Width = 1920, Height = 1200)]
    static void Mice(Page page)
    {
        var level = Show(page, """
            a A r D C B A
            t g A b y r B
            c r a g r C c
            d y r b d r g
            """, "Mice: 3");
        page.Camera.Size = 2.7f;
        page.Pass(1);
        page.Shoot("rest");
        // Each of these cells is a house with a mouse in it: a at 3, 0 and 1, 2, c at 1, 6, and d
        // at 0, 4, which has only 1 hp. They are hit together, so one film shows all four
        // outcomes.
        foreach (var (row, col) in (ReadOnlySpan<(int, int)>)[(3, 0), (1, 2), (1, 6), (0, 4)])
            Engine.Instance.EliminateCell(level.level!.currGrid![row, col], ElimSource.Bomb);
        Engine.Instance.isStable = false;
        page.Film("run", 15, 2.1, 3);
    }
}
