/*
 * Shows one reminder through the notification service on the session bus and waits for what
 * becomes of it. CanShow only asks whether there is such a service. Show opens a connection of its
 * own, watches two signals before it sends the message from Ask, and waits until a click, a
 * closing, a lost connection or the caller's token ends it. Bus failures in Show are left to the
 * caller.
 */
using Tmds.DBus.Protocol;

namespace Brisklume.Desktop;

/// <summary>A notice on a Linux desktop, for as long as it is there.</summary>
static class DesktopNotice
{
    const string Service = "org.freedesktop.Notifications", Place = "/org/freedesktop/Notifications", Open = "default";

    /// <summary>Whether this desktop shows notices at all.</summary>
    public static async Task<bool> CanShow()
    {
        if (DBusAddress.Session is not { } address) return false;
        try
        {
            using var desktop = new DBusConnection(address);
            await desktop.ConnectAsync();
            // A service that isn't running yet counts too, if the bus can start it.
            return (await desktop.ListServicesAsync()).Contains(Service) || (await desktop.ListActivatableServicesAsync()).Contains(Service);
        }
        catch (DBusExceptionBase) { return false; }
    }

    /// <summary>Ends when the notice is gone, and takes it away when that is asked for. True if the player has clicked on it.</summary>
    public static async Task<bool> Show(Reminder reminder, CancellationToken gone)
    {
        using var desktop = new DBusConnection(DBusAddress.Session!);
        await desktop.ConnectAsync();
        // Only the first result counts: a click stays true though a closing follows. What comes
        // after the wait runs outside the signal handler.
        var end = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        var id = 0u;
        await Watch("ActionInvoked", clicked: true);
        await Watch("NotificationClosed", clicked: false);
        id = await desktop.CallMethodAsync(Ask(desktop, reminder), static (answer, _) => answer.GetBodyReader().ReadUInt32());
        // If the token is cancelled already, this sets false at once, and the new notice is taken
        // away again.
        using var taken = gone.Register(() => end.TrySetResult(false));
        var clicked = await end.Task;
        if (gone.IsCancellationRequested) await desktop.CallMethodAsync(TakeAway(desktop, id));
        return clicked;

        // Both signals begin with the notice's number and may concern other programs' notices,
        // hence the comparison with id. The action's key goes unread, since Ask offers only one.
        async Task Watch(string signal, bool clicked) =>
            await desktop.WatchSignalAsync(Service, Place, Service, signal, static (message, _) => message.GetBodyReader().ReadUInt32(), told =>
            {
                if (!told.HasValue) end.TrySetResult(false);
                else if (told.Value == id) end.TrySetResult(clicked);
            }, ObserverFlags.EmitOnConnectionClosed, emitOnCapturedContext: false);
    }

    static MessageBuffer Ask(DBusConnection desktop, Reminder reminder)
    {
        using var writer = desktop.GetMessageWriter();
        // The signature fixes the order and types of the eight values written below.
        writer.WriteMethodCallHeader(Service, Place, Service, "Notify", "susssasa{sv}i");
        writer.WriteString("Brisklume");
        writer.WriteUInt32(0);
        writer.WriteString(IconFile());
        writer.WriteString(reminder.title);
        // Desktops read the text as if it were written for a browser.
        writer.WriteString(reminder.msg.Replace("&", "&amp;", StringComparison.Ordinal).Replace("<", "&lt;", StringComparison.Ordinal).Replace(">", "&gt;", StringComparison.Ordinal));
        // Actions go in pairs of key and label.
        writer.WriteArray((string[])[Open, reminder.title]);
        writer.WriteDictionaryEnd(writer.WriteDictionaryStart());
        writer.WriteInt32(-1);
        return writer.CreateMessage();
    }

    static MessageBuffer TakeAway(DBusConnection desktop, uint id)
    {
        using var writer = desktop.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, "CloseNotification", "u");
        writer.WriteUInt32(id);
        return writer.CreateMessage();
    }

    /// <summary>The window's icon, where any desktop can find it.</summary>
    public static string IconFile()
    {
        var path = Path.Combine(Folders.Data, "icon.png");
        try
        {
            using var icon = typeof(DesktopNotice).Assembly.GetManifestResourceStream("icon.png")!;
            // Equal length passes for the same icon; a copy broken off halfway is shorter and is
            // written anew.
            if (new FileInfo(path) is { Exists: true } old && old.Length == icon.Length) return path;
            using var file = File.Create(path);
            icon.CopyTo(file);
            return path;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return ""; }
    }
}
