using WqKit;

namespace Brisklume;

public enum TaskStatus { Unactive, Active, Build, Finish }

/// <summary>How far a player is with one task.</summary>
[Unbuilt("story, characters and letters that a finished task brings")]
public sealed class TaskInfo(UserModel user, string id)
{
    public const string NewTaskEvent = "TaskInfoNewTask";
    public const string FinishTaskEvent = "TaskInfoFinishTask";

    TaskItem? Item => TaskConfig.Current.GetItem(Id);

    public string Id => id;
    public TaskStatus Status { get; private set; }

    /// <summary>When the build began, in UTC seconds; -1 without one.</summary>
    public long SBuildTime { get; set; } = -1;

    /// <summary>Stars that were paid.</summary>
    public int starNum { get; set; } = TaskConfig.Current.GetItem(id)?.starCost ?? 0;

    /// <summary>What takes no time to build is finished at once. Only the current player's tasks are told of.</summary>
    public void SetStatus(TaskStatus status, bool raiseEvents)
    {
        Status = status == TaskStatus.Build && Item is { buildTime: <= 0 } ? TaskStatus.Finish : status;
        if (Status == TaskStatus.Finish)
            foreach (var next in TaskConfig.Current.items.Values)
                if (next.activeTaskArr.Contains(Id)) user.GetTaskInfo(next.id).AmendmentActiveStatus(raiseEvents);
        if (!raiseEvents || !user.CurrUser) return;
        if (Status == TaskStatus.Finish)
        {
            AchievementConfig.Current.TryGotAchievementIds();
            EventManager.ExecuteEvent(FinishTaskEvent, Id);
        }
        if (Status == TaskStatus.Active) EventManager.ExecuteEvent(NewTaskEvent, Id);
        GameManager.Instance?.MarkUpdateMapResouceAssetsDownloaderByCurrUser();
        ModelBinder.OnPropChanged(nameof(ModelPropKey.UserTask), Id);
    }

    /// <summary>Opens the task once all that it needs is finished, and closes it when that is no longer so.</summary>
    public void AmendmentActiveStatus(bool raiseEvents)
    {
        if (Item is not { } item || Status is TaskStatus.Build or TaskStatus.Finish) return;
        var wanted = item.activeTaskArr.All(task => user.GetTaskInfo(task).Status == TaskStatus.Finish) ? TaskStatus.Active : TaskStatus.Unactive;
        if (wanted != Status) SetStatus(wanted, raiseEvents);
    }

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("status", (int)Status);
        json.Add("starNum", starNum);
        if (SBuildTime > 0) json.Add("sBuildTime", SBuildTime);
        return json;
    }

    /// <summary>Never takes back what is done already.</summary>
    public void DeserializeFromJson(WqJSONObject json)
    {
        SetStatus((TaskStatus)Math.Max(json.GetInt("status", 0), (int)Status), false);
        if (json.GetInt("starNum", -1) is >= 0 and var stars) starNum = stars;
        if (json.TryGet("sBuildTime", out var time)) SBuildTime = TimeUtil.GetFixUTCTimestamp(time.l, true);
    }
}
