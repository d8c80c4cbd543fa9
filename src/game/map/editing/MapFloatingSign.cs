namespace Brisklume;

/// <summary>Something that floats over a thing of the map, and grows as the player looks from farther away.</summary>
public abstract class MapFloatingSign : Component
{
    const float MinScale = 1, MaxScale = 2;

    /// <summary>What a sign needs for itself, in units of the world.</summary>
    public const float Room = 1;

    /// <summary>Where on a thing a sign looks for room, as shares of what is seen of it. The middle of a floor belongs to what stands there.</summary>
    static readonly Vector2[] Places = [default, new(0, -0.35f), new(0.3f, 0), new(-0.3f, 0), new(0, 0.35f), new(0.3f, -0.3f), new(-0.3f, 0.3f)],
        FloorPlaces = [new(0, -0.35f), new(0, 0.35f), new(0.25f, -0.1f), new(-0.25f, -0.1f), new(0.25f, 0.1f), new(-0.25f, 0.1f), default],
        PlacesAbove = [new(0, 0.5f), new(0.3f, 0.5f), new(-0.3f, 0.5f)];

    public MapEnviromentObject Thing { get; private set; }

    protected static MapManager Map => MapManager.Current!;

    internal void Init(MapEnviromentObject thing)
    {
        Thing = thing;
        Object.Angles = MapSpace.Turn;
        OnInit();
        UpdateScale();
    }

    protected virtual void OnInit() { }

    protected override void OnCreate()
    {
        PointerListener.Of(Object).Clicked += _ => OnClick();
        WqKit.EventManager.RegisterEvent(MapCamera.OrthographicUpdateEvent, UpdateScale);
    }

    protected override void OnDestroy() => WqKit.EventManager.UnregisterEvent(MapCamera.OrthographicUpdateEvent, UpdateScale);

    protected abstract void OnClick();

    public abstract bool IsSeen { get; }

    /// <summary>Its point shows at the middle of what the thing looks like now, or beside that when another sign is there. In a crowd it keeps away as far as it can.</summary>
    /// <param name="above">Somebody works there, and is to be seen.</param>
    protected void GoToThing(bool above = false)
    {
        var places = above ? PlacesAbove : MapSpace.IsFloor(Thing.CurrSkin?.GetInChildren<Sprite>(true)?.Order ?? 1) ? FloorPlaces : Places;
        Object.Position = places.Select(Thing.PointOf).MaxBy(place => Map.RoomAt(place, this));
    }

    void UpdateScale()
    {
        if (MapManager.Current.Alive()?.mapCamera is { } eye) Object.LocalScale = new(float.Lerp(MinScale, MaxScale, eye.CurrOrthographicSizePercent));
    }
}
