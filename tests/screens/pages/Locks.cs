/*
 * Puts up small boards with doors and keys, locks and chains, and buttons, and shoots them at
 * rest, when hit and when breaking. Each page builds its board through Show, sets the camera, hits
 * chosen cells through Boards.Hit and films what follows. The cells are given as row and column
 * from 0, and the rows count from the bottom, so the last line of a board's text is row 0.
 */
using Brisklume;

/// <summary>What is held by a lock, a key or a thread: how it looks at rest, hit and breaking.</summary>
static class Locks
{
    /// <summary>
    /// One legend serves all three boards. Case matters: "R" is a red lock, while "r" isn't listed
    /// here and has to be known to Boards, like the other plain letters on the boards.
    /// </summary>
    const string Legend = """
        _: { }
        D: { element: { type: Door, hp: 5 } }
        E: { element: { type: Door, hp: 3, subType: 1 } }
        F: { element: { type: Door, hp: 1 } }
        k: { element: Key Red }
        l: { element: Key Blue }
        m: { element: Key Green }
        o: { element: Key Yellow }
        q: { element: Key Purple }
        t: { element: Key Pink }
        R: { element: Lock Red }
        B: { element: Lock Blue }
        G: { element: Lock Green }
        c: { element: Jelly, obstacle: Chain Red }
        d: { element: Jelly, obstacle: Chain Blue }
        e: { element: Jelly, obstacle: Chain Green }
        f: { element: CupCake, obstacle: Chain Blue }
        1: { element: { type: Button, hp: 1 } }
        2: { element: { type: Button, hp: 2 } }
        3: { element: { type: Button, hp: 3 } }
        4: { element: { type: Button, hp: 4 } }
        5: { element: { type: Button, hp: 1, subType: 1 } }
        6: { element: { type: Button, hp: 2, subType: 1 } }
        7: { element: { type: Button, hp: 3, subType: 2 } }
        8: { element: { type: Button, hp: 4, subType: 3 } }
        """;

    static LevelController Show(Page page, string board, string targets = "Jelly Red: 10") =>
        Boards.Show(page, board, Legend, targets);

    [Page(Width = 1500, Height = 900)]
    static void DoorsAndKeys(Page page) => DoorsOpen(page, "Jelly Red: 10");

    /// <summary>
    /// The same board and hits as above, but the doors are the target: three of them, F, D and E,
    /// stand on the board.
    /// </summary>
    [Page(Width = 1500, Height = 900)]
    static void DoorsForTheTarget(Page page) => DoorsOpen(page, "Door: 3");

    static void DoorsOpen(Page page, string targets)
    {
        var level = Show(page, """
            r _ _ b _ _ y _ _
            y F _ k D _ l E _
            n b g p n b y p r
            p m r o g q g t r
            b n b p r g p y n
            """, targets);
        page.Camera.Size = 2.9f;
        page.Shoot("rest");
        // Row 3 is the second line of the text: (3, 3) is the red key "k", and (1, 7) in the
        // fourth line is the pink key "t".
        Boards.Hit(level, (3, 3), (1, 7));
        page.Film("first", 18, 4.5, 3);
        page.Camera.Object.Position += new System.Numerics.Vector3(0, 1, 0);
        page.Camera.Size = 1.9f;
        // Three more keys in row 1: "m", "o" and "q", which are green, yellow and purple. The
        // camera has moved up and closer before, so these breaks are seen larger.
        Boards.Hit(level, (1, 1), (1, 3), (1, 5));
        page.Film("more", 12, 2.4, 3);
    }

    [Page(Width = 1500, Height = 900)]
    static void ChainLocks(Page page)
    {
        var level = Show(page, """
            R c c c b n y g p
            c b n c y B d d n
            c y g c c d n d B
            c c c y r d d f r
            b n b p e G e y n
            """);
        page.Camera.Size = 2.9f;
        page.Shoot("rest");
        // Hits the locks and not the chains: (4, 0) is the red lock "R" in the top line, and (3,
        // 5) the upper blue lock "B".
        Boards.Hit(level, (4, 0), (3, 5));
        page.Film("breaks", 12, 1.6, 3);
        page.Camera.Object.Position += new System.Numerics.Vector3(2, -0.6f, 0);
        page.Camera.Size = 1.6f;
        // The second blue lock, kept for the closer view. The green lock in the bottom line isn't
        // hit.
        Boards.Hit(level, (2, 8));
        page.Film("large", 12, 0.9, 3);
    }

    [Page(Width = 1500, Height = 900)]
    static void ButtonsOnStrings(Page page)
    {
        var level = Show(page, """
            r 4 3 2 1 b y g p
            y 2 4 5 3 4 g r n
            n b 1 6 5 2 3 r g
            7 7 r 8 8 r 4 g r
            b 7 b 8 r g p y n
            """, "Button: 30");
        page.Camera.Size = 2.9f;
        page.Shoot("rest");
        // Three buttons that have hp to lose: (3, 1) has 2, (4, 2) has 3, and (1, 0), of another
        // subType, has 3.
        Boards.Hit(level, (3, 1), (4, 2), (1, 0));
        page.Film("hit", 6, 0.5, 3);
        page.Pass(0.6);
        // The button at (4, 4) has hp 1, so a single hit is enough to break it.
        Boards.Hit(level, (4, 4));
        page.Film("breaks", 12, 2, 3);
    }
}
