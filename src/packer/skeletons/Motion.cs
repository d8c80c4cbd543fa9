using System.Globalization;

namespace Packer;

/// <summary>A number that a motion moves: of a bone, relative to how it rests; or a colour of a slot.</summary>
readonly record struct Moved(bool OfSlot, string Name, int Index)
{
    public static Moved Bone(string name, SkeletonData.BoneValue value) => new(false, name, (int)value);
}

/// <summary>An animation as authors write it, by the names of bones and slots.</summary>
sealed class Motion
{
    public float Length { get; private set; }
    public readonly Dictionary<Moved, List<SkeletonAnimation.Key>> Keys = [];
    public readonly Dictionary<string, List<(float Time, string? Look)>> Looks = [];
    public List<(float Time, string[] OnTop)> Orders { get; private set; } = [];
    public List<SkeletonAnimation.Cue> Cues { get; private set; } = [];

    /// <summary>A name stands for the rig's animation of that name, as it is so far.</summary>
    public static Motion Read(Node node, Rig rig)
    {
        if (!node.IsMap) return Find(node);
        var motion = new Motion();
        if (node["use"] is { } use) motion.Take(Find(use));
        foreach (var part in node.Members)
            switch (part.Name)
            {
                case "use" or "length": break;
                case "events": motion.Cues = [.. part.Value.Members.Select(e => new SkeletonAnimation.Cue(Time(e), e.Value.String()))]; break;
                case "order": motion.Orders = [.. part.Value.Members.Select(o => (Time(o), ReadSlots(o.Value, rig)))]; break;
                default: motion.ReadPart(part, rig); break;
            }
        motion.Length = node["length"]?.Float() ?? MathF.Max(motion.Length, motion.LastTime);
        return motion;

        Motion Find(Node name) => rig.Motions.GetValueOrDefault(name.String()) ?? throw name.Error($"There is no animation '{name.Text}' before this one.");
    }

    void Take(Motion other)
    {
        foreach (var (moved, keys) in other.Keys) Keys.Add(moved, keys);
        foreach (var (slot, looks) in other.Looks) Looks.Add(slot, looks);
        (Length, Orders, Cues) = (other.Length, other.Orders, other.Cues);
    }

    float LastTime => Keys.Values.Select(k => k[^1].Time)
        .Concat(Looks.Values.Select(l => l[^1].Time)).Concat(Orders.Select(o => o.Time)).Concat(Cues.Select(c => c.Time)).DefaultIfEmpty().Max();

    static float Time(Node.Member member) =>
        float.TryParse(member.Name, NumberStyles.Float, CultureInfo.InvariantCulture, out var time) && time >= 0 ? time
            : throw member.Key.Error($"'{member.Name}' is no time in seconds.");

    static string[] ReadSlots(Node node, Rig rig) =>
        [.. node.Items.Select(i => rig.Slots.Any(s => s.Name == i.String()) ? i.Text! : throw i.Error($"There is no slot '{i.Text}'."))];

    /// <summary>The courses of one bone or slot, or of several at once; what a course is called tells which of the two is meant.</summary>
    void ReadPart(Node.Member part, Rig rig)
    {
        foreach (var name in part.Name.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var (bone, slot) = (rig.Bones.Any(b => b.Name == name), rig.Slots.Find(s => s.Name == name));
            if (!bone && slot == null) throw part.Key.Error($"There is no bone or slot '{name}'.");
            foreach (var course in part.Value.Members)
            {
                var known = bone && ReadBoneCourse(name, course) || slot != null && ReadSlotCourse(slot, course);
                if (!known) throw course.Key.Error($"'{course.Name}' cannot be moved. A bone has x, y, move, turn, scale, squash and lean, a slot alpha, color and look.");
            }
        }
    }

    bool ReadBoneCourse(string bone, Node.Member course)
    {
        switch (course.Name)
        {
            case "x": Read([X], 1, v => [v[0]]); break;
            case "y": Read([Y], 1, v => [v[0]]); break;
            case "move": Read([X, Y], 2, v => v); break;
            case "turn": Read([SkeletonData.BoneValue.Turn], 1, v => v); break;
            case "lean": Read([SkeletonData.BoneValue.Lean], 1, v => v); break;
            case "scale": Read([ScaleX, ScaleY], 0, v => v.Length == 1 ? [v[0], v[0]] : v); break;
            case "squash": Read([ScaleX, ScaleY], 1, v => [1 + v[0], 1 / (1 + v[0])]); break;
            default: return false;
        }
        return true;

        void Read(SkeletonData.BoneValue[] values, int count, Func<float[], float[]> convert) =>
            ReadKeys([.. values.Select(v => Moved.Bone(bone, v))], course, count, convert, values[0] >= ScaleX && values[0] <= ScaleY ? 1 : 0);
    }

