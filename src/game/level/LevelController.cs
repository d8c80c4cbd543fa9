using WqKit;

namespace Brisklume;

public enum LevelPlayStep
{
    None,

    /// <summary>The targets are shown.</summary>
    Start,
    Playing,

    /// <summary>The level is won: what is left of it goes off.</summary>
    JammingTime,

    /// <summary>No moves are left, and more are offered.</summary>
    Ended,
}

public enum LevelFailReason { None, OutOfMoves, ClockTimeUp }

/// <summary>
/// Runs a level, from the preview of its targets to the reward or the next try. The scene wires its board, bars and backgrounds; without
/// them the same level is played unseen, as tests and the robot do. Its files each tell one stretch of it.
/// </summary>
public sealed partial class LevelController : Component
{
    public const string LEVEL_DOSTART_EVENT = "LevelController_LEVEL_DOSTART_EVENT", LEVEL_DESTROY_EVENT = "LevelController_LEVEL_DESTROY_EVENT",
        TUTOR_LEVEL_NAME = "level";

    /// <summary>Raised with the coins of a won level whenever the player gets some, and with those that he gets for a film.</summary>
    public const string LEVEL_WIN_GOT_COIN = "LEVEL_WIN_GOT_COIN", LEVEL_WIN_GOT_COIN_AD = "LEVEL_WIN_GOT_COIN_AD";

    /// <summary>For so long after the scene has opened nobody can leave.</summary>
    const float BackBlockedAtStart = 0.5f;

    /// <summary>So many cells beside the board a finger still belongs to it.</summary>
    const float TouchedBeside = 10;

    /// <summary>The level being played, or none.</summary>
    public static LevelController? current { get; private set; }

    /// <summary>Deals the boards of all levels in this run.</summary>
    public static DiffController diffCtrler { get; } = new();

    /// <summary>Wired by the scene: the board's place, its holder of views, the bars above and below it.</summary>
    public SceneObject? board, gridsHolder, bgHolder;
    public LevelTopBar? topBar;
    public LevelBottomBar? bottomBar;
    public SettingsBar? settingBar;

    /// <summary>Beside the board, or above it: the player looks at his next move meanwhile. In the middle where a scene has no such place.</summary>
    public SceneObject? praisePlace;
    public AlternateFlyMobPlatform? alternateFlyMobPlatform;

    bool _isDelayDone = true;

    public LevelConfig? conf { get; private set; }
    public LevelModel? level { get; private set; }
    public LevelModeInfo? mode => level?.mode;
    public LevelLog levelLog { get; } = new();
    public LevelPlayStep PlayStep { get; set; }
    public ElemMoveSpeedController elemMoveSpeedController { get; } = new();

    /// <summary>What ends the level although moves are left.</summary>
    public LevelFailReason LevelFailState { get; set; }

    /// <summary>The view of the board in play; none when nobody watches.</summary>
    public Grid? currGridView { get; set; }
    public RedCarpetSmoothGrid CurRedCarpetSmoothGrid { get; } = new();

    /// <summary>The makers look at a recorded level: the board follows its rules, but nobody plays, wins or loses.</summary>
    public bool isReplay { get; private set; }

    /// <summary>What the makers only look at, or have changed and try out, brings the player nothing.</summary>
    public bool Counts { get; private set; } = true;

    /// <summary>A lesson is being shown.</summary>
    public bool inTutor { get; set; }

    /// <summary>The board's size in its scene.</summary>
    public float boardScale => board.Alive()?.LocalScale.X ?? 1;

    /// <summary>Seconds since the level was opened; all its animations keep step by it.</summary>
    public float TimeCount { get; private set; }

    public int levelId => GameManager.Instance?.currLevel ?? -1;
    static LevelStatus? Status => GameManager.Instance?.CurrLevelStatus;
    static Engine Engine => Engine.Instance;

    protected override void OnCreate()
    {
        current = this;
        levelLog.level = levelId;
        ModelBinder.BindProp(nameof(ModelPropKey.LevelMoves), OnMoveChanged);
        if (gridsHolder != null) Open();
    }

