namespace Brisklume;

[Unbuilt("the box for lives")]
public sealed record EnergyBoxInfo;

/// <summary>What friends are asked for or sent, and which box comes back afterwards.</summary>
[Unbuilt("the box for messages to friends")]
public sealed record SendMessageInfo(FriendActionType action, string type, Func<object?, bool>? exitEvent, object? data);
