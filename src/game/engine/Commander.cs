namespace Brisklume;

/// <summary>
/// Runs the commands of a board, those of falling pieces before all others, and keeps cells closed for a while after a hit.
/// Commands may be added at any time, also from within another; one that fails is logged and ended, so that no board hangs.
/// </summary>
public sealed class Commander(Engine engine)
{
    readonly List<CellModel> _delayRecvCells = [];
    readonly Dictionary<CellModel, float> _delayRecvTimes = [];
    readonly Dictionary<BaseCommand, float> _waitingTimes = [];
    readonly List<BaseCommand> _moveElemCmds = [], _otherCmds = [], _delayStartCmds = [];
    readonly List<int> _finished = [];

    public bool isUpdating { get; private set; }

    /// <summary>Nothing runs, waits or keeps a cell closed. Bombs that wait for a settled board with their second blast don't count.</summary>
    public bool isEmpty => _moveElemCmds.Count == 0 && _otherCmds.Count == 0 && _delayRecvCells.Count == 0;

    /// <summary>Starts the command at once; with a delay after it; with <paramref name="delayStart"/> at the end of this frame's update.</summary>
    public void AddCommand(BaseCommand command, float delay = 0, bool delayStart = false)
    {
        (command is MoveElementCmd ? _moveElemCmds : _otherCmds).Add(command);
        if (delay > 0) _waitingTimes[command] = delay;
        else if (delayStart) _delayStartCmds.Add(command);
        else Start(command);
    }

    public void Update(float deltaTime)
    {
        isUpdating = true;
        UpdateCmds(_moveElemCmds, deltaTime);
        UpdateCmds(_otherCmds, deltaTime);
        for (var i = 0; i < _delayStartCmds.Count; i++) Start(_delayStartCmds[i]);
        _delayStartCmds.Clear();
        UpdateDelayRecvTimes(deltaTime);
        isUpdating = false;
    }

    /// <summary>What is added meanwhile waits for the next pass, and nothing is removed before the end of this one.</summary>
    void UpdateCmds(List<BaseCommand> commands, float deltaTime)
    {
        for (int i = 0, count = commands.Count; i < count; i++)
        {
            var command = commands[i];
            if (_waitingTimes.Count > 0 && _waitingTimes.TryGetValue(command, out var left))
            {
                if ((left -= deltaTime) > 0) _waitingTimes[command] = left;
                else
                {
                    _waitingTimes.Remove(command);
                    Start(command);
                }
                continue;
            }
            try { command.Update(deltaTime); }
            catch (Exception e) { End(command, e); }

            if (command.isDone) _finished.Add(i);
        }
        for (var i = _finished.Count - 1; i >= 0; i--) commands.RemoveAt(_finished[i]);
        _finished.Clear();
    }

    static void Start(BaseCommand command)
    {
        try { command.Start(); }
        catch (Exception e) { End(command, e); }
    }

    static void End(BaseCommand command, Exception e)
    {
        Log.Error($"{command} failed", e);
        if (command.isDone) return;
        try { command.Done(); }
        catch (Exception again)
        {
            Log.Error($"{command} failed at its end", again);
            if (!command.isDone) command.Finish();
        }
    }

    /// <summary>Of two delays for one cell the longer one counts, never their sum.</summary>
    public void SetCellRecvDelayTime(CellModel cell, float delay)
    {
        if (_delayRecvTimes.TryAdd(cell, delay)) _delayRecvCells.Add(cell);
        else _delayRecvTimes[cell] = MathF.Max(delay, _delayRecvTimes[cell]);
    }

    public bool IsContainDelayRecvs(CellModel cell) => _delayRecvTimes.ContainsKey(cell);

    void UpdateDelayRecvTimes(float deltaTime)
    {
        for (var i = _delayRecvCells.Count - 1; i >= 0; i--)
        {
            var cell = _delayRecvCells[i];
            var left = _delayRecvTimes[cell] - deltaTime;
            if (left > 0)
            {
                _delayRecvTimes[cell] = left;
                continue;
            }
            _delayRecvCells.RemoveAt(i);
            _delayRecvTimes.Remove(cell);
            engine.SetCellAllowReceive(cell);
        }
    }
}
