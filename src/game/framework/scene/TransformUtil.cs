namespace WqKit;

/// <summary>Parents, children, and single parts of a position: the local one, unless the world's is asked for.</summary>
public static class TransformUtil
{
    /// <summary>Hangs a child under a parent, or makes it a root.</summary>
    public static void AddChild(SceneObject? parent, SceneObject child, bool keepWorld = false) => child.SetParent(parent, keepWorld);

    public static void SwapPosition(SceneObject a, SceneObject b, bool local = true)
    {
        var (first, second) = (Get(a, local), Get(b, local));
        Set(a, second, local);
        Set(b, first, local);
    }

    /// <summary>Each keeps its own depth.</summary>
    public static void SwapPositionXY(SceneObject a, SceneObject b, bool local = true)
    {
        var (first, second) = (Get(a, local), Get(b, local));
        Set(a, second with { Z = first.Z }, local);
        Set(b, first with { Z = second.Z }, local);
    }

    public static void SetPositionX(SceneObject o, float x, bool local = true) => Set(o, Get(o, local) with { X = x }, local);
    public static void SetPositionY(SceneObject o, float y, bool local = true) => Set(o, Get(o, local) with { Y = y }, local);
    public static void SetPositionZ(SceneObject o, float z, bool local = true) => Set(o, Get(o, local) with { Z = z }, local);
    public static void SetPositionXY(SceneObject o, float x, float y, bool local = true) => Set(o, new(x, y, Get(o, local).Z), local);

    public static void AddPositionX(SceneObject o, float x, bool local = true) => Add(o, new(x, 0, 0), local);
    public static void AddPositionY(SceneObject o, float y, bool local = true) => Add(o, new(0, y, 0), local);
    public static void AddPositionZ(SceneObject o, float z, bool local = true) => Add(o, new(0, 0, z), local);
    public static void AddPositionXY(SceneObject o, float x, float y, bool local = true) => Add(o, new(x, y, 0), local);

    static Vector3 Get(SceneObject o, bool local) => local ? o.LocalPosition : o.Position;

    static void Set(SceneObject o, Vector3 position, bool local)
    {
        if (local) o.LocalPosition = position;
        else o.Position = position;
    }

    static void Add(SceneObject o, Vector3 way, bool local) => Set(o, Get(o, local) + way, local);

    /// <summary>Where an object is: on a canvas as seen from its anchors, which move with the window.</summary>
    public static Vector3 GetAnchoredPosition(SceneObject o) => o.Rect is { } rect ? new(rect.At, o.LocalPosition.Z) : o.LocalPosition;

    public static void SetAnchoredPosition(SceneObject o, Vector3 position)
    {
        if (o.Rect is { } rect)
        {
            rect.At = new(position.X, position.Y);
            o.LocalPosition = o.LocalPosition with { Z = position.Z };
        }
        else o.LocalPosition = position;
    }

    /// <summary>The first with this name below an object: its children before theirs.</summary>
    public static SceneObject? FindSubChild(SceneObject? o, string name)
    {
        if (o == null) return null;
        foreach (var child in o.Children)
            if (child.Name == name) return child;
        foreach (var child in o.Children)
            if (FindSubChild(child, name) is { } found) return found;
        return null;
    }

    public static void RemoveAllChildren(SceneObject? o) => RemovePartChildren(o, []);

    /// <summary>Destroys the children, but for some. They are gone from the object at once.</summary>
    public static void RemovePartChildren(SceneObject? o, IReadOnlyCollection<SceneObject> kept)
    {
        if (o == null) return;
        for (var i = o.Children.Count - 1; i >= 0; i--)
        {
            var child = o.Children[i];
            if (kept.Contains(child)) continue;
            // As a root, a child of an inactive parent would wake up just to be destroyed.
            if (!child.Active) child.SetActive(false);
            child.SetParent(null, keepWorld: false);
            child.Destroy();
        }
    }

    /// <summary>An active object by name or path, or else one of the active scene, active or not, by its path from the root.</summary>
    public static SceneObject? Find(string path)
    {
        if (Scenes.FindObject(path) is { } active) return active;
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var root in Scenes.Active.Objects)
            if (root.Name == name) return slash < 0 ? root : root.Find(path[(slash + 1)..]);
        return null;
    }
}
