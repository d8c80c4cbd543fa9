/*
 * Holds the settings as a JSON object in memory, which the first access reads from disk and later
 * ones reuse until the data folder changes. Getting, setting and deleting touch only that object;
 * changes reach the disk when Save is called, so save before moving the folder.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Stage;

/// <summary>Small settings by name, whole numbers or texts, in one file of the player's folder.</summary>
public static class Prefs
{
    static JsonObject? _values;
    static string? _folder, _path;

    /// <summary>The file is there, but nobody could read it: it is better left alone.</summary>
    static bool _unreadable;

    static JsonObject Values
    {
        get
        {
            if (_values != null && _folder == Folders.Data) return _values;
            _folder = Folders.Data;
            _path = Path.Combine(_folder, "preferences.json");
            return _values = Read(_path);
        }
    }

    /// <summary>
    /// A value of the other kind counts as missing: a stored text "5" gives the fallback here.
    /// </summary>
    public static int Get(string name, int fallback) => Values[name] is JsonValue v && v.TryGetValue(out int number) ? number : fallback;

    public static string Get(string name, string fallback) => Values[name] is JsonValue v && v.TryGetValue(out string? text) ? text : fallback;

    public static bool Has(string name) => Values.ContainsKey(name);

    public static void Set(string name, int value) => Values[name] = value;

    public static void Set(string name, string value) => Values[name] = value;

    public static void Delete(string name) => Values.Remove(name);

    /// <summary>Writes the file whole or not at all.</summary>
    public static void Save()
    {
        // This must precede the check below, because the getter may read the file and so set both
        // the flag and the path.
        var text = Values.ToJsonString();
        if (_unreadable) return;
        try
        {
            var temporary = _path + "_temp";
            using (var file = File.Create(temporary))
            {
                file.Write(System.Text.Encoding.UTF8.GetBytes(text));
                // The bytes must be on disk before the move, or a crash could leave the real name
                // with incomplete contents.
                file.Flush(flushToDisk: true);
            }
            Patience.With(_path!, () => File.Move(temporary, _path!, overwrite: true));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Error("Saving the preferences", e); }
    }

    static JsonObject Read(string path)
    {
        _unreadable = false;
        if (!File.Exists(path)) return [];
        try
        {
            var json = "";
            Patience.With(path, () => json = File.ReadAllText(path));
            var read = JsonNode.Parse(json) as JsonObject ?? throw new JsonException("not an object");
            var values = new JsonObject();
            // Keeps only values, not nested objects, arrays or nulls. 7 stays a number, but 1.5 or
            // true becomes null: Has then says true while Get returns the fallback. Duplicate
            // names end as an ArgumentException, handled below as damage.
            foreach (var (name, value) in read)
                if (value is JsonValue known) values[name] = known.TryGetValue(out int number) ? number : known.TryGetValue(out string? text) ? text : null;
            return values;
        }
        catch (Exception e) when (e is JsonException or ArgumentException or InvalidOperationException)
        {
            Log.Error($"The preferences are damaged and start anew; the old file stays as {path}.damaged", e);
            // The next Save replaces the damaged file, so this copy is what preserves its
            // contents.
            try { File.Copy(path, path + ".damaged", overwrite: true); }
            catch (Exception no) when (no is IOException or UnauthorizedAccessException) { }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The preferences can't be read, and stay as they are", e);
            _unreadable = true;
        }
        // After either failure the game runs on with fallbacks.
        return [];
    }
}
