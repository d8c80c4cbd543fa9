using System.Numerics;

namespace Stage;

public enum FillMode { None, Horizontal, Vertical, Radial }

/// <summary>A picture that fills its rectangle on a canvas; its border keeps its width.</summary>
public sealed class Image : Drawable
{
    public Picture? Picture = Picture.White;

    /// <summary>Shows only this share of the picture, from the side or angle where the mode begins.</summary>
    public float Fill = 1;
    public FillMode FillMode;

    /// <summary>Keeps the picture's proportions inside the rectangle.</summary>
    public bool KeepAspect;

    /// <summary>Whether the pointer meets it. A clear image can so catch touches.</summary>
    public bool Touchable = true;

    /// <summary>Gives the rectangle the picture's own size.</summary>
    public void SetNativeSize()
    {
        if (Picture != null && Object.Rect is { } rect) (rect.Width, rect.Height) = (Picture.Size.X, Picture.Size.Y);
    }

    protected override void Draw(DrawList list) => throw new NotImplementedException();
}

/// <summary>Fades and switches everything below it on a canvas.</summary>
public sealed class Group : Component
{
    public float Alpha = 1;

    /// <summary>Off: buttons and the like below it show themselves disabled and answer nobody.</summary>
    public bool Interactable = true;

    /// <summary>Off: the pointer goes through everything below it.</summary>
    public bool Touchable = true;
}
