namespace WqKit;

/// <summary>Which types implement an interface, in the order of their registration. Subsystems register theirs.</summary>
public static class ReflectionType
{
    public static Dictionary<Type, HashSet<Type>> InterfaceTypes { get; } = [];

    public static void Register<TInterface>(params ReadOnlySpan<Type> types)
    {
        if (!InterfaceTypes.TryGetValue(typeof(TInterface), out var known)) InterfaceTypes[typeof(TInterface)] = known = [];
        foreach (var type in types) known.Add(type);
    }
}

public static class ReflectionUtils
{
    public static HashSet<Type> GetTypesByInterface(Type type) => ReflectionType.InterfaceTypes.GetValueOrDefault(type) ?? [];

    /// <summary>The types without those from which another of them derives.</summary>
    public static HashSet<Type> FilterLeafNodeTypes(IEnumerable<Type> types, Type target)
    {
        var leaves = types.ToHashSet();
        foreach (var type in leaves.ToArray())
            for (var up = type.BaseType; up != null && up != typeof(object) && IsSubType(up, target); up = up.BaseType) leaves.Remove(up);
        return leaves;
    }

    public static bool IsSubType(Type source, Type target) => target.IsInterface ? target.IsAssignableFrom(source) && source != target : source.IsSubclassOf(target);
}
