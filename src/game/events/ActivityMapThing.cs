using System.Collections;

namespace Brisklume;

/// <summary>
/// What stands on the map for a live event, such as a balloon. It plays its part in the scenes of the event, answers a click, and now and then says
/// something. Where it stands is listed under "events" of the map.
/// </summary>
public class ActivityMapThing : Component
{
    const string Rest = "Still", ClickAction = "Click", LeaveAction = "Leave";

    /// <summary>Seconds between two of its sayings.</summary>
    const float ShortestSilence = 25, LongestSilence = 60;

    static readonly Dictionary<string, ActivityMapThing> Known = [];

    /// <summary>How many of its sayings have been said since the start.</summary>
    static readonly Dictionary<string, int> Told = [];

    static ActivityMapThing() => Runner.Resetting += static () =>
    {
        Known.Clear();
        Told.Clear();
    };

    public Skeleton spine;

    /// <summary>How the keys of its sayings begin, which are numbered from 1; and where it says them.</summary>
    public string says = "";
    public SceneObject? mouth;

    Action? _clicked;

    /// <summary>All that can be seen.</summary>
    public static void FindSeen(List<SceneObject> things)
    {
        foreach (var thing in Known.Values)
            if (thing.Alive() is { Object.Active: true, spine.Object.ActiveSelf: true }) things.Add(thing.Object);
    }

    /// <summary>The one with this name, if it is there.</summary>
    public static ActivityMapThing? Find(string name) => Known.GetValueOrDefault(name).Alive();

    /// <summary>Makes it at its place; none on a map that has none.</summary>
    /// <param name="hasArrived">Otherwise it can't be seen before it arrives.</param>
    public static ActivityMapThing? Put(string name, bool hasArrived, Action clicked)
    {
        if (MapManager.Current.Alive()?.Object.Find($"Events/{name}") is not { } place || AssetUtility.InstantiatePrefab($"Events/{name}") is not { } made) return null;
        made.SetParent(place, keepWorld: false);
        var thing = made.Get<ActivityMapThing>()!;
        thing._clicked = clicked;
        thing.SetOrder(place.Get<MapEventPlace>()!.order);
        thing.spine.Object.SetActive(hasArrived);
        return Known[name] = thing;
    }

    protected virtual void SetOrder(int order) => spine.Order = order;

    protected override void OnCreate()
    {
        PointerListener.Of(Object).Clicked += _ =>
        {
            if (IsMapAwake) OnClick();
        };
        // Its motions name the sounds that go with them.
        spine.Signalled += static (_, cue) => SoundManager.EventThing(cue);
        spine.Play(Rest, true);
    }

    /// <summary>Things live as people do: not while the player looks at something else.</summary>
    public static bool IsMapAwake => MapManager.Current.Alive() is { IsPause: false } && CutsceneManager.Current?.Has(CutsceneStartType.Block) != true;

    protected bool IsResting => spine.Object.ActiveSelf && spine.Current()?.Animation == Rest;

    protected override void OnEnable()
    {
        if (says != "") StartRoutine(Talk());
    }

    protected virtual void OnClick()
    {
        Act(ClickAction, 0);
        _clicked?.Invoke();
    }

    /// <summary>One saying after the other, whenever everybody else is silent. None is heard twice in an evening, and the next one goes on from there.</summary>
    IEnumerator Talk()
    {
        var count = 0;
        while (LangConfig.Current.HasLangByKey($"{says}{count + 1}")) count++;
        while (Told.GetValueOrDefault(says) < count)
        {
            yield return Wait.Seconds(Rng.Range(ShortestSilence, LongestSilence));
            if (!spine.Object.ActiveSelf || UIBoxOverlay.HasBox || MapCharactorObject.HasNoListener || !MapCharactorObject.IsSilent) continue;
            if (Voice is not { } bubble) continue;
            var said = Prefs.Get(says, 0) % count + 1;
            Prefs.Set(says, said);
            Told[says] = Told.GetValueOrDefault(says) + 1;
            bubble.Speak(0, $"{says}{said}", autoStop: true, usePadding: false);
            // A scene that begins meanwhile doesn't wait for it.
            do yield return null;
            while (bubble.IsActive && IsMapAwake);
            bubble.Stop();
        }
    }

    /// <summary>Where its sayings come from; none while it can't speak.</summary>
    protected virtual SpeechBubble? Voice => mouth!.Bubble<SpeechBubble>();

    /// <summary>It is there at once, whether its arrival was seen or not.</summary>
    public void Appear() => spine.Object.SetActive(true);

    /// <summary>Whether it can play that part in a scene.</summary>
    public virtual bool Does(string action) => spine.Data!.Animations.ContainsKey(action);

    /// <summary>Its part in a scene: it arrives, leaves, or does what only it can do.</summary>
    public virtual void Act(string action, float seconds)
    {
        Appear();
        spine.Play(action);
        if (action != LeaveAction) spine.Queue(Rest, true);
    }
}
