using Brisklume;
using StartupTests;

namespace LevelPlayTests;

/// <summary>A player's evening, with the mouse alone.</summary>
public class EveningTests : LaunchTest
{
    /// <summary>Waits until a box is there, and clicks something in it.</summary>
    static void Answer<T>(string button) where T : PopupPanel
    {
        var box = AwaitBox<T>();
        Runner.Advance(1);
        Click(box.Object.Find(button)!);
    }

    static void PlayLevel()
    {
        Click("Play");
        Answer<LevelStart>("Panel/Buttons/Play");
        UntilLevelBegins();
    }

    /// <summary>Drags a piece onto its neighbour.</summary>
    static void Swap()
    {
        var pair = Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange)![0];
        Drag(pair.activeCell, pair.passiveCell);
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
        // Wherever the player clicks, as on the largest word.
        Answer<UILevelReward>("Stage/Title");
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
        Assert.True(AwaitBox<LevelQuit>().Object.Find("Panel/Things")!.Active);
        Answer<LevelQuit>("Panel/Buttons/Leave");
        Answer<LevelStart>("Panel/Paper/Close");
        Until(() => Game.IsActiveMapScene);
        Assert.Equal(3, user.EnergyStatus.Energy);
        Assert.Empty(Errors);
    }
    sealed class NoDesktop : INotifier
    {
        public void Plan(IReadOnlyList<Reminder> plan, bool ending) { }
        public void Clear() { }
    }

    /// <summary>Whether he wants to be told when his lives are back. On the way home he couldn't answer.</summary>
    [Fact]
    public void Whoever_has_no_lives_left_is_asked_at_home()
    {
        EnterMap();
        User.LevelStatus.Reset(6);
        NotificationManager.Notifier = new NoDesktop();
        try
        {
            PlayLevel();
            User.EnergyStatus.Energy = 0;
            LevelController.current!.ComfirmQuitGame();
            foreach (var isAsked in new[] { false, true })
            {
                Answer<LevelStart>(isAsked ? "Panel/Buttons/Play" : "Panel/Buttons/Retry");
                Answer<EnergyBox>("Panel/Paper/Close");
                Step(5);
                Assert.Equal(isAsked, Box<NoticeBox>() != null);
                Until(() => Game.IsActiveMapScene);
                if (!isAsked) Click("Play");
            }
        }
        finally { NotificationManager.Notifier = null; }
        Assert.Empty(Errors);
    }
}
