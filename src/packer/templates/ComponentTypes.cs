using System.Collections.Concurrent;
using System.Reflection;

namespace Packer;

/// <summary>The components that templates can name: those of the stage and the game.</summary>
static class ComponentTypes
{
    static readonly ConcurrentDictionary<string, Type?> Known = new();
    static readonly List<Assembly> Assemblies = [typeof(Component).Assembly, Assembly.Load("Game")];

    /// <summary>For tests, which bring their own.</summary>
    public static void Register(Assembly assembly)
    {
        if (!Assemblies.Contains(assembly)) Assemblies.Add(assembly);
        Known.Clear();
    }

    public static Type Find(string name, Node at)
    {
        if (Known.IsEmpty) Collect();
        if (!Known.TryGetValue(name, out var type)) throw at.Error($"There is no component '{name}'.{Suggest(name)}");
        return type ?? throw at.Error($"Several components are called '{name}'. Write the namespace before it.");
    }

    static void Collect()
    {
        foreach (var type in Assemblies.SelectMany(a => a.GetTypes()))
        {
            if (type.IsAbstract || type.IsGenericType || !typeof(Component).IsAssignableFrom(type)) continue;
            Known[type.FullName!] = type;
            if (type.Name != type.FullName) Known.AddOrUpdate(type.Name, type, (_, other) => other == type ? type : null);
        }
    }

    static string Suggest(string name) =>
        Known.Keys.FirstOrDefault(k => k.Equals(name, StringComparison.OrdinalIgnoreCase) || k.StartsWith(name) || name.StartsWith(k)) is { } near
            ? $" Is '{near}' meant?" : "";

    /// <summary>The name by which the game finds the class again.</summary>
    public static string FullName(Type type) => $"{type.FullName}, {type.Assembly.GetName().Name}";
}
