namespace WqKit;

public static partial class WqExtension
{
    /// <summary>Moves the first skeleton and the first sprite of the object or below it to another sorting layer.</summary>
    public static void SetSortingLayer(this SceneObject? o, string layer)
    {
        if (o == null) return;
        if (o.GetInChildren<Skeleton>() is { } skeleton) skeleton.SortingLayer = layer;
        if (o.GetInChildren<Sprite>() is { } sprite) sprite.SortingLayer = layer;
    }
}
