/*
 * Gives the engine a command for each of these blockers, so that its queue can go on past them.
 * The commands come in two families. Those from ElimElementCmd pass a piece and an index on to the
 * common way of hitting a piece. Those from PlainEndCmd finish within Start, after opening the
 * cells of the pieces handed to the base. Constructor parameters that are not passed on have no
 * effect, which is why the warning about unread ones is off.
 */
#pragma warning disable CS9113 // Parameters are read once these are built.

namespace Brisklume;

// Blockers whose turns and ends are still to be built. Until then they are hit like any other piece, and their turns do nothing.

/// <summary>Opens the cells of the pieces that it tells the end of.</summary>
public abstract class PlainEndCmd(params ElementModel?[] pieces) : BaseCommand
{
    /// <summary>
    /// Runs to its end in one call. With no pieces the loop does nothing and only Done remains.
    /// </summary>
    public override void Start()
    {
        foreach (var piece in pieces)
        {
            // A caller may hand over a piece that is not there; the others still get their turn.
            if (piece == null) continue;
            // Set for the whole range of the piece, whether it is dead or not.
            Engine.Instance.SetCellRecvDelayTime(piece.range, Engine.RecvDelay);
            // The view goes only when the piece is dead, a board is there and the board still has
            // a view for it. A piece that survives keeps its picture.
            if (piece.isDead && Engine.Instance.currGridView is { } board && board.GetElement(piece) is { } view) board.DestroyItem(view, true);
        }
        // Reached whether or not a view was destroyed, so that a missing board or view does not
        // keep the command from ending.
        Done();
    }
}

[Unbuilt("buttons on their string")]
public sealed class ElimButtonElemCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex);

[Unbuilt("chain locks")]
public sealed class ElimLockCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex);

/// <summary>
/// Takes no index from its caller and hands -1 to the base in its place, as ElimLampCmd does.
/// </summary>
[Unbuilt("walls without an end")]
public sealed class ElimEndlessWallCmd(ElementModel element) : ElimElementCmd(element, -1);

[Unbuilt("alternators")]
public sealed class ElimAlternatorCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex);

/// <summary>
/// The colour stops here: only the piece and the index reach the base, so umbrellas of different
/// colours are hit alike.
/// </summary>
[Unbuilt("umbrellas and their colours")]
public sealed class ElimUmbrellaCmd(ElementModel element, ElementColor color, int targetIndex) : ElimElementCmd(element, targetIndex);

[Unbuilt("lamps")]
public sealed class ElimLampCmd(ElementModel element) : ElimElementCmd(element, -1);

[Unbuilt("keys that fly to their door")]
public sealed class ElimKeyCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex);

[Unbuilt("rolls that lay a carpet")]
public sealed class ElimRedCarpetRollsCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex);

/// <summary>
/// Hands no piece to PlainEndCmd, so Start goes straight to Done and neither the cell nor the
/// colour is touched.
/// </summary>
[Unbuilt("copiers that take a colour")]
public sealed class ConvertColorCopierCmd(CellModel cell, ElementColor color) : PlainEndCmd;

[Unbuilt("a new layer under a piece")]
public sealed class AddAdditionCmd(AdditionModel addition, int amount, AdditionModel? replaced) : PlainEndCmd;

[Unbuilt("honey that splashes out of its jar")]
public sealed class SplashHoneyCmd(ElementModel jar) : PlainEndCmd;

[Unbuilt("jam that spreads")]
public sealed class SprawlJamCmd(CellModel cell, float delay) : PlainEndCmd;

[Unbuilt("bubbles from a nozzle")]
public sealed class SprayBubblesCmd(ElementModel nozzle, CellModel[] targets) : PlainEndCmd;

/// <summary>
/// Unlike its neighbours it hands its piece to the base: the cells in its range get their delay,
/// and its view is destroyed if it is dead. The index is not used.
/// </summary>
[Unbuilt("pieces that leave through an exit")]
public sealed class ExitElementCmd(ElementModel element, int targetIndex) : PlainEndCmd(element);

[Unbuilt("climbers that leave")]
public sealed class ExitClimberCmd(CellModel cell) : PlainEndCmd;

[Unbuilt("climbers that rise")]
public sealed class MoveClimberCmd(List<CellModel> chain) : PlainEndCmd;

[Unbuilt("conveyor belts that move")]
public sealed class ConveyorMoveCmd(List<ConveyorBelt> belts) : PlainEndCmd
{
    /// <summary>
    /// Public for code that times itself by the belts; the command itself does not wait for it and
    /// ends at once.
    /// </summary>
    public const float CONVEYOR_MOVE_START_DELAY = 0.7f;
}

[Unbuilt("rugs that dye")]
public sealed class DyeRugTakeEffectCmd(CellModel cell) : PlainEndCmd;

[Unbuilt("alternators that switch")]
public sealed class SwitchAlternaterStateCmd(CellModel[] cells) : PlainEndCmd;

[Unbuilt("clocks that count down")]
public sealed class CountDownClockCmd(CellModel[] cells, int amount) : PlainEndCmd;

[Unbuilt("clocks that get more time")]
public sealed class CountUpClockCmd(CellModel[] cells, int amount) : PlainEndCmd;

[Unbuilt("cuckoo clocks that start anew")]
public sealed class ResetCuckooClockCmd(List<CellModel> cells) : PlainEndCmd;

/// <summary>
/// Has no parameters at all; like the others without a piece, it is over as soon as it starts.
/// </summary>
[Unbuilt("telephones that ring in turn")]
public sealed class RingNextTelephoneCmd : PlainEndCmd;

[Unbuilt("curtains that open and close")]
public sealed class CurtainSwitchCmd(List<CurtainModel> curtains) : PlainEndCmd;

/// <summary>
/// The helper is only accepted, not called: running this command changes neither the mouse nor its
/// box.
/// </summary>
[Unbuilt("mice that change their box")]
public sealed class MouseMoveCmd(MouseModel mouse, MiceHelper mice) : PlainEndCmd;

[Unbuilt("mice that turn back")]
public sealed class MouseMoveBackCmd(MouseModel mouse, MiceHelper mice) : PlainEndCmd;

/// <summary>The mice of the board.</summary>
[Unbuilt("mice that run from box to box")]
public sealed class MiceHelper
{
    /// <summary>
    /// These three can be called at any time and in any order, since they keep no state and change
    /// nothing.
    /// </summary>
    public void Update() { }
    public void ClearWildMouse() { }
    public void MouseTouched(MouseModel mouse, bool bySpoon) { }
}
