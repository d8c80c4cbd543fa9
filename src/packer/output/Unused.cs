using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.Json;
using System.Text.RegularExpressions;
using Brisklume;

namespace Packer;

/// <summary>
/// Lists what is built and nobody meets: art, motions and texts that neither the game nor other content names, and components and pieces that no content uses.
/// It is no error: one half of a thing may come before the other.
/// </summary>
sealed partial class Unused
{
    /// <summary>Where content names other things.</summary>
    static readonly string[] Folders = ["templates", "tables", "scenes", "maps", "levels", "films", "skeletons", "sounds"];

    /// <summary>Kinds of what lies on boards, by the names that levels use.</summary>
    static readonly Type[] Pieces = [typeof(ElementType), typeof(ObstacleType), typeof(AdditionType), typeof(CollectionType), typeof(BombType)];

    /// <summary>What is written there, by folder.</summary>
    readonly Dictionary<string, HashSet<string>> _words = Folders.ToDictionary(static folder => folder, static _ => new HashSet<string>());

    /// <summary>What code could ask for: its texts, and the names of values that it puts into them.</summary>
    readonly HashSet<string> _asked = [];

    /// <summary>Components that code puts on objects.</summary>
    readonly HashSet<string> _added = [];

    /// <summary>In content/: what is unused on purpose, in the words that are told here.</summary>
    public const string Meant = "unused.txt";

    /// <summary>A line for each thing, but none for those that are meant to be like this.</summary>
    public static IEnumerable<string> Find(string content, IReadOnlyList<StoredJob> jobs)
    {
        var list = Path.Combine(content, Meant);
        var meant = (File.Exists(list) ? File.ReadAllLines(list) : []).Where(static line => line != "" && line[0] != '#').ToList();
        var found = FindAll(content, jobs).ToList();
        return found.Where(line => !meant.Exists(line.EndsWith)).Concat(meant.Where(line => !found.Exists(known => known.EndsWith(line))).Select(line => $"{Meant} is wrong by now: {line}"));
    }

    static IEnumerable<string> FindAll(string content, IReadOnlyList<StoredJob> jobs)
    {
        var unused = new Unused();
        foreach (var folder in Folders) unused.ReadContent(content, folder);
        foreach (var part in new[] { typeof(Component), typeof(GameConfig), typeof(Unused) }) unused.ReadCode(part.Assembly.Location);
        return [.. unused.Assets(jobs), .. unused.Motions(content), .. unused.Texts(jobs), .. unused.Components(), .. unused.PiecesInNoLevel()];
    }

    // ---- what is named

    [GeneratedRegex("""(?<=^|\s)#.*""", RegexOptions.Multiline)] private static partial Regex Comment { get; }
    [GeneratedRegex("""[^\s"',\[\]{}:&|]+""")] private static partial Regex Word { get; }

    void ReadContent(string content, string folder)
    {
        var path = Path.Combine(content, folder);
        if (!Directory.Exists(path)) return;
        foreach (var file in Source.Find(path, below: true))
        {
            var text = Comment.Replace(File.ReadAllText(file), "");
            foreach (var word in Word.EnumerateMatches(text))
                // A template or a motion isn't used by being written.
                if (folder is not ("templates" or "skeletons" or "sounds") || !IsDefinition(text, word, folder)) _words[folder].Add(text.Substring(word.Index, word.Length));
        }
    }

    static bool IsDefinition(string text, ValueMatch word, string folder) =>
        word.Index + word.Length < text.Length && text[word.Index + word.Length] == ':' && (folder == "skeletons" || word.Index == 0 || text[word.Index - 1] == '\n');

    void ReadCode(string assembly)
    {
        using var file = new PEReader(File.OpenRead(assembly));
        var code = file.GetMetadataReader();
        for (var text = MetadataTokens.UserStringHandle(1); !text.IsNil; text = code.GetNextHandle(text)) _asked.Add(AssetPath.Normal(code.GetUserString(text)).Trim(Joints));
        foreach (var handle in code.FieldDefinitions)
            if (code.GetFieldDefinition(handle) is var field && (field.Attributes & System.Reflection.FieldAttributes.Literal) != 0) _asked.Add(code.GetString(field.Name));
        for (var row = 1; row <= code.GetTableRowCount(TableIndex.MethodSpec); row++) ReadCall(code, code.GetMethodSpecification(MetadataTokens.MethodSpecificationHandle(row)));
    }

