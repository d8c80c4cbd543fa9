namespace WqKit;

/// <summary>Base for actions that swing this far about a middle.</summary>
public abstract class WqAmplitudeAction(float duration, float amplitude) : WqFiniteTimeAction(duration)
{
    public float Amplitude { get; set; } = amplitude;
}

public abstract class WqAmplitudeActionState(WqAmplitudeAction action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public float Amplitude { get; set; } = action.Amplitude;
    public float AmplitudeRate { get; set; } = 1;
}
