using WqKit;

namespace Brisklume;

/// <summary>The button at the side of the map behind which today's chest waits.</summary>
public sealed class VuzUIDailyBonusEntry : MapButtonEntry
{
    /// <summary>Nell tells of the chest, once a day.</summary>
    public const string CUTSCENE_NAME = "dailyBonus_1";

    [RowOf("CharactorConfig")] const string Teller = "C1";

    public static VuzUIDailyBonusEntry? Instance { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        EventManager.RegisterEvent(TimeManager.LocalCrossDayEvent, OnDayTurned);
        EventManager.RegisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneStartEvent, OnCutsceneStarted);
        EventManager.RegisterEvent<string>(MapManager.MAP_OBJECT_ON_CLICK, OnTellerClicked);
        EventManager.RegisterEvent<string>(ImaginationBubble.OnClickEvent, OnTellerClicked);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventManager.UnregisterEvent(TimeManager.LocalCrossDayEvent, OnDayTurned);
        EventManager.UnregisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneStartEvent, OnCutsceneStarted);
        EventManager.UnregisterEvent<string>(MapManager.MAP_OBJECT_ON_CLICK, OnTellerClicked);
        EventManager.UnregisterEvent<string>(ImaginationBubble.OnClickEvent, OnTellerClicked);
    }

    /// <summary>Whoever leaves the game open over night gets a chest, too.</summary>
    static void OnDayTurned() => OrderActionManager.RegisterAction(new OrderActionDailyBonus());

    static Cutscene? Told => CutsceneManager.Current?.Get(CUTSCENE_NAME);

    static void OnCutsceneStarted(Cutscene scene, CutsceneStartType type)
    {
        if (scene.Object.Name == CUTSCENE_NAME) GameManager.Instance!.User!.dailybonus.MarkHasShowTipToday();
    }

    /// <summary>As long as she tells of it, she and her thought open the chest as well.</summary>
    void OnTellerClicked(string who)
    {
        if (who == Teller && Told != null) OnClick();
    }

    protected override void OnClick()
    {
        if (UIBoxOverlay.HasBox) return;
        base.OnClick();
        Told?.Skip();
        PopupPanelManager.Current!.ShowDailyBonus();
    }
}
