namespace Brisklume;

/// <summary>The ways in which the loading screen closes over the game; each is made from the template of its name.</summary>
public enum LoadingAnimType { LoadingAnim, MapSwitchAnim }

/// <summary>A loading screen's motion: it folds over the game and unfolds again.</summary>
public abstract class LoadingAnimBase : Component
{
    /// <summary>Pictures in the middle of the closed screen.</summary>
    public Skeleton[] MidPic = [];

    protected Action? Folded, Unfolded;

    public virtual LoadingAnimType LoadingType => LoadingAnimType.LoadingAnim;
    public virtual int GetSkinCount() => 1;

    /// <summary>False when the motion has no such skin.</summary>
    public virtual bool SetSkin(int index) => true;

    public void SetCallback(Action folded, Action unfolded) => (Folded, Unfolded) = (folded, unfolded);

    public virtual void Play(bool folding) { }

    /// <summary>Shows an animation from its first moment in this very step.</summary>
    protected static void Play(Skeleton skeleton, string animation)
    {
        skeleton.Play(animation);
        skeleton.Advance(0);
    }

    /// <summary>Nobody else tells the end of a motion that is missing, as in a damaged file, and the screen would stay closed for good.</summary>
    protected void EndIfMissing(Skeleton skeleton, string animation, Action? end)
    {
        if (!skeleton.Has(animation)) After(0, () => end.Tell());
    }
}

/// <summary>Three panels that close over the game between its scenes.</summary>
public sealed class LoadingScreenAnim : LoadingAnimBase
{
    const string FoldingAnimName = "tie", UnfoldingAnimName = "si";

    public Skeleton Left, Mid, Right;

    IEnumerable<Skeleton> Panels => new[] { Left, Mid, Right }.Where(static p => p != null);

    public override int GetSkinCount() => Panels.Min(static p => p.Skins.Count);

    public override bool SetSkin(int index)
    {
        if (index < 0) index = Rng.Range(1, GetSkinCount());
        foreach (var panel in Panels)
        {
            if (index >= panel.Skins.Count) return false;
            panel.Skin = panel.Skins[index];
        }
        return true;
    }

    public override void Play(bool folding)
    {
        Left.Completed -= OnUnfolded;
        Right.Completed -= OnFolded;
        if (folding) Right.Completed += OnFolded;
        else Left.Completed += OnUnfolded;
        var motion = folding ? FoldingAnimName : UnfoldingAnimName;
        foreach (var panel in Panels) Play(panel, motion);
        EndIfMissing(folding ? Right : Left, motion, folding ? Folded : Unfolded);
    }

    void OnFolded(TrackEntry entry) => Folded.Tell();
    void OnUnfolded(TrackEntry entry) => Unfolded.Tell();
}
