/*
 * Edits one name kept by the user model. The popup's data is the key under which it is stored, and
 * also selects the texts of title and question. Only OnClick saves, so closing or escaping leaves
 * the stored name as it was.
 */
using WqKit;

namespace Brisklume;

/// <summary>Asks for the name of the player, or of an animal. Whoever only looks keeps the one that everybody has at first.</summary>
public sealed class InputNameBox : PopupPanel
{
    [Authored] UITextLanguage _title, _question;
    [Authored] InputField _input;

    string _name = "";

    static UserModel User => GameManager.Instance!.User!;

    protected override void OnCreate()
    {
        base.OnCreate();
        _input.SentBy = enterButton;
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _name = popupPanelAnimInfo?.data as string ?? "";
        _title.langKeyTail = _question.langKeyTail = _name;
        // The field stays empty until a name has been stored under this key.
        _input.Value = User.HasObjectName(_name) ? User.GetObjectName(_name) : "";
        EventManager.ExecuteEvent("InputNamePanelShowed");
    }

    protected override void OnShowEffectDone()
    {
        base.OnShowEffectDone();
        _input.Activate();
    }

    public void OnClick()
    {
        // Blank text keeps the box open and saves nothing; other text loses its outer spaces, so "
        // Rex " becomes "Rex".
        if (IsHiding || string.IsNullOrWhiteSpace(_input.Value)) return;
        User.SetObjectName(_name, _input.Value.Trim());
        OnClose();
    }

    public void OnClose() => PopupPanelManager.Current?.HideInputNameBox(this);

    public override bool CanEscape() => EscapeBy(OnClose);
}
