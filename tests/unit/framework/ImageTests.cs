/*
 * Checks file addresses, the sizes read from picture headers, and the scaling and trimming of
 * textures. Draw and Read turn small textures into rows of digits and back, so that the expected
 * pixels can be written as text. The last test covers the size an image takes from its picture.
 */
using WqKit;

namespace FrameworkTests;

public class ImageTests : StageTest
{
    [Fact]
    public void Files_have_addresses()
    {
        // A percent sign in a path is an ordinary character and becomes %25; otherwise a folder
        // really named "%D0%98" would be taken for "И", which is encoded to just that. An address
        // that begins with "jar:" keeps its scheme.
        Assert.Equal("file:///data/a%20b%23c/config0.dat", AssetManager.GetFileURL("/data/a b#c/config0.dat"));
        Assert.Equal("file:///%25D0%2598/50%25/%D0%98", AssetManager.GetFileURL("/%D0%98/50%/И"));
        Assert.Equal("jar:file:///base.apk!/a%20b", AssetManager.GetFileURL("jar:file:///base.apk!/a b"));
    }

    /// <summary>A file's first bytes, in hexadecimal, how many bytes it has in all, and the size that it tells.</summary>
    [Theory]
    [InlineData("89504E470D0A1A0A 0000000D49484452 00000102 00000003 08", 25, 258, 3)]
    [InlineData("89504E470D0A1A0A 0000000D49484452 00000102 00000003", 24, 0, 0)]
    [InlineData("474946383961 0201 0300 F7", 11, 258, 3)]
    [InlineData("474946383961 0201 0300", 10, 0, 0)]
    [InlineData("FFD8 FFE00004FFC0 FFFFC4000341 FFC2 000B08 0003 0102", 40, 258, 3)]
    [InlineData("FFD8 FFE00004FFC0 FFDA 000B08 0003 0102", 40, 0, 0)]
    [InlineData("FFD8 FFE0FFFF", 40, 0, 0)]
    [InlineData("FFD8FFC00011", 6, 0, 0)]
    [InlineData("", 0, 0, 0)]
    public void Pictures_tell_their_size_in_their_first_bytes(string start, int length, int width, int height)
    {
        var path = Path.GetTempFileName();
        var bytes = Convert.FromHexString(start.Replace(" ", ""));
        // Fills up with zeros to the given length. PNG stores 258 as 00000102 and GIF as 0201, low
        // byte first. JPEG puts the height before the width, and its rows check that an FFC0
        // inside another segment is skipped, that FFDA ends the search and that a length beyond
        // the file is harmless.
        Array.Resize(ref bytes, length);
        File.WriteAllBytes(path, bytes);
        Assert.Equal(width > 0, ImageUtil.GetImageSize(path, out var w, out var h));
        Assert.Equal((width, height), (w, h));
        File.Delete(path);
        Assert.False(ImageUtil.GetImageSize(path, out _, out _));
    }

    /// <summary>One digit for each pixel: its value in all four channels, in tenths of the full.</summary>
    static Texture Draw(params string[] rows) =>
        new(rows[0].Length, rows.Length, [.. rows.SelectMany(row => row.SelectMany(c => Enumerable.Repeat((byte)((c - '0') * 25), 4)))]);

    /// <summary>
    /// Looks at alpha alone, the fourth byte. Adding 12 before dividing by 25 rounds to the nearest
    /// digit.
    /// </summary>
    static string Read(Texture texture) => string.Join(' ', Enumerable.Range(0, texture.Height).Select(y =>
        string.Concat(Enumerable.Range(0, texture.Width).Select(x => (texture.Pixels[(y * texture.Width + x) * 4 + 3] + 12) / 25))));

    [Fact]
    public void Textures_are_scaled_by_area_and_trimmed_to_what_shows()
    {
        var texture = Draw("0484", "0084");
        // 4 * 1.1 and 2 * 0.8 round to 4 and 2, the size it has, so the texture itself comes back.
        Assert.Same(texture, ImageUtil.ScaleTexture2D(texture, 1.1f, 0.8f));
        Assert.Equal("16", Read(ImageUtil.ScaleTexture2D(texture, 0.5f, 0.5f)));
        // Each new pixel covers one and a third old ones. The middle one takes two thirds each of
        // 4 and 8, which averages 6; the last takes a third of 8 and all of 4, which gives 5.
        Assert.Equal("165", Read(ImageUtil.ScaleTexture2D(Draw("0484"), 0.75f, 1)));
        Assert.Equal("00448844", Read(ImageUtil.ScaleTexture2D(Draw("0484"), 2, 1)));

        texture = Draw("00000", "00100", "00020", "00000", "00000");
        Assert.Equal("10 02", Read(ImageUtil.TrimTexture2D(texture, false)));
        // Trimmed evenly, the texture keeps its centre: one row and one column go from each side,
        // though the left and the bottom have more to spare.
        Assert.Equal("010 002 000", Read(ImageUtil.TrimTexture2D(texture, true)));
        texture = Draw("00");
        Assert.Same(texture, ImageUtil.TrimTexture2D(texture, false));
    }

    [Fact]
    public void An_image_takes_its_pictures_size()
    {
        var image = new SceneObject("image", new SceneObject("canvas").Add<Canvas>().Object).Add<Image>();
        // Stretched anchors would make the size depend on the canvas. Taking the picture's size
        // has to bring both anchors together, while a null picture changes nothing.
        image.Object.Rect!.Fill();
        ImageUtil.SetImageWithSpriteNativeSize(image, new Picture { Size = new(30, 20) });
        Assert.Equal((new Vector2(30, 20), image.Object.Rect.AnchorMin), (image.Object.Rect.Size, image.Object.Rect.AnchorMax));
        ImageUtil.SetImageWithSpriteNativeSize(image, null);
        Assert.Equal(new Vector2(30, 20), image.Object.Rect.Size);
        Assert.Same(AssetManager.GetSmallTexture(new(1, 0, 0, 0.5f)), AssetManager.GetSmallTexture(new(1, 0, 0, 0.5f)));
    }
}
