namespace Brisklume;

// The makers can lead somebody about the map.
public sealed partial class MapManager
{
    /// <summary>Nobody has to hurry.</summary>
    const float MarkTime = 1, WalkTime = 60;

    /// <summary>Whom they lead.</summary>
    public string currControlCharactorId { get; set; } = "C1";

    SceneObject? _mark;

    /// <summary>He walks to where they click. False when nobody is led.</summary>
    bool Lead(Vector3 at)
    {
        if (!CheatPanel.cheatMove || CutsceneManager.Current?.Has(CutsceneStartType.Block) == true || GetMapCharactorObject(currControlCharactorId) is not { } who) return false;
        _mark?.Destroy();
        _mark = new("Mark", Object) { Position = MapSpace.ToGround(at), LocalScale = new(0.5f) };
        var dot = new SceneObject("Dot", _mark) { Angles = MapSpace.Turn }.Add<Sprite>();
        (dot.Picture, dot.Order, dot.Color) = (Assets.Find<Picture>("Kit/pill"), MapSpace.Air, Color.Parse("#e0403a"));
        dot.Object.Destroy(MarkTime);
        var spot = _mark.Add<MapSpot>();
        (spot.stand, spot.look) = (_mark.Position, MapSpace.ToWorld(new(1, 1, 0)));
        who.ArriveAt(spot, WalkTime);
        return true;
    }
}
