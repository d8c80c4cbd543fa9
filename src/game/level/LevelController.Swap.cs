/*
 * Carries a swap from two chosen cells to its end. DoSwap asks the engine whether the pair does
 * anything and starts the movement; after SWAP_TIME either Commit carries it out or SwapBack
 * returns the pieces. _isSwapping stays set until one of them has finished, which keeps
 * IsOperableBasically false and so holds off another swap. Of the two endings only Commit costs a
 * move.
 */
using WqKit;

namespace Brisklume;

// Two pieces change places. If it does nothing, they change back.
public sealed partial class LevelController
{
    bool _isSwapping, _isPlayCountAdded;

    /// <summary>For the robot and tests: swaps two neighbours. Whether it does anything.</summary>
    public bool DoSwap(CellModel from, CellModel to)
    {
        if (!IsOperableBasically) return false;
        (_swapActiveCell, _swapPassiveCell) = (from, to);
        return DoSwap();
    }

    /// <summary>
    /// Both cells must be set. The result is known at once, while the pieces are still moving.
    /// </summary>
    bool DoSwap()
    {
        var (active, passive) = (_swapActiveCell!, _swapPassiveCell!);
        (_swapActiveCell, _swapPassiveCell) = (null, null);
        var direction = new Vector2(passive.col - active.col, passive.row - active.row);
        // Leaves before _isSwapping is set, so the player can act again without waiting.
        if (Engine.grid.IsBorderBlock(active, passive))
        {
            Animate(active, view => view.ShowBorderBlockAnim(direction));
            SoundManager.SwapFail();
            return false;
        }
        // Only the pulsing ends here: _swapHintPair is kept, so SwapBack can show the same hint
        // again.
        HideSwapHintAim();
        _isSwapping = true;
        GamePlayTracker.Instance.DealChance();
        var pair = Engine.TrySwapping(active, passive);
        GamePlayTracker.Instance.TrackExchangeOperation(active, passive, pair != null);
        if (pair != null) TutorManager.Instance?.TutoDone();
        Animate(active, view => view.ShowMoveAnim(true, direction));
        Animate(passive, view => view.ShowMoveAnim(false, -direction));
        EffectController.current?.ShowSwap(active.pos, passive.pos, pair != null);
        if (pair == null) SoundManager.SwapFail();
        else SoundManager.SwapAction();
        After(GameConfig.SWAP_TIME, () =>
        {
            if (pair != null) Commit(pair);
            else SwapBack(active, passive, direction);
        });
        return pair != null;
    }

    void Animate(CellModel cell, Action<ItemView> play)
    {
        // Without a view nothing is shown, but the swap itself still runs.
        if (currGridView is not { } views) return;
        if (views.GetElement(cell.element) is { } piece) play(piece);
        if (views.GetObstacle(cell.obstacle) is { } obstacle) play(obstacle);
    }

    void Commit(SwapablePair pair)
    {
        // Comes before DoSwapping because Animate finds a view through what its cell holds now;
        // each piece arrives at the other's place.
        Animate(pair.activeCell, view => view.ShowArrived(pair.passiveCell.pos));
        Animate(pair.passiveCell, view => view.ShowArrived(pair.activeCell.pos));
        Engine.DoSwapping(pair);
        ModelBinder.OnPropChanged(nameof(ModelPropKey.SuccessfulSwitch), null);
        _isSwapping = false;
        level!.moves--;
        // Must follow the decrement, since the earlier number is reckoned back from the new one:
        // with 9 left, 9 - (-1) gives 10.
        TellOfMoves(-1, TrackAddFiveDetailActionType.UseOneStep);
        AddLevelPlayCount();
    }

    void SwapBack(CellModel active, CellModel passive, Vector2 direction)
    {
        Animate(active, view => view.ShowMoveBackAnim(false, -direction));
        Animate(passive, view => view.ShowMoveBackAnim(true, direction));
        After(GameConfig.SWAP_TIME, () =>
        {
            Animate(active, view => view.ShowArrived(active.pos));
            Animate(passive, view => view.ShowArrived(passive.pos));
            _isSwapping = false;
            // An explanation may have ended with this swap, and left the rest, or the next one, to its end.
            if (currGridView != null && _swapHint == null && !inTutor) ExplainOrGoOn();
            else ShowSwapHintAnim();
        });
    }

    public bool IsPlayCountAdded => _isPlayCountAdded;

    /// <summary>This attempt counts, once.</summary>
    void AddLevelPlayCount()
    {
        // Swaps, tapped bombs and the end of a round can all lead here; only the first call raises
        // PlayCount.
        if (_isPlayCountAdded) return;
        _isPlayCountAdded = true;
        if (Status is { } status) status.PlayCount++;
    }
}
