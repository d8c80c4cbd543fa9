/*
 * Plays the cutscenes of events that come back, in their variants for the second and third time.
 * Show enters one event to get a map, clears away what has opened, and then goes through Kinds,
 * putting the event's thing on the map for each scene and removing it afterwards. One page does
 * this in the house and one on the island.
 */
using Brisklume;

/// <summary>The words that people find for an event that comes again.</summary>
static class Again
{
    /// <summary>
    /// The first scene of each entry must be the one in which the thing arrives, since Show treats
    /// only that one as not yet arrived. Names need a prefix of two characters, which is cut off
    /// for the film.
    /// </summary>
    static readonly (string Thing, string File, string[] Scenes)[] Kinds =
    [
        ("Balloon", "DailyEventBalloon", ["E_HotAirBalloon_Intro", "E_HotAirBalloon_End", "E_HotAirBalloon_Disappear"]),
        ("DuckMother", "DailyEventFindingDucks", ["E_DailyEvent_FoundDucks_Start", "E_DailyEvent_FoundDucks_End"]),
        ("Truck", "DailyEventFoodTruck", ["E_DedUvuzeTruck_Start", "E_DedUvuzeTruck_End", "E_DedUvuzeTruck_Complete"]),
        ("Carriage", "DailyEventLuckyStreak", ["E_LuckyStreak_Intro", "E_LuckyStreak_End"]),
        ("ToyCars", "DailyEventToyCar", ["E_DailyEvent_RaceTrack_Start", "E_DailyEvent_RaceTrack_Winner", "E_DailyEvent_RaceTrack_NonWinner", "E_DailyEvent_RaceTrack_NotJoined"]),
        ("Hare", "EasterDay", ["E_EasterStart", "E_EasterEnd"]),
    ];

    static void Show(Page page, MapType map)
    {
        Events.Enter(page, ActivityType.DailyEvent_SaveMoney, map);
        page.Pass(2);
        for (var i = 0; i < 5; i++)
        {
            EscapeTraverse.CanEscape();
            page.Pass(1);
        }
        foreach (var (thing, file, scenes) in Kinds)
            foreach (var scene in scenes)
                foreach (var turn in new[] { "2", "3" })
                {
                    var put = ActivityMapThing.Put(thing, hasArrived: scene != scenes[0], static () => { });
                    // For the Hare's first scene and turn 2 the path ends in
                    // EasterDay/E_EasterStart2, and the film is called EasterStart2.
                    CutsceneManager.Current!.Play($"Assets/Art/AbResources/Cutscence/{file}/{scene}{turn}", CutsceneStartType.Event);
                    page.Film(scene[2..] + turn, 8, 6);
                    // Clicks through the talk until nothing blocks any more, but gives up after 40
                    // rounds of 0.4, so a scene that hangs can't stop the rest.
                    for (var i = 0; i < 40 && CutsceneManager.Current.Has(CutsceneStartType.Block); i++)
                    {
                        Closeup.Current.Alive()?.OnClick();
                        page.Pass(0.4);
                    }
                    put!.Object.DestroyNow();
                }
    }

    [Page(Width = 1280, Height = 720)] static void EventsAgainWide(Page page) => Show(page, MapType.House);
    [Page(Width = 720, Height = 1280)] static void EventsAgainUpright(Page page) => Show(page, MapType.Island);
}
