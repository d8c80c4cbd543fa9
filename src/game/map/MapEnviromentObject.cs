using WqKit;

namespace Brisklume;

/// <summary>A piece of furniture, a wall, a plant: how it was, and the looks that the player gives it.</summary>
public class MapEnviromentObject : MapObject
{
    /// <summary>Something more on each of its looks, such as what moves or shines, and where on its drawing: in design pixels from its foot, y downwards.</summary>
    public SceneObject? part;
    public Vector2 partPlace;

    readonly Dictionary<int, SceneObject?> _skins = [];
    MapSkinAnim _skinHolder;
    PolygonCollider _collider;

    /// <summary>The player holds it: the ring fills, or the choice has opened.</summary>
    bool _isHold, _isShow;

    public int? CurrentSkinIndex { get; private set; }

    /// <summary>A point of what is seen of it: the middle, and from there by shares of its width and height.</summary>
    public Vector3 PointOf(Vector2 share)
    {
        if (_collider.Corners.Length == 0) return Object.Position;
        var (min, max) = (_collider.Corners.Aggregate(Vector2.Min), _collider.Corners.Aggregate(Vector2.Max));
        return _collider.Object.ToWorld(new((min + max) / 2 + share * (max - min), 0));
    }

    SceneObject? _talkPoint;

    public override SceneObject TalkPoint
    {
        get
        {
            if (_talkPoint == null) (_talkPoint = new("TalkPoint")).SetParent(Object, keepWorld: false);
            _talkPoint.Position = PointOf(new(0, 0.36f));
            return _talkPoint;
        }
    }

    /// <summary>Something that happens all over it, however large it is.</summary>
    public void ShowEffect(string path)
    {
        const float usualSize = 3;
        if (AssetUtility.InstantiatePrefab(path) is not { } effect) return;
        var size = Vector3.Distance(PointOf(new(-0.5f)), PointOf(new(0.5f)));
        (effect.Position, effect.Angles, effect.LocalScale) = (PointOf(default), MapSpace.Turn, new(Math.Clamp(size / usualSize, 0.5f, 2)));
        AssetUtility.PoolDestroy(effect, 2, checkChildInPool: false);
    }

    public SceneObject? CurrSkin { get; private set; }

    protected override void OnCreate()
    {
        var skins = Object.Find("Skins")!;
        _skinHolder = skins.Add<MapSkinAnim>();
        foreach (var skin in skins.Children)
        {
            _skins[int.Parse(skin.Name, System.Globalization.CultureInfo.InvariantCulture)] = skin;
            skin.SetActive(false);
        }
        var touched = new SceneObject("Collider") { Angles = MapSpace.Turn };
        touched.SetParent(Object, keepWorld: false);
        _collider = touched.Add<PolygonCollider>();
        base.OnCreate();
    }

    public override void SetSkin(int skin)
    {
        if (skin != CurrentSkinIndex)
        {
            CurrSkin?.SetActive(false);
            CurrSkin = GetSkin(skin);
            _collider.Corners = CurrSkin?.GetInChildren<Sprite>(true)?.Picture?.Outline ?? [];
        }
        // A stage of its building is always seen.
        CurrSkin?.SetActive(skin < 0 || MapObjectItem?.IsShow(Owner) == true);
        _collider.Object.SetActive(CurrSkin is { ActiveSelf: true } && _collider.Corners.Length > 0);
        CurrentSkinIndex = skin;
    }

    /// <summary>A look is loaded when it is first worn.</summary>
    SceneObject? GetSkin(int skin)
    {
        if (_skins.TryGetValue(skin, out var known)) return known;
        var made = MapObjectItem is { } item ? AssetUtility.InstantiatePrefab(item.SkinPath(skin), check: false) : null;
        made?.Name = $"{skin}";
        made?.SetParent(_skinHolder.Object, keepWorld: false);
        if (made?.GetInChildren<Sprite>(true) is { } drawing)
        {
            AddLight(drawing, skin);
            AddFront(drawing, skin);
            if (part != null) AddPart(drawing, skin);
        }
        return _skins[skin] = made;
    }

    /// <summary>What of a seat lies before whoever is on it, but behind those who walk past.</summary>
    void AddFront(Sprite drawing, int skin)
    {
        const float before = 0.3f;
        if (Get<MapSpot>() is { isSeat: true } spot) Add("Front", drawing, PathOf($"{skin}.front"), drawing.Object.ToLocal(spot.seat).Z - before)?.Order = spot.seatOrder;
    }

