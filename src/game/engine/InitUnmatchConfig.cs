using WqKit;

namespace Brisklume;

/// <summary>How likely each colour is on the board with which a level begins.</summary>
[Unbuilt("the colours")]
public sealed class InitUnmatchConfig(WqJSONObject json)
{
    public WqJSONObject GetJsonData() => json;
}
