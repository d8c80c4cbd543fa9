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

    /// <summary>
    /// Windows of every kind that a board has, each with a hole a hair in front of it. What belongs to a window shows only there
    /// (green), all else stays away from it (red) or has no mask (grey, below all).
    /// </summary>
    [Page]
    static void Masks(Page page)
    {
        var (none, inside, outside) = (Color.Parse("#c9c2b4"), Color.Parse("#3fa35a"), Color.Parse("#d9694a"));
        Add("ground", 0, 49.99999f, new(16, 8), none, default);
        byte[] marks = [2, 3, 14, 15, 17, 18];
        for (var i = 0; i < marks.Length; i++)
        {
            var (x, mark) = (i * 2.5f - 6.25f, marks[i]);
            Add("inside", x, 49.99997f, new(2.4f, 5), inside, new(MaskMode.Inside, mark));
            Add("outside", x, 49.99997f, new(2.4f, 1), outside, new(MaskMode.Outside, mark));
            Add("hole", x, 49.99998f, new(1, 2), Color.White, new(MaskMode.Write, 0));
            Add("window", x, 49.99999f, new(2, 4), Color.White, new(MaskMode.Write, mark));
            page.Expect((x, 0, outside), (x, 0.8f, none), (x + 0.8f, 0, inside), (x + 0.8f, 1.8f, inside), (x, 2.2f, none), (x + 1.1f, 0, outside));
        }

        static void Add(string name, float x, float z, Vector2 size, Color color, Mask mask)
        {
            var sprite = new SceneObject(name) { LocalPosition = new(x, 0, z), LocalScale = new(size, 1) }.Add<Sprite>();
            (sprite.Picture, sprite.Color, sprite.Mask) = (Picture.White, color, mask);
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
