using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>The game's scenes; each is loaded by the name of its value.</summary>
public enum SceneType { None, LauncherScene, MapScene, LevelScene, LevelEditorScene, LoadingScene }

public enum GameResult { Pass, Fail, Quit }

/// <summary>
/// The root of the running game: starts everything in order, owns the player, and does what is due in every frame.
/// </summary>
public sealed partial class GameManager : Singleton<GameManager>, WqCheatListener
{
    public const string ResourceDownloadStatusChange = "GameManagerResourceDownloadStatusChange";
    public const string EVENT_ON_PREPARE_QUIT_GAME = "GameManager.EVENT_ON_PREPARE_QUIT_GAME";

    /// <summary>The resolution that the game draws at on screens that have more.</summary>
    const int ReducedWidth = 1728, ReducedHeight = 972;

    /// <summary>False once the player has asked to quit.</summary>
    public static bool GameIsActive { get; private set; } = true;

    /// <summary>For the makers: the skin panel lists every skin.</summary>
    public bool viewAllSkins;

    /// <summary>Everything has started.</summary>
    public bool isLaunched { get; internal set; }

    /// <summary>The current player; none until the save has been read.</summary>
    public UserModel? User { get; private set; }

    /// <summary>There was no save at the start.</summary>
    public bool NewInstallUser { get; private set; }

    /// <summary>The record of the level being played, or none.</summary>
    public LevelStatus? CurrLevelStatus { get; set; }
    public int currLevel => CurrLevelStatus?.Level ?? -1;

    /// <summary>How often the player came to the map in this run.</summary>
    public ulong intoMapCount { get; private set; }

    /// <summary>How often the last result has come again in a row.</summary>
    public ulong GameResultCount { get; private set; }

    public GameResult GameResult
    {
        get;
        set
        {
            GameResultCount = value == field ? GameResultCount + 1 : 0;
            field = value;
        }
    } = GameResult.Quit;

    public SceneType CurrSceneType { get; private set; } = SceneType.LauncherScene;
    public SceneType LastSceneType { get; set; }

    /// <summary>A change of scenes is under way behind the loading screen.</summary>
    public bool HasLoadingScene { get; private set; }

    /// <summary>One scene is being left, and the next one hasn't begun.</summary>
    public bool IsBetweenScenes { get; private set; }

    public bool isLauncherScene => CurrSceneType == SceneType.LauncherScene;
    public bool isMapScene => CurrSceneType == SceneType.MapScene;
    public bool isLevelScene => CurrSceneType == SceneType.LevelScene;
    public bool isLevelEditorScene => CurrSceneType == SceneType.LevelEditorScene;
    public bool IsActiveMapScene => isMapScene && !HasLoadingScene;

    public bool IsCheat => WqCheat.instance.Alive()?.authorized ?? false;

    public int DefultResultionW { get; private set; } = -1;
    public int DefultResultionH { get; private set; } = -1;

    /// <summary>Raised once, when everything has started.</summary>
    public event Action? LaunchComplete;

    bool _userDataSyncIsDirty, _isDefaultResolution = true;

    /// <summary>The player has won, paid or been given something since the last save.</summary>
    bool _isChanged;

    uint _versionLowCount;
    long _sceneTimeStart, _sceneTimeCount;
    GameServerHelper _server;

    static GameManager() => Runner.Resetting += static () => (GameIsActive, EndsUntold) = (true, false);

    protected override void OnCreate()
    {
        EventManager.RegisterEvent<UserModel>(UserModel.FRIEND_LIST_CHANGE_EVENT, OnFriendListChanged);
        EventManager.RegisterEvent(UserModel.FACEBOOK_TAG_CHANGED, UpdateMapResouceAssetsDownloaderByFriends);
        EventManager.RegisterEvent(NetworkStatus.ConnectivityChange, UpdateDownloadResourceStatus);
        EventManager.RegisterEvent(NetworkStatus.ConnectTypeChange, UpdateDownloadResourceStatus);
        EventManager.RegisterEvent<AssetDownloader.ErrorType>(AssetBundleManager.DownloadMissingAssetsFailed, OnDownloadsFailed);
        EventManager.RegisterEvent<string, WqPurchaseResult, string>(WqPurchaseManager.PurchaseFinished, OnPurchaseFinished);

        SetSceneTimeStatus(-1);
        BubbleExtension.RegisterBubbleResoucePath<ImaginationBubble>("Bubbles/ImaginationBubble");
        BubbleExtension.RegisterBubbleResoucePath<SpeechBubble>("Bubbles/SpeechBubble");
        BubbleExtension.RegisterBubbleResoucePath<NoticeBubble>("Bubbles/NoticeBubble");
        _server = Object.Add<GameServerHelper>();
        _server.Sender = Object.Add<LocalGameServer>();
    }

