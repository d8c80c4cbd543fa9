using WqKit;

namespace Brisklume;

/// <summary>
/// Shows the text of a key in the current language, and follows when the language changes. Long translations get smaller
/// letters, down to a size that was measured over all languages.
/// </summary>
public partial class UITextLanguage : Component
{
    public const string CHANGE_UI_LANG_CONTENT_EVENT = "UITextLanguage_CHANGE_UI_LANG_CONTENT_EVENT";

    /// <summary>For the makers: every text shows its longest translation.</summary>
    public static bool useLongestText;

    static UITextLanguage() => Runner.Resetting += static () => useLongestText = false;

    /// <summary>Left empty, the text that the object shows at first is the key.</summary>
    public string langKey = "";

    /// <summary>Beginnings of the keys that this text may show; it then waits to be told which.</summary>
    public string[] checkStartKeys = [];

    /// <summary>The smallest letters that any language needs; -1 for no fitting.</summary>
    public int minFontSize = -1;

    /// <summary>What was measured over all languages.</summary>
    public string longestContent = "";
    public float maxArea, maxHeight;

    [Authored] string _arg = "", _langKeyTail = "";
    [Authored] int _defaultFontSize = -1;

    Text? _text;
    bool _waitsForLaunch;

    public Text text
    {
        get => (_text ??= Object.Get<Text>())!;
        set => _text = value;
    }

    /// <summary>Behind the key, as the name of a type or a language.</summary>
    public string langKeyTail
    {
        get => _langKeyTail;
        set
        {
            _langKeyTail = value;
            Refresh();
        }
    }

    /// <summary>The one argument of the text; empty for none.</summary>
    public string arg
    {
        get => _arg;
        set
        {
            _arg = value;
            Refresh();
        }
    }

    /// <summary>What is shown. Arabic is joined and turned round when it is drawn.</summary>
    public string textStr
    {
        get => text.Content;
        set => text.Content = value;
    }

    protected override void OnStart()
    {
        if (langKey == "") langKey = textStr;
        if (checkStartKeys.Length == 0) Refresh();
        EventManager.RegisterEvent(CHANGE_UI_LANG_CONTENT_EVENT, RefreshAfterLangChange);
    }

    protected override void OnDestroy()
    {
        EventManager.UnregisterEvent(CHANGE_UI_LANG_CONTENT_EVENT, RefreshAfterLangChange);
        if (_waitsForLaunch && GameManager.Instance is { } game) game.LaunchComplete -= OnLangConfigLoaded;
    }

    void RefreshAfterLangChange() => Refresh();

    protected void Show(string key)
    {
        langKey = key;
        Refresh();
    }

    public virtual void Refresh()
    {
        textStr = GetLangByKey(langKey + _langKeyTail, _arg);
        CheckUseMinSize();
    }

    public string GetLangByKey(string key, string argument)
    {
        if (useLongestText && minFontSize != -1) return longestContent;
        if (LangConfig.Current.IsLoaded || GameManager.Instance!.isLaunched || LangConfig.GetFirstText(key) != null)
            return argument == "" ? LangConfig.Current.GetLangByKey(key) : LangConfig.Current.GetLangByKey(key, argument);
        // Nobody should read the key: the text stays hidden until the launch is over.
        text.Enabled = false;
        if (!_waitsForLaunch) GameManager.Instance!.LaunchComplete += OnLangConfigLoaded;
        _waitsForLaunch = true;
        return key;
    }

    void OnLangConfigLoaded()
    {
        _waitsForLaunch = false;
        GameManager.Instance!.LaunchComplete -= OnLangConfigLoaded;
        if (text == null) return;
        text.Enabled = true;
        Refresh();
    }

    /// <summary>Tries the designed size, one halfway, and then the smallest.</summary>
    public void CheckUseMinSize()
    {
        if (minFontSize <= 0 || text.Object.Rect is not { } rect) return;
        if (_defaultFontSize > 0) text.Size = _defaultFontSize;
        if (minFontSize >= text.Size || Fits()) return;
        text.Size = (int)((_defaultFontSize - minFontSize) * 0.5f + minFontSize + 1);
        if (!Fits()) text.Size = minFontSize;

        bool Fits() => text.Preferred(rect.Width).Y <= rect.Height;
    }
}
