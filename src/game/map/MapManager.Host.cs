using System.Collections;

namespace Brisklume;

// In a neighbour's house its host is at home, and the player's own people aren't there.
public sealed partial class MapManager
{
    /// <summary>How a neighbour looks, by his portrait: those with the face of an animal are people, too.</summary>
    [RowOf("CharactorConfig")]
    static readonly string[] Hosts =
    [
        "Guest_1", "Guest_1", "Guest_5", "Guest_4", "Guest_1", "Guest_3", "Guest_2", "Guest_4",
        "Guest_5", "Guest_4", "Guest_5", "Guest_3", "Guest_4", "Guest_3", "Guest_5", "Guest_1",
    ];

    static readonly string[] HostActions = ["Look", "Think", "Stretch", "Wipe", "Wave"], HostSeatActions = ["Drink", "Read"];

    /// <summary>There he is seen beside all that is to be found.</summary>
    [RowOf("ObjectConfig")] const string HostPlace = "YardBench";

    Routine? _hosting;

    public MapCharactorObject? Host { get; private set; }

    bool IsAway(MapCharactorObject who) => !IsSelfMap && who != Host || TutorialManager.Current.Alive() is { ShowsThing: true };

    /// <summary>Somebody else's house is shown, or again the player's own.</summary>
    void ChangeHost()
    {
        _hosting?.Stop();
        Host.Alive()?.Leave();
        Host = IsSelfMap ? null : LoadCharactorModel(Hosts[Math.Clamp(User!.avataId, 0, Hosts.Length - 1)]);
        if (Host == null) return;
        if (_objects.GetValueOrDefault(HostPlace)?.Get<MapSpot>() is { } bench) Host.PutAt(bench);
        _hosting = StartRoutine(Receive(Host));
    }

    /// <summary>Greets the visitor, and then goes about the house.</summary>
    IEnumerator Receive(MapCharactorObject host)
    {
        yield return Wait.Until(static () => !UIManager.IsCovered);
        host.PlayAnim("Wave", 2);
        host.Say(MapCharactorObject.WelcomeOccasion);
        while (true)
        {
            yield return Wait.Until(() => host.IsFreeAnim(checkWalk: false));
            if (AnySpot(host) is not { } spot) yield break;
            host.MoveTo(spot, null);
            yield return Wait.Until(() => !host.IsMovingStatus);
            if (spot.isSeat) host.PlayAnim(MapCharactorObject.SitAction, 0);
            host.PlayAnim(MapPointItem.Any(spot.isSeat ? HostSeatActions : HostActions), 5);
        }
    }

    /// <summary>He shows what is done, and stays in sight of the visitor if he can.</summary>
    MapSpot? AnySpot(MapCharactorObject host)
    {
        const float near = 9;
        var spots = _objects.Values.Where(static thing => thing is MapEnviromentObject { IsActive: true, Object.Active: true }).Select(static thing => thing.Get<MapSpot>()!)
            .Where(spot => spot.Alive() is { IsReached: true } && spot != host.Spot).ToList();
        var seen = spots.FindAll(spot => Vector3.Distance(spot.Place, Doorstep) < near);
        return (seen.Count > 0 ? seen : spots) is { Count: > 0 } choice ? choice[Rng.Range(0, choice.Count)] : null;
    }
}
