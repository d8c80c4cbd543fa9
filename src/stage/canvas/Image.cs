using System.Numerics;

namespace Stage;

public enum FillMode
{
    None,
    /// <summary>From the left. A picture with a border keeps its right end.</summary>
    Horizontal,
    /// <summary>From below. A picture with a border keeps its upper end.</summary>
    Vertical,
    /// <summary>From the top, clockwise.</summary>
    Radial,
}

/// <summary>Changes the corners of an image before they are drawn. They are given in the image's own space.</summary>
public interface IMeshEffect
{
    void Change(Span<Vertex> corners, Picture picture);
}

/// <summary>
/// A picture that fills its rectangle on a canvas. What a picture has around its own size, such as a shadow, reaches beyond
/// the rectangle. A border keeps its width, so that corners stay round; a border at the two ends only grows with the other side.
/// </summary>
public sealed class Image : Drawable
{
    public Picture? Picture = Picture.White;

    /// <summary>The colour at the lower edge, in a smooth passage from <see cref="Drawable.Color"/> at the upper one; clear for none.</summary>
    public Color Lower = Color.Clear;

    /// <summary>Shows a border this wide, and so a corner this round; 0: as it was drawn.</summary>
    public float Corner;

    /// <summary>Shows only this share of the picture, from the side or angle where the mode begins.</summary>
    public float Fill = 1;
    public FillMode FillMode;

    /// <summary>Keeps the picture's proportions inside the rectangle.</summary>
    public bool KeepAspect;

    /// <summary>Draws the border only: for what lies below something else, which then fades without showing it through.</summary>
    public bool Hollow;

    [Runtime] public IMeshEffect? Effect;

    /// <summary>Whether the pointer meets it. A clear image can so catch touches.</summary>
    public bool Touchable = true;

    /// <summary>Gives the rectangle the picture's own size.</summary>
    public void SetNativeSize()
    {
        if (Picture != null) Object.AddRect().Resize(Picture.Size * PictureScale);
    }

    protected internal override bool Meets(Vector2 local) => Touchable && Object.Rect!.Contains(local);

    float PictureScale => Picture.PixelsPerUnit / (Canvas?.Top.PixelsPerUnit ?? Picture.PixelsPerUnit);

    protected override void OnCreate() => Object.AddRect();

    protected override void Draw(DrawList list)
    {
        if (Picture == null || Color.A <= 0 || FillMode != FillMode.None && Fill <= 0) return;
        var (min, size) = (Object.Rect!.Min, Object.Rect.Size);
        if (KeepAspect)
        {
            var fitting = Picture.Size * MathF.Min(size.X / Picture.Size.X, size.Y / Picture.Size.Y);
            (min, size) = (min + (size - fitting) / 2, fitting);
        }
        if (FillMode == FillMode.Radial && Fill < 1) DrawPie(list, min, size);
        else DrawPatches(list, min, size);
    }

    void DrawPatches(DrawList list, Vector2 min, Vector2 size)
    {
        var picture = Picture!;
        var border = picture.Border;
        var fill = Math.Clamp(Fill, 0, 1);
        var shares = FillMode switch
        {
            FillMode.Horizontal => new Vector2(fill, 1),
            FillMode.Vertical => new Vector2(1, fill),
            _ => Vector2.One,
        };
        var scale = BorderScale(size * shares);
        Span<Vector2> across = stackalloc Vector2[4], up = stackalloc Vector2[4];
        var columns = Cut(across, new(picture.Min.X, picture.Max.X, picture.UvMin.X, picture.UvMax.X), border.X, border.Z, picture.Size.X, size.X, scale.X, shares.X);
        var rows = Cut(up, new(picture.Min.Y, picture.Max.Y, picture.UvMax.Y, picture.UvMin.Y), border.Y, border.W, picture.Size.Y, size.Y, scale.Y, shares.Y);
        if (columns < 2 || rows < 2) return;

        ref readonly var world = ref Object.World;
        var (right, top) = (new Vector3(world.M11, world.M12, world.M13), new Vector3(world.M21, world.M22, world.M23));
        var corner = world.Translation + right * min.X + top * min.Y;
        if (Effect is not null) (corner, right, top) = (new(min, 0), Vector3.UnitX, Vector3.UnitY);
        var hollow = Hollow && columns == 4 && rows == 4;
        var quads = list.Quads(picture.Texture, hollow ? 8 : (columns - 1) * (rows - 1));
        var i = 0;
        var below = list.Pack(ColorAt(up[0].X / size.Y));
        for (var y = 1; y < rows; y++)
        {
            var above = Lower == Color.Clear ? below : list.Pack(ColorAt(up[y].X / size.Y));
            for (var x = 1; x < columns; x++)
            {
                if (hollow && x == 2 && y == 2) continue;
                quads[i++] = At(across[x - 1], up[y - 1], below);
                quads[i++] = At(across[x - 1], up[y], above);
                quads[i++] = At(across[x], up[y], above);
                quads[i++] = At(across[x], up[y - 1], below);
            }
            below = above;
        }
        if (Effect is null) return;
        Effect.Change(quads, picture);
        foreach (ref var vertex in quads) vertex.Position = Vector3.Transform(vertex.Position, world);

        Vertex At(Vector2 a, Vector2 b, uint color) => new() { Position = corner + right * a.X + top * b.X, Color = color, Uv = new(a.Y, b.Y) };
    }

