namespace Brisklume;

/// <summary>The button of a promotion at the side of the map. It shows what is on offer and for how long, and opens the box of the gift.</summary>
public sealed class PromotionEntry : MapButtonEntry
{
    internal Promotion Promotion;

    public Text time;
    public Image icon;

    readonly Countdown _timeLeft = new();

    protected override void OnStart()
    {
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
        if (state != State.Showing) return;
        if (Promotion.GetCurrentGiftLeftTime() is > 0 and var left) _timeLeft.Show(time, left);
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
