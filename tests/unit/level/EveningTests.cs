using Brisklume;
using StartupTests;

namespace LevelPlayTests;

/// <summary>A player's evening, with the mouse alone.</summary>
public class EveningTests : LaunchTest
{
    static T? Box<T>() where T : PopupPanel => UIManager.Instance!.GetHolderByType(UIHolderType.Box)?.GetInChildren<T>();

    static void Click(Vector3 place)
    {
        var at = Camera.Main!.ToScreen(place);
        Input.FeedTouch(0, TouchPhase.Began, at);
        Step(2);
        Input.FeedTouch(0, TouchPhase.Ended, at);
        Step(2);
    }

    /// <summary>Waits until a box is there, and clicks something in it.</summary>
    static void Answer<T>(string button) where T : PopupPanel
    {
        Until(() => Box<T>() is { IsShowingOrHiding: false });
        Runner.Advance(1);
        Click(Box<T>()!.Object.Find(button)!.Position);
    }

    static void PlayLevel()
    {
        Click("Play");
        Answer<LevelStart>("Panel/Buttons/Play");
        Until(() => LevelController.current is { } level && level.IsOperatable());
    }

    /// <summary>Drags a piece onto its neighbour.</summary>
    static void Swap()
    {
        var (engine, board) = (Engine.Instance, LevelController.current!.currGridView!);
        var pair = engine.GetAllSwapablePairs(engine.grid.activeRange)![0];
        Vector2 At(CellModel cell) => Camera.Main!.ToScreen(board.Object.ToWorld(new(cell.col, cell.row, 0)));
        Input.FeedTouch(0, TouchPhase.Began, At(pair.activeCell));
        Step(2);
        Input.FeedTouch(0, TouchPhase.Moved, At(pair.passiveCell));
        Step(2);
        Input.FeedTouch(0, TouchPhase.Ended, At(pair.passiveCell));
        Step(2);
    }

    [Fact]
    public void Winning_losing_and_leaving()
    {
        EnterMap();
        var user = Game.User!;
        var coins = user.Cash;

        PlayLevel();
        Assert.Equal(4, user.EnergyStatus.Energy);
        // Two moves, the second of which reaches the goals.
        Swap();
        Until(() => LevelController.current!.IsOperatable());
        LevelController.current!.level!.CheatWin();
        Swap();
        Until(() => Box<UILevelReward>() != null);
        Assert.Equal((5, 1), (user.EnergyStatus.Energy, user.StarInfo.Base));
        Assert.Equal(coins + LevelController.current!.EarnedCoins, user.Cash);
        Until(() => Box<UILevelReward>()!.continueWord.Active);
        Answer<UILevelReward>("Stage/Star");
        Until(() => Game.IsActiveMapScene);
        Assert.Equal(2, user.LevelStatus.Level);

        // Out of moves, and nothing bought: the level waits for another try.
        PlayLevel();
        LevelController.current!.level!.moves = 1;
        Swap();
        Answer<AddFiveStep>("Slide/Panel/Paper/Close");
        Answer<LevelStart>("Panel/Paper/Close");
        Until(() => Game.IsActiveMapScene);
        Assert.Equal((2, 4, 1), (user.LevelStatus.Level, user.EnergyStatus.Energy, user.LevelStatus.PlayCount));

        // Who leaves after a move loses the life, and is asked before.
        user.LevelStatus.Reset(6);
        PlayLevel();
        Swap();
        Until(() => LevelController.current!.IsOperatable());
        PressBack();
        Answer<LevelQuit>("Panel/Buttons/Leave");
        Answer<LevelStart>("Panel/Paper/Close");
        Until(() => Game.IsActiveMapScene);
        Assert.Equal(3, user.EnergyStatus.Energy);
        Assert.Empty(Errors);
    }
}
