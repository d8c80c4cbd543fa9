using WqKit;

namespace Brisklume;

/// <summary>Short forms for what levels are written in.</summary>
static class BoardJson
{
    public static T? Read<T>(this WqJSONObject json, string key, Func<WqJSONObject, T> read) where T : class =>
        json.TryGet(key, out var value) ? read(value) : null;

    public static List<T> ReadAll<T>(this WqJSONObject json, string key, Func<WqJSONObject, T> read) =>
        [.. (json.Get(key)?.list ?? []).OfType<WqJSONObject>().Select(read)];

    /// <summary>A list of numbers, which may also be written as a single one.</summary>
    public static int[] ReadInts(this WqJSONObject json, string key) =>
        !json.TryGet(key, out var value) ? [] : value.list is { } list ? [.. list.Select(static i => i?.i ?? 0)] : [value.i];

    /// <summary>An empty list is left out.</summary>
    public static void AddAll<T>(this WqJSONObject json, string key, IReadOnlyCollection<T> items, Func<T, object?> write)
    {
        if (items.Count == 0) return;
        var list = WqJSONObject.CreateList();
        foreach (var item in items) list.Add(write(item));
        json.Add(key, list);
    }

    public static void AddIfPositive(this WqJSONObject json, string key, int value)
    {
        if (value > 0) json.Add(key, value);
    }
}
