/*
 * Checks that ChangeResolution works as a switch: one call reduces a large screen, the next
 * restores it.
 */
using Brisklume;

namespace StartupTests;

public sealed class ResolutionTests : StageTest
{
    /// <summary>
    /// The shape is kept, and shrinking stops once the width reaches 1728 or the height 972: 2048 x
    /// 1536 stops at the width, 3440 x 1440 at the height.
    /// </summary>
    [Theory]
    [InlineData(2560, 1440, 1728, 972)]
    [InlineData(3440, 1440, 2322, 972)]
    [InlineData(2048, 1536, 1728, 1296)]
    [InlineData(1080, 2400, 1080, 2400)]
    [InlineData(1728, 972, 1728, 972)]
    public void Large_screens_draw_less_until_they_are_switched_back(int width, int height, int reducedWidth, int reducedHeight)
    {
        Screen.Resize(width, height);
        GameManager.Instance!.ChangeResolution();
        Assert.Equal((reducedWidth, reducedHeight), (Screen.Width, Screen.Height));
        GameManager.Instance.ChangeResolution();
        Assert.Equal((width, height), (Screen.Width, Screen.Height));
    }
}
