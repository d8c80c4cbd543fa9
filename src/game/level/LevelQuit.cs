namespace Brisklume;

/// <summary>Asks before a level is left in which moves were made.</summary>
public sealed class LevelQuit : PopupPanel
{
    [Authored] UITextLanguage _warning;
    [Authored] SceneObject _brokenHeart;

    /// <summary>Nobody loses one while they have no limit, or when all have come back since the level began.</summary>
    static bool CostsLife => GameManager.Instance is { CurrLevelStatus: null or { IsMainOrBonusLevel: true }, User.EnergyStatus.IsFull: false };

    protected override void OnShowEffectStart()
    {
        _brokenHeart.SetActive(CostsLife);
        _warning.langKey = CostsLife ? "startBox.leave" : "startBox.leaveFree";
        _warning.Refresh();
        base.OnShowEffectStart();
    }

    public void OnContinueClick() => Hide(PopupPanelCloseType.Close);

    public void OnQuitClick()
    {
        if (IsHiding) return;
        if (ActivityQuitPrompt.TryShow(QuitSource.QuitWithMove))
        {
            OnContinueClick();
            return;
        }
        LevelController.current.Alive()?.ComfirmQuitGame();
        Hide(PopupPanelCloseType.OK);
    }

    void Hide(PopupPanelCloseType close) => PopupPanelManager.Current?.HideQuitConfirmBox(this, close);

    public override bool CanEscape() => EscapeBy(OnContinueClick);
}
