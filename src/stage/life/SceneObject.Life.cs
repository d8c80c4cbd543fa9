namespace Stage;

/// <summary>When the components of an object wake, sleep and end. They may change any tree in their callbacks, also the one that is being gone through.</summary>
public sealed partial class SceneObject
{
    /// <summary>The object's own switch.</summary>
    public bool ActiveSelf { get; private set; } = true;

    /// <summary>Switched on with all its parents, and in a scene.</summary>
    public bool Active { get; private set; }

    public void SetActive(bool active)
    {
        if (ActiveSelf == active || Ending) return;
        ActiveSelf = active;
        RefreshActive();
    }

    /// <summary>Brings the whole tree in line with its switches.</summary>
    void RefreshActive()
    {
        var active = ActiveSelf && CanWake(Scene, Parent);
        if (active == Active) return;
        var all = Borrow();
        Mark(active, all);
        if (active) Wake(all);
        else Sleep(all);
    }

    /// <summary>What is made in a scene that is ending never comes to life, or the end would never come.</summary>
    static bool CanWake(Scene? scene, SceneObject? parent) => scene is { Ending: false } && parent is null or { Active: true };

    /// <summary>Sets the new state everywhere first, and gathers the components that it concerns.</summary>
    void Mark(bool active, List<Component> concerned)
    {
        Active = active;
        concerned.AddRange(_components);
        foreach (var child in _children)
            if (active ? child.ActiveSelf : child.Active) child.Mark(active, concerned);
    }

    static void Wake(List<Component> all)
    {
        foreach (var component in all)
            if (component.Object.Active) component.Create();
        foreach (var component in all)
            if (component is { Enabled: true, IsCreated: true, Object.Active: true }) component.SetLive(true);
        GiveBack(all);
    }

    static void Sleep(List<Component> all)
    {
        for (var i = all.Count - 1; i >= 0; i--)
        {
            if (all[i].Object.Active) continue;
            // While it is being disabled a component can still see, and finish, what is under way. Anything that it starts there is new.
            var running = all[i].Routines;
            all[i].SetLive(false);
            Routine.StopFrom(running);
        }
        GiveBack(all);
    }

    /// <summary>Lists for going through a tree. Several can be under way at once, since callbacks may switch other objects.</summary>
    static readonly Stack<List<Component>> Spare = new();

    static List<Component> Borrow() => Spare.TryPop(out var list) ? list : [];

    static void GiveBack(List<Component> list)
    {
        list.Clear();
        Spare.Push(list);
    }

    /// <summary>Destroys the object with all that is below it: at the end of the step, or seconds of game time later.</summary>
    public void Destroy(float after = 0) => Runner.DestroyLater(this, after);

    /// <summary>It is being destroyed, by itself or with what it belongs to: the last moment to save something from it.</summary>
    public bool GoesAway
    {
        get
        {
            for (var o = this; o is not null; o = o.Parent)
                if (o.Ending) return true;
            return Scene is null or { Ending: true };
        }
    }

    public void DestroyNow()
    {
        if (Ending) return;
        Ending = true;
        Siblings.Remove(this);
        if (Active)
        {
            var all = Borrow();
            Mark(false, all);
            Sleep(all);
        }
        // One by one from the end, since callbacks may add more and take others out.
        while (_children.Count > 0) _children[^1].DestroyNow();
        while (_components.Count > 0) _components[^1].DestroyNow();
        Destroyed = true;
        Scene = null;
    }
}
