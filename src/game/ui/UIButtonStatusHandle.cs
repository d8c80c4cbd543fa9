/*
 * Switches between up to three views by status: SetStatus stores the value and redraws at once,
 * and the frame update only turns the loading view.
 */
namespace Brisklume;

public enum UIButtonStatus { enable, disenable, loading }

/// <summary>A button with a look for each of: can be used, can't, and is busy.</summary>
public sealed class UIButtonStatusHandle : Component
{
    /// <summary>
    /// Writing this directly leaves the views as they are until the next Redraw.
    /// </summary>
    public UIButtonStatus status;
    public SceneObject? enableView, disenableView, loadingView;

    /// <summary>Degrees in a second, clockwise.</summary>
    public Vector3 loadingRotateSpeed = new(0, 0, 360);

    Control? _enableViewSelectable;

    protected override void OnCreate()
    {
        _enableViewSelectable = enableView?.Get<Control>();
        Redraw();
    }

    public void SetStatus(UIButtonStatus value)
    {
        status = value;
        Redraw();
    }

    void Redraw()
    {
        // Without a disenableView, the enable view stays visible but its control is made
        // non-interactive.
        var greyed = status == UIButtonStatus.disenable && disenableView == null;
        enableView?.SetActive(status == UIButtonStatus.enable || greyed);
        if (_enableViewSelectable != null) _enableViewSelectable.Interactable = !greyed;
        disenableView?.SetActive(status == UIButtonStatus.disenable);
        loadingView?.SetActive(status == UIButtonStatus.loading);
    }

    protected override void OnUpdate()
    {
        // At the default speed, a frame of 0.1 seconds takes 36 degrees off Z.
        if (status == UIButtonStatus.loading && loadingView != null) loadingView.LocalAngles -= loadingRotateSpeed * Clock.Delta;
    }
}
