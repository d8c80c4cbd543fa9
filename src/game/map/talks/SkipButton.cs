using WqKit;

namespace Brisklume;

/// <summary>Ends the scene that has taken over the map.</summary>
public sealed class SkipButton : ContentUIBase<SkipButton>
{
    /// <summary>Seconds until it can be clicked again: an impatient double click must not skip the next scene, too.</summary>
    public float interval = 0.5f;

    public Button button;

    double _lastTime = double.NegativeInfinity;

    protected override void OnCreate() => _content.SetActive(false);

    public override void Show()
    {
        base.Show();
        Get<UIElementEffect>()!.ShowAnim();
        SetInteractable(true);
    }

    public override void Hide()
    {
        if (!IsShow) return;
        base.Hide();
        Get<UIElementEffect>()!.HideAnim();
    }

    public void SetInteractable(bool interactable) => button.Interactable = interactable;

    public void OnClick()
    {
        if (Clock.Time - _lastTime <= interval) return;
        _lastTime = Clock.Time;
        CutsceneManager.Current?.Get(CutsceneStartType.Block)?.Skip();
    }
}
