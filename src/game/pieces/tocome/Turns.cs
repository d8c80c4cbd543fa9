/*
 * Commands and views for blockers that act in turns. Those built on PlainEndCmd pass it no pieces,
 * so Start opens no cell and calls Done before it returns, and nothing is left for a later update.
 */
#pragma warning disable CS9113 // Parameters are read once these are built.

namespace Brisklume;

/// <summary>
/// Unlike its neighbours here it runs through ElimElementCmd, which gets the element and target
/// index as they come.
/// </summary>
[Unbuilt("alternators")]
public sealed class ElimAlternatorCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex);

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

[Unbuilt("telephones that ring in turn")]
public sealed class RingNextTelephoneCmd : PlainEndCmd;

[Unbuilt("curtains that open and close")]
public sealed class CurtainSwitchCmd(List<CurtainModel> curtains) : PlainEndCmd;

[Unbuilt("cuckoo clocks")] public sealed class ElementCuckooClock : Element;

[Unbuilt("telephones")] public sealed class ElementTelephone : Element;
