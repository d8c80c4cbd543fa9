using System.Diagnostics;

static class TheProgram
{
    /// <summary>Starts the game as a player does, also twice at once and after a crash, looks at its window, and closes the terminal.</summary>
    [Page]
    static void ProgramStartsAndEnds(Page page)
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        try
        {
            var (crashing, _) = Start(folder);
            using var photographed = Run(folder, "--picture", "second.png");
            Expect(page, photographed, 2, "already running");
            // It only calls the window that is there.
            using var second = Run(folder);
            Expect(page, second, 0, "");
            crashing.Kill();
            crashing.WaitForExit();

            var (game, picture) = Start(folder);
            // Its shell and the system both tell it. Where hang-ups are ignored, as below nohup, it is asked in another way.
            Process.Start("sh", ["-c", $"kill -HUP {game.Id}; kill -HUP {game.Id}; (sleep 5; kill -TERM {game.Id}) >/dev/null 2>&1 &"]).WaitForExit();
            Expect(page, game, 0, "");

            var seen = TextureFiles.Read(File.ReadAllBytes(picture))!;
            var size = new Vector2(seen.Width, seen.Height);
            new SceneObject("window") { LocalScale = new(Screen.DesignHeight / size.Y) }.Add<Sprite>().Picture = new() { Texture = seen, Size = size, Max = size };
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>A second copy of the game says so in its window when the first one doesn't answer.</summary>
    [Page]
    static void SecondStart(Page page)
    {
        page.Camera.Object.DestroyNow();
        Brisklume.Boot.Refuse("start.running");
        page.Pass(2);
    }

    [Page]
    static void ClosedSave(Page page)
    {
        page.Camera.Object.DestroyNow();
        Brisklume.Boot.Refuse("start.closedSave", @"C:\Users\Annemarie\AppData\Local\Brisklume\user.db");
        page.Pass(2);
    }

    /// <summary>Runs the game until its first picture.</summary>
    static (Process Game, string Picture) Start(string folder)
    {
        var picture = Path.Combine(folder, "window.png");
        File.Delete(picture);
        var game = Run(folder, "--picture", picture);
        while (!File.Exists(picture) && !game.WaitForExit(20)) { }
        return (game, picture);
    }

    static Process Run(string folder, params string[] words) => Process.Start(new ProcessStartInfo("dotnet", [Program, .. words])
    {
        Environment = { ["BRISKLUME_DATA"] = folder },
        RedirectStandardError = true,
    })!;

    static void Expect(Page page, Process game, int code, string message)
    {
        var said = game.StandardError.ReadToEnd();
        game.WaitForExit();
        if (game.ExitCode != code || !said.Contains(message) || message == "" && said != "")
            page.Faults.Add($"The program ended with {game.ExitCode} and said: {said}");
    }

    /// <summary>Beside this program's own folder in the build's output.</summary>
    static readonly string Program = Path.Combine(AppContext.BaseDirectory.Replace("Screens", "Desktop"), "Brisklume.dll");
}
