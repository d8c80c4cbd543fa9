namespace Brisklume;

/// <summary>Shows the makers who hides whom on the map.</summary>
public static class EditorMapEnvTools
{
    const string Holder = "Orders";

    /// <summary>Writes on all things of the map in which order they are drawn, the highest last, or takes it away again.</summary>
    public static void PrintOrder(MapManager map)
    {
        if (map.Object.Find(Holder) is { } shown)
        {
            shown.Destroy();
            return;
        }
        var holder = new SceneObject(Holder, map.Object);
        foreach (var drawing in map.Object.GetAllInChildren<Sprite>())
            if (drawing.Picture is { Outline: { Length: > 0 } outline } && !MapSpace.IsFloor(drawing.Order) && drawing.Order > MapSpace.Outside)
                MakersView.AddText(holder, drawing.Object.ToWorld(new((outline.Aggregate(Vector2.Min) + outline.Aggregate(Vector2.Max)) / 2, 0)), $"{drawing.Object.GetInParents<MapObject>()?.id ?? drawing.Object.Name}\n{drawing.Order}");
    }
}
