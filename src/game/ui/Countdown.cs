namespace Brisklume;

/// <summary>Tells on a label how much time is left. The text is made anew only when the player sees a difference.</summary>
/// <param name="format">None for that of <see cref="UserInfo.FormatUnlimitedTime"/>.</param>
public sealed class Countdown(Func<int, string>? format = null)
{
    (int Seconds, string Language) _shown = (-1, "");

    public void Show(Text? label, double seconds)
    {
        var shown = ((int)seconds, LangConfig.Current.CurLangCode);
        if (label == null || shown == _shown) return;
        _shown = shown;
        label.Content = (format ?? UserInfo.FormatUnlimitedTime)(shown.Item1);
    }
}
