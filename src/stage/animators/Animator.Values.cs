namespace Stage;

public sealed partial class Animator
{
    readonly Dictionary<string, float> _values = [];
    readonly HashSet<string> _triggers = [];

    /// <summary>Opens the ways that wait for it, until one of them is taken.</summary>
    public void SetTrigger(string name) => _triggers.Add(name);

    public void SetBool(string name, bool value) => _values[name] = value ? 1 : 0;
    public void SetInteger(string name, int value) => _values[name] = value;

    float ValueOf(string name) => _values.GetValueOrDefault(name);

    AnimatorWay? FindOpen(List<AnimatorWay> ways, AnimatorState state)
    {
        foreach (var way in ways)
            if ((!way.AtEnd || state.AtEnd) && IsOpen(way, state)) return way;
        return null;
    }

    /// <summary>A way that leads back to where it begins is only taken for a trigger, or it would be taken for ever.</summary>
    bool IsOpen(AnimatorWay way, AnimatorState state)
    {
        var triggered = way.To != state.Name;
        foreach (var condition in way.Conditions)
        {
            if (condition.Sign == ' ' && _triggers.Contains(condition.Name)) triggered = true;
            else if (!condition.Holds(ValueOf(condition.Name))) return false;
        }
        return triggered;
    }
}
