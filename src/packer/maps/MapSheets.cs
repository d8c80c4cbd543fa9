using SkiaSharp;

namespace Packer;

/// <summary>
/// Everything drawn on the sheets of a map: the group Sofa_1 of maps/House/living-room.svg becomes "House/Sofa_1". Each is drawn
/// round the point of the floor where it stands, which becomes the picture's origin; how far it reaches is found out.
/// </summary>
sealed class MapSheets : Kind
{
    /// <summary>Pixels for one design pixel: as many as the nearest view shows on a screen of the design's size.</summary>
    const float Scale = 1.5f;

    /// <summary>Trees of all kinds stand among each other: on one large page they are drawn in one go.</summary>
    const int LargestPage = 4096;

    public override string Folder => "maps";
    public override string Extension => ".svg";

    /// <summary>They are drawn and laid out as all pictures are.</summary>
    public override string Code => base.Code + CodeStamp.Of(typeof(Pictures));

    public override void Make(Job job)
    {
        var sheet = job.Files[0];
        var drawing = new Drawing(sheet.FullPath, sheet.Bytes);
        var at = new Node { File = sheet.FullPath, Line = 1 };
        var map = sheet.Name[..sheet.Name.LastIndexOf('/')];
        var drawn = drawing.Groups.AsParallel().AsOrdered().Select(id => Draw(drawing, id, $"{map}/{id}", at)).ToLookup(p => IsLook(drawing, p.Request.Id!));
        // A look is on the graphics card only while it is worn, so it shares its texture with no other.
        foreach (var look in drawn[true]) Pages.WriteAlone(job, look with { Outline = Silhouette.Of(look) });
        Pages.Write(job, sheet.Name, [.. drawn[false].Select(static drawing => drawing with { Outline = Silhouette.Of(drawing) })], LargestPage);
        var icons = drawn[true].Where(static look => !look.Request.Id!.EndsWith("_-1")).AsParallel().AsOrdered().Select(look => Icon(drawing, look));
        Pages.Write(job, sheet.Name + ".icons", icons.ToList());
        var lights = drawn[true].Select(static look => look.Request.Id!).Where(drawing.Shines).AsParallel().AsOrdered().Select(id => Draw(drawing, id, $"{map}/{id}.light", at, onlyGlows: true));
        Pages.Write(job, sheet.Name + ".lights", lights.ToList());
        var fronts = drawn[true].Select(static look => look.Request.Id + ".front").Where(drawing.Has).Select(id => Draw(drawing, id, $"{map}/{id}", at));
        Pages.Write(job, sheet.Name + ".fronts", fronts.ToList());
        // Each is needed only once, when it is put together.
        foreach (var id in drawn[true].Select(static look => look.Request.Id!))
            Pages.Write(job, $"{sheet.Name}.{id}.pieces", Enumerable.Range(0, drawing.CountPieces(id)).Select(piece => Draw(drawing, id, $"{map}/{id}.piece{piece}", at, piece: piece)).ToList());
    }

    /// <summary>The same thing, small: for lists of tasks and for the choice among its looks. What makes no good picture has one among the definitions: LivingWall_1.icon.</summary>
    static DrawnPicture Icon(Drawing drawing, DrawnPicture look)
    {
        const float width = 170, height = 140, density = 2, shown = 0.4f;
        var design = new Vector2(look.Used.Width, look.Used.Height) / look.Request.Scale;
        var own = look.Request.Id + ".icon";
        var bitmap = drawing.Has(own) ? drawing.DrawWhole(own, density, out _) : drawing.DrawWhole(look.Request.Id!, MathF.Min(width / design.X, height / design.Y) * density, out _);
        var used = Pixels.Used(bitmap);
        // Twice as large, as rewards show it, it stands beside coins and boosters.
        var size = new Vector2(used.Width, used.Height) / density * shown;
        var request = look.Request with { Path = "Assets/Art/AbResources/VuzUI/SkinIcons/" + look.Request.Id, Box = new(0, 0, size.X, size.Y), Scale = density / shown, Pivot = new(0.5f) };
        return new(request, bitmap, used, Vector2.Zero, size);
    }

    /// <summary>Looks end in their number, and the first of a thing is always how it was before: Sofa_-1.</summary>
    static bool IsLook(Drawing drawing, string id) => drawing.Has(id[..(id.LastIndexOf('_') + 1)] + "-1");

    /// <param name="onlyGlows">What lamps and fires add to it in the dark, which is soft.</param>
    static DrawnPicture Draw(Drawing drawing, string id, string path, Node at, bool onlyGlows = false, int? piece = null)
    {
        var scale = onlyGlows ? Scale / 3 : Scale * drawing.Sharpness(id);
        var bitmap = drawing.DrawWhole(id, scale, out var area, onlyGlows, piece);
        var used = Pixels.Used(bitmap);
        // One clear pixel stays on each side, so that a soft edge ends softly.
        used.Inflate(1, 1);
        used = SKRectI.Intersect(used, new(0, 0, bitmap.Width, bitmap.Height));
        (used.Left, used.Top) = (used.Left & ~3, used.Top & ~3);
        var size = new Vector2(used.Width, used.Height) / scale;
        var min = new Vector2(used.Left / scale, area.Height - used.Top / scale - size.Y);
        var request = new PictureRequest
        {
            Path = path, At = at, Id = id, Box = area, Scale = scale,
            Pivot = new(-area.X / area.Width, 1 + area.Y / area.Height),
        };
        return new(request, bitmap, used, min, min + size);
    }
}
