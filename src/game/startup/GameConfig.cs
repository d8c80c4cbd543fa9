using System.Collections;
using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>
/// Owns the configuration packs. At the start it chooses the pack in use and lets every configuration class read its
/// tables; afterwards anybody can ask for a table by name.
/// </summary>
public sealed partial class GameConfig : Singleton<GameConfig>
{
    /// <summary>A new label brings a fresh folder where packs are copied.</summary>
    const string BUILD_TAG = "[r1]release_a (10:00)";

    /// <summary>After so many passes a pack that is still missing won't come.</summary>
    const int MaxCopyPasses = 3;

    /// <summary>Tutorials run on levels that were already passed, too.</summary>
    public bool debugTutor;

    /// <summary>Tutorials may run at all.</summary>
    public bool enableTutor = true;

    /// <summary>Raised once, when every table has been read.</summary>
    public event Action? LoadComplete;

    /// <summary>Raised instead when a pack that the game can't do without is missing or unreadable: with its path.</summary>
    public event Action<string>? LoadFailed;

    /// <summary>How many of the tables have been read, from 0 to 1.</summary>
    public float LoadProgress { get; private set; }

    bool _isLoaded, _packsAreCopies;
    int _groupID = -1, _confVersion = -1;
    string _newConfRootPath = "", _packConfRootPath = "", _confFilePath = "", _baseConfFilePath = "";
    ConfigPack? _active, _base;

    /// <summary>The pack of a table that can't be unpacked. One that was written wrongly costs only itself.</summary>
    string? _damaged;

    static string GroupFile => Folders.Data + "/group.db";

    protected override void OnCreate()
    {
        _newConfRootPath = Path.Combine(Folders.Data, "Config");
        _packsAreCopies = !Directory.Exists(Folders.Content);
        _packConfRootPath = _packsAreCopies ? Path.Combine(Folders.Data, "PackConfig", WqSecurity.Md5Sum(BUILD_TAG)) : Folders.Content;
        _baseConfFilePath = Path.Combine(_packConfRootPath, "config0.dat");
    }

    /// <summary>The player's group in comparisons of two ways to play.</summary>
    public int groupID
    {
        get
        {
            if (_groupID < 0) _groupID = ReadLocalGroupId() is var g && g >= 0 && g < CONF_VERSIONS.Length ? g : 0;
            return _groupID;
        }
    }

    /// <summary>Version of the pack in use.</summary>
    public int confVersion
    {
        get
        {
            if (_confVersion < 0) ChoosePack();
            return _confVersion;
        }
    }

