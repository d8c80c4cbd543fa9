/*
 * Plays 1500 random actions and expects no errors. Nothing_breaks prepares a player, then calls
 * Do, lets up to 0.8 seconds pass and waits until the screen is uncovered. Do picks a click, a
 * swap, the back key, a name or a new window size. The names of the boxes and scenes met on the
 * way are gathered in _seen, which proves that the walk got about.
 */
using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>Somebody who clicks on anything, at home and in levels, in a window of any size.</summary>
public sealed class AnythingTests : HurriedPlayer
{
    readonly HashSet<string> _seen = [];

    /// <summary>
    /// The last child lies on top, and it takes the clicks. Null means that no box is open.
    /// </summary>
    static SceneObject? TopBox => UIBoxOverlay.HasBox ? UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.Children[^1] : null;

    [Theory]
    [InlineData(1, 0, 0)]
    [InlineData(2, 30, 25)]
    [InlineData(3, 400, 200)]
    public void Nothing_breaks(int seed, int level, int tasks)
    {
        // A fixed seed gives the same choices again, so a failure can be repeated by its row.
        var random = new Random(seed);
        Launch();
        Until(static () => AssetBundleManager.Instance!.IsBundleAsset("Assets/Art/AbResources/VuzEnv/Default/HouseDefault/VuzEnv.prefab"));
        // Level 0 from the first row becomes 1, and 400 is cut to the last level that is open.
        // Asking for more tasks than there are simply finishes all of them.
        User.LevelStatus.Reset(Math.Clamp(level, 1, LevelSetConfig.MaxOpenedLevel));
        foreach (var task in TaskConfig.Current.items.Keys.Take(tasks)) User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        User.StarInfo.AddStar(20, TrackGotSource.PassLevel);
        for (var i = 0; i < 1500; i++)
        {
            Do(random);
            Runner.Advance(random.Next(3) * 0.4);
            Until(static () => !UIManager.IsCovered);
            _seen.Add(TopBox?.Name ?? $"{Game.CurrSceneType}");
        }
        // A walk that got stuck would also end without errors. So a level must have been seen with
        // no box over it, along with at least 12 different names in all.
        Assert.Contains($"{SceneType.LevelScene}", _seen);
        Assert.InRange(_seen.Count, 12, 99);
        Assert.Empty(Errors);
    }

    static void Do(Random random)
    {
        // Out of 20 draws 13 click a button, 2 click anywhere and 2 swap; back, the name and the
        // new size get one each.
        switch (random.Next(20))
        {
            case < 13: ClickAnyButton(random); break;
            case < 15: ClickAt(new(random.Next(Screen.Width), random.Next(Screen.Height))); break;
            case < 17: Swap(random); break;
            case 17: PressBack(); break;
            case 18: StoryTests.TellName(); break;
            default: Screen.Resize(random.Next(300, 2400), random.Next(300, 1400)); break;
        }
    }

    static void ClickAnyButton(Random random)
    {
        // With a box open, just the buttons inside it count. Those outside the window are dropped,
        // and if none is left nothing is clicked.
        var top = TopBox;
        var places = Scenes.FindComponents<Button>().Where(button => button.Interactable && (top == null || button.Object.IsBelow(top)))
            .Select(static button => Camera.Main!.ToScreen(button.Object.Position)).Where(static at => at.X > 0 && at.Y > 0 && at.X < Screen.Width && at.Y < Screen.Height).ToArray();
        if (places.Length > 0) ClickAt(places[random.Next(places.Length)]);
    }

    /// <summary>Some moves win the level, and some are the last.</summary>
    static void Swap(Random random)
    {
        // Does nothing outside a level or while the board is busy. The win and the last move are
        // set up before the drag, so that the swap itself brings on the end.
        if (LevelController.current.Alive() is not { level: { } goals, currGridView: not null } level || !level.IsOperatable()) return;
        if (Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange) is not { Count: > 0 } pairs) return;
        if (random.Next(4) == 0) goals.CheatWin();
        if (random.Next(8) == 0) goals.moves = 1;
        var pair = pairs[random.Next(pairs.Count)];
        Drag(pair.activeCell, pair.passiveCell);
    }
}
