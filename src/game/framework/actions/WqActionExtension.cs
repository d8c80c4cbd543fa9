namespace WqKit;

/// <summary>
/// How the game runs, finds and stops actions on objects and components. Once the program is ending there is no manager
/// any more: then nothing runs, and every call does nothing.
/// </summary>
public static partial class WqActionExtension
{
    static WqActionManager? Manager => WqActionManager.Instance;

    public static bool IsRunning(this SceneObject? target) => target != null;

    /// <summary>Starts an action. One that is started on a destroyed object never gets to step.</summary>
    public static WqActionState? RunAction(this SceneObject? target, WqAction action) =>
        target is null ? null : Manager?.AddAction(action, target, !target.IsRunning());

    public static WqActionState? RunAction(this Component? target, WqAction action) => target?.Object.RunAction(action);

    /// <summary>Runs actions one after another.</summary>
    public static WqActionState? RunActions(this SceneObject? target, params ReadOnlySpan<WqFiniteTimeAction> actions) =>
        target.RunAction(actions.Length > 1 ? new WqSequence(actions) : actions[0]);

    public static WqActionState? RunActions(this Component? target, params ReadOnlySpan<WqFiniteTimeAction> actions) =>
        target == null || target.Object == null ? null : target.Object.RunActions(actions);

    public static void AddAction(this SceneObject? target, WqAction action, bool paused)
    {
        if (target is not null) Manager?.AddAction(action, target, paused);
    }

    public static void AddActions(this SceneObject? target, bool paused, params ReadOnlySpan<WqFiniteTimeAction> actions) =>
        target.AddAction(new WqSequence(actions), paused);

    public static WqActionState? Repeat(this SceneObject? target, uint times, params ReadOnlySpan<WqFiniteTimeAction> actions) =>
        target.Repeat(times, new WqSequence(actions));

    public static WqActionState? Repeat(this SceneObject? target, uint times, WqFiniteTimeAction action) =>
        target.RunAction(new WqRepeat(action, times));

    public static WqActionState? RepeatForever(this SceneObject? target, params ReadOnlySpan<WqFiniteTimeAction> actions) =>
        target.RunAction(new WqRepeatForever(actions));

    /// <summary>The repetition takes over the tag of the action.</summary>
    public static WqActionState? RepeatForever(this SceneObject? target, WqFiniteTimeAction action) =>
        target.RunAction(new WqRepeatForever(action) { Tag = action.Tag });

    public static void StopAllActions(this SceneObject? target) => Manager?.RemoveAllActionsFromTarget(target);
    public static void StopAllActions(this Component? target) => target?.Object.StopAllActions();

    public static void StopAction(this SceneObject? target, WqActionState? state) => Manager?.RemoveAction(state);
    public static void StopAction(this Component? target, WqActionState? state) => Manager?.RemoveAction(state);

    /// <summary>Stops the first action with this tag.</summary>
    public static void StopAction(this SceneObject? target, int tag) => Manager?.RemoveAction(tag, target);
    public static void StopAction(this Component? target, int tag) => target?.Object.StopAction(tag);

    public static WqAction? GetAction(this SceneObject? target, int tag) => Manager?.GetAction(tag, target);
    public static WqActionState? GetActionState(this SceneObject? target, int tag) => Manager?.GetActionState(tag, target);
}
