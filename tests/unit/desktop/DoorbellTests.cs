using Brisklume.Desktop;

namespace DesktopTests;

public sealed class DoorbellTests : StageTest
{
    /// <summary>The window's part is played here: it takes the link, and only then the second copy may end. Many may come, one after another.</summary>
    [Fact]
    public async Task A_second_start_hands_its_link_to_the_game_that_runs()
    {
        Assert.False(Doorbell.Ring("brisklume://award/?key=early"));
        Doorbell.Listen();
        foreach (var link in (string[])["", "brisklume://award/?key=a b", ..Enumerable.Repeat("", 200)])
        {
            var ringing = Task.Run(() => Doorbell.Ring(link));
            while (Doorbell.Caller == null && !ringing.IsCompleted) await Task.Delay(1);
            Assert.Equal((link, false), (Doorbell.Caller, ringing.IsCompleted));
            Doorbell.Caller = null;
            Assert.True(await ringing);
        }
    }
}
