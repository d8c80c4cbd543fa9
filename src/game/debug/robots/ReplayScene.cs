using WqKit;

namespace Brisklume;

/// <summary>
/// Shows the makers how a level was played. All that happened follows from its record, so the level itself is played again, in its scene, and each
/// board is compared with the recorded one. Nothing of it counts for the player.
/// </summary>
public sealed class ReplayScene : Component
{
    const string Template = "Debug/Replay";

    /// <summary>So long the piece that is moved next is marked.</summary>
    const float PauseBeforeMove = 0.6f;

    /// <summary>How many times as fast it plays at most, and how fast it comes to a move that was played before.</summary>
    const int Fastest = 8, Hurried = 32;

    static readonly Color OfSwap = Color.White, OfNextSwap = Color.Parse("#ffc62e");

    public static ReplayScene? Instance { get; private set; }

    public Text stateText, operationText, playText, speedRate;

    WqJSONObject _record;
    List<GridStateItem> _boards;
    List<OperationItem> _operations;
    LevelStatus _status;
    int _next, _compared, _speed = 1;

    /// <summary>Up to this move it hurries.</summary>
    int _until;
    float _pause;
    bool _isPlaying = true, _hasStep;

    /// <summary>Holds a mark for each swap that would do something.</summary>
    SceneObject? _swaps;

    public int Seed { get; private set; }
    public int Chance { get; private set; }

    /// <summary>The move after which the board wasn't the recorded one, so that nothing more can follow; none while all are. The level may have been changed since.</summary>
    public int? DiffersSince { get; private set; }

    /// <summary>Everything has been played, and all boards have been compared.</summary>
    public bool IsOver => _next == _operations.Count && _compared == _boards.Count;

    static GamePlayTracker Recorder => GamePlayTracker.Instance;
    static GameManager Game => GameManager.Instance!;

    /// <summary>Shows the last level that was played, also in an earlier run. What keeps it from doing so, or nothing.</summary>
    public static string? Open()
    {
        if (Game.IsBetweenScenes) return Cheat.IsGone(false);
        if (Instance.Alive() != null) return "it is being shown";
        if (Moves().Count == 0 && !Recorder.ReadLast() || Moves().Count == 0) return "no level has been played yet";
        if (GameConfig.Instance!.GetLevel(Recorder.Level) == null) return $"there is no level {Recorder.Level} any more";
        if (LevelRobot.IsSimulating) LevelRobot.Instance!.Stop();
        AssetUtility.InstantiatePrefab(Template);
        return null;
    }

    /// <summary>A board without moves deals its pieces anew by itself.</summary>
    static List<OperationItem> Moves() => Recorder.ReplayDataOperation.FindAll(static o => o.OperType != OperationType.Shuffle);

    protected override void OnCreate()
    {
        Instance = this;
        Object.Keep();
        _record = Recorder.GetJSONData();
        // A level that is still being played adds nothing more to it.
        Recorder.ParseJSONData(_record);
        (_boards, _operations, Seed, Chance) = (Recorder.ReplayDataGridState, Moves(), Recorder.seedId, Recorder.Chance);
        Recorder.active = true;
        // Longer steps would let pieces fall otherwise.
        Clock.Scale = 1;
        Again();
    }

    protected override void OnDestroy()
    {
        if (!ReferenceEquals(Instance, this)) return;
        Instance = null;
        Clock.StepsAtOnce = 1;
        Recorder.ParseJSONData(_record);
    }

    // ---- its buttons

    public void Again() => Begin(0);

    /// <summary>One move back, and there it waits. The level is played again up to there, unless it is still on its way.</summary>
    public void PriorStep()
    {
        var prior = Math.Max(_next, _until) - 1;
        if (prior < 0) return;
        (_isPlaying, _hasStep) = (false, false);
        // What was placed together is one move.
        while (prior > 0 && _operations[prior].OperType == OperationType.Placed && _operations[prior - 1].OperType == OperationType.Placed) prior--;
        if (_next <= prior) _until = prior;
        else Begin(prior);
    }

    void Begin(int until)
    {
        var status = new LevelStatus(Game.User!, Recorder.Level, LevelGroupType.Other);
        if (!Game.GotoLevelScene(status.Level, status)) return;
        (_status, _next, _until, _compared, _pause, DiffersSince) = (status, 0, until, 0, 0, null);
        Describe();
    }

    public void PlayOrPause()
    {
        _isPlaying = !_isPlaying;
        Describe();
    }

    /// <summary>One move, and then it waits.</summary>
    public void NextStep()
    {
        (_isPlaying, _hasStep) = (false, true);
        Describe();
    }

    public void Faster()
    {
        _speed = _speed < Fastest ? _speed * 2 : 1;
        Describe();
    }

    public void Close() => Game.GotoMapScene();

    // ---- what it does