    /// <summary>The group that was set on this device; -1 for none.</summary>
    public static int ReadLocalGroupId() =>
        FileUtil.SafeReadAllText(GroupFile) is { } text && int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var group) ? group : -1;

    /// <summary>Takes effect at the next start.</summary>
    public static bool WriteLocalGroupId(int group) => FileUtil.SafeWriteAllText(GroupFile, group.ToString(CultureInfo.InvariantCulture));

    void ChoosePack()
    {
        var shipped = CONF_VERSIONS[groupID];
        var (best, bestFile) = File.Exists(GroupFile) ? (-1, null) : KeepNewestNumberedPack();
        if (best > shipped || best >= 0 && best < shipped && CONF_VERSIONS.Contains(best))
        {
            (_confVersion, _confFilePath) = (best, bestFile!);
            return;
        }
        if (bestFile != null) Delete(bestFile);
        (_confVersion, _confFilePath) = (shipped, Path.Combine(_packConfRootPath, $"config{groupID}.dat"));
    }

    /// <summary>Of the packs named by their version only the highest stays.</summary>
    (int, string?) KeepNewestNumberedPack()
    {
        var (best, bestFile) = (-1, (string?)null);
        if (!Directory.Exists(_newConfRootPath)) return (best, bestFile);
        foreach (var file in Directory.GetFiles(_newConfRootPath, "*.dat"))
        {
            if (int.TryParse(Path.GetFileNameWithoutExtension(file), NumberStyles.Integer, CultureInfo.InvariantCulture, out var version) && version > best)
            {
                if (bestFile != null) Delete(bestFile);
                (best, bestFile) = (version, file);
            }
            else Delete(file);
        }
        return (best, bestFile);
    }

    static void Delete(string file)
    {
        try { File.Delete(file); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Error("An old configuration pack stays: " + file, e); }
    }

    /// <summary>Begins the load; later calls do nothing.</summary>
    public void Load()
    {
        if (_isLoaded) return;
        _isLoaded = true;
        StartRoutine(LoadSteps());
    }

    IEnumerator LoadSteps()
    {
        WqDebug.Log("GameConfig config0.dat path :" + _baseConfFilePath);
        if (!File.Exists(_baseConfFilePath)) PreparePackFolder();
        yield return null;

        string? missing = null;
        for (var pass = 0; pass < MaxCopyPasses; pass++)
        {
            missing = null;
            for (var g = 0; g < CONF_VERSIONS.Length; g++)
            {
                var pack = Path.Combine(_packConfRootPath, $"config{g}.dat");
                if (File.Exists(pack)) continue;
                var shipped = new WebRequest(AssetManager.GetFileURL(Path.Combine(Folders.Content, Path.GetFileName(pack))));
                yield return shipped;
                if (shipped.Succeeded) FileUtil.SafeWriteAllBytes(pack, shipped.Bytes);
                yield return null;
                if (!File.Exists(pack)) missing ??= pack;
            }
            if (missing == null) break;
            yield return null;
        }
        missing ??= OpenPacks();
        if (missing != null)
        {
            Fail(missing);
            yield break;
        }
        yield return null;

        var tables = Tables();
        var slice = new Slice();
        for (var i = 0; i < tables.Length; i++)
        {
            var (name, init) = tables[i];
            // A table that holds something wrong keeps its defaults; the game goes on.
            try { init(); }
            catch (Exception e) { Log.Error($"[GameConfig]Load: {name} keeps its defaults", e); }
            LoadProgress = (i + 1f) / tables.Length;
            if (!slice.IsOver) continue;
            yield return null;
            slice = new();
        }
        if (_damaged == null) LoadComplete.Tell();
        else Fail(_damaged);
    }

    void Fail(string pack)
    {
        WqDebug.LogError("[GameConfig]Load: cannot go on without " + pack);
        LoadFailed.Tell(pack);
    }

    /// <summary>Makes room for fresh copies, without those of earlier builds.</summary>
    void PreparePackFolder()
    {
        WqDebug.Log("GameConfig config0.dat not exits");
        if (!_packsAreCopies) return;
        try
        {
            var copies = Path.GetDirectoryName(_packConfRootPath)!;
            if (Directory.Exists(copies)) Directory.Delete(copies, true);
            Directory.CreateDirectory(_packConfRootPath);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Error("Preparing " + _packConfRootPath, e); }
    }

    /// <summary>From here on tables can be read. Gives the path of a pack that can't be opened, or none.</summary>
    public string? OpenPacks()
    {
        if (_confFilePath == "") ChoosePack();
        _base = Open(_baseConfFilePath);
        // Levels and texts would be missing, which nobody could play with.
        if (_base is not { IsWhole: true }) return _baseConfFilePath;
        if (_confFilePath == _baseConfFilePath) return null;
        _active = Open(_confFilePath);
        return _active == null ? _confFilePath : null;
    }

    static ConfigPack? Open(string path)
    {
        try { return new(path); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("Opening " + path, e);
            return null;
        }
    }

    /// <summary>
    /// Later tables may use earlier ones: levels need the level settings, names need the texts. So whoever reads a table is made
    /// only when its turn comes.
    /// </summary>
    public (string Reader, Action Read)[] Tables() =>
    [
        (nameof(CommonConfig), static () => CommonConfig.Instance.Init()),
        (nameof(LevelSetConfig), LevelSetConfig.Init),
        ("levels", () => ParseLevels(GetConfig("levels"))),
        (nameof(IAPConfig), IAPConfig.Init),
        (nameof(DiamondPayConfig), DiamondPayConfig.Init),
        (nameof(SrDataConfig), SrDataConfig.Init),
        (nameof(LangConfig), static () => LangConfig.Current.Init()),
        (nameof(PropConfig), PropConfig.Init),
        (nameof(VuzDailyBonusConfig), VuzDailyBonusConfig.Init),
        (nameof(TaskConfig), TaskConfig.Init),
        (nameof(TalkConfig), TalkConfig.Init),
        (nameof(SkinConfig), SkinConfig.Init),
        (nameof(MapPointConfig), MapPointConfig.Init),
        (nameof(ClickFeedbackConfig), ClickFeedbackConfig.Init),
        (nameof(CloseupConfig), CloseupConfig.Init),
        (nameof(CharactorConfig), CharactorConfig.Init),
        (nameof(CharactorMoveAnimConfig), CharactorMoveAnimConfig.Init),
        (nameof(MapObjectConfig), MapObjectConfig.Init),
        (nameof(EventConfig), EventConfig.Init),
        (nameof(LevelSupplyConfig), LevelSupplyConfig.Init),
        (nameof(ObjectNameConfig), ObjectNameConfig.Init),
        (nameof(HouseWishTreeConfig), static () => HouseWishTreeConfig.Current.Init()),
        (nameof(IslandWishTreeConfig), static () => IslandWishTreeConfig.Current.Init()),
        (nameof(FeedbackConfig), FeedbackConfig.Init),
        (nameof(VideoAdsConfig), VideoAdsConfig.Init),
        (nameof(AreaConfig), AreaConfig.Init),
        (nameof(LocalMailsConfig), LocalMailsConfig.Init),
        (nameof(AddMovesConfig), AddMovesConfig.Init),
        (nameof(CharacterInfoConfig), CharacterInfoConfig.Init),
        (nameof(BonusDataManager), BonusDataManager.Init),
        (nameof(SwearWordsConfig), static () => SwearWordsConfig.Current.Init()),
        (nameof(AnimSoundConfig), AnimSoundConfig.Init),
        (nameof(ActivityPlan), ActivityPlan.Init),
        (nameof(BalloonActivityConfig), BalloonActivityConfig.Init),
        (nameof(LevelVideoTutorialConfig), LevelVideoTutorialConfig.Init),
        (nameof(BeachActivityConfig), BeachActivityConfig.Init),
        (nameof(ToyCarActivityConfig), ToyCarActivityConfig.Init),
        (nameof(MapConfig), MapConfig.Init),
    ];

    /// <summary>Gives tables in place of the packs: for tools that look at what is not packed yet.</summary>
    public static Func<string, WqJSONObject?>? TableSource { get; set; }

    /// <summary>A table as a new tree; none when no pack has it or it is damaged. The group's pack wins over the base pack.</summary>
    public WqJSONObject? GetConfig(string name)
    {
        WqDebug.Log("GetConfig :" + name);
        if (TableSource != null) return TableSource(name);
        var pack = _active?.Has(name) == true ? _active : _base?.Has(name) == true ? _base : null;
        if (pack == null)
        {
            WqDebug.LogError($"[GameConfig.GetConfig] Config {name} not exist!");
            return null;
        }
        try { return pack.Read(name); }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException or FormatException)
        {
            Log.Error($"[GameConfig.GetConfig] Config {name} cannot be read", e);
            if (e is not FormatException) _damaged = pack == _active ? _confFilePath : _baseConfFilePath;
            return null;
        }
    }

    /// <summary>The members of a table's root.</summary>
    public static IDictionary<string, WqJSONObject?>? GetConfigCompeleteScene(string name) => Instance?.GetConfig(name)?.dict;

    /// <summary>Where the makers' tools keep the source of a table.</summary>
    public static string GetEditorConfigPath(string name) => Folders.Content + "/ConfCreator/Config/" + name + ".conf";

    /// <summary>Whether the game asks the test servers.</summary>
    public static bool useCheatServer
    {
        get => Prefs.Get("GameConfigUseCheatServer", 0) == 1;
        set
        {
            Prefs.Set("GameConfigUseCheatServer", value ? 1 : 0);
            Prefs.Save();
        }
    }

    public const string platform = "Android";

    /// <summary>Without a server's address in front there is nowhere to download from.</summary>
    static readonly string AssetServer = Environment.GetEnvironmentVariable("BRISKLUME_ASSET_SERVER") ?? "";
    public static string ServerAssetsUrl => AssetServer + (useCheatServer ? "/test/" : "/production/") + platform + "/";
    public static bool IsChinaUser => LangConfig.Current.IsSimplifiedChinese();

    /// <summary>A desktop has memory enough and reads every texture.</summary>
    public static bool SupportASTCFormat() => true;
    public static bool IsLowMemoryDevice() => !SupportASTCFormat();
    public static string CurrABPolicy => IsLowMemoryDevice() ? AB_SMALL_POLICY : AB_DEFAULT_POLICY;

    /// <summary>Puts the names that a player gave characters into a text.</summary>
    public static string FormateString(string text, UserModel? user = null)
    {
        if (string.IsNullOrEmpty(text)) return text;
        user ??= GameManager.IsInstantiated ? GameManager.Instance!.User : null;
        text = text.TrimStart();
        foreach (var key in Named)
            if (text.Contains($"<{key}>")) text = text.Replace($"<{key}>", UserModel.GetObjectName(key, user));
        return text;
    }

    /// <summary>Whether the player has come far enough for a start booster; the level that is asked for plays no part.</summary>
    public static bool IsStartPropUnlock(StartPropType type, int level) =>
        GameManager.Instance?.User is { } user && PropConfig.Current.IsPropUnlock(type, user.CurrMaxLevel);
}
