/*
 * ShowAnimation queues an animation and activates the object, and the end of the queued entry
 * deactivates it again.
 */
namespace WqKit;

/// <summary>Shows its object for one animation of the skeleton beside it.</summary>
public sealed class SpineHideObserver : Component
{
    [Runtime] public string animationName = "";

    public void ShowAnimation(string name)
    {
        if (name == "" || Get<Skeleton>() is not { } skeleton) return;
        animationName = name;
        skeleton.ClearTracks();
        if (skeleton.Queue(name) is not { } entry) return;
        entry.Completed += OnEnd;
        Object.SetActive(true);
    }

    void OnEnd(TrackEntry entry)
    {
        // An earlier entry that ends after another name was asked for must not hide the newer
        // animation.
        if (entry.Animation == animationName) Object.SetActive(false);
    }
}
