using Brisklume;
using StartupTests;

namespace LevelPlayTests;

/// <summary>Players in a hurry, who click twice, and programs that end in the middle of a win.</summary>
public class HurryTests : LaunchTest
{
    /// <summary>Clicks as fast as nobody can, so that no moment is left out.</summary>
    static void Hammer<T>(string button) where T : PopupPanel
    {
        var box = AwaitBox<T>();
        Runner.Advance(1);
        var at = Camera.Main!.ToScreen(box.Object.Find(button)!.Position);
        for (var i = 0; i < 16; i++)
        {
            Input.FeedTouch(0, i % 2 == 0 ? TouchPhase.Began : TouchPhase.Ended, at);
            Step();
        }
    }

    static void EnterLevel()
    {
        EnterMap();
        Game.User!.LevelStatus.Reset(6);
        Click("Play");
        Hammer<LevelStart>("Panel/Buttons/Play");
        UntilLevelBegins();
    }

    static void Swap()
    {
        var pair = Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange)![0];
        LevelController.current!.DoSwap(pair.activeCell, pair.passiveCell);
    }

    /// <summary>Before the first move it costs nothing, not even when the program is killed at once.</summary>
    [Fact]
    public void Leaving_without_a_move_gives_back_the_life_and_the_boosters()
    {
        EnterMap();
        Game.User!.LevelStatus.Reset(14);
        (int, int) Owned() => (Game.User!.EnergyStatus.Energy, Game.User.GetStartProp(StartPropType.Stripe));
        var owned = Owned();
        Click("Play");
        Until(() => Box<LevelStart>() is { IsShowingOrHiding: false });
        Game.AddSelectedStatrProp(StartPropType.Stripe, 1);
        Hammer<LevelStart>("Panel/Buttons/Play");
        UntilLevelBegins();
        Assert.Equal((owned.Item1 - 1, owned.Item2 - 1), Owned());
        LevelController.current!.UserChoseQuitLevel();
        Runner.Reset();
        Game.InitUser();
        Assert.Equal(owned, Owned());
    }

    /// <summary>The button of the next box lies where that of the last one was.</summary>
    [Fact]
    public void Clicks_in_a_row_answer_one_box_only()
    {
        EnterLevel();
        Swap();
        Until(() => LevelController.current!.IsOperatable());
        PressBack();
        Hammer<LevelQuit>("Panel/Buttons/Leave");
        Runner.Advance(2);
        Assert.True(Box<LevelStart>() is { IsShowingOrHiding: false });
        Assert.Equal(4, Game.User!.EnergyStatus.Energy);

        // Without lives, Play leads to where they are sold.
        Game.User.EnergyStatus.ReduceEnergy(4);
        var coins = Game.User.Cash;
        Hammer<LevelStart>("Panel/Buttons/Retry");
        Runner.Advance(2);
        Assert.Equal((0, coins), (Game.User.EnergyStatus.Energy, Game.User.Cash));
    }

    /// <summary>With as many moves left as anybody ever has.</summary>
    [Fact]
    public void A_click_hurries_the_bonus_along()
    {
        EnterLevel();
        var level = LevelController.current!;
        level.level!.moves = 25;
        level.level.CheatWin();
        Swap();
        Until(() => Box<CongratulationTip>() != null);
        Until(() => Box<CongratulationTip>() == null);
        var begin = Clock.UnscaledTime;
        Runner.Advance(1);
        Input.FeedTouch(0, TouchPhase.Began, new(200, 200));
        Step();
        Input.FeedTouch(0, TouchPhase.Ended, new(200, 200));
        Until(() => Box<UILevelReward>() != null);
        Assert.InRange(Clock.UnscaledTime - begin, 0, 12);
        Assert.Equal(1, Clock.Scale);
    }

    /// <summary>As it is won, while bombs go off, and before the reward.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    [InlineData(7)]
    public void The_next_start_finds_all_that_a_win_brought(double seconds)
    {
        EnterLevel();
        var coins = Game.User!.Cash;
        LevelController.current!.level!.CheatWin();
        Swap();
        Until(() => LevelController.current!.PlayStep == LevelPlayStep.JammingTime);
        Runner.Advance(seconds);
        coins += LevelController.current!.EarnedCoins;
        // Coins are saved together, twice in a second.
        Runner.Advance(0.5);
        Runner.Reset();
        EnterMap();
        Assert.Equal((7, 1, 5), (Game.User!.LevelStatus.Level, Game.User.StarInfo.Base, Game.User.EnergyStatus.Energy));
        Assert.InRange(Game.User.Cash, coins, int.MaxValue);
    }
}
