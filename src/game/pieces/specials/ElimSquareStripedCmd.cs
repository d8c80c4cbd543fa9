/*
 * Runs two sweeps of three lanes from the first bomb's cell, the rows after MergeTime and the
 * columns SecondSweep later. Whether _rows and _columns are null tells Update which stage it is
 * in, and _timeCount restarts with each sweep. Both sweeps report their cells to Hit, which
 * shakes, eliminates and closes them.
 */
using WqKit;

namespace Brisklume;

/// <summary>A cross bomb with a square or line bomb: three rows go, and then three columns.</summary>
public sealed class ElimSquareStripedCmd(ElementModel first, ElementModel second, CellModel? jamSourceCell) : PieceCommand
{
    const int Lanes = 3;
    const float MergeTime = 0.2f, SecondSweep = 0.6f, RecvDelay = 0.4f, ShakeMagnitude = 0.2f, ShakeTime = 0.2f;

    /// <summary>The middle stays closed until the second sweep has passed as well.</summary>
    const float MiddleRecvDelay = SecondSweep + 2 / 19f;

    Sweep? _rows, _columns;
    float _timeCount;

    public override void Start()
    {
        ViewOf(first)?.Object.RunActions(new WqScaleTo(MergeTime, 1.5f), new WqScaleTo(0, 0));
        ViewOf(second)?.Object.RunAction(new WqScaleTo(MergeTime, 0));
        Effects?.ShowCommonCombination(new(first.col, first.row, 0), quickly: true);
        Effects?.ShowLargeStripedBomb(first.row, first.col, true, MergeTime);
        Effects?.ShowLargeStripedBomb(first.row, first.col, false, MergeTime + SecondSweep);
        SoundManager.LargePlusSmallCombo();
    }

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        _timeCount += deltaTime;
        if (_rows == null)
        {
            if (_timeCount < MergeTime) return;
            _rows = NewSweep(true);
            _timeCount = 0;
            SoundManager.SquareStripedBombExplode();
        }
        // Reached in the frame that creates the rows too, so that sweep is first advanced at time
        // zero. The rows get their last advance in the frame that creates the columns.
        if (_columns == null)
        {
            Sweep.Advance(_engine, _timeCount, _rows);
            if (_timeCount < SecondSweep) return;
            _columns = NewSweep(false);
            _timeCount = 0;
            SoundManager.SquareStripedBombExplode();
        }
        Sweep.Advance(_engine, _timeCount, _columns);
        // The sweep may be over before its effect is, so both are waited for.
        if (_columns.IsOver && _timeCount >= GameConfig.STRIPED_EXPLODE_TIME) Done();
    }

    Sweep NewSweep(bool horizontal) => new(_engine, first.position, horizontal, Lanes, jamSourceCell, (cell, jam) => Hit(cell, jam, horizontal));

    void Hit(CellModel cell, CellModel? jamSource, bool horizontal)
    {
        var (dRow, dCol) = (cell.row - first.row, cell.col - first.col);
        // The outer lanes push what lies beside them.
        var push = horizontal ? new Vector2(0, dRow) : new(dCol, 0);
        // A cell in the middle lane has offset 0 and pushes nothing; in the row above or below,
        // the push is one step away from the middle.
        if (push != default) _engine.TryAddSideShake(cell.pos, [push], ShakeMagnitude, ShakeTime);
        _engine.EliminateCell(cell, ElimSource.Bomb, jamSourceCell: jamSource);
        // The three by three cells in the middle are hit by both sweeps. In the first they are
        // closed for 0.6 + 2/19, about 0.71 s, so that nothing falls in before the columns pass.
        _engine.SetCellRecvDelayTime(cell, horizontal && Math.Abs(dRow) <= 1 && Math.Abs(dCol) <= 1 ? MiddleRecvDelay : RecvDelay);
    }

    public override void Done()
    {
        CountExploded(2);
        RemoveView(first);
        RemoveView(second);
        base.Done();
    }
}
