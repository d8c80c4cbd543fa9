namespace Brisklume;

/// <summary>Closes over the game while one map takes the place of another.</summary>
public sealed class MapSwitchAnim : LoadingAnimBase
{
    public Skeleton anim;

    Action? _then;

    public override LoadingAnimType LoadingType => LoadingAnimType.MapSwitchAnim;

    public override void Play(bool folding)
    {
        _then = folding ? Folded : Unfolded;
        anim.Completed -= OnCompleted;
        anim.Completed += OnCompleted;
        var motion = folding ? "in" : "out";
        Play(anim, motion);
        EndIfMissing(anim, motion, _then);
    }

    void OnCompleted(TrackEntry entry) => _then.Tell();
}
