using System.Reflection;

namespace Packer;

/// <summary>
/// An object of a template as its author describes it, with what it takes over from the template that it uses.
/// Whatever is written later replaces what was there, key by key.
/// </summary>
sealed class TemplateObject
{
    /// <summary>The keys that place an object. All capitalised keys are components.</summary>
    static readonly string[] PlaceKeys =
        ["at", "size", "anchor", "fill", "pivot", "scale", "turn", "active", "tag", "layer"];

    public required string Name { get; init; }
    public required Node At { get; set; }
    public Dictionary<string, Node> Place { get; } = [];
    public List<TemplateComponent> Components { get; } = [];
    public List<TemplateObject> Children { get; } = [];

    /// <summary>Numbers in the finished template.</summary>
    public int Index { get; set; }
    public TemplateObject? Parent { get; private set; }
    public TemplateObject Root => Parent?.Root ?? this;

    /// <summary>Reads an object; <paramref name="find"/> gives the templates that <c>use:</c> names.</summary>
    public static TemplateObject Read(string name, Node node, Func<Node, TemplateObject> find)
    {
        var o = node["use"] is { } use ? find(use).Copy(name) : new TemplateObject { Name = name, At = node };
        o.At = node;
        o.Change(node, find);
        return o;
    }

    void Change(Node node, Func<Node, TemplateObject> find)
    {
        if (!node.IsMap && !node.IsNull) throw node.Error("An object is written as { key: value, ... }.");
        foreach (var (key, at, value) in node.Members)
        {
            if (key is "use") continue;
            if (key is "children") ChangeChildren(value, find);
            else if (PlaceKeys.Contains(key)) Place[key] = value;
            else if (char.IsAsciiLetterUpper(key[0])) ChangeComponents(ComponentTypes.Find(key, at), at, value);
            else throw at.Error($"'{key}' is unknown; an object has {string.Join(", ", PlaceKeys)}, use, children and components.");
        }
    }

    /// <summary>Several components of a type are written as a list.</summary>
    void ChangeComponents(Type type, Node at, Node value)
    {
        var same = Components.Where(c => c.Type == type).ToList();
        var parts = value.IsList ? value.Items : [value];
        for (var i = 0; i < parts.Count; i++)
        {
            if (i == same.Count)
            {
                same.Add(new(type, at));
                Components.Add(same[i]);
            }
            same[i].Change(parts[i]);
        }
    }

    /// <summary>A child of that name is changed, a new one is added. "Content/Title" reaches further down.</summary>
    void ChangeChildren(Node node, Func<Node, TemplateObject> find)
    {
        if (!node.IsMap && !node.IsNull) throw node.Error("Children are written as 'Name: { ... }'.");
        foreach (var (path, key, value) in node.Members)
        {
            var parts = path.Split('/');
            var parent = this;
            foreach (var part in parts[..^1])
                parent = parent.Children.Find(c => c.Name == part) ?? throw key.Error($"'{parent.Name}' has no child '{part}'.");
            var child = parent.Children.Find(c => c.Name == parts[^1]);
            if (child != null && value["use"] == null) child.Change(value, find);
            else if (child != null) throw value["use"]!.Error($"'{path}' exists already and can only be changed.");
            else parent.Add(Read(parts[^1], value, find));
        }
    }

    void Add(TemplateObject child)
    {
        child.Parent = this;
        Children.Add(child);
    }

    TemplateObject Copy(string name)
    {
        var copy = new TemplateObject { Name = name, At = At };
        foreach (var (key, value) in Place) copy.Place.Add(key, value);
        copy.Components.AddRange(Components.Select(c => c.Copy()));
        foreach (var child in Children) copy.Add(child.Copy(child.Name));
        return copy;
    }

    /// <summary>On a canvas everything has a rectangle; elsewhere an object has one when it is told its size.</summary>
    public bool HasRect =>
        Parent is { HasRect: true } || Place.Keys.Any(k => k is "size" or "anchor" or "fill" or "pivot") || Components.Any(c => c.Type == typeof(Canvas));

    /// <summary>The object and all below it, parents first.</summary>
    public IEnumerable<TemplateObject> All => Children.SelectMany(c => c.All).Prepend(this);

    /// <summary>By a path such as "./Content/Title", "." or "../Icon".</summary>
    public TemplateObject? Find(string path)
    {
        var at = this;
        foreach (var part in path.Split('/'))
        {
            at = part switch { "." or "" => at, ".." => at.Parent, _ => at.Children.Find(c => c.Name == part) };
            if (at == null) return null;
        }
        return at;
    }
}

/// <summary>A component of a template, and what its author sets on it.</summary>
sealed class TemplateComponent(Type type, Node at)
{
    public Type Type => type;
    public Node At => at;
    public Dictionary<string, (AuthoredMembers.Member Member, Node Value)> Members { get; private init; } = [];

    /// <summary>Methods that its events call.</summary>
    public Dictionary<string, (EventInfo Event, Node Value)> Calls { get; private init; } = [];

    public void Change(Node node)
    {
        if (!node.IsMap && !node.IsNull) throw node.Error($"The fields of {type.Name} are written as {{ name: value, ... }}.");
        foreach (var (name, key, value) in node.Members)
        {
            if (AuthoredMembers.Of(type).TryFind(name, out var member)) Members[member.Name] = (member, value);
            else if (EventCall.FindEvent(type, name) is { } found) Calls[found.Name] = (found, value);
            else throw key.Error(Unknown(type, name));
        }
    }

    public static string Unknown(Type type, string name) =>
        $"{type.Name} has no field '{name}'. It has {string.Join(", ", AuthoredMembers.Of(type).All.Select(m => char.ToLowerInvariant(m.Name[0]) + m.Name[1..]))}.";

    public TemplateComponent Copy() => new(type, at) { Members = new(Members), Calls = new(Calls) };
}
