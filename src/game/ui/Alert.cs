namespace Brisklume;

/// <summary>The buttons of an alert; each layout has a template of its own.</summary>
public enum AlertType { Close, OK, CloseOK, YesAndNo }

/// <summary>What an alert says, and who wants to know the answer.</summary>
public class AlertInfo
{
    public string content = "";
    public Action? onClose, onEnsure, onCancel;

    /// <summary>Called for the back key. Without it the key says no, or just closes the alert.</summary>
    public Action? escapeEvent;
}

/// <summary>A message with one or two buttons.</summary>
public class Alert : PopupPanel
{
    public Text txtMessage;

    /// <summary>Who says it: seen above a text of one or two lines, which would be lost in the box by itself.</summary>
    public SceneObject? speaker;

    AlertInfo _alertInfo = new();

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _alertInfo = popupPanelAnimInfo?.data as AlertInfo ?? new();
        txtMessage.Content = _alertInfo.content;
        speaker?.SetActive(txtMessage.Lines.Count <= 2);
    }

    public void onBtEnsure() => Answer(_alertInfo.onEnsure);
    public void onBtCancel() => Answer(_alertInfo.onCancel);
    public void onBtClose() => Answer(_alertInfo.onClose);

    void Answer(Action? callback)
    {
        if (IsHiding) return;
        callback.Tell();
        DefalutAction();
    }

    /// <summary>Closes it.</summary>
    public virtual void DefalutAction() =>
        PopupPanelManager.Current?.HideAlert(this, popupPanelAnimInfo?.trackV1 ?? PopupPanelType.Default, PopupPanelCloseType.Close);

    public override bool CanEscape()
    {
        Answer(_alertInfo.escapeEvent ?? _alertInfo.onCancel ?? _alertInfo.onClose);
        return true;
    }
}
