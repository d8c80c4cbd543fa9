using System.Numerics;

namespace Stage;

/// <summary>What lies topmost under a point of the screen: no object where there is nothing.</summary>
public readonly record struct PointerHit(SceneObject? Object, Camera? Camera, Vector3 Point, bool OnCanvas)
{
    static readonly List<Canvas> Canvases = [];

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
        var collider = Nearest(camera, sight, out var rank);
        Canvases.Clear();
        foreach (var canvas in Canvas.All)
            if (canvas.TakesTouches(camera) && canvas.TouchRank >= rank) Canvases.Add(canvas);
        Canvases.Sort(static (a, b) => a.TouchRank != b.TouchRank ? b.TouchRank.CompareTo(a.TouchRank) : b.Id.CompareTo(a.Id));
        foreach (var canvas in Canvases)
            if (canvas.Topmost(canvas.Object, sight) is { } o)
                return new(o, camera, sight.Crosses(o, out var local) ? o.ToWorld(new(local, 0)) : o.Position, true);
        return collider is { } hit ? new(hit.Object, camera, hit.Point, false) : default;
    }

    /// <summary>The collider of the world that is drawn on top, and of those in one place the nearest.</summary>
    static RayHit? Nearest(Camera camera, in Sight sight, out int rank)
    {
        RayHit? best = null;
        rank = int.MinValue;
        foreach (var collider in Colliders.All)
        {
            if ((camera.Sees >> collider.Object.Layer & 1) == 0 || !collider.Meets(sight.From, sight.Forward, out var distance)) continue;
            if (distance > camera.Far || Canvas.Above(collider.Object) is not null) continue;
            var its = (SortingGroup.Outermost(collider.Object) ?? collider.Object.GetInParents<Drawable>())?.Rank ?? Drawable.RankOf(SortingLayers.Default, 0);
            if (best is { } b && (its < rank || its == rank && distance >= b.Distance)) continue;
            best = new(collider, distance, sight.From + sight.Forward * distance);
            rank = its;
        }
        return best;
    }
}
