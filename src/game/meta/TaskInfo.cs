using WqKit;

namespace Brisklume;

public enum TaskStatus { Unactive, Active, Build, Finish }

/// <summary>How far a player is with one task.</summary>
public sealed class TaskInfo(UserModel user, string id)
{
    public const string NewTaskEvent = "TaskInfoNewTask";
    public const string FinishTaskEvent = "TaskInfoFinishTask";

    TaskItem? Item => TaskConfig.Current.GetItem(Id);

    public string Id => id;
    public TaskStatus Status { get; private set; }

    /// <summary>When the build began, in UTC seconds; -1 without one.</summary>
    public long SBuildTime { get; set; } = -1;

    /// <summary>Stars that were paid, or are to be.</summary>
    public int starNum { get; set; } = TaskConfig.Current.GetItem(id)?.starCost ?? 0;

    /// <summary>Seconds until it is built; not above 0 when it is. A clock that was set back doesn't make it take longer.</summary>
    public long GetTimeLeft()
    {
        SBuildTime = TimeUtil.GetFixUTCTimestamp(SBuildTime, true);
        return SBuildTime + (Item?.buildTime ?? 0) - TimeUtil.GetUTCTimestamp(true);
    }

    // ---- paying

    /// <summary>It is open, and the player has enough stars for it.</summary>
    public bool CanPay => Status == TaskStatus.Active && Item?.starCost <= user.StarInfo.Star;

    /// <summary>Pays its stars, and it begins. False, and nothing has happened, when that can't be.</summary>
    public bool Pay()
    {
        if (!CanPay) return false;
        starNum = Item!.starCost;
        user.StarInfo.ReduceStar(starNum, UseStarSourceType.Task);
        if (Item.buildTime > 0) SBuildTime = TimeUtil.GetUTCTimestamp(true);
        SetStatus(TaskStatus.Build, true);
        return true;
    }

    /// <summary>Coins for not waiting any longer; none once it is built.</summary>
    public int FinishCost => Item is { buildFree: false } ? CommonConfig.GetBuildTimeCost(GetTimeLeft()) : 0;

    /// <summary>Pays what is left of the wait. False, and nothing has happened, when nothing is built or there are too few coins.</summary>
    public bool FinishBuild()
    {
        if (Status != TaskStatus.Build || FinishCost is var cost && user.Cash < cost) return false;
        if (cost > 0) user.ReduceCash(cost, UseCashSourceType.BuildingSpeedUp, Id);
        SetStatus(TaskStatus.Finish, true);
        return true;
    }

    // ---- how it gets on

    /// <summary>What takes no time to build is finished at once. Only the current player's tasks are told of.</summary>
    public void SetStatus(TaskStatus status, bool raiseEvents)
    {
        Status = status == TaskStatus.Build && Item is { buildTime: <= 0 } ? TaskStatus.Finish : status;
        var now = Status;
        if (now == TaskStatus.Finish)
            foreach (var next in TaskConfig.Current.GetEffectItems(Id) ?? []) user.GetTaskInfo(next).AmendmentActiveStatus(raiseEvents);
        if (!raiseEvents || !user.CurrUser) return;
        user.MarkChanged();
        if (now == TaskStatus.Finish) TellFinished();
        if (now == TaskStatus.Active) EventManager.ExecuteEvent(NewTaskEvent, Id);
        Track(now);
        GameManager.Instance?.MarkUpdateMapResouceAssetsDownloaderByCurrUser();
        ModelBinder.OnPropChanged(nameof(ModelPropKey.UserTask), Id);
    }

    void Track(TaskStatus now)
    {
        if (now == TaskStatus.Active) Tracker.Track("questsAppear", Id);
        if (now == TaskStatus.Build) Tracker.Track("questsStart", Id, user.GetTasks(TaskStatus.Active, TaskStatus.Build, TaskStatus.Finish).Count);
        if (now == TaskStatus.Finish) Tracker.Track("questsFinish", Id, user.GetTasks(TaskStatus.Finish).Count, Item?.buildTime, SBuildTime > 0 ? GetTimeLeft() : 0);
    }

    void TellFinished()
    {
        AchievementConfig.Current.TryGotAchievementIds();
        EventCutsceneTrigger.Current.Alive()?.OnComplete(Id);
        if (Item is { } item)
        {
            var characters = user.GetDataModel<CharacterInfoUserModel>();
            characters?.UnlockCharactors(item.UnLockCharactors);
            characters?.UnlockFunFacts(item.UnlockFunFacts);
        }
        else WqDebug.LogError("The TaskConfig is not exist! id : " + Id);
        EventManager.ExecuteEvent(FinishTaskEvent, Id);
        Analytics.LogEvent("task_finish", ("id", Id), ("uuid", Device.Id), ("region", Device.Region));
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
        var status = (TaskStatus)Math.Clamp(json.GetInt("status", 0), (int)Status, (int)TaskStatus.Finish);
        // One that takes no time any more is finished with all that it brings once the whole save is read.
        if (status == TaskStatus.Build && user.CurrUser) Status = status;
        else SetStatus(status, false);
        // Before it is paid it costs what the table says now, whatever it cost when it was saved.
        if (status is TaskStatus.Build or TaskStatus.Finish && json.GetInt("starNum", -1) is >= 0 and var stars) starNum = stars;
        if (json.TryGet("sBuildTime", out var time)) SBuildTime = TimeUtil.GetFixUTCTimestamp(time.l, true);
    }
}
