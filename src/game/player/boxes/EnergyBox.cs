/*
 * Keeps hearts and countdown in step with the user's lives, through a binding that lasts from
 * creation to destruction. Buying pays for all missing lives at once; too little cash, or a wish
 * to write to friends, leads to another box. That box is given this one's type and its
 * EnergyBoxInfo, so that it can open it again with the same way back. The other exits go through
 * Close, which uses the type in that info to decide what follows.
 */
using WqKit;

namespace Brisklume;

/// <summary>Shows how long the next life takes, and sells all that are missing.</summary>
public sealed class EnergyBox : PopupPanel
{
    [Authored] SceneObject _fullView, _countdownView, _sendButton, _askButton;
    [Authored] Text _countdown, _price;

    /// <summary>Holds a heart for each life; its first child is the pattern.</summary>
    [Authored] SceneObject _hearts;
    [Authored] FlyProp _flyProp;
    [Authored] AdsButtonEnergy _adsButton;

    EnergyBoxInfo _info = new();
    readonly Countdown _recovery = new(StringUtil.FormatTime);
    /// <summary>
    /// Starts outside the range of lives, so that the first UpdateView draws the hearts.
    /// </summary>
    int _shownEnergy = -1;

    static UserModel User => GameManager.Instance!.User!;

    protected override void OnCreate()
    {
        base.OnCreate();
        _price.Content = StringUtil.FormatNum(CommonConfig.diamondPriceOfFullEnergy);
        // Starts at 1 because the pattern is itself the first heart: a maximum of 5 would need
        // four clones.
        for (var i = 1; i < EnergyStatus.MaxEnergy; i++) _hearts.Children[0].Clone(_hearts);
        ModelBinder.BindProp(nameof(ModelPropKey.UserEnergy), UpdateView);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Must name the same key and method as in OnCreate, or the model would go on calling a
        // destroyed box.
        ModelBinder.UnbindProp(nameof(ModelPropKey.UserEnergy), UpdateView);
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        // Without data there is no backType, and closing leads back to nothing.
        _info = popupPanelAnimInfo?.data as EnergyBoxInfo ?? new();
        _adsButton.CheckVisibleAndSetActive();
        _flyProp.Object.SetActive(true);
        _sendButton.SetActive(NetworkStatus.HasNeighbours);
        _askButton.SetActive(NetworkStatus.HasNeighbours);
        UpdateView(null);
    }

    /// <summary>Called in every frame while lives are missing.</summary>
    void UpdateView(object? change)
    {
        var status = User.EnergyStatus;
        // Hearts and views are touched only when the number of lives differs from the one shown,
        // while the countdown is written on each call until lives are full.
        if (_shownEnergy != status.Energy) ShowEnergy(status);
        if (!status.IsFull) _recovery.Show(_countdown, status.lastEnergyCount);
    }

    void ShowEnergy(EnergyStatus status)
    {
        _shownEnergy = status.Energy;
        _fullView.SetActive(status.IsFull);
        _countdownView.SetActive(!status.IsFull);
        // Child i is full when i is below the number of lives: with 2 lives, children 0 and 1.
        for (var i = 0; i < _hearts.Children.Count; i++) _hearts.Children[i].Find("Full")!.SetActive(i < _shownEnergy);
    }

    public void OnBuyClick()
    {
        var (user, price) = (User, CommonConfig.diamondPriceOfFullEnergy);
        if (IsHiding || user.EnergyStatus.IsFull) return;
        if (user.Cash < price)
        {
            // Steps aside only if the shop did open; otherwise this box stays. Nothing has been
            // paid at this point.
            if (PopupPanelManager.Current?.ShowDiamondShopBox(new DiamondShopBoxInfo(PaySourceVia.EnergyBox, _info, typeof(EnergyBox), "Coins"), false) == true)
                StepAside("Diamond");
            return;
        }
        // Has to be counted before FullEnergy, after which the difference would be 0. With 2 lives
        // of 5, 3 would fly.
        var gained = EnergyStatus.MaxEnergy - user.EnergyStatus.Energy;
        user.ReduceCash(price, UseCashSourceType.EnergyBuy);
        user.EnergyStatus.FullEnergy();
        _flyProp.item = new(SysteItemType.Energy, 0, gained);
        _flyProp.Fly();
        Close(PopupPanelCloseType.OK);
    }

    public void OnAskClick() => WriteToFriends(FriendActionType.Ask);
    public void OnSendClick() => WriteToFriends(FriendActionType.Send);

    void WriteToFriends(FriendActionType action)
    {
        if (IsHiding) return;
        // The info travels along as data, and SendMessageBox hands it back to ShowEnergyBox when
        // it closes.
        PopupPanelManager.Current?.ShowSendMessageBox(new(action, UserModel.GetSystemId(SysteItemType.Energy, 0), null, typeof(EnergyBox), _info));
        StepAside("AskFriend");
    }

    /// <summary>Another box takes its place, and brings it back.</summary>
    void StepAside(string key) => PopupPanelManager.Current?.HideEnergyBox(this, PopupPanelWayType.Recover, PopupPanelCloseType.Goto, key);

    public void OnClose() => Close(PopupPanelCloseType.Close);

    void Close(PopupPanelCloseType type)
    {
        if (IsHiding) return;
        // On the way home nobody could answer.
        var (fromStart, stays) = (_info.backType == typeof(LevelStart), GameManager.Instance is { isLevelScene: false });
        // After a purchase the lives are already full here, so GoBack finds a life and opens the
        // start box again.
        if (fromStart) GoBack();
        // The prompt needs a plain close with no life left, outside a level, and a notifier that
        // hasn't asked yet.
        if (stays && type == PopupPanelCloseType.Close && User.EnergyStatus.Energy == 0 && !NotificationManager.HasAsked && NotificationManager.Notifier != null)
            PopupPanelManager.Current?.ShowNotiPromptBox(new(null, null));
        PopupPanelManager.Current?.HideEnergyBox(this, fromStart ? PopupPanelWayType.Recover : PopupPanelWayType.Normal, type, "");
    }

    /// <summary>With a life, the player can still start the level.</summary>
    static void GoBack()
    {
        // Without a life, a level scene is left for the map, and elsewhere nothing opens.
        var game = GameManager.Instance!;
        if (User.EnergyStatus.Energy > 0) PopupPanelManager.Current?.ShowStartBox(LevelStart.LevelId, PopupPanelWayType.Recover, ShowStartBoxReason.keepSameReason);
        else if (game.isLevelScene) game.GotoMapScene();
    }

    public override bool CanEscape() => EscapeBy(OnClose);
}
