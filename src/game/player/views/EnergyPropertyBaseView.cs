using WqKit;

namespace Brisklume;

/// <summary>A counter of lives, or of what takes their place in an event. It comes and goes with the bar at the top.</summary>
public abstract class EnergyPropertyBaseView : PropertyView<EnergyStruct>
{
    public UIElementEffect effectView;
    public SceneObject plusView;

    /// <summary>Where flying lives arrive.</summary>
    public SceneObject icon;

    bool _mayAdd;

    /// <summary>There is no room for more, so nothing is offered.</summary>
    protected virtual bool IsFull => false;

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
        _mayAdd = showHeartPlus;
        ShowPlus();
        if (showHeart != lastShowHeart) _ = showHeart ? effectView.ShowAnim() : effectView.HideAnim();
        else if (showHeart) effectView.SetSelectable(plusView.ActiveSelf);
    }

    protected void ShowPlus() => plusView.SetActive(_mayAdd && !IsFull);

    void OnActionFinished(bool interrupted)
    {
        if (!interrupted && effectView.IsShowAction) effectView.SetSelectable(plusView.ActiveSelf);
    }

    public virtual void OnClick() { }
    public virtual void PlayArrivedAni() { }
    public virtual void UpdateView() { }
}
