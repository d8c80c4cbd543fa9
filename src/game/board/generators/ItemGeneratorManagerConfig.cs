using WqKit;

namespace Brisklume;

/// <summary>Where the new pieces of a level come from.</summary>
[Unbuilt("generators and what they make")]
public sealed class ItemGeneratorManagerConfig(WqJSONObject json)
{
    public WqJSONObject GetJsonData() => json;
}
