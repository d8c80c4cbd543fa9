namespace Stage;

/// <summary>Fades and switches everything below it on a canvas.</summary>
public sealed class Group : Component
{
    public float Alpha = 1;

    /// <summary>Off: buttons and the like below it show themselves disabled and answer nobody.</summary>
    [Authored]
    public bool Interactable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (Live) Control.RefreshBelow(Object);
        }
    } = true;

    /// <summary>Off: the pointer goes through everything below it.</summary>
    public bool Touchable = true;

    protected override void OnEnable()
    {
        if (!Interactable) Control.RefreshBelow(Object);
    }

    protected override void OnDisable()
    {
        if (!Interactable) Control.RefreshBelow(Object);
    }

    /// <summary>What all groups on the object and above it leave of the opacity.</summary>
    internal static float AlphaAbove(SceneObject? o)
    {
        var alpha = 1f;
        for (; o is not null; o = o.Parent)
            if (o.Get<Group>() is { Live: true } group) alpha *= group.Alpha;
        return alpha;
    }

    internal static bool InteractableAbove(SceneObject? o)
    {
        for (; o is not null; o = o.Parent)
            if (o.Get<Group>() is { Live: true, Interactable: false }) return false;
        return true;
    }

    internal static bool TouchableAbove(SceneObject? o)
    {
        for (; o is not null; o = o.Parent)
            if (o.Get<Group>() is { Live: true, Touchable: false }) return false;
        return true;
    }
}
