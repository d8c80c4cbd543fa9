using WqKit;

namespace Brisklume;

/// <summary>An entry of the older form of generators.</summary>
[Unbuilt("what it makes, and how often")]
public sealed class GeneratorConfig(WqJSONObject json)
{
    public void SetLevelColorWeight(LevelGenerateWeightConfig? level) { }
    public WqJSONObject GetJsonData() => json;
}
