/*
 * Types for several blockers that take nearly all they do from ElimElementCmd, PlainEndCmd and
 * Element.
 */
#pragma warning disable CS9113 // Parameters are read once these are built.

namespace Brisklume;

/// <summary>
/// Takes no target index, so the base gets -1.
/// </summary>
[Unbuilt("walls without an end")]
public sealed class ElimEndlessWallCmd(ElementModel element) : ElimElementCmd(element, -1);

[Unbuilt("umbrellas and their colours")]
public sealed class ElimUmbrellaCmd(ElementModel element, ElementColor color, int targetIndex) : ElimElementCmd(element, targetIndex);

[Unbuilt("lamps")]
public sealed class ElimLampCmd(ElementModel element) : ElimElementCmd(element, -1);

/// <summary>
/// No piece reaches PlainEndCmd, so Start opens no cell and calls Done at once.
/// </summary>
[Unbuilt("copiers that take a colour")]
public sealed class ConvertColorCopierCmd(CellModel cell, ElementColor color) : PlainEndCmd;

[Unbuilt("lamps")] public sealed class ElementLamp : Element;

[Unbuilt("statues")] public sealed class ElementStatue : Element;

[Unbuilt("how plates fall from a table")]
public sealed class ElementTable : Element
{
    /// <summary>
    /// The count is read from the model on every call, so with an hp of 3 ShowParts gets "Plate"
    /// and 3.
    /// </summary>
    public override void UpdateView() => ShowParts("Plate", model.hp);
}

[Unbuilt("marked jellies")]
public sealed class ElementMarkedJelly : Element
{
    public void ShowOriginalCollected(int targetIndex) { }
}

[Unbuilt("the fairy's ship")]
public sealed class ElementFairy : Element
{
    public void OnRoundEnded() { }
    public void OnRoadCleaned() { }
}
