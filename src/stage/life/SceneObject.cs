using System.Runtime.CompilerServices;

namespace Stage;

/// <summary>
/// A node of a scene's tree: a name, a place, children and components. An object outside of any scene is a template:
/// nothing in it runs until it is cloned into one.
/// </summary>
public sealed partial class SceneObject : StageObject
{
    public string Name;
    public string Tag = "";

    /// <summary>Which cameras see it: a bit of <see cref="Camera.Sees"/>.</summary>
    public int Layer;

    /// <summary>The scene that it is in; none for a template.</summary>
    public Scene? Scene { get; private set; }

    public SceneObject? Parent { get; private set; }
    public Items<SceneObject> Children => new(_children);
    public Items<Component> Components => new(_components);

    /// <summary>The object's own switch.</summary>
    public bool ActiveSelf { get; private set; } = true;

    /// <summary>Switched on with all its parents, and in a scene.</summary>
    public bool Active { get; private set; }

    readonly List<SceneObject> _children = [];
    readonly List<Component> _components = [];

    /// <summary>A new object, alive at once: under the parent, or else in the active scene.</summary>
    public SceneObject(string name, SceneObject? parent = null) : this(name, parent, parent == null ? Scenes.Active : parent.Scene)
    {
        if (parent?.Rect != null) AddRect();
    }

    SceneObject(string name, SceneObject? parent, Scene? scene)
    {
        Name = name;
        Parent = parent;
        Scene = scene;
        if (parent is not null) parent._children.Add(this);
        else scene?.Add(this);
        Active = scene != null && (parent is null || parent.Active);
    }

    /// <summary>An object outside of every scene, to be filled and then cloned.</summary>
    public static SceneObject NewTemplate(string name, SceneObject? parent = null)
    {
        var template = new SceneObject(name, parent, null);
        if (parent?.Rect != null) template.AddRect();
        return template;
    }

    // ---- components

    public T Add<T>() where T : Component, new() => (T)Attach(new T());

    public Component Add(Type type) => Attach((Component)Activator.CreateInstance(type)!);

    Component Attach(Component component)
    {
        component.Object = this;
        _components.Add(component);
        if (Active)
        {
            component.Create();
            if (component.Enabled && Active) component.SetLive(true);
        }
        return component;
    }

    internal void Remove(Component component) => _components.Remove(component);

    /// <summary>The first component of this type, which may also be an interface or a base class.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found) return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first on this object or below it, depth first; on active objects only, unless asked otherwise.</summary>
    public T? GetInChildren<T>(bool inactive = false) where T : class
    {
        if (!inactive && !Active && Scene != null) return null;
        if (Get<T>() is { } found) return found;
        foreach (var child in _children)
            if ((inactive || child.ActiveSelf) && child.GetInChildren<T>(inactive) is { } below) return below;
        return null;
    }

    /// <summary>The first on this object or above it.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var o = this; o is not null; o = o.Parent)
            if (o.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>All on this object and below it, in tree order.</summary>
    public List<T> GetAllInChildren<T>(bool inactive = false) where T : class
    {
        var all = new List<T>();
        CollectInChildren(all, inactive);
        return all;
    }

    /// <summary>The same without a new list: adds to the given one.</summary>
    public void CollectInChildren<T>(List<T> all, bool inactive = false) where T : class
    {
        if (!inactive && !Active && Scene != null) return;
        foreach (var component in _components)
            if (component is T found) all.Add(found);
        foreach (var child in _children)
            if (inactive || child.ActiveSelf) child.CollectInChildren(all, inactive);
    }

    // ---- tree

    /// <summary>From the root, as in "UI/Box/Title".</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    /// <summary>A child by name or path ("Content/Gold/Icon"), active or not.</summary>
    public SceneObject? Find(string path)
    {
        var at = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            SceneObject? next = null;
            foreach (var child in at._children)
                if (path.AsSpan(part).SequenceEqual(child.Name))
                {
                    next = child;
                    break;
                }
            if (next is null) return null;
            at = next;
        }
        return at;
    }

    /// <summary>A component of a child found by path.</summary>
    public T? Find<T>(string path) where T : class => Find(path)?.Get<T>();

