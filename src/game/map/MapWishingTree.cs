using WqKit;
using WishTreeType = Brisklume.WishingTreeModel.WishTreeType;

namespace Brisklume;

/// <summary>Neighbours who visit tap it. For every few taps a ribbon hangs on it; the newest flies there while the player looks.</summary>
public sealed class MapWishingTree : MapEnviromentObject
{
    const float FlyTime = 1.4f, RibbonScale = 0.5f, Width = 4.2f, Height = 4.8f;
    const int Colors = 6;

    public WishTreeType wishTreeType = WishTreeType.House;

    /// <summary>Where ribbons hang, as in its drawing: in design pixels from its foot, y downwards.</summary>
    public Vector2[] ribbonPlaces = [];

    readonly List<SceneObject> _ribbons = [];
    SceneObject? _targetRibbon;

    static WishingTreeModel Model(UserModel user) => user.GetDataModel<WishingTreeModel>()!;

    protected override void OnCreate()
    {
        base.OnCreate();
        EventManager.RegisterEvent<int>(WishingTreeModel.WISHING_TREE_TAPS_COUNT_CHANGE_EVENT, OnTapsChanged);
    }

    protected override void OnDestroy() => EventManager.UnregisterEvent<int>(WishingTreeModel.WISHING_TREE_TAPS_COUNT_CHANGE_EVENT, OnTapsChanged);

    void OnTapsChanged(int taps) => Refresh();

    public override void SetSkin(int skin)
    {
        base.SetSkin(skin);
        Refresh();
    }

    void Refresh()
    {
        _targetRibbon = null;
        foreach (var ribbon in _ribbons) ribbon.SetActive(false);
        if (CurrentSkinIndex is not >= 0 || CurrSkin == null || Owner is not { } user) return;
        var taps = CheatPanel.wishingTapsCount >= 0 ? CheatPanel.wishingTapsCount : Model(user).GetVisitsNum(wishTreeType);
        var last = Math.Min(WishingTreeModel.GetWishingTreeConfig(wishTreeType)?.GetCurTreeConfigItem(taps)?.RibbonOf(taps) ?? -1, ribbonPlaces.Length - 1);
        while (_ribbons.Count <= last) _ribbons.Add(Hang(_ribbons.Count));
        for (var i = 0; i <= last; i++) _ribbons[i].SetActive(true);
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
    Vector3 PlaceOf(int index) => new(ribbonPlaces[index].X / Picture.PixelsPerUnit, -ribbonPlaces[index].Y / Picture.PixelsPerUnit, -0.01f);

    public override void Step()
    {
        base.Step();
        if (_targetRibbon is { } ribbon && IsInView) Fly(ribbon);
    }

    bool IsInView
    {
        get
        {
            if (MapManager.Current?.mapCamera is not { } eye) return false;
            var (foot, seen) = (eye.WorldToCameraPoint(Object.Position), eye.camera.Object.LocalPosition);
            var (halfWidth, halfHeight) = (eye.camera.Size * eye.camera.Aspect, eye.camera.Size);
            return MathF.Abs(foot.X - seen.X) < halfWidth - Width / 2 && foot.Y > seen.Y - halfHeight && foot.Y + Height < seen.Y + halfHeight;
        }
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
