using WqKit;

namespace Brisklume;

[Unbuilt("which tasks unlock the naming of an object")]
public sealed class ObjectNameConfig
{
    public static ObjectNameConfig Current { get; private set; } = new();

    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("ObjectNameConfig", "ObjectNameConfig::Init") };
}
