using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>How many shovels there are. When they are all gone, it tells when they come back, and sells new ones.</summary>
public sealed class BeachActivityBuyEnergyUI : ActivityBox
{
    /// <summary>What is seen without shovels, and with some.</summary>
    public SceneObject[] outOfEnergy = [], hasEnergy = [];

    /// <summary>The shovels that the player has, each above an empty place.</summary>
    public SceneObject[] energies = [];
    public Text recoverLabel, priceLabel;
    public FlyProp flyProp;

    readonly Countdown _recoverTime = new();
    bool _isEmpty, _hasBought;

    protected override ActivityType Type => ActivityType.Summer_Event_A;

    static BeachActivityController? Party => BeachActivityController.Current;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        var left = Party?.GetUserModel().energyLeft ?? 0;
        (_isEmpty, _hasBought) = (left == 0, false);
        foreach (var part in outOfEnergy) part.SetActive(_isEmpty);
        foreach (var part in hasEnergy) part.SetActive(!_isEmpty);
        foreach (var (i, shovel) in energies.Index()) shovel.SetActive(i < left);
        priceLabel.Content = StringUtil.FormatNum(BeachActivityConfig.Current.energyPrice, 6);
        flyProp.item = new(SysteItemType.BeachActivityEnergy, 0, 1);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!_isEmpty || _hasBought || Party is not { } party) return;
        if (party.GetUserModel().energyLeft > 0) ClosePanel();
        else _recoverTime.Show(recoverLabel, party.EnergyRecoverTime);
    }

    public void Buy()
    {
        if (IsHiding || _hasBought || Party is not { CanBuyEnergy: true } party) return;
        Track("Buy");
        if (party.BuyEnergy())
        {
            _hasBought = true;
            StartRoutine(FlyEnergy());
            return;
        }
        PopupPanelManager.Current!.ShowDiamondShopBox(new DiamondShopBoxInfo(PaySourceVia.BeachActivityBuyEnergyBox, null, null, "Coins"), false);
        ClosePanel();
    }

    IEnumerator FlyEnergy()
    {
        foreach (var shovel in energies)
        {
            shovel.SetActive(true);
            flyProp.Fly(null, null, null, addDelayInfo: false);
            yield return Wait.Seconds(0.1f);
        }
        ClosePanel();
    }

    protected override void Track(TrackPanelActionType action) => Track($"{action}");
    static void Track(string action) => Tracker.Track("beachAttemptsPanel", Party?.GetLevelId() ?? -1, action);

    protected override void Hide() => PopupPanelManager.Current?.HideBeachActivityBuyEnergyUI(this);
}
