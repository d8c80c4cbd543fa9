using System.Text;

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

    /// <summary>Russian and Greek keyboards have letters that look the same, and Japanese ones write them wide.</summary>
    static string Latin(string text) =>
        text.ToUpperInvariant().Normalize(NormalizationForm.FormKC).Replace('\u041e', 'O').Replace('\u041a', 'K').Replace('\u039f', 'O').Replace('\u039a', 'K');

    void OnInput(string text)
    {
        _input.Value = Latin(text);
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
