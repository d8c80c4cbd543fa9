namespace Brisklume;

/// <summary>The tail of a speech bubble. It begins at the edge of the box, and ends at who speaks.</summary>
public sealed class SpeechBubbleArrow : Component
{
    /// <summary>Away from the corners of the box, and into its edge.</summary>
    public Vector2 offset;

    /// <summary>How far it looks out round another tail that lies on it.</summary>
    public float rim;

    /// <summary>As it is drawn; and at most, for when the speaker is far outside of the picture.</summary>
    const float Length = 32, Longest = 190;

    /// <param name="speaker">From the middle of the box.</param>
    public void UpdateViews(UIRect box, Vector2 speaker)
    {
        var (half, side) = (new Vector2(box.Width, box.Height) / 2, new Vector2(box.Width / 2 - offset.X, box.Height / 2 - offset.Y));
        var isBeside = MathF.Abs(speaker.Y) < half.Y && MathF.Abs(speaker.X) > half.X;
        var root = isBeside ? new(side.X + offset.X - offset.Y, 0) : new Vector2(Math.Clamp(MathF.Abs(speaker.X), 0, MathF.Max(side.X, 0)), side.Y);
        root *= new Vector2(MathF.Sign(speaker.X), speaker.Y > 0 ? 1 : -1);
        var way = speaker - root;
        Object.Rect!.At = root;
        Object.LocalAngles = new(0, 0, MathF.Atan2(way.X, -way.Y) * 180 / MathF.PI);
        Object.LocalScale = new(1, (MathF.Min(way.Length(), Longest) + rim) / Length, 1);
    }
}
