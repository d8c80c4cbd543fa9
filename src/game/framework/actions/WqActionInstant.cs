namespace WqKit;

/// <summary>An action that takes no time. This one has no effect; others derive from it.</summary>
public class WqActionInstant : WqFiniteTimeAction
{
    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqActionInstantState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqActionInstant();

    /// <summary>For what is to happen as soon as the action is started, before its first step.</summary>
    protected internal virtual void Begin(SceneObject? target) { }
}

/// <summary>Done with its first step. Within a sequence it may still be updated twice.</summary>
public class WqActionInstantState(WqActionInstant action, SceneObject? target) : WqFiniteTimeActionState(action, target)
{
    public override bool IsDone => true;
    public override void Step(float dt) => Update(1);

    protected internal override void Begin()
    {
        base.Begin();
        action.Begin(Target);
    }
}
