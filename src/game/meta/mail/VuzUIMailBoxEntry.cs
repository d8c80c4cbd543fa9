/*
 * Shows the map's mail button only while there is at least one letter and the unlocking task is
 * finished, checking again at each MailUpdateEvent.
 */
using WqKit;

namespace Brisklume;

/// <summary>The button at the side of the map behind which letters wait.</summary>
public sealed class VuzUIMailBoxEntry : MapButtonEntry
{
    protected override void OnCreate()
    {
        base.OnCreate();
        EventManager.RegisterEvent(MailManager.MailUpdateEvent, CheckMailCount);
        // The event tells only of later changes, so letters that are already there are counted
        // here.
        CheckMailCount();
    }

    protected override void OnDestroy() => EventManager.UnregisterEvent(MailManager.MailUpdateEvent, CheckMailCount);

    void CheckMailCount()
    {
        if (MailManager.current.MailCount > 0 && MailManager.current.IsUnLock()) Show();
        else Hide();
    }

    protected override void OnClick()
    {
        if (!UIBoxOverlay.HasBox) MailManager.current.ShowMailBoxUI();
    }
}
