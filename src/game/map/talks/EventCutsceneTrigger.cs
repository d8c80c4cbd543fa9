using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>Begins a chapter of the story when its last task is finished, after the scene of that task.</summary>
public sealed class EventCutsceneTrigger : Component
{
    /// <summary>Seconds of an idle map after which the task's scene is not coming any more.</summary>
    const float Patience = 2;

    static bool IsMapIdle => VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Normal } && !UIBoxOverlay.HasBox;

    public static EventCutsceneTrigger? Current => SingleObject.Get<EventCutsceneTrigger>();

    public void OnComplete(string task)
    {
        var user = GameManager.Instance!.User!;
        var complete = EventConfig.Current.GetAllEventsMayTriggerdBy(task)
            .Where(item => !user.IsEventPlayed(item.id) && item.conditions.All(condition => user.GetTaskInfo(condition).Status == TaskStatus.Finish)).ToList();
        if (complete is not [var chapter]) return;
        EventManager.ExecuteEvent(CutsceneManager.EventCutsceneTrigger, chapter.id);
        if (TaskConfig.Current.GetItem(task) is { } item)
            StartRoutine(PlayAfterTaskCutscene(item.eBuildCutsceneId != "" ? item.eBuildCutsceneId : item.sBuildCutsceneId, chapter.id));
    }

    static IEnumerator PlayAfterTaskCutscene(string taskScene, string chapter)
    {
        for (var idle = 0f; idle < Patience && CutsceneManager.Current?.Has(taskScene) != true; idle += IsMapIdle ? Clock.Delta : 0) yield return null;
        yield return Wait.Until(() => CutsceneManager.Current?.Has(taskScene) != true);
        yield return null;
        CutsceneManager.Current?.Play(chapter, CutsceneStartType.Event);
    }
}