    /// <summary>A drawing of this thing.</summary>
    string PathOf(string look) => $"{GameManager.Instance?.User?.CurrentMap}/{id}_{look}";

    /// <summary>Another drawing of the same place, if there is one.</summary>
    static Sprite? Add(string name, Sprite drawing, string picture, float z)
    {
        if (Assets.Find<Picture>(picture) is not { } found) return null;
        var added = new SceneObject(name);
        added.SetParent(drawing.Object, keepWorld: false);
        added.LocalPosition = new(0, 0, z);
        var sprite = added.Add<Sprite>();
        (sprite.Picture, sprite.Order) = (found, drawing.Order);
        return sprite;
    }

    const string LightName = "Light";

    /// <summary>Lets shine what shines of its look. The colour makes up for that of the dark map, and by day its alpha is 0.</summary>
    public virtual void Shine(Color color) => CurrSkin?.Find(LightName)?.Get<Sprite>()?.Color = color;

    /// <summary>Just in front of its drawing, and dark until <see cref="MapLight"/> needs it.</summary>
    void AddLight(Sprite drawing, int skin)
    {
        if (Add(LightName, drawing, PathOf($"{skin}.light"), -0.005f) is { } light) (light.Light, light.Color) = (1, Color.Clear);
    }

    /// <summary>Just in front of its drawing.</summary>
    void AddPart(Sprite drawing, int skin)
    {
        var added = part!.Clone(drawing.Object);
        added.LocalPosition = new(partPlace.X / Picture.PixelsPerUnit, -partPlace.Y / Picture.PixelsPerUnit, -0.01f);
        foreach (var shown in added.GetAllInChildren<Drawable>(true)) shown.Order = drawing.Order;
        if (added.Get<Skeleton>() is { } moving) moving.Skin = $"{skin}";
    }

    public override void PlayAnim(string name, bool loop = false, float startTime = 0) => _skinHolder.PlayAnim(name, loop, startTime);

    /// <summary>It has just got another look.</summary>
    /// <param name="isZuZhuangDongHua">That is put together piece by piece, if its drawing has pieces.</param>
    public void PlayChangeSkinAnim(bool isZuZhuangDongHua = false)
    {
        if (isZuZhuangDongHua && CurrSkin is { ActiveSelf: true } look && look.GetOrAdd<SpineAnimOneByOne>().PlayAnim(PathOf($"{CurrentSkinIndex}"))) return;
        PlayAnim(MapObjectItem?.skinAnim ?? "");
    }

    /// <summary>It gets its new look before the player's eyes.</summary>
    public virtual void ShowChange()
    {
        var isFirst = CurrentSkinIndex < 0;
        RecoverSkin();
        PlayChangeSkinAnim(isFirst);
        ShowEffect("Effects/Particle/map/repaired");
        SoundManager.Hammering();
    }

    protected override void OnClick()
    {
        if (MapObjectItem is { clickAnim: not "" and var anim }) PlayAnim(anim);
        if (MapObjectItem is { clickSound: not "" and var sound }) SoundManager.Instance?.PlaySound(sound, 0, 1);
        // Whoever likes it here comes over.
        if (MapManager.Current!.IsSelfMap && MapManager.Current.GetPoint(MapObjectItem?.clickPointId ?? "") is { IsActive: true } point) MapManager.Current.NextPoints = point;
        base.OnClick();
    }

    /// <summary>Holding it for a moment opens the choice of its looks.</summary>
    public override void OnHoldPress(float? seconds)
    {
        const float fillTime = 0.5f;
        if (MapObjectItem is not { skinId: not "" and var slot } || !SkinConfig.Current.CanEdit(slot) || EditorPressProgress.Current is not { } ring) return;
        if (seconds is not { } held)
        {
            ring.Hide();
            (_isHold, _isShow) = (false, false);
            return;
        }
        if (!_isHold)
        {
            (_isHold, _isShow) = (true, IsActive && MapManager.Current!.IsSelfMap);
            if (_isShow) ring.Show(Input.Touches.Count > 0 ? Input.Touches[0].Position : Input.Pointer);
        }
        if (!_isShow) return;
        var progress = (held - HoldTime) / fillTime;
        ring.UpdatePrograss(progress);
        if (progress < 1) return;
        _isShow = false;
        ring.Hide();
        EventManager.ExecuteEvent(SkinCustomizePanel.UpdateEditerSkinEvent, slot, SkinCustomizePanelEntry.LongPress);
        VuzEnvController.current!.Status = VuzEnvStatus.Editer;
    }
}
