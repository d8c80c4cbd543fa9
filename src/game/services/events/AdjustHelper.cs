namespace Brisklume;

/// <summary>Marks how far players come who were brought here by an advertisement. Each mark has its own name with whoever counts them.</summary>
public static class AdjustHelper
{
    const string SecondDay = "d5ys1n", SeventhDay = "m2pq7x", FourteenthDay = "z9wk4e", Level15 = "p4vq9x", Level20 = "j8rn5w", VideoAd = "r8cj3u", Revenue = "w1hx9o";

    /// <param name="installTime">In seconds of UTC.</param>
    public static void Login(long installTime)
    {
        var days = (Clock.UtcNow.Date - DateTimeOffset.FromUnixTimeSeconds(installTime).UtcDateTime.Date).Days;
        var (name, token) = days switch
        {
            1 => ("AdjustHelper_Login_2", SecondDay),
            6 => ("AdjustHelper_Login_7", SeventhDay),
            13 => ("AdjustHelper_Login_14", FourteenthDay),
            _ => ("", ""),
        };
        if (name == "" || Prefs.Get(name, 0) != 0) return;
        Prefs.Set(name, 1);
        Prefs.Save();
        SendEvent(token);
    }

    public static void FirstPassLevel(int level)
    {
        if (level == 15) SendEvent(Level15);
        else if (level == 20) SendEvent(Level20);
    }

    public static void PlayVideoAd() => SendEvent(VideoAd);

    public static void Purchase(decimal price, string currency) => SendEvent(Revenue, price, currency);

    static void SendEvent(string token, params ReadOnlySpan<object?> values) => Tracker.Track("attribution", [token, .. values]);
}
