/*
 * Fills its view from the current pig event when the box starts to show, then sells through Buy.
 * The controller asks for confirmation first if the pig holds less than the minimum, and only then
 * does the purchase manager get the product, with this box as its listener. The listener's
 * callbacks switch the buttons, and _isBuying, which they share with Buy, blocks a second purchase
 * and makes CanClose false meanwhile.
 */
using WqKit;

namespace Brisklume;

/// <summary>Shows how much the pig has saved, and sells it.</summary>
public sealed class SaveMoneyActivityBox : ActivityBox, WqPurchaseManagerPurchaseListener
{
    const string LANGUAGE_KEY_DESC1 = "DailyEvent_SaveMoney_Content1", LANGUAGE_KEY_DESC2 = "DailyEvent_SaveMoney_Content2";

    [Authored] SaveMoneyPig _pigAnim;
    [Authored] Text _moneyNum, _least, _most, _pays;
    [Authored] Image _progressBar;
    [Authored] SceneObject _title;

    /// <summary>What the pig says, and what there is to say about it.</summary>
    [Authored] UITextLanguage _bubble, _desc;

    /// <summary>Its button before it holds enough, and from then on.</summary>
    [Authored] UIButtonStatusHandle _buyBlue, _buyNormal;
    [Authored] Text _buyBlueText, _buyNormalText;

    bool _isBuying;

    protected override ActivityType Type => ActivityType.DailyEvent_SaveMoney;
    protected override bool CanClose => !_isBuying;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        if (SaveMoneyActivityController.Current is not { } pig) return;
        var (money, state) = (pig.GetMoney(), pig.GetSaveMoneyState());
        _pigAnim.Show(money);
        _moneyNum.Content = StringUtil.FormatNum(money, 6);
        _least.Content = _pays.Content = StringUtil.FormatNum(SaveMoneyActivityController.MONEY_MININUM, 6);
        _most.Content = StringUtil.FormatNum(SaveMoneyActivityController.MONEY_FULL, 6);
        // GetMoney keeps the amount between 0 and 6000, so the bar stays between 0 and 1. Without
        // the cast, integer division would give 0 for 3000 instead of 0.5.
        _progressBar.Fill = (float)money / SaveMoneyActivityController.MONEY_FULL;
        _desc.langKey = state == SaveMoneyState.Full ? LANGUAGE_KEY_DESC2 : LANGUAGE_KEY_DESC1;
        _desc.Refresh();
        _bubble.langKeyTail = pig.Mood;
        _buyBlue.Object.SetActive(state == SaveMoneyState.NotReachMininum);
        _buyNormal.Object.SetActive(state != SaveMoneyState.NotReachMininum);
        _buyBlueText.Content = _buyNormalText.Content = WqPurchaseManager.Instance?.PriceStringOfItem(SaveMoneyActivityController.Product?.iapID ?? "") ?? "";
        SetButtons(UIButtonStatus.enable);
    }

    /// <summary>Whoever asks something above it has a title nearly at the same place.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        _title.SetActive(UIBoxOverlay.Top == uiBoxOverlayInfo);
    }

    void SetButtons(UIButtonStatus status)
    {
        // Only loading counts as buying, so enabling the buttons also makes CanClose true again.
        _isBuying = status == UIButtonStatus.loading;
        _buyBlue.SetStatus(status);
        _buyNormal.SetStatus(status);
    }

    public void Buy()
    {
        if (_isBuying || IsHiding || SaveMoneyActivityController.Current is not { } pig) return;
        // Set before the controller may ask its question, so that a second click meanwhile does
        // nothing. Cancelling clears it, and so does a purchase that PurchaseItem does not accept
        // or for which there is no manager, as null == true is false.
        _isBuying = true;
        pig.BreakSavePot(PaySourceVia.SaveMoneyActivityBox, () => _isBuying = WqPurchaseManager.Instance?.PurchaseItem(SaveMoneyActivityController.Product?.iapID ?? "", $"{PaySourceVia.SaveMoneyActivityBox}", this) == true, () => _isBuying = false);
    }

    public void OnPurchaseStarted(string id) => SetButtons(UIButtonStatus.loading);

    public void OnPurchaseFinished(string id, WqPurchaseResult result)
    {
        // The box may be gone by the time the store answers, so it is checked before its buttons
        // are touched and again before it closes. The result is shown either way.
        if (this.Alive() != null) SetButtons(UIButtonStatus.enable);
        PopupPanelManager.Current?.ShowPurchasePromptBox(new(result, id));
        if (this.Alive() != null && result == WqPurchaseResult.Succ) ClosePanel();
    }

    protected override void Track(TrackPanelActionType action) => Tracker.Track("piggyBankPanel", action, OpenedBy);
    protected override void Hide() => PopupPanelManager.Current?.HideSaveMoneyActivityBox(this);
}
