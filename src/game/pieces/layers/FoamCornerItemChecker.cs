/*
 * Tells CornerItemGridModel where cotton candy lies; a missing cell or piece counts as unfilled.
 */
namespace Brisklume;

/// <summary>Cotton candy runs together into one foam.</summary>
public sealed class FoamCornerItemChecker(GridModel grid) : CornerItemChecker(grid)
{
    public override bool VerifyCornerItem(int row, int col) => grid.GetCellAt(row, col)?.element is { isCottonCandy: true };

    /// <summary>
    /// Filled cells above left (1) and above right (2) give id 3, so Foam3.
    /// </summary>
    public override SceneObject? CreateCornerItem(int id) => AssetUtility.InstantiatePrefab($"Level/Foam/Foam{id}");

    public override ElementType BundleType => ElementType.CottonCandy;
}
