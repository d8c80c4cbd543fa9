/*
 * Sets up boards with pieces that travel, sets them off and films what follows. Each page goes
 * through Show, which adds the shared legend to its board, and then hits cells through Boards or
 * wakes the engine directly. Cells are given as row and column, with row 0 at the bottom of the
 * drawn board, so moving a letter means changing the hit that aims at it.
 */
using Brisklume;

/// <summary>Pieces that go somewhere by themselves: eight moments of each.</summary>
static class Flyers
{
    /// <summary>
    /// One legend serves all boards here, so a changed entry changes each page that uses its
    /// letter. Letters without an entry, such as r or g, are left to Boards.Show.
    /// </summary>
    const string Legend = """
        f: { element: Fish Blue }
        j: { element: Fish Green, Jam: true }
        F: { element: { type: FireWork, hp: 1 } }
        G: { element: { type: FireWork, hp: 3 } }
        x: { element: Jelly, obstacle: Pretzel }
        T: { element: { type: Table, hp: 8 } }
        _: { }
        W: { element: { type: Waffle, hp: 3 } }
        c: { element: CupCake }
        R: { element: { type: Lawnmower, color: Red, hp: 2, direction: 4 } }
        U: { element: { type: Lawnmower, color: Blue, hp: 2, direction: 1 } }
        D: { element: { type: Lawnmower, color: Green, hp: 4, direction: 2 } }
        L: { element: { type: Lawnmower, color: Yellow, hp: 3, direction: 3 } }
        P: { element: { type: PopcornBucket, hp: 3 } }
        Q: { element: { type: PopcornBucket, hp: 100 } }
        M: { element: MarkedJelly Red }
        """;

    static LevelController Show(Page page, string board, string targets = "Jelly Red: 10") =>
        Boards.Show(page, board, Legend, targets);

    [Page(Width = 1920, Height = 1920)]
    static void FlyingFish(Page page)
    {
        var level = Show(page, """
            x g y g n b g y p
            y p n b y p r n r
            n b g p n b y p g
            p y r y g r g r x
            b n b p f g p y n
            r p r n y r g r g
            n g y b p b n b y
            x b g y r j y p n
            g r y b r n b x p
            """, "Pretzel: 4, CupCake: 1");
        // Row 1 is the second line from below, so (1, 5) is the j, the fish with jam; (4, 4) is
        // the f in the middle.
        Boards.Hit(level, (4, 4), (1, 5));
        page.Film("moments", 8, 1.3);
    }

    [Page(Width = 1920, Height = 1920)]
    static void FireWorks(Page page)
    {
        var level = Show(page, """
            x g y g n b g y p
            y p n b y p r n r
            n b g p n b y p g
            p y r y g r g r x
            b n b p F g p y n
            r p r n y r g r g
            n g G b p b n b y
            x b g y r n _ _ n
            g r y b r n T _ p
            """, "Pretzel: 4, CupCake: 1");
        // Hits the F with hp 1 and the G with hp 3, to show both in one film.
        Boards.Hit(level, (4, 4), (2, 2));
        page.Pass(0.4);
        page.Film("moments", 8, 1.9);
    }

    [Page(Width = 1920, Height = 1920)]
    static void Lawnmowers(Page page)
    {
        var level = Show(page, """
            r g y g n b g y p
            y p n b y p r n r
            n b g p D b y p g
            p y r y g r g r W
            R n b p b W c y n
            r p r n y r g r g
            n g L b p b n b y
            b b g y r n y p n
            g r y b U n b y p
            """, "Lawnmower: 4");
        // Neither cell is a mower: both hold an r, at the top left corner and in the fourth line
        // from above.
        Boards.Hit(level, (8, 0), (5, 2));
        page.Film("charge", 8, 2.1);
        page.Pass(0.4);
        // Goes on in the same game as the film before, so a change to the length of "charge" or to
        // the pause also shifts what is seen here.
        page.Film("run", 8, 1.5);
    }

    [Page(Width = 1920, Height = 1920)]
    static void PopcornBuckets(Page page)
    {
        Show(page, """
            r g y g n b g y p
            y p n b y p r n r
            n b g p n b y p g
            p y r y g r g r W
            b n b p Q g c y n
            r p r n y r g r g
            n g y b p b n b y
            b b g P r n y p n
            g r y b r n b y p
            """);
        // No cell is hit on this page; clearing this flag is all it does to set the engine going.
        Engine.Instance.isStable = false;
        page.Film("moments", 8, 1.5);
    }
}
