namespace WqKit;

/// <summary>Frame time, counted by an action for itself: neither eases nor speeds around it reach it.</summary>
struct OwnClock(float length)
{
    float _time;

    /// <summary>The share of the length that has passed; above 1 when nobody ended the action.</summary>
    public readonly float Share => length > WqFiniteTimeAction.Instant ? _time / length : 1;

    /// <summary>The share that this frame takes.</summary>
    public readonly float Passing => length > WqFiniteTimeAction.Instant ? Clock.Delta / length : 0;

    public void Advance() => _time += Clock.Delta;
}
