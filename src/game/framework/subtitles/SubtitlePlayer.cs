namespace WqKit;

/// <summary>Shows subtitles in a text, each while its time has come. They go on by the clock even while it is paused.</summary>
public sealed class SubtitlePlayer : Component
{
    enum State { Playing, Paused, Stopped }

    /// <summary>What to play, as <see cref="SubRipParser"/> reads it.</summary>
    [Authored] public string Subtitle { get; set; }

    [Authored] Text _text;
    double _startTime;
    Subtitle[] _subs = [];
    int _cur;
    State _state = State.Stopped;

    public bool IsPlaying => _state == State.Playing;

    public void Play()
    {
        _text.Content = "";
        _startTime = Clock.Time;
        _subs = SubRipParser.Parse(Subtitle);
        _cur = 0;
        _state = State.Playing;
    }

    public void Pause() => _state = State.Paused;

    public void UnPause()
    {
        if (_state == State.Paused) _state = State.Playing;
    }

    /// <summary>What shows now stays.</summary>
    public void Stop() => _state = State.Stopped;

    protected override void OnUpdate()
    {
        if (_state != State.Playing) return;
        if (_cur == _subs.Length)
        {
            _state = State.Stopped;
            return;
        }
        var (sub, time) = (_subs[_cur], Clock.Time - _startTime);
        if (sub.EndTime.TotalSeconds < time)
        {
            _text.Content = "";
            _cur++;
        }
        else if (time > sub.StartTime.TotalSeconds) _text.Content = sub.Text;
    }
}