    protected override void OnDestroy()
    {
        EventManager.UnregisterEvent<UserModel>(UserModel.FRIEND_LIST_CHANGE_EVENT, OnFriendListChanged);
        EventManager.UnregisterEvent(UserModel.FACEBOOK_TAG_CHANGED, UpdateMapResouceAssetsDownloaderByFriends);
        EventManager.UnregisterEvent(NetworkStatus.ConnectivityChange, UpdateDownloadResourceStatus);
        EventManager.UnregisterEvent(NetworkStatus.ConnectTypeChange, UpdateDownloadResourceStatus);
        EventManager.UnregisterEvent<AssetDownloader.ErrorType>(AssetBundleManager.DownloadMissingAssetsFailed, OnDownloadsFailed);
        EventManager.UnregisterEvent<string, WqPurchaseResult, string>(WqPurchaseManager.PurchaseFinished, OnPurchaseFinished);
        base.OnDestroy();
    }

    /// <summary>Starts the game: packs and tables first, the bundles beside them, then the managers one after the other.</summary>
    public void Launch()
    {
        if (isLaunched) return;
        var config = GameConfig.Instance!;
        config.LoadComplete += OnConfigLoaded;
        config.LoadFailed += path => QuitGameWithAlert(PopupPanelType.Alert_UserDataException, LangConfig.Current.GetLangByKey("start.lostFile", Path.GetFileName(path)));
        config.Load();
        AssetBundleManager.Instance!.Init(GameConfig.AB_DEFAULT_POLICY, GameConfig.CurrABPolicy, GameConfig.ServerAssetsUrl, null, static code =>
        {
            if (code == 0) AssetBundleManager.Instance!.maxAssetDownloaders = 1;
            else WqDebug.LogError("[GameManager]Launch: AssetBundleManager.Init Failed! code = " + code);
        });
    }

    void OnConfigLoaded()
    {
        GameConfig.Instance!.LoadComplete -= OnConfigLoaded;
        StartRoutine(LaunchSteps());
    }

    /// <summary>A step that fails costs only itself.</summary>
    IEnumerator LaunchSteps()
    {
        Action?[] steps =
        [
            SoundManager.InitInstance,
            static () => PathHolder.Instance!.Init(),
            InitCheats,
            InitUser,
            static () => TutorManager.Instance!.Init(),
            () => GameServices.Start(Object),
            UpdateABResouceAssetsOrder,
            static () => TimeManager.Instance!.Init(),
            static () => ActivityManager.Instance!.OnGameInited(),
            static () => VexaSocial.Instance!.Init(),
            static () => PromotionManager.Instance!.Init(),
        ];
        // What the tables have left behind would otherwise be collected while the map loads.
        yield return null;
        GC.Collect(1);
        yield return null;

        var slice = new Slice();
        foreach (var step in steps)
        {
            step.Tell();
            if (!slice.IsOver) continue;
            yield return null;
            slice = new();
        }
        isLaunched = true;
        LaunchComplete.Tell();
        UpdateDownloadResourceStatus();
    }

    /// <summary>On a player's device nothing of the makers' tools is made but the closed lock.</summary>
    void InitCheats()
    {
        var cheat = Object.Add<WqCheat>();
        cheat.TryLocalGetAuth();
        cheat.AddListener(this);
        if (IsCheat)
        {
            LocalGameServer.GoOnInTime();
            Cheat.Create();
        }
        else if (WqCheat.IsSet) Object.Add<WqCheatView>();
    }

    static void OnPurchaseFinished(string product, WqPurchaseResult result, string message) => Tracker.Track("purchaseEvent", result, product, message);

    /// <summary>The save has changed and must reach the game server.</summary>
    public void MarkUserDataSyncIsDirty()
    {
        _userDataSyncIsDirty = _isChanged = true;
        if (User != null) User.SyncIsDirty = true;
    }

    /// <summary>Offers the save to the game server without calling it changed.</summary>
    public void MarkSyncUserData() => _userDataSyncIsDirty = true;

    protected override void OnUpdate()
    {
        if (!isLaunched) return;
        if (User != null)
        {
            if (_currUserModelTaskChanged)
            {
                _currUserModelTaskChanged = false;
                UpdateMapResouceAssetsDownloader(User, 1);
            }
            SaveChanges();
            if (_userDataSyncIsDirty && _server.SyncCurrUserData()) _userDataSyncIsDirty = false;
            User.EnergyStatus.RecoverLife(false);
            if (TimeUtil.IsDayEnd(Clock.Now.DateTime)) User.OnUserLogout(true);
        }
        if (CanShowNoticeBox() && TutorialManager.Current.Alive()?.CurrTutorial == null && !TellThatNothingIsSaved()) OrderActionManager.ExecuteActions();
    }

