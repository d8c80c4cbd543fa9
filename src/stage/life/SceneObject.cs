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

    readonly List<SceneObject> _children = [];
    readonly List<Component> _components = [];

    /// <summary>A new object, alive at once: under the parent, or else in the active scene.</summary>
    public SceneObject(string name, SceneObject? parent = null) : this(name, parent.Alive(), parent == null ? Scenes.Active : parent.Scene)
    {
        if (Parent?.Rect != null) AddRect();
    }

    SceneObject(string name, SceneObject? parent, Scene? scene)
    {
        Name = name;
        Parent = parent;
        Enter(scene);
        Active = CanWake(scene, parent);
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
            if (siblings.Remove(this)) siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
        }
    }

    List<SceneObject> Siblings => Parent?._children ?? Scene?.Roots ?? [this];

    /// <summary>Becomes the last child of its parent, or the last root of the scene.</summary>
    void Enter(Scene? scene)
    {
        (Parent?._children ?? scene?.Roots)?.Add(this);
        if (!ReferenceEquals(scene, Scene)) SetScene(scene);
    }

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
        parent = parent.Alive();
        if (ReferenceEquals(parent, Parent) || Ending) return;
        if (parent is not null && (ReferenceEquals(parent, this) || parent.IsBelow(this)))
        {
            Log.Error($"{Path} cannot hang under its own {parent.Path}.");
            return;
        }
        var (position, rotation, scale) = keepWorld ? (Position, Rotation, WorldScale) : default;
        var size = Rect?.Size ?? default;
        Siblings.Remove(this);
        Parent = parent;
        Enter(parent is null ? Scene : parent.Scene);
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
        if (ReferenceEquals(Scene, scene) || Ending) return;
        Siblings.Remove(this);
        Enter(scene);
        RefreshActive();
    }

    /// <summary>Keeps the object, or rather the root above it, across scene changes.</summary>
    public void Keep() => Root.MoveTo(Scenes.Kept);

    public SceneObject Root => Parent?.Root ?? this;

    void TellParentChanged()
    {
        var all = Borrow();
        CollectInChildren(all, inactive: true);
        foreach (var component in all)
        {
            if (component is Drawable { Live: true } drawable) drawable.FindPlace();
            if (component.IsCreated) component.Call(Component.ParentChanging);
        }
        GiveBack(all);
    }

    public override string ToString() => Path;
}