    /// <summary>Opens the level that the player has chosen, with the board that is due.</summary>
    void Open()
    {
        conf = GameConfig.Instance?.GetLevel(levelId);
        if (conf is not { seeds: not null })
        {
            WqDebug.LogError($"LevelController::InitLevelData: Init level<{levelId}> failed. The level config is not exist. Please launch game from the <Launcher> scene.");
            Enabled = false;
            if (Status is { IsMainOrBonusLevel: true }) GameManager.Instance?.User?.EnergyStatus.AddEnergy(1, TrackGotSource.LeaveLevelWithNoMoves, false);
            GameManager.Instance?.GotoMapScene();
            return;
        }
        var replay = ReplayScene.Instance.Alive();
        isReplay = replay != null;
        Counts = !isReplay && GameConfig.Instance!.testedLevel == null;
        levelLog.seedId = replay?.Seed ?? diffCtrler.GetLevelSeed(levelId, (Status?.PlayCount ?? 0) + 1, conf.DiffConf);
        GamePlayTracker.Instance.StartTrackGamePlay(levelId, levelLog.seedId, replay?.Chance);
        Bind(new(conf, levelLog.seedId));
        currGridView = CreateGridView(level!.currGrid!, gridsHolder!);
        if (level.isShowDirection) _dirGuide = new SceneObject("DirectionController", board).Add<DirectionGuide>();
        _dirGuide?.Pause(); // Until the player has seen the targets and may swap.
        topBar?.SetTargets(level.targets);
        bottomBar?.Init();
        BlockBackBtn(BackBlockedAtStart);
    }

    /// <summary>Plays a level unseen.</summary>
    public void Begin(LevelModel model)
    {
        Bind(model);
        BindEngine();
        if (model.currGrid!.cameraInfo.HasPreview) LevelDoStart();
        else PlayStep = LevelPlayStep.Playing;
    }

    void Bind(LevelModel model)
    {
        level = model;
        InitCamera(model.currGrid!);
        levelLog.initMoves = levelLog.currMoves = model.moves;
        foreach (var cell in new ActiveCellWalk(model.currGrid))
            if (cell.element is { type: ElementType.Clock } clock) model.maxClockCountDownNumber = Math.Max(model.maxClockCountDownNumber, clock.subType);
        Engine.Init(model);
        Engine.StateChangeEvent += OnEngineStateChange;
        model.itemGeneratorManager?.InitUnlimiteJelly(model.currGrid!);
    }

    void BindEngine()
    {
        Engine.grid = level!.currGrid!;
        Engine.InitAllTargetFinders();
    }

    /// <summary>How much nearer each cell of a board is drawn than the one before it.</summary>
    public static float GridZInterval => -1f / Grid.Z_CELL_COUNT;

    /// <summary>A view of a board that answers to the mouse.</summary>
    Grid CreateGridView(GridModel model, SceneObject holder)
    {
        var made = AssetUtility.InstantiatePrefab("Level/Grid/Grid")!;
        made.SetParent(holder, false);
        made.LocalPosition = new(model.range.minCol, model.range.minRow, 0);
        var area = made.Get<BoxCollider>()!;
        (area.Size, area.Offset) = (new(model.range.colSpan + 2 * TouchedBeside, model.range.rowSpan + 2 * TouchedBeside, 0), new((model.range.colSpan - 1) / 2f, (model.range.rowSpan - 1) / 2f, 0));
        var view = made.Get<Grid>()!;
        (view.model, view.collider, view.toucher) = (model, area, made.Get<TouchSimulator>()!);
        view.toucher.RegisterEventHandler(OnTouchBegan, OnTouchMoved, OnTouchEnded, OnLongPressed);
        (gridMask, gridBorder, gridMaskForUseProp) = (made.GetInChildren<GridMask>(), made.GetInChildren<GridBorder>(), made.GetInChildren<GridMaskForUseProp>());
        return view;
    }

