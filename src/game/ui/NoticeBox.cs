namespace Brisklume;

/// <summary>Whether another box comes back when the notice closes, and what to ask that with.</summary>
public sealed record NoticeBoxInfo(Func<object?, bool>? exitEvent, object? parameter);

/// <summary>Asks for the permission to remind the player.</summary>
public sealed class NoticeBox : PopupPanel
{
    public Text content;
    public Button? btConfirm, btNotNow;

    NoticeBoxInfo? _info;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (btConfirm != null) btConfirm.Clicked += OnConfirm;
        if (btNotNow != null) btNotNow.Clicked += OnNotNow;
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _info = popupPanelAnimInfo?.data as NoticeBoxInfo;
        content.Content = LangConfig.Current.GetLangByKey("notification_disallowed");
    }

    public void OnConfirm()
    {
        NotificationManager.Instance?.TryRegisterLocalNotification();
        PopupPanelManager.Current?.HideNotiPromptBox(this, _info, PopupPanelCloseType.OK);
    }

    public void OnNotNow() => PopupPanelManager.Current?.HideNotiPromptBox(this, _info, PopupPanelCloseType.Close);

    public override bool CanEscape()
    {
        if (!base.CanEscape()) return false;
        OnNotNow();
        return true;
    }
}
