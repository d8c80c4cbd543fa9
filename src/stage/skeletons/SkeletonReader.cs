/*
 * Builds a SkeletonData from one forward pass over a packed stream: bones, slots, looks, the rest
 * row, skins, then animations. Indices are checked against the counts read before them, so the
 * order of the reads is both the layout and what makes the checks possible. Read hands those
 * counts on to ReadSkins, ReadAnimations and ReadMotion. A wrong index or size ends it with an
 * exception, so no half-filled skeleton is returned.
 */
using System.Numerics;

namespace Stage;

/// <summary>Reads a skeleton as the packer writes it.</summary>
static class SkeletonReader
{
    public static SkeletonData Read(AssetReader from)
    {
        var bones = new SkeletonData.Bone[from.Many()];
        // The limit is the bone's own index, so a parent must come earlier: bone 2 may hang on 0,
        // 1 or none, bone 0 only on none. FindReach relies on this when it takes the parent's
        // result.
        for (var i = 0; i < bones.Length; i++) bones[i] = new(from.Text(), IndexOrNone(i, from.Int()));
        var slots = new SkeletonData.Slot[from.Many()];
        var shown = new int[slots.Length];
        for (var i = 0; i < slots.Length; i++)
        {
            slots[i] = new(from.Text(), Index(bones.Length, from.Int()), from.Bool());
            // Can't be checked yet, as the number of looks comes later in the stream.
            shown[i] = from.Int();
        }
        var looks = new SkeletonData.Look[from.Many()];
        for (var i = 0; i < looks.Length; i++) looks[i] = new(from.Text(), Index(slots.Length, from.Int()));
        foreach (var look in shown) IndexOrNone(looks.Length, look);
        var rest = from.Array<float>();
        if (rest.Length != bones.Length * SkeletonData.BoneValues + slots.Length * SkeletonData.SlotValues) throw Damaged();
        // Initializers run from top to bottom, so skins are read before animations; swapping those
        // two would misread the stream.
        return new()
        {
            Name = from.Path,
            Bones = bones,
            Slots = slots,
            Looks = looks,
            Rest = rest,
            RestLooks = shown,
            Skins = ReadSkins(from, looks.Length),
            Animations = ReadAnimations(from, rest.Length, slots.Length, looks.Length),
        };
    }

    static SkeletonData.Skin[] ReadSkins(AssetReader from, int looks)
    {
        var skins = new SkeletonData.Skin[from.Many()];
        for (var i = 0; i < skins.Length; i++)
        {
            skins[i] = new(from.Text(), new SkeletonData.Attachment?[looks]);
            for (var look = 0; look < looks; look++)
            {
                if (!from.Bool()) continue;
                var picture = from.Asset<Picture>();
                // Read even when the picture is null, or the next look would start in the middle
                // of these numbers.
                var (x, y, at) = (from.Vector2(), from.Vector2(), from.Vector2());
                if (picture != null) skins[i].Attachments[look] = new(picture, new Matrix3x2(x.X, x.Y, y.X, y.Y, at.X, at.Y));
            }
        }
        return skins.Length > 0 ? skins : throw Damaged();
    }

    static Dictionary<string, SkeletonAnimation> ReadAnimations(AssetReader from, int numbers, int slots, int looks)
    {
        // Index 0 stays null, which means evenly to a key; the named eases start at 1.
        var eases = new Ease?[from.Many() + 1];
        for (var i = 1; i < eases.Length; i++) eases[i] = Ease.Find(from.Text()) ?? throw Damaged();
        var motions = new SkeletonAnimation[from.Many()];
        for (var i = 0; i < motions.Length; i++) motions[i] = ReadMotion(from, eases, numbers, slots, looks);
        var named = new Dictionary<string, SkeletonAnimation>();
        // Several names may share one motion, but a name that comes twice makes Add throw.
        for (var count = from.Count(); count > 0; count--) named.Add(from.Text(), motions[from.Count()]);
        return named;
    }

    static SkeletonAnimation ReadMotion(AssetReader from, Ease?[] eases, int numbers, int slots, int looks)
    {
        var length = from.Float();
        // Put this way round, it refuses NaN too; 0 passes, as for a mere pose.
        if (!(length >= 0)) throw Damaged();
        var timelines = new SkeletonAnimation.Timeline[from.Many()];
        for (var i = 0; i < timelines.Length; i++)
        {
            // Even a count of 0 makes one key, since Timeline.At reads keys[0] unasked.
            timelines[i] = new(Index(numbers, from.Count()), new SkeletonAnimation.Key[Math.Max(1, from.Many())]);
            var keys = timelines[i].Keys;
            for (var k = 0; k < keys.Length; k++) keys[k] = new(from.Float(), from.Float(), eases[from.Count()]);
        }
        var lookKeys = from.Array<SkeletonAnimation.LookKey>();
        foreach (var key in lookKeys)
        {
            Index(slots, key.Slot);
            IndexOrNone(looks, key.Look);
        }
        var orders = new SkeletonAnimation.OrderKey[from.Many()];
        for (var i = 0; i < orders.Length; i++)
        {
            orders[i] = new(from.Float(), from.Array<int>());
            foreach (var slot in orders[i].Order) Index(slots, slot);
        }
        var cues = new SkeletonAnimation.Cue[from.Many()];
        for (var i = 0; i < cues.Length; i++) cues[i] = new(from.Float(), from.Text());
        return new() { Length = length, Timelines = timelines, Looks = lookKeys, Orders = orders, Cues = cues };
    }

    /// <summary>Damage is found here, so that nobody needs to expect it later.</summary>
    static int Index(int count, int index) => (uint)index < (uint)count ? index : throw Damaged();

    /// <summary>
    /// Only -1 means none; -2 goes on to Index and is refused.
    /// </summary>
    static int IndexOrNone(int count, int index) => index == -1 ? -1 : Index(count, index);

    static InvalidDataException Damaged() => new("The skeleton is damaged.");
}
