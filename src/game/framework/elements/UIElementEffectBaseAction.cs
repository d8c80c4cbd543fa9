namespace WqKit;

/// <summary>An exchangeable animation of a <see cref="UIElementEffect"/>.</summary>
public abstract class UIElementEffectBaseAction : Component
{
    protected Action? _finishCallback;

    /// <summary>It takes the view to another place, and may leave it there.</summary>
    public virtual bool Moves => false;

    /// <summary>Begins the animation and returns its length in seconds.</summary>
    public virtual float StartAction(SceneObject target, Action? finishCallback)
    {
        StopAction();
        _finishCallback = finishCallback;
        return 0;
    }

    /// <summary>Ends the animation where it is.</summary>
    public virtual void StopAction() { }

    /// <summary>Ends it, since it is complete, and says so. That comes last: the callback may start it again.</summary>
    public virtual void FinishAction()
    {
        StopAction();
        _finishCallback?.Invoke();
    }

    protected override void OnDestroy() => StopAction();
}

/// <summary>An animation made of actions.</summary>
public abstract class UIElementEffectSequenceAction : UIElementEffectBaseAction
{
    WqActionState? _action;

    /// <summary>Puts the target into its first pose and says what follows.</summary>
    protected abstract WqFiniteTimeAction Begin(SceneObject target);

    public override float StartAction(SceneObject target, Action? finishCallback)
    {
        base.StartAction(target, finishCallback);
        var all = new WqSequence(Begin(target), new WqCallFunc(FinishAction));
        _action = target.RunAction(all);
        return all.Duration;
    }

    public override void StopAction()
    {
        WqActionManager.StopAction(_action);
        _action = null;
    }
}
