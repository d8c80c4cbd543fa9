/*
 * Gives carpet rolls a command and a view of their own, with all behaviour inherited from
 * ElimElementCmd and Element.
 */
#pragma warning disable CS9113 // Parameters are read once these are built.

namespace Brisklume;

[Unbuilt("rolls that lay a carpet")]
public sealed class ElimRedCarpetRollsCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex);

[Unbuilt("rolls of red carpet")] public sealed class ElementRedCarpetRolls : Element;
