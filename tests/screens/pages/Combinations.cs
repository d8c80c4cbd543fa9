/// <summary>Special pieces go off on a board, alone and two together: eight moments of each, from the swap to the end.</summary>
static class Combinations
{
    /// <summary>Two pieces are swapped in the middle of a board.</summary>
    static void Show(Page page, char left, char right, double from, double to, bool upright = false)
    {
        // The two characters land in columns 4 and 5 of the middle row, which is row 4 of nine,
        // and those are the cells swapped below. The legend names the special pieces in capitals,
        // so they cannot clash with the small letters of the ordinary ones.
        var level = Boards.Show($$"""
            moves: 20
            targets: { Jelly Red: 10 }
            colors: [Red, Blue, Green, Yellow, Purple, Pink]
            legend:
              H: { element: { type: Bomb, subType: Horizontal } }
              V: { element: { type: Bomb, subType: Vertical } }
              S: { element: { type: Bomb, subType: Square } }
              X: { element: { type: Bomb, subType: Cross } }
              C: { element: { type: Bomb, subType: Color } }
            board: |
              r g y g n b g y p
              y p n b y p r n r
              n b g p n b y p g
              p y r y g r g r y
              b n b p {{left}} {{right}} p y n
              r p r n y r g r g
              n g y b p b n b y
              p b g y r n y p n
              g r y b r n b y p
            """);
        page.Pass(0.1);
        if (upright) Boards.Swap(level, 4, 4, 5, 4);
        else Boards.Swap(level, 4, 4, 4, 5);
        // Both times count from the swap: 0.25 and 2.7 skip the first 0.25 and spread eight
        // pictures over the next 2.45. So to must be greater than from.
        page.Pass(from);
        page.Film("moments", 8, to - from);
    }

    /// <summary>
    /// The partner g completes no three in its new place: beside it lie p and H, and of the cells
    /// above and below just the upper is g. The swap itself has to set off the special piece.
    /// </summary>
    [Page(Width = 1920, Height = 1920)]
    static void ComboLine(Page page) => Show(page, 'H', 'g', 0.2, 0.9);

    [Page(Width = 1920, Height = 1920)]
    static void ComboColumn(Page page) => Show(page, 'V', 'g', 0.2, 0.9);

    [Page(Width = 1920, Height = 1920)]
    static void ComboSquare(Page page) => Show(page, 'S', 'g', 0.2, 0.9);

    [Page(Width = 1920, Height = 1920)]
    static void ComboCross(Page page) => Show(page, 'X', 'g', 0.2, 1.1);

    /// <summary>
    /// Needs a longer stretch than the other single pieces, up to 2.7 instead of 0.9 or 1.1.
    /// </summary>
    [Page(Width = 1920, Height = 1920)]
    static void ComboColour(Page page) => Show(page, 'C', 'r', 0.25, 2.7);

    [Page(Width = 1920, Height = 1920)]
    static void ComboLineLine(Page page) => Show(page, 'H', 'V', 0.25, 1.6);

    [Page(Width = 1920, Height = 1920)]
    static void ComboSquareSquare(Page page) => Show(page, 'S', 'S', 0.25, 1.6);

    [Page(Width = 1920, Height = 1920)]
    static void ComboCrossLine(Page page) => Show(page, 'X', 'H', 0.2, 1.6);

    [Page(Width = 1920, Height = 1920)]
    static void ComboCrossCross(Page page) => Show(page, 'X', 'X', 0.25, 1.8);

    [Page(Width = 1920, Height = 1920)]
    static void ComboSquareLine(Page page) => Show(page, 'S', 'H', 0.25, 1.6);

    [Page(Width = 1920, Height = 1920)]
    static void ComboCrossSquare(Page page) => Show(page, 'X', 'S', 0.25, 1.8);

    /// <summary>
    /// Colour with another special piece runs to 3.6, so its eight pictures lie further apart than
    /// those of the pairs above.
    /// </summary>
    [Page(Width = 1920, Height = 1920)]
    static void ComboColourCross(Page page) => Show(page, 'C', 'X', 0.25, 3.6);

    [Page(Width = 1920, Height = 1920)]
    static void ComboColourLine(Page page) => Show(page, 'C', 'H', 0.25, 3.6);

    [Page(Width = 1920, Height = 1920)]
    static void ComboColourSquare(Page page) => Show(page, 'C', 'S', 0.25, 3.6);

    /// <summary>
    /// Eight pictures over 4.0 show the whole course; the page below spends eight on the 1.1 from
    /// 2.2 to 3.3.
    /// </summary>
    [Page(Width = 1920, Height = 1920)]
    static void ComboColourColour(Page page) => Show(page, 'C', 'C', 0.3, 4.3);

    /// <summary>Their great moment.</summary>
    [Page(Width = 1920, Height = 1920)]
    static void ComboColourColourGoesOff(Page page) => Show(page, 'C', 'C', 2.2, 3.3);
}
