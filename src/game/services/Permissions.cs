namespace Brisklume;

/// <summary>Permissions that a phone's system gives at run time. A desktop has given them all; tests may take them away.</summary>
public static class Permissions
{
    public static Func<string, bool> IsGranted { get; set; } = static _ => true;

    /// <summary>Asks the player; true when the answer was yes.</summary>
    public static Func<string, bool> Ask { get; set; } = static _ => true;

    public static void Request(string permission, Action granted, Action denied)
    {
        if (Ask(permission)) granted();
        else denied();
    }
}
