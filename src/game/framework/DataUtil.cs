namespace WqKit;

public static class DataUtil
{
    /// <summary>The value with this name or number, in any letter case; raises an ArgumentException when there is none.</summary>
    public static T ParseEnum<T>(string text) where T : struct, Enum => Enum.Parse<T>(text, ignoreCase: true);

    public static object? GetEnum(Type type, string text, bool ignoreCase)
    {
        var name = Array.Find(Enum.GetNames(type), n => n.Equals(text, ignoreCase ? StringComparison.OrdinalIgnoreCase : StringComparison.Ordinal));
        return name == null ? null : Enum.Parse(type, name);
    }

    public static void ShuffleArray<T>(T[]? array, int begin, int end) => Shuffle(array, begin, end);

    public static void ShuffleList<T>(List<T>? list, int begin, int end) => Shuffle(list, begin, end);

    /// <summary>Swaps each entry of the range with one that is drawn from all of it but the last.</summary>
    static void Shuffle<T>(IList<T>? items, int begin, int end)
    {
        if (items == null || items.Count < 2 || begin >= items.Count) return;
        end = Math.Min(end, items.Count - 1);
        for (var i = begin; i <= end; i++)
        {
            var j = Rng.Range(begin, end);
            (items[i], items[j]) = (items[j], items[i]);
        }
    }
}
