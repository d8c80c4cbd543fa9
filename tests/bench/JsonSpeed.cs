using System.Diagnostics;
using System.Text.Json.Nodes;
using WqKit;

/// <summary>A large save, read and written; beside it the same by the base library's JsonNode. To reach: at least half its speed.</summary>
static class JsonSpeed
{
    public static void Run()
    {
        var text = NewSave();
        for (var round = 0; round < 4; round++)
        {
            const int times = 31;
            var (ours, theirs) = (new double[times], new double[times]);
            for (var i = 0; i < times; i++)
            {
                ours[i] = Time(() => WqJSON.Serialize(WqJSON.Deserialize(text, false), true));
                theirs[i] = Time(() => JsonNode.Parse(text)!.ToJsonString());
            }
            var (a, b) = (Median(ours), Median(theirs));
            Console.WriteLine($"{text.Length / 1e6:0.0} MB of JSON read and written: {a:0.0} ms, by JsonNode {b:0.0} ms, so at {b / a * 100:0} % of its speed");
        }
    }

    static double Time(Action once)
    {
        var start = Stopwatch.GetTimestamp();
        once();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static double Median(double[] times)
    {
        Array.Sort(times);
        return times[times.Length / 2];
    }

    /// <summary>Levels, tasks and mails of a long player's life.</summary>
    static string NewSave()
    {
        var random = new Random(3);
        var save = WqJSONObject.CreateDict();
        var (levels, tasks, mails) = (WqJSONObject.CreateList(), WqJSONObject.CreateDict(), WqJSONObject.CreateList());
        (save["levels"], save["tasks"], save["mails"]) = (levels, tasks, mails);
        for (var i = 0; i < 35_000; i++)
        {
            var level = WqJSONObject.CreateDict();
            level.Add("id", i);
            level.Add("pass", random.Next(2) == 0);
            level.Add("playCount", random.Next(20));
            level.Add("playTime", random.NextDouble() * 300);
            level.Add("lastTime", 1710028800 + i);
            levels.Add(level);
            if (i % 3 != 0) continue;
            var task = WqJSONObject.CreateDict();
            task.Add("status", "Finish");
            task.Add("skins", new[] { 1, 2, random.Next(9) });
            tasks.Add("task_" + i, task);
            var mail = WqJSONObject.CreateDict();
            mail.Add("title", "A gift from the café round the corner");
            mail.Add("text", "Come back soon!\nYour friends are waiting for you.");
            mail.Add("read", null);
            mails.Add(mail);
        }
        return WqJSON.Serialize(save, true);
    }
}
