using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Packer;

/// <summary>An upright rectangle of a drawing, in its own units; y runs down.</summary>
readonly record struct Box(float X, float Y, float Width, float Height)
{
    public static Box From(Vector4 v) => new(v.X, v.Y, v.Z, v.W);
    public Box Grow(float by) => new(X - by, Y - by, Width + 2 * by, Height + 2 * by);
}

/// <param name="Pivot">From the drawing's origin, y up. So is the place at which a hand holds something.</param>
readonly record struct DrawingPart(string Name, string? On, Vector2? Pivot, Vector2? Hold, string[] Others);

/// <summary>
/// An SVG file, of which single groups can be lifted out by their ids. A group comes without its own transform, that is as
/// drawn round its own origin, and without texts: the game writes those.
/// </summary>
sealed class Drawing
{
    static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    readonly string _file;
    readonly XElement _root;
    readonly Dictionary<string, XElement> _byId = [];

    public Drawing(string file, byte[] xml)
    {
        _file = file;
        try
        {
            _root = XDocument.Load(new MemoryStream(xml), LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException e)
        {
            throw new ContentException(file, e.LineNumber, e.Message);
        }
        foreach (var element in _root.Descendants())
            if (element.Attribute("id") is { } id && !_byId.TryAdd(id.Value, element))
                throw Error(element, $"The id '{id.Value}' is there twice.");
    }

    public bool Has(string id) => _byId.ContainsKey(id);

    /// <summary>The groups that can be lifted out: those with an id that lie in no other such group.</summary>
    public IEnumerable<string> Groups =>
        from element in _root.Descendants(Svg + "g")
        where element.Attribute("id") != null && element.Ancestors().All(a => a.Name.LocalName != "defs" && (a.Name != Svg + "g" || a.Attribute("id") == null))
        select element.Attribute("id")!.Value;

    public Box ViewBox
    {
        get
        {
            var parts = (_root.Attribute("viewBox")?.Value ?? "").Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
            return parts.Length == 4 ? new(Number(parts[0]), Number(parts[1]), Number(parts[2]), Number(parts[3]))
                : throw Error(_root, "The drawing needs a viewBox.");
            float Number(string text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var n) ? n
                : throw Error(_root, $"'{text}' is no number.");
        }
    }

    /// <summary>
    /// The parts of a group that move by themselves, the lowest first: <c>id="Nell.arm" data-pivot="12 -80" data-on="body"</c> turns round that point and goes
    /// with the body. One with data-alternative takes the place of the part whose name it begins with.
    /// </summary>
    public IEnumerable<DrawingPart> Parts(string id)
    {
        var parts = _byId.Where(e => e.Key.StartsWith(id + ".", StringComparison.Ordinal)).Select(e => (Name: e.Key[(id.Length + 1)..], Element: e.Value)).ToList();
        return parts.Where(static p => !IsOther(p.Element))
            .Select(part => new DrawingPart(part.Name, part.Element.Attribute("data-on")?.Value, Point(part.Element.Attribute("data-pivot")), Point(part.Element.Attribute("data-hold")),
                [.. parts.Where(p => IsOther(p.Element) && p.Name.StartsWith(part.Name, StringComparison.Ordinal)).Select(static p => p.Name)]));

        static bool IsOther(XElement element) => element.Attribute("data-alternative") != null;

        static Vector2? Point(XAttribute? pivot)
        {
            if (pivot == null) return null;
            var numbers = pivot.Value.Split(' ');
            return new(float.Parse(numbers[0], CultureInfo.InvariantCulture), -float.Parse(numbers[1], CultureInfo.InvariantCulture));
        }
    }

    /// <summary>A setting of the drawing as a whole, written as an attribute of its first element.</summary>
    public string? Setting(string name) => _root.Attribute(name)?.Value;

    /// <summary>What is soft all over, such as light or mist, needs fewer pixels and says so: <c>data-scale="0.25"</c> on its group.</summary>
    public float Sharpness(string id) => _byId[id].Attribute("data-scale") is { } scale ? float.Parse(scale.Value, CultureInfo.InvariantCulture) : 1;

    public ContentException Error(string message) => Error(_root, message);

    ContentException Error(XElement at, string message) => new(_file, ((IXmlLineInfo)at).LineNumber, message);

    /// <summary>Draws all, or one group, as far as it lies in the area; RGBA with alpha multiplied in.</summary>
    /// <param name="without">Ids of parts that are left out.</param>
    /// <param name="texts">Whether texts are drawn, too.</param>
    public SKBitmap Draw(string? id, Box area, float scale, IReadOnlyCollection<string> without, bool texts = false)
    {
        using var svg = new SKSvg();
        if (texts) svg.Settings.TypefaceProviders!.Insert(0, new OwnFonts());
        using var picture = svg.FromSvg(Lift(id, area, without, texts).ToString(SaveOptions.DisableFormatting))
            ?? throw Error(id == null ? _root : _byId[id], "This cannot be drawn.");
        var bitmap = new SKBitmap(new SKImageInfo((int)MathF.Ceiling(area.Width * scale - 0.01f), (int)MathF.Ceiling(area.Height * scale - 0.01f),
            SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(scale);
        canvas.DrawPicture(picture);
        return bitmap;
    }

    /// <summary>Whether something of a group shines in the dark: what is filled with a gradient that is called a glow.</summary>
    public bool Shines(string id)
    {
        var used = new HashSet<XElement>();
        CollectUsed(_byId[id], used);
        return used.Any(IsGlow);
    }

    static bool IsGlow(XElement gradient) => gradient.Attribute("id")?.Value.Contains("glow", StringComparison.Ordinal) == true;

    /// <summary>Leaves of all shapes only those that shine.</summary>
    void KeepGlows(XElement drawing)
    {
        string[] shapes = ["path", "circle", "ellipse", "rect", "line", "polyline", "polygon", "image"];
        drawing.Descendants().Where(e => shapes.Contains(e.Name.LocalName) && !(e.Attribute("fill") is { } fill && NameIn(fill) is { } name && IsGlow(_byId[name]))).Remove();
    }

    /// <summary>Into how many pieces a group falls. Each but the first begins with an element that has data-piece.</summary>
    public int CountPieces(string id) => _byId[id].Elements().Count(BeginsPiece) is > 0 and var marks ? marks + 1 : 0;

    static bool BeginsPiece(XElement element) => element.Attribute("data-piece") != null;

    static void KeepPiece(XElement group, int piece)
    {
        var at = 0;
        foreach (var element in group.Elements().ToArray())
        {
            if (BeginsPiece(element)) at++;
            if (at != piece) element.Remove();
        }
    }

    /// <summary>All of a group, wherever it lies round its origin. The area is what the bitmap shows of the drawing.</summary>
    /// <param name="onlyGlows">Only what shines in the dark.</param>
    /// <param name="piece">Only this one of its pieces.</param>
    /// <param name="reach">What is farther away from its origin is left out.</param>
    public SKBitmap DrawWhole(string id, float scale, out Box area, bool onlyGlows = false, int? piece = null, IReadOnlyCollection<string>? without = null, float reach = 2048)
    {
        const float step = 8;
        using var svg = new SKSvg();
        var lifted = Lift(id, new(-reach, -reach, 2 * reach, 2 * reach), without ?? [], false);
        if (onlyGlows) KeepGlows(lifted);
        if (piece is { } kept) KeepPiece(lifted.Elements().Last(), kept);
        var picture = svg.FromSvg(lifted.ToString(SaveOptions.DisableFormatting)) ?? throw Error(_byId[id], "This cannot be drawn.");
        using var small = Paint(new(-reach, -reach, 2 * reach, 2 * reach), 1 / step);
        var used = Pixels.Used(small);
        area = new Box(used.Left * step - reach, used.Top * step - reach, used.Width * step, used.Height * step).Grow(step);
        return Paint(area, scale);

        SKBitmap Paint(Box part, float size)
        {
            var bitmap = new SKBitmap(new SKImageInfo((int)MathF.Ceiling(part.Width * size), (int)MathF.Ceiling(part.Height * size), SKColorType.Rgba8888, SKAlphaType.Premul));
            using var canvas = new SKCanvas(bitmap);
            canvas.Clear(SKColors.Transparent);
            canvas.Scale(size);
            canvas.Translate(-reach - part.X, -reach - part.Y);
            canvas.DrawPicture(picture);
            return bitmap;
        }
    }

    /// <summary>A drawing of its own: the group, or all of it, with only the definitions that it uses.</summary>
    XElement Lift(string? id, Box area, IReadOnlyCollection<string> without, bool texts)
    {
        List<XElement> shown = id != null ? [_byId[id]] : [.. _root.Elements().Where(e => e.Name.LocalName != "defs" && Shows(e, without, texts))];
        var used = new HashSet<XElement>(shown);
        foreach (var part in shown) CollectUsed(part, used);
        var definitions = used.Except(shown).Where(e => !e.Ancestors().Any(used.Contains));
        FormattableString view = $"{area.X} {area.Y} {area.Width} {area.Height}";
        var lifted = new XElement(Svg + "svg",
            _root.Attributes().Where(a => a.IsNamespaceDeclaration),
            new XAttribute("viewBox", FormattableString.Invariant(view)),
            new XAttribute("width", area.Width), new XAttribute("height", area.Height),
            new XElement(Svg + "defs", definitions.Select(e => Copy(e, [], texts))));
        foreach (var part in shown) lifted.Add(Copy(part, without, texts));
        if (id != null) lifted.Elements().Last().SetAttributeValue("transform", null);
        return lifted;
    }

    static bool Shows(XElement element, IReadOnlyCollection<string> without, bool texts) =>
        (texts || element.Name.LocalName != "text") && !(element.Attribute("id") is { } id && without.Contains(id.Value));

    static XElement Copy(XElement element, IReadOnlyCollection<string> without, bool texts) =>
        new(element.Name, element.Attributes(), element.Nodes().Where(n => n is XText || n is XElement e && Shows(e, without, texts))
            .Select(n => n is XElement e ? Copy(e, without, texts) : n));

    void CollectUsed(XElement part, HashSet<XElement> used)
    {
        foreach (var attribute in part.DescendantsAndSelf().Attributes())
        {
            if (NameIn(attribute) is not { } name) continue;
            if (!_byId.TryGetValue(name, out var definition)) throw Error(part, $"It uses '{name}', which the drawing lacks.");
            if (used.Add(definition)) CollectUsed(definition, used);
        }
    }

    /// <summary>The id in <c>href="#id"</c>, <c>fill="url(#id)"</c> and the like.</summary>
    static string? NameIn(XAttribute attribute)
    {
        var value = attribute.Value;
        if (attribute.Name.LocalName == "href") return value.StartsWith('#') ? value[1..] : null;
        var start = value.IndexOf("url(#", StringComparison.Ordinal) + 5;
        return start >= 5 && value.IndexOf(')', start) is var end and > 0 ? value[start..end] : null;
    }
}
