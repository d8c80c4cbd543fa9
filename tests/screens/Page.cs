/// <summary>
/// Marks a static method that builds a page: it gets an empty stage with a camera, and what it leaves there becomes a picture
/// named after the method.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class PageAttribute : Attribute
{
    /// <summary>The size of the picture; the window's usual one if not given.</summary>
    public int Width { get; set; } = 1280;
    public int Height { get; set; } = 720;
}

/// <summary>What a page is built with, and where its pictures go.</summary>
sealed class Page(string name, int width, int height)
{
    public List<string> Faults { get; } = [];
    public List<string> Files { get; } = [];

    /// <summary>Looks at the origin of the world and shows 10.8 units from top to bottom.</summary>
    public Camera Camera { get; } = NewCamera();

    static Camera NewCamera()
    {
        var camera = new SceneObject("Camera") { Position = new(0, 0, -10) }.Add<Camera>();
        camera.Background = Color.Parse("#fbf1de");
        return camera;
    }

    /// <summary>Lets this much time pass.</summary>
    public void Pass(double seconds) => Runner.Advance(seconds);

    /// <summary>A picture of the page as it is now. The last one, without a name, is taken by itself.</summary>
    public void Shoot(string moment = "") => Keep(moment, Screen.Shoot(width, height)!);

    /// <summary>Moments that follow each other, side by side in one picture, each reduced to a part of its size.</summary>
    public void Film(string moment, int count, double seconds, int columns = 4) =>
        Compare(moment, count, i => Pass(i > 0 ? seconds / (count - 1) : 0), columns);

    /// <summary>The page in many states side by side; the function brings it into each.</summary>
    public void Compare(string moment, int count, Action<int> prepare, int columns = 4)
    {
        var (w, h) = (width / columns, height / columns);
        var sheet = new Texture(w * columns, h * ((count + columns - 1) / columns));
        for (var i = 0; i < count; i++)
        {
            prepare(i);
            var frame = Screen.Shoot(w, h)!;
            for (var y = 0; y < h; y++)
                frame.Pixels.AsSpan(y * w * 4, w * 4).CopyTo(sheet.Pixels.AsSpan(((i / columns * h + y) * sheet.Width + i % columns * w) * 4));
        }
        Keep(moment, sheet);
    }

    /// <summary>The page fails unless these places of the world have these colours now.</summary>
    public void Expect(params ReadOnlySpan<(float X, float Y, Color Color)> places)
    {
        var picture = Screen.Shoot(width, height)!;
        foreach (var (x, y, color) in places)
        {
            var at = Camera.ToScreen(new(x, y, 0));
            var seen = picture.Pixels.AsSpan(((height - 1 - (int)at.Y) * width + (int)at.X) * 4, 4);
            var wanted = BitConverter.GetBytes(color.Packed());
            for (var i = 0; i < 3; i++)
                if (Math.Abs(seen[i] - wanted[i]) > 3)
                {
                    Faults.Add($"at {x}, {y} there is #{Convert.ToHexString(seen[..3]).ToLowerInvariant()} in place of {color}");
                    break;
                }
        }
    }

    void Keep(string moment, Texture picture)
    {
        var pixels = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(picture.Pixels);
        if (!pixels.ContainsAnyExcept(pixels[0])) Faults.Add($"{(moment == "" ? "the picture" : moment)} is empty: it has one colour only");
        var file = Path.Combine(Folder, moment == "" ? $"{name}.png" : $"{name}-{moment}.png");
        File.WriteAllBytes(file, picture.ToPng());
        Files.Add(file);
    }

    /// <summary>artifacts/screens/ at the top of the source tree.</summary>
    public static readonly string Folder = FindFolder();

    static string FindFolder([System.Runtime.CompilerServices.CallerFilePath] string here = "") =>
        Directory.CreateDirectory(Path.Combine(Path.GetDirectoryName(here)!, "../../artifacts/screens")).FullName;
}
