/*
 * Writes the number of lives and a line of time below it, and swaps the icon while lives are
 * unlimited. The two bound model properties and the base class's delay event all lead to
 * UpdateView, which computes everything anew from the user's status and DelayInfo. The base class
 * decides about the plus and whether a click reaches ShowBox.
 */
using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>The player's lives, with the time until the next one, or for which they have no limit.</summary>
public sealed class EnergyPropertyView : EnergyPropertyBaseView
{
    public Text heartNum, heartCoolDown;
    public SceneObject unlimitedIcon;

    /// <summary>What the texts say, since the view is told in every frame while lives are missing.</summary>
    (int Energy, int Unlimited, int Seconds, string Language) _shown;

    protected override void OnCreate()
    {
        base.OnCreate();
        ModelBinder.BindProp(nameof(ModelPropKey.UserEnergy), OnInfoChanged);
        ModelBinder.BindProp(nameof(ModelPropKey.UserUnlimitedEnergy), OnInfoChanged);
        UpdateView();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ModelBinder.UnbindProp(nameof(ModelPropKey.UserEnergy), OnInfoChanged);
        ModelBinder.UnbindProp(nameof(ModelPropKey.UserUnlimitedEnergy), OnInfoChanged);
    }

    void OnInfoChanged(object? value) => UpdateView();

    public override void UpdateView()
    {
        // Without an active user the texts stay as they were.
        if (UserInfo.Current is not { IsActive: true } || GameManager.Instance!.User is not { EnergyStatus: var status }) return;
        var (energy, unlimited) = (status.RealEnegy, status.UnLimitEnergyRemainTime);
        foreach (var info in DelayInfo)
        {
            // The status already contains these gains, so each entry whose Check is still false is
            // taken off again: with 5 lives and such an entry of num 2, the view says 3.
            if (info.Check()) continue;
            energy -= info.Value.num;
            unlimited -= info.Value.time;
        }
        // The language belongs to the comparison, so that equal numbers are still written anew
        // after a switch.
        var shown = (energy, unlimited, status.lastEnergyCount, LangConfig.Current.CurLangCode);
        if (_shown == shown) return;
        _shown = shown;
        icon.SetActive(unlimited <= 0);
        unlimitedIcon.SetActive(unlimited > 0);
        heartNum.Content = energy.ToString(CultureInfo.InvariantCulture);
        // Unlimited time goes first. The count is compared after the subtraction above, so a full
        // player with a life still on its way sees the time instead of the text for full.
        heartCoolDown.Content = unlimited > 0 ? UserInfo.FormatUnlimitedTime(unlimited)
            : energy == EnergyStatus.MaxEnergy ? LangConfig.Current.GetLangByKey("fullHeart.full.num") : StringUtil.FormatTime(status.lastEnergyCount);
    }

    protected override void ShowBox() => PopupPanelManager.Current?.ShowEnergyBox(new(), PopupPanelWayType.Normal);

    /// <summary>A life has flown here.</summary>
    public override void PlayArrivedAni()
    {
        if (AssetUtility.InstantiatePrefab("Effects/Particle/Gold/Gold_arrived") is not { } effect) return;
        // Placed beside the icon and not under it, since the icon is inactive while lives are
        // unlimited.
        effect.SetParent(icon.Parent, false);
        effect.Position = icon.Position;
        ObjectPool.PoolDestroy(effect, 1);
    }
}
