using System.Globalization;
using System.Text.Json;
using Brisklume;

/// <summary>
/// "players": ten people play from the first level to the last, as <see cref="AttentivePlayer"/> does, but the first of them overlooks most swaps and
/// only the last sees nearly all. They never pay and use no boosters, and buy five more moves when hardly anything is missing. It tells how often
/// their lives run out, and what they have in coins.
/// </summary>
static class HonestPlayers
{
    const int Players = 10, StretchLength = 10;

    /// <summary>Seconds: of an evening on which nothing stops them, and what a move takes to think of.</summary>
    const float Evening = 2400, Thinking = 4;

    /// <summary>As many missing things make more moves worth their price.</summary>
    const int Hardly = 3;

    static float SightOf(int player) => 0.35f + 0.06f * player;

    /// <summary>Ten levels of somebody's life.</summary>
    /// <param name="Dry">Evenings that ended because no life was left.</param>
    /// <param name="Worst">The most attempts at a single level, and which one that was.</param>
    /// <param name="Coins">At the end.</param>
    sealed record Stretch(int Attempts, int Worst, int WorstLevel, int Evenings, int Dry, int Bought, int Coins);

    public static void Run(string[] args)
    {
        if (args.Length > 0)
        {
            LevelJudge.Prepare();
            Console.Write(JsonSerializer.Serialize(Live(SightOf(int.Parse(args[0])))));
            return;
        }
        List<List<Stretch>> lives = [.. Workers.Ask(Enumerable.Range(0, Players).Select(static player => new[] { "players", $"{player}" }), 0).Select(static life => JsonSerializer.Deserialize<List<Stretch>>(life)!)];
        const string Columns = "attempts   worst level  evenings  without a life left  more moves bought   coins at the end";
        Console.WriteLine($"   levels  {Columns}: the poorest / middle / richest");
        for (var i = 0; i < lives[0].Count; i++)
        {
            List<Stretch> all = [.. lives.Select(life => life[i]).OrderBy(static stretch => stretch.Coins)];
            Print($"{i * StretchLength + 1,5}-{(i + 1) * StretchLength,-3}", all, 1.0 / all.Count, $"{all[0].Coins,9} {all[all.Count / 2].Coins,8} {all[^1].Coins,8}");
        }
        Console.WriteLine($"\n   sees    {Columns}");
        for (var i = 0; i < lives.Count; i++) Print($"{100 * SightOf(i),6:0} % ", lives[i], 1, $"{lives[i][^1].Coins,9}");
    }

    static void Print(string name, List<Stretch> all, double share, string coins)
    {
        var worst = all.MaxBy(static s => s.Worst)!;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"""
            {name} {share * all.Sum(static s => s.Attempts),8:0.0} {worst.Worst,7} at {worst.WorstLevel,3} {share * all.Sum(static s => s.Evenings),9:0.0} {share * all.Sum(static s => s.Dry),20:0.0} {share * all.Sum(static s => s.Bought),18:0.0} {coins}
            """));
    }

    static List<Stretch> Live(float sight)
    {
        var (written, stretches) = (LevelJudge.ReadLevels(), new List<Stretch>());
        var (coins, lives, time, sinceLife) = (CommonConfig.initCash, CommonConfig.energyMax, 0f, 0f);
        var (attempts, worst, worstLevel, evenings, dry, bought) = (0, 0, 0, 0, 0, 0);
        for (var id = 1; id <= LevelSetConfig.MaxOpenedLevel; id++)
        {
            var level = LevelJudge.Read(written[id]);
            var (tries, won) = (0, false);
            while (!won)
            {
                if (lives == 0 || time > Evening)
                {
                    if (lives == 0) dry++;
                    evenings++;
                    (lives, time, sinceLife) = (CommonConfig.energyMax, 0, 0);
                }
                var play = LevelPlay.Of(level, controller => new AttentivePlayer(controller, sight).Move, beyond: LevelPlay.MovesAtOnce, withBonus: true);
                tries++;
                won = play.IsWon;
                var offer = AddMovesConfig.Instance.GetAddMovesData(1)!;
                if (!won && play.Missing is > 0 and <= Hardly && coins >= offer.Cost)
                {
                    coins -= offer.Cost;
                    bought++;
                    won = play.Needed <= play.Moves + offer.AddMove;
                }
                if (won) coins += play.Coins;
                else lives--;

                var seconds = play.Seconds + Thinking * Math.Min(play.Needed, play.Moves);
                time += seconds;
                sinceLife = lives < CommonConfig.energyMax ? sinceLife + seconds : 0;
                if (sinceLife < CommonConfig.recoverInterval) continue;
                (lives, sinceLife) = (lives + 1, 0);
            }
            attempts += tries;
            if (tries > worst) (worst, worstLevel) = (tries, id);
            if (id % StretchLength != 0) continue;
            stretches.Add(new(attempts, worst, worstLevel, evenings, dry, bought, coins));
            (attempts, worst, worstLevel, evenings, dry, bought) = (0, 0, 0, 0, 0, 0);
        }
        return stretches;
    }
}
