using System.Runtime.InteropServices;

namespace Brisklume.Desktop;

/// <summary>Tells the player why there is no game, in a box of the system's own: whoever starts a game by a double click has no terminal.</summary>
static partial class FailureBox
{
    const string Title = "Brisklume";

    /// <summary>One box is enough: of several failures the first tells most. Nobody could close one that is only photographed.</summary>
    static bool _isTold;

    public static void Forbid() => _isTold = true;

    public static void Show(Failure failure, string place = "")
    {
        if (Interlocked.Exchange(ref _isTold, true)) return;
        try
        {
            var language = LastWords.Language;
            var text = LastWords.Of(failure, language, place);
            // Linux writes such a box with whatever letters its display has.
            if (OperatingSystem.IsLinux() && language != "en") text += "\n\n" + LastWords.Of(failure, "en", place);
            Sdl.ShowError(Title, text);
        }
        catch (DllNotFoundException) when (OperatingSystem.IsWindows())
        {
            // What opens windows is itself among the files that are missing.
            const uint error = 0x10;
            MessageBoxW(0, LastWords.Of(Failure.LostFiles, LastWords.Language), Title, error);
        }
        catch (Exception e) { Log.Error("The player can't be told", e); }
    }

    [LibraryImport("user32", StringMarshalling = StringMarshalling.Utf16)] private static partial int MessageBoxW(nint window, string text, string title, uint kind);
}
