namespace Packer;

/// <summary>
/// A picture where the author put it: in the drawing's own place unless moved. ".wing" is the part of that name of the
/// skeleton's own picture; no name shows nothing.
/// </summary>
/// <param name="IsHeld">Drawn round the bone instead, as what a hand holds is.</param>
sealed record Placed(string Picture, Matrix3x2 Space, Node At, bool IsHeld = false);

sealed record RigBone(string Name, string? Parent, Vector2 At, float Turn, Vector2 Scale, float Lean, Node Node);

/// <summary>What a slot can show, by name. Where a look is empty, the skeleton's own picture goes.</summary>
sealed record RigSlot(string Name, string Bone, bool AddsLight, Color Color, List<(string Name, Placed? Picture)> Looks, string? Shown);

sealed record RigSkin(string Name, Dictionary<(string Slot, string Look), Placed> Pictures, Placed? Everywhere);

/// <summary>
/// A skeleton as authors write it. Everything goes by names, so that another rig can use this one and change parts of it.
/// </summary>
sealed class Rig
{
    public readonly List<RigBone> Bones = [];
    public readonly List<RigSlot> Slots = [];
    public readonly List<RigSkin> Skins = [];
    public readonly Dictionary<string, Motion> Motions = [];
    public Placed? Picture { get; private set; }

    /// <summary>Only something to use: some slot waits for a picture.</summary>
    public bool IsPattern => Slots.Count == 0
        || Skins.DefaultIfEmpty().Any(skin => Slots.Any(slot => slot.Looks.Any(look => PictureOf(skin, slot, look.Name, look.Picture) == null)));

    /// <summary>What a look shows in a skin, or without one.</summary>
    public Placed? PictureOf(RigSkin? skin, RigSlot slot, string look, Placed? own)
    {
        var whole = skin?.Everywhere ?? Picture;
        var shown = skin?.Pictures.GetValueOrDefault((slot.Name, look)) ?? own ?? whole;
        if (shown?.Picture.StartsWith('.') != true) return shown;
        return whole == null ? null : shown with { Picture = whole.Picture + shown.Picture };
    }

    /// <summary>A mere name uses that rig with the picture that is called like the skeleton.</summary>
    public static Rig Read(Node.Member member, Func<Node, Rig> find, Func<Node, (Drawing, string)> findDrawing)
    {
        var node = member.Value;
        node.Allow("use", "bent", "drawn", "picture", "bones", "slots", "skins", "animations");
        var rig = new Rig();
        if ((node.IsMap ? node["use"] : node) is { } use) rig.Take(find(use));
        foreach (var limb in node["bent"]?.Members ?? []) rig.Straighten(limb);
        if (!node.IsMap || node["drawn"] != null) rig.Picture = ReadPicture(member.Key);
        if (node["picture"] is { } picture) rig.Picture = ReadPicture(picture);
        if (node["drawn"] is { } drawn && findDrawing(drawn) is var (drawing, id)) rig.Take([.. drawing.Parts(id)], drawn);
        foreach (var bone in node["bones"]?.Members ?? []) rig.ReadBone(bone);
        foreach (var slot in node["slots"]?.Members ?? []) rig.ReadSlot(slot);
        foreach (var skin in node["skins"]?.Members ?? []) rig.ReadSkin(skin, findDrawing);
        foreach (var motion in node["animations"]?.Members ?? []) rig.Motions[motion.Name] = Motion.Read(motion.Value, rig);
        return rig;
    }

    void Take(Rig other)
    {
        Picture = other.Picture;
        Bones.AddRange(other.Bones);
        Slots.AddRange(other.Slots);
        Skins.AddRange(other.Skins);
        foreach (var (name, motion) in other.Motions) Motions.Add(name, motion);
    }

