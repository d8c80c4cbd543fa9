namespace Brisklume;

/// <summary>A text that grows by a dot at a time, and begins again.</summary>
public sealed class TextAddStringCycleEffect : Component
{
    [Authored] Text? _text;
    [Authored] string _baseText = "", _perAddText = ".";
    [Authored] float _perAddTimeLength = 0.3f, _addMaxPoint = 3;

    float _currAddTimeCount;
    int _currAddCount;

    protected override void OnStart()
    {
        _text ??= Object.Get<Text>();
        if (_baseText == "" && _text != null) _baseText = _text.Content;
    }

    protected override void OnUpdate()
    {
        if (_text == null || _addMaxPoint < 1 || _perAddTimeLength <= 0 || _perAddText == "") return;
        _currAddTimeCount += Clock.Delta;
        if (_currAddTimeCount < _perAddTimeLength) return;
        _currAddTimeCount = 0;
        if (_currAddCount < _addMaxPoint)
        {
            _text.Content += _perAddText;
            _currAddCount++;
        }
        else Restart();
    }

    public void SetBaseText(string baseText)
    {
        _baseText = baseText;
        _currAddTimeCount = 0;
        Restart();
    }

    void Restart()
    {
        _currAddCount = 0;
        _text ??= Object.Get<Text>();
        if (_text != null) _text.Content = _baseText;
    }
}
