using Brisklume;
using Stage;

/// <summary>What leaves the board, rises, floats or runs by itself: eight moments of each.</summary>
static class Movers
{
    static LevelController Show(Page page, string board, string targets = "Jelly Red: 10", string more = "")
    {
        var level = Boards.Show($$"""
            moves: 20
            targets: { {{targets}} }
            colors: [Red, Blue, Green, Yellow, Purple, Pink]
            legend:
              N: { element: MusicNote }
              M: { element: { type: MusicNote, subType: 2 } }
              K: { element: { type: MusicNote, subType: 3 } }
              O: { element: MusicNote, obstacle: Bubble }
              e: { element: Jelly, isExit: true }
            board: |
              {{board.ReplaceLineEndings("\n  ")}}
            {{more}}
            """);
        new SceneObject("Curves").Add<WqKit.AnimCurveManager>();
        page.Pass(0.1);
        return level;
    }

    /// <summary>A match below them lets three notes out.</summary>
    [Page(Width = 1920, Height = 1300)]
    static void Exits(Page page)
    {
        var level = Show(page, """
            g y g b r y g
            b M b N g K b
            g r r b r g y
            b e e r e e g
            """, "MusicNote: 3");
        page.Camera.Size = 3.4f;
        page.Shoot("rest");
        foreach (var col in (ReadOnlySpan<int>)[1, 2, 4, 5])
            for (var row = 0; row < 2; row++) Engine.Instance.EliminateCell(level.level!.currGrid![row, col], ElimSource.Undefined);
        Engine.Instance.isStable = false;
        page.Pass(0.55);
        page.Film("leave", 16, 1.8);
    }
}
