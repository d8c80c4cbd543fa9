using System.Globalization;

namespace Packer;

/// <summary>
/// Single pictures: art/Icons/Gold.svg becomes "Icons/Gold". Those of one folder share their pages. What else is to say stands
/// in the first element: <c>data-scale="2" data-pivot="0.5 0" data-border="20 20 20 20" data-cut="true"</c>.
/// </summary>
sealed class Pictures : Kind
{
    public override string Folder => "art";
    public override string Extension => ".svg";
    public override string Code => field ??= base.Code + Pages.Stamp;

    /// <summary>Sheets are there for the lists that take pictures out of them.</summary>
    public override string? Group(string file) => file.StartsWith("art/sheets/") ? null : file[..file.LastIndexOf('/')];

    public override void Make(Job job)
    {
        var drawn = job.Files.AsParallel().AsOrdered().Select(Draw).ToList();
        var folder = job.Files[0].Name;
        Pages.Write(job, folder[..(folder.LastIndexOf('/') + 1)], drawn);
    }

    static DrawnPicture Draw(Source source)
    {
        var drawing = new Drawing(source.FullPath, source.Bytes);
        var (pivot, border) = (Numbers("data-pivot", 2, 0.5f), Numbers("data-border", 4, 0));
        return new PictureRequest
        {
            Path = source.Name,
            At = new() { File = source.FullPath, Line = 1 },
            Box = drawing.ViewBox,
            Scale = Numbers("data-scale", 1, 2)[0],
            Pivot = new(pivot),
            Border = new(border),
            Cut = drawing.Setting("data-cut") == "true",
        }.Draw(drawing);

        float[] Numbers(string name, int count, float otherwise)
        {
            if (drawing.Setting(name) is not { } text) return [.. Enumerable.Repeat(otherwise, count)];
            var numbers = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries)
                .Select(t => float.TryParse(t, NumberStyles.Float, CultureInfo.InvariantCulture, out var n) ? n : float.NaN).ToArray();
            return numbers.Length == count && !numbers.Any(float.IsNaN) ? numbers : throw drawing.Error($"{name} needs {count} numbers.");
        }
    }
}
