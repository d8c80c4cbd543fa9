using Brisklume;

namespace ServiceTests;

/// <summary>Commercials that nobody has asked for.</summary>
public sealed class CommercialTests : StartupTests.LaunchTest
{
    static GoogleMobileAdsScript Films => GoogleMobileAdsScript.instance!;

    /// <summary>They come back to the map, below a level and after it, but only where the cinema has them in stock; and none soon after another.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void They_come_only_from_a_cinema_that_has_them(int stock)
    {
        Prefs.Set(LocalCinema.AllKinds, stock);
        var now = Clock.Now;
        Clock.Wall = () => now;
        EnterMap();
        Runner.Advance(3);
        Assert.Equal((false, stock == 1, false, stock == 1), (IsSeenAfter(60), IsSeenAfter(61), IsSeenAfter(60), IsSeenAfter(61)));

        User.LevelStatus.Reset(7);
        Game.GotoLevelScene(7);
        UntilLevelBegins();
        Assert.Equal(stock == 1, Films.IsBannerShowing);
        LevelController.current!.CheatWin();
        Until(static () => Scenes.FindComponent<UILevelReward>() != null);
        Runner.Advance(1);
        Assert.Equal((stock == 1, false), (Films.IsAdShowing, Films.IsBannerShowing));
        Cinema.Current?.Leave();
        Until(static () => Scenes.FindComponent<UILevelReward>()!.continueWord.ActiveSelf);
        Assert.Empty(Errors);

        bool IsSeenAfter(int seconds)
        {
            now = now.AddSeconds(seconds);
            Runner.Pause(true);
            Runner.Pause(false);
            Runner.Advance(0.5);
            var seen = Films.IsAdShowing;
            Cinema.Current?.Leave();
            Runner.Advance(0.5);
            return seen;
        }
    }
}
