/*
 * Claims pieces of one colour one after another, shows a laser to each, and removes them once the
 * last laser has landed. Start picks the colour and the first list of targets; Update then moves
 * _phase from Opening, which the booster alone passes through, over Lasers and Charged to
 * Eliminating, with _timeCount restarted at each change. _targetElems is indexed by both
 * _targetIndex and the lasers in flight, while _lockedTargetElems keeps what was claimed so that
 * StartEliminate can unlock it. Drop lockers taken in Start and TrailTargets are given back in
 * Done.
 */
namespace Brisklume;

/// <summary>
/// A colour bomb: a laser goes to every piece of one colour, and then all of them go at once. Swapped with a special piece it first turns
/// them into such pieces, which go off one by one. Nothing that it needs falls on meanwhile.
/// </summary>
public sealed class ElimColorCmd : PieceCommand
{
    enum Phase { Opening, Lasers, Charged, Eliminating }

    const float OpeningExplodes = 1.2f, OpeningTime = GameConfig.COLOR_PROP_DELAY_TIME;

    /// <summary>Colours that a bomb that chooses by itself leaves to others.</summary>
    static readonly HashSet<ElementColor> _exceptColors = [];

    readonly CellModel _cell;

    /// <summary>The real bomb, if it still lies there; what it was swapped with.</summary>
    readonly ElementModel? _bomb, _other;
    readonly bool _isColorProp;
    readonly IReadOnlyList<MatchInfo> _bombsGen;

    /// <summary>Holds the bomb's cell, and claims the targets.</summary>
    readonly ElementModel _effectElem = ElementModel.CreateBomb(BombType.Color, ElementColor.None);

    readonly List<ElementModel> _lockedTargetElems = [];
    /// <summary>
    /// A list and not a set: a cell that was locked twice stands here twice, so Done takes off as
    /// many lockers as were put on.
    /// </summary>
    readonly List<CellModel> _lockCells = [];
    /// <summary>
    /// The target is an index into _targetElems, not the piece itself, since OnLaserArrived may put
    /// another piece in that place; the time is what is left of the flight.
    /// </summary>
    readonly List<(int target, float time)> _lasers = [];
    ColorBombShow? _show;
    List<ElementModel> _targetElems = [];
    ElementColor _targetColor;
    Phase _phase;
    float _timeCount;
    int _targetIndex;
    bool _opened, _isElimOneByOne;

    /// <summary>It was hit.</summary>
    public ElimColorCmd(ElementModel bomb) : this(bomb.row, bomb.col, bomb.color, false, null) => _bomb = bomb;

    /// <summary>It was swapped, and nothing matched.</summary>
    public ElimColorCmd(ElementModel bomb, ElementModel other) : this(bomb.row, bomb.col, other.color, false, null) => (_bomb, _other) = (bomb, other);

    /// <param name="isColorProp">The booster, which leaves the cell's own piece in place.</param>
    /// <param name="matches">Matches that the swap makes as well.</param>
    public ElimColorCmd(int row, int col, ElementColor color, bool isColorProp, IReadOnlyList<MatchInfo>? matches)
    {
        _cell = _grid.GetCellAt(row, col)!;
        (_isColorProp, _bombsGen) = (isColorProp, matches ?? []);
        // A piece without a colour of its own falls back on what the cell shows; if that is None
        // too, ChooseColor decides in Start.
        _targetColor = color != ElementColor.None ? color : _cell.showedColor;
        if (!isColorProp && _cell.element is { isColorBomb: true } bomb) _bomb = bomb;
    }

    /// <summary>
    /// True for a swap with a bomb that is no colour bomb. A fish doesn't count here, though it
    /// also makes the targets go off one by one.
    /// </summary>
    bool IsOtherElemComplex => _other is { isBomb: true, isColorBomb: false };

    /// <summary>
    /// The set is static and shared by all commands. Colours of level targets stay in it after a
    /// command ends, so it has to be emptied before they should stop counting.
    /// </summary>
    public static void Reset() => _exceptColors.Clear();

