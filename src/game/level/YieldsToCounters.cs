namespace Brisklume;

/// <summary>Fades out while the player's lives and coins are to be seen, which come down in the same place.</summary>
public sealed class YieldsToCounters : Component
{
    const float FadeTime = 0.2f;

    protected override void OnUpdate()
    {
        if (Get<Group>() is not { } group) return;
        var step = UserInfo.Current is { IsActive: true } ? -Clock.Delta : Clock.Delta;
        group.Alpha = Math.Clamp(group.Alpha + step / FadeTime, 0, 1);
    }
}
