/*
 * Encodes an authored value as a tag byte followed by its data. TemplateWriter calls Write for
 * each member set on a component; Write picks the form by the type of the member, and lists and
 * authored types lead back to it for each item or field. A node that does not fit its type throws
 * an error at its own place. References within the template become object and component numbers,
 * so TemplateObject.Index must be set before.
 */
using System.Collections;

namespace Packer;

/// <summary>Writes what an author sets on a component, checked against the type of the member.</summary>
sealed class ValueWriter(AssetWriter writer)
{
    public void Write(Node node, Type type, TemplateObject owner)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        // A null that has a text other than the empty one is written as None, whatever the type.
        // One with an empty text goes on to its type, where WriteMembers, for one, accepts it.
        if (node is { IsNull: true, Text: not "" }) Tag(ValueTag.None);
        else if (type == typeof(string)) Write(ValueTag.Text, writer.Text, node.String());
        else if (type == typeof(bool)) Write(ValueTag.Bool, writer.Bool, node.Bool());
        else if (type == typeof(float) || type == typeof(double)) Write(ValueTag.Number, writer.Double, node.Double());
        else if (type.IsPrimitive) WriteWhole(node, type);
        else if (type.IsEnum) WriteEnum(node, type);
        else if (type == typeof(Vector2)) Write(ValueTag.Vector2, writer.Vector2, node.IsList ? node.Vector2() : new(node.Float()));
        else if (type == typeof(Vector3)) Write(ValueTag.Vector3, writer.Vector3, node.Vector3());
        else if (type == typeof(Vector4)) Write(ValueTag.Vector4, writer.Vector4, node.Vector4());
        else if (type == typeof(Color)) Write(ValueTag.Color, writer.Color, node.Color());
        else if (type == typeof(Curve)) WriteCurve(node);
        else if (typeof(Asset).IsAssignableFrom(type)) WriteAsset(node, type);
        else if (typeof(StageObject).IsAssignableFrom(type)) WriteReference(node, type, owner);
        else if (type.IsArray) WriteList(node, type.GetElementType()!, owner);
        else if (typeof(IList).IsAssignableFrom(type) && type.IsGenericType) WriteList(node, type.GetGenericArguments()[0], owner);
        else if (type.IsDefined(typeof(AuthoredAttribute), false)) WriteMembers(node, type, owner);
        else throw node.Error($"A {type.Name} cannot be written in a template.");
    }

    void Tag(ValueTag tag) => writer.Byte((byte)tag);

    /// <summary>
    /// The value is read before this is called, so a node that cannot be read throws before its tag
    /// is written.
    /// </summary>
    void Write<T>(ValueTag tag, Action<T> write, T value)
    {
        Tag(tag);
        write(value);
    }

    void WriteWhole(Node node, Type type)
    {
        var value = node.Long();
        try
        {
            // Tests the range only, and the result is dropped: 300 for a byte overflows and
            // becomes an error. What is written is a long, whatever the whole type.
            Convert.ChangeType(value, type);
        }
        catch (Exception e) when (e is OverflowException or InvalidCastException)
        {
            throw node.Error($"{value} is no {type.Name}.");
        }
        Write(ValueTag.Whole, writer.Long, value);
    }

    void WriteEnum(Node node, Type type)
    {
        // Numbers would parse, too, but say nothing to a reader and anything to the game.
        var text = node.IsList ? string.Join(',', node.Items.Select(i => i.String())) : node.String();
        // A list of names arrives as 'A,B', which Enum.TryParse combines into one value. A name
        // that merely contains a digit, such as 'Layer2', is no number and goes on to be looked
        // up.
        if (text.Any(char.IsAsciiDigit) && long.TryParse(text, out _) || !Enum.TryParse(type, text, ignoreCase: true, out var value))
            throw node.Error($"'{text}' is no {type.Name}; there are {string.Join(", ", Enum.GetNames(type))}.");
        // Convert.ToInt64 would throw for a ulong above long.MaxValue. The cast keeps the bits
        // instead, in C#'s default unchecked context, so 1UL << 63 is written as long.MinValue.
        Write(ValueTag.Whole, writer.Long, Enum.GetUnderlyingType(type) == typeof(ulong) ? (long)(ulong)value : Convert.ToInt64(value));
    }

    void WriteAsset(Node node, Type type)
    {
        if (node.String() == "")
        {
            Tag(ValueTag.None);
            return;
        }
        Tag(ValueTag.Asset);
        writer.Asset(type, node.String(), node);
    }

    /// <summary>"./Name" is a part of this template, anything else the path of another one.</summary>
    void WriteReference(Node node, Type type, TemplateObject owner)
    {
        var path = node.String();
        if (!path.StartsWith('.'))
        {
            Tag(ValueTag.Asset);
            writer.Asset<SceneObject>(path, node);
            return;
        }
        // The path starts at the object that holds the component, not at the root: './Icon' is its
        // child, '../Icon' its sibling.
        var target = owner.Find(path) ?? throw node.Error($"'{owner.Name}' has no '{path}'.");
        if (type == typeof(SceneObject))
        {
            Write(ValueTag.Object, writer.Count, target.Index);
            return;
        }
        // The first component that fits is taken, and its number is the position in the target's
        // own list.
        var component = target.Components.FindIndex(c => type.IsAssignableFrom(c.Type));
        if (component < 0) throw node.Error($"'{path}' has no {type.Name}.");
        Write(ValueTag.Component, writer.Count, target.Index);
        writer.Count(component);
    }

    void WriteList(Node node, Type item, TemplateObject owner)
    {
        if (!node.IsList) throw node.Error("A list is expected here, as in [a, b].");
        Write(ValueTag.List, writer.Count, node.Items.Count);
        foreach (var value in node.Items) Write(value, item, owner);
    }

    void WriteMembers(Node node, Type type, TemplateObject owner)
    {
        if (!node.IsMap && !node.IsNull) throw node.Error($"The fields of {type.Name} are written as {{ name: value, ... }}.");
        Write(ValueTag.Members, writer.Count, node.Members.Count);
        // Fields follow in the author's order, but under the name that AuthoredMembers has for
        // them.
        foreach (var (name, key, value) in node.Members)
        {
            if (!AuthoredMembers.Of(type).TryFind(name, out var member)) throw key.Error(TemplateComponent.Unknown(type, name));
            writer.Text(member.Name);
            Write(value, member.Type, owner);
        }
    }

    void WriteCurve(Node node)
    {
        var curve = CurveNode.Read(node);
        Tag(ValueTag.Curve);
        // The span looks straight into the list of keys, so nothing may be added or removed until
        // it is written.
        writer.Array<CurveKey>(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(curve.Keys));
        writer.Byte((byte)curve.Before);
        writer.Byte((byte)curve.After);
    }
}
