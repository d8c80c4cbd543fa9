using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>
/// Hides something small on a map: some in the open and some behind things. A click finds it. Where something hides and what has been found is known
/// over a restart.
/// </summary>
public abstract class MapHideManager : Component
{
    public const int totalEasyEggCount = 4, totalHardEggCount = 3;

    readonly Dictionary<int, MapHiddenItem> _items = [];
    MapHideouts _places;

    /// <summary>By the numbers of their places: true for what hasn't been found yet.</summary>
    public OrderedDictionary<int, bool> CurrentEggPoints { get; } = [];

    /// <summary>Under which name it remembers them.</summary>
    protected abstract string Key { get; }

    /// <summary>What hides. It has a skin for each number from 1, so that no two look the same.</summary>
    protected abstract string Template { get; }

    /// <summary>Raised with the place on the screen and the skin of what was found.</summary>
    protected abstract string FoundEvent { get; }

    protected virtual void OnFound() { }

    /// <summary>That of the map that is shown; none where nothing can hide.</summary>
    public static T? Of<T>() where T : MapHideManager, new() =>
        MapManager.Current.Alive() is { } map && map.Object.Get<MapHideouts>() != null ? map.Object.GetOrAdd<T>() : null;

    protected override void OnCreate()
    {
        _places = Object.Get<MapHideouts>()!;
        Deserialize();
    }

    /// <summary>Written as "3|7_|12": that at the place 7 has been found. What can't be read is left out.</summary>
    void Deserialize()
    {
        CurrentEggPoints.Clear();
        foreach (var part in Prefs.Get(Key, "").Split('|'))
            if (int.TryParse(part.TrimEnd('_'), NumberStyles.None, CultureInfo.InvariantCulture, out var place) && place < _places.Count)
                CurrentEggPoints[place] = !part.EndsWith('_');
    }

    void Serialize()
    {
        Prefs.Set(Key, string.Join('|', CurrentEggPoints.Select(static point => point.Value ? $"{point.Key}" : $"{point.Key}_")));
        Prefs.Save();
    }

    /// <summary>Forgets where they are. Those that can be seen stay until they are hidden.</summary>
    protected static void Forget(string key)
    {
        if (!Prefs.Has(key)) return;
        Prefs.Delete(key);
        Prefs.Save();
    }

    /// <summary>All hide anew, and none where one hasn't been found or something else hides.</summary>
    public void Refresh()
    {
        Hide();
        Deserialize();
        MapHideManager[] all = [.. Object.Components.OfType<MapHideManager>()];
        var free = Enumerable.Range(0, _places.Count).Where(place => !Array.Exists(all, one => one.CurrentEggPoints.GetValueOrDefault(place)))
            .ToLookup(place => place < _places.easy.Length);
        CurrentEggPoints.Clear();
        if (free[true].Count() < totalEasyEggCount) WqDebug.LogError("map egg ESAY point 数量太少");
        else if (free[false].Count() < totalHardEggCount) WqDebug.LogError("map egg HARD point 数量太少");
        else
        {
            foreach (var place in Draw(free[true], totalEasyEggCount).Concat(Draw(free[false], totalHardEggCount))) CurrentEggPoints[place] = true;
            Serialize();
        }

        static IEnumerable<int> Draw(IEnumerable<int> places, int count)
        {
            var left = places.ToList();
            left.RandomShuffle();
            return left.Take(count);
        }
    }

    public void Show()
    {
        foreach (var (place, isHidden) in CurrentEggPoints)
            if (isHidden) ItemAt(place)?.Object.SetActive(true);
    }

    public void Hide()
    {
        foreach (var item in _items.Values) item.Object.SetActive(false);
    }

    MapHiddenItem? ItemAt(int place)
    {
        if (_items.TryGetValue(place, out var known) || AssetUtility.InstantiatePrefab(Template) is not { } made) return known;
        made.SetParent(Object, keepWorld: false);
        made.Position = _places.At(place);
        var item = _items[place] = made.Get<MapHiddenItem>()!;
        item.spine.Skin = $"{place % item.spine.Skins.Count + 1}";
        item.spine.FlipX = Rng.Range(0, 2) == 1;
        item.UpdateOrder();
        PointerListener.Of(made).Clicked += _ => Find(Nearest(Input.Pointer));
        return item;
    }

    /// <summary>They are easier to touch than to see, so two that hide close together cover each other: the one whose picture is nearest is meant.</summary>
    int Nearest(Vector2 pointer)
    {
        var eye = MapManager.Current!.mapCamera!.camera;
        return _items.Where(static item => item.Value.Object.Active).MinBy(item => Vector2.Distance(eye.ToScreen(item.Value.Middle), pointer)).Key;
    }

    void Find(int place)
    {
        if (!ActivityMapThing.IsMapAwake || !CurrentEggPoints.GetValueOrDefault(place) || MapManager.Current?.mapCamera is not { } eye) return;
        CurrentEggPoints[place] = false;
        Serialize();
        var item = _items[place];
        item.Object.SetActive(false);
        OnFound();
        EventManager.ExecuteEvent(FoundEvent, eye.camera.ToScreen(item.Object.Position), item.spine.Skin);
    }
}
