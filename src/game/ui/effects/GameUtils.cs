using WqKit;

namespace Brisklume;

public static class GameUtils
{
    /// <summary>Shows an effect on the board. Below 0 seconds it stays.</summary>
    /// <param name="handler">What it hangs under; none: the layer of marks.</param>
    /// <param name="isWorld">The place is one of the world, and not the handler's.</param>
    public static void ShowParticle(Vector3 targetPos, string path, float duration, Action? Done = null, SceneObject? handler = null, bool isWorld = false)
    {
        const float BeforePieces = -10;
        handler ??= LevelController.current?.currGridView.Alive()?.GetHolder(GridHolderType.Guides);
        if (handler == null || AssetUtility.InstantiatePrefab(path) is not { } effect) return;
        effect.SetParent(handler, keepWorld: false);
        if (isWorld) effect.Position = targetPos;
        else effect.LocalPosition = targetPos with { Z = BeforePieces };
        if (duration >= 0) effect.RunActions(new WqDelayTime(duration), new WqCallFunc(Done), new WqDestroy(0));
    }
}
