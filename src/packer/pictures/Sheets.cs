/*
 * Turns a list of names into picture requests on one sheet drawing, then draws them in parallel
 * and has them laid out on pages under the list's name. Box and scale from the top of the list
 * reach each entry through a common request, which the entry's own options override. Ids are
 * checked against the drawing while the requests are built, so a wrong one is reported at its node
 * before anything is drawn.
 */
namespace Packer;

/// <summary>Pictures taken out of a whole sheet, by a short list: art/Pieces.yaml names what becomes "Pieces/...".</summary>
sealed class Sheets : Kind
{
    public override string Folder => "art";

    public override string Code => field ??= base.Code + Pages.Stamp;

    public override void Make(Job job)
    {
        var list = job.Files[0];
        var root = list.Yaml;
        root.Allow("sheet", "folder", "scale", "box", "pictures");
        var sheet = root["sheet"] ?? throw root.Error("'sheet' must name the drawing, as in 'sheet: sheets/pieces.svg'.");
        var source = job.Read("art/" + sheet.String());
        if (!File.Exists(source.FullPath)) throw sheet.Error($"There is no drawing {source.FullPath}.");
        var drawing = new Drawing(source.FullPath, source.Bytes);
        var common = new PictureRequest
        {
            Path = "", At = root,
            Box = root.Get("box", n => Box.From(n.Vector4()), new(0, 0, 100, 100)),
            Scale = root.Get("scale", n => n.Float(), 2),
        };

        var folder = root.Get("folder", n => n.String(), list.Name);
        var wanted = (root["pictures"]?.Items ?? throw root.Error("'pictures' must list what is taken.")).SelectMany(n => Read(n, folder, common, drawing)).ToList();
        Pages.Write(job, list.Name, wanted.AsParallel().AsOrdered().Select(s => s.Draw(drawing)));
    }

    static PictureRequest[] Read(Node node, string folder, PictureRequest common, Drawing drawing)
    {
        // A bare name is path and id at once: in the folder "Pieces", "king" takes the group
        // "king" and becomes "Pieces/king".
        if (!node.IsMap) return [Check(common with { Path = $"{folder}/{node.String()}", Id = node.Text, At = node }, drawing)];
        if (node.Members.Count != 1) throw node.Error("Write 'name: { ... }' or only the name.");
        var (name, key, options) = node.Members[0];
        options.Allow("id", "box", "scale", "pivot", "border", "cut", "without", "parts");
        // Without an "id" the entry's name is looked up; an id of null takes the whole drawing.
        var whole = Check(common with
        {
            Path = $"{folder}/{name}", At = key,
            Id = options.Get("id", n => n.IsNull ? null : n.String(), name),
            Box = options.Get("box", n => Box.From(n.Vector4()), common.Box),
            Scale = options.Get("scale", n => n.Float(), common.Scale),
            Pivot = options.Get("pivot", n => n.Vector2(), common.Pivot),
            Border = options.Get("border", n => n.IsList ? n.Vector4() : new(n.Float()), common.Border),
            Cut = options.Get("cut", n => n.Bool(), false),
            Without = options.Get("without", Names, []),
        }, drawing);
        var parts = options.Get("parts", Names, []);
        // "all" means each part of the group along with its other looks. "body" is left out, as
        // that path goes to the remainder below.
        if (parts is ["all"]) parts = [.. drawing.Parts(whole.Id!).SelectMany(static p => p.Others.Prepend(p.Name)).Where(static p => p != "body")];
        if (parts.Length == 0) return [whole];

        // Each part by itself, and what is left of the picture without them.
        var ids = Array.ConvertAll(parts, part => $"{whole.Id}.{part}");
        // With the id "king" and the part "arm" this gives ".body", drawn without "king.arm", and
        // ".arm", but no picture of the whole. All keep the whole's box and pivot, so that they
        // fit when laid over each other.
        var body = Check(whole with { Path = whole.Path + ".body", Without = [.. whole.Without, .. ids] }, drawing);
        return [body, .. parts.Zip(ids, (part, id) => Check(whole with { Path = $"{whole.Path}.{part}", Id = id }, drawing))];
    }

    static string[] Names(Node node) => node.IsList ? [.. node.Items.Select(i => i.String())] : [node.String()];

    /// <summary>
    /// Hands the request back, so that it can wrap the place where one is built.
    /// </summary>
    static PictureRequest Check(PictureRequest request, Drawing drawing)
    {
        foreach (var id in request.Without.Append(request.Id))
            if (id != null && !drawing.Has(id)) throw request.At.Error($"The sheet has no '{id}'.");
        return request;
    }
}
