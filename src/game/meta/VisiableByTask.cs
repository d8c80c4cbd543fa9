/*
 * Shows or hides its object by whether the current user counts activeTask as active, checked at
 * creation and after any finished task; without a user it stays hidden.
 */
using WqKit;

namespace Brisklume;

/// <summary>Shows its object once a task is finished.</summary>
public sealed class VisiableByTask : Component
{
    public string activeTask = "";

    protected override void OnCreate()
    {
        EventManager.RegisterEvent<string>(TaskInfo.FinishTaskEvent, Refresh);
        Refresh(activeTask);
    }

    void Refresh(string task) => Object.SetActive(GameManager.Instance?.User?.IsActive(activeTask) == true);

    protected override void OnDestroy() => EventManager.UnregisterEvent<string>(TaskInfo.FinishTaskEvent, Refresh);
}
