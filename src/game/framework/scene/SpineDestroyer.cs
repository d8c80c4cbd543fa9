namespace WqKit;

/// <summary>Plays an animation of the skeleton beside it, once, and destroys the object at its end.</summary>
public sealed class SpineDestroyer : Component
{
    public string animationName = "";

    protected override void OnStart()
    {
        if (Get<Skeleton>() is not { } skeleton) return;
        skeleton.Completed += OnEnd;
        if (animationName == "") return;
        skeleton.ClearTracks();
        if (skeleton.Queue(animationName) == null) Object.Destroy();
    }

    void OnEnd(TrackEntry entry) => Object.Destroy();
}
