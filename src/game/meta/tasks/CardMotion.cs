using WqKit;

namespace Brisklume;

/// <summary>How the card of a task comes, goes and closes up with the others. What moves is in it.</summary>
public sealed class CardMotion(SceneObject card)
{
    const float InTime = 0.7f, OutTime = 0.3f, Spacing = 0.04f, Away = 3000, Near = 30;

    CurveTemplate? _curve;

    SceneObject Content => card.Children[0];
    public Vector3 Position => Content.Position;

    /// <summary>It has arrived: nobody sees how it comes to rest, and nobody should have to wait for that.</summary>
    public bool IsStill => _curve.Alive()?.IsMoving(Content) != true || MathF.Abs(Content.LocalPosition.X) < Near;

    public void SlideIn(float from, int index)
    {
        Content.GetOrAdd<Group>().Alpha = 1;
        Content.LocalPosition = new(from, 0, 0);
        Slide("window2_in", InTime, -from, index);
    }

    public void SlideOut(int index) => Slide("window2_out", OutTime, -Away, index);

    /// <summary>From where it was seen until now to its new place.</summary>
    public void MoveContent(Vector3 from, int index)
    {
        Content.Position = from;
        Slide("window2_in", InTime, -Content.LocalPosition.X, index);
    }

    void Slide(string name, float time, float distance, int index)
    {
        _curve.Alive()?.StopMoving(Content);
        _curve = AssetUtility.CreateCurveTemplate(name);
        if (_curve == null) return;
        (_curve.target, _curve.info.duration, _curve.info.distanceX, _curve.info.delay) = (Content, time, distance, index * Spacing);
        _curve.isExecute = true;
    }
}
