using WqKit;

namespace Brisklume;

/// <summary>Something on a card of the shop, with its price on the button.</summary>
public class DiamondShopItem : Component, WqPurchaseManagerPurchaseListener
{
    /// <summary>Marks of what most players buy, and of what is worth most.</summary>
    public SceneObject? hotIcon, bestValueIcon;
    public Image icon;

    /// <summary>What it is called.</summary>
    public UITextLanguage? Text_name;
    public Text price;

    /// <summary>The coins of a pack; or what is in a gift.</summary>
    public Text? num;
    public SystemAwardItemView[] InfoList = [];

    [Authored] UIButtonStatusHandle _button;

    /// <summary>The card of what is worth most.</summary>
    [Authored] SceneObject? _bestCard;

    DiamondShopBox? diamondShopBox;
    string _iapID = "", srAdKey = "";

    /// <summary>From where the player came to the shop.</summary>
    protected PaySourceVia Source { get; private set; }

    public void UpdateDiamondPayItem(DiamondShopBox box, DiamondPayItem item, PaySourceVia source)
    {
        Show(box, item.iapId, source, item.srAdKey);
        price.Content = item.Price;
        hotIcon?.SetActive(item.special == 1);
        bestValueIcon?.SetActive(item.special == 2);
        _bestCard?.SetActive(item.special == 2);
        icon.Picture = AssetUtility.CreateIconImage(item.icon, "IAPDefault");
        Text_name?.langKeyTail = item.iapKey;
        num?.Content = StringUtil.FormatNum(item.num, 6);
        // What has more in it than there are rows for shows the first of it.
        for (var i = 0; i < InfoList.Length; i++)
        {
            InfoList[i].Object.SetActive(i < item.awardItems.Count);
            if (i < item.awardItems.Count) InfoList[i].UpdateView(item.awardItems[i]);
        }
    }

    protected void Show(DiamondShopBox box, string iapId, PaySourceVia source, string adKey = "")
    {
        (diamondShopBox, Source, _iapID, srAdKey) = (box, source, iapId, adKey);
        Object.SetActive(true);
    }

    public void SetButton(UIButtonStatus status) => _button.SetStatus(status);

    public virtual void OnBuy()
    {
        if (diamondShopBox is { IsHiding: false }) WqPurchaseManager.Instance?.PurchaseItem(_iapID, $"{Source}", this);
    }

    public void OnPurchaseStarted(string id)
    {
        diamondShopBox.Alive()?.StartBuy(this);
        ScientificRevenueManager.makeAPurchase(srAdKey, id);
    }

    public void OnPurchaseFinished(string id, WqPurchaseResult result)
    {
        DiamondShopBox.IsBuying = false;
        diamondShopBox.Alive()?.FinishedBuy();
        PopupPanelManager.Current?.ShowPurchasePromptBox(new(result, id));
        if (result == WqPurchaseResult.Succ) ScientificRevenueManager.receivePurchaseSuccess(id);
        else ScientificRevenueManager.receivePurchaseAbort(id);
    }
}
