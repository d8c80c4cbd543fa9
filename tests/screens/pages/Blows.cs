/*
 * Shows blockers in their various states, then hits them and films the answer. A page draws a
 * board with the letters of Legend and opens it through Show, mostly takes a picture at rest, and
 * then strikes chosen cells by Boards.Hit or by a direct call to the engine. Cells are given as
 * row and column, both from 0, with the top row first. Films start with no time passed since the
 * hit, and later hits build on what earlier ones left, so the steps of a page cannot be reordered
 * freely.
 */
using Brisklume;

/// <summary>Blockers that take several hits or answer them in their own way: all their states, what a hit does, and their end.</summary>
static class Blows
{
    /// <summary>
    /// The boards also use r, g, y, b, n and p, which are not listed here; a new entry must not
    /// take one of these letters. Upper and lower case differ: L is a lamp, l a lollipop.
    /// </summary>
    const string Legend = """
        _: { }
        L: { element: { type: Lamp, hp: 2 } }
        0: { element: { type: Umbrella, subType: 0 } }
        2: { element: { type: Umbrella, subType: 2 } }
        4: { element: { type: Umbrella, subType: 4 } }
        8: { element: { type: Table, hp: 8 } }
        5: { element: { type: Table, hp: 5 } }
        1: { element: { type: Table, hp: 1 } }
        s: { element: { type: Statue, hp: 1 } }
        t: { element: { type: Statue, hp: 2 } }
        u: { element: { type: Statue, hp: 3 } }
        w: { element: EndlessWell }
        Q: { element: { type: Bomb, subType: BigBomb2x2, hp: 8 } }
        m: { element: ColorCopier }
        R: { element: MarkedJelly Red }
        B: { element: MarkedJelly Blue }
        G: { element: MarkedJelly Green }
        Y: { element: MarkedJelly Yellow }
        P: { element: MarkedJelly Purple }
        N: { element: MarkedJelly Brown }
        K: { element: MarkedJelly Pink }
        F: { element: Fairy }
        l: { element: Lollipop }
        D: { element: FairyDestination }
        """;

    /// <summary>
    /// The default target is for boards whose blocker is not itself what the level asks for. What
    /// is given as more is further text for the level, such as the borders in Planks.
    /// </summary>
    static LevelController Show(Page page, string board, float size, string targets = "Jelly Brown: 10", string more = "") =>
        Boards.Show(page, board, Legend, targets, size, 0.3, more);

    [Page(Width = 1920, Height = 1152)]
    static void Lamps(Page page)
    {
        var level = Show(page, """
            r g y g n b
            L b L y g L
            b b g b y r
            """, 1.9f, "Lamp: 3");
        Boards.Hit(level, ElimSource.Bomb, (1, 0));
        page.Film("first", 8, 0.5);
        page.Pass(0.6);
        // These are the other two lamps, so now each of the three has been hit once.
        Boards.Hit(level, ElimSource.Bomb, (1, 2), (1, 5));
        page.Film("all", 20, 2.2);
    }

    [Page(Width = 1800, Height = 1200)]
    static void Umbrellas(Page page)
    {
        var level = Show(page, """
            r g y g n b r b
            b _ _ _ _ _ _ y
            g 0 _ 2 _ 4 _ r
            g b r p y g b r
            r g g y p b r g
            """, 2.9f, "Umbrella: 3");
        page.Shoot("rest");
        // A cell named several times is hit that often: the umbrella of subType 0 twice, 2 once
        // and 4 three times.
        Boards.Hit(level, ElimSource.FireWork, (2, 1), (2, 1), (2, 3), (2, 5), (2, 5), (2, 5));
        page.Film("got", 9, 0.9, 3);
        page.Pass(0.6);
        // With the two from before, the first umbrella has now had five hits.
        Boards.Hit(level, ElimSource.FireWork, (2, 1), (2, 1), (2, 1));
        page.Film("opens", 18, 3.4, 3);
    }

    [Page(Width = 1800, Height = 1200)]
    static void Tables(Page page)
    {
        var level = Show(page, """
            r g y g n b r b
            b _ _ _ _ _ _ y
            g 8 _ 5 _ 1 _ r
            g b r p y g b r
            """, 2.9f, "Table: 3");
        page.Shoot("rest");
        // Three hits for the table with hp 8, one for that with 5, and one for that with 1, which
        // has no more to lose.
        Boards.Hit(level, ElimSource.Bomb, (2, 1), (2, 1), (2, 1), (2, 3), (2, 5));
        page.Film("hit", 18, 2.2, 3);
        page.Pass(1);
    }

