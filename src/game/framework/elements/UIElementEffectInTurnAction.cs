namespace WqKit;

/// <summary>What is in the view pops in piece by piece. Buttons among it can be used at once.</summary>
public class UIElementEffectInTurnAction : UIElementEffectBaseAction
{
    const float Apart = 0.04f, Length = 0.24f, SmallScale = 0.7f;

    public float delayTime;

    readonly List<(SceneObject Piece, float Scale)> _pieces = [];

    /// <summary>Seconds since the first began; for ever when nothing is to be done.</summary>
    float _time = float.PositiveInfinity;

    public override float StartAction(SceneObject target, Action? finishCallback)
    {
        base.StartAction(target, finishCallback);
        foreach (var piece in target.Children)
        {
            if (!piece.ActiveSelf) continue;
            piece.GetOrAdd<Group>();
            _pieces.Add((piece, 1));
        }
        _time = -delayTime;
        Pose();
        return delayTime + Length + Apart * _pieces.Count;
    }

    protected override void OnUpdate()
    {
        if (float.IsPositiveInfinity(_time)) return;
        _time += Clock.Delta;
        Pose();
        if (_time >= Length + Apart * _pieces.Count) FinishAction();
    }

    public override void StopAction()
    {
        _time = float.PositiveInfinity;
        Pose();
        _pieces.Clear();
    }

    void Pose()
    {
        for (var i = 0; i < _pieces.Count; i++)
        {
            var (piece, before) = _pieces[i];
            if (piece == null) continue;
            var t = Math.Clamp((_time - Apart * i) / Length, 0, 1);
            // Buttons change their size, too, under the pointer.
            var scale = SmallScale + (1 - SmallScale) * Over(t);
            piece.LocalScale *= scale / before;
            piece.setOpacity(MathF.Min(t * 3, 1));
            _pieces[i] = (piece, scale);
        }
    }

    /// <summary>From 0 to 1, by way of a fifth more than that.</summary>
    static float Over(float t) => 1 + (t - 1) * (t - 1) * (3.6f * (t - 1) + 2.6f);
}
