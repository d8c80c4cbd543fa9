using WqKit;

namespace Brisklume;

/// <summary>How likely each colour is in a level.</summary>
[Unbuilt("the weights")]
public sealed class LevelGenerateWeightConfig(WqJSONObject json)
{
    public WqJSONObject GetJsonData() => json;
}
