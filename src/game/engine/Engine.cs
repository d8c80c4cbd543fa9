namespace Brisklume;

/// <summary>
/// The rules of one level: what a swap does, what is hit, what falls, and which blockers take their turn. It plays in rounds, from the
/// move that unsettles the board until nothing is left to do. The files of this class each tell one stretch of it.
/// </summary>
public sealed partial class Engine : Component
{
    public delegate void StateChangeHandler(EngineState state);
    public delegate bool CellFilter(CellModel cell);

    public static readonly Vector2[] SIDE_DIRECTIONS = [new(0, 1), new(0, -1), new(-1, 0), new(1, 0)];
    public static readonly Vector2[] DIAGONAL_DIRECTIONS = [new(1, 1), new(-1, 1), new(1, -1), new(-1, -1)];
    public static readonly Vector2[] ADJACENT_DIRECTIONS = [new(0, 1), new(0, -1), new(-1, 0), new(1, 0), new(-1, -1), new(-1, 1), new(1, -1), new(1, 1)];

    static Engine? s_instance;

    LevelModel _level;
    GridModel _grid;
    Matcher _matcher;
    Commander _commander;
    UnMatchHandler _unmatcher;
    MiceHelper _miceHelper;
    EngineState _state = EngineState.Destroyed;
    bool _isStable = true;
    int _scoreCount;

    static Engine() => Runner.Resetting += static () => s_instance = null;

    /// <summary>The engine of the current level scene, made when it is first asked for.</summary>
    public static Engine Instance
    {
        get
        {
            if (s_instance != null) return s_instance;
            s_instance = new SceneObject("Engine").Add<Engine>();
            s_instance.Create();
            return s_instance;
        }
    }

    /// <summary>Whether there is one, without making it: what comes back after its level has gone must not bring a new one to life.</summary>
    public static bool IsInstantiated => s_instance != null;

    /// <summary>Raised after the state has changed.</summary>
    public event Action<EngineState>? StateChangeEvent;

    public EngineState state
    {
        get => _state;
        set
        {
            if (_state == value) return;
            _state = value;
            StateChangeEvent.Tell(value);
        }
    }

    public bool isDestroyed => _state == EngineState.Destroyed;
    public bool isCreated => _state >= EngineState.Created;
    public bool isInitialized => _state > EngineState.Created;
    public bool isRoundRunning => _state == EngineState.RoundRunning;
    public bool isRoundEnded => _state == EngineState.RoundEnded;

    /// <summary>The board is settled and may be played on.</summary>
    public bool isStable
    {
        get => _isStable;
        set
        {
            _isStable = value;
            if (value) Stop();
            else if (!isRoundRunning) Run();
        }
    }

    /// <summary>What fish and fireworks fly to, the most wanted first.</summary>
    public IReadOnlyList<TargetFinder> FishFinders => _sharedFishFinders;
    public IReadOnlyList<TargetFinder> FireWorkFinders => _sharedFireWorkFinders;

    public RoundInfo round { get; private set; }
    public LevelModel level => _level;

    /// <summary>The board being played.</summary>
    public GridModel grid { get => _grid; set => _grid = value; }

    /// <summary>Its view; none when the rules run by themselves.</summary>
    public Grid? currGridView => LevelController.current.Alive()?.currGridView.Alive();

    LevelPlayStep PlayStep => LevelController.current.Alive()?.PlayStep ?? LevelPlayStep.None;
    LevelLog? LevelLog => LevelController.current.Alive()?.levelLog;

    void Create()
    {
        _matcher = new();
        round = new();
        _commander = new(this);
        _miceHelper = new();
        _unmatcher = new();
        ClearClaims();
        state = EngineState.Created;
    }

    /// <summary>Binds a level and takes the ready matches out of all its boards.</summary>
    public void Init(LevelModel level)
    {
        // The generators of the one before listen no longer, and nothing of them is still to come.
        if (_level != level) _level?.Release();
        _newElems.Clear();
        _praised = default;
        _level = level;
        foreach (var grid in level.grids) CheckAndAdjustForOpening(grid);
        CreateAlternateFlyMobs(withAnimation: false);
        state = EngineState.Initialized;
    }

    public void CheckAndAdjustForOpening(GridModel grid) => _unmatcher.UnmatchAll(grid);

    public void AddCommand(BaseCommand command, float delay = 0, bool delayStart = false) => _commander.AddCommand(command, delay, delayStart);

    public void AddScore(int score)
    {
        if (score <= 0) return;
        _scoreCount += score;
        LevelTopBar.Current?.AddScore(score);
    }

    /// <summary>A cheat has won the level: nobody is told, since the level itself did it.</summary>
    public void setCheatRoundEnd() => _state = EngineState.RoundEnded;

    /// <summary>How likely each colour is on a new board, one place for each <see cref="ElementColor"/>.</summary>
    public static int[] GetDefaultColorWeights()
    {
        var weights = new int[Enum.GetValues<ElementColor>().Length];
        if (Instance._level is not { } level) return weights;
        if (level.confUnmatchColors is { } configured)
            foreach (var (color, weight) in configured) weights[(int)color] = weight;
        else if (level.itemGeneratorManager is { } manager)
            foreach (var (color, weight) in manager.GetAvailableElementColors()) weights[(int)color] = weight;
        else level.levelGeneratorModels?.levelColorWeight.CopyTo(weights, 1);
        return weights;
    }

    /// <summary>The colours that occur on a new board.</summary>
    public static List<ElementColor> GetAllUsedColorTypes() => UnMatchHandler.UsedColors(GetDefaultColorWeights());

    protected override void OnUpdate()
    {
        if (isRoundRunning) StepRound(Clock.Delta);
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(s_instance, this)) s_instance = null;
        ClearClaims();
        state = EngineState.Destroyed;
    }
}
