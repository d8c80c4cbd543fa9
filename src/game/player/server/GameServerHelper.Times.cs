namespace Brisklume;

/// <summary>The clocks of servers, which testers may set. Each call hands over the finished request, whatever came of it.</summary>
public sealed partial class GameServerHelper
{
    public void GetRealTime(Action<WebRequest> handler) => Get(urlGeneral, "/time", LocalGameServer.RealTime, handler);
    public void GetUserTime(Action<WebRequest> handler) => Get(GetUrlCommon(), $"/time?{UserQuery}", LocalGameServer.UserTime, handler);

    /// <param name="seconds">How far the player's time is to be ahead of the real one.</param>
    public void SetUserTimeOffset(long seconds, Action<WebRequest> handler) =>
        Get(GetUrlCommon(), $"/movetime?{UserQuery}&timeLeap={seconds}", () => LocalGameServer.MoveTime(seconds), handler);

    public void ResetUserTime(Action<WebRequest> handler) =>
        Get(GetUrlCommon(), $"/resettime?devId={Escaped(User?.devId)}", static () => LocalGameServer.MoveTime(0), handler);

    static string UserQuery => $"devId={Escaped(User?.devId)}&fbId={Escaped(User?.fbId)}";

    static string Escaped(string? id) => Uri.EscapeDataString(id ?? "");

    /// <param name="local">Answers where there is no server.</param>
    static void Get(string server, string asked, Func<long> local, Action<WebRequest> handler)
    {
        if (server == "")
        {
            handler(WebRequest.Answered(asked, local().ToString(System.Globalization.CultureInfo.InvariantCulture)));
            return;
        }
        var request = new WebRequest(server + asked);
        request.Finished += handler;
        request.Send();
    }
}
