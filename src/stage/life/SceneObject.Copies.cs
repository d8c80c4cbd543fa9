namespace Stage;

/// <summary>Copies of objects, and what templates become in a scene.</summary>
public sealed partial class SceneObject
{
    /// <summary>
    /// Copies the object with everything below it; references within it point into the copy. The copy runs at once when it
    /// is active: under the parent, else in the active scene.
    /// </summary>
    public SceneObject Clone(SceneObject? parent = null)
    {
        parent = parent.Alive();
        var copy = Copy();
        copy.Parent = parent;
        copy.Enter(parent is null ? Scenes.Active : parent.Scene);
        copy.Rect?.Relayout();
        copy.RefreshActive();
        return copy;
    }

    /// <summary>
    /// A scene's content comes as one template, whose children become the roots of the scene. All of them are there before
    /// any is created, and all are created before any is enabled.
    /// </summary>
    internal void CloneRootsInto(Scene scene)
    {
        var all = Borrow();
        foreach (var root in Copy()._children)
        {
            root.Parent = null;
            root.Enter(scene);
            if (root.ActiveSelf && CanWake(scene, null)) root.Mark(true, all);
        }
        Wake(all);
    }

    /// <summary>A copy that is nowhere yet.</summary>
    SceneObject Copy()
    {
        try
        {
            var copy = CopyTree(null);
            CopyMembers();
            return copy;
        }
        finally { ForgetTwins(); }
    }

    SceneObject CopyTree(SceneObject? parent)
    {
        var copy = new SceneObject(Name, parent, null) { Tag = Tag, Layer = Layer, ActiveSelf = ActiveSelf };
        Twin = copy;
        copy.CopyPlace(this);
        foreach (var component in _components)
        {
            var twin = (Component)Activator.CreateInstance(component.GetType())!;
            twin.Object = copy;
            copy._components.Add(twin);
            component.Twin = twin;
        }
        foreach (var child in _children) child.CopyTree(copy);
        return copy;
    }

    void CopyMembers()
    {
        foreach (var component in _components)
        {
            var twin = (Component)component.Twin!;
            AuthoredMembers.Of(component.GetType()).Copy(component, twin);
            if (component.EventCalls.Length > 0)
                twin.EventCalls = Array.ConvertAll(component.EventCalls, static c => c with { Target = (Component?)c.Target.Twin ?? c.Target });
        }
        foreach (var child in _children) child.CopyMembers();
    }

    void ForgetTwins()
    {
        Twin = null;
        foreach (var component in _components) component.Twin = null;
        foreach (var child in _children) child.ForgetTwins();
    }
}
