namespace Brisklume;

/// <summary>One of two saves is about to be lost: the player has to write that this is all right.</summary>
public sealed class UserSyncConfirmBox : PopupPanel
{
    public const string ConfirmKey = "OK";

    [Authored] Button _okButton;
    [Authored] UITextLanguage _levelNum;
    [Authored] InputField _input;

    UserSyncChooseBox _chooseBox;

    protected override void OnCreate()
    {
        base.OnCreate();
        _input.Changed += OnInput;
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _chooseBox = (UserSyncChooseBox)popupPanelAnimInfo!.data!;
        _levelNum.arg = _chooseBox.ChosenLevel;
        _input.Value = "";
        _okButton.Interactable = false;
    }

    protected override void OnShowEffectDone()
    {
        base.OnShowEffectDone();
        _input.Activate();
    }

    void OnInput(string text)
    {
        _input.Value = text.ToUpperInvariant();
        _okButton.Interactable = _input.Value == ConfirmKey;
    }

    public void OnOk()
    {
        if (IsHiding || _input.Value != ConfirmKey) return;
        _chooseBox.Alive()?.ConfirmChoose();
        OnCancel();
    }

    public void OnCancel() => PopupPanelManager.Current?.HideUserSyncConfirmBox(this);

    public override bool CanEscape()
    {
        if (!IsShowingOrHiding) OnCancel();
        return true;
    }
}
