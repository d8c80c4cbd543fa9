using Brisklume;
using WqKit;

namespace PlayerTests;

/// <summary>A game server that hears everything and answers when the test says so.</summary>
sealed class FakeServer : IGameServerSender
{
    readonly Queue<GameServerRequestItem> _open = new();

    public FakeServer() => GameServerHelper.Instance!.Sender = this;

    public void Send(GameServerRequestItem request) => _open.Enqueue(request);

    /// <summary>What waits for an answer: command and message.</summary>
    public string Asked => string.Join('\n', _open.Select(r => $"{r.baseItem.cmd} {r.baseItem.message}"));
    public string Commands => string.Join(' ', _open.Select(r => r.baseItem.cmd));

    public void Forget() => _open.Clear();

    /// <summary>Answers what waits longest.</summary>
    public void Answer(int code, string? json = null) => _open.Dequeue().Answer(code, json == null ? null : WqJSON.Deserialize(json, false));
}
