namespace Brisklume;

/// <summary>Tells the makers whom they click on.</summary>
public sealed class TestMouseEvent : Component
{
    protected override void OnUpdate()
    {
        foreach (var touch in Input.Touches)
            if (touch is { Real: true, Finger: 0, Phase: TouchPhase.Ended }) Cheat.Note($"mouse click: {Pointers.Over.Object?.Path ?? "nothing"}");
    }
}
