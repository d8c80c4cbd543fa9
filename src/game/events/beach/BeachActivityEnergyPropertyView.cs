/*
 * Shows the shovels in the user bar while the player's map is the beach. Show makes the view from
 * its prefab, puts it beside the bar's present energy view and hands it to the bar. From then on
 * each update either refreshes the label or, once the map or the party has gone, takes the view
 * off the bar and destroys it.
 */
using System.Globalization;

namespace Brisklume;

/// <summary>The player's shovels, or the time until they are back. They stand where the lives are, as long as he is at the beach.</summary>
public sealed class BeachActivityEnergyPropertyView : EnergyPropertyBaseView
{
    const string SHOVEL_INFO = "Assets/Art/AbResources/Activity/BeachPartyEvent/BeachParty_ShovelInfo.prefab";

    public Text label;

    (int Energy, int Seconds) _shown = (-1, 0);

    protected override bool HasOffer => BeachActivityController.Current is { CanBuyEnergy: true };

    public static void Show()
    {
        if (UserInfo.Current is not { } bar || bar.energyPropertyView is BeachActivityEnergyPropertyView) return;
        if (AssetUtility.InstantiatePrefab(SHOVEL_INFO) is not { } made) return;
        made.SetParent(bar.energyPropertyView.Object.Parent, keepWorld: false);
        bar.SetCurrEnergyPropertyView(made.Get<BeachActivityEnergyPropertyView>());
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (GameManager.Instance?.User is { CurrentMap: MapType.BeachParty } && BeachActivityController.Current != null)
        {
            UpdateView();
            return;
        }
        UserInfo.Current?.SetCurrEnergyPropertyView(null);
        Object.Destroy();
    }

    public override void UpdateView()
    {
        if (BeachActivityController.Current is not { } party) return;
        var shown = (party.GetUserModel().energyLeft, party.EnergyRecoverTime);
        // The clock doesn't matter while shovels are left: (2, 40) becomes (2, 0), so its ticking
        // doesn't rewrite the label.
        if (shown.energyLeft > 0) shown.EnergyRecoverTime = 0;
        // The energy in _shown begins at -1, which no real count has, so the first call gets
        // through.
        if (_shown == shown) return;
        _shown = shown;
        ShowPlus();
        label.Content = shown.energyLeft > 0 ? shown.energyLeft.ToString(CultureInfo.InvariantCulture) : UserInfo.FormatUnlimitedTime(shown.EnergyRecoverTime);
    }

    protected override void ShowBox()
    {
        if (BeachActivityController.Current?.GetActivityStatus() == ActivityStatus.Started) PopupPanelManager.Current?.ShowBeachActivityBuyEnergyUI();
    }
}
