namespace Brisklume;

/// <summary>Finds the texts of a family that are too tall for the box that shows them, in any language.</summary>
public static class TextCheck
{
    /// <summary>Stands for the longest name that somebody may have.</summary>
    const string _nameMax = "脚脚脚脚脚脚脚脚脚";

    /// <param name="box">Shows them in the game. What it says now is lost.</param>
    /// <param name="findKey">With this their keys begin.</param>
    public static List<string> CheckText(Text box, string findKey)
    {
        var (config, found) = (LangConfig.Current, new List<string>());
        var language = config.CurLangCode;
        try
        {
            foreach (var code in LangConfig.ActiveLang)
            {
                Read(code);
                foreach (var key in config.LangKeys!.Keys.Where(key => key.StartsWith(findKey, StringComparison.Ordinal)))
                {
                    box.Content = FormateString(config.GetDefaultLangByKey(key));
                    if (!Fits(box)) found.Add($"{code} {key} {box.Content}");
                }
            }
        }
        finally { Read(language); }
        return found;

        void Read(string code)
        {
            config.SetAndSaveLangCode(code, false);
            config.LoadAllLangJson();
        }
    }

    /// <summary>Whether a text has enough room, if need be with the smallest letters that it may have. A single line may be taller than its place.</summary>
    public static bool Fits(Text text)
    {
        var (place, size) = (text.Object.Rect!.Size, text.Size);
        if (text.BestFit) text.Size = MathF.Min(text.MinSize, size);
        var (needed, line) = (text.Preferred(place.X), text.Preferred().Y);
        text.Size = size;
        return needed.X <= place.X + 1 && needed.Y <= MathF.Max(place.Y, line) + 1;
    }

    static string FormateString(string text) => text.TrimStart().Replace("<P0>", _nameMax).Replace("<C4>", _nameMax).Replace("<C9>", _nameMax);
}
