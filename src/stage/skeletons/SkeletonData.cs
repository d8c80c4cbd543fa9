using System.Numerics;

namespace Stage;

/// <summary>
/// Bones, slots, skins and animations, shared by all skeletons made of them. Everything that moves smoothly is a number in
/// one row, <see cref="Rest"/>: six for each bone, then red, green, blue and alpha of each slot.
/// </summary>
public sealed partial class SkeletonData : Asset
{
    /// <summary>What of a bone can be moved. Lengths are design pixels, angles degrees counter-clockwise; leaning goes to the right.</summary>
    public enum BoneValue { X, Y, Turn, ScaleX, ScaleY, Lean }

    public const int BoneValues = 6, SlotValues = 4;

    /// <summary>Hangs on an earlier bone, or on none (-1).</summary>
    public readonly record struct Bone(string Name, int Parent);

    /// <summary>A place for one picture at a time on a bone. One that adds light shines and never covers.</summary>
    public readonly record struct Slot(string Name, int Bone, bool AddsLight);

    /// <summary>One of the things that a slot can show, under the name by which animations and code choose it.</summary>
    public readonly record struct Look(string Name, int Slot);

    /// <summary>A picture on a bone; its origin lies on the origin of a space below the bone's.</summary>
    public sealed record Attachment(Picture Picture, Matrix3x2 Space);

    /// <summary>What each look is in this skin, by the look's index; none where it shows nothing.</summary>
    public sealed record Skin(string Name, Attachment?[] Attachments);

    public required Bone[] Bones { get; init; }

    /// <summary>The lowest first.</summary>
    public required Slot[] Slots { get; init; }

    public required Look[] Looks { get; init; }

    /// <summary>At least one; the first is worn unless another is chosen.</summary>
    public required Skin[] Skins { get; init; }

    /// <summary>By name. One may have several names.</summary>
    public required Dictionary<string, SkeletonAnimation> Animations { get; init; }

    /// <summary>The numbers of the setup pose.</summary>
    public required float[] Rest { get; init; }

    /// <summary>The look that each slot shows in the setup pose; -1 for none.</summary>
    public required int[] RestLooks { get; init; }

    public static int IndexOf(int bone, BoneValue value) => bone * BoneValues + (int)value;
    public int IndexOfColor(int slot) => Bones.Length * BoneValues + slot * SlotValues;

    /// <summary>The index of a bone, slot or look by its name; -1 for an unknown one.</summary>
    public int FindBone(string name)
    {
        for (var i = 0; i < Bones.Length; i++)
            if (Bones[i].Name == name) return i;
        return -1;
    }

    public int FindSlot(string name)
    {
        for (var i = 0; i < Slots.Length; i++)
            if (Slots[i].Name == name) return i;
        return -1;
    }

    public int FindLook(int slot, string name)
    {
        for (var i = 0; i < Looks.Length; i++)
            if (Looks[i].Slot == slot && Looks[i].Name == name) return i;
        return -1;
    }

    /// <summary>From a bone's own space to that of the bone above, by its six numbers.</summary>
    public static Matrix3x2 Space(ReadOnlySpan<float> bone)
    {
        const float toRadians = MathF.PI / 180;
        var (turn, lean) = (bone[(int)BoneValue.Turn], bone[(int)BoneValue.Lean]);
        var (sin, cos) = turn == 0 ? (0, 1) : MathF.SinCos(turn * toRadians);
        var (upSin, upCos) = lean == 0 ? (sin, cos) : MathF.SinCos((turn - lean) * toRadians);
        var (x, y) = (bone[(int)BoneValue.ScaleX], bone[(int)BoneValue.ScaleY]);
        return new(cos * x, sin * x, -upSin * y, upCos * y, bone[(int)BoneValue.X], bone[(int)BoneValue.Y]);
    }

    internal string[] SkinNames => field ??= Array.ConvertAll(Skins, s => s.Name);
    internal string[] AnimationNames => field ??= [.. Animations.Keys];

    /// <summary>Nothing that it shows ever gets farther away from its origin, in design pixels.</summary>
    internal float Reach => field > 0 ? field : field = FindReach();

    float FindReach()
    {
        var most = Array.ConvertAll(Rest, MathF.Abs);
        foreach (var animation in Animations.Values)
            foreach (var (number, keys) in animation.Timelines)
                foreach (var key in keys) most[number] = MathF.Max(most[number], MathF.Abs(key.Value));

        // However the bones turn, the ways along them add up to no more than this.
        var bones = new (float Way, float Scale)[Bones.Length];
        for (var i = 0; i < bones.Length; i++)
        {
            var (way, scale) = Bones[i].Parent < 0 ? (0, 1) : bones[Bones[i].Parent];
            var own = most.AsSpan(i * BoneValues, BoneValues);
            bones[i] = (way + scale * new Vector2(own[(int)BoneValue.X], own[(int)BoneValue.Y]).Length(),
                scale * MathF.Max(own[(int)BoneValue.ScaleX], own[(int)BoneValue.ScaleY]));
        }

        var reach = 1f;
        foreach (var skin in Skins)
            for (var look = 0; look < Looks.Length; look++)
            {
                if (skin.Attachments[look] is not { } attachment) continue;
                var (picture, bone) = (attachment.Picture, bones[Slots[Looks[look].Slot].Bone]);
                var origin = picture.Pivot * picture.Size;
                foreach (var corner in (ReadOnlySpan<Vector2>)[picture.Min, picture.Max, new(picture.Min.X, picture.Max.Y), new(picture.Max.X, picture.Min.Y)])
                    reach = MathF.Max(reach, bone.Way + bone.Scale * Vector2.Transform(corner - origin, attachment.Space).Length());
            }
        return reach;
    }

    /// <summary>The drawing order of the setup pose.</summary>
    internal int[] RestOrder => field ??= [.. Enumerable.Range(0, Slots.Length)];
}
