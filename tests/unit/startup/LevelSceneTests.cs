using Brisklume;

namespace StartupTests;

/// <summary>A level in its own scene, played with mouse and keys.</summary>
public sealed class LevelSceneTests : LaunchTest
{
    static LevelController Level => LevelController.current!;

    static void Open(int level)
    {
        EnterMap();
        Game.User!.LevelStatus.Reset(level);
        Click("Play");
        Until(() => Scenes.FindComponent<LevelStart>() != null);
        Runner.Advance(1);
        Scenes.FindComponent<LevelStart>()!.OnPlay();
        Until(() => !Game.HasLoadingScene && LevelController.current != null);
    }

    /// <summary>A hurried player waits as long as everybody for the goals to come, but not for them to go.</summary>
    [Fact]
    public void A_touch_sends_the_goals_away()
    {
        Open(5);
        Until(() => Scenes.FindComponent<LevelRequirePreview>() != null);
        var start = Clock.Time;
        Runner.Advance(2.4);
        Scenes.FindComponent<LevelRequirePreview>()!.BoxOverlayClick();
        Until(() => Level.PlayStep == LevelPlayStep.Playing);
        Assert.InRange(Clock.Time - start, 2.6, 3.4);
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_settings_unfold_and_the_back_key_folds_them_first()
    {
        Open(5);
        Until(() => Level.IsOperatable());
        Click("Gear");
        Runner.Advance(0.5);
        Click("Music");
        Assert.False(Game.User!.MusicEnabled);
        PressBack();
        Assert.True(SettingsBar.Current!.btSetting.On && !Game.HasLoadingScene);
        PressBack();
        Until(() => Game.IsActiveMapScene);
        Assert.Empty(Errors);
    }

    /// <summary>The bar counts the coins that the player gets.</summary>
    [Fact]
    public void A_won_level_pays_what_its_bar_shows()
    {
        Open(1);
        Until(() => Level.IsOperatable());
        Assert.False(SettingsBar.Current!.btExit.Interactable);
        var (coins, ended) = (Game.User!.Cash, false);
        Level.Ended += won => ended = won;
        var model = Level.level!;
        model.moves = 3;
        model.CheatWin();
        var pair = Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange)![0];
        Level.DoSwap(pair.activeCell, pair.passiveCell);
        Until(() => ended);
        Assert.True(LevelTopBar.Current!.CoinReward >= LevelSetConfig.Current.PassLevelReward);
        Assert.Equal((coins + LevelTopBar.Current.CoinReward, $"{LevelTopBar.Current.CoinReward}"), (Game.User.Cash, LevelTopBar.Current.LabelCoinCount.Content));
    }
}
