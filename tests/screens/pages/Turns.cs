/*
 * Shows boards with blockers that change at the end of a move, and films them while they change
 * and while they are hit. Each page draws its board through Show, whose letters are explained in
 * Legend, and then calls Hit and EndOfRound in the order that its blocker needs. Both only prepare
 * the shared Engine.Instance, and what follows is seen in the Film or Pass after them. A page must
 * therefore let time pass between two such steps, or their effects run together.
 */
using Brisklume;

/// <summary>Blockers that change after every move: all their states, how they change, and how they break.</summary>
static class Turns
{
    /// <summary>
    /// Case matters: o and O are the same element, but O has a chain on it. The letter isn't the
    /// subType either: 3, 9 and A stand for clocks with subType 4, 10 and 25.
    /// </summary>
    const string Legend = """
        s: { element: Alternater }
        o: { element: { type: Alternater, subType: 1 } }
        O: { element: { type: Alternater, subType: 1 }, obstacle: Chain Red }
        C: { element: { type: CuckooClock, hp: 2 } }
        c: { element: { type: CuckooClock, hp: 1 } }
        t: { element: { type: Telephone, subType: 1 } }
        u: { element: { type: Telephone, subType: 2 } }
        v: { element: { type: Telephone, subType: 3 } }
        1: { element: { type: Clock, subType: 1, color: Red } }
        3: { element: { type: Clock, subType: 4, color: Blue } }
        9: { element: { type: Clock, subType: 10, color: Green } }
        A: { element: { type: Clock, subType: 25, color: Pink } }
        R: { element: Jelly Blue, dyeRug: 1 }
        B: { element: Jelly Green, dyeRug: 2 }
        G: { element: Jelly Pink, dyeRug: 3 }
        Y: { element: Jelly Blue, dyeRug: 4 }
        P: { element: Jelly Yellow, dyeRug: 5 }
        N: { element: Jelly Red, dyeRug: 6 }
        K: { element: Fish Green, dyeRug: 7 }
        U: { element: Jelly Blue, curtain: { isOpen: true } }
        V: { element: Jelly Red, curtain: { isOpen: false } }
        W: { element: { type: Waffle, hp: 3 } }
        """;

    static LevelController Show(Page page, string board, float size, string targets = "Jelly Brown: 10") =>
        Boards.Show(page, board, Legend, targets, size, 0.3);

    /// <summary>The player has made a move.</summary>
    static void EndOfRound()
    {
        // No pieces are swapped. The round is only marked as having had its swap, and the engine
        // as unstable, so that it has work to do again.
        Engine.Instance.round.isSwapDoneThisRound = true;
        Engine.Instance.isStable = false;
    }

    /// <summary>
    /// The row comes first, then its columns: Hit(level, 1, 0, 2, 4) strikes three cells of row 1.
    /// The engine is marked unstable once, after the last of them, so they count as one blow.
    /// </summary>
    static void Hit(LevelController level, int row, params ReadOnlySpan<int> columns)
    {
        foreach (var col in columns) Engine.Instance.EliminateCell(level.level!.currGrid![row, col], ElimSource.Bomb);
        Engine.Instance.isStable = false;
    }

    [Page(Width = 1920, Height = 1152)]
    static void Safes(Page page)
    {
        var level = Show(page, """
            r g y g n
            s o O s o
            b b g b y
            """, 1.9f, "Clock: 9");
        Hit(level, 1, 0, 1);
        page.Film("hit", 12, 0.6);
        page.Pass(3);
        EndOfRound();
        page.Film("switch", 12, 0.8);
        page.Pass(1);
    }

    [Page(Width = 1920, Height = 1152)]
    static void CuckooClocks(Page page)
    {
        var level = Show(page, """
            r g y g n
            C c C c C
            b b g b y
            """, 1.9f);
        // Column 0 holds a clock with hp 2 and column 1 one with hp 1, so one film shows the same
        // blow on both.
        Hit(level, 1, 0, 1);
        page.Film("hit", 16, 1.4);
        page.Pass(1);
        EndOfRound();
        page.Pass(2);
        EndOfRound();
        page.Film("close", 12, 0.8);
        page.Pass(1);
    }

    [Page(Width = 1920, Height = 1152)]
    static void Telephones(Page page)
    {
        var level = Show(page, """
            r g y g n
            t p u r v
            b b g b y
            """, 1.9f);
        EndOfRound();
        page.Film("turn", 16, 1.2);
        page.Pass(1);
        // Columns 0, 2 and 4 are the three telephones. They have already turned once by now, so
        // they are hit in another state than the one on the board above.
        Hit(level, 1, 0, 2, 4);
        page.Film("hit", 12, 0.7);
        page.Pass(1);
    }

    [Page(Width = 1920, Height = 1152)]
    static void AlarmClocks(Page page)
    {
        var level = Show(page, """
            r g y g n
            1 3 9 A 3
            b b g b y
            """, 1.9f);
        Hit(level, 1, 4);
        page.Film("hit", 12, 0.7);
        page.Pass(1);
        EndOfRound();
        // Both films belong to the one EndOfRound before them: the counting comes first and the
        // ringing follows without another move.
        page.Film("counts", 12, 0.8);
        page.Film("rings", 12, 1.2);
        // The same offer goes to both calls, first as confirmed and then as hidden, as if the
        // player had accepted it in its box.
        var offer = new AddMovesData(1, 0, 5, []);
        level.OnConfirmAddFive(offer);
        level.OnAddFiveLevelHide(offer);
        page.Pass(1.3);
        page.Film("more", 12, 1.2);
    }

    [Page(Width = 1920, Height = 1152)]
    static void DyeRugs(Page page)
    {
        // The second line has dyeRug 1 to 7 from left to right, the last one below a Fish instead
        // of a Jelly.
        Show(page, """
            r g y g n r r
            R B G Y P N K
            y b r p g b b
            """, 2.5f);
        page.Shoot("rest");
        EndOfRound();
        page.Film("dye", 12, 0.7);
        page.Pass(1);
    }

    [Page(Width = 1920, Height = 1080)]
    static void Curtains(Page page)
    {
        var level = Show(page, """
            r g y g n r r b
            y b r p g b b y
            b y g y p r g g
            U y b V g b r y
            """, 3);
        page.Shoot("rest");
        // These are plain pieces: the curtains, one open and one closed, are in the last line of
        // the board, which isn't row 1 from either end.
        Hit(level, 1, 0, 4);
        page.Film("hit", 8, 0.6);
        page.Pass(2);
        EndOfRound();
        page.Film("switch", 16, 1.6);
    }
}
