namespace WqKit;

/// <summary>Points on curves; t runs from 0 to 1 and is not clamped.</summary>
public static class WqSplineMath
{
    public static float CubicBezier(float a, float b, float c, float d, float t)
    {
        var u = 1 - t;
        return u * u * u * a + 3 * t * u * u * b + 3 * t * t * u * c + t * t * t * d;
    }

    public static float QuadBezier(float a, float b, float c, float t)
    {
        var u = 1 - t;
        return u * u * a + 2 * t * u * b + t * t * c;
    }

    /// <summary>Runs from p1 to p2; the outer points bend it, the less the more tension (0 to 1) there is.</summary>
    public static Vector3 WqCardinalSplineAt(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float tension, float t)
    {
        var s = (1 - Math.Clamp(tension, 0, 1)) / 2;
        var (t2, t3) = (t * t, t * t * t);
        return p0 * (s * (-t3 + 2 * t2 - t))
             + p1 * (s * (-t3 + t2) + (2 * t3 - 3 * t2 + 1))
             + p2 * (s * (t3 - 2 * t2 + t) + (-2 * t3 + 3 * t2))
             + p3 * (s * (t3 - t2));
    }
}
