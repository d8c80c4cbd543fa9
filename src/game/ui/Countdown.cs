namespace Brisklume;

/// <summary>Tells on a label how much time is left. The text is made anew only when the player sees a difference.</summary>
public sealed class Countdown
{
    (int Seconds, string Language) _shown = (-1, "");

    public void Show(Text? label, double seconds)
    {
        var shown = ((int)seconds, LangConfig.Current.CurLangCode);
        if (label == null || shown == _shown) return;
        _shown = shown;
        label.Content = UserInfo.FormatUnlimitedTime(shown.Item1);
    }
}
