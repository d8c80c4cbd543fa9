/*
 * Holds the changing state of one skeleton and turns it into textured quads. The flat array of
 * numbers, the looks and the drawing order are set to the setup pose and overwritten by
 * animations; bones are then worked out from the numbers, and corners from the bones. Nothing is
 * worked out by itself: after a change, PlaceBones has to run before PlaceCorners, and both before
 * Draw. To mix, call Remember first, then put the new numbers in place, then call Blend.
 */
using System.Numerics;

namespace Stage;

/// <summary>How one skeleton stands now: its numbers, what its slots show, where its bones are, and the corners to draw.</summary>
sealed class Pose
{
    struct Quad
    {
        public Texture Texture;
        public Color Color;
        public bool AddsLight;
    }

    readonly SkeletonData _data;
    readonly float[] _numbers;
    /// <summary>
    /// Per slot, an index into the attachments of the skin; a negative one shows nothing. The
    /// second array is what Rest goes back to.
    /// </summary>
    readonly int[] _looks, _restLooks;
    readonly Matrix3x2[] _bones;
    /// <summary>
    /// Borrowed from the data or from an animation's key, so it is only ever replaced, never
    /// written into.
    /// </summary>
    int[] _order;

    Vertex[] _corners = [];
    Quad[] _quads = [];
    int _quadCount;
    (Color Color, Color Tint, float Light) _tint;

    float[] _before = [];

    public Pose(SkeletonData data)
    {
        _data = data;
        // Copied, because Apply and Blend write in place and would otherwise change the setup pose
        // in the data.
        _numbers = [.. data.Rest];
        _looks = [.. data.RestLooks];
        _restLooks = [.. data.RestLooks];
        _order = data.RestOrder;
        _bones = new Matrix3x2[data.Bones.Length];
        Skin = data.Skins[0];
    }

    /// <summary>
    /// The looks keep their indices when this changes, and the new pictures show only after the
    /// next PlaceCorners.
    /// </summary>
    public SkeletonData.Skin Skin { get; set; }

    /// <summary>Where a bone is in the skeleton, in design pixels.</summary>
    public ref readonly Matrix3x2 Bone(int bone) => ref _bones[bone];

    /// <summary>The scales of a bone and those above it, multiplied.</summary>
    public Vector2 ScaleOf(int bone)
    {
        var scale = Vector2.One;
        for (; bone >= 0; bone = _data.Bones[bone].Parent)
            scale *= new Vector2(_numbers[SkeletonData.IndexOf(bone, SkeletonData.BoneValue.ScaleX)], _numbers[SkeletonData.IndexOf(bone, SkeletonData.BoneValue.ScaleY)]);
        return scale;
    }

    /// <summary>Back to the setup pose; looks that were chosen by hand stay.</summary>
    public void Rest()
    {
        _data.Rest.CopyTo(_numbers, 0);
        _restLooks.CopyTo(_looks, 0);
        _order = _data.RestOrder;
    }

    /// <summary>Back to the setup pose in everything.</summary>
    public void Reset()
    {
        _data.RestLooks.CopyTo(_restLooks, 0);
        Rest();
    }

    /// <summary>
    /// Written to both arrays so that it survives Rest. A key in an animation can still cover it
    /// until then.
    /// </summary>
    public void Show(int slot, int look) => _looks[slot] = _restLooks[slot] = look;

    public void Apply(SkeletonAnimation motion, float time)
    {
        foreach (ref readonly var timeline in motion.Timelines.AsSpan()) _numbers[timeline.Number] = timeline.At(time);
        foreach (ref readonly var key in motion.Looks.AsSpan())
        {
            // Keys have to be sorted by time: with keys at 0, 0.5 and 1, a time of 0.7 applies the
            // first two, and the later one wins where both name the same slot.
            if (key.Time > time) break;
            _looks[key.Slot] = key.Look;
        }
        foreach (ref readonly var key in motion.Orders.AsSpan())
        {
            if (key.Time > time) break;
            _order = key.Order;
        }
    }

    /// <summary>Remembers the numbers, for <see cref="Blend"/> to start from.</summary>
    public void Remember()
    {
        if (_before.Length == 0) _before = new float[_numbers.Length];
        _numbers.CopyTo(_before, 0);
    }

    /// <summary>Goes only a part of the way from what was remembered to what was applied. Turns take the short way.</summary>
    public void Blend(float part)
    {
        var bones = _data.Bones.Length * SkeletonData.BoneValues;
        for (var i = 0; i < _numbers.Length; i++)
        {
            var way = _numbers[i] - _before[i];
            // From 350 to 10 degrees the plain difference is -340, which becomes 20, so half the
            // way is 360 and not 180. The bones' numbers come first in the array; the check on the
            // index keeps the others out of this.
            if (i < bones && i % SkeletonData.BoneValues == (int)SkeletonData.BoneValue.Turn) way = MathF.IEEERemainder(way, 360);
            _numbers[i] = _before[i] + way * part;
        }
    }