    Color ColorAt(float height) =>
        Lower == Color.Clear ? Color : Color.Lerp(Lower.WithAlpha(Lower.A * Color.A), Color, height);

    /// <summary>How large the border comes out on both axes; 0 where the picture is simply stretched.</summary>
    Vector2 BorderScale(Vector2 size)
    {
        var (border, own) = (Picture!.Border, Picture.Size);
        var sum = new Vector2(border.X + border.Z, border.Y + border.W);
        if (sum == Vector2.Zero) return Vector2.Zero;
        var scale = Corner > 0 ? Corner / MathF.Max(border.X, border.Y) : sum.Y == 0 ? size.Y / own.Y : sum.X == 0 ? size.X / own.X : PictureScale;
        var fitting = MathF.Min(scale, MathF.Min(sum.X == 0 ? scale : size.X / sum.X, sum.Y == 0 ? scale : size.Y / sum.Y));
        return new(sum.X == 0 ? 0 : fitting, sum.Y == 0 ? 0 : fitting);
    }

    /// <summary>
    /// Cuts one axis where the border ends. Gives each cut as its place in the rectangle and in the texture.
    /// </summary>
    /// <param name="part">First and last place of the picture that hold pixels, and where these are in the texture.</param>
    static int Cut(Span<Vector2> cuts, Vector4 part, float low, float high, float own, float length, float scale, float share)
    {
        var (first, last) = (part.X, part.Y);
        var bordered = scale > 0;
        if (bordered) length *= share;
        var count = 0;
        Add(cuts, first);
        if (bordered && low > first && low < last) Add(cuts, low);
        if (bordered && own - high > first && own - high < last && own - high > low) Add(cuts, own - high);
        Add(cuts, last);
        return bordered || share >= 1 ? count : Shorten(cuts, count, length * share);

        void Add(Span<Vector2> to, float at) =>
            to[count++] = new(Place(at), part.Z + (part.W - part.Z) * (at - first) / (last - first));

        float Place(float at)
        {
            if (!bordered) return at * length / own;
            if (at <= low) return at * scale;
            if (at >= own - high) return length - (own - at) * scale;
            return low * scale + (at - low) * (length - (low + high) * scale) / (own - low - high);
        }
    }

    /// <summary>Lets nothing reach beyond the limit.</summary>
    static int Shorten(Span<Vector2> cuts, int count, float limit)
    {
        while (count > 1 && cuts[count - 2].X >= limit) count--;
        if (count > 1 && cuts[count - 1].X > limit)
        {
            var (a, b) = (cuts[count - 2], cuts[count - 1]);
            cuts[count - 1] = Vector2.Lerp(a, b, (limit - a.X) / (b.X - a.X));
        }
        return count;
    }

    static readonly ushort[] Fan = [0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6];

    /// <summary>The corners that the hand passes on its way round, from the middle of the upper edge.</summary>
    static readonly Vector2[] Round = [new(0, 1), new(1, 1), new(1, -1), new(-1, -1), new(-1, 1), new(0, 1)];
    static readonly float[] Turns = [0, 0.125f, 0.375f, 0.625f, 0.875f, 1];

    void DrawPie(DrawList list, Vector2 min, Vector2 size)
    {
        var picture = Picture!;
        var passed = 1;
        while (Turns[passed] < Fill) passed++;
        var (sin, cos) = MathF.SinCos(Fill * MathF.Tau);
        var hand = new Vector2(sin, cos) / MathF.Max(MathF.Abs(sin), MathF.Abs(cos));

        var corners = list.Mesh(picture.Texture, passed + 2, Fan.AsSpan(0, passed * 3));
        var packed = list.Pack(Color);
        ref readonly var world = ref Object.World;
        for (var i = 0; i < corners.Length; i++)
        {
            var at = i == 0 ? Vector2.Zero : i <= passed ? Round[i - 1] : hand;
            var share = (at + Vector2.One) / 2;
            var local = min + (picture.Min + (picture.Max - picture.Min) * share) * size / picture.Size;
            corners[i] = new()
            {
                Position = Vector3.Transform(new Vector3(local, 0), world),
                Color = packed,
                Uv = new(picture.UvMin.X + (picture.UvMax.X - picture.UvMin.X) * share.X, picture.UvMax.Y + (picture.UvMin.Y - picture.UvMax.Y) * share.Y),
            };
        }
    }
}
