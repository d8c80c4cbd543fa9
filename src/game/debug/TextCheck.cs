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
        var (language, fits, size) = (config.CurLangCode, box.BestFit, box.Size);
        // A text that may shrink has to fit when it is as small as it gets.
        if (fits) (box.BestFit, box.Size) = (false, box.MinSize);
        try
        {
            foreach (var code in LangConfig.ActiveLang)
            {
                Read(code);
                foreach (var key in config.LangKeys!.Keys.Where(key => key.StartsWith(findKey, StringComparison.Ordinal)))
                {
                    box.Content = FormateString(config.GetDefaultLangByKey(key));
                    if (box.Preferred(box.Object.Rect!.Width).Y > box.Object.Rect.Height) found.Add($"{code} {key} {box.Content}");
                }
            }
        }
        finally
        {
            (box.BestFit, box.Size) = (fits, size);
            Read(language);
        }
        return found;

        void Read(string code)
        {
            config.SetAndSaveLangCode(code, false);
            config.LoadAllLangJson();
        }
    }

    static string FormateString(string text) => text.TrimStart().Replace("<P0>", _nameMax).Replace("<C4>", _nameMax).Replace("<C9>", _nameMax);
}
