namespace Brisklume;

/// <summary>Lets no colour come from one cell again and again.</summary>
public sealed class ContinuedDropLimiter
{
    const int MAX_CONTINUE_COLOR_DROP = 3;

    ElementColor _lastColor;
    int _lastCount;

    public bool ReachLimit(ElementColor color) => _lastCount > MAX_CONTINUE_COLOR_DROP && color == _lastColor;

    public void CountColor(ElementColor color) =>
        (_lastColor, _lastCount) = (color, color != ElementColor.None && color == _lastColor ? _lastCount + 1 : 0);
}
