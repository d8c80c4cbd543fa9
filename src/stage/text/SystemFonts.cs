using SkiaSharp;

namespace Stage;

/// <summary>
/// Looks for a heavy font of the system that has a sign. On Linux the files are searched by name, since the graphics library
/// comes without fontconfig there, so that it runs everywhere.
/// </summary>
static class SystemFonts
{
    /// <summary>Families by writing, the best first: of Windows and macOS.</summary>
    static readonly Dictionary<string, string[]> Families = new()
    {
        ["zh-Hans"] = ["Microsoft YaHei", "PingFang SC"],
        ["zh-Hant"] = ["Microsoft JhengHei", "PingFang TC"],
        ["ja"] = ["Yu Gothic", "Meiryo", "Hiragino Sans"],
        ["ko"] = ["Malgun Gothic", "Apple SD Gothic Neo"],
        ["ar"] = ["Segoe UI", "Geeza Pro"],
    };

    /// <summary>How names of files begin, the best first, and how the family is called if the file holds several.</summary>
    static readonly Dictionary<string, (string[] Files, string Family)> Files = new()
    {
        ["zh-Hans"] = (["NotoSansCJK", "NotoSansSC", "SourceHanSans", "wqy-", "DroidSansFallback"], " SC"),
        ["zh-Hant"] = (["NotoSansCJK", "NotoSansTC", "SourceHanSans", "wqy-", "DroidSansFallback"], " TC"),
        ["ja"] = (["NotoSansCJK", "NotoSansJP", "SourceHanSans", "ipag", "DroidSansFallback"], " JP"),
        ["ko"] = (["NotoSansCJK", "NotoSansKR", "SourceHanSans", "Nanum", "DroidSansFallback"], " KR"),
        ["ar"] = (["NotoSansArabic", "NotoKufiArabic", "NotoNaskhArabic", "DejaVuSans"], ""),
    };

    /// <summary>Cuts, the best first. Others, such as narrow ones, come last.</summary>
    static readonly string[] Cuts = ["ExtraBold", "Bold", "Black", "SemiBold", "Medium", "Regular"];

    static List<string>? _paths;
    static readonly Dictionary<(string Path, int Index), SKTypeface?> Opened = [];

    public static FontFace? Find(int sign, string writing)
    {
        try
        {
            foreach (var typeface in OperatingSystem.IsLinux() ? InFiles(writing) : InManager(sign, writing))
                if (FontFace.From(typeface) is var face && face.Has(sign)) return face;
        }
        catch (Exception e)
        {
            Log.Error($"Looking for a font for {writing}", e);
        }
        return null;
    }

    static IEnumerable<SKTypeface> InManager(int sign, string writing)
    {
        var heavy = new SKFontStyle(SKFontStyleWeight.Bold, SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        foreach (var family in Families.GetValueOrDefault(writing, []))
            if (SKFontManager.Default.MatchFamily(family, heavy) is { } typeface) yield return typeface;
        if (SKFontManager.Default.MatchCharacter(null, heavy, [writing], sign) is { } any) yield return any;
    }

    static IEnumerable<SKTypeface> InFiles(string writing)
    {
        _paths ??= ListFiles();
        var (names, family) = Files.TryGetValue(writing, out var known) ? known : (["NotoSans" + writing, "DejaVuSans", "NotoSansSymbols"], "");
        foreach (var name in names)
            if (_paths.Where(p => Path.GetFileName(p).StartsWith(name, StringComparison.OrdinalIgnoreCase)).MinBy(Rank) is { } path
                && Open(path, family) is { } typeface) yield return typeface;
    }

    static int Rank(string path)
    {
        var cut = Path.GetFileNameWithoutExtension(path);
        var rank = Array.IndexOf(Cuts, cut[(cut.LastIndexOf('-') + 1)..]);
        return rank < 0 ? Cuts.Length : rank;
    }

    /// <summary>A file may hold one font for each of several languages.</summary>
    static SKTypeface? Open(string path, string family)
    {
        for (var i = 0; i < 5 && Open(path, i) is { } typeface; i++)
            if (typeface.FamilyName.EndsWith(family, StringComparison.Ordinal)) return typeface;
        return Open(path, 0);
    }

    /// <summary>Each is opened once: that takes so long that one would see it.</summary>
    static SKTypeface? Open(string path, int index)
    {
        if (!Opened.TryGetValue((path, index), out var typeface)) Opened.Add((path, index), typeface = SKTypeface.FromFile(path, index));
        return typeface;
    }

    static List<string> ListFiles()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        var shared = Environment.GetEnvironmentVariable("XDG_DATA_DIRS") is { Length: > 0 } dirs ? dirs : "/usr/local/share:/usr/share";
        return shared.Split(':').Append(home + "/.local/share").Select(d => d + "/fonts").Append(home + "/.fonts")
            .Where(Directory.Exists)
            .SelectMany(d => Directory.EnumerateFiles(d, "*.?t?", new EnumerationOptions { RecurseSubdirectories = true }))
            .ToList();
    }
}
