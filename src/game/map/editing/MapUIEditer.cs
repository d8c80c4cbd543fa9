/*
 * Switches between two views by _currId: the signs and the back button while it is empty, the
 * SkinCustomizePanel while it holds an id. UpdateEditerSkinEvent sets the id, and an empty one
 * ends the choice; UpdateView then shows the signs again or returns to the status in which the
 * choice began. The event is heard while this isn't active too, so an id that comes early waits
 * for Show.
 */
using WqKit;

namespace Brisklume;

/// <summary>While the player decorates: signs show what can be changed, and one thing after the other is chosen.</summary>
public sealed class MapUIEditer : MapUIBase, IEscape
{
    /// <summary>Raised with whether the signs on the map are to be seen.</summary>
    public const string ActiveUpdateEvent = "MapUIEditerActiveUpdate";

    public UIElementEffect backButton;

    string _currId = "";

    /// <summary>Where the player goes back to after the choice.</summary>
    VuzEnvStatus _backStatus = VuzEnvStatus.Editer;

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.Tag = EscapeTraverse.Tag;
        EventManager.RegisterEvent<string, SkinCustomizePanelEntry>(SkinCustomizePanel.UpdateEditerSkinEvent, UpdateEditerSkin);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventManager.UnregisterEvent<string, SkinCustomizePanelEntry>(SkinCustomizePanel.UpdateEditerSkinEvent, UpdateEditerSkin);
    }

    void UpdateEditerSkin(string id, SkinCustomizePanelEntry entry)
    {
        // An empty id must leave _backStatus alone, since UpdateView still needs it to go back.
        if (id != "") _backStatus = VuzEnvController.current!.Status;
        _currId = id;
        if (IsActive) UpdateView();
    }

    public override void Show()
    {
        base.Show();
        UpdateView();
    }

    void UpdateView()
    {
        if (_currId != "")
        {
            ShowSigns(false);
            SkinCustomizePanel.Current!.Show(_currId, SkinCustomizePanelEntry.Edit);
        }
        else if (_backStatus != VuzEnvStatus.Editer)
        {
            var back = _backStatus;
            // Reset before the status changes, so that whatever the change sets off finds the
            // default.
            _backStatus = VuzEnvStatus.Editer;
            VuzEnvController.current!.Status = back;
        }
        else ShowSigns(true);
    }

    void ShowSigns(bool show)
    {
        if (show) backButton.ShowAnim();
        else if (backButton.effectView is { ActiveSelf: true }) backButton.HideAnim();
        EventManager.ExecuteEvent(ActiveUpdateEvent, show);
    }

    public void OnBackClick()
    {
        if (!IsActive || _currId != "") return;
        SoundManager.ButtonOff();
        // Raised directly, because ShowSigns would also start HideAnim, which is handed to Hide
        // below.
        EventManager.ExecuteEvent(ActiveUpdateEvent, false);
        Hide(backButton.HideAnim(), VuzEnvStatus.Normal, "", CutsceneStartType.None);
    }

    /// <summary>
    /// Acts as well as answers: an open choice is cancelled first, and only without one does the
    /// player leave.
    /// </summary>
    public bool CanEscape()
    {
        if (TutorManager.isTutorAct) return false;
        if (_currId == "") OnBackClick();
        else SkinCustomizePanel.Current!.OnClickCancel();
        return true;
    }
}
