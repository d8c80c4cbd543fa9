using Brisklume;

namespace Packer;

/// <summary>Something that lies on a board, written as in "Jelly Red" or "Pretzel": its kind is told by its name.</summary>
readonly record struct Thing(ItemType Kind, int Type, int Color)
{
    public static Thing Read(Node node) => Read(node, node.String());

    /// <param name="node">Where the name stands.</param>
    public static Thing Read(Node node, string name)
    {
        var words = name.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var color = words.Length > 1 ? ReadColor(node, words[1]) : 0;
        if (words is [nameof(ItemType.Jam)]) return new(ItemType.Jam, 0, 0);
        foreach (var (kind, names) in LayerNames.Layers.Values)
            if (words.Length is 1 or 2 && LayerNames.Number(names, words[0]) is { } type) return new(kind, type, color);
        throw node.Error($"Nothing on a board is called '{name}'.");
    }

    public static int ReadColor(Node node) => ReadColor(node, node.String());

    static int ReadColor(Node node, string word) => ReadName(node, typeof(ElementColor), word);

    /// <summary>The number of a name, or of what is a number already.</summary>
    public static int ReadName(Node node, Type names, string word) => int.TryParse(word, out var number) ? number
        : LayerNames.Number(names, word) ?? throw node.Error($"'{word}' is unknown here; known are {string.Join(", ", Enum.GetNames(names).Skip(1))}.");
}
