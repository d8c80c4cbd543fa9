namespace Brisklume;

/// <summary>A text in one language, written in the scene itself.</summary>
[Authored]
public sealed class LocalLanguageInfo
{
    public string code = "", content = "";
}

/// <summary>One text in several languages, for what shows before the packs are read.</summary>
public sealed class UITextLocalLanguageInfo : Component
{
    public string key = "";
    public LocalLanguageInfo[] infos = [];

    public string GetLocalContent() => Array.Find(infos, static i => i.code == LangConfig.Current.CurLangCode)?.content ?? "";
}

/// <summary>Shows the texts that stand beside it on its object.</summary>
public sealed class UITextLocalLanguage : Component
{
    UITextLocalLanguageInfo[]? _infos;
    Text? _text;
    TextAlign _align;

    public void Refresh(string key)
    {
        _infos ??= [.. Object.Components.OfType<UITextLocalLanguageInfo>()];
        if (_text == null)
        {
            _text = Get<Text>();
            if (_text == null) return;
            _align = _text.Align;
        }
        _text.Content = Array.Find(_infos, i => i.key == key)?.GetLocalContent() ?? "";
        _text.Align = _align == TextAlign.Left && LangConfig.Current.IsArabic() ? TextAlign.Right : _align;
    }
}
