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

    public WqJSONObject? Rows => rows;

    public static void Init() => Groups = [.. VideoAdsEnums.fileNames.Select(t => new VideoAdsConfig(ConfigTable.Read(t, "VideoAdsConfig::Init")))];
}

[Unbuilt("the player's advertisement group and limits")]
public sealed class VideoAdsModel
{
    public void InitUnlockLimit() { }
    public void RandomAdsConfigIndex() { }
    public void Reset() { }
}
