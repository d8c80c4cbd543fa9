/*
 * Runs the lessons of the map one at a time. Events from the map, boxes, cutscenes and skins are
 * turned into a type and a text, and UpdateTutorialIds holds these against the triggers found
 * below this object: it first marks lessons as had, then begins one if none is running. Play makes
 * the lesson from its prefab, and the Tutorial reports its end through FinishATutorial, which
 * stores the id and destroys it. Start and finish are fed back as triggers, so one lesson can lead
 * to another.
 */
using WqKit;

namespace Brisklume;

/// <summary>The lessons of the map. Each begins when something happens for the first time, and is had once.</summary>
public sealed class TutorialManager : Component
{
    /// <summary>Raised with the lesson's name.</summary>
    public const string TutorialStartEvent = "TutorialManagerTutorialStartEvent", TutorialFinishEvent = "TutorialManagerTutorialFinishEvent";

    /// <summary>
    /// Collected once in OnCreate. Their order matters: of several that are due for the same event,
    /// the first begins.
    /// </summary>
    TutorialTrigger[] _triggers = [];
    /// <summary>
    /// The trigger that made _tutorial. Both are set and cleared together, since the id to store
    /// and to track is read from here.
    /// </summary>
    TutorialTrigger? _running;

    public static TutorialManager? Current => SingleObject.Get<TutorialManager>();

    /// <summary>The lesson that is running, or none.</summary>
    public SceneObject? CurrTutorial => _tutorial.Alive()?.Object;
    Tutorial? _tutorial;

    /// <summary>The player sees it. Until then he may look around.</summary>
    public bool IsShown => _tutorial.Alive() is { IsShown: true };

    /// <summary>People aren't seen meanwhile.</summary>
    public bool ShowsThing => _tutorial.Alive() is { ShowsThing: true };

    static UserModel? User => GameManager.Instance?.User;

