/*
 * Sets up boards with foam and carpets and drives the engine directly to make them spread and
 * break. Show builds the board, Grow queues the spreading of foam, and Hit eliminates cells; both
 * then clear isStable so that the engine takes up the work. The pages mix still pictures with
 * films, and later steps rely on what earlier ones left on the board. Rows count from the bottom,
 * starting at 0.
 */
using Brisklume;

/// <summary>Foam and carpets, which are drawn as one over all their cells.</summary>
static class FoamAndCarpets
{
    const string Legend = """
        f: { element: CottonCandy }
        M: { element: CottonCandyCreator }
        R: { element: RedCarpetRolls }
        c: { element: Jelly, addition: RedCarpet }
        P: { element: { type: PopcornBucket, hp: 3 } }
        x: { element: Jelly, obstacle: Pretzel }
        i: { element: Jelly, addition: IceLayer }
        W: { element: { type: Waffle, hp: 3 } }
        K: { element: CupCake }
        """;

    static LevelController Show(Page page, string board, string targets = "CottonCandy: 0", float size = 4.7f) =>
        Boards.Show(page, board, Legend, targets, size);

    /// <summary>
    /// Takes the cells that foam spreads into, not those it comes from: (8, 1) holds a g, and its
    /// foam is the f below it.
    /// </summary>
    static void Grow(LevelController level, params ReadOnlySpan<(int Row, int Col)> cells)
    {
        foreach (var (row, col) in cells) Engine.Instance.AddCommand(new SprawlCottonCmd(level.level!.currGrid![row, col]!));
        // Cleared once after all commands are queued, so that the cells grow together.
        Engine.Instance.isStable = false;
    }

    static void Hit(LevelController level, params ReadOnlySpan<(int Row, int Col)> cells)
    {
        foreach (var (row, col) in cells)
        {
            Engine.Instance.EliminateCell(level.level!.currGrid![row, col], ElimSource.Undefined);
            // Each hit cell also gets the engine's receive delay, which EliminateCell is not
            // relied on to set here.
            Engine.Instance.SetCellRecvDelayTime(level.level.currGrid[row, col]!, Engine.RecvDelay);
        }
        Engine.Instance.isStable = false;
    }

    /// <summary>From below, the right, the left and above; round a corner, into a bay, and into a hole.</summary>
    [Page(Width = 1920, Height = 1920)]
    static void FoamGrows(Page page)
    {
        var level = Show(page, """
            r g y g n b g y p
            y f f b f r f r n
            n b g p n b y f f
            p f r y g f g r g
            b n b f f r f y n
            r g r f y f p g b
            n f n p f b n f y
            f b f g r n f y f
            g f y b r n b f p
            """);
        page.Shoot("rest");
        // Must name cells beside foam that are still free of it, or the cases listed above are no
        // longer shown.
        Grow(level, (8, 1), (6, 2), (5, 5), (3, 4), (7, 5), (1, 7), (1, 1), (3, 1));
        page.Film("grows", 9, 0.48, 3);
        page.Pass(0.4);
        // (7, 1) and (4, 4) were foam from the start, while (1, 1) and (1, 7) became foam only
        // through Grow above.
        Hit(level, (7, 1), (4, 4), (1, 1), (1, 7));
        page.Film("breaks", 8, 0.8);
    }

    [Page(Width = 1100, Height = 1100)]
    static void FoamFromItsMachine(Page page)
    {
        var level = Show(page, """
            r g y g n
            y M n b r
            n b g M y
            p y r y g
            b n b p g
            """, size: 2.7f);
        // The targets lie next to the two M: (3, 2) is to the right of the one at (3, 1), and (1,
        // 3) is below the one at (2, 3).
        foreach (var (row, col) in ((int, int)[])[(3, 2), (1, 3)]) Engine.Instance.AddCommand(new SprawlCottonFromCreatorCmd(level.level!.currGrid![row, col]!));
        Engine.Instance.isStable = false;
        page.Film("launch", 12, 1.1);
    }

    /// <summary>Two that meet, one that is blocked at both sides, and one over what stands in its way.</summary>
    [Page(Width = 1920, Height = 1920)]
    static void CarpetsRollOut(Page page)
    {
        var level = Show(page, """
            r g y g R b g y p
            y p n b y p r n r
            n R g p n b y R g
            p y r y g r c c g
            b n b P R P c c n
            r p r n y r g r g
            n x W R b K i b y
            y b g y r n y p n
            g r y b r n b y p
            """, "RedCarpet: 2");
        page.Shoot("rest");
        // Four of these are the R; (4, 4) is the P between two of them. The rolls at (6, 1) and
        // (6, 7) face each other across row 6.
        Hit(level, (8, 4), (6, 1), (6, 7), (4, 4), (2, 3));
        page.Pass(0.2);
        page.Film("rolls", 16, 1);
        page.Pass(1);
        page.Shoot("laid");
        // Aims at cells where carpet should lie by now: two beside the roll in the top row, one
        // midway between the two in row 6, and a c that had carpet from the start.
        Hit(level, (8, 2), (8, 3), (6, 4), (5, 6));
        page.Film("leaves", 8, 1.2);
    }
}
