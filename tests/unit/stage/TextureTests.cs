/*
 * Checks two limits of textures: the longest side that is accepted, and when a texture loses its
 * place in Texture.OnCard.
 */
using SkiaSharp;

namespace StageTests;

public class TextureTests : StageTest
{
    [Theory]
    [InlineData(8192, 1, true)]
    [InlineData(8193, 1, false)]
    [InlineData(1, 8193, false)]
    public void A_picture_with_sides_that_are_too_long_is_refused(int width, int height, bool fits)
    {
        using var bitmap = new SKBitmap(width, height);
        using var file = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        Assert.Equal(fits, TextureFiles.Read(file.AsSpan()) != null);
        if (!fits) Assert.Throws<ArgumentOutOfRangeException>(() => new Texture(width, height, []));
    }

    sealed class Kept : IDisposable
    {
        public void Dispose() { }
    }

    static Texture NewShown(string name) => new(1, 1) { Name = name, Handle = new Kept(), DrawnAt = Clock.Frame };

    [Fact]
    public void What_only_the_last_scene_has_shown_leaves_the_graphics_card()
    {
        Assets.Add("Scenes/Next", SceneObject.NewTemplate("Next"));
        var (old, stays) = (NewShown("old"), NewShown("stays"));
        // 600 steps without being drawn remove nothing; it takes a change of scene first.
        Step(600);
        Assert.Equal(["old", "stays"], OnCard());
        Scenes.Load("Next");
        // Being marked as drawn in each of the 130 steps keeps one texture. The other still has
        // its frame number from before the change, and goes.
        for (var i = 0; i < 130; i++, Step()) stays.DrawnAt = Clock.Frame;
        Assert.Equal(["stays"], OnCard());
        // A new handle is enough to bring a texture back.
        old.Handle = new Kept();
        stays.Unload();
        Assert.Equal(["old"], OnCard());

        IEnumerable<string> OnCard() => Texture.OnCard.Where(t => t == old || t == stays).Select(t => t.Name);
    }
}
