using System.Text.Json;
using System.Text.Json.Nodes;
using WqKit;

namespace Packer;

/// <summary>Writes YAML as JSON. What looks like a number, true, false or null is one, unless it stands in quotes.</summary>
static class Json
{
    public static byte[] Write(Node node)
    {
        var bytes = new MemoryStream();
        using (var json = NewWriter(bytes)) Write(json, node);
        return bytes.ToArray();
    }

    /// <summary>A table: an object with one member, whose value the given function writes.</summary>
    public static byte[] Write(string member, Action<Utf8JsonWriter> value)
    {
        var bytes = new MemoryStream();
        Write(bytes, json =>
        {
            json.WritePropertyName(member);
            value(json);
        });
        return bytes.ToArray();
    }

    /// <summary>Writes one object, whose members the given function adds.</summary>
    public static void Write(Stream to, Action<Utf8JsonWriter> members)
    {
        using var json = NewWriter(to);
        json.WriteStartObject();
        members(json);
        json.WriteEndObject();
    }

    public static byte[] Write(JsonObject made)
    {
        var bytes = new MemoryStream();
        using (var json = NewWriter(bytes)) made.WriteTo(json);
        return bytes.ToArray();
    }

    /// <summary>What is written, to be put into something that is made.</summary>
    public static JsonNode? ToJson(Node node) => JsonNode.Parse(Write(node));

    /// <summary>Adds written members to those that were made, and in place of them.</summary>
    public static JsonObject Merge(JsonObject made, Node? written)
    {
        foreach (var member in written?.Members ?? []) made[member.Name] = ToJson(member.Value);
        return made;
    }

    static Utf8JsonWriter NewWriter(Stream to) => new(to, new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping });

    static void Write(Utf8JsonWriter json, Node node)
    {
        if (node.IsList)
        {
            json.WriteStartArray();
            foreach (var item in node.Items) Write(json, item);
            json.WriteEndArray();
        }
        else if (node.IsMap)
        {
            json.WriteStartObject();
            foreach (var member in node.Members)
            {
                json.WritePropertyName(member.Name);
                Write(json, member.Value);
            }
            json.WriteEndObject();
        }
        else if (node.Quoted) json.WriteStringValue(node.Text);
        else if (node.IsNull) json.WriteNullValue();
        else if (node.Text is "true" or "false") json.WriteBooleanValue(node.Text == "true");
        else if (IsNumber(node.Text!)) json.WriteRawValue(Number(node));
        else json.WriteStringValue(node.Text);
    }

    /// <summary>The number as the game reads it, which knows powers of ten only in its own form.</summary>
    static string Number(Node node)
    {
        var text = node.Text!;
        var power = text.AsSpan().ContainsAny('e', 'E');
        if (power || text.Contains('.') ? !double.IsFinite(node.Double()) : !long.TryParse(text, out _)) throw node.Error($"{text} is too large.");
        return power ? WqJSON.Serialize(node.Double(), false) : text;
    }

    /// <summary>A number as JSON writes it: 007 and +1 are texts.</summary>
    static bool IsNumber(string text)
    {
        if (text[0] != '-' && !char.IsAsciiDigit(text[0])) return false;
        var reader = new Utf8JsonReader(System.Text.Encoding.UTF8.GetBytes(text));
        try { return reader.Read() && reader.TokenType == JsonTokenType.Number && reader.BytesConsumed == text.Length; }
        catch (JsonException) { return false; }
    }
}
