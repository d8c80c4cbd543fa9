/// <summary>What a swap makes of plain pieces: moments from the swap until the board has settled.</summary>
static class Matches
{
    /// <summary>The piece in the middle is swapped with the one above it.</summary>
    /// <param name="rows">Five rows around the middle; all others never match.</param>
    static void Show(Page page, string rows)
    {
        var level = Boards.Show($$"""
            moves: 20
            targets: { Jelly Brown: 10 }
            colors: [Red, Blue, Green, Yellow, Purple, Pink]
            board: |
              {{rows.ReplaceLineEndings("\n  ")}}
            """);
        page.Camera.Size = 3;
        page.Pass(0.3);
        Boards.Swap(level, 2, 3, 3, 3);
        page.Film("swap", 8, 0.35);
        page.Pass(0.05);
        page.Film("after", 12, 1.1);
    }

    [Page(Width = 1920, Height = 1440)]
    static void MatchOfThree(Page page) => Show(page, """
        y p g b y n p
        g n y r b g y
        p b r y r p n
        n y g b p y g
        b g p n y b p
        """);

    [Page(Width = 1920, Height = 1440)]
    static void MatchOfFour(Page page) => Show(page, """
        y p g b y n p
        g n y r b g y
        p r r y r p n
        n y g b p y g
        b g p n y b p
        """);

    [Page(Width = 1920, Height = 1440)]
    static void MatchOfFive(Page page) => Show(page, """
        y p g b y n p
        g n y r b g y
        p r r y r r n
        n y g b p y g
        b g p n y b p
        """);

    [Page(Width = 1920, Height = 1440)]
    static void MatchCorner(Page page) => Show(page, """
        y p g b y n p
        g n y r b g y
        p r r y p b n
        n y g r p y g
        b g p r y b p
        """);

    [Page(Width = 1920, Height = 1440)]
    static void MatchCrossing(Page page) => Show(page, """
        y p g b y n p
        g n y r b g y
        p b r y r p n
        n y g r p y g
        b g p r y b p
        """);

    [Page(Width = 1920, Height = 1440)]
    static void MatchSquare(Page page) => Show(page, """
        y p g b y n p
        g n y r b g y
        p b r y p b n
        n y r r p y g
        b g p n y b p
        """);

    /// <summary>A special piece made of a gift brings another one somewhere else.</summary>
    [Page(Width = 1920, Height = 1440)]
    static void MatchWithGift(Page page)
    {
        var level = Boards.Show(page, """
            y p g b y n p
            g n y r b g y
            p R r y r p n
            n y g b p y g
            b g p n y b p
            """, "R: { element: Gift Red }", "Gift Red: 3", 3, 0.3, "gifts: [Cross]");
        Boards.Swap(level, 2, 3, 3, 3);
        page.Film("swap", 20, 1.6);
    }

    /// <summary>Four and more firework pillows go off, each as a bomb.</summary>
    [Page(Width = 1920, Height = 1440)]
    static void MatchOfPillows(Page page)
    {
        var level = Boards.Show(page, """
            y p g b y n p
            g n y F b g y
            p F F y F p n
            n y g b p y g
            b g p n y b p
            """, "F: { element: Jelly MagicMirror }", "Jelly MagicMirror: 9", 3, 0.3);
        Boards.Swap(level, 2, 3, 3, 3);
        page.Film("swap", 20, 1.6);
    }
}
