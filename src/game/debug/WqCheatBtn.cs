namespace Brisklume;

/// <summary>Tells how many pictures a second are drawn, and how much memory the game has taken. It draws nothing itself: being asked to is how it counts.</summary>
public sealed class WqCheatBtn : Drawable
{
    const double UpdateInterval = 0.5;
    const int MostFps = 60;

    /// <summary>So that nothing is allocated while the game is measured.</summary>
    static readonly string[] FpsStrs = [.. Enumerable.Range(0, MostFps + 1).Select(static fps => $"FPS:{fps}")], MemStrs = [.. Enumerable.Range(0, 512).Select(static mem => $"MEM:{mem}")];

    public Text _fpsText, _memText;

    double _fLastInterval;
    int _iFrames;

    protected override void OnEnable()
    {
        base.OnEnable();
        (_fLastInterval, _iFrames) = (Clock.RealTime, 0);
    }

    protected override void Draw(DrawList list) => _iFrames++;

    protected override void OnUpdate()
    {
        var seconds = Clock.RealTime - _fLastInterval;
        if (seconds <= UpdateInterval) return;
        _fpsText.Content = FpsStrs[Math.Min((int)Math.Round(_iFrames / seconds), MostFps)];
        var mem = (int)(Environment.WorkingSet >> 20);
        _memText.Content = mem < MemStrs.Length ? MemStrs[mem] : $"MEM:{mem}";
        (_fLastInterval, _iFrames) = (Clock.RealTime, 0);
    }
}
