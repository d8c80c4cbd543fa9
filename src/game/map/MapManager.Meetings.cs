namespace Brisklume;

// Now and then two who live here meet at a thing, where a little scene plays.
public sealed partial class MapManager
{
    /// <summary>Seconds between two meetings, and until there is the same one again.</summary>
    const float FirstTimeAlone = 60, ShortestTimeAlone = 150, LongestTimeAlone = 270, MeetAgain = 1200;

    /// <summary>When the places last had their meetings. Whoever plays a level meanwhile isn't told the same again.</summary>
    static readonly Dictionary<string, double> Met = [];
    static double _nextMeeting = FirstTimeAlone;

    /// <summary>Where people met last. The next time, also on another evening, they meet elsewhere.</summary>
    const string LastMeeting = "LastMeeting";

    static MapManager() => Runner.Resetting += static () =>
    {
        Met.Clear();
        _nextMeeting = FirstTimeAlone;
    };

    void SendForMeeting()
    {
        const float noted = 5;
        if (Clock.Time < _nextMeeting || UIBoxOverlay.HasBox || MapCharactorObject.HasNoListener || mapCamera is not { } eye) return;
        _nextMeeting = Clock.Time + noted;
        if (FindMeeting(eye, Prefs.Get(LastMeeting, "")) is not { } next) return;
        Met[next.id] = Clock.Time;
        Prefs.Set(LastMeeting, next.id);
        _nextMeeting = Clock.Time + Rng.Range(ShortestTimeAlone, LongestTimeAlone);
        NextPoints = next;
    }

    /// <summary>If possible where the player looks. Apart, since what it remembers for this would be made in each frame.</summary>
    MapPoint? FindMeeting(MapCamera eye, string last) => _mapPoints.Values
        .Where(point => point.MapPointItem.type != 0 && point.id != last && !(Met.TryGetValue(point.id, out var time) && Clock.Time - time < MeetAgain) && point.CanAction(false) && !point.DisturbsWork)
        .MinBy(point => eye.camera.Object.ToLocal(point.Position).AsVector2().Length());
}
