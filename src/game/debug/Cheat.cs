using System.Globalization;
using System.Text;
using WqKit;

namespace Brisklume;

/// <summary>Lies over every scene for the makers, and only for them: the way to their panel and to the level editor, and what there is to know about the moment.</summary>
public sealed partial class Cheat : Component, UICacheInfo
{
    const string Template = "Debug/Cheat";

    /// <summary>Seen together with the overlay: the meters.</summary>
    public SceneObject report;

    /// <summary>What there is to know, if it is asked for.</summary>
    public SceneObject infoView;
    public Text info;

    /// <summary>What the tools have told last.</summary>
    public Text notes;

    /// <summary>Stops the story that plays by itself.</summary>
    public SceneObject robotSwitch;

    /// <summary>The frame rate of the last second, all the time.</summary>
    public SceneObject counter;

    [Authored] FpsTool _tool;

    readonly StringBuilder _text = new();
    readonly Queue<string> _notes = new();
    Routine? _forgetting;
    bool _showView = true;

    public static Cheat? Current => UIManager.Instance?.GetCacheGameObject<Cheat>();

    UIHolderType UICacheInfo.HolderType => UIHolderType.HUD;
    bool UICacheInfo.GlobalCache => true;
    SceneObject UICacheInfo.CacheGameObject => Object;

    /// <summary>Players never have one.</summary>
    public static void Create()
    {
        if (Current == null) AssetUtility.InstantiatePrefab(Template);
        Current?.UpdateActive();
    }

    /// <summary>Hidden, it comes back with the next scene.</summary>
    public bool ShowView
    {
        get => _showView;
        set
        {
            _showView = value;
            UpdateActive();
        }
    }

    protected override void OnCreate()
    {
        if (!UIManager.Instance!.AddCacheGameObject(this)) return;
        Object.SetActive(false);
        Scenes.SceneLoaded += OnSceneLoaded;
    }

    protected override void OnDestroy() => Scenes.SceneLoaded -= OnSceneLoaded;

    void OnSceneLoaded(Scene scene) => ShowView = true;

    public void UpdateActive()
    {
        var shown = _showView && GameManager.Instance is { IsCheat: true };
        Object.SetActive(shown);
        report.SetActive(shown);
        robotSwitch.SetActive(CutsceneSim.Instance is { loop: true });
    }

    public void ChangeInfoActive() => infoView.SetActive(!infoView.ActiveSelf);

    /// <summary>The button lies over the boxes, also while one is on its way.</summary>
    public void OnButtonCheatClick()
    {
        if (CheatPanel.Panel == null && PopupPanelManager.Current is { Object.ActiveSelf: false } boxes) boxes.ShowCheatBox();
    }

    public void OnButtonLevelEditorClick()
    {
        var game = GameManager.Instance!;
        game.GotoLevelEditorScene(game.isLevelScene ? game.currLevel : 0);
    }

    public void OnRobotSwitchClick()
    {
        CutsceneSim.Instance?.loop = false;
        UpdateActive();
    }

    // ---- what the tools tell

    /// <summary>What a tool answers that takes the maker to another scene.</summary>
    public static string? IsGone(bool gone) => gone ? null : "another scene is on its way";

    const int MostNotes = 10;
    const float TimeOfNotes = 10;

    /// <summary>Shows a line for a while, and keeps it in the log.</summary>
    public static void Note(string text)
    {
        WqDebug.Log(text);
        Current?.ShowNote(text);
    }

    public void ShowNote(string text)
    {
        if (!Live) return;
        if (_notes.Count == MostNotes) _notes.Dequeue();
        _notes.Enqueue(text);
        ShowNotes();
        _forgetting?.Stop();
        _forgetting = After(TimeOfNotes, () =>
        {
            _notes.Clear();
            ShowNotes();
        });
    }

    void ShowNotes()
    {
        notes.Content = string.Join('\n', _notes);
        notes.Object.Parent!.SetActive(_notes.Count > 0);
    }

    // ---- what there is to know

    protected override void OnUpdate()
    {
        FollowKeys();
        if (infoView.ActiveSelf && GameManager.Instance is { isLaunched: true, User: { } user } game) info.Content = Describe(game, user);
    }

    string Describe(GameManager game, UserModel user)
    {
        _text.Clear();
        if (LevelController.current.Alive() is { } level) Line($"curLevel:{level.levelId}");
        Line($"Version: {Device.AppVersion}");
        Line($"FPS by the clock: {_tool.LowestFPS} < {_tool.AverageFPS} < {_tool.HighestFPS}");
        if (FPSHelper.Instance is { } meter)
        {
            Line($"FPS: {MathF.Round(meter.CacheMinFPS)} < {MathF.Round(meter.CacheAverageFPS)} < {MathF.Round(meter.CacheMaxFPS)}");
            Line($"{game.CurrSceneType}: {meter.EventFrameCount} pictures in {meter.EventTimeCount:0} s, {meter.EventWarnFPSCount} slow, {meter.EventErrorFPSCount} very slow");
        }
        Line($"Mem: R={Environment.WorkingSet >> 20} S={GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20} G={GraphicsCard.Current.Memory}");
        if (CutsceneManager.Current.Alive()?.Get(CutsceneStartType.Block) is { } scene) Line($"BCS: {scene.Object.Name}");
        Line($"IsSyncing: {GameServerHelper.Instance.Alive()?.IsSyncing == true}");
        Line($"TimeScale: {Clock.Scale}");
        if (VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Visit } visit)
            Line($"VisitType:{visit.VisitFriendType},CostStar:User={user.StarInfo.StarSpent},Friend={MapManager.Current?.User?.StarInfo.StarSpent}");
        Line($"Fake tree tap count:{CheatPanel.wishingTapsCount}");
        Line($"Language:{LangConfig.Current.CurLangCode}");
        Line($"Default Resolution w:{game.DefultResultionW}; h:{game.DefultResultionH}");
        Line($"Curr Resolution w:{Screen.Width}; h:{Screen.Height}");
        Line($"VideoAdsGroupIndex:{user.videoAdsModel.adsConfigIndex}");
        Line($"LowMem: {GameConfig.IsLowMemoryDevice()}, ASTC: {GameConfig.SupportASTCFormat()}");
        Line($"DailyPassLevelCount: {user.GetDataModel<DailyPassLevelCountUserModel>()?.DailyPassLevelCount}");
        return _text.ToString();
    }

    void Line(FormattableString text) => _text.Append(_text.Length > 0 ? "\n" : "").Append(text.ToString(CultureInfo.InvariantCulture));
}
