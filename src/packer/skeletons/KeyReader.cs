/*
 * Turns a course, whose member names are times and whose values are numbers with an optional ease,
 * into one list of keys for each number. Read drives this: Words splits off the ease, a function
 * from the caller makes numbers of the rest, often through Numbers or Color, and repeats are added
 * last.
 */
using System.Globalization;

namespace Packer;

/// <summary>Reads the keys of a motion: "{ 0.1: 5, 0.3: 0 out }" goes to 5 and back to 0, and there slows down.</summary>
static class KeyReader
{
    static readonly Ease Usual = Ease.Find("inout")!;

    /// <summary>
    /// A course for each number that a key holds. What does not begin at 0 begins at rest; "repeat: 3" goes through the keys so often.
    /// </summary>
    public static List<SkeletonAnimation.Key>[] Read(Node.Member course, float[] rest, Func<Words, float[]> read)
    {
        var keys = course.Value.Members.Where(k => k.Name != "repeat").ToList();
        if (keys.Count == 0) throw course.Key.Error("Keys are expected here, as { 0.1: 5, 0.3: 0 out }.");
        // With a rest of 1 and a first key at 0.2, the course starts with a key of 1 at 0; a first
        // key at 0 leaves it empty here. Either way key 0 ends up at time 0, which Repeat needs.
        var courses = Array.ConvertAll(rest, r => Time(keys[0]) > 0 ? new List<SkeletonAnimation.Key> { new(0, r) } : []);
        foreach (var key in keys)
        {
            var (time, words) = (Time(key), Words.Of(key.Value));
            // All courses get their keys in step, so the first speaks for the others.
            if (courses[0].Count > 0 && time <= courses[0][^1].Time) throw key.Key.Error("Times must grow.");
            // Must give at least as many numbers as there are rest values.
            var values = read(words);
            for (var i = 0; i < courses.Length; i++) courses[i].Add(new(time, values[i], words.Ease));
        }
        if (course.Value["repeat"] is { } rounds)
            foreach (var c in courses) Repeat(c, rounds.Int());
        return courses;
    }

    /// <summary>
    /// Each further round leaves out key 0, because it would fall on the last key of the round
    /// before. Keys at 0, 0.1 and 0.3 with 3 rounds gain 0.4, 0.6, 0.7 and 0.9. One round or fewer
    /// adds nothing.
    /// </summary>
    static void Repeat(List<SkeletonAnimation.Key> keys, int rounds)
    {
        var (count, length) = (keys.Count, keys[^1].Time);
        for (var round = 1; round < rounds; round++)
            for (var i = 1; i < count; i++) keys.Add(keys[i] with { Time = keys[i].Time + length * round });
    }

    public static float Time(Node.Member key) =>
        float.TryParse(key.Name, NumberStyles.Float, CultureInfo.InvariantCulture, out var time) && time >= 0 ? time
            : throw key.Key.Error($"'{key.Name}' is no time in seconds.");

    /// <summary>A value as it was written, and the ease behind it.</summary>
    public readonly record struct Words(string[] Values, Ease Ease, Node At)
    {
        public static Words Of(Node node)
        {
            var words = node.String().Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // A lone word stays a value, even if it is the name of an ease.
            return words.Length > 1 && Ease.Find(words[^1]) is { } ease ? new(words[..^1], ease, node) : new(words, Usual, node);
        }
    }

    public static float[] Numbers(Words words, int atMost)
    {
        var numbers = Array.ConvertAll(words.Values, word =>
            float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number
                : throw words.At.Error($"'{word}' is neither a number nor an ease. Eases are {string.Join(", ", Ease.Names)}, or four numbers as 0.2/0.8/0.3/1."));
        return numbers.Length > 0 && numbers.Length <= atMost ? numbers : throw words.At.Error(atMost == 1 ? "One number is expected here." : "One or two numbers are expected here.");
    }

    /// <summary>
    /// Gives no alpha, which has a course of its own.
    /// </summary>
    public static float[] Color(Words words) =>
        words.Values.Length == 1 && Stage.Color.TryParse(words.Values[0], out var color) ? [color.R, color.G, color.B]
            : throw words.At.Error($"'{words.At.Text}' is no colour; write '#rrggbb', and an ease behind it if you like.");
}
