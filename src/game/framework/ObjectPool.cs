namespace WqKit;

/// <summary>Where the game gives back what it is done with.</summary>
public static class ObjectPool
{
    [Unbuilt("pools: every object is destroyed")]
    public static void PoolDestroy(SceneObject? o, float delay = 0, string sortingLayer = "") => o.Alive()?.Destroy(delay);
}
