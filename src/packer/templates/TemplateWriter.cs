/*
 * Turns a finished TemplateObject tree into a SceneObject asset. Write numbers the objects, then
 * puts out a table of component types, the objects with their places, and last the members and
 * event calls of each component, in the same order of objects. Parents, types and call targets are
 * written as numbers, so the numbering must come first, and each count must agree with what
 * follows it. ValueWriter shares the writer and relies on TemplateObject.Index, as WriteCalls
 * does.
 */
namespace Packer;

/// <summary>Writes a template as <c>TemplateReader</c> reads it.</summary>
static class TemplateWriter
{
    public static void Write(Job job, string path, Node at, TemplateObject root)
    {
        using var writer = job.Asset<SceneObject>(path, at);
        var objects = root.All.ToList();
        for (var i = 0; i < objects.Count; i++) objects[i].Index = i;
        var types = objects.SelectMany(o => o.Components).Select(c => c.Type).Distinct().ToList();

        writer.Count(types.Count);
        foreach (var type in types) writer.Text(ComponentTypes.FullName(type));
        writer.Count(objects.Count);
        foreach (var o in objects)
        {
            // 0 stands for no parent, so parents count from 1: a child of the root, whose Index is
            // 0, writes 1. All gives parents first, so a parent is written before its children.
            writer.Count(o.Parent == null ? 0 : o.Parent.Index + 1);
            writer.Text(o.Name);
            WritePlace(writer, o);
            writer.Count(o.Components.Count);
            foreach (var component in o.Components) writer.Count(types.IndexOf(component.Type));
        }

        var values = new ValueWriter(writer);
        foreach (var o in objects)
            foreach (var component in o.Components)
            {
                if (component.Type == typeof(Animator)) AnimatorCheck.Run(component);
                writer.Count(component.Members.Count);
                // Goes by the order of the type, not that of the author. The count above still
                // holds, as the keys of Members are names that AuthoredMembers gave.
                foreach (var member in AuthoredMembers.Of(component.Type).All)
                {
                    if (!component.Members.TryGetValue(member.Name, out var set)) continue;
                    writer.Text(member.Name);
                    try
                    {
                        values.Write(set.Value, member.Type, o);
                    }
                    catch (ContentException e)
                    {
                        // A bad value does not stop the loop, so one run can report several.
                        // Errors from AnimatorCheck and WriteCalls are not caught here and end
                        // Write.
                        job.Report(e);
                    }
                }
                WriteCalls(writer, o, component);
            }
    }

    /// <summary>"ShopBox.Buy" is a method of the nearest such component: on the object or above it, else anywhere in the template.</summary>
    static void WriteCalls(AssetWriter writer, TemplateObject o, TemplateComponent component)
    {
        // An event holds one call or a list of them; the count is that of the calls, not of the
        // events.
        var calls = component.Calls.Values.SelectMany(c => (c.Value.IsList ? c.Value.Items : [c.Value]).Select(n => (c.Event, Node: n))).ToList();
        writer.Count(calls.Count);
        foreach (var (by, node) in calls)
        {
            var (name, method) = node.String().Split('.') is [var a, var b] ? (a, b) : throw node.Error("Write 'Component.Method'.");
            // FindBase also allows an abstract class, so a call can name a base and reach a
            // component derived from it.
            var type = ComponentTypes.FindBase(name, node);
            var owner = o;
            while (owner != null && !Has(owner)) owner = owner.Parent;
            owner ??= o.Root.All.FirstOrDefault(Has) ?? throw node.Error($"The template has no {name}.");
            if (EventCall.FindMethod(type, method, by) == null) throw node.Error($"{name} has no method '{method}' that '{by.Name}' can call.");
            writer.Text(by.Name);
            writer.Count(owner.Index);
            writer.Count(owner.Components.FindIndex(c => type.IsAssignableFrom(c.Type)));
            writer.Text(method);

            bool Has(TemplateObject other) => other.Components.Any(c => type.IsAssignableFrom(c.Type));
        }
    }

    static void WritePlace(AssetWriter writer, TemplateObject o)
    {
        var at = Get("at", ToVector3, Vector3.Zero);
        writer.Bool(Get("active", n => n.Bool(), true));
        writer.Text(Get("tag", n => n.String(), ""));
        writer.Count(Get("layer", n => n.Int(), 0));
        writer.Vector3(at);
        writer.Vector3(Get("turn", n => n.IsList ? n.Vector3() : new(0, 0, n.Float()), Vector3.Zero));
        // One number scales all three axes; a list of two leaves z at 1.
        writer.Vector3(Get("scale", n => n.IsList ? ToVector3(n, 1) : new(n.Float()), Vector3.One));
        writer.Bool(o.HasRect);
        if (!o.HasRect) return;

        var (anchorMin, anchorMax) = Get("anchor", ToAnchors, (new Vector2(0.5f), new Vector2(0.5f)));
        var pivot = Get("pivot", n => n.Vector2(), new Vector2(0.5f));
        // The default depends on the anchors: 100 by 100 at a single point, zero when they differ.
        var size = Get("size", n => n.Vector2(), anchorMin == anchorMax ? new Vector2(100) : Vector2.Zero);
        var place = new Vector2(at.X, at.Y);
        if (o.Place.TryGetValue("fill", out var fill))
        {
            var margins = fill.IsList ? fill.Vector4() : new Vector4(fill.Float());
            (anchorMin, anchorMax) = (Vector2.Zero, Vector2.One);
            // Fill replaces anchor and size, while 'at' still shifts the result. Margins [10, 20,
            // 30, 40] with the pivot in the middle give the size (-40, -60) and add (10, 20) +
            // (-20, -30) = (-10, -10) to the place.
            size = -new Vector2(margins.X + margins.Z, margins.Y + margins.W);
            place += new Vector2(margins.X, margins.Y) + pivot * size;
        }
        writer.Vector2(anchorMin);
        writer.Vector2(anchorMax);
        writer.Vector2(pivot);
        writer.Vector2(place);
        writer.Vector2(size);

        T Get<T>(string key, Func<Node, T> read, T otherwise) => o.Place.TryGetValue(key, out var node) ? read(node) : otherwise;
    }

    static Vector3 ToVector3(Node node) => ToVector3(node, 0);
    static Vector3 ToVector3(Node node, float z) => node.Items.Count == 3 ? node.Vector3() : new(node.Vector2(), z);

    /// <summary>One point, or the lower left and the upper right one.</summary>
    static (Vector2, Vector2) ToAnchors(Node node)
    {
        // Two numbers put both anchors on one point; [0, 0, 1, 1] gives (0, 0) and (1, 1).
        if (node.Items.Count == 2) return (node.Vector2(), node.Vector2());
        var both = node.Vector4();
        return (new(both.X, both.Y), new(both.Z, both.W));
    }
}
