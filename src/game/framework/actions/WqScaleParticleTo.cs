namespace WqKit;

/// <summary>Changes the size in which all particles of the object and below it begin, as factors of what it was.</summary>
public class WqScaleParticleTo(float duration, float startScale, float endScale) : WqFiniteTimeAction(duration)
{
    public float StartScale { get; set; } = startScale;
    public float EndScale { get; set; } = endScale;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqScaleToParticleState(this, target);
    public override WqFiniteTimeAction Reverse() => throw new NotImplementedException();
}

public class WqScaleToParticleState(WqScaleParticleTo action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    readonly float _startScale = action.StartScale, _delta = action.EndScale - action.StartScale;
    float _originSize;

    protected internal override void Begin()
    {
        base.Begin();
        _originSize = Target.GetParticleStartSize();
    }

    public override void Update(float time) => Target.SetParticleSize((_startScale + _delta * time) * _originSize);
}
