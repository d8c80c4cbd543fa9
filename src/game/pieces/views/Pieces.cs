namespace Brisklume;

// Pieces whose templates bring a view of their own.

[Unbuilt("buttons")] public sealed class ElementButton : Element;
[Unbuilt("tables")] public sealed class ElementTable : Element;
[Unbuilt("lamps")] public sealed class ElementLamp : Element;
[Unbuilt("cuckoo clocks")] public sealed class ElementCuckooClock : Element;
[Unbuilt("doors")] public sealed class ElementDoor : Element;
[Unbuilt("keys")] public sealed class ElementKey : Element;
[Unbuilt("statues")] public sealed class ElementStatue : Element;
[Unbuilt("telephones")] public sealed class ElementTelephone : Element;
[Unbuilt("rolls of red carpet")] public sealed class ElementRedCarpetRolls : Element;
[Unbuilt("train tickets")] public sealed class ElementTrainTicket : Element;
[Unbuilt("train carriages")] public sealed class ElementTrainCarriage : Element;
[Unbuilt("train stations")] public sealed class ElementTrainStation : Element;

[Unbuilt("the fairy's ship")]
public sealed class ElementFairy : Element
{
    public void OnRoundEnded() { }
    public void OnRoadCleaned() { }
}

[Unbuilt("lawnmowers")]
public sealed class ElementLawnmower : Element
{
    public void FullProgressValue() { }
}

[Unbuilt("marked jellies")]
public sealed class ElementMarkedJelly : Element
{
    public void ShowOriginalCollected(int targetIndex) { }
}
