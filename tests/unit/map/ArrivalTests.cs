/*
 * Follows a new player through the opening talk, with lessons switched on, and makes sure that it
 * is told just once.
 */
using Brisklume;
using StartupTests;

namespace MapTests;

public sealed class ArrivalTests : LaunchTest
{
    protected override bool HasLessons => true;

    [Fact]
    public void A_new_player_hears_once_how_it_began()
    {
        EnterMap();
        Until(static () => Closeup.Current!.IsShow);
        Assert.Equal("C1", Closeup.Current!.left.Who);
        while (Closeup.Current!.IsShow)
        {
            // Each click moves the talk on, and the loop ends when the closeup hides.
            Closeup.Current!.OnClick();
            Step();
        }
        Until(static () => VuzEnvController.current!.Status == VuzEnvStatus.Normal);
        Until(static () => TutorialManager.Current!.CurrTutorial != null);
        // Sets up the scene anew; neither the talk nor a blocking cutscene may start again.
        VuzEnvController.current!.InitScene(true);
        Runner.Advance(2);
        Assert.False(Closeup.Current!.IsShow || CutsceneManager.Current!.Has(CutsceneStartType.Block));
        Assert.Empty(Errors);
    }
}
