namespace Brisklume;

/// <summary>Finds the place of a bubble's box: near what it belongs to and in sight, where it hides neither that nor others, nor what they say.</summary>
/// <param name="gap">Between the box and what it belongs to.</param>
sealed class BubblePlace(float gap)
{
    /// <summary>Free space at the edges of the screen, where buttons and counters are: left, below, right and above.</summary>
    static Vector4 Padding => new(36, 225, MapButtonEntryContainer.Current is { IsSeen: true } ? 186 : 36, 165);

    /// <summary>
    /// On which side of what it belongs to: x is -1 or 1 beside it, y 1 above and -1 below. None is so far away that one would take it for somebody else's.
    /// </summary>
    /// <param name="Shift">Along that side, by shares of the box.</param>
    /// <param name="Away">Farther from it, by heads.</param>
    readonly record struct Way(int X, int Y, float Shift = 0, float Away = 0);

    /// <summary>The best first.</summary>
    static readonly Way[] Ways =
    [
        new(0, 1), new(0, 1, -0.36f), new(0, 1, 0.36f), new(0, 1, -0.46f), new(0, 1, 0.46f), new(0, 1, 0, 0.8f), new(0, 1, -0.36f, 0.8f), new(0, 1, 0.36f, 0.8f),
        new(-1, 0, 0.4f), new(1, 0, 0.4f), new(-1, 0), new(1, 0), new(-1, 0, -0.6f), new(1, 0, -0.6f), new(0, -1), new(0, -1, -0.36f), new(0, -1, 0.36f),
    ];

    /// <summary>Everybody else on the canvas, and the things of live events.</summary>
    static readonly List<Area> Figures = [];
    static readonly List<MapCharactorObject> People = [];
    static readonly List<SceneObject> Things = [];

    /// <summary>The boxes of bubbles that were there first, on the canvas.</summary>
    static readonly List<Area> Boxes = [];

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
        const float glide = 10, ownFigure = 4, head = 3, words = 8;
        var (area, headSize, size) = (canvas.Rect!, HeadSize(canvas, eye), new Vector2(box.Width, box.Height));
        var own = FindFigures(bubble.target!, canvas, at, eye, headSize);
        bubble.FindEarlier(Boxes);
        var (best, least, last) = (Vector2.Zero, float.MaxValue, _way);
        for (var i = 0; i < Ways.Length; i++)
        {
            var wish = Wish(Ways[i], size, own, at, headSize);
            var place = KeepInside(area, box, at + wish);
            var covered = new Area(place - size / 2, place + size / 2);
            var (cost, hidden) = (covered.Shares(own) * ownFigure, 0f);
            foreach (var other in Boxes) cost += covered.Shares(other) * words;
            // Words that move can't be read: where it is already it stays, though it hides others' legs and a little of their heads there.
            var stays = _isChosen && i == last;
            foreach (var other in Figures) hidden += (stays ? 0 : covered.Shares(other)) + covered.Shares(other with { Min = other.Max - new Vector2(other.Max.X - other.Min.X, headSize) }) * head;
            cost += stays ? MathF.Max(0, hidden - headSize * headSize) : hidden + (Vector2.Distance(place, at + wish) + wish.Length()) * 0.1f + i * 4;
            if (cost < least) (least, best, _way) = (cost, wish, i);
        }
        _wish = _isChosen ? Vector2.Lerp(_wish, best, MathF.Min(1, glide * Clock.Delta)) : best;
        _isChosen = true;
        var found = KeepInside(area, box, at + _wish) - at;
        End = FindEnd(found, size, own, at, headSize);
        return found;
    }

    Vector2 Wish(Way way, Vector2 size, Area own, Vector2 at, float head) => way switch
    {
        { Y: > 0 } => new(way.Shift * size.X, own.Max.Y - at.Y + gap + size.Y / 2 + way.Away * head),
        { Y: < 0 } => new(way.Shift * size.X, own.Min.Y - at.Y - gap - size.Y / 2),
        { X: < 0 } => new(own.Min.X - at.X - gap - size.X / 2, way.Shift * size.Y - head / 2),
        _ => new(own.Max.X - at.X + gap + size.X / 2, way.Shift * size.Y - head / 2),
    };

    /// <summary>The top of a head, or the side of it that the box is on; the feet when the box is below them.</summary>
    static Vector2 FindEnd(Vector2 found, Vector2 size, Area own, Vector2 at, float head)
    {
        const float inside = 0.8f;
        if (found.Y - size.Y / 2 >= 0) return default;
        if (found.Y + size.Y / 2 <= own.Min.Y - at.Y) return new(0, (own.Min.Y - at.Y) * inside);
        return new((found.X < 0 ? own.Min.X - at.X : own.Max.X - at.X) * inside, -head / 2);
    }

    /// <summary>Notes all others who are seen. Once it has a place, nobody counts who is only passed or passes: he comes out again on the other side.</summary>
    /// <returns>Whom or what it belongs to.</returns>
    Area FindFigures(SceneObject target, SceneObject canvas, Vector2 at, Camera eye, float head)
    {
        const float halfWidth = 0.45f;
        Area? own = null;
        var walks = false;
        Figures.Clear();
        People.Clear();
        MapManager.Current.Alive()?.FindPeople(People);
        foreach (var who in People)
        {
            // His head is as far above his feet as he is high.
            var top = OnCanvas(canvas, eye, who.headRoot.Position);
            var figure = new Area(top - new Vector2(halfWidth, who.headRoot.LocalPosition.Y) * head, top + new Vector2(halfWidth * head, 0));
            if (who.headRoot == target) (own, walks) = (figure, who.IsMovingStatus);
            else if (!_isChosen || !who.IsMovingStatus) Figures.Add(figure);
        }
        Things.Clear();
        ActivityMapThing.FindSeen(Things);
        foreach (var thing in Things)
            if (thing != target.Parent && FindThing(thing, canvas, eye) is { } seen) Figures.Add(seen);
        if (_isChosen && walks) Figures.Clear();
        if (own is { } speaks) return speaks;
        // Furniture speaks near its upper edge. Signs float on the map itself.
        return target.Parent is { } speaker && speaker.Get<MapManager>() == null && FindThing(speaker, canvas, eye) is { } area
            ? new(Vector2.Min(area.Min, at), new(MathF.Max(area.Max.X, at.X), Math.Clamp(area.Max.Y, at.Y, at.Y + head)))
            : new(at - new Vector2(halfWidth * head, head), at + new Vector2(halfWidth * head, 0));
    }

    /// <summary>A thing is where it can be clicked.</summary>
    static Area? FindThing(SceneObject thing, SceneObject canvas, Camera eye)
    {
        if (thing.GetInChildren<Collider>() is not { } shape) return null;
        var (middle, size) = shape.Box;
        return new(OnCanvas(canvas, eye, shape.Object.ToWorld(middle - size / 2)), OnCanvas(canvas, eye, shape.Object.ToWorld(middle + size / 2)));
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

    /// <summary>A part of the canvas.</summary>
    internal readonly record struct Area(Vector2 Min, Vector2 Max)
    {
        /// <summary>How much of both is the same; even a little counts.</summary>
        public float Shares(Area other)
        {
            var shared = Vector2.Min(Max, other.Max) - Vector2.Max(Min, other.Min);
            return shared.X > 0 && shared.Y > 0 ? 100 + shared.X * shared.Y : 0;
        }
    }
}
