using WqKit;

namespace Brisklume;

/// <summary>A small fish on its way fades out where it leaves the board, and is back when it comes back.</summary>
public sealed class FlyingFish : Component
{
    protected override void OnDisable() => Object.SetAlpha(1);

    protected override void OnLateUpdate()
    {
        if (LevelController.current.Alive() is not { level: not null } level || EffectController.current.Alive() is not { } effects) return;
        var at = effects.gridEffectsHolder.ToLocal(Object.Position);
        var window = level.gridCamera.viewport;
        Object.SetAlpha(AlphaAt(new(at.X, at.Y), window.Min, window.Max));
    }

    /// <summary>It begins to fade half a cell before the edge, and can't be seen from half a cell behind it on.</summary>
    static float AlphaAt(Vector2 at, Vector2 min, Vector2 max)
    {
        var outside = Vector2.Abs(at - (min + max) / 2) - (max - min) / 2;
        return Math.Clamp(0.5f - MathF.Max(outside.X, outside.Y), 0, 1);
    }
}