    public override void Start()
    {
        _cell.AddOneDropLocker();
        _effectElem.position = _cell.pos;
        // The placeholder is its own locker, and the same object locks the real bomb and the
        // targets, so one owner marks all that this command has claimed.
        _effectElem.elimLocker = _effectElem;
        if (_cell.element == null) _cell.ReplaceElement(_effectElem);
        else if (!_isColorProp) _cell.element.elimLocker = _effectElem;

        ChooseColor();
        RegisterBirths();
        _targetElems = _engine.GetColorBombTargets(_targetColor, null, IsOtherElemComplex);
        // A plain partner gets the first laser whatever its colour. It has to go in before the
        // first TrailTargets call, because later insertions would shift the indexes.
        if (_other != null && !IsOtherElemComplex) _targetElems.Insert(0, _other);
        // With nothing to shoot at, the colour is free for other bombs at once; otherwise
        // FireLasers frees it after the last laser.
        if (_targetElems.Count == 0) _exceptColors.Remove(_targetColor);
        _phase = _isColorProp ? Phase.Opening : Phase.Lasers;
        if (Effects is { } effects) _show = new(effects, _cell.pos, _bomb, _other, _isColorProp);
        SoundManager.RainbowBombBoomStep("Combine");
    }

    /// <summary>By itself it takes the most common colour that no target asks for and no other bomb has taken.</summary>
    void ChooseColor()
    {
        if (_targetColor != ElementColor.None) return;
        // Added anew on each call, because the fallback below may settle on a target's colour, and
        // the end of the lasers then takes that colour out of the set.
        foreach (var target in _engine.level?.targets ?? [])
            if (target is { type: ItemType.Element, color: not ElementColor.None }) _exceptColors.Add(target.color);
        _targetColor = _engine.GetMajorColor(_exceptColors, IsOtherElemComplex);
        if (_targetColor != ElementColor.None) _exceptColors.Add(_targetColor);
        else _targetColor = _engine.GetMajorColor(null, IsOtherElemComplex);
    }

