using System.IO.Pipes;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Text;
using WqKit;

namespace Brisklume.Desktop;

/// <summary>Whoever starts the game while it runs wants to see it: the second copy rings, hands over the link that has opened it, and ends. The first one comes to the front.</summary>
static partial class Doorbell
{
    /// <summary>A game that is still opening its window takes its time.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    /// <summary>Set from any thread: the window comes before all others, opens this link if it isn't empty, and sets none.</summary>
    public static volatile string? Caller;

    /// <summary>Each folder of saves has its own, and only this player can reach it. Some systems have room for a hundred letters, with a path before it.</summary>
    static string Name => $"Brisklume-{WqSecurity.Md5Sum(Path.TrimEndingDirectorySeparator(Folders.Data))[..8]}";

    public static void Listen() => new Thread(static () =>
    {
        try
        {
            var next = Open();
            while (true)
            {
                using var door = next;
                Answer(door);
                // Before this one closes: whoever rings in between would find none.
                next = Open();
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or SocketException) { Log.Info($"A second start can't call the game: {e.Message}"); }
    }) { IsBackground = true }.Start();

    static NamedPipeServerStream Open() => new(Name, PipeDirection.InOut, 2, PipeTransmissionMode.Byte, PipeOptions.CurrentUserOnly);

    static void Answer(NamedPipeServerStream door)
    {
        try
        {
            door.WaitForConnection();
            Caller = new StreamReader(door).ReadLine() ?? "";
            while (Caller != null) Thread.Sleep(10);
            door.WriteByte(1);
            // The answer would be lost if the door were closed before it was heard.
            _ = door.ReadByte();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // Whoever rang has gone, or is another user.
    }

    /// <summary>True when the running game has come to the front.</summary>
    public static bool Ring(string link)
    {
        const int anyProgram = -1;
        var answer = Task.Run(() =>
        {
            try
            {
                using var door = new NamedPipeClientStream(".", Name, PipeDirection.InOut, PipeOptions.CurrentUserOnly);
                door.Connect(TimeSpan.FromSeconds(1));
                // Only the program that the player has just started may let another one come to the front.
                if (OperatingSystem.IsWindows()) AllowSetForegroundWindow(anyProgram);
                door.Write(Encoding.UTF8.GetBytes(link + "\n"));
                return door.ReadByte() == 1;
            }
            catch (Exception e) when (e is IOException or TimeoutException or UnauthorizedAccessException or ArgumentException or SocketException) { return false; }
        });
        return answer.Wait(Patience) && answer.Result;
    }

    [LibraryImport("user32")] private static partial int AllowSetForegroundWindow(int program);
}