    /// <summary>The place among its siblings; setting it clamps to what there is.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
        }
    }

    List<SceneObject> Siblings => Parent?._children ?? Scene?.Roots ?? [this];

    public bool IsBelow(SceneObject other)
    {
        for (var o = Parent; o is not null; o = o.Parent)
            if (ReferenceEquals(o, other)) return true;
        return false;
    }

    /// <summary>
    /// Hangs the object under another one, as its last child, or makes it a root of its scene. It stays where it is in the
    /// world and keeps its size, or keeps its local placement and so moves along into the new parent's space.
    /// </summary>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (ReferenceEquals(parent, Parent) || Destroyed) return;
        if (parent is not null && (ReferenceEquals(parent, this) || parent.IsBelow(this)))
        {
            Log.Error($"{Path} cannot hang under its own {parent.Path}.");
            return;
        }
        var (position, rotation, scale) = keepWorld ? (Position, Rotation, WorldScale) : default;
        var size = Rect?.Size ?? default;
        Siblings.Remove(this);
        Parent = parent;
        var scene = parent is null ? Scene : parent.Scene;
        if (parent is not null) parent._children.Add(this);
        else scene?.Roots.Add(this);
        if (!ReferenceEquals(scene, Scene)) SetScene(scene);
        if (keepWorld)
        {
            Rotation = rotation;
            WorldScale = scale;
            Rect?.Resize(size);
            Position = position;
        }
        else Rect?.Relayout();
        MarkMoved();
        TellParentChanged();
        RefreshActive();
    }

    void SetScene(Scene? scene)
    {
        Scene = scene;
        foreach (var child in _children) child.SetScene(scene);
    }

    /// <summary>Moves a root with all that is below it to another scene: to <see cref="Scenes.Kept"/> to outlive scene changes.</summary>
    public void MoveTo(Scene scene)
    {
        if (Parent is not null) SetParent(null);
        if (ReferenceEquals(Scene, scene)) return;
        Scene?.Roots.Remove(this);
        scene.Roots.Add(this);
        SetScene(scene);
        RefreshActive();
    }

    /// <summary>Keeps the object, or rather the root above it, across scene changes.</summary>
    public void Keep() => Root.MoveTo(Scenes.Kept);

    public SceneObject Root => Parent?.Root ?? this;

    void TellParentChanged()
    {
        for (var i = 0; i < _components.Count; i++)
        {
            if (_components[i] is Drawable { Live: true } drawable) drawable.FindPlace();
            if (_components[i].IsCreated) _components[i].Call(Component.ParentChanging);
        }
        for (var i = 0; i < _children.Count; i++) _children[i].TellParentChanged();
    }

    // ---- activity

    public void SetActive(bool active)
    {
        if (ActiveSelf == active || Destroyed) return;
        ActiveSelf = active;
        RefreshActive();
    }

    /// <summary>Brings the whole tree in line with its switches: first what ends, or else what is created, then what begins.</summary>
    internal void RefreshActive()
    {
        var active = ActiveSelf && Scene != null && (Parent is null || Parent.Active);
        if (active == Active) return;
        if (!active)
        {
            Deactivate();
            return;
        }
        Activate();
        CreateAll();
        EnableAll();
    }

    void Activate()
    {
        Active = true;
        foreach (var child in _children)
            if (child.ActiveSelf) child.Activate();
    }

    // The lists may grow or shrink while callbacks run, hence the indexes.
    void CreateAll()
    {
        if (!Active) return;
        for (var i = 0; i < _components.Count; i++) _components[i].Create();
        for (var i = 0; i < _children.Count; i++) _children[i].CreateAll();
    }

    void EnableAll()
    {
        if (!Active) return;
        for (var i = 0; i < _components.Count; i++)
            if (Active && _components[i] is { Enabled: true, IsCreated: true } component) component.SetLive(true);
        for (var i = 0; i < _children.Count; i++) _children[i].EnableAll();
    }

    void Deactivate()
    {
        Active = false;
        for (var i = 0; i < _children.Count; i++)
            if (_children[i].Active) _children[i].Deactivate();
        for (var i = 0; i < _components.Count; i++)
        {
            _components[i].StopRoutines();
            _components[i].SetLive(false);
        }
    }

    // ---- copies and the end

    /// <summary>
    /// Copies the object with everything below it; references within it point into the copy. The copy runs at once when it
    /// is active: under the parent, else in the active scene.
    /// </summary>
    public SceneObject Clone(SceneObject? parent = null, bool keepWorld = false)
    {
        var copy = CopyTree(null);
        CopyMembers();
        ForgetTwins();
        var scene = parent == null ? Scenes.Active : parent.Scene;
        if (parent is not null)
        {
            copy.Parent = parent;
            parent._children.Add(copy);
        }
        else scene?.Add(copy);
        copy.SetScene(scene);
        copy.Rect?.Relayout();
        if (keepWorld && parent is not null)
        {
            copy.Position = LocalPosition;
            copy.Rotation = LocalRotation;
        }
        copy.RefreshActive();
        return copy;
    }

    /// <summary>A scene's content comes as one template, whose children become the roots of the scene.</summary>
    internal void CloneRootsInto(Scene scene)
    {
        var copy = CopyTree(null);
        CopyMembers();
        ForgetTwins();
        var roots = copy._children.ToArray();
        foreach (var root in roots)
        {
            root.Parent = null;
            scene.Add(root);
            root.SetScene(scene);
        }
        // All of the scene is there before any of it is created, and all created before any is enabled.
        var active = roots.Where(r => r.ActiveSelf).ToArray();
        foreach (var root in active) root.Activate();
        foreach (var root in active) root.CreateAll();
        foreach (var root in active) root.EnableAll();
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

    /// <summary>Destroys the object with all that is below it: at the end of the step, or seconds of game time later.</summary>
    public void Destroy(float after = 0) => Runner.DestroyLater(this, after);

    public void DestroyNow()
    {
        if (Destroyed) return;
        if (Active) Deactivate();
        Siblings.Remove(this);
        End();
    }

    void End()
    {
        for (var i = _children.Count - 1; i >= 0; i--) _children[i].End();
        for (var i = _components.Count - 1; i >= 0; i--) _components[i].DestroyNow();
        Destroyed = true;
        Active = false;
        Scene = null;
    }

    public override string ToString() => Path;
}
