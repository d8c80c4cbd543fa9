/*
 * Wants jellies, marked ones too, that no obstacle covers, if the grid has a lawnmower specified
 * for their colour.
 */
namespace Brisklume;

/// <summary>Jellies for which a lawnmower waits.</summary>
public sealed class LawnmowerJellyFinder() : TargetFinder(LAWNMOWER_JELLY)
{
    public override int GetCellPriority(CellModel cell, CellModel? fishCell) =>
        cell is { obstacle: null, element: { IsJellyOrMarkedJelly: true } jelly } && Engine.Instance.grid.HasSpecifiedLawnmower(jelly.color) ? Priority : Unwanted;
}
