using WqKit;

namespace Brisklume;

/// <summary>The tables of the advertisement groups; a group's number is its place here.</summary>
public static class VideoAdsEnums
{
    public static readonly string[] fileNames = ["VideoAdsConfig", "VideoAdsConfig_a", "VideoAdsConfig_b"];
}

[Unbuilt("where rewarded videos are offered, and how often")]
public sealed class VideoAdsConfig(WqJSONObject? rows)
{
    public static IReadOnlyList<VideoAdsConfig> Groups { get; private set; } = [];

    /// <summary>That of the player's group.</summary>
    public static VideoAdsConfig Current => Groups is [var first, ..] ? first : new(null);

    public WqJSONObject? Rows => rows;

    /// <summary>The level from which on the list of tasks offers videos.</summary>
    public int taskUnlockLevel => rows?.Get("taskUnlockLevel")?.GetInt("Value", 50) ?? 50;

    public static void Init() => Groups = [.. VideoAdsEnums.fileNames.Select(t => new VideoAdsConfig(ConfigTable.Read(t, "VideoAdsConfig::Init")))];
}

[Unbuilt("the player's advertisement group and limits")]
public sealed class VideoAdsModel : CarriedSection
{
    public void InitUnlockLimit() { }
    public void RandomAdsConfigIndex() { }
}

[Unbuilt("the button in the list of tasks that offers a video")]
public static class AdsButtonTask
{
    /// <summary>It shows whatever its rules say.</summary>
    public static bool forceShow { get; set; }
}

[Unbuilt("a life for watching a video")]
public sealed class AdsButtonEnergy : Component
{
    public void CheckVisibleAndSetActive(bool visible) => Object.SetActive(false);
}
