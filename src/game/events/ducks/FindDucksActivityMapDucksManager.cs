/*
 * Gives the shared hiding logic its save key, template, sound and event name for ducklings;
 * FindDucksActivityController listens for that event and calls Reset once the event is closed.
 */
namespace Brisklume;

/// <summary>The ducklings that hide on the map.</summary>
public sealed class FindDucksActivityMapDucksManager : MapHideManager
{
    public const string FoundADuckInMapEvent = "FindDucksActivityMapDucksManager.FoundADuckInMapEvent";

    public const string BABY_DUCK_SOUND = "Assets/Art/AbResources/Activity/DailyEventFindingDucks/Baby_Duck_3_Calls_Ver_1.wav";

    /// <summary>
    /// Shared by Key and the static Reset, so both mean the same saved entry.
    /// </summary>
    const string prefsKey = "MapDucksManager_map_duck_current_points";

    protected override string Key => prefsKey;
    protected override string Template => "Events/HiddenDuckling";
    protected override string FoundEvent => FoundADuckInMapEvent;

    protected override void OnFound() => SoundManager.PlaySoundBundle(BABY_DUCK_SOUND, 0, 1);

    /// <summary>Nobody hides any more.</summary>
    public static void Reset() => Forget(prefsKey);
}
