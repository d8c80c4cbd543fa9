namespace Stage;

/// <summary>Tells how many steps are due, so that a display of about 60 pictures a second shows exactly one step in each.</summary>
public sealed class Pace
{
    /// <summary>After a hitch the game goes on where it was: only this much is caught up.</summary>
    const double Longest = 0.1;

    double _behind;

    public int Due(double elapsed)
    {
        _behind += Math.Min(elapsed, Longest) / Clock.Step;
        // The wide middle keeps a clock that drifts against the display from giving 0 steps now and 2 then.
        var due = _behind switch { < 0.25 => 0, < 1.75 => 1, _ => (int)Math.Round(_behind) };
        _behind -= due;
        return due;
    }
}
