namespace Brisklume;

/// <summary>The clocks of servers, which testers may set. Each call hands over the finished request, whatever came of it.</summary>
public sealed partial class GameServerHelper
{
    public void GetRealTime(Action<WebRequest> handler) => Get(urlGeneral + "/time", handler);
    public void GetUserTime(Action<WebRequest> handler) => Get($"{GetUrlCommon()}/time?{UserQuery}", handler);
    public void SetUserTimeOffset(long seconds, Action<WebRequest> handler) => Get($"{GetUrlCommon()}/movetime?{UserQuery}&timeLeap={seconds}", handler);
    public void ResetUserTime(Action<WebRequest> handler) => Get($"{GetUrlCommon()}/resettime?devId={Escaped(User?.devId)}", handler);

    static string UserQuery => $"devId={Escaped(User?.devId)}&fbId={Escaped(User?.fbId)}";

    static string Escaped(string? id) => Uri.EscapeDataString(id ?? "");

    static void Get(string address, Action<WebRequest> handler)
    {
        var request = new WebRequest(address);
        request.Finished += handler;
        request.Send();
    }
}
