using Brisklume;

namespace WqKit;

/// <summary>Where the game gives back what it is done with.</summary>
public static class ObjectPool
{
    /// <summary>Back to the pools of scene objects, with all pooled objects below it. The layer isn't used.</summary>
    public static void PoolDestroy(SceneObject? obj, float delay = 0, string sortingLayer = "") => AssetUtility.PoolDestroy(obj, delay, true);
}
