namespace Brisklume;

/// <summary>By the name of a map: where live events find their places on it.</summary>
public sealed class MapConfig
{
    public static MapConfig Current { get; private set; } = new();

    /// <summary>Where the toy car stands, what it hides, and the area in which the birds of bonus levels live.</summary>
    public IReadOnlyDictionary<string, string> CarRacingMapPos { get; private init; } = new Dictionary<string, string>();
    public IReadOnlyDictionary<string, string> CarRacingHideMapGO { get; private init; } = new Dictionary<string, string>();
    public IReadOnlyDictionary<string, string> BonusLevelMapAnimalArea { get; private init; } = new Dictionary<string, string>();

    public static void Init()
    {
        Dictionary<string, string> cars = [], hidden = [], animals = [];
        ConfigTable.ForEach(ConfigTable.Read("MapConfig", "[MapConfig] Init"), "[MapConfig] Init", (_, row) =>
        {
            var map = row.GetString("MapType", "");
            (cars[map], hidden[map], animals[map]) = (row.GetString("CarRacingMapPos", ""), row.GetString("CarRacingHideMapGO", ""), row.GetString("BonusLevelMapAnimalArea", ""));
        });
        Current = new() { CarRacingMapPos = cars, CarRacingHideMapGO = hidden, BonusLevelMapAnimalArea = animals };
    }
}
