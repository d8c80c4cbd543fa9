/*
 * Decides afresh whether the envelope shows each time mail, the day, the map or the status of the
 * environment changes, so the events need not say what changed. The active state of the content is
 * the only record of the result. Clicks on the letter box itself are led into the same OnClick as
 * the sign's.
 */
using WqKit;

namespace Brisklume;

/// <summary>An envelope over the letter box beside the gate: there is mail that the player has not looked at today.</summary>
public sealed class MapMailBoxTips : MapFloatingSign
{
    /// <summary>The thing over which it floats.</summary>
    [RowOf("ObjectConfig")] public const string Mailbox = "Mailbox";

    public SceneObject content;

    public override bool IsSeen => content.ActiveSelf;

    static MailManager Mails => MailManager.current;

    protected override void OnCreate()
    {
        base.OnCreate();
        content.SetActive(false);
        foreach (var changed in Changes) EventManager.RegisterEvent(changed, CheckMailCount);
        EventManager.RegisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);
        EventManager.RegisterEvent<string>(MapManager.MAP_OBJECT_ON_CLICK, OnThingClick);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Mirrors OnCreate: an event registered there needs its counterpart here, or it would
        // still call a destroyed sign.
        foreach (var changed in Changes) EventManager.UnregisterEvent(changed, CheckMailCount);
        EventManager.UnregisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);
        EventManager.UnregisterEvent<string>(MapManager.MAP_OBJECT_ON_CLICK, OnThingClick);
    }

    static readonly string[] Changes = [MailManager.MailUpdateEvent, MailManager.MailBoxOpenEvent, TimeManager.LocalCrossDayEvent, VuzEnvController.MapChangeFinishedEvent];

    void OnVuzEnvStatusChanged(VuzEnvStatus status) => CheckMailCount();

    void CheckMailCount()
    {
        var isNew = Mails.MailCount > 0 && Mails.IsUnLock() && Mails.IsNewDay() && VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Normal };
        // Only when it goes from hidden to shown, so this must read IsSeen before SetActive
        // changes it.
        if (isNew && !IsSeen) GoToThing();
        content.SetActive(isNew);
    }

    void OnThingClick(string id)
    {
        if (id == Mailbox) OnClick();
    }

    protected override void OnClick()
    {
        // Neither the mail count nor the day matters here, so the letter box also opens without an
        // envelope over it.
        if (Mails.IsUnLock() && Map.IsSelfMap && !UIBoxOverlay.HasBox) Mails.ShowMailBoxUI();
    }
}