    [Page(Width = 1920, Height = 1152)]
    static void Planks(Page page)
    {
        // The borders come in three strengths, hp 1 to 3, lying both ways, and two steady ones
        // among them.
        var level = Show(page, """
            r g y g n b
            y b r y b r
            b b g b y r
            """, 1.9f, more: """
            grid:
              borders:
                "1": { "0": { isSteady: false, hp: 1 }, "2": { isSteady: false, hp: 2 }, "4": { isSteady: false, hp: 3 }, "10": { isSteady: true } }
                "2": { "7": { isSteady: false, hp: 1 }, "9": { isSteady: false, hp: 2 } }
                "4": { "7": { isSteady: false, hp: 3 }, "9": { isSteady: true } }
            """);
        page.Shoot("rest");
        // These are the keys of the six borders that are not steady. The steady ones, 1/10 and
        // 4/9, are left alone and can be compared in the same picture.
        foreach (var (key1, key2) in new[] { (1, 0), (1, 2), (1, 4), (2, 7), (2, 9), (4, 7) }) Engine.Instance.EliminateBorder(level.level!.currGrid!.GetBorder(key1, key2));
        Engine.Instance.isStable = false;
        page.Film("hit", 8, 0.5);
    }

    /// <summary>A lamp for each hit, and at the eighth the whole board goes.</summary>
    [Page(Width = 1920, Height = 1440)]
    static void BigBomb(Page page)
    {
        // The bomb covers two by two cells. Q stands at its lower left, and the three empty cells
        // above and beside it leave it room.
        var level = Show(page, """
            r g y g n b
            b y _ _ r b
            n r Q _ y r
            b b g b y r
            """, 2.3f, more: "");
        page.Shoot("rest");
        Boards.Hit(level, ElimSource.Bomb, (1, 2), (1, 3));
        page.Film("hit", 8, 0.8);
        page.Pass(0.4);
        // A hit on any of its four cells counts for the one bomb: 2 before and 4 now make the six
        // of the next picture, and the last 2 reach its hp of 8.
        Boards.Hit(level, ElimSource.Bomb, (1, 2), (1, 3), (2, 2), (2, 3));
        page.Pass(1);
        page.Shoot("six");
        Boards.Hit(level, ElimSource.Bomb, (1, 2), (1, 3));
        page.Film("blows", 20, 4.4);
    }

    [Page(Width = 1920, Height = 1152)]
    static void Statues(Page page)
    {
        var level = Show(page, """
            r g y g n b
            s b t y u r
            b b g b y r
            """, 1.9f, "Statue: 3");
        page.Shoot("rest");
        // One hit for each statue, with hp 1, 2 and 3, shows an end and two lesser losses side by
        // side.
        Boards.Hit(level, ElimSource.Bomb, (1, 0), (1, 2), (1, 4));
        page.Film("hit", 16, 1.6);
    }

    [Page(Width = 1920, Height = 1152)]
    static void WellsAndMirrors(Page page)
    {
        var level = Show(page, """
            r g y g n b
            m m m y w r
            b b g b y r
            """, 1.9f, "EndlessWell: 4");
        page.Shoot("rest");
        Boards.Hit(level, ElimSource.Bomb, (1, 4), (1, 2));
        // The two copiers on the left are hit from the side by a direct call, because it has to
        // carry an origin: a colour and the cell above. The colour is the one given here, whatever
        // lies in that cell.
        for (var col = 0; col < 2; col++)
            Engine.Instance.EliminateCell(level.level!.currGrid![1, col], ElimSource.Side, origin: new(col == 0 ? ElementColor.Red : ElementColor.Blue, new(0, col)));
        page.Film("hit", 16, 1.6);
    }

    [Page(Width = 1920, Height = 1152)]
    static void MarkedJellies(Page page)
    {
        var level = Show(page, """
            r g y g n b r
            R B G Y P N K
            b b g b y r g
            """, 2.1f);
        page.Shoot("rest");
        // Every second jelly is hit, blue, yellow and brown, so that untouched ones stay beside
        // them.
        Boards.Hit(level, ElimSource.Match, (1, 1), (1, 3), (1, 5));
        page.Film("hit", 12, 0.7);
    }

    [Page(Width = 1920, Height = 1152)]
    static void Fairies(Page page)
    {
        Show(page, """
            r g y g n b
            F l l l l D
            b b g b y r
            """, 1.9f);
        page.Shoot("rest");
        Engine.Instance.CheckFairy();
        page.Film("cheers", 8, 0.8);
        // The moves are set to 3 and the end of the round is reported by hand, so the ship's
        // answer to a level running out is seen without playing it.
        LevelController.current!.level!.moves = 3;
        page.Pass(1);
        LevelController.current.currGridView!.GetShip()!.OnRoundEnded();
        page.Film("worries", 8, 0.8);
    }
}
