namespace WqKit;

/// <summary>One flight along a fly curve: who flies, how far, and in what time.</summary>
public sealed class AnimCurveInfo(SceneObject curveObj, float distanceX, float distanceY, float scaleX, float scaleY, float duration)
{
    /// <summary>Seconds flown.</summary>
    public float timeCount;
    public float duration = duration;

    /// <summary>Called when the time is up; not when the object is gone before.</summary>
    public Action? endCallBack;

    public SceneObject curveObj = curveObj;
    public Vector2 startPos = new(curveObj.LocalPosition.X, curveObj.LocalPosition.Y);

    /// <summary>How far to go, in the object's parent's space.</summary>
    public float distanceX = distanceX, distanceY = distanceY;

    /// <summary>The size without the curve. With 0 the object has only the size that the curve gives it.</summary>
    public Vector2 startScale;

    /// <summary>What the curves of size and rotation are multiplied by; the latter in degrees.</summary>
    public float scaleX = scaleX, scaleY = scaleY;
    public int rotationZ;

    /// <summary>The last share of the flight, in which the object fades out.</summary>
    public float fadeOutTimePercentage;

    /// <summary>Tells in the log who flew, when the object is gone.</summary>
    public string name = curveObj.Name;
}
