namespace Stage;

/// <summary>What looks different in a state; whatever is left out stays as it is.</summary>
[Authored]
public sealed class Outfit
{
    public Picture? Picture;

    /// <summary>Clear stands for "as it is"; to hide something make it white without alpha.</summary>
    public Color Color = Color.Clear;

    /// <summary>For an image its <see cref="Image.Lower"/>, for a text its <see cref="Text.Rim"/>.</summary>
    public Color Second = Color.Clear;
}

/// <summary>Changes the image or text beside it with the state of the control that it belongs to.</summary>
public sealed class StateLook : Component, IControlLook
{
    public Outfit? Hovered, Pressed, Disabled;

    /// <summary>Put aside while another outfit is worn. A copy made meanwhile has to know it, too.</summary>
    [Authored] Outfit? _normal;

    public void Show(ControlState state, bool instant)
    {
        var outfit = state switch
        {
            ControlState.Hovered => Hovered,
            ControlState.Pressed => Pressed,
            ControlState.Disabled => Disabled,
            _ => null,
        };
        if (_normal is not null) Wear(_normal, wholly: true);
        _normal = outfit is null ? null : Taken();
        if (outfit is not null) Wear(outfit);
    }

    Outfit Taken() => Get<Drawable>() switch
    {
        Image image => new() { Picture = image.Picture, Color = image.Color, Second = image.Lower },
        Text text => new() { Color = text.Color, Second = text.Rim },
        { } other => new() { Color = other.Color },
        null => new(),
    };

    void Wear(Outfit outfit, bool wholly = false)
    {
        if (Get<Drawable>() is not { } drawable) return;
        if (wholly || outfit.Color != Color.Clear) drawable.Color = outfit.Color;
        var second = wholly || outfit.Second != Color.Clear;
        if (drawable is Image image)
        {
            if (wholly || outfit.Picture is not null) image.Picture = outfit.Picture;
            if (second) image.Lower = outfit.Second;
        }
        else if (drawable is Text text && second) text.Rim = outfit.Second;
    }
}
