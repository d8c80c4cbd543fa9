/*
 * Puts up a translated text in a bubble sized to it.
 */
namespace Brisklume;

/// <summary>A short note about a place on the map.</summary>
public sealed class NoticeBubble : Bubble
{
    public Text text;

    public float ReadTime => 1.2f + text.Content.Length / readSpeed;

    public void Speak(float delay, string key, bool autoStop, bool usePadding)
    {
        // Comes first, because FitTo takes this text and ReadTime counts its letters.
        text.Content = LangConfig.Current.GetLangByKey(key, MapManager.Current.Alive()?.User);
        FitTo(text);
        Begin(delay, usePadding);
        StayFor(autoStop ? ReadTime : -1);
    }
}
