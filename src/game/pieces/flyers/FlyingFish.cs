using WqKit;

namespace Brisklume;

/// <summary>A small fish on its way fades out where it leaves the board, and is back when it comes back.</summary>
public sealed class FlyingFish : Component
{
    protected override void OnDisable() => Object.SetAlpha(1);

    protected override void OnLateUpdate()
    {
        if (LevelController.current.Alive() is not { gridBorder: { Destroyed: false } border } level) return;
        var (min, max) = border.borderRange;
        Object.SetAlpha(GridBorder.AlphaAt(Object.Position, min, max, level.boardScale, 0.5f));
    }
}
