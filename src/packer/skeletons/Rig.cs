namespace Packer;

/// <summary>A picture where the author put it: in the drawing's own place unless moved.</summary>
sealed record Placed(string Picture, Matrix3x2 Space, Node At);

sealed record RigBone(string Name, string? Parent, Vector2 At, float Turn, Vector2 Scale, float Lean, Node Node);

/// <summary>What a slot can show, by name. Where a look is empty, the skeleton's own picture goes.</summary>
sealed record RigSlot(string Name, string Bone, bool AddsLight, Color Color, List<(string Name, Placed? Picture)> Looks, string? Shown, Node Node);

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
    public bool IsPattern => Slots.Count == 0 || Picture == null && Slots.Any(s => s.Looks.Any(l => l.Picture == null && !Skins.Any(k => Wears(k, s.Name, l.Name))));

    static bool Wears(RigSkin skin, string slot, string look) => skin.Everywhere != null || skin.Pictures.ContainsKey((slot, look));

    /// <summary>A mere name uses that rig with the picture that is called like the skeleton.</summary>
    public static Rig Read(Node.Member member, Func<Node, Rig> find)
    {
        var node = member.Value;
        node.Allow("use", "picture", "bones", "slots", "skins", "animations");
        var rig = new Rig();
        if ((node.IsMap ? node["use"] : node) is { } use) rig.Take(find(use));
        if (!node.IsMap) rig.Picture = ReadPicture(member.Key);
        if (node["picture"] is { } picture) rig.Picture = ReadPicture(picture);
        foreach (var bone in node["bones"]?.Members ?? []) rig.ReadBone(bone);
        foreach (var slot in node["slots"]?.Members ?? []) rig.ReadSlot(slot);
        foreach (var skin in node["skins"]?.Members ?? []) rig.ReadSkin(skin);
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
        var bone = name;
        List<(string, Placed?)> looks = [(name, null)];
        var (light, color, shown) = (false, Color.White, name);
        if (node.IsMap)
        {
            node.Allow("bone", "picture", "at", "turn", "scale", "looks", "show", "light", "color", "alpha", "under");
            bone = node.Get("bone", n => n.String(), name);
            light = node.Get("light", n => n.Bool(), false);
            color = node.Get("color", n => n.Color(), Color.White);
            color = color.WithAlpha(node.Get("alpha", n => n.Float(), color.A));
            if (node["looks"] is { } several) looks = [.. several.Members.Select(l => (l.Name, (Placed?)ReadPicture(l.Value)))];
            else if (node["picture"] != null) looks = [(name, ReadPicture(node, "bone", "light", "color", "alpha", "show", "under"))];
            shown = looks[0].Item1;
            if (node["show"] is { } show)
            {
                shown = show.String() == "none" ? null : show.Text;
                if (shown != null && !looks.Any(l => l.Item1 == shown)) throw show.Error($"The slot has no look '{shown}'.");
            }
        }
        else if (!node.IsNull) looks = [(name, ReadPicture(node))];
        if (!Bones.Any(b => b.Name == bone)) throw member.Key.Error($"There is no bone '{bone}'.");
        Put(Slots, s => s.Name, new(name, bone, light, color, looks, shown, member.Key));
        if (node["under"] is { } under) MoveUnder(name, under);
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

    void ReadSkin(Node.Member member)
    {
        var skin = new RigSkin(member.Name, [], member.Value.IsMap && member.Value["picture"] == null ? null : ReadPicture(member.Value));
        if (skin.Everywhere == null)
            foreach (var part in member.Value.Members)
            {
                var slot = Slots.Find(s => s.Name == part.Name) ?? throw part.Key.Error($"There is no slot '{part.Name}'.");
                if (!part.Value.IsMap || part.Value["picture"] != null) skin.Pictures.Add((slot.Name, slot.Looks[0].Name), ReadPicture(part.Value));
                else
                    foreach (var look in part.Value.Members)
                    {
                        if (!slot.Looks.Any(l => l.Name == look.Name)) throw look.Key.Error($"The slot has no look '{look.Name}'.");
                        skin.Pictures.Add((slot.Name, look.Name), ReadPicture(look.Value));
                    }
            }
        Put(Skins, s => s.Name, skin);
    }

    static Placed ReadPicture(Node node, params ReadOnlySpan<string> others)
    {
        if (!node.IsMap) return new(node.String(), Matrix3x2.Identity, node);
        node.Allow(["picture", "at", "turn", "scale", .. others]);
        var picture = node["picture"] ?? throw node.Error("Which picture?");
        var space = Matrix3x2.CreateScale(node.Get("scale", ReadScale, Vector2.One))
            * Matrix3x2.CreateRotation(node.Get("turn", n => n.Float(), 0) * MathF.PI / 180)
            * Matrix3x2.CreateTranslation(node.Get("at", n => n.Vector2(), default));
        return new(picture.String(), space, picture);
    }

    /// <summary>What a look shows in a skin, or without one.</summary>
    public Placed? PictureOf(RigSkin? skin, RigSlot slot, string look, Placed? own) =>
        skin?.Pictures.GetValueOrDefault((slot.Name, look)) ?? own ?? skin?.Everywhere ?? Picture;
}
