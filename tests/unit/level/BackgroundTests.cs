/*
 * Resizes the window, lets LevelBgAdapter place a corner piece for a camera, and measures how far
 * the piece lies from the window's corner.
 */
using Brisklume;

namespace LevelPlayTests;

public class BackgroundTests : StageTest
{
    /// <summary>On the usual window a corner piece has its design offset; towards the widest and the narrowest ones it moves to theirs.</summary>
    [Theory]
    [InlineData(1600, 900, 1, 2)]
    [InlineData(2600, 1200, 10, 20)]
    [InlineData(4000, 1000, 10, 20)]
    [InlineData(800, 600, -3, 5)]
    [InlineData(600, 900, -3, 5)]
    public void Corner_pieces_stay_in_the_corners(int width, int height, float x, float y)
    {
        // The size is set first, as the placing depends on the window's shape. 2600 by 1200
        // already gets the full offset for the longest device, the same as 4000 by 1000.
        Screen.Resize(width, height);
        var camera = new SceneObject("camera").Add<Camera>();
        var corner = new SceneObject("corner").Add<LevelBgCorner>();
        (corner.offsetDesignDeviceHor, corner.offsetLongestDeviceHor, corner.offsetShortestDeviceHor) = (1, 10, -3);
        (corner.offsetDesignDeviceVer, corner.offsetLongestDeviceVer, corner.offsetShortestDeviceVer) = (2, 20, 5);
        var adapter = new SceneObject("background").Add<LevelBgAdapter>();
        adapter.rightTop = corner;
        adapter.Adapt(camera);
        // camera.Size is half the visible height, so this subtracts the upper right corner and
        // leaves only the offset.
        var at = corner.Object.LocalPosition - new Vector3(camera.Size * width / height, camera.Size, 0);
        Assert.Equal((x, y), (MathF.Round(at.X, 2), MathF.Round(at.Y, 2)));
    }
}
