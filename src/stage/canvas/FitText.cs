namespace Stage;

/// <summary>Gives the rectangle the size that its text needs. In a <see cref="Layout"/> that fits, a panel so grows around its text.</summary>
public sealed class FitText : Component, IFitting
{
    public float MinWidth, MinHeight;

    /// <summary>Lines break here; 0: the width stays as it is, and only the height follows.</summary>
    public float MaxWidth;

    (string Content, float Size, int Weight, float Width, float MaxWidth) _seen;

    protected override void OnLateUpdate()
    {
        if (Object.Parent?.Get<IFitting>() is not Component { Live: true }) Arrange();
    }

    /// <summary>Brings the size up to date now instead of at the end of the step.</summary>
    public void Arrange()
    {
        if (Get<Text>() is not { } text || Object.Rect is not { } rect) return;
        if (_seen == (text.Content, text.Size, text.Weight, rect.Width, MaxWidth)) return;
        var needed = text.Comfortable(MaxWidth > 0 ? MaxWidth : rect.Width);
        rect.Resize(new(MaxWidth > 0 ? MathF.Max(MinWidth, MathF.Ceiling(needed.X)) : rect.Width, MathF.Max(MinHeight, MathF.Ceiling(needed.Y))));
        _seen = (text.Content, text.Size, text.Weight, rect.Width, MaxWidth);
    }
}
