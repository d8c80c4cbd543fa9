namespace Brisklume;

/// <summary>A curtain over nine cells. Its model says whether it is open; the view takes its time to get there.</summary>
public sealed class CurtainView : ItemView
{
    const double MIN_TIME_BETWEEN_SHAKE = 0.2;
    const string Opened = "still_2", Closed = "still_1";

    /// <summary>Falls on the board and moves with the curtain.</summary>
    public Skeleton? shadowAnim;

    double _lastShake = double.NegativeInfinity;

    bool IsOpen => model is CurtainModel { isOpen: true };

    public override void AdjustZOrder(Grid grid) => Object.LocalPosition = Object.LocalPosition with { Z = grid.GetZOrder(row, col) };

    public override void UpdateView() => ShowAnimWithShadow(IsOpen ? Opened : Closed);

    /// <summary>The model was opened or closed.</summary>
    public void SwitchState()
    {
        ShowAnimWithShadow(IsOpen ? "open" : "close", IsOpen ? Opened : Closed);
        SoundManager.PlaySoundCurtains();
    }

    /// <summary>Something below it was hit. While it moves it takes no notice.</summary>
    public void Shake(bool onlyWhenClosed)
    {
        if (Clock.RealTime - _lastShake < MIN_TIME_BETWEEN_SHAKE) return;
        _lastShake = Clock.RealTime;
        if (anim?.Current()?.Animation is "open" or "close" || IsOpen && onlyWhenClosed) return;
        ShowAnimWithShadow(IsOpen ? "shank_2" : "shank_1");
    }

    void ShowAnimWithShadow(string name, string? next = null)
    {
        foreach (var skeleton in (ReadOnlySpan<Skeleton?>)[anim, shadowAnim])
        {
            if (skeleton == null) continue;
            skeleton.SetToSetupPose();
            skeleton.Play(name);
            if (next != null) skeleton.Queue(next);
        }
    }
}
