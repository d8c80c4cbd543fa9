/*
 * Picks its text by the key tail that comes as the popup's data, or by tail "1" when that is
 * missing or no string.
 */
namespace Brisklume;

/// <summary>Says why a link brought no reward.</summary>
public sealed class DeepLinkAwardErrorBox : PopupPanel
{
    [Authored] UITextLanguage _message;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _message.langKeyTail = popupPanelAnimInfo?.data as string ?? "1";
    }

    public void OnClose() => PopupPanelManager.Current?.HideDeepLinkAwardErrorBox(this);

    public override bool CanEscape() => EscapeBy(OnClose);
}
