using System.Diagnostics;
using Brisklume;

static class OpeningBoxes
{
    /// <summary>The first box of a run, which is the slowest: the question before leaving, over the start screen.</summary>
    [Figure]
    static void FirstBox()
    {
        if (Figures.IsAlone)
        {
            Measure();
            return;
        }
        // What the game itself does slowly comes again in each run; what else the machine does seldom hits them all.
        var runs = Enumerable.Range(0, 5).Select(static _ => Array.ConvertAll(Figures.MeasureAlone(nameof(OpeningBoxes)).Split('\n', StringSplitOptions.RemoveEmptyEntries), double.Parse)).ToArray();
        Figures.AtMost(16.7, runs.Min(static run => run[0]), "ms", "the slowest frame from the first picture to Play: step and draw list");
        Figures.AtMost(16.7, runs.Min(static run => run[1]), "ms", "the slowest frame while the first box opens: step and draw list");
    }

    static void Measure()
    {
        var data = Folders.Data;
        var own = Directory.CreateTempSubdirectory();
        (Folders.Data, Assets.ReadsAhead) = (own.FullName, true);
        try
        {
            // What is done in slices looks at the time, as a window tells it.
            var time = Stopwatch.StartNew();
            Clock.RealSource = () => time.Elapsed.TotalSeconds;
            var list = new DrawList();
            Boot.Start();
            // The first frames pass while the window opens.
            for (var i = 0; i < 3; i++) Frame(list);
            var slowest = 0.0;
            while (!Launcher.active) slowest = Math.Max(slowest, Frame(list));
            Console.WriteLine(slowest);
            for (var i = 0; i < 300; i++) Frame(list);

            PopupPanelManager.Current!.ShowQuitGameConfirmBox();
            slowest = 0;
            for (var left = 60; left > 0;)
            {
                slowest = Math.Max(slowest, Frame(list));
                // Its pictures are read meanwhile, which takes real time.
                if (Scenes.FindComponent<GameQuitComfirmBox>() != null) left--;
                else Thread.Sleep(1);
            }
            Console.WriteLine(slowest);
        }
        finally
        {
            (Folders.Data, Assets.ReadsAhead) = (data, false);
            own.Delete(recursive: true);
        }
    }

    static double Frame(DrawList list)
    {
        var start = Stopwatch.GetTimestamp();
        Runner.Step();
        if (Camera.Main is { } camera) Painter.Paint(camera, list);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
