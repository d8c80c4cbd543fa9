/*
 * Plays match levels unattended at an adjustable speed. Play finds the current level in the list,
 * sets the clock and starts PlayLevel, which makes swaps through DoSimSwap until the level is
 * complete, out of moves or gone. The event for a starting level calls SimulatePlay again, and
 * that carries the robot from one level to the next. The flag _isSimulating governs the routine
 * and the speed, while _simLvIndex remembers the place in the list.
 */
using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>Plays levels by itself, one after another, as a player would: it picks a useful swap and makes it. Its panel is for the makers.</summary>
public sealed class LevelRobot : Component
{
    /// <summary>
    /// The pauses are in seconds; MiddleOfSlider is a position on the slider.
    /// </summary>
    const float FirstPause = 1.2f, PauseBeforeSwap = 0.5f, PauseAfterLevel = 4, MiddleOfSlider = 0.5f;

    public static LevelRobot? Instance { get; private set; }
    /// <summary>
    /// Also false when there is no robot, since the pattern doesn't match null.
    /// </summary>
    public static bool IsSimulating => Instance.Alive() is { _isSimulating: true };

    /// <summary>
    /// The speeds at the slider's ends 0 and 1. With these defaults, 0 and 2, its middle gives the
    /// normal speed of 1.
    /// </summary>
    public float minTimeScale, maxTimeScale = 2;
    public SceneObject rootObj;
    public Button playOrStopButton;
    public Text levelIdText, stopOrPlayText;
    public Toggle autoNextLevel, alwayWin;
    public Slider sliderTimeScale;

    bool _isSimulating, _isVisible;
    /// <summary>
    /// A position in Levels, not the id of a level.
    /// </summary>
    int _simLvIndex;

    /// <summary>After a level comes the next one, not the same again.</summary>
    public bool simNextLevel => autoNextLevel.On;

    /// <summary>
    /// When the same level is repeated there is always another. Otherwise, of 10 levels, index 8
    /// still has a next one and index 9 has none.
    /// </summary>
    public bool HasNextLevel => !simNextLevel || _simLvIndex + 1 < Levels.Count;

    static IReadOnlyList<int> Levels => GameConfig.Instance!.levelIdList;

    protected override void OnCreate()
    {
        // A second robot removes itself before it registers or connects anything, so the first
        // keeps the event and the panel.
        if (Instance.Alive() != null)
        {
            Object.Destroy();
            return;
        }
        Instance = this;
        Object.Keep();
        EventManager.RegisterEvent(LevelController.LEVEL_DOSTART_EVENT, LevelDoStart);
        playOrStopButton.Clicked += () =>
        {
            if (_isSimulating) Stop();
            else Play();
        };
        // Set silently and before the handler is attached, so that creating the robot leaves the
        // clock alone.
        sliderTimeScale.Set(MiddleOfSlider, tell: false);
        sliderTimeScale.Changed += _ => SetTimeScale();
        RefreshVisible();
    }

    protected override void OnDestroy()
    {
        // A rejected second robot is destroyed too, and mustn't clear Instance, which belongs to
        // the first.
        if (!ReferenceEquals(Instance, this)) return;
        EventManager.UnregisterEvent(LevelController.LEVEL_DOSTART_EVENT, LevelDoStart);
        Instance = null;
    }

    void LevelDoStart()
    {
        RefreshVisible();
        SimulatePlay();
    }

    public void Play()
    {
        RefreshCurrentSimLvIndex();
        // Must precede SimulatePlay, which does nothing while the flag is off.
        Run(true);
        SimulatePlay();
    }

    /// <summary>
    /// The routine isn't cut off: PlayLevel ends when it next checks the flag.
    /// </summary>
    public void Stop() => Run(false);

    void Run(bool simulating)
    {
        _isSimulating = simulating;
        stopOrPlayText.Content = simulating ? "STOP" : "PLAY";
        // Starting applies the slider's position, stopping returns the clock to normal speed.
        if (simulating) SetTimeScale();
        else Clock.Scale = 1;
    }

    void SetTimeScale()
    {
        // With the limits 0 and 2, the slider at 0.25 gives 0.5. When the robot is idle, moving
        // the slider changes nothing until Run applies it.
        if (_isSimulating) Clock.Scale = minTimeScale + (maxTimeScale - minTimeScale) * sliderTimeScale.Value;
    }

    void SimulatePlay()
    {
        if (_isSimulating) StartRoutine(PlayLevel());
    }

