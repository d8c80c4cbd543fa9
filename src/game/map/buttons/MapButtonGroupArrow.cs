namespace Brisklume;

/// <summary>Unfolds a row of several buttons, and folds it again.</summary>
public sealed class MapButtonGroupArrow : Component
{
    bool _toLeft = true;

    /// <summary>Where it points: the buttons come out there.</summary>
    public bool toLeft
    {
        get => _toLeft;
        set
        {
            _toLeft = value;
            Object.LocalScale = new(value ? 1 : -1, 1, 1);
        }
    }

    public bool isVisible { set => Object.SetActive(value); }

    protected override void OnCreate() => isVisible = false;
}
