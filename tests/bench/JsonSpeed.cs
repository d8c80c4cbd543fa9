/*
 * Compares the speed of WqJSON with that of JsonNode on one large save. NewSave builds the text
 * once, and both sides then parse it and write it out again, timed by Time and reduced to a median
 * of 31 runs.
 */
using System.Diagnostics;
using System.Text.Json.Nodes;
using WqKit;

static class JsonSpeed
{
    [Figure]
    static void LargeSave()
    {
        var text = NewSave();
        // Warms the code up, so that the runtime's compiling does not weigh on the median.
        for (var i = 0; i < 90; i++) Ours();
        var ours = Figures.Median(31, () => Time(Ours));
        var theirs = Figures.Median(31, () => Time(() => JsonNode.Parse(text)!.ToJsonString()));
        // Theirs over ours, so higher is better: 20 ms against our 40 ms gives 50 %, which just
        // reaches the bound.
        Figures.AtLeast(50, theirs / ours * 100, "%", $"speed of reading and writing a save of {text.Length / 1e6:0} MB, compared with the base library's JsonNode");

        void Ours() => WqJSON.Serialize(WqJSON.Deserialize(text, false), true);
    }

    static double Time(Action once)
    {
        var start = Stopwatch.GetTimestamp();
        once();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Levels, tasks and mails of a long player's life.</summary>
    static string NewSave()
    {
        // A fixed seed gives the same save in each run, which keeps figures comparable.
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
            // Every third level also brings a task and a mail, 11,667 of each for 35,000 levels.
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
