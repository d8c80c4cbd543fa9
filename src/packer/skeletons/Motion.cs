/*
 * Holds an animation as courses of keys, looks, draw orders and cues, all by name. Read takes over
 * the motion named by "use", lays the node's own parts over it and settles the length last. Each
 * course of a part is tried on the bone of that name and then on the slot, and KeyReader reads the
 * keys of all but looks. Turned and Without derive motions for rigs that differ. Motions share
 * their lists of keys, so a list must be replaced and not changed in place.
 */
namespace Packer;

/// <summary>A number that a motion moves: of a bone, relative to how it rests; or a colour of a slot.</summary>
readonly record struct Moved(bool OfSlot, string Name, int Index);

/// <summary>An animation as authors write it, by the names of bones and slots.</summary>
sealed class Motion
{
    public float Length { get; private set; }
    /// <summary>
    /// For a bone the index is a BoneValue; for a slot 0 to 2 are red, green and blue, and 3 is
    /// alpha.
    /// </summary>
    public readonly Dictionary<Moved, List<SkeletonAnimation.Key>> Keys = [];
    public readonly Dictionary<string, List<(float Time, string? Look)>> Looks = [];
    public List<(float Time, string[] OnTop)> Orders { get; private set; } = [];
    public List<SkeletonAnimation.Cue> Cues { get; private set; } = [];

    /// <summary>A name stands for the rig's animation of that name, as it is so far.</summary>
    public static Motion Read(Node node, Rig rig)
    {
        // This is the rig's own object and not a copy.
        if (!node.IsMap) return Find(node);
        var motion = new Motion();
        // Must come before the loop, wherever "use" stands in the node: Take needs empty
        // dictionaries and overwrites orders and cues.
        if (node["use"] is { } use) motion.Take(Find(use));
        foreach (var part in node.Members)
            switch (part.Name)
            {
                case "use" or "length": break;
                // Replaces the cues of a used motion as a whole; "order" does the same with its
                // orders.
                case "events": motion.Cues = [.. part.Value.Members.Select(e => new SkeletonAnimation.Cue(KeyReader.Time(e), e.Value.String()))]; break;
                case "order": motion.Orders = [.. part.Value.Members.Select(o => (KeyReader.Time(o), ReadSlots(o.Value, rig)))]; break;
                default: motion.ReadPart(part, rig); break;
            }
        // A stated length wins, even over later keys. Otherwise a used motion of 1 second stays at
        // 1 when the last key is at 0.6, and grows to 1.4 when it is at 1.4.
        motion.Length = node["length"]?.Float() ?? MathF.Max(motion.Length, motion.LastTime);
        return motion;

        Motion Find(Node name) => rig.Motions.GetValueOrDefault(name.String()) ?? throw name.Error($"There is no animation '{name.Text}' before this one.");
    }

    /// <summary>
    /// Only for a motion that is still empty, since Add throws on a key that is there already.
    /// </summary>
    void Take(Motion other)
    {
        foreach (var (moved, keys) in other.Keys) Keys.Add(moved, keys);
        foreach (var (slot, looks) in other.Looks) Looks.Add(slot, looks);
        (Length, Orders, Cues) = (other.Length, other.Orders, other.Cues);
    }

    /// <summary>Whatever is carried is put down for it.</summary>
    public bool NeedsHands => Keys.ContainsKey(new(true, "carried", 3));

    /// <summary>The same with a bone turned by so much more.</summary>
    public Motion Turned(string bone, float by)
    {
        var turned = new Motion();
        turned.Take(this);
        var course = new Moved(false, bone, (int)SkeletonData.BoneValue.Turn);
        // A bone without a turn course gets a single key at 0, so that the extra turn holds there
        // too. With 30 more, the values 0 and 10 become 30 and 40. The new list leaves the one in
        // this motion as it was.
        turned.Keys[course] = [.. Keys.GetValueOrDefault(course, [new(0, 0)]).Select(key => key with { Value = key.Value + by })];
        return turned;
    }

    /// <summary>The same for a rig that lacks some slots.</summary>
    public Motion Without(Predicate<string> isMissing)
    {
        if (!Keys.Keys.Any(k => k.OfSlot && isMissing(k.Name)) && !Looks.Keys.Any(k => isMissing(k))) return this;
        // The length is kept, even if the longest course is dropped.
        var left = new Motion { Length = Length, Orders = Orders, Cues = Cues };
        foreach (var (moved, keys) in Keys)
            if (!moved.OfSlot || !isMissing(moved.Name)) left.Keys.Add(moved, keys);
        foreach (var (slot, looks) in Looks)
            if (!isMissing(slot)) left.Looks.Add(slot, looks);
        return left;
    }

