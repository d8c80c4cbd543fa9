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
    Ended,
}

[Unbuilt("playing a level")]
public sealed class LevelController : Component
{
    /// <summary>The level being played, or none.</summary>
    public static LevelController? current { get; private set; }

    public LevelModel? level { get; private set; }
    public LevelLog levelLog { get; } = new();
    public LevelPlayStep PlayStep { get; set; }
    public ElemMoveSpeedController elemMoveSpeedController { get; } = new();

    /// <summary>None when a level is played without being seen.</summary>
    public Grid? currGridView { get; set; }
    public LevelTopBar? topBar => null;
    public AlternateFlyMobPlatform? alternateFlyMobPlatform => null;

    /// <summary>A lesson is being shown.</summary>
    public bool inTutor { get; set; }

    /// <summary>Binds a level, whose first board is played from now on.</summary>
    public void Begin(LevelModel model)
    {
        level = model;
        PlayStep = LevelPlayStep.Playing;
        var engine = Engine.Instance;
        engine.Init(model);
        engine.grid = model.currGrid!;
        engine.InitAllTargetFinders();
        engine.StateChangeEvent += OnEngineStateChange;
        model.itemGeneratorManager?.InitUnlimiteJelly(engine.grid);
    }

    void OnEngineStateChange(EngineState state)
    {
        if (state == EngineState.RoundRunning) level!.SetupGenerators(Engine.Instance.round.isSwapDoneThisRound, PlayStep != LevelPlayStep.Start);
        else if (state == EngineState.RoundEnded) elemMoveSpeedController.Reset();
    }

    /// <summary>Swaps two neighbours, if it does anything. The board answers once they have changed places.</summary>
    public bool DoSwap(CellModel from, CellModel to)
    {
        if (!Engine.Instance.isStable || Engine.Instance.TrySwapping(from, to) is not { } pair) return false;
        After(GameConfig.SWAP_TIME, () =>
        {
            Engine.Instance.DoSwapping(pair);
            ModelBinder.OnPropChanged(nameof(ModelPropKey.SuccessfulSwitch), null);
            level!.moves--;
        });
        return true;
    }

    /// <summary>The board's size in its scene.</summary>
    public float boardScale => 1;

    /// <summary>What has just come to light is collected.</summary>
    public void CleanCollection() => level?.currGrid?.cleanCollections.ForEach(Engine.Instance.OnCleanCollectionModel);

    /// <summary>All is done where the camera looks.</summary>
    public bool TargetCompeleteCurrentScreen() => false;

    public int levelId => GameManager.Instance?.currLevel ?? -1;

    /// <summary>Completes the log: the level has ended so.</summary>
    public void UpdateLevelLogInfo(LevelLogResult result) => levelLog.result = result;

    /// <summary>Whether the player may leave now.</summary>
    public bool CheckQuitLevel() => true;
    public void UserChoseQuitLevel() => GameManager.Instance?.GotoMapScene();

    /// <summary>Praises a cascade. How long it takes.</summary>
    public float ShowCombAnim(string name) => 0;
    public void HideSelectAnim() { }
    public void OnCollectElementForCarEvent(ElementModel element, float delay) { }

    /// <summary>Where the bombs of the bonus can be placed, in any order.</summary>
    public List<CellModel> GetAvailableJammingTimeCells()
    {
        var cells = new List<CellModel>();
        foreach (var cell in new ActiveCellWalk(level?.currGrid))
            if (cell is { obstacle: null, element.isJelly: true }) cells.Add(cell);
        cells.RandomShuffle();
        return cells;
    }

    protected override void OnCreate()
    {
        current = this;
        levelLog.level = levelId;
    }

    protected override void OnStart() => UIManager.Instance!.CreateUIHierarchy();

    protected override void OnDestroy()
    {
        if (ReferenceEquals(current, this)) current = null;
    }
}

[Unbuilt("the bar above the board")]
public sealed class LevelTopBar : Component
{
    public static LevelTopBar? Current => null;
    public void AddScore(int score) { }
    public void ShowCashReward(int coins) { }
}

[Unbuilt("the platform on which fly mobs wait")]
public sealed class AlternateFlyMobPlatform : Component
{
    public void AddMob(ElementModel mob) { }
}
