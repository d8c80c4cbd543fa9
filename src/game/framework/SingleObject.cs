namespace WqKit;

/// <summary>Finds components of which a scene holds one at most, and remembers them. It never makes one.</summary>
public static class SingleObject
{
    static readonly Dictionary<Type, Component?> _objects = [];

    static SingleObject() => Runner.Resetting += _objects.Clear;

    public static T? Get<T>() where T : Component
    {
        if (!_objects.TryGetValue(typeof(T), out var known) || known == null)
            _objects[typeof(T)] = known = Scenes.FindComponent<T>();
        return (T?)known;
    }
}
