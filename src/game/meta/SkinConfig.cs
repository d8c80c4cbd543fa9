using WqKit;

namespace Brisklume;

[Unbuilt("the looks that map objects can take, and their groups")]
public sealed class SkinConfig
{
    public static SkinConfig Current { get; private set; } = new();

    public WqJSONObject? Skins { get; private set; }
    public WqJSONObject? Groups { get; private set; }

    public static void Init() => Current = new()
    {
        Skins = ConfigTable.Read("SkinConfig", "SkinConfig::Init"),
        Groups = ConfigTable.Read("SkinGroupConfig", "SkinConfig::Init"),
    };
}
