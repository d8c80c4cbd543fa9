namespace Brisklume;

/// <summary>Says which cells are joined into one smooth shape, and draws its corners.</summary>
public abstract class CornerItemChecker(GridModel grid)
{
    protected readonly GridModel grid = grid;

    public abstract bool VerifyCornerItem(int row, int col);

    /// <summary>The picture of a corner, by which of the four cells around it are filled.</summary>
    public abstract SceneObject? CreateCornerItem(int id);

    /// <summary>The pieces that are drawn so.</summary>
    public abstract ElementType BundleType { get; }
}
