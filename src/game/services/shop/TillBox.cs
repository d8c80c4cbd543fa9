using WqKit;

namespace Brisklume;

/// <summary>What is to be bought, for how much, and who waits for the answer.</summary>
public sealed record TillBoxInfo(string productId, string price, Action<bool> answered);

/// <summary>The last question before something is bought. It says that nothing is charged.</summary>
public sealed class TillBox : PopupPanel
{
    [Authored] UITextLanguage _name;
    [Authored] Text _price;

    /// <summary>How many there are in it, if there is nothing else.</summary>
    [Authored] Text _coins;
    [Authored] Image _icon;

    TillBoxInfo? _info;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _info = popupPanelAnimInfo?.data as TillBoxInfo;
        var product = IAPConfig.Current.GetIAPItemByID(_info?.productId ?? "");
        _name.langKeyTail = product?.iapKey ?? "";
        _price.Content = _info?.price ?? "";
        _coins.Content = product?.awardItems is [{ type: SysteItemType.Diamond } coins] ? coins.numToString : "";
        _icon.Picture = AssetUtility.CreateIconImage(product?.icon ?? "", "IAPDefault");
    }

    public void OnBuy() => Answer(true);
    public void OnClose() => Answer(false);

    void Answer(bool yes)
    {
        if (IsHiding) return;
        PopupPanelManager.Current?.HideTillBox(this);
        var info = _info;
        _info = null;
        info?.answered(yes);
    }

    public override bool CanEscape() => EscapeBy(OnClose);
}
