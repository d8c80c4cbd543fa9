namespace Brisklume;

/// <summary>Somebody in a dialogue. The one who speaks stands in the light, and a little nearer.</summary>
public sealed class CloseupPortrait : Component
{
    /// <summary>Seconds in which the light goes from one to the other.</summary>
    const float TurnTime = 0.2f;

    const float ListenerScale = 0.93f;
    static readonly Color ListenerColor = new(0.91f, 0.88f, 0.89f);

    /// <summary>On the right side they look to the left.</summary>
    public bool isMirrored;

    Skeleton? _figure;
    Routine? _silence;
    float _light;
    bool _speaks;

    Animator Motion => Object.Get<Animator>()!;

    /// <summary>Isn't on the way out.</summary>
    public bool IsHere => Motion.Current is { Name: "show" };
    public bool IsThere => Motion.Current is { Name: "show", Progress: >= 1 };
    public bool IsGone => Motion.Current is not { Name: "show" } and not { Name: "hide", Progress: < 1 };

    public void Come(string who)
    {
        if (_figure?.Object.Name != who)
        {
            _figure?.Object.Destroy();
            _figure = AssetUtility.CreateCharacterSkeletonGraphic(who);
            _figure?.Object.SetParent(Object, keepWorld: false);
            _figure?.FlipX = isMirrored;
        }
        Dress();
        // Two who face each other don't blink as one.
        _figure?.Play("still", loop: true)?.Time = isMirrored ? 2.6f : 0;
        Motion.Play("show");
        _light = 0;
    }

    /// <summary>As on the map: somebody's look named after it is what they wear there.</summary>
    void Dress()
    {
        _figure?.SetToSetupPose();
        var map = $"{GameManager.Instance?.User?.CurrentMap}";
        foreach (var slot in _figure?.Data?.Slots ?? []) _figure!.SetAttachment(slot.Name, map);
    }

    public void Show(string skin, bool speaks)
    {
        _figure?.Skin = skin;
        _speaks = speaks;
        if (!speaks) StopTalking();
        Light();
    }

    public void Leave()
    {
        if (IsHere) Motion.Play("hide");
    }

    public void Talk(float seconds)
    {
        _figure?.Play("talk", loop: true, track: 1);
        _silence?.Stop();
        _silence = After(seconds, StopTalking);
    }

    /// <summary>The mouth finishes its round and closes.</summary>
    public void StopTalking()
    {
        _silence?.Stop();
        if (_figure?.Current(1) is not { Loop: true } talk) return;
        talk.Loop = false;
        talk.Completed += _ => _figure.ClearTrack(1);
    }

    protected override void OnUpdate()
    {
        var aim = _speaks ? 1 : 0;
        if (_light == aim) return;
        var step = Clock.Delta / TurnTime;
        _light = Math.Clamp(aim, _light - step, _light + step);
        Light();
    }

    void Light()
    {
        if (_figure == null) return;
        var light = Ease.InOut(_light);
        _figure.Color = Color.Lerp(ListenerColor, Color.White, light);
        _figure.Object.LocalScale = new(new Vector2(ListenerScale + (1 - ListenerScale) * light), 1);
    }
}
