namespace WqKit;

/// <summary>Calls back when a sequence reaches it: once for each start.</summary>
public class WqCallFunc(Action? selector = null) : WqActionInstant
{
    public Action? CallFunction { get; set; } = selector;
    public string ScriptFuncName { get; set; } = "";

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqCallFuncState(this, target);
}

public class WqCallFuncState(WqCallFunc action, SceneObject? target) : WqActionInstantState(action, target)
{
    public Action? CallFunction { get; set; } = action.CallFunction;
    public string ScriptFuncName { get; set; } = action.ScriptFuncName;

    bool _called;

    protected internal override void Begin()
    {
        base.Begin();
        _called = false;
    }

    /// <summary>A sequence may update an element more than once. A callback that fails costs only itself: the sequence goes on.</summary>
    public sealed override void Update(float time)
    {
        if (_called) return;
        _called = true;
        try { Execute(); }
        catch (Exception e) { Log.Error($"{Action.GetType().Name} of {OriginalTarget}", e); }
    }

    public virtual void Execute() => CallFunction?.Invoke();
}

/// <summary>Calls back with the object that the sequence runs on.</summary>
public class WqCallFuncN(Action<SceneObject?>? selector = null) : WqCallFunc
{
    public Action<SceneObject?>? CallFunctionN { get; set; } = selector;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqCallFuncNState(this, target);
}

public class WqCallFuncNState(WqCallFuncN action, SceneObject? target) : WqCallFuncState(action, target)
{
    public Action<SceneObject?>? CallFunctionN { get; set; } = action.CallFunctionN;

    public override void Execute() => CallFunctionN?.Invoke(Target);
}

/// <summary>Calls back with the object that the sequence runs on and a value of the caller's.</summary>
public class WqCallFuncND(Action<SceneObject?, object?> selector, object? d) : WqCallFuncN
{
    public Action<SceneObject?, object?>? CallFunctionND { get; set; } = selector;
    public object? Data { get; set; } = d;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqCallFuncNDState(this, target);
}

public class WqCallFuncNDState(WqCallFuncND action, SceneObject? target) : WqCallFuncState(action, target)
{
    public Action<SceneObject?, object?>? CallFunctionND { get; set; } = action.CallFunctionND;
    public object? Data { get; set; } = action.Data;

    public override void Execute() => CallFunctionND?.Invoke(Target, Data);
}

/// <summary>Calls back with a value of the caller's.</summary>
public class WqCallFuncO(Action<object?>? selector = null, object? pObject = null) : WqCallFunc
{
    public Action<object?>? CallFunctionO { get; set; } = selector;
    public object? Object { get; set; } = pObject;

    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqCallFuncOState(this, target);
}

public class WqCallFuncOState(WqCallFuncO action, SceneObject? target) : WqCallFuncState(action, target)
{
    public Action<object?>? CallFunctionO { get; set; } = action.CallFunctionO;
    public object? Object { get; set; } = action.Object;

    public override void Execute() => CallFunctionO?.Invoke(Object);
}
