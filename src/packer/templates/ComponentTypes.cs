using System.Reflection;

namespace Packer;

/// <summary>The components that templates can name: those of the stage and the game.</summary>
static class ComponentTypes
{
    static volatile Dictionary<string, Type?>? _known;
    static readonly List<Assembly> Assemblies = [typeof(Component).Assembly, Assembly.Load("Game")];

    /// <summary>For tests, which bring their own.</summary>
    public static void Register(Assembly assembly)
    {
        if (!Assemblies.Contains(assembly)) Assemblies.Add(assembly);
        _known = null;
    }

    /// <summary>Another one for every other state of the code.</summary>
    public static string Stamp => string.Concat(Assemblies.Select(a => a.ManifestModule.ModuleVersionId));

    /// <summary>A component that an object can have.</summary>
    public static Type Find(string name, Node at) =>
        FindBase(name, at) is { IsAbstract: false } type ? type : throw at.Error($"'{name}' is only the base of other components.");

    public static Type FindBase(string name, Node at)
    {
        if (!Known.TryGetValue(name, out var type)) throw at.Error($"There is no component '{name}'.{Suggest(name)}");
        return type ?? throw at.Error($"Several components are called '{name}'. Write the namespace before it.");
    }

    /// <summary>Several jobs may ask at once; whoever comes first collects for all.</summary>
    static Dictionary<string, Type?> Known => _known ??= Collect();

    static Dictionary<string, Type?> Collect()
    {
        var known = new Dictionary<string, Type?>();
        foreach (var type in Assemblies.SelectMany(a => a.GetTypes()))
        {
            if (type.IsGenericType || !typeof(Component).IsAssignableFrom(type)) continue;
            known[type.FullName!] = type;
            if (type.Name != type.FullName) known[type.Name] = known.GetValueOrDefault(type.Name, type) == type ? type : null;
        }
        return known;
    }

    static string Suggest(string name) =>
        Known.Keys.MinBy(k => Distance(name, k)) is { } near && Distance(name, near) <= 2 ? $" Is '{near}' meant?" : "";

    /// <summary>How many letters must be changed, added or left out.</summary>
    static int Distance(string a, string b)
    {
        if (Math.Abs(a.Length - b.Length) > 2) return int.MaxValue;
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 1; i <= a.Length; i++)
        {
            var corner = row[0]++;
            for (var j = 1; j <= b.Length; j++)
                (corner, row[j]) = (row[j], Math.Min(Math.Min(row[j], row[j - 1]) + 1, corner + (a[i - 1] == b[j - 1] ? 0 : 1)));
        }
        return row[^1];
    }

    /// <summary>The name by which the game finds the class again.</summary>
    public static string FullName(Type type) => $"{type.FullName}, {type.Assembly.GetName().Name}";
}
