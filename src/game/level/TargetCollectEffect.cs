using WqKit;

namespace Brisklume;

/// <summary>How the picture of a target welcomes what arrives: by an animation of its own, or by a pulse.</summary>
public sealed class TargetCollectEffect
{
    const int tag = 100001;

    /// <summary>Things that arrive closer together than this share a pulse.</summary>
    const float LeastPause = 0.06f;

    double _lastAnimTime;
    Vector3 _scale;
    SceneObject? _view;

    public TargetType targetType { get; private set; }
    public Skeleton? anim => _view.Alive()?.GetInChildren<Skeleton>();

    public void SetView(SceneObject? view, TargetType type)
    {
        targetType = type;
        if (ReferenceEquals(view, _view)) return;
        ResetView();
        (_view, _scale, _lastAnimTime) = (view, view?.LocalScale ?? default, 0);
    }

    /// <summary>Ends a pulse that is under way.</summary>
    public void ResetView()
    {
        if (_view.Alive() is not { } view) return;
        view.StopAction(tag);
        view.LocalScale = _scale;
    }

    public void ShowAnimCollected()
    {
        if (_view.Alive() is not { } view) return;
        if (targetType is not (TargetType.None or TargetType.Tile or TargetType.Bear))
        {
            anim?.Play(targetType switch
            {
                TargetType.Waffle => "Waffle_arrived",
                TargetType.CupCake => "Cake_arrived",
                TargetType.Mice => "mice_arrived",
                TargetType.Envelope => "envelope_arrived",
                TargetType.Antique => "antiquebox_arrived",
                TargetType.Alternater => "safe_arrived",
                _ => "arrived",
            });
            return;
        }
        if (Clock.Time - _lastAnimTime < LeastPause) return;
        _lastAnimTime = Clock.Time;
        ResetView();
        view.RunAction(new WqSequence(new WqScaleTo(0.15f, _scale * 1.7f), new WqScaleTo(0.35f, _scale)) { Tag = tag });
    }
}
