namespace Brisklume;

/// <summary>All levels are won: from now on each bonus level brings a bird.</summary>
public sealed class GameBonusBox : PopupPanel
{
    public void ConfirmEnter()
    {
        if (IsHiding) return;
        BonusDataManager.Instance.Enter();
        PopupPanelManager.Current!.HideGameBonusBoxUI(this, PopupPanelCloseType.OK);
    }

    public void Close()
    {
        if (!IsHiding) PopupPanelManager.Current!.HideGameBonusBoxUI(this, PopupPanelCloseType.Close);
    }

    public override bool CanEscape() => EscapeBy(Close);
}
