using Brisklume;

namespace WqKit;

/// <summary>The curves of one way to fly, and all flights that follow them now. The curves run from 0 to 1.</summary>
public sealed class AnimCurveTemplate : Component
{
    /// <summary>Shares of the distance. On an axis without a curve the object stays where it is.</summary>
    public Curve animX = new(), animY = new();
    public Curve animScaleX = new(), animScaleY = new(), animRotationZ = new();

    /// <summary>Added to the distance of every flight.</summary>
    public Vector2 targetOffset;

    readonly List<AnimCurveInfo> _curveInfos = [];

    public void AddInfo(AnimCurveInfo info) => _curveInfos.Add(info);

    protected override void OnUpdate()
    {
        // From the last to the first: flights end, and their callbacks begin others.
        for (var i = _curveInfos.Count - 1; i >= 0; i--)
        {
            var info = _curveInfos[i];
            info.timeCount += Clock.Delta;
            var t = info.duration > 0 ? info.timeCount / info.duration : 1;
            if (t >= 1)
            {
                _curveInfos.RemoveAt(i);
                info.endCallBack.Tell();
            }
            else if (info.curveObj == null)
            {
                _curveInfos.RemoveAt(i);
                if (GameManager.Instance is { IsCheat: true }) WqDebug.LogError("talk to Tamberlo:" + info.name);
            }
            else Fly(info, info.curveObj, t);
        }
    }

    void Fly(AnimCurveInfo info, SceneObject o, float t)
    {
        var (place, scale) = (o.LocalPosition, o.LocalScale);
        if (animX.Any) place.X = info.startPos.X + animX.Evaluate(t) * (info.distanceX + targetOffset.X);
        if (animY.Any) place.Y = info.startPos.Y + animY.Evaluate(t) * (info.distanceY + targetOffset.Y);
        if (animScaleX.Any) scale.X = info.startScale.X + animScaleX.Evaluate(t) * info.scaleX;
        if (animScaleY.Any) scale.Y = info.startScale.Y + animScaleY.Evaluate(t) * info.scaleY;
        if (animRotationZ.Any) o.LocalAngles = o.LocalAngles with { Z = animRotationZ.Evaluate(t) * info.rotationZ };
        (o.LocalPosition, o.LocalScale) = (place, scale);
        if (info.fadeOutTimePercentage > 0 && 1 - t < info.fadeOutTimePercentage) o.SetAlpha((1 - t) / info.fadeOutTimePercentage);
    }
}
