using System.Diagnostics;

static class TheProgram
{
    /// <summary>Starts the game as a player does, looks at its window, and asks it to close.</summary>
    [Page]
    static void ProgramStartsAndEnds(Page page)
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var picture = Path.Combine(folder, "window.png");
        try
        {
            using var game = Process.Start(new ProcessStartInfo("dotnet", [Program, "--picture", picture])
            {
                Environment = { ["BRISKLUME_DATA"] = folder },
                RedirectStandardError = true,
            })!;
            while (!File.Exists(picture) && !game.WaitForExit(20)) { }
            if (File.Exists(picture)) Process.Start("sh", ["-c", $"kill {game.Id}"]).WaitForExit();
            var said = game.StandardError.ReadToEnd();
            game.WaitForExit();
            if (game.ExitCode != 0 || said != "") page.Faults.Add($"The program ended with {game.ExitCode} and said: {said}");

            var seen = TextureFiles.Read(File.ReadAllBytes(picture))!;
            var size = new Vector2(seen.Width, seen.Height);
            new SceneObject("window") { LocalScale = new(Screen.DesignHeight / size.Y) }.Add<Sprite>().Picture = new() { Texture = seen, Size = size, Max = size };
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Beside this program's own folder in the build's output.</summary>
    static readonly string Program = Path.Combine(AppContext.BaseDirectory.Replace("Screens", "Desktop"), "Brisklume.dll");
}