    /// <summary>
    /// Bones and slots as a drawing has them. Where the rig knows a bone already, it only moves to its place. What the drawing lacks stays if it has a
    /// picture of its own, under the same slot as before.
    /// </summary>
    void Take(List<DrawingPart> parts, Node at)
    {
        var others = Slots.ToList();
        Slots.Clear();
        foreach (var part in parts)
        {
            var (name, on) = (part.Name, part.On);
            var known = Bones.Find(b => b.Name == name);
            if (part.Pivot is { } pivot) Put(Bones, static b => b.Name, known == null ? new(name, on, pivot, 0, Vector2.One, 0, at) : known with { At = pivot });
            if (part.Hold is { } hold) Put(Bones, static b => b.Name, new(PalmOf(name), name, hold, Bones.Find(b => b.Name == PalmOf(name))?.Turn ?? 0, Vector2.One, 0, at));
            // What hangs on nothing stays on the ground.
            var bone = part.Pivot != null || known != null ? name : on ?? Bones[0].Name;
            Slots.Add(new(name, bone, false, Color.White, [.. part.Others.Prepend(part.Name).Select(look => (look, (Placed?)new Placed("." + look, Matrix3x2.Identity, at)))], name));
        }
        PutParentsFirst();
        for (var i = others.Count - 1; i >= 0; i--)
        {
            if (Slots.Exists(s => s.Name == others[i].Name) || !others[i].Looks.Exists(static look => look.Picture is { } own && !own.Picture.StartsWith('.'))) continue;
            var above = others.Skip(i + 1).Select(o => Slots.FindIndex(s => s.Name == o.Name)).FirstOrDefault(static at => at >= 0, Slots.Count);
            Slots.Insert(above, others[i]);
        }
        // What moves a part that can't be seen here moves nothing.
        foreach (var (name, motion) in Motions.ToArray()) Motions[name] = motion.Without(slot => !Slots.Exists(s => s.Name == slot));
    }

    static string PalmOf(string hand) => hand.Replace("hand", "palm");

    /// <summary>Some are drawn with a bent arm. While they need their hands it is as straight as those of others, who share the motions; and so is what they hold.</summary>
    void Straighten(Node.Member limb)
    {
        var (hand, turn) = (limb.Name, limb.Value.Float());
        if (Bones.Find(b => b.Name == hand) == null) throw limb.Key.Error($"There is no bone '{hand}'.");
        foreach (var (name, motion) in Motions.ToArray())
            if (motion.NeedsHands) Motions[name] = motion.Turned(hand, turn);
        if (Bones.Find(b => b.Name == PalmOf(hand)) is { } palm) Put(Bones, static b => b.Name, palm with { Turn = -turn });
    }

    /// <summary>An arm that is drawn behind its body still hangs on it.</summary>
    void PutParentsFirst()
    {
        var sorted = new List<RigBone>();
        foreach (var bone in Bones) Add(bone);
        Bones.Clear();
        Bones.AddRange(sorted);

        void Add(RigBone bone)
        {
            if (sorted.Contains(bone)) return;
            if (Bones.Find(above => above.Name == bone.Parent) is { } above) Add(above);
            sorted.Add(bone);
        }
    }

    static void Put<T>(List<T> list, Func<T, string> name, T item)
    {
        var at = list.FindIndex(i => name(i) == name(item));
        if (at >= 0) list[at] = item;
        else list.Add(item);
    }

    void ReadBone(Node.Member member)
    {
        var (name, node) = (member.Name, member.Value);
        node.Allow("in", "at", "turn", "scale", "lean");
        var parent = node["in"];
        if (parent != null && !Bones.Any(b => b.Name == parent.String())) throw parent.Error($"There is no bone '{parent.Text}' before this one.");
        Put(Bones, b => b.Name, new(name, parent?.Text, node.IsMap ? node.Get("at", n => n.Vector2(), default) : node.Vector2(),
            node.Get("turn", n => n.Float(), 0), node.Get("scale", ReadScale, Vector2.One), node.Get("lean", n => n.Float(), 0), member.Key));
    }

    static Vector2 ReadScale(Node node) => node.IsList ? node.Vector2() : new(node.Float());

