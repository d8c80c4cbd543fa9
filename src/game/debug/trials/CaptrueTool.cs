using System.Globalization;

namespace Brisklume;

/// <summary>Takes pictures for the makers. They lie in the folder Test of the data folder.</summary>
public static class CaptrueTool
{
    /// <summary>All that a player would see, so many times as large.</summary>
    public static string Capture(float scale) => Without(Tools, () => Keep((int)(Screen.Width * scale), (int)(Screen.Height * scale), null));

    /// <summary>What the makers have over the game.</summary>
    static List<Canvas> Tools =>
    [
        .. new Component?[] { Cheat.Current, ReplayScene.Instance.Alive(), LevelRobot.Instance.Alive() }.OfType<Component>().Select(static tool => tool.Get<Canvas>()!),
        .. Scenes.FindTagged(CheatPanel.Trial).Select(static trial => trial.GetInChildren<Canvas>()!),
    ];

    /// <summary>What a camera sees, without the interface: each drawing in its own size, or so many times as large.</summary>
    public static string CaptureOrginalPic(Camera eye, float shape, float scaleOffset)
    {
        var height = eye.Size * 2 * Picture.PixelsPerUnit * scaleOffset;
        return Without(Scenes.FindComponents<Canvas>().FindAll(static canvas => canvas is { Live: true, InWorld: false }), () => Keep((int)(height * shape), (int)height, eye));
    }

    static string Without(List<Canvas> surfaces, Func<string> keep)
    {
        surfaces = surfaces.FindAll(static canvas => canvas.Enabled);
        foreach (var canvas in surfaces) canvas.Enabled = false;
        try { return keep(); }
        finally
        {
            foreach (var canvas in surfaces) canvas.Enabled = true;
        }
    }

    static string Keep(int width, int height, Camera? eye)
    {
        if (!Texture.Fits(width, height)) return $"{width} x {height} pixels can't be drawn";
        if (Screen.Shoot(width, height, eye) is not { } picture) return "there is no window";
        var file = Path.Combine(Folders.Data, "Test", Clock.Now.ToString("yyyy-MM-dd-HH-mm-ss-fff", CultureInfo.InvariantCulture) + ".png");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, picture.ToPng());
        return $"{file}: {width} x {height}";
    }
}
