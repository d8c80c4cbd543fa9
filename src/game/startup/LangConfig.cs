using System.Globalization;
using WqKit;

namespace Brisklume;

public static class LangConfEnums
{
    public static readonly string[] fileNames = [nameof(LangConfEnumsFileEnum.langConf)];
}

public enum LangConfEnumsFileEnum { langConf }

/// <summary>The current language and its texts, by key.</summary>
public sealed partial class LangConfig
{
    public const string LANG_CN = "cn", LangCodeKey = "curLangCode", DefaultLangCode = "en";

    /// <summary>All languages of the game, in the order in which the player chooses among them.</summary>
    public static readonly string[] ActiveLang = ["en", "fr", "es", "ja", "ko", "pt", "ru", "de", "it", "zh", "ar", "tr", "cn"];

    static readonly Dictionary<string, string> _langDict = new()
    {
        ["English"] = "en", ["French"] = "fr", ["Spanish"] = "es", ["Japanese"] = "ja", ["Korean"] = "ko", ["Portuguese"] = "pt",
        ["Russian"] = "ru", ["German"] = "de", ["Italian"] = "it", ["ChineseTraditional"] = "zh", ["Chinese"] = "zh",
        ["ChineseSimplified"] = "cn", ["Arabic"] = "ar", ["Turkish"] = "tr",
    };

    /// <summary>Languages with artwork and a title of their own.</summary>
    static readonly HashSet<string> _specialLocalizationActiveLang = ["en", "ja", "ko", "ar", "tr", "cn"];

    static LangConfig? _current;

    /// <summary>Chooses the language when it is first asked for.</summary>
    public static LangConfig Current => _current ??= new();

    string _curLangCode = "";
    IDictionary<string, WqJSONObject?>? _langKeys;
    IList<WqJSONObject?>? _langJsonData;
    bool _isLoaded;

    static LangConfig() => Runner.Resetting += static () => _current = null;

    LangConfig()
    {
        var stored = PlayerPrefsUtils<LangConfig>.Get(LangCodeKey, "");
        if (ActiveLang.Contains(stored)) SetAndSaveLangCode(stored, false);
        else SetAndSaveLangCode(SystemLangCode, true);
    }

    /// <summary>The system's language, if the game has it.</summary>
    public static string SystemLangCode => _langDict.GetValueOrDefault(Device.Language, DefaultLangCode);

    public bool IsLoaded => _isLoaded;
    public IDictionary<string, WqJSONObject?>? LangKeys => _langKeys;

    /// <summary>Writing another code stores the choice and reads that language's texts.</summary>
    public string CurLangCode
    {
        get => _curLangCode;
        set
        {
            if (value == _curLangCode || !ActiveLang.Contains(value)) return;
            SetAndSaveLangCode(value, true);
            LoadAllLangJson();
        }
    }

    public void SetAndSaveLangCode(string code, bool save)
    {
        _curLangCode = Text.Language = code;
        if (save) PlayerPrefsUtils<LangConfig>.Set(LangCodeKey, code);
    }

    public void Init() => LoadAllLangJson();

    /// <summary>Reads the texts again, for scenes that the makers start by themselves.</summary>
    public void InitEditorData() => LoadAllLangJson();

    public void LoadAllLangJson()
    {
        _isLoaded = false;
        _langKeys ??= LoadLangJson("langConfKeys")?.dict;
        if (_langKeys == null) return;
        _langJsonData = LoadLangJson("langConf_" + _curLangCode)?.list;
        // English is better than keys.
        if (_langJsonData == null && _curLangCode != DefaultLangCode) _langJsonData = LoadLangJson("langConf_" + DefaultLangCode)?.list;
        _isLoaded = _langJsonData != null;
    }

    /// <summary>The value of a language entry's only member.</summary>
    public WqJSONObject? LoadLangJson(string name) => ConfigTable.Read(name, "LangConfig::LoadLangJson");

    public bool IsArabic() => _curLangCode == "ar";
    public bool IsSimplifiedChinese() => _curLangCode == LANG_CN;

    /// <summary>The language whose artwork is shown.</summary>
    public string CurrSpecialLocalizationActiveLang =>
        _specialLocalizationActiveLang.Contains(_curLangCode) ? _curLangCode : DefaultLangCode;

    public bool HasLangByKey(string key) => _langKeys != null && _langKeys.TryGetValue(key, out var index) && index is { isNull: false };

    /// <summary>The text of a key with its arguments filled in, numbers as the language writes them; the key itself when there is no such text.</summary>
    public string GetDefaultLangByKey(string key, params object?[] args)
    {
        string? text = null;
        try
        {
            text = Find(key);
            return text == null ? key : args.Length == 0 ? text : string.Format(CultureInfo.InvariantCulture, text, Array.ConvertAll(args, static arg => arg is int number ? new StringUtil.Count(number) : arg));
        }
        catch (Exception e) when (ConfigTable.IsOfWrongKind(e))
        {
            // A slip of a translator must not keep a box from opening.
            Log.Error($"The text '{key}' in '{_curLangCode}' does not fit its {args.Length} arguments", e);
            return text ?? key;
        }
    }

    string? Find(string key) =>
        _isLoaded && HasLangByKey(key) && _langJsonData!.ElementAtOrDefault(_langKeys![key]!.i) is { isNull: false } text ? text.s : GetFirstText(key);

    /// <summary>Some texts must be readable although the packs aren't: those of the template "Start/FirstTexts".</summary>
    public static string? GetFirstText(string key) => Assets.Find<SceneObject>("Start/FirstTexts")?.Components
        .OfType<UITextLocalLanguageInfo>().FirstOrDefault(info => info.key == key)?.GetLocalContent();

    /// <summary>The same, with the names that the player gave characters.</summary>
    public string GetLangByKey(string key, params object?[] args) => GameConfig.FormateString(GetDefaultLangByKey(key, args));

    public string GetLangByKey(string key, UserModel? user, params object?[] args) => GameConfig.FormateString(GetDefaultLangByKey(key, args), user);

    /// <summary>A name for a visitor whom the game makes up.</summary>
    public string GetRandomUserName() => GetLangByKey(RandomUserNameKey);
    public static string RandomUserNameKey => "visit.generate.name." + Rng.Range(0, CommonConfig.VisitingGeneratedRandomNameCount);

    /// <summary>The game's title.</summary>
    public string AppNameLocalization() => CurrSpecialLocalizationActiveLang switch
    {
        "ja" => "ブリスクルーム",
        "ko" => "브리스클룸",
        "ar" => "بريسكلوم",
        "cn" => "布里斯克鲁姆",
        _ => "Brisklume",
    };
}
