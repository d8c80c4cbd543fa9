namespace Brisklume;

/// <summary>The way to the game server. There is none yet: <see cref="LocalGameServer"/> answers in its place.</summary>
public interface IGameServerSender
{
    /// <summary>Sends <see cref="GameServerRequestItem.GetMessage"/>, and later, between two steps, answers the request once, whatever came of it.</summary>
    void Send(GameServerRequestItem request);
}
