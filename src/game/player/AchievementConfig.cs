namespace Brisklume;

[Unbuilt("achievements for finished tasks")]
public sealed class AchievementConfig
{
    public static AchievementConfig Current { get; } = new();

    public void TryGotAchievementIds() { }
}
