namespace Brisklume;

/// <summary>The tail of a speech bubble. It stands at the edge of the box that is nearer to the speaker, and turns towards them.</summary>
public sealed class SpeechBubbleArrow : Component
{
    /// <summary>Away from the corners of the box, and into its edge.</summary>
    public Vector2 offset;

    /// <param name="direction">From the middle of the box to the speaker.</param>
    public void UpdateViews(UIRect box, Vector2 direction)
    {
        var (side, above) = (MathF.Max(0, box.Width / 2 - offset.X), direction.Y > 0);
        Object.Rect!.At = new(Math.Clamp(direction.X, -side, side), (box.Height / 2 - offset.Y) * (above ? 1 : -1));
        Object.LocalScale = new(direction.X > 0 ? -1 : 1, above ? -1 : 1, 1);
    }
}
