using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>Begins a chapter of the story when its last task is finished, after the scene of that task.</summary>
public sealed class EventCutsceneTrigger : Component
{
    /// <summary>Seconds of an idle map after which the task's scene is not coming any more.</summary>
    const float Patience = 2;

    /// <summary>What comes next, and the scene that comes before it.</summary>
    string _chapter = "", _taskScene = "";
    Routine? _waiting;

    public static EventCutsceneTrigger? Current => SingleObject.Get<EventCutsceneTrigger>();

    /// <summary>A chapter that was cut off when the game was closed comes now.</summary>
    public void OnMapEntered()
    {
        if (GameManager.Instance!.User!.DueEvents.FirstOrDefault(IsHere) is { } chapter) Play("", chapter);
    }

    static bool IsHere(string chapter) => EventConfig.Current.GetConfigItem(chapter) is { conditions: [var task, ..] } &&
                                          TaskConfig.Current.GetItem(task) is { } item && MapManager.Current.Alive()?.mapArea.ContainsKey(item.areaId) == true;

    void Play(string taskScene, string chapter)
    {
        (_chapter, _taskScene) = (chapter, taskScene);
        _waiting?.Stop();
        _waiting = StartRoutine(PlayAfterTaskCutscene());
    }

    public bool IsWaiting => _chapter != "";

    public bool IsNextAfter(string scene) => IsWaiting && scene.Equals(_taskScene, StringComparison.OrdinalIgnoreCase);

    public bool Begin()
    {
        var chapter = _chapter;
        _chapter = "";
        _waiting?.Stop();
        if (CutsceneManager.Current?.Play(chapter, CutsceneStartType.Event) is not { } scene) return false;
        scene.Finished += _ => GameManager.Instance!.User!.SetEventIsPlayed(chapter);
        return true;
    }

    public void OnComplete(string task)
    {
        var user = GameManager.Instance!.User!;
        var complete = EventConfig.Current.GetAllEventsMayTriggerdBy(task)
            .Where(item => !user.IsEventPlayed(item.id) && item.conditions.All(condition => user.GetTaskInfo(condition).Status == TaskStatus.Finish)).ToList();
        if (complete is not [var chapter]) return;
        user.SetEventIsDue(chapter.id);
        EventManager.ExecuteEvent(CutsceneManager.EventCutsceneTrigger, chapter.id);
        if (TaskConfig.Current.GetItem(task) is { } item)
            Play(item.eBuildCutsceneId != "" ? item.eBuildCutsceneId : item.sBuildCutsceneId, chapter.id);
    }

    /// <summary>The scene may not come, or make room for something else.</summary>
    IEnumerator PlayAfterTaskCutscene()
    {
        for (var idle = 0f; idle < Patience && CutsceneManager.Current?.Has(_taskScene) != true; idle += VuzEnvController.IsIdle ? Clock.Delta : 0) yield return null;
        yield return Wait.Until(() => CutsceneManager.Current?.Has(_taskScene) != true);
        yield return null;
        Begin();
    }
}
