namespace WqKit;

/// <summary>How a <see cref="CurveTemplate"/> plays.</summary>
[Authored]
public sealed class CurveTemplateInfo
{
    /// <summary>How fast time runs for it.</summary>
    public float scale;

    /// <summary>From the pose at the start; otherwise by steps added to the present pose, so that several can add up.</summary>
    public bool moveTo;

    /// <summary>-1: along the curves of each axis. Otherwise along a path across the distance, in the plane x-y (0), x-z (1) or y-z (2).</summary>
    public int path;

    /// <summary>How far the path swings out.</summary>
    public float pathRate;

    /// <summary>Seconds before the curves begin.</summary>
    public float delay;

    /// <summary>Seconds of one pass; not above 0: as long as the curves are.</summary>
    public float duration;

    public float distanceX, distanceY, distanceZ;

    /// <summary>What the curves of size and rotation are multiplied by; the latter in degrees.</summary>
    public float scaleX, scaleY;
    public int rotationZ;

    public bool loop;

    /// <summary>Goes back to the pools when it stops.</summary>
    public bool autoDestroy;

    public CurveTemplateInfo() => Reset();

    public void Reset()
    {
        (scale, moveTo, path, pathRate, delay, duration) = (1, true, -1, 1, 0, -1);
        (distanceX, distanceY, distanceZ, scaleX, scaleY, rotationZ) = (0, 0, 0, 1, 1, 0);
        (loop, autoDestroy) = (false, true);
    }

    /// <summary>Takes over everything but <see cref="pathRate"/>.</summary>
    public void SetInfo(CurveTemplateInfo from)
    {
        (scale, moveTo, path, delay, duration) = (from.scale, from.moveTo, from.path, from.delay, from.duration);
        (distanceX, distanceY, distanceZ) = (from.distanceX, from.distanceY, from.distanceZ);
        (scaleX, scaleY, rotationZ, loop, autoDestroy) = (from.scaleX, from.scaleY, from.rotationZ, from.loop, from.autoDestroy);
    }

    public override string ToString() => FormattableString.Invariant(
        $"[CurveTemplateInfo] scale = {scale} moveTo = {moveTo} path = {path} delay = {delay} duration = {duration} distanceX = {distanceX} distanceY = {distanceY} distanceZ = {distanceZ} scaleX = {scaleX} scaleY = {scaleY} rotationZ = {rotationZ} loop = {loop} autoDestroy = {autoDestroy}");
}

/// <summary>Something to do when a run has come this far, from 0 to 1.</summary>
public sealed class FloatCallBack
{
    public float floatValue;
    public Action? callBack;
}
