/*
 * Both mouse commands call Done from Start without touching the mouse or the helper, and the
 * helper keeps no state, so its calls may come in any order.
 */
#pragma warning disable CS9113 // Parameters are read once these are built.

namespace Brisklume;

[Unbuilt("mice that change their box")]
public sealed class MouseMoveCmd(MouseModel mouse, MiceHelper mice) : PlainEndCmd;

[Unbuilt("mice that turn back")]
public sealed class MouseMoveBackCmd(MouseModel mouse, MiceHelper mice) : PlainEndCmd;

/// <summary>The mice of the board.</summary>
[Unbuilt("mice that run from box to box")]
public sealed class MiceHelper
{
    public void Update() { }
    public void ClearWildMouse() { }
    public void MouseTouched(MouseModel mouse, bool bySpoon) { }
}
