/*
 * Extends the alert with an amount and a picture, taken from the ConfirmBoxInfo that the panel was
 * opened with, and closes through the manager's own method for this box.
 */
using WqKit;

namespace Brisklume;

/// <summary>An alert about a number of things.</summary>
public sealed class ConfirmBoxInfo : AlertInfo
{
    public int num;
    public Picture? icon;
}

public sealed class ConfirmBox : Alert
{
    [Authored] Text _num;
    [Authored] Image _icon;

    ConfirmBoxInfo _confirmBoxInfo = new();

    protected override void OnShowEffectStart()
    {
        _confirmBoxInfo = popupPanelAnimInfo?.data as ConfirmBoxInfo ?? new();
        base.OnShowEffectStart();
        // Both are needed: a count of 0 or a missing icon switches off the number's parent, and
        // the old contents stay unseen.
        var shown = _confirmBoxInfo is { num: > 0, icon: not null };
        if (shown)
        {
            _num.Content = StringUtil.FormatNum(_confirmBoxInfo.num);
            _icon.Picture = _confirmBoxInfo.icon;
        }
        _num.Object.Parent!.SetActive(shown);
    }

    public override void DefalutAction() => PopupPanelManager.Current?.HideConfirmBox(this);
}
