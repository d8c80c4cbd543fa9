namespace Brisklume;

/// <summary>
/// Gives everything in the world its bubbles, one of each kind. It keeps them as long as it exists, or whoever had a bubble before could stop another's words.
/// </summary>
public static class BubbleExtension
{
    /// <summary>Free space at the edges of the screen, where buttons and counters are: left, below, right and above.</summary>
    static readonly Vector4 Padding = new(36, 225, 36, 165);

    static readonly Dictionary<Type, string> Paths = [];
    static readonly List<Bubble> Bubbles = [];

    /// <summary>What new bubbles are put on.</summary>
    public static SceneObject? bubbleParent { get; private set; }

    static BubbleExtension() => Runner.Resetting += static () =>
    {
        Bubbles.Clear();
        bubbleParent = null;
    };

    /// <summary>Tells from which template a kind of bubble is made.</summary>
    public static void RegisterBubbleResoucePath<T>(string path) where T : Bubble => Paths[typeof(T)] = path;

    public static void SetBubbleParent(SceneObject? parent) => bubbleParent = parent;

    /// <summary>The bubble of this kind that belongs to something; null where there is nothing to put it on.</summary>
    public static T? Bubble<T>(this SceneObject target) where T : Bubble
    {
        if (bubbleParent.Alive() is not { } parent) return null;
        Bubbles.RemoveAll(static known => known.Alive() == null);
        var kind = Bubbles.OfType<T>().ToList();
        var bubble = kind.Find(known => known.target == target) ?? kind.Find(static known => known.target.Alive() == null);
        if (bubble == null && Paths.TryGetValue(typeof(T), out var path) && AssetUtility.InstantiatePrefab(path)?.Get<T>() is { } made)
        {
            made.Object.SetParent(parent, keepWorld: false);
            made.Object.SetActive(false);
            Bubbles.Add(bubble = made);
        }
        bubble?.target = target;
        bubble?.Object.SiblingIndex = 0;
        return bubble;
    }

    public static bool IsInSight(UIRect area, Vector2 at) =>
        at.X > area.Min.X && at.X < area.Max.X && at.Y > area.Min.Y && at.Y < area.Max.Y;

    /// <summary>Where a box goes so that it stays in sight, clear of what lies at the edges; in the middle where there is no room for it.</summary>
    static Vector2 KeepInside(UIRect area, UIRect box, Vector2 place)
    {
        var (min, max) = (area.Min + new Vector2(Padding.X, Padding.Y) - box.Min, area.Max - new Vector2(Padding.Z, Padding.W) - box.Max);
        return new(Within(place.X, min.X, max.X), Within(place.Y, min.Y, max.Y));

        static float Within(float value, float min, float max) => min < max ? Math.Clamp(value, min, max) : (min + max) / 2;
    }

    static readonly List<Vector3> Heads = [];

    /// <summary>The place of a box over what it belongs to. It moves aside before it hides anybody's head.</summary>
    /// <param name="gap">Between the box and what it belongs to.</param>
    internal struct Spot(float gap)
    {
        /// <summary>Times a box's width that it is moved, and the heads' heights: above, and below when there is no room above.</summary>
        static readonly Vector2[] Ways = [new(0, 0), new(-0.36f, 0), new(0.36f, 0), new(0, 1), new(-0.36f, 1), new(0.36f, 1), new(0, 2), new(0, -1), new(-0.36f, -1), new(0.36f, -1)];

        int _way;
        Vector2 _at;

        /// <summary>It has a place already, and glides to the next one.</summary>
        public bool Chosen;

        public Vector2 Find(SceneObject parent, UIRect area, UIRect box, Vector2 at, Camera eye)
        {
            const float headHeight = 1, glide = 10;
            Heads.Clear();
            MapManager.Current.Alive()?.FindHeads(Heads);
            var head = Vector2.Distance(eye.ToLocal(parent, eye.ToScreen(eye.Object.ToWorld(Vector3.UnitY))), eye.ToLocal(parent, eye.ToScreen(eye.Object.Position))) * headHeight;
            for (var i = 0; i < Heads.Count; i++) Heads[i] = new(eye.ToLocal(parent, eye.ToScreen(Heads[i])) - new Vector2(0, head / 2), 0);

            var (best, least) = (Vector2.Zero, float.MaxValue);
            var last = _way;
            for (var way = 0; way < Ways.Length; way++)
            {
                var up = Ways[way].Y >= 0 ? gap + box.Height / 2 + Ways[way].Y * head : -head - gap - box.Height / 2;
                var wish = at + new Vector2(Ways[way].X * box.Width, up);
                var place = KeepInside(area, box, wish);
                // Where it is already it stays, unless it is in the way there.
                var cost = Vector2.Distance(place, wish) * 0.1f + way * 4 + (Chosen && way == last ? -20 : 0);
                foreach (var other in Heads) cost += Covered(place, box, other.AsVector2(), head);
                if (cost >= least) continue;
                (least, best, _way) = (cost, place, way);
            }
            best -= at;
            _at = Chosen ? Vector2.Lerp(_at, best, MathF.Min(1, glide * Clock.Delta)) : best;
            Chosen = true;
            return _at;
        }

        /// <summary>How much of a head lies below the box.</summary>
        static float Covered(Vector2 place, UIRect box, Vector2 head, float size)
        {
            var (width, height) = (Overlap(place.X, box.Width, head.X, size), Overlap(place.Y, box.Height, head.Y, size));
            return width > 0 && height > 0 ? 100 + width * height : 0;

            static float Overlap(float a, float lengthA, float b, float lengthB) => (lengthA + lengthB) / 2 - MathF.Abs(a - b);
        }
    }
}
