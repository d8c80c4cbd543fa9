using WqKit;

namespace Brisklume;

/// <summary>Why a cutscene starts. Those that lie within <see cref="Block"/> take over the map.</summary>
[Flags]
public enum CutsceneStartType { None = 0, Task = 1, Event = 2, Tutor = 4, Block = 7, Point = 8, Feedback = 16, MapNext = 256, OtherNoBlock = 65536 }

/// <summary>Starts and ends the scenes of the map. One at a time may take it over; then the player watches, and may skip.</summary>
public sealed class CutsceneManager : Component
{
    /// <summary>Raised with the scene and why it was started.</summary>
    public const string CutsceneStartEvent = "CutsceneManagerCutsceneStart", CutsceneFinishEvent = "CutsceneManagerCutsceneFinish";

    /// <summary>Raised with the id of a story event whose last task was finished.</summary>
    public const string EventCutsceneTrigger = "Event_Cutscene_trigger";

    readonly OrderedDictionary<Cutscene, CutsceneStartType> _cutscenes = [];
    Cutscene? _currBlockCutscene, _currFeedbackCutscene;

    public static CutsceneManager? Current => SingleObject.Get<CutsceneManager>();

    static MapCamera? Eye => VuzEnvController.current.Alive()?.mapCamera;

    static bool IsWithin(CutsceneStartType type, CutsceneStartType all) => (type & all) == type;

    public Cutscene? Get(string name) => _cutscenes.Keys.FirstOrDefault(scene => scene.Alive() != null && scene.Object.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
    public bool Has(string name) => Get(name) != null;

    public Cutscene? Get(CutsceneStartType type) => type switch
    {
        CutsceneStartType.Feedback => _currFeedbackCutscene.Alive(),
        CutsceneStartType.Block => _currBlockCutscene.Alive(),
        _ => FindWithin(type),
    };

    // Apart, since what it remembers would be made whenever anybody asks for the others.
    Cutscene? FindWithin(CutsceneStartType all) => _cutscenes.FirstOrDefault(scene => scene.Key.Alive() != null && IsWithin(scene.Value, all)).Key;

    /// <summary>Whether such a scene is playing. Asked with <see cref="CutsceneStartType.Block"/>: whether the player only watches.</summary>
    public bool Has(CutsceneStartType type) => Get(type) != null;

    /// <summary>Plays one by its name or path; an empty name plays nothing.</summary>
    public Cutscene? Play(string name, CutsceneStartType type, bool trackable = true)
    {
        if (name == "") return null;
        var blocks = IsWithin(type, CutsceneStartType.Block);
        if (blocks) _currBlockCutscene.Alive()?.Stop();
        // What a thing has just answered would lie over the scene.
        if (blocks || type == CutsceneStartType.Feedback) _currFeedbackCutscene.Alive()?.Skip();
        if (AssetUtility.GetCutscene(name) is not { } scene) return null;
        scene.Object.Name = name[(name.LastIndexOf('/') + 1)..].Replace(".prefab", "");
        (scene.trackable, scene.isPrivate) = (trackable, type == CutsceneStartType.Point);
        scene.Finished += OnCutsceneFinished;
        foreach (var gone in _cutscenes.Keys.Where(static known => known.Alive() == null).ToArray()) _cutscenes.Remove(gone);
        _cutscenes[scene] = type;
        if (blocks) TakeOver(scene);
        if (type == CutsceneStartType.Feedback) _currFeedbackCutscene = scene;
        if (trackable) Tracker.Track("startCutscene", scene.Object.Name);
        EventManager.ExecuteEvent(CutsceneStartEvent, scene, type);
        scene.Play();
        return scene;
    }

    void TakeOver(Cutscene scene)
    {
        _currBlockCutscene = scene;
        VuzEnvController.current.Alive()?.Status = VuzEnvStatus.Cutscene;
        BlackBar.Current.Alive()?.Show();
        Eye?.SetOrthographicSizeToDefaultByMoveToAction();
    }

    void OnCutsceneFinished(Cutscene scene)
    {
        scene.Finished -= OnCutsceneFinished;
        _cutscenes.Remove(scene, out var type);
        float? skippedAt = scene is { IsSkipped: true, IsStopped: false } ? scene.PlayedTime : null;
        if (scene.trackable) Tracker.Track("endCutscene", scene.Object.Name, skippedAt != null, scene.PlayedTime, skippedAt);
        if (ReferenceEquals(_currFeedbackCutscene, scene)) _currFeedbackCutscene = null;
        var blocks = ReferenceEquals(_currBlockCutscene, scene);
        // Before the next chapter the map isn't the player's.
        var next = blocks && !scene.IsStopped && Brisklume.EventCutsceneTrigger.Current is { } story && story.IsNextAfter(scene.Object.Name) ? story : null;
        if (next != null)
        {
            _currBlockCutscene = null;
            MapManager.Current.Alive()?.UpdateViews();
        }
        else if (blocks) GiveBack();
        if (scene.clearCloseupCacheCharactorID) Closeup.Current.Alive()?.ClearCacheCharactorIds();
        EventManager.ExecuteEvent(CutsceneFinishEvent, scene, type);
        scene.Object.Destroy();
        if (next?.Begin() == false) GiveBack();
    }

    /// <summary>The map is the player's again, with all that the scene was about.</summary>
    void GiveBack()
    {
        _currBlockCutscene = null;
        MapManager.Current.Alive()?.UpdateViews();
        Eye?.SetOrthographicSizeToDefaultByMoveToAction(0.5f);
        if (VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Cutscene } env)
            env.Status = env.LastStatus == VuzEnvStatus.BeachPartyMap ? VuzEnvStatus.BeachPartyMap : VuzEnvStatus.Normal;
        BlackBar.Current.Alive()?.Hide();
    }

    public void StopAllCutScene()
    {
        foreach (var scene in _cutscenes.Keys.ToArray()) scene.Alive()?.Stop();
    }
}
