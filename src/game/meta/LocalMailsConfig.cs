using WqKit;

namespace Brisklume;

[Unbuilt("letters that ship with the game")]
public sealed class LocalMailsConfig
{
    public static LocalMailsConfig Current { get; private set; } = new();

    /// <summary>The rows as they stand in the table; none when it is missing.</summary>
    public WqJSONObject? Rows { get; private set; }

    public static void Init() => Current = new() { Rows = ConfigTable.Read("localMails", "LocalMailsConfig::Init") };
}
