using WqKit;

namespace Brisklume;

[Unbuilt("animations of walking characters")]
public sealed class CharactorMoveAnimConfig
{
    public static CharactorMoveAnimConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("CharactorMoveAnimConfig", "CharactorMoveAnimConfig::Init") };
}
