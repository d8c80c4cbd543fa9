/*
 * Covers its parent with a white picture tinted by a colour, and passes each click to a handler.
 * At start it looks for an image and a collider on its object, adds what is lacking and remembers
 * what it added, so that destruction removes only that. Switching goes through the enabled
 * property, which takes both along.
 */
namespace WqKit;

/// <summary>A plain picture over all of its parent that takes every touch.</summary>
public sealed class ModalOverlay : Component
{
    public Color color = Color.Clear;

    /// <summary>Also catches touches by a collider.</summary>
    public bool addCollider = true;

    [Runtime] public Action? clickHandler;

    Image? _view;
    BoxCollider? _collider;
    bool _isNewView, _isNewCollider;

    /// <summary>Switches the component together with its picture and collider.</summary>
    public bool enabled
    {
        get => Enabled;
        set
        {
            Enabled = value;
            if (_view.Alive() is { } view) view.Enabled = value;
            if (_collider.Alive() is { } collider) collider.Enabled = value;
        }
    }

    protected override void OnStart()
    {
        _view = Object.Get<Image>();
        _isNewView = _view == null;
        _view ??= Object.Add<Image>();
        _view.Picture = Picture.White;
        _view.Color *= color;
        Object.AddRect().Fill();
        PointerListener.Of(Object).Clicked += OnClicked;
        if (addCollider)
        {
            _collider = Object.Get<BoxCollider>();
            _isNewCollider = _collider == null;
            _collider ??= Object.Add<BoxCollider>();
        }
        // A picture or collider that was already there may be switched differently, so both take
        // on the component's own state.
        enabled = Enabled;
    }

    void OnClicked(SceneObject clicked) => clickHandler?.Invoke();

    protected override void OnDestroy()
    {
        if (_isNewView) _view.Alive()?.Destroy();
        if (_isNewCollider) _collider.Alive()?.Destroy();
    }
}
