/*
 * Packs a rig into a SkeletonData asset, with names replaced by positions in lists. The
 * constructor builds the tables that the rest shares: numbered looks and eases, the rest values of
 * bones and slots in one array, and a matrix from each bone into the drawing. Write then puts out
 * parts, skins and motions, in that order, without changing the tables. The numbers hold only
 * because lists are written in the same order in which they are searched.
 */
namespace Packer;

/// <summary>Turns names into numbers, and what is relative into what is absolute, as <see cref="SkeletonData"/> has it.</summary>
sealed class SkeletonWriter
{
    readonly Rig _rig;
    /// <summary>
    /// The position in this list is the number of a look. WriteParts and WriteSkins both run
    /// through it in this order, and look keys refer to it.
    /// </summary>
    readonly List<(RigSlot Slot, string Look, Placed? Picture)> _looks;
    /// <summary>
    /// All bones come first, BoneValues numbers each, then all slots, SlotValues each; IndexOf
    /// computes the places.
    /// </summary>
    readonly float[] _rest;
    /// <summary>
    /// Takes points from a bone's own space into the drawing, with the skeleton at rest.
    /// </summary>
    readonly Matrix3x2[] _bones;
    readonly Ease[] _eases;

    public static void Write(Job job, Rig rig, Node at)
    {
        var data = new SkeletonWriter(rig);
        using var to = job.Asset<SkeletonData>(at.Text!, at);
        data.WriteParts(to);
        data.WriteSkins(to);
        data.WriteMotions(to);
    }

    SkeletonWriter(Rig rig)
    {
        _rig = rig;
        _looks = [.. from slot in rig.Slots from look in slot.Looks select (slot, look.Name, look.Picture)];
        // Motions share equal eases, so each is stored once and keys name it by position. Keys
        // without an ease are dropped here by OfType.
        _eases = [.. rig.Motions.Values.SelectMany(m => m.Keys.Values).SelectMany(k => k).Select(k => k.Ease).OfType<Ease>().Distinct()];
        _rest = new float[rig.Bones.Count * SkeletonData.BoneValues + rig.Slots.Count * SkeletonData.SlotValues];
        _bones = new Matrix3x2[rig.Bones.Count];
        // Bones must be listed after the bone above them, since Rest reads that one's finished
        // matrix. One still to come would be all zeros and fail the inversion.
        for (var i = 0; i < _bones.Length; i++) Rest(i, rig.Bones[i]);
        for (var i = 0; i < rig.Slots.Count; i++)
        {
            var color = rig.Slots[i].Color;
            // IndexOf needs the length of _bones to skip the bone values, so that array has to
            // exist by now.
            new[] { color.R, color.G, color.B, color.A }.CopyTo(_rest, IndexOf(new(true, rig.Slots[i].Name, 0)));
        }
    }

    /// <summary>Authors place bones in the drawing; the skeleton keeps them relative to the bone above.</summary>
    void Rest(int index, RigBone bone)
    {
        var above = bone.Parent == null ? Matrix3x2.Identity : _bones[BoneIndex(bone.Parent)];
        if (!Matrix3x2.Invert(above, out var toAbove)) throw bone.Node.Error("The bone above has no size.");
        // Only the position is converted; turn, scale and lean go in as the rig has them. With the
        // bone above at (10, 0), unturned and unscaled, a bone drawn at (15, 0) is kept at (5, 0).
        var at = Vector2.Transform(bone.At, toAbove);
        var numbers = _rest.AsSpan(index * SkeletonData.BoneValues, SkeletonData.BoneValues);
        new[] { at.X, at.Y, bone.Turn, bone.Scale.X, bone.Scale.Y, bone.Lean }.CopyTo(numbers);
        // The bone's own transform applies first, then that of the bone above, so the product
        // again leads into the drawing.
        _bones[index] = SkeletonData.Space(numbers) * above;
    }

    int BoneIndex(string name) => _rig.Bones.FindIndex(b => b.Name == name);
    int SlotIndex(string name) => _rig.Slots.FindIndex(s => s.Name == name);
    /// <summary>
    /// Slots may use the same look name, so both must match. No look gives -1, which is written as
    /// it is.
    /// </summary>
    int LookIndex(string slot, string? look) => look == null ? -1 : _looks.FindIndex(l => l.Slot.Name == slot && l.Look == look);

    /// <summary>
    /// With 3 bones, value 1 of the second slot is at 3 * BoneValues + SlotValues + 1.
    /// </summary>
    int IndexOf(Moved moved) => moved.Index + (moved.OfSlot
        ? _bones.Length * SkeletonData.BoneValues + SlotIndex(moved.Name) * SkeletonData.SlotValues
        : BoneIndex(moved.Name) * SkeletonData.BoneValues);

