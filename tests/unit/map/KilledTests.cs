using Brisklume;
using StartupTests;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>A program may be killed in any moment, and hurried players click on all that they see, and twice.</summary>
public sealed class KilledTests : LaunchTest
{
    static UserModel User => Game.User!;

    static string Owned => $"{User.StarInfo.Star} stars, {User.StarInfo.ReduceCount} for gift {User.StarInfo.GiftIndex}, {User.Cash} coins, " +
                           $"{(User.EnergyStatus.IsUnLimitEnergy ? "many" : "few")} lives, chest {User.dailybonus.dayIndex}, {User.GetTasks(TaskStatus.Finish).Count} done";

    static void Enter()
    {
        Launch();
        (CommonConfig.dailyBonuesEnableLevel, CommonConfig.dailyBonusTimeFirstDayMinutes) = (1, -1);
        Click("PlayButton");
        Until(() => Game.isMapScene && Scenes.Find("LauncherScene") == null);
    }

    static void ClickOnAll()
    {
        if (VuzEnvController.current!.Status == VuzEnvStatus.Normal && !UIBoxOverlay.HasBox && User.StarInfo.GiftIndex == 0) Click("Tasks");
        Closeup.Current.Alive()?.OnClick();
        foreach (var name in new[] { "OpenGiftView/Stage", "DailyBonusBox/Panel/Claim", "Daily/Strip/Buttons/Daily/Content/Button" })
            if (IsOffered(name)) Click(name);
        foreach (var card in Scenes.FindObject("Cards")?.GetAllInChildren<MapUITaskItem>() ?? [])
            if (card.activeButton.Active && User.StarInfo.Star > 0) Click(card.activeButton);
    }

    /// <summary>Killed so many steps after each thing that was paid or given.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(45)]
    [InlineData(200)]
    [InlineData(int.MaxValue)]
    public void Nothing_is_lost_and_nothing_given_twice(int after)
    {
        Enter();
        User.StarInfo.AddStar(4, TrackGotSource.PassLevel);
        Step(2);
        var (known, since) = (Owned, 0);
        for (var steps = 0; steps < 20000 && (User.StarInfo.GiftIndex == 0 || User.dailybonus.dayIndex == 1); steps++)
        {
            Step();
            if (steps % 20 == 0) ClickOnAll();
            if (steps % 1000 == 0) PressBack();
            since = Owned == known ? since + 1 : 0;
            known = Owned;
            if (since != after) continue;
            Runner.Reset();
            Assets.MountContent();
            Enter();
            Assert.Equal(known, Owned);
        }
        Assert.Equal("0 stars, 0 for gift 1, 700 coins, many lives, chest 2, 4 done", Owned);
        Assert.Empty(Errors);
    }
}
