using WqKit;

namespace Brisklume;

// For the makers: finds out which size of letters lets the text fit in every language. The game only reads what came out.
public partial class UITextLanguage
{
    /// <summary>Names that players give are at most so long, in the widest letters.</summary>
    const char WidestLetter = '\u811a';
    const int LongName = 15, ShortName = 7;

    public virtual bool KeyMatchCheck(string key) => key != "" && checkStartKeys.Any(key.StartsWith);

    /// <summary>Sets the sizes and the longest text. The language is left at the last one.</summary>
    public virtual void AutoCalculateMinFontSize(LangConfig languages)
    {
        (maxArea, maxHeight, longestContent) = (0, 0, "");
        if (langKey == "") langKey = textStr;
        CheckHasAnyKeyMatch(languages);
        _defaultFontSize = (int)text.Size;
        minFontSize = -1;
        if (text.BestFit) return;
        if (Get<UITextAutoUpdateArabic>() != null)
            WqDebug.LogError($"UITextAutoUpdateArabic UITextLanguage 不能同时存在！！！{langKey} {GetFullPath(Object)}");
        if (SizeFollowsText) return;

        foreach (var key in KeysIn(languages))
        {
            textStr = FormateString(languages.GetDefaultLangByKey(key));
            CheckRectSize(textStr, Object.Rect!.Height);
        }
        minFontSize = (int)text.Size;
        text.Size = _defaultFontSize;
        textStr = longestContent;
    }

    /// <summary>Its rectangle grows with it, so there is nothing to fit.</summary>
    bool SizeFollowsText => Get<FitText>() != null || Object.Parent?.Get<Layout>() is { Stretch: true };

    /// <summary>Every key that may be shown, in one language after the other.</summary>
    IEnumerable<string> KeysIn(LangConfig languages)
    {
        foreach (var code in LangConfig.ActiveLang)
        {
            languages.SetAndSaveLangCode(code, false);
            languages.LoadAllLangJson();
            if (checkStartKeys.Length == 0) yield return langKey;
            else
                foreach (var key in languages.LangKeys?.Keys ?? [])
                    if (KeyMatchCheck(key)) yield return key;
        }
    }

    /// <summary>Whether the key has a text in any language; tells when it has none.</summary>
    public virtual bool CheckHasAnyKeyMatch(LangConfig languages)
    {
        foreach (var key in KeysIn(languages))
            if (languages.GetDefaultLangByKey(key) != langKey) return true;
        WqDebug.LogError($"没有找到任何匹配的多语言字段：key == {langKey} {GetFullPath(Object)}");
        return false;
    }

    /// <summary>Makes the letters smaller until this text fits into the height, and keeps count of the largest.</summary>
    public void CheckRectSize(string content, float height)
    {
        if (height <= 0) return;
        while (true)
        {
            var needed = text.Preferred(Object.Rect!.Width);
            maxHeight = MathF.Max(maxHeight, needed.Y);
            if (needed.X * needed.Y > maxArea) (maxArea, longestContent) = (needed.X * needed.Y, content);
            if (needed.Y <= height || text.Size <= 0) return;
            text.Size--;
        }
    }

    /// <summary>The text with the longest names that players could have given.</summary>
    public virtual string FormateString(string text) => string.IsNullOrEmpty(text)
        ? text
        : text.TrimStart().Replace("<P0>", new(WidestLetter, LongName)).Replace("<C9>", new(WidestLetter, LongName)).Replace("<C4>", new(WidestLetter, ShortName));

    /// <summary>The names from the root down to the object.</summary>
    public static string GetFullPath(SceneObject? o) => o == null ? "" : o.Parent == null ? o.Name : GetFullPath(o.Parent) + "/" + o.Name;
}