    protected override void OnCreate()
    {
        _triggers = [.. Object.GetAllInChildren<TutorialTrigger>()];
        EventManager.RegisterEvent(VuzEnvController.InitFinishedEvent, OnVuzEnvControllerInitFinished);
        EventManager.RegisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);
        EventManager.RegisterEvent<string>(GameConfig.UI_VIEW_SHOW_FINISHED, OnUIShowFinished);
        EventManager.RegisterEvent<string>(GameConfig.UI_VIEW_SHOW_START, OnUIShowStart);
        EventManager.RegisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneFinishEvent, OnCutsceneFinished);
        EventManager.RegisterEvent(VuzEnvController.MapChangeFinishedEvent, OnMapChangeFinished);
        EventManager.RegisterEvent<string, SkinCustomizePanelEntry>(SkinCustomizePanel.UpdateEditerSkinEvent, OnSkinChoice);
        EventManager.RegisterEvent<string>(MapUIVisit.FoundUnlockSkinEvent, OnSkinFound);
    }

    protected override void OnDestroy()
    {
        // Mirrors OnCreate: an event registered there needs its line here, or its handler would
        // still be called after this component is gone.
        EventManager.UnregisterEvent(VuzEnvController.InitFinishedEvent, OnVuzEnvControllerInitFinished);
        EventManager.UnregisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);
        EventManager.UnregisterEvent<string>(GameConfig.UI_VIEW_SHOW_FINISHED, OnUIShowFinished);
        EventManager.UnregisterEvent<string>(GameConfig.UI_VIEW_SHOW_START, OnUIShowStart);
        EventManager.UnregisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneFinishEvent, OnCutsceneFinished);
        EventManager.UnregisterEvent(VuzEnvController.MapChangeFinishedEvent, OnMapChangeFinished);
        EventManager.UnregisterEvent<string, SkinCustomizePanelEntry>(SkinCustomizePanel.UpdateEditerSkinEvent, OnSkinChoice);
        EventManager.UnregisterEvent<string>(MapUIVisit.FoundUnlockSkinEvent, OnSkinFound);
    }

    void OnVuzEnvControllerInitFinished() => UpdateTutorialIds(TutorialManagerTiggerEventType.VuzEnvControllerInitFinish, "");

    /// <summary>Whoever is quicker than a lesson gets the one for where he is now.</summary>
    void OnVuzEnvStatusChanged(VuzEnvStatus status)
    {
        // Must come first, since nothing begins while a lesson runs. Stop also raises the finish
        // trigger, so a lesson that follows the stopped one can begin here, and then none begins
        // for the new status.
        _tutorial.Alive()?.Stop();
        UpdateTutorialIds(TutorialManagerTiggerEventType.VuzEvnControllerUpdated, $"{status}");
    }

    void OnUIShowFinished(string box) => UpdateTutorialIds(TutorialManagerTiggerEventType.UIViewShowDone, box);
    void OnUIShowStart(string box) => UpdateTutorialIds(TutorialManagerTiggerEventType.UIViewShowStart, box);
    void OnCutsceneFinished(Cutscene scene, CutsceneStartType type) => UpdateTutorialIds(TutorialManagerTiggerEventType.CutsceneFinished, scene.Object.Name);
    void OnSkinChoice(string slot, SkinCustomizePanelEntry entry) => UpdateTutorialIds(TutorialManagerTiggerEventType.SkinChoice, $"{entry}");
    void OnSkinFound(string slot) => UpdateTutorialIds(TutorialManagerTiggerEventType.SkinFound, "");
    void OnMapChangeFinished() => UpdateTutorialIds(TutorialManagerTiggerEventType.MapChangeFinished, $"{User?.CurrentMap}");

    /// <summary>What the player has just done he needn't be taught. Then the first lesson that is due begins; one that was never read comes again.</summary>
    void UpdateTutorialIds(TutorialManagerTiggerEventType type, string param)
    {
        if (User is not { } user || GameConfig.Instance is not { enableTutor: true } || !TutorManager.active) return;
        foreach (var known in _triggers)
            if (known.IsCompletedBy(type, param)) Complete(known, user);
        // Looked up after the loop, because Complete can end the running lesson and even begin
        // another. Type and text must both match exactly. An event that arrives while a lesson
        // runs isn't kept: its lesson waits until the event comes again.
        if (_tutorial.Alive() == null && Array.Find(_triggers, trigger => trigger.eventType == type && trigger.stringParam == param && trigger.CanTrigger(user)) is { } due) Play(due);
    }

    void Complete(TutorialTrigger known, UserModel user)
    {
        // The running lesson must also leave the screen and announce its end; for others storing
        // the id is enough.
        if (known == _running && _tutorial.Alive() is { } shown) FinishATutorial(shown, seen: true);
        else user.AddCompletedTutorialId(known.id);
    }

    void Play(TutorialTrigger due)
    {
        // Without a prefab nothing has changed yet, so the trigger stays due.
        if (AssetUtility.InstantiatePrefab("Tutorials/" + due.triggerTutorialName) is not { } made) return;
        made.Name = due.triggerTutorialName;
        made.SetParent(Object, keepWorld: false);
        (_running, _tutorial) = (due, made.Get<Tutorial>());
        Tracker.Track("newguide", due.id, 1, TutorManager.MAP_SCENE);
        EventManager.ExecuteEvent(TutorialStartEvent, made.Name);
        // _tutorial is set by now, which keeps this call from beginning a second lesson beside it.
        UpdateTutorialIds(TutorialManagerTiggerEventType.TutorialStart, made.Name);
        _tutorial!.Play();
    }

    /// <summary>Ends the lesson that is shown, if one is.</summary>
    public bool Skip()
    {
        // A lesson that still waits to appear isn't skipped, and goes on waiting.
        if (!IsShown) return false;
        _tutorial!.Stop();
        return true;
    }

    /// <param name="seen">The player has had it; otherwise it comes another time.</param>
    internal void FinishATutorial(Tutorial tutorial, bool seen)
    {
        // A click and a box may both end it in one step.
        if (_tutorial != tutorial) return;
        // Kept because the finish event needs it after the object is destroyed.
        var name = tutorial.Object.Name;
        Tracker.Track("newguide", _running!.id, 0, TutorManager.MAP_SCENE);
        if (seen) User?.AddCompletedTutorialId(_running.id);
        (_running, _tutorial) = (null, null);
        // These steps lie below the lesson, so they run before it is destroyed. The fields are
        // already empty, so a call that comes back here can't end it twice.
        if (seen) tutorial.Execute("FinishProjectEvents");
        tutorial.Object.Destroy();
        VuzEnvController.current.Alive()?.UpdateOperable();
        EventManager.ExecuteEvent(TutorialFinishEvent, name);
        // Comes last, when the id is stored and the fields are empty, so the next lesson can begin
        // inside this call. It is raised for an unseen ending too.
        UpdateTutorialIds(TutorialManagerTiggerEventType.TutorialFinishd, name);
    }
}