    protected override void OnUpdate()
    {
        if (!ReferenceEquals(Game.CurrLevelStatus, _status))
        {
            // The maker has gone elsewhere.
            Object.Destroy();
            return;
        }
        if (Game.HasLoadingScene || LevelController.current.Alive() is not { isReplay: true } level) return;
        Compare();
        if (DiffersSince != null) _until = 0;
        Clock.StepsAtOnce = _until > 0 ? Hurried : _speed;
        if (!level.IsOperableBasically || Engine.Instance.isRoundRunning) return;
        if (_next >= _until) _until = 0;
        if (!_isPlaying && !_hasStep && _until == 0)
        {
            Pause(level.currGridView!);
            return;
        }
        Continue();
        if (_next < _operations.Count && DiffersSince == null) GoOn(level);
    }

    void GoOn(LevelController level)
    {
        if (_until == 0)
        {
            if (_pause == 0 && _operations[_next] is { OperType: OperationType.Swap or OperationType.Tap } move) level.currGridView?.ShowSelect(At(move.r1, move.c1));
            _pause += Clock.Delta;
            if (_pause < PauseBeforeMove) return;
        }
        (_pause, _hasStep) = (0, false);
        level.HideSelectAnim();
        Play(level, _operations[_next++]);
        Describe();
    }

    /// <summary>Shows what the player could have done, and in another colour what he did.</summary>
    void Pause(Grid board)
    {
        if (_swaps != null) return;
        _swaps = new("Swaps", board.GetHolder(GridHolderType.Guides));
        var next = _next < _operations.Count && _operations[_next] is { OperType: OperationType.Swap } move ? (At(move.r1, move.c1), At(move.r2, move.c2)) : default;
        foreach (var pair in Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange) ?? [])
        {
            var (from, to) = (pair.activeCell, pair.passiveCell);
            MakersView.AddLine(_swaps, next == (from, to) || next == (to, from) ? OfNextSwap : OfSwap, Towards(from, to), Towards(to, from));
        }

        // From one piece into the other, without hiding them.
        static Vector2 Towards(CellModel cell, CellModel other) => Vector2.Lerp(new(cell.col, cell.row), new(other.col, other.row), 0.2f) * Picture.PixelsPerUnit;
    }

    void Continue()
    {
        _swaps.Alive()?.DestroyNow();
        _swaps = null;
    }

    void Compare()
    {
        for (var boards = Recorder.ReplayDataGridState; _compared < Math.Min(boards.Count, _boards.Count);)
        {
            var (now, then) = (boards[_compared], _boards[_compared]);
            _compared++;
            if (!now.State.AsSpan().SequenceEqual(then.State) || !now.targets.SequenceEqual(then.targets)) DiffersSince ??= _next;
            Describe();
        }
    }

    static CellModel At(int row, int col)
    {
        var grid = Engine.Instance.grid;
        return grid.GetCellAt(row + grid.activeRange.minRow, col + grid.activeRange.minCol)!;
    }

    void Play(LevelController level, OperationItem move)
    {
        switch (move.OperType)
        {
            case OperationType.Swap:
                level.DoSwap(At(move.r1, move.c1), At(move.r2, move.c2));
                break;
            case OperationType.Booster when move.propIdx == PropsType.Add5Moves:
                LevelBottomBarItem.AddMoves(level.level!);
                break;
            case OperationType.Booster:
                Engine.Instance.UseProps(move.propIdx, Engine.Instance.grid.GetCellAt(move.r1, move.c1)!);
                break;
            case OperationType.Tap:
                Engine.Instance.TriggerBombByClick(At(move.r1, move.c1));
                break;
            case OperationType.Placed:
                // They came together.
                for (_next--; _next < _operations.Count && _operations[_next] is { OperType: OperationType.Placed } placed; _next++)
                    LevelController.Place(At(placed.r1, placed.c1), ElementModel.CreateBomb((BombType)placed.r2, ElementColor.None), placed.c2);
                Engine.Instance.isStable = false;
                break;
            case OperationType.Moves:
                level.level!.moves += move.r1;
                level.PlayOn(move.r1);
                break;
            case OperationType.Dealing:
                level.CheatShuffle();
                break;
        }
    }

    void Describe()
    {
        stateText.Content = DiffersSince is { } move ? $"<color=#b3261e>Not the recorded board since move {move}</color>" : "The board is the recorded one";
        operationText.Content = $"Level {_status.Level}   Move {_next} / {_operations.Count}   {Doing}";
        playText.Content = _isPlaying ? "Pause" : "Play";
        speedRate.Content = $"{_speed}X";
    }

    string Doing => _next == 0 ? "" : !IsOver ? $"{_operations[_next - 1].OperType}" : (GameResult)_record.GetInt("r", 0) switch
    {
        GameResult.Pass => "Won",
        GameResult.Fail => "Lost",
        _ => "Left",
    };
}
