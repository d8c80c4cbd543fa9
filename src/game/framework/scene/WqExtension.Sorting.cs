namespace WqKit;

public static partial class WqExtension
{
    /// <summary>Moves the first skeleton and the first sprite of the object or below it to another sorting layer.</summary>
    public static void SetSortingLayer(this SceneObject? o, string layer)
    {
        if (FirstSkeleton(o) is { } skeleton) skeleton.SortingLayer = layer;
        if (o.Alive()?.GetInChildren<Sprite>() is { } sprite) sprite.SortingLayer = layer;
    }

    public static void SetSortingLayer(this Component? component, string layer) => component.Alive()?.Object.SetSortingLayer(layer);

    /// <summary>Orders the first skeleton within its layer; sprites stay as they are.</summary>
    public static void SetSortingOrder(this SceneObject? o, int order)
    {
        if (FirstSkeleton(o) is { } skeleton) skeleton.Order = order;
    }

    /// <summary>The layer of the first skeleton; "" without one.</summary>
    public static string GetSortingLayer(this SceneObject? o) => FirstSkeleton(o)?.SortingLayer ?? "";

    static Skeleton? FirstSkeleton(SceneObject? o) => o.Alive()?.GetInChildren<Skeleton>();
}
