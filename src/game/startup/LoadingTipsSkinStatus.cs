using WqKit;

namespace Brisklume;

/// <summary>Which look the loading screen has for this player, and how often it has changed with the hours played.</summary>
public sealed class LoadingTipsSkinStatus
{
    public int SkinIndex = -1;
    public int SkinChangedTimes;

    public void Reset() => (SkinIndex, SkinChangedTimes) = (-1, 0);

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("loadingSkinIndex", SkinIndex);
        json.Add("loadingSkinIndexChangedTimes", SkinChangedTimes);
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json)
    {
        SkinIndex = json.GetInt("loadingSkinIndex", SkinIndex);
        SkinChangedTimes = json.GetInt("loadingSkinIndexChangedTimes", SkinChangedTimes);
    }
}
