using WqKit;

namespace Brisklume;

// What the player clicks on.
public sealed partial class MapManager
{
    /// <summary>Seconds within which clicks on the same thing count as a row.</summary>
    const float ClickTime = 3;

    string _clickObjectId = "";
    int _clickObjectCount;
    double _clickObjectUntil;

    public void ClickObject(string id)
    {
        if (IsPause || CutsceneManager.Current?.Has(CutsceneStartType.Block) == true) return;
        EventManager.ExecuteEvent(MAP_OBJECT_ON_CLICK, id);
        if (id != _clickObjectId || Clock.Time > _clickObjectUntil) (_clickObjectId, _clickObjectCount, _clickObjectUntil) = (id, 0, Clock.Time + ClickTime);
        _clickObjectCount++;
        // What opens a box has answered.
        if (UIBoxOverlay.HasBox || User is not { } user || user.CurrentMap == MapType.BeachParty) return;
        if (Answer(id, ClickFeedbackConfig.Current.GetItems(id, _clickObjectCount, user)) is { } answer)
            CutsceneManager.Current?.Play(answer.RandomCutsceneId(), CutsceneStartType.Feedback, trackable: false);
    }

    /// <summary>The piece of furniture that the player sees there, whoever stands before it.</summary>
    public MapEnviromentObject? ThingAt(Vector2 screen)
    {
        if (mapCamera?.camera is not { } eye) return null;
        var hits = new List<RayHit>();
        Colliders.RayAll(eye.ToWorld(screen), eye.Forward, eye.Far, hits);
        return hits.Select(static hit => hit.Object.GetInParents<MapEnviromentObject>()).Where(static thing => thing != null)
            .MaxBy(static thing => thing!.CurrSkin?.GetInChildren<Sprite>()?.Order ?? int.MinValue);
    }

    /// <summary>People answer to what they are about: first comes an answer to that, and then one that interrupts them.</summary>
    ClickFeedbackItem? Answer(string id, List<ClickFeedbackItem> items) => GetMapCharactorObject(id) is not { } who ? items.FirstOrDefault()
        : items.Find(item => !item.mutex && who.IsAnim(item.actions)) ?? items.FindLast(item => item.mutex && !who.IsAnim(item.actions));

    // ---- what stands around

    /// <summary>How it sounds, by a part of its name; all else has leaves.</summary>
    static readonly (string Name, string Sound)[] Scenery =
    [
        ("Fence", "Thing_Wood"), ("Stump", "Thing_Wood"), ("Basket", "Thing_Wood"), ("Boat", "Thing_Wood"), ("Wheelbarrow", "Thing_Metal"), ("Stone", "Thing_Stone"),
        ("Rock", "Thing_Stone"), ("Washing", "Thing_Cloth"), ("Water", "Thing_Water"), ("Well", "Thing_Water"), ("Barrel", "Thing_Water"), ("Bath", "Thing_Water"),
        ("Dolphin", "Thing_Water"), ("Rabbit", "Thing_Toys"), ("Parrot", "Thing_Toys"), ("Gull", "Thing_Toys"),
    ];

    /// <summary>The player touched the map without moving it. Trees and fences answer too, and so do the things of rooms that are still closed.</summary>
    public void ShootingMap(Vector2 screen)
    {
        if (IsPause || mapCamera is not { } eye || Lead(eye.camera.ToWorld(screen)) || PointerHit.Find(screen).Object != null) return;
        var at = eye.camera.ToWorld(screen);
        var around = _areas.Values.Select(static area => area.LockView).Append(Object.Find("Standing")).OfType<SceneObject>().SelectMany(static view => view.GetAllInChildren<Sprite>());
        if (around.Where(drawing => IsOn(drawing, at)).MaxBy(static drawing => drawing.Order)?.Object is not { } touched) return;
        var thing = MapObjectConfig.Current.GetItem(touched.Name);
        touched.GetOrAdd<MapSkinAnim>().PlayAnim(thing?.clickAnim ?? "shake", false, 0);
        var sound = thing?.clickSound ?? Array.Find(Scenery, row => touched.Name.Contains(row.Name, StringComparison.Ordinal)).Sound ?? "Thing_Leaves";
        SoundManager.Instance?.PlaySound(sound, 0, 1);
    }

    /// <summary>Most of what has no outline is round, with nothing in its corners.</summary>
    static bool IsOn(Sprite drawing, Vector3 at)
    {
        if (drawing.Picture is not { } picture) return false;
        var (local, reach) = (drawing.Object.ToLocal(at).AsVector2(), (picture.Max - picture.Min) / 2);
        if (picture.Outline.Length > 0) return PolygonCollider.Contains(picture.Outline, local);
        var way = local * Picture.PixelsPerUnit + picture.Size * picture.Pivot - picture.Min - reach;
        return (way / reach).LengthSquared() < 1;
    }
}
