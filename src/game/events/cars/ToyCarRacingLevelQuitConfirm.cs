namespace Brisklume;

/// <summary>Warns that the pieces of this level for the car won't count.</summary>
public sealed class ToyCarRacingLevelQuitConfirm : ActivityQuitPrompt
{
    public UITextLanguage text;
    public Image car;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        if (ActivityManager.Find<ToyCarRacingActivityController>() is not { } race) return;
        text.arg = $"{race.PiecesInLevel}";
        text.Refresh();
        car.Picture = Assets.Find<Picture>(race.CarPicture);
    }

    protected override void Hide() => PopupPanelManager.Current?.HideToyCarRacingLevelQuitConfirm(this);
}
