namespace WqKit;

/// <summary>A cubic Bezier curve from where the object is: offsets for <see cref="WqBezierBy"/>, places for <see cref="WqBezierTo"/>.</summary>
public record struct WqBezierConfig(Vector3 ControlPoint1, Vector3 ControlPoint2, Vector3 EndPosition);
