namespace Brisklume;

/// <summary>Warns that the red pieces of this level won't count for the toy-car race.</summary>
public sealed class ToyCarRacingLevelQuitConfirm : ActivityQuitPrompt
{
    public UITextLanguage text = null!;
    public Image car = null!;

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
