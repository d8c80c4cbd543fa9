/*
 * Draws the opening board of each seed of a range of levels into one large picture.
 * StartBoardsOfLevels reads the range, has Open list every level with its seeds, and then builds,
 * shows and destroys one board after another. Write puts the number, moves and targets above each,
 * scaled by the camera that was just fitted to the board.
 */
using Brisklume;

/// <summary>Levels as they begin, side by side.</summary>
static class StartBoards
{
    const int Width = 2400, Height = 2160;

    /// <summary>
    /// LEVELS=31-60 dotnet run --project tests/screens -- StartBoards. Where a level has several boards each is there, and a large one is seen
    /// as a whole.
    /// </summary>
    [Page(Width = Width, Height = Height)]
    static void StartBoardsOfLevels(Page page)
    {
        // "31-60" gives 31 and 60. A single "7" is both first and last, so only that level is
        // shown; anything that is not a number throws.
        var bounds = (Environment.GetEnvironmentVariable("LEVELS") ?? "1-4").Split('-');
        var (first, last) = (int.Parse(bounds[0]), int.Parse(bounds[^1]));
        Assets.Find<SceneObject>("Pools")!.Clone();
        // The ids may arrive only as time passes, so the loop below waits for the first of them,
        // without a limit.
        GameConfig.Instance!.Load();
        while (GameConfig.Instance.levelIdList.Count == 0) page.Pass(0.1);
        // The list is made at once, as Open loads seeds and changes grids while it is read, and
        // Compare needs the count beforehand.
        var boards = GameConfig.Instance.AllLevelIds.Where(id => id >= first && id <= last).SelectMany(Open).ToList();
        SceneObject? before = null;
        page.Compare("all", boards.Count, i =>
        {
            before?.DestroyNow();
            var (level, seed) = boards[i];
            // Seeded before the model is built, so that the same seed gives the same board each
            // time.
            Rng.Seed(seed.seedId);
            var model = new LevelModel(level, seed.seedId);
            before = Boards.Show(model).Object;
            // The size is half the height in view, and the tighter direction decides. With 9 rows
            // and 9 columns it is max(10.6, 9.6 * 0.9 = 8.64) / 2 = 5.3; the extra rows leave room
            // for the line above.
            page.Camera.Size = Math.Max(model.currGrid!.rowSpan + 1.6f, (model.currGrid.colSpan + 0.6f) * Height / Width) / 2;
            page.Camera.Object.Position = new(0, page.Camera.Size * 0.07f, -10);
            Write(model, before, page.Camera);
            page.Pass(0.3);
        }, columns: (int)MathF.Ceiling(MathF.Sqrt(boards.Count)));
    }

    static IEnumerable<(LevelConfig, SeedConfig)> Open(int id)
    {
        var level = GameConfig.Instance!.GetLevel(id)!;
        if (level.seeds == null) LoadingScene.LoadLevelSeeds(id);
        foreach (var seed in level.seeds!)
        {
            // The camera looks at all rooms at once.
            foreach (var grid in seed.grids) (grid.cameraRowCount, grid.cameraColCount, grid.cameraMoveSequenceLevelBegin) = (99, 99, "");
            yield return (level, seed);
        }
    }

    /// <summary>Its number, moves and targets, above the board.</summary>
    static void Write(LevelModel level, SceneObject parent, Camera camera)
    {
        // The scale makes half the height 12 units of this line, so the writing looks equally
        // large over small and large boards.
        var line = new SceneObject("Line", parent) { Position = new(camera.Object.Position.X, camera.Object.Position.Y + camera.Size * 0.92f, 0), LocalScale = new(camera.Size / 12) };
        var x = -11f;
        Text($"{level.id}", 3.5f, 150);
        Text($"{level.moves} moves", 5.5f, 80);
        foreach (var target in level.targets)
        {
            var icon = new SceneObject("Target", line) { LocalPosition = new(x, 0, 0), LocalScale = new(1.6f) }.Add<Sprite>();
            icon.Picture = AssetUtility.CreateRequireImage(target.resource);
            // Brings the longer side to one unit before the scale of 1.6, so icons of any shape
            // fit their place. Without a picture the scale is left alone.
            if (icon.Picture is { } picture) icon.Object.LocalScale *= Picture.PixelsPerUnit / MathF.Max(picture.Size.X, picture.Size.Y);
            x += 2.1f;
            Text($"{target.numReq}", 2, 80);
        }

        // Writes at x and moves x on by width, which is an allowance and not measured: after
        // number and moves x is -11 + 3.5 + 5.5 = -2.
        void Text(string content, float width, int size)
        {
            var text = new SceneObject("Text", line) { LocalPosition = new(x, 0, 0) }.Add<Text>();
            (text.Content, text.Size, text.Weight, text.Color) = (content, size, 800, Color.Parse("#4b2e1c"));
            x += width;
        }
    }
}
