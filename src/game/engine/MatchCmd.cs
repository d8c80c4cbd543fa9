/*
 * Carries out one match over time. Start either eliminates the cells plainly, converts a mirror
 * match and ends at once, or gathers the pieces around the birth cell. Update then counts the
 * time, shows the special piece on the way and calls Done, which puts that piece on the board. A
 * filled _complexParts marks the gathering path for Update and Done.
 */
using WqKit;

namespace Brisklume;

/// <summary>
/// Eliminates a match. Pieces that form a special one gather in its cell; it is seen after a tenth of a second, but lies on the board only
/// at the end, and until then its cell takes no falling piece.
/// </summary>
public sealed class MatchCmd(MatchInfo info) : PieceCommand
{
    const float FormTime = 0.4f, ShowAfter = 0.1f, GatherScale = 0.7f, MirrorRecvDelay = ElimStripedCmd.MAGIC_MIRROR_DELAY + 0.1f;

    /// <summary>The pieces that become the special one.</summary>
    List<ElementModel>? _complexParts;

    CellModel? _jamSourceCell;
    bool _shown;
    float _timeTotal, _timeCount;

    public override void Start()
    {
        _jamSourceCell = Engine.hasJamInCellArrays([.. info.matchCells]);
        // Three cells are eliminated plainly even if a special piece is given.
        if (info.complex == null || info.matchCells.Count == Matcher.MIN_MATCH_COUNT) Eliminate(Engine.RecvDelay);
        else if (info.color == ElementColor.MagicMirror)
        {
            // Conversion comes before elimination. Done follows at once, so here the delay only
            // holds back falling pieces and does not prolong the command.
            MirrorBombs.Convert(info);
            Eliminate(MirrorRecvDelay);
            Done();
        }
        else Gather(info.complexFixedCell!);
    }

    void Eliminate(float recvDelay)
    {
        HitWalls();
        _timeTotal = recvDelay;
        foreach (var cell in info.matchCells)
        {
            _engine.EliminateCell(cell, ElimSource.Match, jamSourceCell: _jamSourceCell);
            _engine.SetCellRecvDelayTime(cell, recvDelay);
        }
    }

    void HitWalls()
    {
        foreach (var wall in _grid.GetRectBorders(info.matchCells, false)) _engine.EliminateBorder(wall);
    }

    void Gather(CellModel birth)
    {
        HitWalls();
        _timeTotal = FormTime;
        _complexParts = [];
        foreach (var cell in info.matchCells)
        {
            // A piece gathers only if it is a jelly and no obstacle shields it. Other cells of the
            // match are hit in the usual way, not silently.
            var merges = cell.obstacle is null or { isPassElim: true } && cell.element is { IsJellyOrMarkedJelly: true };
            // The piece is noted before its cell is eliminated, as its view is moved only after
            // the loop.
            if (merges) _complexParts.Add(cell.element!);
            _engine.EliminateCell(cell, ElimSource.Match, elimSilently: merges, _jamSourceCell);
            // The birth cell gets no fixed delay; it is set to wait below, until Done fills it.
            if (cell != birth) _engine.SetCellRecvDelayTime(cell, FormTime);
        }
        foreach (var part in _complexParts) MoveTo(birth, part);
        birth.WaitToReceive();
    }

    void MoveTo(CellModel birth, ElementModel part)
    {
        if (ViewOf(part) is not { } view) return;
        view.ShowGroup();
        var at = view.Object.LocalPosition;
        WqFiniteTimeAction gather = new WqScaleTo(GameConfig.COMPLEX_GATHER_TIME, view.Object.LocalScale.X * GatherScale);
        // A piece already at the birth cell only shrinks and fades. Columns are x and rows are y;
        // the depth is kept.
        if (part.position != birth.pos) gather = new WqSpawn(new WqMoveTo(GameConfig.COMPLEX_GATHER_TIME, new(birth.col, birth.row, at.Z)), gather);
        view.Object.RunActions(gather, new WqSpineFadeOut(GameConfig.COMPLEX_GATHER_TIME));
    }

    public override void Update(float deltaTime)
    {
        // Without this guard a further update would call Done again and add the special piece
        // twice.
        if (isDone) return;
        _timeCount += deltaTime;
        // Showing is checked before ending, so one long step of 0.5 seconds, past both 0.1 and
        // 0.4, still shows the piece before it is added.
        if (_complexParts != null && !_shown && _timeCount >= ShowAfter) ShowComplex(info.complex!);
        if (_timeCount >= _timeTotal) Done();
    }

    void ShowComplex(ElementModel complex)
    {
        _shown = true;
        // The position is set before the view is created from the piece.
        complex.position = info.complexFixedCell!.pos;
        if (Board is { } board)
        {
            var view = AssetUtility.CreateElement(complex);
            board.AddItem(view);
            Effects?.PlayComplexBornEffect(view);
            if (complex.isBomb && !info.containGift) Effects?.ShowCollectBombEffetForActivity(view);
        }
        if (info.containGift) _engine.GiftComplex();
        else if (complex.isBomb && LevelController.current.Alive() is { levelLog: { } log } level)
        {
            // The log counts created bombs only while the level is being played; the event's count
            // below has no such condition.
            if (level.PlayStep == LevelPlayStep.Playing) log.bombCreated++;
            log.AddOneBombForEventC();
        }
    }

    public override void Done()
    {
        if (_complexParts != null)
        {
            if (Board is { } board)
                foreach (var part in _complexParts)
                    if (board.GetElement(part) is { } view) board.DestroyItem(view, true);
            // This also runs without a view. It comes before base.Done, so the piece lies in its
            // cell when the command ends.
            info.complexFixedCell!.AddElement(info.complex!);
        }
        base.Done();
    }
}
