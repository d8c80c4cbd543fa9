namespace Brisklume;

/// <summary>The button of a promotion at the side of the map. It shows what is on offer and for how long, and opens the box of the gift.</summary>
public abstract class PromotionEntry : MapButtonEntry
{
    public Text time;
    public Image icon;

    int _lastLeftTime = -1;

    protected abstract Promotion Promotion { get; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Promotion.StateChanged += UpdateView;
        UpdateView();
    }

    protected override void OnDestroy()
    {
        Promotion.StateChanged -= UpdateView;
        base.OnDestroy();
    }

    void UpdateView()
    {
        if (!Promotion.IsOpen)
        {
            Hide();
            return;
        }
        icon.Picture = AssetUtility.CreateIconImage(Promotion.CurrentGift!.icon, "IAPDefault");
        Show();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (state != State.Showing || Promotion.GetCurrentGiftLeftTime() is var left && left == _lastLeftTime) return;
        _lastLeftTime = left;
        if (left > 0) time.Content = UserInfo.FormatUnlimitedTime(left);
        else Hide();
    }

    protected override void OnClick()
    {
        if (!UIBoxOverlay.HasBox && Promotion.IsOpen) Promotion.ShowBox("ClickBtn", false);
    }

    /// <summary>Offers stand before what else is shown in their row.</summary>
    public override int CompareTo(MapButtonEntry other)
    {
        if (base.CompareTo(other) is not 0 and var shown) return shown;
        return other is PromotionEntry entry ? Priority.CompareTo(entry.Priority) : -1;
    }

    int Priority => PromotionManager.Instance!.GetPromotionPriority(Promotion);
}
