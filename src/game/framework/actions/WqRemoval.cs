/*
 * Takes the object out of the scene, by destroying it directly or by handing it to ObjectPool.
 * Both do their work in Update and not at Begin, so in a sequence it happens when their turn
 * comes. Their reverses are removals too: a reversed sequence that ended with one starts with it.
 */
namespace WqKit;

/// <summary>Destroys the object, past the pools.</summary>
public class WqRemoveSelf(bool isNeedCleanUp = true) : WqActionInstant
{
    public bool IsNeedCleanUp { get; set; } = isNeedCleanUp;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqRemoveSelfState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqRemoveSelf(IsNeedCleanUp);
}

public class WqRemoveSelfState(WqRemoveSelf action, SceneObject? target) : WqActionInstantState(action, target)
{
    /// <summary>
    /// Update can come more than once, as when a sequence leaves its first action with a last
    /// Update(1); nothing is called once Alive gives null.
    /// </summary>
    public override void Update(float time) => Target.Alive()?.Destroy();
}

/// <summary>Gives the object back to its pool, or destroys it, after a delay.</summary>
public class WqDestroy(float delayTime) : WqActionInstant
{
    public float DelayTime => delayTime;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqDestroyState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqDestroy(delayTime);
}

public class WqDestroyState(WqDestroy action, SceneObject? target) : WqActionInstantState(action, target)
{
    public override void Update(float time)
    {
        // The pool gets the delay; it is not added to this action's own duration.
        if (Target != null) ObjectPool.PoolDestroy(Target, action.DelayTime, "");
    }
}
