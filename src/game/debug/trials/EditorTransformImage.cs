using System.Globalization;

namespace Brisklume;

/// <summary>Measures on the floor of a map: makers drag from one corner to the other, and read what they would write in the map's list.</summary>
public sealed class EditorTransformImage : Component
{
    static readonly Color OfX = Color.Parse("#ff6b5e"), OfY = Color.Parse("#5ecb6b");

    /// <summary>Lies over the map, which isn't dragged then. The arrow keys still move it.</summary>
    public SceneObject ground;
    public Text answer;

    /// <summary>How high the floor lies, in units. Those of rooms are above the lawn.</summary>
    public float Height { get; set; }

    Vector2? _from;
    SceneObject? _result;

    protected override void OnCreate()
    {
        PointerListener.Of(ground).Down += _ => _from = FloorAt(Input.Pointer);
        PointerListener.Of(ground).Up += _ => _from = null;
    }

    protected override void OnDestroy() => _result.Alive()?.Destroy();

    public void OnClose() => Object.Destroy();

    Vector2 FloorAt(Vector2 screen) => MapSpace.ToFloor(MapSpace.ToGround(MapManager.Current!.mapCamera!.camera.ToWorld(screen) - MapSpace.ToWorld(new(0, 0, Height))));

    protected override void OnUpdate()
    {
        if (_from is { } from && MapManager.Current.Alive() != null) Measure(from, FloorAt(Input.Pointer));
    }

    void Measure(Vector2 a, Vector2 b)
    {
        var (min, max) = (Vector2.Min(a, b), Vector2.Max(a, b));
        var (size, middle) = (max - min, (min + max) / 2);
        _result.Alive()?.DestroyNow();
        // What is drawn on it lies on the floor.
        _result = new("Measured", MapManager.Current!.Object) { Position = MapSpace.ToWorld(new(0, 0, Height)), Angles = new(-90, 0, 0), LocalScale = new(MapSpace.ToWorld(Vector3.UnitX).X) };
        foreach (var y in new[] { min.Y, max.Y }) MakersView.AddLine(_result, OfX, new Vector2(min.X, y) * Picture.PixelsPerUnit, new Vector2(max.X, y) * Picture.PixelsPerUnit);
        foreach (var x in new[] { min.X, max.X }) MakersView.AddLine(_result, OfY, new Vector2(x, min.Y) * Picture.PixelsPerUnit, new Vector2(x, max.Y) * Picture.PixelsPerUnit);
        answer.Content = string.Create(CultureInfo.InvariantCulture, $"at: [{middle.X:0.##}, {middle.Y:0.##}, {Height:0.##}], size: [{size.X:0.##}, {size.Y:0.##}]");
    }
}
