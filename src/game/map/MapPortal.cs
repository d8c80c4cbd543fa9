namespace Brisklume;

/// <summary>Takes the player to another map.</summary>
public sealed class MapPortal : Component
{
    public string targetMapName = "";

    /// <summary>A task that must be finished first; empty for none.</summary>
    public string TaskId = "";

    bool _enable = true;

    /// <summary>Clicks on the way to where the player is, and on a way that is closed.</summary>
    [Runtime] public Action? OnClickCurrentMapCB, OnClickLockAreaTip;

    protected override void OnStart() => PointerListener.Of(Object).Clicked += _ => OnClick();

    public void SetEnable(bool enable) => _enable = enable;

    void OnClick()
    {
        if (!_enable || GameManager.Instance?.User is not { } user) return;
        if ($"{user.CurrentMap}" == targetMapName) OnClickCurrentMapCB?.Invoke();
        else if (VuzEnvController.CanEnterMap(targetMapName, OnClickLockAreaTip) && (TaskId == "" || user.GetTaskInfo(TaskId).Status == TaskStatus.Finish))
            LoadingTips.Instance!.Show(true, ChangeMap, LoadingAnimType.MapSwitchAnim);
    }

    void ChangeMap() => VuzEnvController.current!.ChangeMap(targetMapName);
}
