/*
 * Drives the image's alpha from a curve read at the seconds passed, then destroys its own object.
 */
namespace Brisklume;

/// <summary>Covers the first scene of a run, and fades.</summary>
public sealed class FullScreenFadeIn : Component
{
    public Image? _image;

    /// <summary>Opacity over seconds.</summary>
    public Curve _curve = new();
    /// <summary>
    /// Ends the object even if the curve runs longer, so the curve should reach clear by then.
    /// </summary>
    public float changeTime = 0.8f;

    float _passedTime;

    protected override void OnCreate()
    {
        // Without a GameManager the cover stays and fades.
        if (GameManager.Instance is { LastSceneType: not SceneType.None }) Object.DestroyNow();
    }

    protected override void OnUpdate()
    {
        _passedTime += Clock.Delta;
        if (_image != null) _image.Color = _image.Color.WithAlpha(_curve.Evaluate(_passedTime));
        if (_passedTime >= changeTime) Object.Destroy();
    }
}
