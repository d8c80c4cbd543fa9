using WqKit;

namespace Brisklume;

/// <summary>The button at the side of the map behind which today's chest waits.</summary>
public sealed class VuzUIDailyBonusEntry : MapButtonEntry
{
    public static VuzUIDailyBonusEntry? Instance { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        EventManager.RegisterEvent(TimeManager.LocalCrossDayEvent, OnDayTurned);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventManager.UnregisterEvent(TimeManager.LocalCrossDayEvent, OnDayTurned);
    }

    /// <summary>Whoever leaves the game open over night gets a chest, too.</summary>
    static void OnDayTurned() => OrderActionManager.RegisterAction(new OrderActionDailyBonus());

    protected override void OnClick()
    {
        if (UIBoxOverlay.HasBox) return;
        base.OnClick();
        PopupPanelManager.Current!.ShowDailyBonus();
    }
}
