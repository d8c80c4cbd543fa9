namespace Brisklume;

/// <summary>Whether another box comes back when the notice closes, and what to ask that with.</summary>
public sealed record NoticeBoxInfo(NoticeBoxInfo.OnExitEvent? exitEvent, object? parameter)
{
    public delegate bool OnExitEvent(object? parameter);
}

/// <summary>Asks for the permission to remind the player.</summary>
public sealed class NoticeBox : PopupPanel
{
    public Text content;

    NoticeBoxInfo? _info;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _info = popupPanelAnimInfo?.data as NoticeBoxInfo;
        content.Content = LangConfig.Current.GetLangByKey("notification_disallowed");
    }

    public void OnConfirm()
    {
        NotificationManager.IsAllowed = true;
        Close(PopupPanelCloseType.OK);
    }

    public void OnNotNow()
    {
        NotificationManager.IsAllowed = false;
        Close(PopupPanelCloseType.Close);
    }

    void Close(PopupPanelCloseType type)
    {
        if (!IsHiding) PopupPanelManager.Current?.HideNotiPromptBox(this, _info, type);
    }

    public override bool CanEscape() => EscapeBy(OnNotNow);
}
