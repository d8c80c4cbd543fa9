using System.Globalization;
using System.Text.Json;
using Brisklume;
using Packer;
using WqKit;

/// <summary>
/// The judge of levels: somebody who looks at the goals plays them again and again, and somebody who swaps anything. Levels are read as they are
/// written, without a build. It tells for how long winners had to do with what the level explains, whether those who lose got on at all,
/// whether a blast can open what else only a single colour does, and how long the longest bonus took. "levels 1-30,45 --games 200 --threads 4
/// --json FILE"; the file gets a line for each level, with the moves of all games.
/// </summary>
static class LevelJudge
{
    /// <param name="Needed">By how many moves each game of the attentive player was won, sorted.</param>
    /// <param name="Random">The same of who swaps anything.</param>
    /// <param name="Choices">How many swaps are possible at the start.</param>
    /// <param name="Stood">Of the games that were lost, those in which one of the goals stood where it had begun.</param>
    /// <param name="New">What its lesson is about; for how many moves winners had to do with it, and how many of them for long enough.</param>
    /// <param name="Picky">How many padlocks only their own colour opens, since no blast reaches them; none where there are none.</param>
    /// <param name="Bonus">Seconds from a win to its reward, the longest.</param>
    sealed record Verdict(int Level, int Moves, int[] Needed, int[] Random, double Choices, float Seconds, string Lacked, double Stood, string New, double With, double Met, int? Picky, float Bonus)
    {
        static double Won(int[] games, int moves) => 100.0 * games.Count(needed => needed <= moves) / games.Length;

        public const string Columns =
            " level     won  moves   used  narrowly   50 / 80 / 95 % need   anybody  swaps  seconds  bonus   stood   new thing            with it     met   padlocks       what was missing";

        public override string ToString()
        {
            var used = Needed.Where(needed => needed <= Moves).DefaultIfEmpty().Average();
            var met = New == "" ? "" : string.Create(CultureInfo.InvariantCulture, $"{New,-18} {With,9:0.0} {Met,5:0} %");
            return string.Create(CultureInfo.InvariantCulture, $"""
                {Level,6} {Won(Needed, Moves),5:0} % {Moves,6} {used,6:0.0} {Won(Needed, Moves) - Won(Needed, Moves - 3),7:0} % {Part(50),6} {Part(80),3} {Part(95),3} {Won(Random, Moves),8:0} % {Choices,7:0} {Seconds,8:0} {Bonus,6:0} {Stood,5:0} %   {met,-36}   {Opens,-14} {Lacked}
                """);
        }

        string Opens => Picky switch { null => "", 0 => "blasts, too", _ => $"{Picky} by colour" };

        int Part(int percent) => Needed[(Needed.Length - 1) * percent / 100];
    }

    public static void Run(string[] args)
    {
        var games = Option("--games") ?? "200";
        if (Option("--one") is { } one)
        {
            Prepare();
            Console.Write(Answer(int.Parse(one), int.Parse(games)));
            return;
        }
        List<int[]> ranges = [.. (args.Length > 0 && !args[0].StartsWith('-') ? args[0] : "1-999999").Split(',').Select(static range => range.Split('-').Select(int.Parse).ToArray())];
        var levels = ReadLevels().Keys.Where(id => ranges.Exists(range => id >= range[0] && id <= range[^1]));
        using var file = Option("--json") is { } path ? new StreamWriter(path) : null;
        Console.WriteLine(Verdict.Columns);
        foreach (var answer in Workers.Ask(levels.Select(id => new[] { "levels", "--one", $"{id}", "--games", games }), int.Parse(Option("--threads") ?? "0")))
            if (answer.StartsWith('{'))
            {
                file?.WriteLine(answer);
                Console.WriteLine(JsonSerializer.Deserialize<Verdict>(answer));
            }
            else Console.WriteLine(answer);

        string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at ? args[at + 1] : null;
    }

    static string Answer(int id, int games)
    {
        try
        {
            return JsonSerializer.Serialize(Judge(Read(ReadLevels()[id]), games));
        }
        catch (ContentException e)
        {
            return $"{id,6} {e.Message}";
        }
    }

    static Verdict Judge(LevelConfig level, int games)
    {
        int? picky = null;
        List<(LevelPlay Play, NewThing? New)> attentive = [.. Enumerable.Range(0, games).Select(_ => PlayAttentively())];
        List<LevelPlay> plays = [.. attentive.Select(static game => game.Play)];
        var random = Enumerable.Range(0, games / 2).Select(_ => LevelPlay.Of(level, SwapAnything));
        List<LevelPlay> lost = [.. plays.Where(static game => !game.IsWon)];
        var lacks = lost.GroupBy(static game => game.Lacked).OrderByDescending(static lack => lack.Count());
        List<NewThing> met = [.. attentive.Where(static game => game.Play.IsWon).Select(static game => game.New).OfType<NewThing>()];
        return new(level.id, plays[0].Moves, Needed(plays), Needed(random), plays.Average(static game => game.Choices), plays.Average(static game => game.Seconds - game.Bonus),
            string.Join(", ", lacks.Take(3).Select(static lack => $"{lack.Count()} x {lack.Key}")), Percent(lost, static game => game.Stood),
            $"{attentive[0].New}", met.Select(static thing => thing.Moves).DefaultIfEmpty().Average(), Percent(met, static thing => thing.IsMet), picky, plays.Max(static game => game.Bonus));

        (LevelPlay, NewThing?) PlayAttentively()
        {
            var thing = NewThing.Of(level.id);
            return (LevelPlay.Of(level, controller =>
            {
                var player = new AttentivePlayer(controller);
                if (Engine.Instance.grid.AllCells().Any(static cell => cell.element is { isElementLock: true })) picky ??= Reach.FindPicky(Engine.Instance.grid).Count();
                return () =>
                {
                    thing?.Look();
                    player.Move();
                };
            }, withBonus: true), thing);
        }

        static int[] Needed(IEnumerable<LevelPlay> plays) => [.. plays.Select(static game => game.Needed).Order()];
        static double Percent<T>(List<T> all, Predicate<T> those) => 100.0 * all.FindAll(those).Count / Math.Max(1, all.Count);
    }

    static Action SwapAnything(LevelController controller) => () =>
    {
        var engine = Engine.Instance;
        if (engine.GetAllSwapablePairs(engine.grid.activeRange) is { } pairs)
        {
            var any = pairs[Rng.Range(0, pairs.Count)];
            controller.DoSwap(any.activeCell, any.passiveCell);
        }
        else if (engine.grid.GetSortedBombs() is [var bomb, ..]) engine.TriggerBombByClick(bomb);
    };

    /// <summary>Tables that rules ask.</summary>
    public static void Prepare()
    {
        GameConfig.Instance!.Load();
        while (GameConfig.Instance.levelIdList.Count == 0) Runner.Step();
        TutorManager.Instance!.Init();
    }

    public static SortedDictionary<int, Node.Member> ReadLevels()
    {
        var levels = new SortedDictionary<int, Node.Member>();
        foreach (var file in Directory.GetFiles(Path.Combine(Building.Source(), "content/levels"), "*.yaml"))
            foreach (var member in Node.Read(file, File.ReadAllBytes(file)).Members) levels[member.Key.Int()] = member;
        return levels;
    }

    public static LevelConfig Read(Node.Member written)
    {
        var (json, seeds) = LevelReader.Read(written.Key.Int(), written.Key, written.Value);
        LevelCheck.Run(json, seeds, written.Value);
        json["seeds"] = seeds;
        return new(WqJSON.Deserialize(json.ToJsonString(), false)!);
    }
}