    IEnumerator PlayLevel()
    {
        yield return Wait.Seconds(FirstPause);
        // The controller and its level are fetched anew in each round, so the loop also ends when
        // the scene has changed.
        while (_isSimulating && LevelController.current.Alive() is { level: { isComplete: false } level } controller)
        {
            // Being out of moves counts only once the running round is over, as that one may still
            // complete the level.
            if (level.moves <= 0 && !alwayWin.On && !Engine.Instance.isRoundRunning)
            {
                if (HasNextLevel)
                {
                    yield return Wait.Seconds(PauseAfterLevel);
                    RestartSimLv();
                }
                else
                {
                    Stop();
                    controller.CheatLevelOverRobot();
                }
                yield break;
            }
            // The && binds first: the basic test is enough only while alwayWin is on.
            if (controller.IsOperatable(checkRobot: false) || alwayWin.On && controller.IsOperableBasically)
            {
                yield return Wait.Seconds(PauseBeforeSwap);
                // Tested again because the controller may have gone during the pause.
                if (controller.Alive() != null) DoSimSwap(controller);
            }
            // Gives the game a frame in each round; without it a board that can't be played yet
            // would hold the loop forever.
            yield return null;
        }
    }

    /// <summary>Makes the best swap that the board has, or sets off its best bomb. Whether there was any.</summary>
    public static bool DoSimSwap(LevelController controller)
    {
        var (engine, level) = (Engine.Instance, controller.level!);
        if (engine.GetAllSwapablePairs(engine.grid.activeRange) is { Count: > 0 } pairs)
        {
            // A special swap is taken only if it comes first, so the order of the list counts.
            // After that comes the first pair with a useful match on either side, and failing that
            // a random one.
            var best = pairs[0].type > SwapType.Normal ? pairs[0] : pairs.Find(pair => IsUseful(pair.activeMatchInfo) || IsUseful(pair.passiveMatchInfo)) ?? pairs[Rng.Range(0, pairs.Count)];
            return controller.DoSwap(best.activeCell, best.passiveCell);
        }
        // Reached only when no pair can be swapped. Without bombs the result is false.
        return engine.grid.GetSortedBombs() is [var bomb, ..] && engine.TriggerBombByClick(bomb);

        // A match is useful when its estimate isn't 0, or when one of its cells has a music note
        // somewhere above it.
        bool IsUseful(MatchInfo? match) => match != null && (AI.EstimateEliminateResult(match.matchCells, level) != 0 || match.matchCells.Any(LiesBelowNote));

        static bool LiesBelowNote(CellModel cell)
        {
            // Follows prev to its end, starting above the cell, so a note in the cell itself
            // doesn't count.
            for (var above = cell.prev; above != null; above = above.prev)
                if (above.element is { type: ElementType.MusicNote }) return true;
            return false;
        }
    }

    /// <summary>After a while the next level begins.</summary>
    public void SimRestartLv() => After(PauseAfterLevel, RestartSimLv);

    void RestartSimLv()
    {
        // Without simNextLevel the index stays, and the same level is loaded again. Past the last
        // level it equals the count, and only the message follows.
        if (simNextLevel) _simLvIndex++;
        if (_simLvIndex < Levels.Count) GameManager.Instance!.GotoLevelScene(Levels[_simLvIndex]);
        else WqDebug.LogError("All level run over...");
    }

    /// <summary>What keeps it from doing so, or nothing.</summary>
    public string? PlayNextLevel()
    {
        RefreshCurrentSimLvIndex();
        if (_simLvIndex + 1 >= Levels.Count) return "this is the last one";
        // The index moves on only after the change of scene was accepted, so a refusal leaves it
        // at the current level. The routines of the level being left are then stopped, and
        // LevelDoStart begins a new one.
        if (!GameManager.Instance!.GotoLevelScene(Levels[_simLvIndex + 1])) return Cheat.IsGone(false);
        _simLvIndex++;
        StopRoutines();
        return null;
    }

    void RefreshCurrentSimLvIndex()
    {
        // A level that isn't in the list leaves the index as it was; if one is listed twice, the
        // first place counts.
        var current = GameManager.Instance!.currLevel;
        for (var i = 0; i < Levels.Count; i++)
            if (Levels[i] == current)
            {
                _simLvIndex = i;
                return;
            }
    }

    public void SwitchVisibleState()
    {
        _isVisible = !_isVisible;
        RefreshVisible();
    }

    void RefreshVisible()
    {
        rootObj.SetActive(_isVisible);
        // The id is written only while the panel is shown, so showing it has to come through here
        // to bring the text up to date.
        if (_isVisible && LevelController.current.Alive()?.level is { } level) levelIdText.Content = $"{level.id}";
    }

    /// <summary>Until the next level starts.</summary>
    public void Hide() => rootObj.SetActive(false);
}
