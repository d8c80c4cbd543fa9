namespace WqKit;

public static class AnimatorExtension
{
    /// <summary>What an animator is about: the state that it is passing into, or else the one it is in.</summary>
    public static AnimatorState? GetEffectiveAnimatorStateInfo(this Animator animator)
    {
        animator.Advance(0);
        return animator.Entering ?? animator.Current;
    }
}
