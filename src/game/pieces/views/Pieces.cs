/*
 * Gives certain pieces a view type of their own on top of Element, whose skins, hits and flights
 * they inherit. The table and the door replace UpdateView and show parts by hit points instead.
 */
namespace Brisklume;

// Pieces whose templates bring a view of their own.

[Unbuilt("buttons")] public sealed class ElementButton : Element;
[Unbuilt("lamps")] public sealed class ElementLamp : Element;
[Unbuilt("cuckoo clocks")] public sealed class ElementCuckooClock : Element;
[Unbuilt("keys")] public sealed class ElementKey : Element;
[Unbuilt("statues")] public sealed class ElementStatue : Element;
[Unbuilt("telephones")] public sealed class ElementTelephone : Element;
[Unbuilt("rolls of red carpet")] public sealed class ElementRedCarpetRolls : Element;

[Unbuilt("the fairy's ship")]
public sealed class ElementFairy : Element
{
    public void OnRoundEnded() { }
    public void OnRoadCleaned() { }
}

[Unbuilt("how plates fall from a table")]
public sealed class ElementTable : Element
{
    /// <summary>
    /// The base version isn't called, so the rest animation that Element starts there doesn't play.
    /// The door does the same with its locks.
    /// </summary>
    public override void UpdateView() => ShowParts("Plate", model.hp);
}

[Unbuilt("how a door opens")]
public sealed class ElementDoor : Element
{
    public override void UpdateView() => ShowParts("Lock", model.hp);
}

[Unbuilt("marked jellies")]
public sealed class ElementMarkedJelly : Element
{
    public void ShowOriginalCollected(int targetIndex) { }
}