    /// <summary>Whatever is called with a component's type may make one, unless it only looks for it.</summary>
    void ReadCall(MetadataReader code, MethodSpecification call)
    {
        var name = code.GetString(call.Method.Kind == HandleKind.MemberReference ? code.GetMemberReference((MemberReferenceHandle)call.Method).Name : code.GetMethodDefinition((MethodDefinitionHandle)call.Method).Name);
        if (name.StartsWith("Get") && name != "GetOrAdd" || name.StartsWith("Find") || name.StartsWith("Collect")) return;
        var types = code.GetBlobReader(call.Signature);
        types.ReadByte();
        for (var count = types.ReadCompressedInteger(); count > 0 && types.ReadSignatureTypeCode() == SignatureTypeCode.TypeHandle; count--)
            if (types.ReadTypeHandle() is { Kind: HandleKind.TypeDefinition } type) _added.Add(code.GetString(code.GetTypeDefinition((TypeDefinitionHandle)type).Name));
    }

    // ---- what is not

    static readonly char[] Joints = ['_', '/', '.', .. "0123456789"];

    /// <summary>The game puts many names together: "Waffle_broken_3", "Icons/Gold".</summary>
    bool IsNamed(string name)
    {
        if (IsWritten(name)) return true;
        for (var end = name.Length - 1; end >= 2; end--)
            if ((!char.IsLower(name[end]) || !char.IsLetter(name[end - 1])) && IsWritten(name[..end]) && IsNamed(name[end..])) return true;
        return false;
    }

    bool IsWritten(string name) => name.Trim(Joints) is var word && (word.Length <= 1 || _asked.Contains(word) || _words.Values.Any(words => words.Contains(name) || words.Contains(word)));

    /// <summary>A drawing comes with its parts, its icon and its light: one of them is enough.</summary>
    IEnumerable<string> Assets(IReadOnlyList<StoredJob> jobs)
    {
        var referred = jobs.SelectMany(static job => job.Assets).SelectMany(static asset => asset.References.Where(to => to.Path != asset.Path)).Select(static to => (to.Type, to.Path)).ToHashSet();
        return from job in jobs
               from drawing in job.Assets.Where(static asset => asset.Type != nameof(Texture)).GroupBy(static asset => (asset.Type, asset.Path[(asset.Path.LastIndexOf('/') + 1)..].Split('.')[0]))
               where !drawing.Any(asset => referred.Contains((asset.Type, asset.Path)) || IsNamed(asset.Path))
               select $"{drawing.First().Place}: nobody asks for the {drawing.Key.Type} '{drawing.First().Path}'.";
    }

    IEnumerable<string> Texts(IReadOnlyList<StoredJob> jobs)
    {
        foreach (var job in jobs)
            foreach (var entry in job.Entries.Where(static entry => entry.Name == "langConfKeys"))
            {
                using var file = File.OpenRead(job.File);
                using var keys = JsonDocument.Parse(Lzf.Unpack(job.Read(file, entry.Json)));
                foreach (var key in keys.RootElement.EnumerateObject().Single().Value.EnumerateObject())
                    if (!IsNamed(key.Name)) yield return $"Nobody reads the text '{key.Name}'.";
            }
    }

    IEnumerable<string> Motions(string content) =>
        from file in Directory.Exists(Path.Combine(content, "skeletons")) ? Source.Find(Path.Combine(content, "skeletons"), below: true) : []
        from skeleton in Node.Read(file, File.ReadAllBytes(file)).Members
        from motion in skeleton.Value["animations"]?.Members ?? []
        where !IsNamed(motion.Name)
        select $"{motion.Key.Place}: nobody plays '{motion.Name}' of {skeleton.Name}.";

    IEnumerable<string> Components() => typeof(GameConfig).Assembly.GetTypes()
        .Where(type => type is { IsAbstract: false, IsGenericType: false } && type.IsSubclassOf(typeof(Component)) && type.BaseType is not { IsGenericType: true, Name: "Singleton`1" }
            && !_added.Contains(type.Name) && !_words["templates"].Contains(type.Name) && !_words["maps"].Contains(type.Name) && !_asked.Contains(type.Name))
        .Select(static type => $"No content has a {type.Name}.");

    IEnumerable<string> PiecesInNoLevel() =>
        from kind in Pieces
        from piece in Enum.GetNames(kind)
        where piece != "None" && !_words["levels"].Contains(piece)
        select $"No level has the {kind.Name} {piece}.";
}