    /// <summary>
    /// The last key of a course is its latest, as KeyReader only lets times grow. A motion with
    /// nothing in it gives 0.
    /// </summary>
    float LastTime => Keys.Values.Select(k => k[^1].Time)
        .Concat(Looks.Values.Select(l => l[^1].Time)).Concat(Orders.Select(o => o.Time)).Concat(Cues.Select(c => c.Time)).DefaultIfEmpty().Max();

    /// <summary>
    /// Slots must be known by now, which is why Rig reads its animations last.
    /// </summary>
    static string[] ReadSlots(Node node, Rig rig) =>
        [.. node.Items.Select(i => rig.Slots.Any(s => s.Name == i.String()) ? i.Text! : throw i.Error($"There is no slot '{i.Text}'."))];

    /// <summary>The courses of one bone or slot, or of several at once; what a course is called tells which of the two is meant.</summary>
    void ReadPart(Node.Member part, Rig rig)
    {
        // Several names, as in "left right", each get the same courses.
        foreach (var name in part.Name.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var (bone, slot) = (rig.Bones.Any(b => b.Name == name), rig.Slots.Find(s => s.Name == name));
            if (!bone && slot == null) throw part.Key.Error($"There is no bone or slot '{name}'.");
            foreach (var course in part.Value.Members)
            {
                // A name can be both bone and slot. The slot is asked only if the bone does not
                // know the course, and the two have no course names in common.
                var known = bone && ReadBoneCourse(name, course) || slot != null && ReadSlotCourse(slot, course);
                if (!known) throw course.Key.Error($"'{course.Name}' cannot be moved. A bone has x, y, move, turn, scale, squash and lean, a slot alpha, color and look.");
            }
        }
    }

    bool ReadBoneCourse(string bone, Node.Member course)
    {
        switch (course.Name)
        {
            case "x": Read(0, 1, v => v, X); break;
            case "y": Read(0, 1, v => v, Y); break;
            case "move": Read(0, 2, v => v.Length == 2 ? v : throw course.Key.Error("Each key has two numbers here."), X, Y); break;
            case "turn": Read(0, 1, v => v, SkeletonData.BoneValue.Turn); break;
            case "lean": Read(0, 1, v => v, SkeletonData.BoneValue.Lean); break;
            // A single number serves both directions, since first and last are then the same.
            case "scale": Read(1, 2, v => [v[0], v[^1]], ScaleX, ScaleY); break;
            // Keeps the area: 0.25 makes the bone 1.25 wide and 0.8 high.
            case "squash": Read(1, 1, v => [1 + v[0], 1 / (1 + v[0])], ScaleX, ScaleY); break;
            default: return false;
        }
        return true;

        // The rest is 0 for what is added to a bone and 1 for what scales it. The result of
        // convert must have a number for each of the values, in their order. Setting by key
        // replaces such a course from a used motion.
        void Read(float rest, int atMost, Func<float[], float[]> convert, params ReadOnlySpan<SkeletonData.BoneValue> values)
        {
            var courses = KeyReader.Read(course, [.. Enumerable.Repeat(rest, values.Length)], words => convert(KeyReader.Numbers(words, atMost)));
            for (var i = 0; i < values.Length; i++) Keys[new(false, bone, (int)values[i])] = courses[i];
        }
    }

    const SkeletonData.BoneValue X = SkeletonData.BoneValue.X, Y = SkeletonData.BoneValue.Y,
        ScaleX = SkeletonData.BoneValue.ScaleX, ScaleY = SkeletonData.BoneValue.ScaleY;

    bool ReadSlotCourse(RigSlot slot, Node.Member course)
    {
        switch (course.Name)
        {
            case "alpha":
                // Colours and alpha are not relative, so a course that begins late starts from the
                // slot's own.
                Keys[new(true, slot.Name, 3)] = KeyReader.Read(course, [slot.Color.A], words => KeyReader.Numbers(words, 1))[0];
                break;
            case "color":
                var parts = KeyReader.Read(course, [slot.Color.R, slot.Color.G, slot.Color.B], KeyReader.Color);
                for (var i = 0; i < parts.Length; i++) Keys[new(true, slot.Name, i)] = parts[i];
                break;
            case "look":
                // Looks have no ease between them; "none" is kept as null.
                Looks[slot.Name] = [.. course.Value.Members.Select(k => (KeyReader.Time(k), Rig.ReadShown(k.Value, slot.Looks)))];
                break;
            default: return false;
        }
        return true;
    }
}
