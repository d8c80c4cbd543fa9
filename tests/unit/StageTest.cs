[assembly: CollectionBehavior(DisableTestParallelization = true)]

/// <summary>Base of every test that uses the stage: an empty one at time 0, and what was logged.</summary>
public abstract class StageTest : IDisposable
{
    /// <summary>The player's own files stay out of this: each test is the first run of a new player.</summary>
    static readonly string Data = Directory.CreateTempSubdirectory("brisklume").FullName;
    static int _players;

    /// <summary>No test depends on the day on which it runs: all begin on an ordinary evening.</summary>
    protected static readonly DateTimeOffset Evening = new(2025, 3, 3, 18, 0, 0, TimeSpan.FromHours(1));

    protected readonly List<string> Errors = [];

    static StageTest() => AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(Data, recursive: true);

    protected StageTest()
    {
        Folders.Data = Path.Combine(Data, $"{++_players}");
        // All are in the same group of players.
        Prefs.Set("DeviceId", "0");
        Runner.Reset();
        Rng.Seed(1);
        WqKit.WqRandom.Randomize(1);
        var begun = DateTimeOffset.Now;
        Clock.Wall = () => Evening + (DateTimeOffset.Now - begun);
        Log.Written += Listen;
        Patience.Sleep = static _ => { };
    }

    public virtual void Dispose()
    {
        Log.Written -= Listen;
        Runner.Reset();
        GC.SuppressFinalize(this);
    }

    void Listen(LogLevel level, string message, string trace)
    {
        if (level == LogLevel.Error) Errors.Add(message);
    }

    /// <summary>What has been written down of the game by now.</summary>
    /// <param name="files">Of another player.</param>
    protected static WqKit.WqJSONObject[] Written(string? files = null) =>
        [.. File.ReadLines(Path.Combine(files ?? Folders.Data, "iitit.bin")).Select(static line => Brisklume.TrackItem.Read(line)!.ToMessage())];

    protected static void Step(int steps = 1)
    {
        while (steps-- > 0) Runner.Step();
    }
}
