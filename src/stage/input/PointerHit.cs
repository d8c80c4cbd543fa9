using System.Numerics;

namespace Stage;

/// <summary>What lies topmost under a point of the screen: no object where there is nothing.</summary>
public readonly record struct PointerHit(SceneObject? Object, Camera? Camera, Vector3 Point, bool OnCanvas)
{
    /// <summary>What lies somewhere in the drawing order; without anything drawn there, only its distance counts.</summary>
    readonly record struct Spot(RayHit Hit, Drawable? Shown);

    static readonly List<(Canvas Canvas, float Depth)> Canvases = [];

    /// <summary>Looks through the cameras from the last that draws to the first; what is drawn on top is met first.</summary>
    public static PointerHit Find(Vector2 screen)
    {
        var cameras = Camera.InOrder;
        for (var i = cameras.Count - 1; i >= 0; i--)
            if (Find(cameras[i], screen) is { Object: not null } hit) return hit;
        return new(null, Camera.Main, Camera.Main?.ToWorld(screen) ?? default, false);
    }

    static PointerHit Find(Camera camera, Vector2 screen)
    {
        var sight = new Sight(camera, screen);
        var collider = Topmost(camera, sight, out var rank);
        Canvases.Clear();
        foreach (var canvas in Canvas.All)
            if (canvas.TakesTouches(camera) && canvas.TouchRank >= rank) Canvases.Add((canvas, Depth(canvas, sight)));
        Canvases.Sort(static (a, b) => a.Canvas.TouchRank != b.Canvas.TouchRank ? b.Canvas.TouchRank.CompareTo(a.Canvas.TouchRank)
            : a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : b.Canvas.Id.CompareTo(a.Canvas.Id));
        foreach (var (canvas, _) in Canvases)
            if (canvas.Topmost(canvas.Object, sight) is { } o)
                return new(o, camera, sight.Crosses(o, out var local) ? o.ToWorld(new(local, 0)) : o.Position, true);
        return collider is { } hit ? new(hit.Object, camera, hit.Point, false) : default;
    }

    /// <summary>The collider of the world that is drawn on top, and of those in one place the nearest.</summary>
    static RayHit? Topmost(Camera camera, in Sight sight, out int rank)
    {
        Spot? best = null;
        foreach (var collider in Colliders.Along(sight.From, sight.Forward))
        {
            if ((camera.Sees >> collider.Object.Layer & 1) == 0 || !collider.Meets(sight.From, sight.Forward, out var distance)) continue;
            if (distance > camera.Far || Canvas.Above(collider.Object) is not null) continue;
            var spot = new Spot(new(collider, distance, sight.From + sight.Forward * distance), ShownBy(collider.Object));
            if (best is not { } other || IsAbove(spot, other, sight)) best = spot;
        }
        rank = best is { } found ? RankOf(found.Shown) : int.MinValue;
        return best?.Hit;
    }

    /// <summary>What the player sees of a collider: the nearest drawing or group that it is on, beside or in.</summary>
    static Drawable? ShownBy(SceneObject? o)
    {
        for (; o is not null; o = o.Parent)
            if (o.GetInChildren<Drawable>() is { Live: true } drawable) return drawable;
        return null;
    }

    static int RankOf(Drawable? shown)
    {
        while (shown?.DrawnBy is { } group) shown = group;
        return shown?.Rank ?? Drawable.RankOf(SortingLayers.Default, 0);
    }

    static bool IsAbove(in Spot a, in Spot b, in Sight sight)
    {
        if (a.Shown is null || b.Shown is null)
            return RankOf(a.Shown) is var rank && RankOf(b.Shown) is var other && rank != other ? rank > other : IsNearer(a, b);
        var (x, y) = DrawnTogether(a.Shown, b.Shown);
        if (ReferenceEquals(x, y)) return IsNearer(a, b);
        if (x.Rank != y.Rank) return x.Rank > y.Rank;
        var (depth, its) = (Depth(x, sight), Depth(y, sight));
        return depth != its ? depth < its : x.Id > y.Id;
    }

    static bool IsNearer(in Spot a, in Spot b) => Colliders.Compare(a.Hit, b.Hit) < 0;

    /// <summary>Two drawables, or the groups around them that one and the same group sorts among its parts.</summary>
    static (Drawable, Drawable) DrawnTogether(Drawable a, Drawable b)
    {
        var (groupsA, groupsB) = (CountGroups(a), CountGroups(b));
        for (; groupsA > groupsB; groupsA--) a = a.DrawnBy!;
        for (; groupsB > groupsA; groupsB--) b = b.DrawnBy!;
        while (!ReferenceEquals(a.DrawnBy, b.DrawnBy)) (a, b) = (a.DrawnBy!, b.DrawnBy!);
        return (a, b);

        static int CountGroups(Drawable drawable) => drawable.DrawnBy is { } group ? 1 + CountGroups(group) : 0;
    }

    static float Depth(Drawable drawable, in Sight sight) => Vector3.Dot(drawable.Object.World.Translation, sight.Forward);
}