    /// <summary>Whether one of the boxes that are due at the start may show now.</summary>
    public bool CanShowNoticeBox()
    {
        if (UIBoxOverlay.HasBox || UIManager.IsCovered) return false;
        return CurrSceneType switch
        {
            SceneType.MapScene => VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Normal or VuzEnvStatus.BeachPartyMap, IsVisitAction: false } &&
                                  CutsceneManager.Current.Alive()?.Has(CutsceneStartType.Block) == false,
            SceneType.LauncherScene => isLaunched && Launcher.active,
            _ => false,
        };
    }

    /// <summary>Tells once in a run that this version is too old to synchronise.</summary>
    public bool ShowVersionLow()
    {
        if (_versionLowCount > 0 || !CanShowNoticeBox()) return false;
        _versionLowCount++;
        ShowAlert(PopupPanelType.Alert_UserDataDisSyncable, AlertType.Close, LangConfig.Current.GetLangByKey("notice.sync.disable"), GotoStore);
        return true;
    }

    /// <summary>The game ends, but what its boxes are made of is missing, too: whoever runs the stage has to say why.</summary>
    public static bool EndsUntold { get; private set; }

    /// <summary>Shows a text that leaves no way but to quit.</summary>
    public void QuitGameWithAlert(PopupPanelType type, string text)
    {
        EndsUntold = PopupPanelManager.Current == null;
        UIManager.Instance!.HideUILoadingOverlay();
        ShowAlert(type, null, text, QuitGame);
    }

    /// <param name="layout">None for the last one, which comes whatever file is damaged.</param>
    static void ShowAlert(PopupPanelType type, AlertType? layout, string text, Action? onAnything)
    {
        if (PopupPanelManager.Current is not { } boxes)
        {
            WqDebug.LogError(text);
            onAnything?.Invoke();
            return;
        }
        boxes.ShowAlert(type, new AlertInfo
        {
            content = text, onEnsure = onAnything, onClose = onAnything, onCancel = onAnything, escapeEvent = onAnything,
        }, layout);
    }

    public static void QuitGame()
    {
        GameIsActive = false;
        EventManager.ExecuteEvent("Application_Will_Quit");
        Runner.RequestQuit();
    }

    /// <summary>There is no store page to go to on a desktop.</summary>
    public void GotoStore() { }

    public void ReloadingMapSceneWithAlert() => PopupPanelManager.Current?.ShowAreaResourcesReadyBox();

    protected override void OnPause(bool paused)
    {
        if (paused)
        {
            _userDataSyncIsDirty = true;
            SetSceneTimeStatus(0);
            LogOutAndSave();
        }
        else
        {
            SetSceneTimeStatus(1);
            User?.OnUserLogin(false);
        }
    }

    protected override void OnQuit()
    {
        if (IsLevelUntouched) new Action(() => LevelController.GiveBack(IsBetweenScenes ? null : LevelController.current.Alive())).Tell();
        EventManager.ExecuteEvent(EVENT_ON_PREPARE_QUIT_GAME);
        LogOutAndSave();
    }

    void LogOutAndSave() => DoAll(() => User?.OnUserLogout(false), SaveData, Prefs.Save);

    /// <summary>Takes steps that don't need each other: one that fails is logged and costs only itself.</summary>
    static void DoAll(params ReadOnlySpan<Action> steps)
    {
        foreach (var step in steps) step.Tell();
    }

    /// <summary>Keeps count of the seconds in this scene: -1 begins anew, 0 pauses, 1 resumes or brings up to date.</summary>
    public void SetSceneTimeStatus(int status)
    {
        var now = (long)TimeUtil.GetUTCTimestamp(true);
        if (status < 0) _sceneTimeCount = 0;
        else if (_sceneTimeStart > 0) _sceneTimeCount += now - _sceneTimeStart;
        _sceneTimeStart = status == 0 ? 0 : now;
    }

    public long CurrSceneTimeCount
    {
        get
        {
            if (_sceneTimeStart > 0) SetSceneTimeStatus(1);
            return _sceneTimeCount;
        }
    }

    void WqCheatListener.OnAuthorChanged(bool before, bool now)
    {
        if (before == now) return;
        GameConfig.useCheatServer = now;
        QuitGameWithAlert(PopupPanelType.Alert_CheatAuthChanged, "Cheat Changed!");
    }

    /// <summary>Switches between the screen's own resolution and a reduced one, which costs weak devices less.</summary>
    public void ChangeResolution()
    {
        WqDebug.Log("[zqv] GameManager  Change Resolution");
        if (DefultResultionW == -1) (DefultResultionW, DefultResultionH) = (Screen.Width, Screen.Height);
        if (!_isDefaultResolution) Screen.SetResolution(DefultResultionW, DefultResultionH);
        else
        {
            var ratio = (float)Screen.Width / Screen.Height;
            var width = ratio > 16f / 9 ? (int)(ratio * ReducedHeight) : ReducedWidth;
            if (width >= Screen.Width) return;
            Screen.SetResolution(width, ratio < 16f / 9 ? (int)(ReducedWidth / ratio) : ReducedHeight);
        }
        _isDefaultResolution = !_isDefaultResolution;
    }
}
