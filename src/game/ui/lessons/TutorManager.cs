using WqKit;

namespace Brisklume;

/// <summary>The lessons of levels: what a special piece does, how something new is broken. One step at a time is shown; no board and no key can hold it up.</summary>
public sealed class TutorManager : Singleton<TutorManager>
{
    public const int MAP_SCENE = 0, LEVEL_SCENE = 1;

    readonly Dictionary<string, TutorObj> _things = [];
    readonly Dictionary<int, TutorConf> _steps = [];

    /// <summary>The first step of each level and place.</summary>
    readonly Dictionary<(string Scene, int Level), int> _first = [];

    TutorLayer? _layer;

    /// <summary>A step that comes as soon as the board is still; 0 for none.</summary>
    int _follows;

    /// <summary>Lessons may run.</summary>
    public static bool active { get; set; } = true;

    /// <summary>The step that is due next; 0 for the first of the level.</summary>
    public static int CurrentSceneTutor { get; set; }

    static UserModel User => GameManager.Instance!.User!;

    /// <summary>A step is waiting for the player.</summary>
    public static bool isTutorAct => IsInstantiated && Instance!._layer.Alive() != null;

    public void Init()
    {
        _steps.Clear();
        _first.Clear();
        ConfigTable.ForEach(ConfigTable.Read("tutoConf", "TutorManager::Init"), "TutorManager::Init", (_, row) =>
        {
            var step = new TutorConf(row);
            _steps[step.tutoIndex] = step;
            var place = (step.actScene, step.level);
            _first[place] = Math.Min(_first.GetValueOrDefault(place, int.MaxValue), step.tutoIndex);
        });
    }

    public IReadOnlyCollection<TutorConf> Steps => _steps.Values;

    /// <summary>For the makers: whether everybody who speaks in a lesson has a picture, and who doesn't.</summary>
    public bool CheckTutorImage(out string content)
    {
        var lost = new List<TutorConf>();
        foreach (var step in Steps)
        {
            var speaker = AssetUtility.CreateCharacterSkeletonGraphic(step.npc);
            if (speaker == null) lost.Add(step);
            speaker?.Object.Destroy();
        }
        content = lost.Count == 0 ? "Happy, All ImageName have resouce~" : string.Concat(lost.Select(static step => $"Index = {step.tutoIndex}, imageName = {step.npc}\n"));
        return lost.Count == 0;
    }

    // ---- what lessons point at

    /// <summary>Offers what lessons of a scene or box can point at.</summary>
    public void Register(string keyStr, TutorObj things) => _things[keyStr] = things;
    public TutorObj? GetTutorObj(string keyStr) => _things.GetValueOrDefault(keyStr);

    /// <summary>Forgets what was offered: "map", "level" or "start".</summary>
    public static void UnRegist(string keyStr)
    {
        if (!IsInstantiated) return;
        Instance!._things.Remove(keyStr);
        if (Instance._layer.Alive() is { } layer && layer.Step.actScene == keyStr) Instance.Drop();
    }

    // ---- beginning and ending

    /// <summary>Begins the step that is due, if one is.</summary>
    /// <param name="moves">So many the level has cost so far; -1 before it.</param>
    public bool CheckActive(int currentScene, float delay, int currentSceneLv, int moves, bool firstCheckInLevel)
    {
        if (!active || !LevelSetConfig.Current.OpenTutor || GameConfig.Instance is not { enableTutor: true } || LevelRobot.IsSimulating || isTutorAct) return false;
        if (firstCheckInLevel) CurrentSceneTutor = 0;
        var place = moves < 0 ? "start" : "level";
        var due = moves < 0 || CurrentSceneTutor == 0 ? _first.GetValueOrDefault((place, currentSceneLv)) : CurrentSceneTutor;
        if (_steps.GetValueOrDefault(due) is not { } step || step.level != currentSceneLv || step.actScene != place || due != _follows && step.afterMoves != Math.Max(moves, 0)) return false;
        if (GameConfig.Instance is { debugTutor: false } && (User.IsTutorPassed(currentSceneLv) || User.CurrMaxLevel >= currentSceneLv) || GetTutorObj(place) is not { } things) return false;
        return Begin(step, things, delay);
    }

    bool Begin(TutorConf step, TutorObj things, float delay)
    {
        _follows = 0;
        _layer = TutorLayer.Create(step, things, delay);
        if (_layer != null)
        {
            Tracker.Track("newguide", step.tutoIndex, 1, LEVEL_SCENE);
            return true;
        }
        // What was to be shown next isn't there any more: then that was all.
        if (CurrentSceneTutor != 0) User.SetTutorPassed(step.level);
        return false;
    }

    /// <summary>Begins the step that is due now. While pieces still move, it waits for the end of the move.</summary>
    bool ActiveNext(float delay)
    {
        if (_steps.GetValueOrDefault(CurrentSceneTutor) is not { } step || GetTutorObj(step.actScene) is not { } things) return false;
        if (step.actScene != "level" || LevelController.current.Alive() is { IsOperableBasically: true }) return Begin(step, things, delay);
        _follows = step.tutoIndex;
        return false;
    }

    /// <summary>The player did what the step waited for.</summary>
    public void TutoDone() => End(goesOn: true);

    void End(bool goesOn)
    {
        if (_layer.Alive() is not { } layer) return;
        var (step, had) = (layer.Step, layer.IsHad);
        Tracker.Track("newguide", step.tutoIndex, 0, LEVEL_SCENE);
        Drop();
        User.TutorIndex = CurrentSceneTutor = step.nextIndex;
        if (step.isLast && step.actScene == "level" && had) User.SetTutorPassed(step.level);
        if (goesOn && step.actNext && ActiveNext(step.delayActive)) return;
        LevelController.current.Alive()?.OnTutorFinished();
    }

    /// <summary>The player doesn't want this lesson.</summary>
    public void Skip()
    {
        if (_layer.Alive() is not { } layer) return;
        if (layer.Step.actScene == "level") User.SetTutorPassed(layer.Step.level);
        End(goesOn: false);
    }

    void Drop()
    {
        _layer.Alive()?.Close();
        _layer = null;
    }

    // ---- what is allowed meanwhile

    /// <summary>Whether the player may touch this piece, and swap it with that one.</summary>
    public bool IsAllowMove(CellModel? cell, CellModel? with = null) => cell == null || _layer.Alive()?.Allows(cell, with) != false;

    /// <summary>Whether a step points at this cell.</summary>
    public bool CheckCellHighlight(CellModel cell) => _layer.Alive()?.HighlightCells.Contains(cell) == true;
}
