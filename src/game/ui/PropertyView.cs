namespace Brisklume;

/// <summary>An amount that the player already has, but that is still flying to its counter.</summary>
/// <param name="activeTime">When it set off, in unscaled seconds since the start.</param>
/// <param name="delayTimeNotSure">Nobody knows yet when it arrives.</param>
public sealed class PropertyViewDelayInfo<T>(double activeTime, float delayTime, T value, bool delayTimeNotSure)
{
    public T Value => value;
    public bool DelayTimeNotSure => delayTimeNotSure;

    /// <summary>Whether it has arrived by now.</summary>
    public bool Check() => !delayTimeNotSure && Clock.UnscaledTime >= activeTime + delayTime;
}

/// <summary>
/// A counter of something that the player owns. What he is granted counts at once, but the counter waits for the icons that fly to it:
/// it shows the player's amount without those that are still on their way.
/// </summary>
public abstract class PropertyView<T> : Component
{
    readonly HashSet<PropertyViewDelayInfo<T>> _delayInfo = [];

    /// <summary>Told when something sets off, arrives or is taken back.</summary>
    public event Action? onDelayInfoChanged;

    /// <summary>Told once in each frame in which something has arrived.</summary>
    public event Action? onDelayComplete;

    public HashSet<PropertyViewDelayInfo<T>> DelayInfo => _delayInfo;

    /// <summary>Something will arrive at a known time, and the player should see it.</summary>
    public bool HasDelayInfo => _delayInfo.Any(static info => !info.DelayTimeNotSure);

    /// <param name="delay">Seconds; <see cref="float.MaxValue"/> until it is removed.</param>
    public PropertyViewDelayInfo<T> AddDelayInfo(float delay, T value, bool delayTimeNotSure) =>
        AddDelayInfo(new(Clock.UnscaledTime, delay, value, delayTimeNotSure));

    public PropertyViewDelayInfo<T> AddDelayInfo(PropertyViewDelayInfo<T> info)
    {
        if (_delayInfo.Add(info)) InvokeOnDelayInfosChanged();
        return info;
    }

    /// <summary>The counter catches up without any ado.</summary>
    public virtual bool RemoveDelayInfo(PropertyViewDelayInfo<T> info)
    {
        var removed = _delayInfo.Remove(info);
        if (removed) InvokeOnDelayInfosChanged();
        return removed;
    }

    public void ClearDelayValues()
    {
        if (_delayInfo.Count == 0) return;
        _delayInfo.Clear();
        InvokeOnDelayInfosChanged();
    }

    public void InvokeOnDelayInfosChanged() => onDelayInfoChanged.Tell();

    protected override void OnUpdate()
    {
        if (_delayInfo.Count == 0 || _delayInfo.RemoveWhere(static info => info.Check()) == 0) return;
        onDelayComplete.Tell();
        InvokeOnDelayInfosChanged();
    }
}
