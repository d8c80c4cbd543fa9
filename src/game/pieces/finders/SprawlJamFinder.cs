namespace Brisklume;

/// <summary>A fish that starts in jam takes it where there is none.</summary>
public sealed class SprawlJamFinder() : TargetFinder(SPRAW_JAM)
{
    public override int GetCellPriority(CellModel cell, CellModel? fishCell) => fishCell is { hasJam: true } && !cell.hasJam ? Priority : Unwanted;
}