    /// <summary>What the swap's matches form is born when their pieces go.</summary>
    void RegisterBirths()
    {
        // With a magic mirror the match is not born through its pieces; StartEliminate hands it to
        // EliminateMatches instead.
        if (_targetColor == ElementColor.MagicMirror) return;
        foreach (var match in _bombsGen)
            if (match is { complex: { } complex, complexFixedCell.element: { } parent }) _engine.AddDelayBornElement(parent, complex);
    }

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        _timeCount += deltaTime;
        if (_phase == Phase.Opening) Open();
        // Not an else: when Open ends the opening, the lasers phase begins in the same frame, with
        // the time at zero.
        if (_phase == Phase.Lasers) FireLasers(deltaTime);
        else if (_phase == Phase.Charged && _timeCount >= GameConfig.COLOR_DELAY_TIME) StartEliminate();
        else if (_phase == Phase.Eliminating) GoOff();
    }

    void Open()
    {
        if (!_opened && _timeCount >= OpeningExplodes)
        {
            _opened = true;
            _show?.Explode();
        }
        if (_timeCount < OpeningTime) return;
        (_phase, _timeCount) = (Phase.Lasers, 0);
    }

    void FireLasers(float deltaTime)
    {
        // Runs backwards so that RemoveAt doesn't skip a laser.
        for (var i = _lasers.Count - 1; i >= 0; i--)
        {
            _lasers[i] = (_lasers[i].target, _lasers[i].time - deltaTime);
            if (_lasers[i].time > 0) continue;
            var target = _lasers[i].target;
            _lasers.RemoveAt(i);
            OnLaserArrived(target);
        }
        // Whole intervals are taken off and the rest is kept, so a long frame sends several lasers
        // and the pace doesn't depend on the frame rate.
        while (_timeCount >= GameConfig.COLOR_START_TRAIL_INTERVAL)
        {
            _timeCount -= GameConfig.COLOR_START_TRAIL_INTERVAL;
            if (TrailTargets()) continue;
            // Pieces of the colour may have come in meanwhile.
            _targetElems = _engine.GetColorBombTargets(_targetColor, _targetElems, IsOtherElemComplex);
            if (TrailTargets()) continue;
            // Lasers still under way put off the end. The interval is already spent, so the search
            // for newcomers is repeated one interval later.
            if (_lasers.Count > 0) return;
            _exceptColors.Remove(_targetColor);
            if (_targetElems.Count > 0) _show?.Explode();
            (_phase, _timeCount) = (Phase.Charged, 0);
            return;
        }
    }

    /// <summary>Sends a laser to the next piece. Whether there was one.</summary>
    bool TrailTargets()
    {
        while (_targetIndex < _targetElems.Count)
        {
            var index = _targetIndex++;
            var target = _targetElems[index];
            // The swapped partner gets its laser even if it is dead or locked; other pieces in
            // that state are passed over for good, as the index has already moved on.
            if (target != _other && (target.isDead || target.isElimLocked)) continue;
            target.elimLocker = _effectElem;
            _lockedTargetElems.Add(target);
            if (_grid.GetCellAt(target.position) is { } cell)
            {
                cell.AddOneDropLocker();
                _lockCells.Add(cell);
            }
            var time = ReachTime(target.position);
            _lasers.Add((index, time));
            _show?.FireLaser(target, time);
            if (IsOtherElemComplex) _engine.CountElement(target);
            SoundManager.RainbowBombBoomStep("StartTrail");
            return true;
        }
        return false;
    }

    /// <summary>Lasers to farther cells take longer, in five steps.</summary>
    float ReachTime(GridPosition target) => target.DistanceTo(_cell.row, _cell.col) switch
    {
        < 4 => 0.1f,
        < 6 => 0.13333334f,
        < 8 => 0.2f,
        > 9 => 0.33333334f,
        _ => 0.26666668f,
    };

    void OnLaserArrived(int index)
    {
        var target = _targetElems[index];
        // With a bomb or a fish as partner, a living jelly becomes a piece of the partner's kind.
        // The new piece must take the old one's place in both lists: EliminateNext skips a target
        // that its cell no longer holds, and StartEliminate unlocks only what is in
        // _lockedTargetElems.
        if (_other is { isBomb: true } or { isFish: true } && target is { IsJellyOrMarkedJelly: true, isDead: false })
        {
            LevelController.current.Alive()?.OnCollectElementForCarEvent(target, 0);
            var born = _other.isFish ? ElementModel.CreateFish(_targetColor, BombType.None) : ElementModel.CreateBomb(KindOfOther(), ElementColor.None);
            born.isMadeByRainbow = !_other.isFish;
            _engine.ReplaceElement(target, born);
            _targetElems[index] = born;
            _lockedTargetElems[_lockedTargetElems.IndexOf(target)] = born;
        }
        _show?.LaserArrives(_targetElems[index]);
    }

    /// <summary>
    /// A line bomb's direction is drawn anew for each target, half and half; other bombs keep their
    /// kind.
    /// </summary>
    BombType KindOfOther() => !_other!.isStripedBomb ? (BombType)_other.subType : Rng.Value < 0.5f ? BombType.Horizontal : BombType.Vertical;

    void StartEliminate()
    {
        (_phase, _timeCount) = (Phase.Eliminating, 0);
        _show?.End();
        SoundManager.RainbowBombBoomStep("StartEliminate");
        EliminateSelf();
        // Unlocking must come before the blasts, since EliminateNext drops pieces that are still
        // locked.
        foreach (var target in _lockedTargetElems) target.elimLocker = null;
        // The first piece goes at once and GoOff does the rest. Otherwise all go in this frame,
        // and the emptied _targetElems lets GoOff finish after ELIMINATE_TIME.
        if (_other is { isBomb: true } or { isFish: true })
        {
            _isElimOneByOne = true;
            EliminateNext();
            return;
        }
        foreach (var target in _lockedTargetElems)
            if (target != _other) EliminateTarget(target);
        foreach (var match in _bombsGen)
            if (match is { complex: not null, containGift: true }) _engine.GiftComplex();
        if (_targetColor == ElementColor.MagicMirror && _bombsGen is [{ complex: not null }]) _engine.EliminateMatches(_bombsGen);
        _engine.StartSideEliminate();
        _engine.StartSideShake();
        _targetElems.Clear();
    }

    /// <summary>The bomb leaves the board, and with it what it was swapped with.</summary>
    void EliminateSelf()
    {
        if (_other != null)
        {
            _engine.SetCellRecvDelayTime(_grid.GetCellAt(_other.position), Engine.RecvDelay);
            if (_other.type == ElementType.Key) _engine.ElimElementKey(_other);
            else if (_other.type == ElementType.TrainTicket) _engine.ElimTrainTicket(_other);
            else RemoveView(_other);
        }
        if (_isColorProp) return;
        // Emptied only if the cell still holds the bomb or the placeholder; a piece that has
        // replaced them stays.
        if (_cell.element == _effectElem || _cell.element == _bomb) _cell.ReplaceElement(null);
        if (_bomb != null) _bomb.hp = 0;
        _engine.SetCellRecvDelayTime(_cell, Engine.RecvDelay);
        RemoveView(_bomb);
    }

    void EliminateTarget(ElementModel target)
    {
        if (_grid.GetCellAt(target.position) is not { } cell) return;
        // Cells of the mirror's single match are left to EliminateMatches, which StartEliminate
        // calls after this loop.
        if (_targetColor == ElementColor.MagicMirror && _bombsGen is [{ complex: not null } match] && match.matchCells.Contains(cell)) return;
        _engine.TryAddSideShake(cell.pos, null, 0.1f, 0.2f);
        _engine.EliminateCell(cell, ElimSource.Bomb | ElimSource.ColorBomb, jamSourceCell: _cell);
        // Where a new piece is born the cell is filled at once, so it gets no receive delay.
        if (_engine.GetDelayBornElement(target) is { } born) Bear(born, cell);
        else _engine.SetCellRecvDelayTime(cell, Engine.RecvDelay);
    }

    void Bear(ElementModel born, CellModel cell)
    {
        born.position = cell.pos;
        cell.AddElement(born);
        Board?.AddItem(AssetUtility.CreateElement(born));
    }

    void GoOff()
    {
        while (_isElimOneByOne && _targetElems.Count > 0 && _timeCount >= GameConfig.COLOR_TRIGGER_INTERVAL)
        {
            _timeCount -= GameConfig.COLOR_TRIGGER_INTERVAL;
            EliminateNext();
        }
        if (_targetElems.Count == 0 && _timeCount >= GameConfig.ELIMINATE_TIME) Done();
    }

    /// <summary>The last one first.</summary>
    void EliminateNext()
    {
        // Pieces that are gone, locked or moved are dropped without using up a turn: if the last
        // two of four are dead, one call removes three entries and sets off the second.
        while (_targetElems.Count > 0)
        {
            var target = _targetElems[^1];
            _targetElems.RemoveAt(_targetElems.Count - 1);
            if (target.isDead || target.isElimLocked || _grid.GetCellAt(target.position) is not { } cell || cell.element != target) continue;
            _engine.EliminateCell(cell, ElimSource.Bomb | ElimSource.ColorBomb, jamSourceCell: _cell);
            _engine.SetCellRecvDelayTime(cell, Engine.RecvDelay);
            _engine.StartSideEliminate();
            return;
        }
    }

    public override void Done()
    {
        CountExploded();
        foreach (var cell in _lockCells) cell.RemoveOneDropLocker();
        _cell.RemoveOneDropLocker();
        base.Done();
    }
}
