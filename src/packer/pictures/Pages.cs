using System.Runtime.InteropServices;

namespace Packer;

/// <summary>Lays pictures out on as few texture pages as they need, and writes pages and pictures as assets.</summary>
static class Pages
{
    const int LargestPage = 2048;

    /// <summary>Beyond this size a picture has a page of its own.</summary>
    const int LargestShared = 1000;

    /// <summary>Around each picture, so that reduced copies of the page neither mix neighbours nor begin between two pixels.</summary>
    const int Margin = 4;

    /// <summary>Pages also depend on how the stage makes smaller copies, which those of a few pixels tell.</summary>
    public static uint Stamp { get; } = Checksum.Of(Mipmaps.Add([.. Enumerable.Range(0, 60).Select(i => (byte)(i * i))], 5, 3));

    /// <param name="largest">The side of the largest page. Pictures that are drawn by turns should lie on the same one.</param>
    public static void Write(Job job, string name, IEnumerable<DrawnPicture> pictures, int largest = LargestPage)
    {
        var all = pictures.OrderByDescending(p => p.Used.Height).ThenByDescending(p => p.Used.Width).ThenBy(p => p.Request.Path, StringComparer.Ordinal).ToList();
        var number = 0;
        foreach (var large in all.Where(IsLarge)) WritePage(job, $"{name}#{number++}", [(large, 0, 0)], large.Used.Width, large.Used.Height);

        var left = all.Where(p => !IsLarge(p)).ToList();
        while (left.Count > 0)
        {
            var (placed, width, height) = FillPage(left, largest);
            WritePage(job, $"{name}#{number++}", placed, width, height);
            left = [.. left.Except(placed.Select(p => p.Picture))];
        }
    }

    /// <summary>Gives a picture a texture of its own, for what comes and goes by itself.</summary>
    public static void WriteAlone(Job job, DrawnPicture picture) =>
        WritePage(job, picture.Request.Path, [(picture, 0, 0)], picture.Used.Width, picture.Used.Height);

    static bool IsLarge(DrawnPicture picture) => Math.Max(picture.Used.Width, picture.Used.Height) > LargestShared;

    /// <summary>The smallest page that holds all, or else the largest page with what fits.</summary>
    static (List<(DrawnPicture Picture, int X, int Y)> Placed, int Width, int Height) FillPage(List<DrawnPicture> pictures, int largest)
    {
        for (int width = 64, height = 64; ;)
        {
            var placed = Place(pictures, width, height);
            if (placed.Count == pictures.Count || width == largest && height == largest)
                return (placed, width, placed.Max(p => p.Y + p.Picture.Used.Height + Margin) + 3 & ~3);
            if (width <= height) width *= 2;
            else height *= 2;
        }
    }

    /// <summary>Each picture goes where it reaches up least; the skyline is the height used in each column.</summary>
    static List<(DrawnPicture Picture, int X, int Y)> Place(List<DrawnPicture> pictures, int pageWidth, int pageHeight)
    {
        var placed = new List<(DrawnPicture Picture, int X, int Y)>();
        var skyline = new int[pageWidth / 4];
        foreach (var picture in pictures)
        {
            var (columns, height) = ((picture.Used.Width + 2 * Margin + 3) / 4, picture.Used.Height + 2 * Margin);
            var (bestX, bestY) = (-1, pageHeight - height + 1);
            for (var x = 0; x + columns <= skyline.Length; x++)
            {
                var y = 0;
                foreach (var used in skyline.AsSpan(x, columns)) y = Math.Max(y, used);
                if (y < bestY) (bestX, bestY) = (x, y);
            }
            if (bestX < 0) continue;
            skyline.AsSpan(bestX, columns).Fill(bestY + height + 3 & ~3);
            placed.Add((picture, bestX * 4 + Margin, bestY + Margin));
        }
        return placed;
    }

    static void WritePage(Job job, string name, List<(DrawnPicture Picture, int X, int Y)> placed, int width, int height)
    {
        var page = new uint[width * height];
        foreach (var (picture, x, y) in placed)
        {
            Copy(picture, page, width, x, y);
            var (u, v) = (1f / width, 1f / height);
            using var writer = job.Asset<Picture>(picture.Request.Path, picture.Request.At);
            writer.Asset<Texture>(name, picture.Request.At);
            writer.Vector2(new(picture.Request.Box.Width, picture.Request.Box.Height));
            writer.Vector2(picture.Request.Pivot);
            writer.Vector2(picture.Min);
            writer.Vector2(picture.Max);
            writer.Vector2(new(x * u, y * v));
            writer.Vector2(new((x + picture.Used.Width) * u, (y + picture.Used.Height) * v));
            writer.Vector4(picture.Request.Border);
            writer.Array<Vector2>(picture.Outline);
        }
        using var texture = job.Asset<Texture>(name, placed[0].Picture.Request.At);
        texture.Count(width);
        texture.Count(height);
        texture.Blob(Mipmaps.Add(MemoryMarshal.AsBytes(page.AsSpan()), width, height));
    }

    /// <summary>A picture that was cut goes on a little beyond its edge: joined with others it shows no seam.</summary>
    static void Copy(DrawnPicture picture, uint[] page, int pageWidth, int x, int y)
    {
        var used = picture.Used;
        var beyond = picture.Request.Cut && x >= Margin && y >= Margin ? Margin : 0;
        for (var row = -beyond; row < used.Height + beyond; row++)
        {
            var from = Pixels.Row(picture.Bitmap, used.Top + Math.Clamp(row, 0, used.Height - 1)).Slice(used.Left, used.Width);
            var to = page.AsSpan((y + row) * pageWidth + x - beyond, used.Width + 2 * beyond);
            from.CopyTo(to[beyond..]);
            to[..beyond].Fill(from[0]);
            to[^beyond..].Fill(from[^1]);
        }
    }
}
