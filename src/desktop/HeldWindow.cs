using System.Runtime.InteropServices;

namespace Brisklume.Desktop;

/// <summary>Windows comes back only after the player has let go of the window's edge or title. Its own timer runs meanwhile.</summary>
static unsafe partial class HeldWindow
{
    const uint OnePicture = 15;

    static Action? _turn;

    /// <summary>Calls back for about each picture, on the window's thread, held or not.</summary>
    public static void Watch(Action turn)
    {
        _turn = turn;
        SetTimer(0, 0, OnePicture, &Tell);
    }

    [UnmanagedCallersOnly]
    static void Tell(nint window, uint message, nuint timer, uint time) => _turn?.Invoke();

    [LibraryImport("user32")] private static partial nuint SetTimer(nint window, nuint timer, uint milliseconds, delegate* unmanaged<nint, uint, nuint, uint, void> callback);
}