    void ReadSlot(Node.Member member)
    {
        var (name, node) = (member.Name, member.Value);
        if (node.IsMap) node.Allow([.. SlotOptions, .. PictureOptions]);
        var bone = node["bone"] ?? member.Key;
        if (!Bones.Any(b => b.Name == bone.String())) throw bone.Error($"There is no bone '{bone.Text}'.");
        var looks = ReadLooks(name, node);
        var color = node.Get("color", n => n.Color(), Color.White);
        Put(Slots, s => s.Name, new(name, bone.Text!, node.Get("light", n => n.Bool(), false),
            color.WithAlpha(node.Get("alpha", n => n.Float(), color.A)), looks, ReadShown(node["show"], looks)));
        if (node["under"] is { } under) MoveUnder(name, under);
    }

    static readonly string[] SlotOptions = ["bone", "looks", "show", "light", "color", "alpha", "under"], PictureOptions = ["picture", "at", "turn", "scale", "held"];

    static List<(string, Placed?)> ReadLooks(string slot, Node node) =>
        node["looks"] is { } several ? [.. several.Members.Select(l => (l.Name, (Placed?)ReadPicture(l.Value)))]
        : [(slot, node.IsNull || node.IsMap && node["picture"] == null ? null : ReadPicture(node))];

    /// <summary>The look of this name, or none.</summary>
    public static string? ReadShown(Node? node, List<(string Name, Placed?)> looks)
    {
        if (node == null) return looks[0].Name;
        if (node.String() == "none") return null;
        return looks.Any(l => l.Name == node.Text) ? node.Text : throw node.Error($"The slot has no look '{node.Text}'.");
    }

    /// <summary>Slots are drawn as they are listed, later ones on top, unless one asks to lie under another.</summary>
    void MoveUnder(string name, Node other)
    {
        var slot = Slots.Find(s => s.Name == name)!;
        Slots.Remove(slot);
        var at = Slots.FindIndex(s => s.Name == other.String());
        if (at < 0) throw other.Error($"There is no slot '{other.Text}' before this one.");
        Slots.Insert(at, slot);
    }

    /// <summary>
    /// A skin is a picture for all slots that have none of their own, or names pictures by slot, or by slot and look. One that is drawn takes the parts that its
    /// drawing has; their pictures are in a folder of its name.
    /// </summary>
    void ReadSkin(Node.Member member, Func<Node, (Drawing, string)> findDrawing)
    {
        var node = member.Value;
        if (IsPicture(node))
        {
            Put(Skins, s => s.Name, new(member.Name, [], ReadPicture(node)));
            return;
        }
        var pictures = new Dictionary<(string, string), Placed>();
        if (node["drawn"] is { } drawn && findDrawing(drawn) is var (drawing, id))
        {
            var whole = Picture!.Picture.Insert(Picture.Picture.LastIndexOf('/') + 1, member.Name + "/");
            foreach (var part in drawing.Parts(id))
                pictures.Add((part.Name, FindSlot(part.Name, drawn).Looks[0].Name), new($"{whole}.{part.Name}", Matrix3x2.Identity, drawn));
        }
        foreach (var part in node.Members.Where(static part => part.Name != "drawn"))
        {
            var slot = FindSlot(part.Name, part.Key);
            if (IsPicture(part.Value)) pictures.Add((slot.Name, slot.Looks[0].Name), ReadPicture(part.Value));
            else
                foreach (var look in part.Value.Members)
                    pictures.Add((slot.Name, ReadShown(look.Key, slot.Looks) ?? throw look.Key.Error("'none' has no picture.")), ReadPicture(look.Value));
        }
        Put(Skins, s => s.Name, new(member.Name, pictures, null));
    }

    RigSlot FindSlot(string name, Node at) => Slots.Find(s => s.Name == name) ?? throw at.Error($"There is no slot '{name}'.");

    static bool IsPicture(Node node) => !node.IsMap || node["picture"] != null;

    static Placed ReadPicture(Node node)
    {
        var picture = node.IsMap ? node["picture"]! : node;
        var space = Matrix3x2.CreateScale(node.Get("scale", ReadScale, Vector2.One))
            * Matrix3x2.CreateRotation(node.Get("turn", n => n.Float(), 0) * MathF.PI / 180)
            * Matrix3x2.CreateTranslation(node.Get("at", n => n.Vector2(), default));
        return new(picture.String() == "none" ? "" : picture.Text!, space, picture, node.Get("held", static n => n.Bool(), false));
    }
}
