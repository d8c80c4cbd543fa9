/*
 * The commands hand their element and target index unchanged to ElimElementCmd, and the views add
 * nothing to Element but the locks of a door.
 */
#pragma warning disable CS9113 // Parameters are read once these are built.

namespace Brisklume;

[Unbuilt("buttons on their string")]
public sealed class ElimButtonElemCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex);

[Unbuilt("chain locks")]
public sealed class ElimLockCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex);

[Unbuilt("keys that fly to their door")]
public sealed class ElimKeyCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex);

[Unbuilt("buttons")] public sealed class ElementButton : Element;

[Unbuilt("keys")] public sealed class ElementKey : Element;

[Unbuilt("how a door opens")]
public sealed class ElementDoor : Element
{
    /// <summary>
    /// Follows the model's hp on every call: at 2, ShowParts gets "Lock" and 2.
    /// </summary>
    public override void UpdateView() => ShowParts("Lock", model.hp);
}