    const SkeletonData.BoneValue X = SkeletonData.BoneValue.X, Y = SkeletonData.BoneValue.Y,
        ScaleX = SkeletonData.BoneValue.ScaleX, ScaleY = SkeletonData.BoneValue.ScaleY;

    bool ReadSlotCourse(RigSlot slot, Node.Member course)
    {
        switch (course.Name)
        {
            case "alpha": ReadKeys([new(true, slot.Name, 3)], course, 1, v => v, slot.Color.A); break;
            case "color": ReadColors(slot, course); break;
            case "look": Looks[slot.Name] = [.. course.Value.Members.Select(k => (Time(k), ReadLook(slot, k.Value)))]; break;
            default: return false;
        }
        return true;
    }

    static string? ReadLook(RigSlot slot, Node node) =>
        node.String() == "none" ? null : slot.Looks.Any(l => l.Name == node.Text) ? node.Text : throw node.Error($"The slot has no look '{node.Text}'.");

    void ReadColors(RigSlot slot, Node.Member course)
    {
        var rest = new[] { slot.Color.R, slot.Color.G, slot.Color.B };
        for (var i = 0; i < 3; i++) Keys[new(true, slot.Name, i)] = [];
        foreach (var key in Ordered(course))
        {
            var (text, ease) = Split(key.Value);
            if (text.Length != 1 || !Color.TryParse(text[0], out var color)) throw key.Value.Error($"'{key.Value.Text}' is no colour; write '#rrggbb', and an ease behind it if you like.");
            var parts = new[] { color.R, color.G, color.B };
            for (var i = 0; i < 3; i++) Add(Keys[new(true, slot.Name, i)], Time(key), parts[i], ease, rest[i]);
        }
    }

    /// <summary>Keys are written as "time: numbers ease"; "repeat: 3" goes through them so often.</summary>
    void ReadKeys(Moved[] moved, Node.Member course, int count, Func<float[], float[]> convert, float rest)
    {
        foreach (var m in moved) Keys[m] = [];
        foreach (var key in Ordered(course))
        {
            var (words, ease) = Split(key.Value);
            var numbers = new float[words.Length];
            for (var i = 0; i < words.Length; i++)
                if (!float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                    throw key.Value.Error($"'{words[i]}' is neither a number nor an ease. Eases are {string.Join(", ", Ease.Names)}, or four numbers as 0.2/0.8/0.3/1.");
            if (count > 0 ? numbers.Length != count : numbers.Length is < 1 or > 2) throw key.Value.Error($"{(count > 0 ? count : "One or two")} numbers are expected here.");
            var values = convert(numbers);
            for (var i = 0; i < moved.Length; i++) Add(Keys[moved[i]], Time(key), values[i], ease, rest);
        }
        if (course.Value["repeat"] is { } rounds)
            foreach (var m in moved) Repeat(Keys[m], rounds.Int());
    }

    static void Repeat(List<SkeletonAnimation.Key> keys, int rounds)
    {
        var (count, length) = (keys.Count, keys[^1].Time);
        for (var round = 1; round < rounds; round++)
            for (var i = keys[0].Time == 0 ? 1 : 0; i < count; i++) keys.Add(keys[i] with { Time = keys[i].Time + length * round });
    }

    /// <summary>What does not begin at 0 begins as it rests.</summary>
    static void Add(List<SkeletonAnimation.Key> keys, float time, float value, Ease ease, float rest)
    {
        if (keys.Count == 0 && time > 0) keys.Add(new(0, rest));
        keys.Add(new(time, value, ease));
    }

    static List<Node.Member> Ordered(Node.Member course)
    {
        var keys = course.Value.Members.Where(k => k.Name != "repeat").ToList();
        if (keys.Count == 0) throw course.Key.Error("Keys are expected here, as { 0.1: 5, 0.3: 0 out }.");
        for (var i = 1; i < keys.Count; i++)
            if (Time(keys[i]) <= Time(keys[i - 1])) throw keys[i].Key.Error("Times must grow.");
        return keys;
    }

    /// <summary>Unless said otherwise a value sets off and arrives softly.</summary>
    static (string[] Words, Ease Ease) Split(Node node)
    {
        var words = node.String().Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return words.Length > 1 && Ease.Find(words[^1]) is { } ease ? (words[..^1], ease) : (words, Ease.Find("inout")!);
    }
}
