using WqKit;

namespace Brisklume;

/// <summary>A curtain over the 3 x 3 cells up and to the right of its own, as a level has it.</summary>
public sealed class CurtainConfig
{
    public bool isOpen;

    public CurtainConfig() { }

    public CurtainConfig(WqJSONObject json) => isOpen = json.dict!["isOpen"]!.b;

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("isOpen", isOpen);
        return json;
    }
}
