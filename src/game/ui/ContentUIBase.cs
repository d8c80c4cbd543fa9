using WqKit;

namespace Brisklume;

/// <summary>A panel that a scene has once, and that is switched on and off rather than opened as a box.</summary>
public abstract class ContentUIBase<T> : Component where T : ContentUIBase<T>
{
    [Authored] protected SceneObject _content;

    public static T? Current => SingleObject.Get<T>();

    /// <summary>Raised after the panel has come, or gone.</summary>
    public event EventHandler? Showed, Hided;

    public bool IsShow => _content.Alive()?.ActiveSelf ?? false;

    public virtual void Show()
    {
        if (IsShow || _content == null) return;
        _content.SetActive(true);
        Showed?.Invoke(this, EventArgs.Empty);
    }

    public virtual void Hide()
    {
        if (!IsShow) return;
        _content.SetActive(false);
        Hided?.Invoke(this, EventArgs.Empty);
    }
}
