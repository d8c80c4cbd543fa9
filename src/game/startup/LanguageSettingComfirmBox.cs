using WqKit;

namespace Brisklume;

/// <summary>Asks before the language changes, since the map has to be loaded anew.</summary>
public sealed class LanguageSettingComfirmBox : PopupPanel
{
    /// <summary>Told when the player has agreed.</summary>
    public const string ON_SURE = "LanguageSettingComfirmBox_SURE";

    /// <summary>The language that was chosen, as those who speak it write it.</summary>
    [Authored] UITextLanguage _name;

    bool _changeSceneAfterClosed;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _changeSceneAfterClosed = false;
        _name.text.OwnLanguage = _name.langKeyTail = popupPanelAnimInfo?.data as string ?? "";
    }

    public void OnSure()
    {
        if (IsHiding) return;
        _changeSceneAfterClosed = true;
        if (popupPanelAnimInfo?.data is string code) LangConfig.Current.CurLangCode = code;
        OnClose();
        EventManager.ExecuteEvent(ON_SURE);
    }

    protected override void OnHideEffectDone()
    {
        base.OnHideEffectDone();
        if (!_changeSceneAfterClosed) return;
        _changeSceneAfterClosed = false;
        if (LoadingTips.Instance.Alive() is { } screen) screen.sendLangChangeEvent = true;
        GameManager.Instance!.GotoMapScene();
    }

    public void OnClose() => PopupPanelManager.Current?.HideLanguageSettingComfirmBox(this);

    public override bool CanEscape() => EscapeBy(OnClose);
}
