namespace Stage;

/// <summary>
/// A skeleton that has nothing left to play stands still, and so does one in the world that no camera sees. Both go on for a few
/// steps after each beginning and end of an animation, so that what was begun shows.
/// </summary>
public sealed partial class Skeleton
{
    /// <summary>Steps for which it goes on in any case.</summary>
    public static int LateCheckEnableFrameCount { get; set; } = 3;

    /// <summary>Off: it is stepped always, for those who wait for its animations to end wherever it is.</summary>
    public bool AutoCheck = true;

    int _lateCheckEnable;

    /// <summary>Lets it go on for a few steps, whether it has anything to do or not.</summary>
    /// <param name="began">Makes no difference; so that this can be told of every change of a track.</param>
    public void CheckEnable(bool began) => _lateCheckEnable = Math.Max(_lateCheckEnable, LateCheckEnableFrameCount);

    /// <summary>From now on it is stepped always.</summary>
    public void CloseAutoCheck() => AutoCheck = false;

    bool HasToGoOn()
    {
        if (!AutoCheck) return true;
        if (_lateCheckEnable == 0) return (Playing || _mix.Time < _mix.Length) && (Canvas is not null || Camera.AnySees(Object, Data!.Reach * Unit));
        _lateCheckEnable--;
        return true;
    }

    void TellTracksChanged(bool began)
    {
        CheckEnable(began);
        TracksChanged.Tell(began);
    }
}
