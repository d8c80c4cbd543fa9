/*
 * Turns boosters and the finale of a won level into commands for the board. UseProps records the
 * use and adds the booster's command, while the Trigger methods add the blasts themselves.
 * ShowGrandFinalBoom is a coroutine: it gathers the special pieces, swaps jellies for bombs at
 * growing delays, counts the remaining moves down alongside, and passes old and new bombs together
 * to TriggerJammingBomb.
 */
using System.Collections;

namespace Brisklume;

// Boosters, and the bonus of a won level: moves that are left become bombs, and everything special goes off.
public sealed partial class Engine
{
    const int CrossBombs = 5;
    const float PlaceTime = 0.4f, PlaceAhead = 0.3f, AfterLastBomb = 0.5f;

    /// <summary>Special pieces on the board of a won level, the most valuable first.</summary>
    List<ElementModel> _existBombs = [];

    public void UseProps(PropsType type, CellModel cell)
    {
        GamePlayTracker.Instance.TrackUsePropOperation(type, cell.row, cell.col);
        round.isUsedPropThisRound = true;
        AddCommand(type == PropsType.Spoon ? new UseSpoonCmd(cell) : new UsePropsCmd(cell, type));
        Unsettle();
        LevelLog?.AddPropUsed(type, 1);
        LevelController.current.Alive()?.HideSelectAnim();
    }

    /// <summary>What a booster does to the board.</summary>
    public void TriggerProp(CellModel cell, PropsType type, float delay)
    {
        // Only Cross and ColorBomb have a blast here; for another type nothing is added.
        if (type == PropsType.Cross) AddCommand(new ElimStripedCmd(cell.row, cell.col, BombType.Cross, ElementColor.None, null), delay);
        else if (type == PropsType.ColorBomb) AddCommand(new ElimColorCmd(cell.row, cell.col, ElementColor.None, true, null), delay);
    }

    /// <summary>A striped fish has landed.</summary>
    public void TriggerBarExplode(CellModel cell, BombType type, CellModel? jamSourceCell) =>
        AddCommand(new ElimStripedCmd(cell.row, cell.col, type, ElementColor.None, jamSourceCell));

    /// <summary>A square fish has landed.</summary>
    public void TriggerSquareExplode(CellModel cell, int power) => AddCommand(new ElimSquareNoColorCmd(cell, power));

    static int BombReward(ElementModel piece) => LevelSetConfig.Current.GetBombReward((BombType)piece.subType);

    List<ElementModel> SpecialPieces()
    {
        var found = new List<ElementModel>();
        // A special piece under an obstacle is left out, so the finale doesn't list it for
        // triggering.
        foreach (var cell in ActiveCells())
            if (cell is { obstacle: null, element: { isComplex: true } element }) found.Add(element);
        return found;
    }

    bool FindExistBombs()
    {
        // The sort is stable: pieces with equal rewards keep the order in which the cells were
        // walked.
        _existBombs = [.. SpecialPieces().OrderByDescending(BombReward)];
        return _existBombs.Count > 0;
    }

    void TriggerJammingBomb(float delay, List<ElementModel> pieces)
    {
        AddCommand(new TriggerBombCmd(pieces), delay);
        Unsettle();
    }

    /// <summary>Pauses between the moves that turn into bombs: they get shorter.</summary>
    static float Pause(int i) => i == 0 ? 0 : MathF.Max(GameConfig.JAMMING_TIME_MIN_TRIGGER_INTERVAL, GameConfig.JAMMING_TIME_MAX_TRIGGER_INTERVAL - 0.3f * i);

    public IEnumerator ShowGrandFinalBoom()
    {
        yield return null;
        // Checked after the frame's wait, because level and controller may have changed during it.
        if (_level == null || LevelController.current.Alive() is not { } controller) yield break;

        // True sorts before false, so colour bombs lead; the bombs made below are appended behind
        // all the old ones.
        var pieces = SpecialPieces().OrderByDescending(static e => e.isColorBomb).ToList();
        controller.topBar.Alive()?.ShowCashReward(LevelSetConfig.Current.PassLevelReward);
        var cells = controller.GetAvailableJammingTimeCells();
        var time = 0f;
        // Bounded by cells as well as moves: with 7 moves and 6 cells, five cross bombs and one
        // square bomb are made.
        for (var i = 0; i < Math.Min(cells.Count, _level.moves); i++)
        {
            time += Pause(i);
            var jelly = cells[i].element!;
            var bomb = ElementModel.CreateBomb(i < CrossBombs ? BombType.Cross : BombType.Square, jelly.color);
            pieces.Add(bomb);
            controller.OnCollectElementForCarEvent(jelly, time + 0.1f);
            // The first delay is 0 - 0.3, which is not above zero, so the Commander starts that
            // swap at once.
            AddCommand(new JammingTimeCmd(jelly, bomb, PlaceTime, JammingTimeCmd.Source.JammingTime), time - PlaceAhead);
        }
        var taken = 0f;
        // Runs over all moves, also those that found no cell. The bound is read anew each time, so
        // TakeMove must run later and not within the loop.
        for (var i = 0; i < _level.moves; i++)
        {
            taken += Pause(i);
            After(taken + 0.2f, TakeMove);
        }
        // Counts from the last swap's time; without any cells that is 0, and the old pieces are
        // triggered after 0.5.
        TriggerJammingBomb(time + AfterLastBomb, pieces);

        void TakeMove() => _level.moves--;
    }

    /// <summary>Puts a piece that the player brought along in the place of another.</summary>
    public void ReplaceElementWithEffect(ElementModel old, ElementModel born, float time, float delay) =>
        AddCommand(new JammingTimeCmd(old, born, time, JammingTimeCmd.Source.Undefined), delay);
}
