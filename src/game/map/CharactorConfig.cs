using WqKit;

namespace Brisklume;

[Unbuilt("the characters of the story")]
public sealed class CharactorConfig
{
    public static CharactorConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("CharactorConfig", "CharactorConfig::Init") };
}
