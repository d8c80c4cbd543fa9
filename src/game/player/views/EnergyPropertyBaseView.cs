using WqKit;

namespace Brisklume;

/// <summary>A counter of lives, or of what takes their place in an event. It comes and goes with the bar at the top.</summary>
public abstract class EnergyPropertyBaseView : PropertyView<EnergyStruct>
{
    public UIElementEffect effectView;
    public SceneObject plusView;

    /// <summary>Where flying lives arrive.</summary>
    public SceneObject icon;

    bool _canPress;

    /// <summary>Behind it there is more to be had. Only then it has a plus.</summary>
    protected virtual bool HasOffer => true;

    protected override void OnCreate()
    {
        onDelayComplete += PlayArrivedAni;
        onDelayInfoChanged += UpdateView;
        effectView.actionFinishCallback += OnActionFinished;
    }

    protected override void OnDestroy() => effectView.actionFinishCallback -= OnActionFinished;

    /// <summary>The bar wants something else to be seen.</summary>
    public void OnPramasChanged(bool showHeartPlus, bool showHeart, bool lastShowHeart)
    {
        _canPress = showHeartPlus;
        ShowPlus();
        if (showHeart != lastShowHeart) _ = showHeart ? effectView.ShowAnim() : effectView.HideAnim();
        else if (showHeart) effectView.SetSelectable(_canPress);
    }

    protected void ShowPlus() => plusView.SetActive(_canPress && HasOffer);

    void OnActionFinished(bool interrupted)
    {
        if (!interrupted && effectView.IsShowAction) effectView.SetSelectable(_canPress);
    }

    public void OnClick()
    {
        if (_canPress) ShowBox();
    }

    protected abstract void ShowBox();
    public virtual void PlayArrivedAni() { }
    public virtual void UpdateView() { }
}
