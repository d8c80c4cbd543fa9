namespace Brisklume;

/// <summary>The painted eggs that the dog has hidden on the map.</summary>
public sealed class MapEggManager : MapHideManager
{
    public const string FoundAnEggInMapEvent = "MapEggManager.FoundAnEggInMapEvent";

    const string prefsKey = "MapEggManager_map_egg_current_points";

    protected override string Key => prefsKey;
    protected override string Template => "Activity/EasterDay/Mapegg";
    protected override string FoundEvent => FoundAnEggInMapEvent;

    protected override void OnFound() => SoundManager.EventThing("egg");

    /// <summary>None is hidden any more.</summary>
    public static void Reset() => Forget(prefsKey);
}
