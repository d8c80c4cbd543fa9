namespace Brisklume;

/// <summary>Reacts to the back key. Its object carries the tag "IEscape".</summary>
public interface IEscape
{
    /// <summary>True when the key is dealt with; false when it should go on to the next.</summary>
    bool CanEscape();
}

public static class EscapeTraverse
{
    public const string Tag = "IEscape";

    /// <summary>Offers the back key to all who react to it, the topmost first.</summary>
    public static bool CanEscape()
    {
        var all = Scenes.FindTagged(Tag);
        // What comes later in the tree lies above.
        all.Reverse();
        foreach (var o in all)
            if (o.Alive() is { ActiveSelf: true } && o.Get<IEscape>()?.CanEscape() == true) return true;
        return false;
    }
}
