using WqKit;

namespace Brisklume;

/// <summary>A piece of furniture, a wall, a plant: how it was, and the looks that the player gives it.</summary>
[Unbuilt("the long press that opens the choice of looks")]
public class MapEnviromentObject : MapObject
{
    readonly Dictionary<int, SceneObject?> _skins = [];
    MapSkinAnim _skinHolder = null!;
    PolygonCollider _collider = null!;

    public int? CurrentSkinIndex { get; private set; }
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
        _collider.Object.SetActive(CurrSkin is { ActiveSelf: true } && _collider.Corners.Count > 0);
        CurrentSkinIndex = skin;
    }

    /// <summary>A look is loaded when it is first worn.</summary>
    SceneObject? GetSkin(int skin)
    {
        if (_skins.TryGetValue(skin, out var known)) return known;
        var made = MapObjectItem is { } item ? AssetUtility.InstantiatePrefab(item.SkinPath(skin), check: false) : null;
        made?.Name = $"{skin}";
        made?.SetParent(_skinHolder.Object, keepWorld: false);
        return _skins[skin] = made;
    }

    public override void PlayAnim(string name, bool loop = false, float startTime = 0) => _skinHolder.PlayAnim(name, loop, startTime);

    /// <summary>It has just got another look.</summary>
    public void PlayChangeSkinAnim() => PlayAnim(MapObjectItem?.skinAnim ?? "");

    protected override void OnClick()
    {
        if (MapObjectItem is { clickAnim: not "" and var anim }) PlayAnim(anim);
        if (MapObjectItem is { clickSound: not "" and var sound }) SoundManager.Instance?.PlaySound(sound, 0, 1);
        base.OnClick();
    }
}
