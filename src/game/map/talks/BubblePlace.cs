namespace Brisklume;

/// <summary>Finds the place of a bubble's box: over what it belongs to, in sight, and aside before it hides anybody's head or what others say.</summary>
/// <param name="gap">Between the box and what it belongs to.</param>
sealed class BubblePlace(float gap)
{
    /// <summary>Free space at the edges of the screen, where buttons and counters are: left, below, right and above.</summary>
    static Vector4 Padding => new(36, 225, MapButtonEntryContainer.Current is { IsSeen: true } ? 186 : 36, 165);

    /// <summary>
    /// Times the width of the box to the side, and times a head upwards; -1 is below the head, for when there is no room above. None is so far away that one
    /// would take it for somebody else's.
    /// </summary>
    static readonly Vector2[] Ways = [new(0, 0), new(-0.36f, 0), new(0.36f, 0), new(-0.46f, 0), new(0.46f, 0), new(0, 0.8f), new(-0.36f, 0.8f), new(0.36f, 0.8f), new(0, -1), new(-0.36f, -1), new(0.36f, -1)];

    static readonly List<Vector3> Heads = [];

    /// <summary>The boxes of bubbles that were there first, on the canvas: their middles and sizes.</summary>
    static readonly List<(Vector2 Middle, Vector2 Size)> Boxes = [];

    int _way;

    /// <summary>From what it belongs to, as if there were no edges.</summary>
    Vector2 _wish;

    /// <summary>Where the tail ends, from what it belongs to.</summary>
    public Vector2 End { get; private set; }

    /// <summary>It has a place already, and glides to the next one.</summary>
    bool _isChosen;

    public void Begin() => _isChosen = false;

    /// <summary>Half of the head is within the edges, and not below the counters.</summary>
    /// <param name="at">Over the head, on the canvas.</param>
    public static bool IsInSight(SceneObject canvas, Vector2 at, Camera eye)
    {
        var area = canvas.Rect!;
        return at.X > area.Min.X && at.X < area.Max.X && at.Y - HeadSize(canvas, eye) / 2 > area.Min.Y && at.Y < area.Max.Y - Padding.W / 2;
    }

    /// <param name="at">What it belongs to, on the canvas.</param>
    /// <returns>From there to the box.</returns>
    public Vector2 Find(Bubble bubble, SceneObject canvas, UIRect box, Vector2 at, Camera eye)
    {
        const float glide = 10;
        var (area, head) = (canvas.Rect!, FindHeads(canvas, eye));
        bubble.FindEarlier(Boxes);
        var (best, least, last) = (Vector2.Zero, float.MaxValue, _way);
        for (var way = 0; way < Ways.Length; way++)
        {
            var (aside, up) = (Ways[way].X * box.Width, Ways[way].Y);
            var wish = new Vector2(aside, up < 0 ? -head - gap - box.Height / 2 : gap + box.Height / 2 + up * head);
            var place = KeepInside(area, box, at + wish);
            // Where it is already it stays, unless it is in the way there.
            var cost = Vector2.Distance(place, at + wish) * 0.1f + way * 4 + (_isChosen && way == last ? -20 : 0);
            foreach (var other in Heads) cost += Covered(place, box, other.AsVector2(), new(head));
            foreach (var (middle, size) in Boxes) cost += Covered(place, box, middle, size);
            if (cost < least) (least, best, _way) = (cost, wish, way);
        }
        _wish = _isChosen ? Vector2.Lerp(_wish, best, MathF.Min(1, glide * Clock.Delta)) : best;
        _isChosen = true;
        var found = KeepInside(area, box, at + _wish) - at;
        End = found.Y < 0 ? new(0, -head) : default;
        return found;
    }

    /// <summary>The middles of all heads on the canvas.</summary>
    /// <returns>How large one is there.</returns>
    static float FindHeads(SceneObject canvas, Camera eye)
    {
        Heads.Clear();
        MapManager.Current.Alive()?.FindHeads(Heads);
        var size = HeadSize(canvas, eye);
        for (var i = 0; i < Heads.Count; i++) Heads[i] = new(OnCanvas(canvas, eye, Heads[i]) - new Vector2(0, size / 2), 0);
        return size;
    }

    /// <summary>On the canvas; people's heads are as high as a unit of the world.</summary>
    static float HeadSize(SceneObject canvas, Camera eye) =>
        Vector2.Distance(OnCanvas(canvas, eye, eye.Object.ToWorld(Vector3.UnitY)), OnCanvas(canvas, eye, eye.Object.Position));

    static Vector2 OnCanvas(SceneObject canvas, Camera eye, Vector3 world) => eye.ToLocal(canvas, eye.ToScreen(world));

    /// <summary>In the middle where there is no room for it.</summary>
    static Vector2 KeepInside(UIRect area, UIRect box, Vector2 place)
    {
        var (min, max) = (area.Min + new Vector2(Padding.X, Padding.Y) - box.Min, area.Max - new Vector2(Padding.Z, Padding.W) - box.Max);
        return new(Within(place.X, min.X, max.X), Within(place.Y, min.Y, max.Y));

        static float Within(float value, float min, float max) => min < max ? Math.Clamp(value, min, max) : (min + max) / 2;
    }

    /// <summary>How much of a head or another box lies below the box.</summary>
    static float Covered(Vector2 place, UIRect box, Vector2 other, Vector2 size)
    {
        var shared = (new Vector2(box.Width, box.Height) + size) / 2 - Vector2.Abs(place - other);
        return shared.X > 0 && shared.Y > 0 ? 100 + shared.X * shared.Y : 0;
    }
}
