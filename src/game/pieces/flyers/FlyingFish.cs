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
        var at = new Vector2(Object.Position.X, Object.Position.Y);
        // It begins half a cell before the edge, and ends half a cell behind it.
        var outside = (Vector2.Abs(at - (min + max) / 2) - (max - min) / 2) / level.boardScale;
        Object.SetAlpha(Math.Clamp(0.5f - MathF.Max(outside.X, outside.Y), 0, 1));
    }
}
