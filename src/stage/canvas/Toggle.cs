using System.Numerics;

namespace Stage;

/// <summary>A switch that is on or off: a box to tick, a sliding knob, or a tab among others.</summary>
public sealed class Toggle : Control
{
    const float Time = 0.16f;

    /// <summary>Setting it tells <see cref="Changed"/>.</summary>
    [Authored]
    public bool On
    {
        get => _on;
        set => Set(value);
    }

    /// <summary>To be seen only while on or off. The first are faded in over the second.</summary>
    public List<SceneObject> ShownOn = [], ShownOff = [];

    /// <summary>Slides from its place to the right by this many pixels.</summary>
    public SceneObject? Knob;
    public float KnobWay = 48;

    /// <summary>Toggles below the same object with this set are one choice: one goes on, the others off, and a click switches none off.</summary>
    public bool OneOfMany;

    public event Action<bool>? Changed;

    bool _on;

    /// <summary>How far the change has come. Copies need it to know where their knob stands.</summary>
    [Authored] float _shown;

    public void Set(bool on, bool tell = true)
    {
        if (_on == on) return;
        _on = on;
        if (on && OneOfMany) SwitchOthersOff(tell);
        if (!Live) Show(on ? 1 : 0);
        if (tell) Changed.Tell(on);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Show(_on ? 1 : 0);
    }

    protected override void OnClick()
    {
        if (_on && OneOfMany) return;
        TellUsed();
        On = !_on;
    }

    protected override void OnUpdate()
    {
        var goal = _on ? 1f : 0f;
        if (_shown != goal) Show(_shown + Math.Clamp(goal - _shown, -Clock.UnscaledDelta / Time, Clock.UnscaledDelta / Time));
    }

    void SwitchOthersOff(bool tell)
    {
        if (Object.Parent is not { } parent) return;
        for (var i = 0; i < parent.Children.Count; i++)
            if (parent.Children[i].Get<Toggle>() is { OneOfMany: true } other && !ReferenceEquals(other, this)) other.Set(false, tell);
    }

    void Show(float shown)
    {
        var eased = Ease.InOut(shown);
        Knob?.LocalPosition += new Vector3((eased - Ease.InOut(_shown)) * KnobWay, 0, 0);
        _shown = shown;
        foreach (var o in ShownOff) o.SetActive(shown < 1);
        foreach (var o in ShownOn)
        {
            o.SetActive(shown > 0);
            o.GetOrAdd<Group>().Alpha = eased;
        }
    }
}