    void WriteParts(DataWriter to)
    {
        to.Count(_rig.Bones.Count);
        foreach (var bone in _rig.Bones)
        {
            to.Text(bone.Name);
            to.Int(bone.Parent == null ? -1 : BoneIndex(bone.Parent));
        }
        to.Count(_rig.Slots.Count);
        foreach (var slot in _rig.Slots)
        {
            to.Text(slot.Name);
            to.Int(BoneIndex(slot.Bone));
            to.Bool(slot.AddsLight);
            to.Int(LookIndex(slot.Name, slot.Shown));
        }
        to.Count(_looks.Count);
        foreach (var (slot, look, _) in _looks)
        {
            to.Text(look);
            to.Int(SlotIndex(slot.Name));
        }
        to.Array<float>(_rest);
    }

    void WriteSkins(AssetWriter to)
    {
        // A rig without skins still gets one: DefaultIfEmpty yields a single null, written as
        // "default", and the count has to agree with that.
        to.Count(Math.Max(1, _rig.Skins.Count));
        foreach (var skin in _rig.Skins.DefaultIfEmpty())
        {
            to.Text(skin?.Name ?? "default");
            foreach (var (slot, look, own) in _looks)
            {
                var shown = _rig.PictureOf(skin, slot, look, own);
                // The flag tells whether a picture and its six numbers follow, so a look without a
                // picture in this skin takes up only the flag and later looks keep their numbers.
                to.Bool(shown is { Picture: not "" });
                if (shown is not { Picture: not "" }) continue;
                to.Asset<Picture>(shown.Picture, shown.At);
                Matrix3x2.Invert(_bones[BoneIndex(slot.Bone)], out var toBone);
                // A held picture's space is used unchanged; any other is placed in the drawing and
                // is brought into the space of its slot's bone at rest.
                var space = shown.IsHeld ? shown.Space : shown.Space * toBone;
                to.Vector2(new(space.M11, space.M12));
                to.Vector2(new(space.M21, space.M22));
                to.Vector2(new(space.M31, space.M32));
            }
        }
    }

    void WriteMotions(DataWriter to)
    {
        // Several names can lead to the same motion. It is written once, and the names that follow
        // the motions point to it by position.
        var motions = _rig.Motions.Values.Distinct().ToList();
        to.Count(_eases.Length);
        foreach (var ease in _eases) to.Text(ease.Text);
        to.Count(motions.Count);
        foreach (var motion in motions) WriteMotion(to, motion);
        to.Count(_rig.Motions.Count);
        foreach (var (name, motion) in _rig.Motions)
        {
            to.Text(name);
            to.Count(motions.IndexOf(motion));
        }
    }

    void WriteMotion(DataWriter to, Motion motion)
    {
        to.Float(motion.Length);
        to.Count(motion.Keys.Count);
        foreach (var (moved, keys) in motion.Keys)
        {
            var number = IndexOf(moved);
            to.Count(number);
            to.Count(keys.Count);
            foreach (var key in keys)
            {
                to.Float(key.Time);
                to.Float(Absolute(moved, key.Value, _rest[number]));
                // 0 means no ease, because IndexOf gives -1 for a missing one; the first ease is
                // 1.
                to.Count(Array.IndexOf(_eases, key.Ease) + 1);
            }
        }
        // The looks of all slots are merged into one list by time, so each key has to carry its
        // slot.
        to.Array<SkeletonAnimation.LookKey>([.. from look in motion.Looks from key in look.Value orderby key.Time
            select new SkeletonAnimation.LookKey(key.Time, SlotIndex(look.Key), LookIndex(look.Key, key.Look))]);
        to.Count(motion.Orders.Count);
        foreach (var (time, onTop) in motion.Orders)
        {
            to.Float(time);
            var top = Array.ConvertAll(onTop, SlotIndex);
            // Slots not named keep the rig's order below, and the named ones follow in the order
            // given. Of four slots with only slot 1 on top, the result is 0, 2, 3, 1.
            to.Array<int>([.. Enumerable.Range(0, _rig.Slots.Count).Except(top), .. top]);
        }
        to.Count(motion.Cues.Count);
        foreach (var cue in motion.Cues)
        {
            to.Float(cue.Time);
            to.Text(cue.Name);
        }
    }

    /// <summary>
    /// Bone keys are relative to rest: scales multiply, so 1.5 on a rest of 2 gives 3, and the
    /// others add, so 5 on a rest of 10 gives 15. Slot values are absolute already.
    /// </summary>
    static float Absolute(Moved moved, float value, float rest) =>
        moved.OfSlot ? value : (SkeletonData.BoneValue)moved.Index is SkeletonData.BoneValue.ScaleX or SkeletonData.BoneValue.ScaleY ? rest * value : rest + value;
}
