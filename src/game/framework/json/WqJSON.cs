namespace WqKit;

/// <summary>A text that is no JSON; says where.</summary>
public sealed class WqJSONException(string message) : FormatException(message);

/// <summary>
/// Turns text into <see cref="WqJSONObject"/> trees and any value into compact JSON. The reader is lenient: it skips
/// comment lines beginning with # or /, and does without commas.
/// </summary>
public static partial class WqJSON
{
    /// <summary>
    /// Reads the first value of a text. With <paramref name="omitError"/>, what is malformed becomes null instead of an
    /// exception; numbers and \u escapes that can't be read raise one either way.
    /// </summary>
    public static WqJSONObject? Deserialize(ReadOnlySpan<char> jsonString, bool omitError)
    {
        if (!jsonString.IsEmpty) return Parser.Parse(jsonString, omitError);
        return omitError ? null : throw new WqJSONException("Invalid JSON: json string is null or empty.");
    }

    /// <summary>Writes a value without any blanks; with <paramref name="toUnicodeString"/> everything but plain ASCII as \u escapes.</summary>
    public static string Serialize(object? value, bool toUnicodeString) => Serializer.Serialize(value, toUnicodeString);
}
