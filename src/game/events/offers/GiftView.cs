namespace Brisklume;

/// <summary>How all boxes with a gift look: what is in it, what it costs, and how much less that is than usual.</summary>
public sealed class GiftView : Component
{
    public UITextLanguage Title, PriceOff;
    public Image Icon;
    public Text Price, OriginalPrice, Gold;

    /// <summary>What it usually costs, crossed out, with the saving beside it.</summary>
    public SceneObject Saving;

    /// <summary>What is in it beside the coins.</summary>
    public SystemAwardItemView[] Items = [];
    public UIButtonStatusHandle Button;

    GiftBox Box => Object.GetInParents<GiftBox>()!;

    public void OnBuy() => Box.Purchase();
    public void OnClose() => Box.Close();

    public void Show(DiamondPayItem gift, IReadOnlyList<SystemAwardItem> awards)
    {
        Title.langKeyTail = gift.iapKey;
        Icon.Picture = AssetUtility.CreateIconImage(gift.icon, "IAPDefault");
        Price.Content = gift.Price;
        OriginalPrice.Content = gift.GetOriginalPriceString();
        var (price, original) = (WqPurchaseManager.Instance!.PriceDoubleOfItem(gift.iapId), gift.GetOriginalPriceDouble());
        Saving.SetActive(price > 0 && original > price);
        if (Saving.ActiveSelf) PriceOff.arg = $"{Math.Floor((original - price) / original * 100)}";
        Gold.Content = awards.FirstOrDefault(static award => award.type == SysteItemType.Diamond)?.numToString ?? "";
        SystemAwardItem[] others = [.. awards.Where(static award => award.type != SysteItemType.Diamond)];
        for (var i = 0; i < Items.Length; i++)
        {
            Items[i].Object.SetActive(i < others.Length);
            if (i < others.Length) Items[i].UpdateView(others[i]);
        }
    }
}
