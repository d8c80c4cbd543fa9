using WqKit;

namespace Brisklume;

/// <summary>
/// The ice-cream van. Whoever stands first in its queue gets a cone and walks off with it, and the others move up. They are guests, who come only for this.
/// </summary>
public sealed class DeduvuzeCar : ActivityMapThing
{
    /// <summary>Somebody gets his cone; in the middle of it comes the cue.</summary>
    const string SpineName_MakeDedUvuze = "Serve", Deliver = "deliver";

    [RowOf("CharactorConfig")] static readonly string[] Guests = ["Guest_1", "Guest_2", "Guest_3", "Guest_4", "Guest_5"];

    /// <summary>Where people queue, the first one at the hatch, and where they go with their cones: in units of the floor, from the van.</summary>
    public Vector2[] waitPoints = [], endPoints = [];

    readonly List<DeduvuzeCarCustomer> _waitCustomers = [];
    MapSpot[] _waitSpots = [], _endSpots = [];

    public bool HasCustomers => _waitCustomers.Count > 0;

    protected override void OnCreate()
    {
        base.OnCreate();
        spine.Signalled += HandleEvent;
    }

    void HandleEvent(TrackEntry entry, string cue)
    {
        if (cue == Deliver) CheckWaitPointCustomer(0)?.DeliverDedUvuze();
    }

    /// <summary>The player visits somebody, or leaves the map.</summary>
    protected override void OnDisable() => RefreshCustomer(0);

    /// <summary>So many people stand there at once, whoever was there before. They queue at home only.</summary>
    public void RefreshCustomer(int count)
    {
        foreach (var customer in _waitCustomers) customer.Leave();
        _waitCustomers.Clear();
        if (count == 0 || MapManager.Current.Alive() is not { IsSelfMap: true } map || GameManager.Instance?.User?.CurrentMap != MapType.House) return;
        if (_waitSpots.Length == 0) (_waitSpots, _endSpots) = ([.. waitPoints.Select(MakeSpot)], [.. endPoints.Select(MakeSpot)]);
        var guests = Guests.Where(id => map.GetMapCharactorObject(id) == null).ToList();
        guests.RandomShuffle();
        foreach (var (place, guest) in guests.Take(Math.Min(count, _waitSpots.Length)).Index())
            if (map.LoadCharactorModel(guest) is { } who) _waitCustomers.Add(new(this, who, place));
    }

    /// <summary>The first one looks at the van, all others at whom they follow.</summary>
    MapSpot MakeSpot(Vector2 at, int place)
    {
        var spot = new SceneObject("Spot", Object).Add<MapSpot>();
        spot.stand = Object.Position + MapSpace.ToWorld(new(at, 0));
        spot.look = MapSpace.ToWorld(new(place == 0 ? -Vector2.UnitY : waitPoints[place - 1] - waitPoints[place], 0));
        return spot;
    }

    public MapSpot WaitSpot(int place) => _waitSpots[place];
    public MapSpot AnyEndSpot() => _endSpots[Rng.Range(0, _endSpots.Length)];

    /// <summary>Whoever stands at this place of the queue, or is on his way to it.</summary>
    public DeduvuzeCarCustomer? CheckWaitPointCustomer(int place)
    {
        foreach (var customer in _waitCustomers)
            if (customer.WaitPoint == place) return customer;
        return null;
    }

    protected override void OnUpdate()
    {
        if (_waitCustomers.Count == 0) return;
        spine.Frozen = !IsMapAwake;
        if (!IsMapAwake) return;
        foreach (var customer in _waitCustomers) customer.Step();
        _waitCustomers.RemoveAll(static customer => customer.State == DeduvuzeCarCustomer.ECustomerState.Freeze);
        if (IsResting && CheckWaitPointCustomer(0) is { IsWaitingForCone: true }) Act(SpineName_MakeDedUvuze, 0);
    }
}
