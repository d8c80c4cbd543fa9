/*
 * Moves a panel's content along a curve: SlideIn brings it in, and both forms of Hide send it out
 * before passing the request to the base class.
 */
using WqKit;

namespace Brisklume;

/// <summary>A panel over the map that comes in from the right, and leaves to there.</summary>
public abstract class MapUISlide : MapUIBase
{
    const float InTime = 1, OutTime = 0.3f, InDistance = 1920, OutDistance = 3500;

    /// <summary>What moves.</summary>
    public SceneObject content;

    CurveTemplate? _slide;

    protected void SlideIn() => Slide("window2_in", InTime, InDistance, fromAside: true);

    /// <summary>
    /// The delay equals the length of the slide out.
    /// </summary>
    public override void Hide(VuzEnvStatus status, string cutscene, CutsceneStartType type) => Hide(OutTime, status, cutscene, type);

    public override void Hide(float delay, VuzEnvStatus status, string cutscene, CutsceneStartType type)
    {
        if (Object.Active) Slide("window2_out", OutTime, OutDistance, fromAside: false);
        base.Hide(delay, status, cutscene, type);
    }

    void Slide(string curve, float duration, float distance, bool fromAside)
    {
        // A slide still running would move content together with the new one.
        _slide.Alive()?.StopMoving(content);
        // The curve covers a distance from here: in, 1920 - 1920 = 0; out, 0 + 3500.
        content.Rect!.At = new(fromAside ? distance : 0, 0);
        _slide = AssetUtility.CreateCurveTemplate(curve);
        if (_slide == null) return;
        (_slide.target, _slide.info.duration, _slide.info.distanceX) = (content, duration, fromAside ? -distance : distance);
        _slide.isExecute = true;
    }
}
