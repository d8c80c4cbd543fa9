using WqKit;

namespace Brisklume;

// Boosters at work.
public sealed partial class EffectController
{
    /// <summary>A tool comes over a cell and strikes.</summary>
    /// <param name="tool">Both an animation and its skeleton's template.</param>
    public void ShowBooster(CellModel cell, string tool, string strike, float seconds = 1.5f, float depth = 0)
    {
        const float Scale = 0.6f;
        if (AssetUtility.CreateUsePropAnim(tool) is { } made)
        {
            made.SetParent(gridEffectsHolder, keepWorld: false);
            (made.LocalPosition, made.LocalScale) = (new(cell.col, cell.row, depth), new(Scale));
            ObjectPool.PoolDestroy(made, seconds);
        }
        ShowEffectAndDestroy(strike, new Vector3(cell.col, cell.row, -1), duration: 2, scale: Scale);
    }
}
