using WqKit;

namespace Brisklume;

/// <summary>Gives back stars that were paid for tasks which have since become cheaper, or are gone.</summary>
public sealed class TaskUpdateShow : PopupPanel
{
    /// <summary>The star that flies away, and how many there are of it.</summary>
    public FlyProp go_star;
    public Text text_starNum;

    bool _confirmed;

    static TaskUpdateShow() => Runner.Resetting += ClearData;

    /// <summary>Stars that are still to be given back.</summary>
    public static int starNum { get; private set; }

    /// <summary>False when there are none.</summary>
    public static bool Show()
    {
        if (starNum <= 0) return false;
        PopupPanelManager.Current!.ShowTaskUpdateUI();
        return true;
    }

    public override bool CanEscape() => EscapeBy(ConfirmUpdate);

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        text_starNum.Content = $"X{starNum}";
    }

    public void ConfirmUpdate()
    {
        if (_confirmed || IsShowingOrHiding) return;
        _confirmed = true;
        var award = new SystemAwardItem(SysteItemType.Star, null, starNum);
        ClearData();
        GameManager.Instance!.User!.GetAward(award, TrackGotSource.TaskUpdate);
        GameManager.Instance.MarkUserDataSyncIsDirty();
        go_star.item = award;
        go_star.Fly();
        PopupPanelManager.Current!.HideTaskUpdateUI(this, PopupPanelCloseType.Close);
    }

    // ---- what is to be given back

    public static void ClearData() => starNum = 0;

    /// <summary>Brings a save in line with the tasks that there are now. <paramref name="removed"/> are those of the save that no longer exist.</summary>
    public static void MergeData(UserModel user, IReadOnlyList<TaskInfo> removed)
    {
        foreach (var item in TaskConfig.Current.items.Values)
        {
            var task = user.GetTaskInfo(item.id);
            if (IsPaid(task) && task.starNum != item.starCost)
            {
                starNum += task.starNum - item.starCost;
                task.starNum = item.starCost;
            }
            if (task.Status == TaskStatus.Build && item.buildTime <= 0)
            {
                task.SetStatus(TaskStatus.Finish, true);
                var state = user.taskLastAndNewState;
                (state.LastCompleteTaskUiIndex, state.LastCompleteTask, state.lastCompleteTaskNotNull) = (0, item.id, item.id);
            }
            if (task.Status == TaskStatus.Finish && item.groupIndex == 0) CompleteChain(user, item.id);
        }
        // A step that was done so tells nothing, but whoever came with it is known.
        user.GetDataModel<CharacterInfoUserModel>()?.UnlockFromTasks();
        starNum = Math.Max(starNum + removed.Where(IsPaid).Sum(static task => task.starNum), 0);
    }

    static bool IsPaid(TaskInfo task) => task.Status is TaskStatus.Build or TaskStatus.Finish;

    /// <summary>Whoever has finished a later step has finished those before it.</summary>
    static void CompleteChain(UserModel user, string head)
    {
        var steps = TaskConfig.Current.GetGroups(head)!.Select(user.GetTaskInfo).ToList();
        foreach (var earlier in steps.Take(steps.FindLastIndex(static step => step.Status == TaskStatus.Finish)))
            if (earlier.Status != TaskStatus.Finish) earlier.SetStatus(TaskStatus.Finish, false);
    }

    /// <summary>Before version 4 this part of the save had another form.</summary>
    public static void UpdateJson(WqJSONObject json, int version)
    {
        if (version == 3) json.Remove("tasksUpdate");
    }

    public static WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("taskStarNum", starNum);
        return json;
    }

    public static void DeserializeFromJson(UserModel user, WqJSONObject json) => starNum = json.GetInt("taskStarNum", starNum);
}
