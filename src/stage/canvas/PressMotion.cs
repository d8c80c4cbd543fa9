using System.Numerics;

namespace Stage;

/// <summary>How a button moves: under a finger its face sinks onto its rim and all of it shrinks a little; released, it springs back.</summary>
public sealed class PressMotion : Component, IControlLook
{
    const float PressTime = 0.08f, ReleaseTime = 0.16f, Overshoot = 0.03f;

    /// <summary>What sinks; none: only the size changes.</summary>
    public SceneObject? Face;
    public float Depth = 6;

    public float PressedScale = 0.97f, HoveredScale = 1.02f;

    ControlState _state;
    float _time, _released = ReleaseTime;
    (float Depth, float Scale) _from = (0, 1), _to = (0, 1);

    /// <summary>Where it stands. A copy made in the middle of a motion goes on from there.</summary>
    [Authored] (float Depth, float Scale) _now = (0, 1);

    /// <summary>How much of the object's size is its own doing.</summary>
    public float Scale => _now.Scale;

    public void Show(ControlState state, bool instant)
    {
        if (_state == ControlState.Pressed) _released = 0;
        _state = state;
        _time = 0;
        _from = _now;
        _to = state switch
        {
            ControlState.Pressed => (Depth, PressedScale),
            ControlState.Hovered => (0, HoveredScale),
            _ => (0, 1),
        };
        if (instant) Move(_to);
    }

    protected override void OnUpdate()
    {
        if (_now == _to && _released >= ReleaseTime) return;
        _time += Clock.UnscaledDelta;
        _released += Clock.UnscaledDelta;
        var t = Math.Min(_time / (_state == ControlState.Pressed ? PressTime : ReleaseTime), 1);
        var eased = 1 - (1 - t) * (1 - t);
        var spring = _released < ReleaseTime && _state != ControlState.Pressed ? Overshoot * MathF.Sin(_released / ReleaseTime * MathF.PI) : 0;
        Move(t == 1 && spring == 0 ? _to : (_from.Depth + (_to.Depth - _from.Depth) * eased, _from.Scale + (_to.Scale - _from.Scale) * eased + spring));
    }

    protected override void OnDisable() => Move(_to = (0, 1));

    /// <summary>Moves by the difference only, so that others may move the button, too.</summary>
    void Move((float Depth, float Scale) to)
    {
        if (Face is not null && to.Depth != _now.Depth) Face.LocalPosition += new Vector3(0, _now.Depth - to.Depth, 0);
        if (to.Scale != _now.Scale) Object.LocalScale *= to.Scale / _now.Scale;
        _now = to;
    }
}
