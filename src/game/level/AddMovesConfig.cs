namespace Brisklume;

/// <summary>What a player who has run out of moves is offered, and for how many coins.</summary>
/// <param name="Id">How often the attempt has run out of moves.</param>
public sealed record AddMovesData(int Id, int Cost, int AddMove, IReadOnlyList<SystemAwardItem> AddBoosters);

/// <summary>Prices and gifts of the offer to go on playing.</summary>
public sealed class AddMovesConfig
{
    const string Reader = "AddMovesConfig::Init";

    public static AddMovesConfig Instance { get; private set; } = new();

    readonly List<AddMovesData> _offers = [];

    public static void Init()
    {
        Instance = new();
        ConfigTable.ForEach(ConfigTable.Read("AddMoves", Reader), Reader, static (_, row) =>
        {
            var boosters = SystemAwardItem.ReadList(row.Get("AddBooster"));
            foreach (var booster in boosters) booster.trackSource = TrackGotSource.AddMoves;
            Instance._offers.Add(new(row.GetInt("Id", 0), row.GetInt("Cost", 0), row.GetInt("AddMove", 0), boosters));
        });
    }

    /// <summary>The offer for the n-th time; beyond the last row that one stays.</summary>
    public AddMovesData? GetAddMovesData(int count) => _offers.Where(offer => offer.Id <= count).MaxBy(static offer => offer.Id);
}
