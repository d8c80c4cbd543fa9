using WqKit;
using WishTreeType = Brisklume.WishingTreeModel.WishTreeType;

namespace Brisklume;

/// <summary>Neighbours who visit tap it. For every few taps a ribbon hangs on it; the newest flies there while the player looks. After many it is a larger tree.</summary>
public sealed class MapWishingTree : MapEnviromentObject
{
    const float FlyTime = 1.4f, RibbonScale = 0.5f;
    const int Colors = 6;

    public WishTreeType wishTreeType = WishTreeType.House;

    /// <summary>How it grows.</summary>
    public MapWishingTreeItem[] forms = [];

    readonly List<SceneObject> _ribbons = [];
    SceneObject? _targetRibbon;

    static WishingTreeModel Model(UserModel user) => user.GetDataModel<WishingTreeModel>()!;

    protected override void OnCreate()
    {
        base.OnCreate();
        EventManager.RegisterEvent<int>(WishingTreeModel.WISHING_TREE_TAPS_COUNT_CHANGE_EVENT, OnTapsChanged);
    }

    protected override void OnDestroy() => EventManager.UnregisterEvent<int>(WishingTreeModel.WISHING_TREE_TAPS_COUNT_CHANGE_EVENT, OnTapsChanged);

    void OnTapsChanged(int taps) => RecoverSkin();

    protected override void OnClick()
    {
        Tracker.Track("clickTree", TutorialManager.Current?.CurrTutorial != null);
        base.OnClick();
    }

    Vector2[] RibbonPlaces => forms[CurrentSkinIndex!.Value].ribbonPlaces;

    /// <summary>Once it is there, its visitors say how large it is.</summary>
    public override void SetSkin(int skin)
    {
        var taps = CheatPanel.wishingTapsCount >= 0 ? CheatPanel.wishingTapsCount : Owner is { } user ? Model(user).GetVisitsNum(wishTreeType) : 0;
        var form = WishingTreeModel.GetWishingTreeConfig(wishTreeType)?.GetCurTreeConfigItem(taps);
        base.SetSkin(skin < 0 ? skin : Math.Clamp(form?.treeVersion ?? 0, 0, forms.Length - 1));
        HangRibbons(form?.RibbonOf(taps) ?? -1);
    }

    void HangRibbons(int last)
    {
        _targetRibbon = null;
        foreach (var ribbon in _ribbons) ribbon.Destroy();
        _ribbons.Clear();
        if (CurrentSkinIndex is not >= 0 || CurrSkin == null || Owner is not { } user) return;
        last = Math.Min(last, RibbonPlaces.Length - 1);
        while (_ribbons.Count <= last) _ribbons.Add(Hang(_ribbons.Count));
        if (last < 0 || !user.CurrUser || !Model(user).HasNewVisitorWishingTree(wishTreeType)) return;
        _targetRibbon = _ribbons[last];
        _targetRibbon.SetActive(false);
    }

    SceneObject Hang(int index)
    {
        var tree = CurrSkin!.GetInChildren<Sprite>(true)!;
        var ribbon = new SceneObject($"Ribbon {index}") { LocalPosition = PlaceOf(index), LocalScale = new(RibbonScale) };
        ribbon.SetParent(tree.Object, keepWorld: false);
        var look = ribbon.Add<Sprite>();
        (look.Picture, look.Order) = (Assets.Find<Picture>($"Ribbons/ribbon_{index % Colors + 1}"), tree.Order);
        return ribbon;
    }

    /// <summary>Just in front of the leaves.</summary>
    Vector3 PlaceOf(int index) => new(RibbonPlaces[index].X / Picture.PixelsPerUnit, -RibbonPlaces[index].Y / Picture.PixelsPerUnit, -0.01f);

    public override void Step()
    {
        base.Step();
        if (_targetRibbon is { } ribbon && IsInView(ribbon)) Fly(ribbon);
    }

    /// <summary>With some of the tree round it: all of it may be larger than the picture.</summary>
    static bool IsInView(SceneObject ribbon)
    {
        const float round = 0.5f;
        if (MapManager.Current?.mapCamera is not { } eye) return false;
        var way = Vector3.Abs(eye.WorldToCameraPoint(ribbon.Position) - eye.camera.Object.LocalPosition);
        return way.X < eye.camera.Size * eye.camera.Aspect - round && way.Y < eye.camera.Size - round;
    }

    /// <summary>It sways down from above. From now on its taps count as seen.</summary>
    void Fly(SceneObject ribbon)
    {
        _targetRibbon = null;
        Model(Owner!).ResetWishingTreeLastVisibleCount(wishTreeType);
        var place = PlaceOf(_ribbons.IndexOf(ribbon));
        ribbon.LocalPosition = place + new Vector3(-1.6f, 2.6f, -1);
        ribbon.SetActive(true);
        const float swing = FlyTime / 4;
        ribbon.RunAction(new WqSpawn(
            new WqEaseSineOut(new WqMoveTo(FlyTime, place)),
            new WqSequence(new WqRotateBy(swing, 0, 0, 28), new WqRotateBy(swing, 0, 0, -46), new WqRotateBy(swing, 0, 0, 30), new WqRotateBy(swing, 0, 0, -12))));
        SoundManager.RewardSettles();
    }
}

/// <summary>One form of a wishing tree.</summary>
[Authored]
public sealed class MapWishingTreeItem
{
    /// <summary>Where ribbons hang, as in its drawing: in design pixels from its foot, y downwards.</summary>
    public Vector2[] ribbonPlaces = [];
}
