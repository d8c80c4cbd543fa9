/*
 * Accepts requests to register a local notification and does nothing with them.
 */
using WqKit;

namespace Brisklume;

[Unbuilt("reminders outside of the game")]
public sealed class NotificationManager : Singleton<NotificationManager>
{
    public void TryRegisterLocalNotification() { }
}
