namespace Stage;

/// <summary>Tells how many steps are due, so that a display of about 60 pictures a second shows exactly one step in each.</summary>
public sealed class Pace
{
    /// <summary>After a hitch the game goes on where it was: only this much is caught up.</summary>
    const double Longest = 0.1;

    double _behind;

    /// <summary>
    /// How many pictures of a display each of ours should stand, so that on one of 120 or 240 all stand equally long. Where that cannot
    /// be, a step is shown as soon as it is due.
    /// </summary>
    public static int PicturesForStep(int refreshRate)
    {
        var pictures = refreshRate * (double)Clock.Step;
        var whole = Math.Round(pictures);
        return whole >= 2 && Math.Abs(pictures / whole - 1) < 0.02 ? (int)whole : 1;
    }

    public int Due(double elapsed)
    {
        _behind += Math.Min(elapsed, Longest) / Clock.Step;
        // The wide middle keeps a clock that drifts against the display from giving 0 steps now and 2 then.
        var due = _behind switch { < 0.25 => 0, < 1.75 => 1, _ => (int)Math.Round(_behind) };
        _behind -= due;
        return due;
    }
}
