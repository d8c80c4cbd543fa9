using System.Globalization;
using System.Text;
using YamlDotNet.Core;
using YamlDotNet.Core.Events;

namespace Packer;

/// <summary>A part of a YAML file that knows where it stands: a text, a list or named members.</summary>
sealed class Node
{
    static readonly IReadOnlyList<Node> NoItems = [];
    static readonly IReadOnlyList<Member> NoMembers = [];

    /// <summary>A named part; <see cref="Key"/> knows the line of the name.</summary>
    public readonly record struct Member(string Name, Node Key, Node Value);

    public required string File { get; init; }
    public required int Line { get; init; }

    /// <summary>A plain value as written; none for lists and members.</summary>
    public string? Text { get; private init; }

    /// <summary>Written in quotes: a text, whatever it looks like.</summary>
    public bool Quoted { get; private init; }

    public IReadOnlyList<Node> Items { get; private init; } = NoItems;
    public IReadOnlyList<Member> Members { get; private init; } = NoMembers;

    public bool IsList => !ReferenceEquals(Items, NoItems);
    public bool IsMap => !ReferenceEquals(Members, NoMembers);
    public bool IsNull => Text is "" or "~" or "null" && !Quoted;

    public string Place => $"{File}({Line})";

    public ContentException Error(string message) => new(File, Line, message);

    /// <summary>The member of this name, or none.</summary>
    public Node? this[string name]
    {
        get
        {
            foreach (var member in Members)
                if (member.Name == name) return member.Value;
            return null;
        }
    }

    /// <summary>Where a member of this name is written, however deep, or none.</summary>
    public Node? FindMember(string name) => Members.Where(m => m.Name == name).Select(m => m.Key).FirstOrDefault()
        ?? Members.Select(m => m.Value).Concat(Items).Select(n => n.FindMember(name)).FirstOrDefault(n => n != null);

    public string String() => Text ?? throw Error("A text is expected here.");

    public double Double() =>
        double.TryParse(Text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw Error($"{Shown} is no number.");

    public float Float() => (float)Double();

    public long Long() =>
        long.TryParse(Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : throw Error($"{Shown} is no whole number.");

    public int Int() => Long() is var number && (int)number == number ? (int)number : throw Error($"{Shown} is too large.");

    public bool Bool() => Text switch { "true" => true, "false" => false, _ => throw Error($"{Shown} is neither true nor false.") };

    public Color Color() => Stage.Color.TryParse(Text, out var color) ? color : throw Error($"{Shown} is no colour; write '#rrggbb' or '#rrggbbaa' in quotes.");

    /// <summary>A list of exactly so many numbers.</summary>
    public float[] Floats(int count) =>
        Items.Count == count ? [.. Items.Select(i => i.Float())] : throw Error($"A list of {count} numbers is expected here.");

    public Vector2 Vector2() => new(Floats(2));
    public Vector3 Vector3() => new(Floats(3));
    public Vector4 Vector4() => new(Floats(4));

    string Shown => Text == null ? "This" : $"'{Text}'";

    /// <summary>For members that are optional: <c>node.Get("turn", n => n.Float(), 0)</c>.</summary>
    public T Get<T>(string name, Func<Node, T> read, T otherwise) => this[name] is { } node ? read(node) : otherwise;

    /// <summary>Refuses members that nobody would read, as misspelled ones are.</summary>
    public void Allow(params ReadOnlySpan<string> names)
    {
        foreach (var member in Members)
            if (!names.Contains(member.Name)) throw member.Key.Error($"'{member.Name}' is unknown here; known are {string.Join(", ", names)}.");
    }

    /// <summary>What an author could have written in place of another node, for kinds that make templates.</summary>
    public static Node Made(Node at, string text) => new() { File = at.File, Line = at.Line, Text = text };

    public static Node Made(Node at, params ReadOnlySpan<float> numbers)
    {
        var items = new List<Node>();
        foreach (var number in numbers) items.Add(Made(at, number.ToString(CultureInfo.InvariantCulture)));
        return new() { File = at.File, Line = at.Line, Items = items };
    }

    public static Node Made(Node at, IEnumerable<Node> items) => new() { File = at.File, Line = at.Line, Items = [.. items] };

    public static Node Made(Node at, IEnumerable<(string Name, Node Value)> members) =>
        new() { File = at.File, Line = at.Line, Members = [.. members.Select(m => new Member(m.Name, m.Value, m.Value))] };

    public static Node Read(string file, byte[] utf8)
    {
        var parser = new Parser(new StreamReader(new MemoryStream(utf8), Encoding.UTF8));
        try
        {
            parser.Consume<StreamStart>();
            if (parser.Accept<StreamEnd>(out _)) return new() { File = file, Line = 1, Members = [] };
            parser.Consume<DocumentStart>();
            return Read(file, parser);
        }
        catch (YamlException e)
        {
            throw new ContentException(file, (int)e.Start.Line, e.InnerException?.Message ?? e.Message);
        }
        catch (InvalidOperationException)
        {
            // The parser gives up without a word about some brackets that are never closed.
            throw new ContentException(file, (int)(parser.Current?.End.Line ?? 1), "This is no YAML; perhaps a bracket or quote is not closed here.");
        }
    }

    static Node Read(string file, Parser parser)
    {
        var line = (int)parser.Current!.Start.Line;
        if (parser.TryConsume<Scalar>(out var scalar))
            return new() { File = file, Line = line, Text = scalar.Value, Quoted = scalar.Style != ScalarStyle.Plain };
        if (parser.TryConsume<SequenceStart>(out _))
        {
            var items = new List<Node>();
            while (!parser.TryConsume<SequenceEnd>(out _)) items.Add(Read(file, parser));
            return new() { File = file, Line = line, Items = items };
        }
        if (!parser.TryConsume<MappingStart>(out _)) throw new ContentException(file, line, "References (&, *) are not used in content.");
        var members = new List<Member>();
        var names = new HashSet<string>();
        while (!parser.TryConsume<MappingEnd>(out _))
        {
            var key = Read(file, parser);
            if (!names.Add(key.String())) throw key.Error($"'{key.Text}' is there twice.");
            members.Add(new(key.Text!, key, Read(file, parser)));
        }
        return new() { File = file, Line = line, Members = members };
    }
}
