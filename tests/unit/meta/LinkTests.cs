/*
 * Plays a link from its opening to the box on the map: the queued action reports false until the
 * server has answered, true once, and then false again.
 */
using Brisklume;

namespace MetaTests;

public sealed class LinkTests : LevelPlayTests.LevelBoxTest
{
    /// <summary>What a link holds is given once, and a link that holds nothing says so.</summary>
    [Theory]
    [InlineData("""{"status":0,"reward":["Diamond-None-30"]}""", 530, "# OpenGiftView")]
    [InlineData("""{"status":7}""", 500, "# DeepLinkAwardErrorBox")]
    public void What_a_link_brings_is_shown_on_the_map(string answer, int coins, string shown)
    {
        var server = new PlayerTests.FakeServer();
        var queued = new OrderActionDeepLinkAward();
        Assert.False(queued.Execute());
        DeepLink.Instance.OpenURL("brisk://award/?key=k");
        DeepLink.Instance.Activate();
        Assert.False(queued.Execute());
        server.Answer(0, answer);
        // Tuples are evaluated from left to right, so the first call uses up the answer and the
        // second must find nothing.
        Assert.Equal((true, false), (queued.Execute(), queued.Execute()));
        Runner.Advance(1);
        Assert.Equal((coins, shown), (User.Cash, Layers()));
        Assert.Empty(Errors);
    }
}