    /// <summary>Lets somebody watch a level that was begun unseen.</summary>
    public void Show(SceneObject holder) => currGridView = CreateGridView(level!.currGrid!, holder);

    protected override void OnStart()
    {
        UIManager.Instance!.CreateUIHierarchy();
        if (gridsHolder == null) return;
        BindEngine();
        PlayStep = LevelPlayStep.Start;
        if (isReplay)
        {
            OnLevelPreviewMoveOut();
            LevelDoStart();
            return;
        }
        PopupPanelManager.Current!.ShowLevelRequirePreviewBox();
        StartRoutine(FairyEnters());
        OfferToLessons();
    }

    /// <summary>The targets have been shown: the camera flies over a large board, and the first round begins, after which the player may swap.</summary>
    public void LevelDoStart()
    {
        if (!ShowFilm()) StartRoutine(DoStart());
    }

    bool _hasShownFilm;

    /// <summary>At the beach somebody may meet a blocker that he doesn't know yet. Then a film comes first, after which the level starts again.</summary>
    bool ShowFilm()
    {
        if (_hasShownFilm || gridsHolder == null || Status is not { IsBeachActivityLevel: true }) return false;
        if (LevelVideoTutorialConfig.Current.GetItem(levelId) is not { } film || GameManager.Instance?.User?.CurrMaxLevel >= film.mainUnlockLevel || !File.Exists(film.File)) return false;
        _hasShownFilm = true;
        PopupPanelManager.Current!.ShowObstaclesIntroducePanel(film.File);
        return true;
    }

    System.Collections.IEnumerator DoStart()
    {
        gridCamera.LookAtSequenceExceptFirst(level!.currGrid!.cameraSequenceLevelBegin);
        do yield return null;
        while (gridCamera.isMoving);
        Engine.isStable = false;
        PlayStep = LevelPlayStep.Playing;
        EventManager.ExecuteEvent(LEVEL_DOSTART_EVENT);
        Tracker.Track("levelStart", (int)(PopupPanelManager.Current?.GetShowStartBoxReason() ?? ShowStartBoxReason.otherReason), ModeCode, level.seedId);
    }

    /// <summary>For a while the player can't leave.</summary>
    public void BlockBackBtn(float seconds)
    {
        _isDelayDone = false;
        After(seconds, () => _isDelayDone = true);
    }

    /// <summary>The colour that makes toy cars drive: red, or what comes nearest to it in levels without red pieces.</summary>
    ElementColor RaceColor => _raceColor != ElementColor.None ? _raceColor
        : _raceColor = Array.Find([ElementColor.Red, ElementColor.Pink, ElementColor.Purple], Engine.GetAllUsedColorTypes().Contains);

    ElementColor _raceColor;

    public void OnCollectElementForCarEvent(ElementModel element, float delay)
    {
        if (!element.IsJellyOrMarkedJelly || element.color != RaceColor) return;
        levelLog.AddRedElementForCarEvent(ToyCarActivityConfig.Current.scoreMagnification);
        if (currGridView.Alive()?.GetElement(element) is { } view) EffectController.current?.ShowCollectJellyEffectForToyCarActivity(view, delay);
    }

    void OnMoveChanged(object? moves)
    {
        if (level != null) levelLog.currMoves = level.moves;
    }

    protected override void OnUpdate() => TimeCount += Clock.Delta;

    protected override void OnDestroy()
    {
        ModelBinder.UnbindProp(nameof(ModelPropKey.LevelMoves), OnMoveChanged);
        level?.Release();
        EndHaste();
        if (!ReferenceEquals(current, this)) return;
        current = null;
        if (Engine.IsInstantiated) Engine.StateChangeEvent -= OnEngineStateChange;
        LevelRobot.Instance.Alive()?.Hide();
        ReleaseStar();
        ReleaseGold();
        EventManager.ExecuteEvent(LEVEL_DESTROY_EVENT);
    }
}
