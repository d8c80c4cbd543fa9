namespace Brisklume;

/// <summary>An unseen pad of three keys, each a third of the screen. Ten taps, none more than three seconds after the one before, are a code.</summary>
public sealed class WqCheatView : Component
{
    const int codeCount = 10;
    const float LongestPause = 3;

    double _lastCodeTime;
    string _code = "";

    protected override void OnUpdate()
    {
        if (WqCheat.instance.Alive() is not { authorized: false } cheat) return;
        foreach (var touch in Input.Touches)
        {
            if (touch.Phase != TouchPhase.Began) continue;
            Take(1 + (int)(3 * touch.Position.X / Screen.Width), cheat);
            return;
        }
    }

    void Take(int digit, WqCheat cheat)
    {
        if (Clock.Time - _lastCodeTime > LongestPause) _code = "";
        _lastCodeTime = Clock.Time;
        _code += digit;
        if (_code.Length < codeCount) return;
        cheat.Code = _code;
        _code = "";
    }
}
