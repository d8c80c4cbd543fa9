/*
 * A belt command that gives PlainEndCmd no pieces, so Start calls Done straight away.
 */
#pragma warning disable CS9113 // Parameters are read once these are built.

namespace Brisklume;

[Unbuilt("conveyor belts that move")]
public sealed class ConveyorMoveCmd(List<ConveyorBelt> belts) : PlainEndCmd
{
    public const float CONVEYOR_MOVE_START_DELAY = 0.7f;
}