    /// <summary>Works out the bones from the numbers.</summary>
    public void PlaceBones()
    {
        for (var i = 0; i < _bones.Length; i++)
        {
            var bone = SkeletonData.Space(_numbers.AsSpan(i * SkeletonData.BoneValues, SkeletonData.BoneValues));
            var parent = _data.Bones[i].Parent;
            // The parent's matrix must already be up to date, so parents have to stand before
            // their children in the data.
            _bones[i] = parent < 0 ? bone : bone * _bones[parent];
        }
    }

    /// <summary>Works out the corners of all that shows, in design pixels.</summary>
    public void PlaceCorners()
    {
        _quadCount = 0;
        foreach (var slot in _order)
        {
            if (_looks[slot] < 0 || Skin.Attachments[_looks[slot]] is not { } attachment) continue;
            var c = _data.IndexOfColor(slot);
            if (_numbers[c + 3] <= 0) continue;
            if (_quadCount == _quads.Length)
            {
                // Room grows 0, 1, 2, 4 and so on and is kept for later frames, with four corners
                // to a quad.
                Array.Resize(ref _quads, Math.Max(1, _quadCount * 2));
                Array.Resize(ref _corners, _quads.Length * 4);
            }
            _quads[_quadCount] = new()
            {
                Texture = attachment.Picture.Texture,
                Color = new(_numbers[c], _numbers[c + 1], _numbers[c + 2], _numbers[c + 3]),
                AddsLight = _data.Slots[slot].AddsLight,
            };
            PlaceCorners(attachment, _bones[_data.Slots[slot].Bone], _corners.AsSpan(_quadCount++ * 4, 4));
        }
        // The new corners have no colour yet; forgetting the last tint lets Draw colour them.
        _tint = default;
    }

    static void PlaceCorners(SkeletonData.Attachment attachment, in Matrix3x2 bone, Span<Vertex> to)
    {
        var picture = attachment.Picture;
        var space = attachment.Space * bone;
        // The pivot is a fraction of the size: 0.5 of 100 puts the origin at 50, so an edge at 0
        // lands at -50.
        var origin = picture.Pivot * picture.Size;
        var (min, max, uvMin, uvMax) = (picture.Min - origin, picture.Max - origin, picture.UvMin, picture.UvMax);
        to[0] = new() { Position = new(Vector2.Transform(min, space), 0), Uv = new(uvMin.X, uvMax.Y) };
        to[1] = new() { Position = new(Vector2.Transform(new(min.X, max.Y), space), 0), Uv = uvMin };
        to[2] = new() { Position = new(Vector2.Transform(max, space), 0), Uv = new(uvMax.X, uvMin.Y) };
        to[3] = new() { Position = new(Vector2.Transform(new(max.X, min.Y), space), 0), Uv = uvMax };
    }

    public void Draw(DrawList list, in Matrix4x4 world, float unit, bool flipX, Color color)
    {
        if (_tint != (color, list.Tint, list.Light)) Tint(list, color);
        var across = new Vector3(world.M11, world.M12, world.M13) * (flipX ? -unit : unit);
        var up = new Vector3(world.M21, world.M22, world.M23) * unit;
        var origin = world.Translation;
        for (var i = 0; i < _quadCount;)
        {
            // Only neighbours with the same texture are joined, which keeps the slots' order: A,
            // A, B, A takes three calls.
            var texture = _quads[i].Texture;
            var end = i + 1;
            while (end < _quadCount && ReferenceEquals(_quads[end].Texture, texture)) end++;
            var to = list.Quads(texture, end - i);
            var from = _corners.AsSpan(i * 4, to.Length);
            for (var v = 0; v < to.Length; v++)
            {
                ref readonly var corner = ref from[v];
                to[v] = new() { Position = origin + across * corner.Position.X + up * corner.Position.Y, Color = corner.Color, Uv = corner.Uv };
            }
            i = end;
        }
    }

    void Tint(DrawList list, Color color)
    {
        // Remembered so that colours are packed again only when the colour, the list's tint or its
        // light changes, not on every Draw.
        _tint = (color, list.Tint, list.Light);
        for (var i = 0; i < _quadCount; i++)
        {
            var packed = list.Pack(_quads[i].Color * color);
            if (_quads[i].AddsLight) packed &= 0xffffff;
            for (var v = i * 4; v < i * 4 + 4; v++) _corners[v].Color = packed;
        }
    }
}
