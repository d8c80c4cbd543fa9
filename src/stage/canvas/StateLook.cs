namespace Stage;

/// <summary>What looks different in a state; whatever is left out stays as it is.</summary>
[Authored]
public sealed class Look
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
    public Look? Hovered, Pressed, Disabled;

    /// <summary>Put aside while another look is worn. A copy made meanwhile has to know it, too.</summary>
    [Authored] Look? _normal;

    public void Show(ControlState state, bool instant)
    {
        var look = state switch
        {
            ControlState.Hovered => Hovered,
            ControlState.Pressed => Pressed,
            ControlState.Disabled => Disabled,
            _ => null,
        };
        if (_normal is not null) Wear(_normal, wholly: true);
        _normal = look is null ? null : Taken();
        if (look is not null) Wear(look);
    }

    Look Taken() => Get<Drawable>() switch
    {
        Image image => new() { Picture = image.Picture, Color = image.Color, Second = image.Lower },
        Text text => new() { Color = text.Color, Second = text.Rim },
        { } other => new() { Color = other.Color },
        null => new(),
    };

    void Wear(Look look, bool wholly = false)
    {
        if (Get<Drawable>() is not { } drawable) return;
        if (wholly || look.Color != Color.Clear) drawable.Color = look.Color;
        var second = wholly || look.Second != Color.Clear;
        if (drawable is Image image)
        {
            if (wholly || look.Picture is not null) image.Picture = look.Picture;
            if (second) image.Lower = look.Second;
        }
        else if (drawable is Text text && second) text.Rim = look.Second;
    }
}
