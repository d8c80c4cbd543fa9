namespace WqKit;

/// <summary>
/// Owns every running action and steps them once a frame. While it does, callbacks may run, stop and remove actions of any
/// object, also of the one being stepped: none is skipped and none stepped twice.
/// </summary>
public sealed class WqActionManager : Singleton<WqActionManager>
{
    /// <summary>The running states of one object, in the order in which they were added.</summary>
    public sealed class HashElement(SceneObject target, bool paused)
    {
        public readonly List<WqActionState> ActionStates = [];

        /// <summary>The place of the state that is being stepped.</summary>
        public int ActionIndex;
        public WqActionState? CurrentActionState;

        /// <summary>The state being stepped was removed meanwhile: nobody asks it any more, nor stops it.</summary>
        public bool CurrentActionSalvaged;

        public bool Paused = paused;
        public SceneObject Target => target;
    }

    readonly Dictionary<SceneObject, HashElement> _targets = [];

    /// <summary>The objects that one pass visits; kept so that a frame allocates nothing.</summary>
    readonly List<SceneObject> _tmpKeysArray = new(128);

    HashElement? _currentTarget;

    /// <summary>The object being stepped lost its last action meanwhile; it is dropped after its turn, unless it got a new one.</summary>
    bool _currentTargetSalvaged;

    protected override void OnUpdate()
    {
        if (_targets.Count == 0) return;
        var dt = Clock.Delta;
        _tmpKeysArray.Clear();
        foreach (var key in _targets.Keys) _tmpKeysArray.Add(key);
        foreach (var key in _tmpKeysArray)
        {
            if (!_targets.TryGetValue(key, out var element)) continue;
            (_currentTarget, _currentTargetSalvaged) = (element, false);
            if (!element.Paused)
            {
                StepStates(element, dt);
                if (_currentTargetSalvaged && element.ActionStates.Count == 0) DeleteHashElement(element);
            }
            if (key == null) DeleteHashElement(element);
        }
        _currentTarget = null;
    }

    void StepStates(HashElement element, float dt)
    {
        for (element.ActionIndex = 0; element.ActionIndex < element.ActionStates.Count; element.ActionIndex++)
        {
            var state = element.CurrentActionState = element.ActionStates[element.ActionIndex];
            element.CurrentActionSalvaged = false;
            try
            {
                state.Step(dt);
                if (element.CurrentActionSalvaged || !state.IsDone) continue;
                state.Stop();
            }
            catch (Exception e)
            {
                Log.Error($"{state.GetType().Name} of {element.Target}; it ends here", e);
            }
            element.CurrentActionState = null;
            RemoveAction(state);
        }
        element.CurrentActionState = null;
    }

    /// <summary>Starts the action on the target. Only a target without actions takes over the flag.</summary>
    public WqActionState? AddAction(WqAction action, SceneObject target, bool paused)
    {
        // First of all, for what happens as it starts may stop whatever runs on the target.
        if (action.StartAction(target) is not { } state) return null;
        if (!_targets.TryGetValue(target, out var element)) _targets.Add(target, element = new(target, paused));
        element.ActionStates.Add(state);
        return state;
    }

    // ---- removing: none of these stops the state

    public void RemoveAction(WqActionState? state)
    {
        if (state?.OriginalTarget is not { Destroyed: false } target || !_targets.TryGetValue(target, out var element)) return;
        var index = element.ActionStates.IndexOf(state);
        if (index >= 0) RemoveActionAtIndex(index, element);
    }

    /// <summary>The first one with this tag; later ones stay.</summary>
    public void RemoveAction(int tag, SceneObject? target)
    {
        if (Find(target) is not { } element) return;
        for (var i = 0; i < element.ActionStates.Count; i++)
            if (element.ActionStates[i].Action.Tag == tag)
            {
                RemoveActionAtIndex(i, element);
                return;
            }
    }

    /// <summary>The first one that this very action made.</summary>
    public void RemoveAction(WqAction? action, SceneObject? target)
    {
        if (action == null || Find(target) is not { } element) return;
        var index = element.ActionStates.FindIndex(s => s.Action == action);
        if (index >= 0) RemoveActionAtIndex(index, element);
    }

    public void RemoveActionAtIndex(int index, HashElement element)
    {
        if (element.ActionStates[index] == element.CurrentActionState) element.CurrentActionSalvaged = true;
        element.ActionStates.RemoveAt(index);
        if (element.ActionIndex >= index) element.ActionIndex--;
        if (element.ActionStates.Count == 0) Release(element);
    }

    public void RemoveAllActionsFromTarget(SceneObject? target)
    {
        if (target == null || Find(target) is not { } element) return;
        if (element.CurrentActionState != null) element.CurrentActionSalvaged = true;
        element.ActionStates.Clear();
        Release(element);
    }

    public void RemoveAllActions()
    {
        // Not the list of the pass: this may be called from within one.
        foreach (var target in _targets.Keys.ToArray()) RemoveAllActionsFromTarget(target);
    }

    void Release(HashElement element)
    {
        if (element == _currentTarget) _currentTargetSalvaged = true;
        else DeleteHashElement(element);
    }

    void DeleteHashElement(HashElement element)
    {
        element.ActionStates.Clear();
        _targets.Remove(element.Target);
    }

    // ---- asking and pausing

    HashElement? Find(SceneObject? target) => target is not null && _targets.TryGetValue(target, out var element) ? element : null;

    public WqAction? GetAction(int tag, SceneObject? target) => GetActionState(tag, target)?.Action;

    public WqActionState? GetActionState(int tag, SceneObject? target)
    {
        if (Find(target) is { } element)
            foreach (var state in element.ActionStates)
                if (state.Action.Tag == tag) return state;
        return null;
    }

    public int NumberOfRunningActionsInTarget(SceneObject? target) => Find(target)?.ActionStates.Count ?? 0;

    public void PauseTarget(SceneObject? target) => SetPaused(target, true);
    public void ResumeTarget(SceneObject? target) => SetPaused(target, false);

    void SetPaused(SceneObject? target, bool paused)
    {
        if (Find(target) is { } element) element.Paused = paused;
    }

    /// <summary>Pauses whatever runs and returns the objects concerned, to be resumed later.</summary>
    public List<SceneObject> PauseAllRunningActions()
    {
        var paused = new List<SceneObject>();
        foreach (var element in _targets.Values)
        {
            if (element.Paused) continue;
            element.Paused = true;
            paused.Add(element.Target);
        }
        return paused;
    }

    public void ResumeTargets(List<SceneObject> targets)
    {
        foreach (var target in targets) ResumeTarget(target);
    }

    // ---- actions that belong to no visible object

    /// <summary>Runs actions on the manager's own object, which outlives every scene: timers and late callbacks.</summary>
    public static WqActionState? RunActions(params ReadOnlySpan<WqFiniteTimeAction> actions) => Instance?.Object.RunActions(actions);

    public static void StopAction(WqActionState? state) => Instance?.RemoveAction(state);

    protected override void OnDestroy()
    {
        RemoveAllActions();
        base.OnDestroy();
    }
}
