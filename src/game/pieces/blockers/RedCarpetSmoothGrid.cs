namespace Brisklume;

/// <summary>The red carpet of a level, however many cells it covers.</summary>
public sealed class RedCarpetSmoothGrid : BaseSmoothGrid
{
    protected override SceneObject? Holder => LevelController.current.Alive()?.currGridView.Alive()?.GetHolder(GridHolderType.RedCarpet);
    protected override string GetAssetPath(int id) => $"Level/RedCarpetSmooth/RedCarpetSmooth{id}";
}
