using WqKit;

namespace Brisklume;

[Unbuilt("prices and gifts of the offer to go on playing")]
public sealed class AddMovesConfig
{
    public static AddMovesConfig Instance { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Instance = new() { Rows = ConfigTable.Read("AddMoves", "AddMovesConfig::Init") };
}
