using System.Numerics;
using Stage;

static class Sprites
{
    /// <summary>Colours, mirrors, rotation and the order of layers.</summary>
    [Page]
    static void SpritesInOrder(Page page)
    {
        for (var i = 0; i < 12; i++)
        {
            var o = new SceneObject($"leaf {i}") { Position = new(i - 5.5f, 0, 0) };
            var sprite = o.Add<Sprite>();
            sprite.Picture = Corner;
            sprite.Color = Color.Lerp(Color.Parse("#f2414f"), Color.Parse("#3f8fe6"), i / 11f);
            sprite.FlipX = i % 2 == 1;
            sprite.Order = i % 3;
            o.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, i * MathF.PI / 6);
        }
    }

    /// <summary>A window that only what is marked as inside shows through, with a hole in it.</summary>
    [Page]
    static void Masks(Page page)
    {
        Add("window", 0, new(6, 4), Color.White, new(MaskMode.Write, 2));
        Add("hole", 1, new(2, 2), Color.White, new(MaskMode.Write, 0));
        Add("inside", 2, new(14, 3), Color.Parse("#3fa35a"), new(MaskMode.Inside, 2));
        Add("outside", 3, new(12, 1), Color.Parse("#d9694a"), new(MaskMode.Outside, 2));

        static void Add(string name, int order, Vector2 size, Color color, Mask mask)
        {
            var sprite = new SceneObject(name) { LocalScale = new(size, 1) }.Add<Sprite>();
            (sprite.Picture, sprite.Order, sprite.Color, sprite.Mask) = (Picture.White, order, color, mask);
        }
    }

    /// <summary>A quarter of a disc, so that a wrong turn or mirror shows.</summary>
    static readonly Picture Corner = NewCorner();

    static Picture NewCorner()
    {
        var texture = new Texture(100, 100) { Mipmaps = true };
        for (var y = 0; y < 100; y++)
            for (var x = 0; x < 100; x++)
            {
                var alpha = (byte)(Math.Clamp(96 - new Vector2(x, 99 - y).Length(), 0, 1) * 255);
                texture.Pixels.AsSpan((y * 100 + x) * 4, 4).Fill(alpha);
            }
        return new() { Texture = texture };
    }
}
