using WqKit;

namespace Brisklume;

/// <summary>
/// A live event. It begins on the map, inside of its time and once the player is ready for it, counts its seconds wherever he is, also while the game
/// is closed, and ends once. What each event does of its own it adds to the operations below, which the <see cref="ActivityManager"/> calls.
/// </summary>
public abstract class ActivityController
{
    ActivityConfig _config = new(WqJSONObject.CreateDict());
    float _deltaBuff;

    public ActivityConfig GetConfig() => _config;

    /// <summary>Its number among all that there ever are.</summary>
    public int Id => _config.Id;

    public T? GetUserModel<T>() where T : ActivityUserModel => GetUserModel() as T;

    public abstract ActivityType GetActivityType();
    public abstract ActivityUserModel GetUserModel();

    protected static UserModel? User => GameManager.Instance?.User;

    /// <summary>Beach levels and the like count for no other event.</summary>
    protected static bool IsMainOrBonusLevel => GameManager.Instance?.CurrLevelStatus is { IsMainOrBonusLevel: true };

    /// <summary>What the player has got or lost is saved at once.</summary>
    protected static void Changed() => User?.MarkChanged();

    // ---- what is asked of it

    public virtual ActivityStatus GetActivityStatus() => GetUserModel() switch
    {
        { isClosed: true } => ActivityStatus.Closed,
        { startTime: 0 } => ActivityStatus.Opened,
        { isCompleted: true } => ActivityStatus.Completed,
        { timeLeft: <= 0 } => ActivityStatus.TimeUp,
        _ => ActivityStatus.Started,
    };

    /// <summary>It goes on, and the player knows what it is about.</summary>
    public bool IsRunning => GetActivityStatus() == ActivityStatus.Started && GetUserModel().isOpenCutsceneFinished;

    /// <summary>Something is collected for it in the level that is being played.</summary>
    public virtual bool GetIsShowAwardsInLevel() => false;

    /// <summary>Its button stands at the side of the map.</summary>
    public virtual bool GetIsCanShowMapEntry() => IsRunning;

    /// <summary>The player clicks on that button.</summary>
    public virtual void OnEntryClicked() { }

    /// <summary>It may decorate the buttons that lead into a level, with this picture.</summary>
    public virtual bool GetIsCanShowLvBtnDeco() => IsRunning && LvBtnPicture != "";
    public virtual string LvBtnPicture => "";

    /// <summary>Its current level, if it has levels of its own.</summary>
    public virtual int GetLevelId() => -1;

    // ---- its time

    public ActivityPhase Phase => _config.PhaseAt(TimeUtil.GetUTCTimestamp(true), GetUserModel());

    /// <summary>Its beginning or its end is being shown. Nothing takes its place before that is over.</summary>
    public virtual bool IsShowing => false;

    /// <summary>It ended so long ago that nobody waits for its farewell: all that come every fortnight have been there again.</summary>
    public bool IsLongOver => _config.TimeLeft(TimeUtil.GetUTCTimestamp(true), GetUserModel()) < -14 * 86400;

    /// <summary>The next one of its kind is on already, or it is long over. What it still brings comes all the same.</summary>
    protected bool TakesNoLeave { get; private set; }

    public void TakeNoLeave()
    {
        TakesNoLeave = true;
        UpdateViews();
    }

    /// <summary>Called before it gets its settings.</summary>
    public virtual void Init() { }

    public void SetConfigData(ActivityConfig config) => _config = config;

    /// <param name="json">None for an event that the player hasn't met yet.</param>
    public virtual void SetUserModelData(WqJSONObject? json)
    {
        var model = GetUserModel();
        model.DeserializeFromJson(json);
        // The clock was past its end, and is right again.
        if (model.isClosed && Phase == ActivityPhase.On) model.isClosed = model.isCloseCutsceneFinished = false;
        UpdateStatus();
        UpdateViews();
    }

    /// <summary>Begins when its time has come, or counts the seconds that went by unseen.</summary>
    public virtual void UpdateStatus()
    {
        var (model, now) = (GetUserModel(), TimeUtil.GetUTCTimestamp(true));
        if (model.isClosed || !GetIsStartConditionPassed() || GameManager.Instance is not { IsActiveMapScene: true }) return;
        var isNew = model.startTime == 0;
        if (isNew && Phase != ActivityPhase.On) return;
        // Also when the clock ran ahead as the player met it.
        if (isNew || model.startTime > now) (model.startTime, model.lastRefreshTime, model.timeLeft) = (now, now, double.MaxValue);
        model.timeLeft = Math.Max(0, _config.TimeLeft(now, model));
        model.lastRefreshTime = _config.Duration < 0 ? now : Math.Max(now, model.lastRefreshTime);
        if (!isNew) return;
        Start();
        Changed();
    }

    public bool GetIsStartConditionPassed() =>
        User is { } user && user.CurrMaxLevel >= _config.Level && Array.TrueForAll(_config.Tasks, task => user.GetTaskInfo(task).Status == TaskStatus.Finish);

    /// <summary>In each frame. It ends when its time is up, or at home when its goal is reached. True once in each second in which it goes on and the player is on the map.</summary>
    public virtual bool Refresh(float delta)
    {
        var model = GetUserModel();
        if (model.isClosed || model.startTime <= 0 || (_deltaBuff += delta) < 1) return false;
        var whole = (int)_deltaBuff;
        _deltaBuff -= whole;
        model.lastRefreshTime += whole;
        // The computer slept, or its clock was moved.
        var gap = TimeUtil.GetUTCTimestamp(true) - model.lastRefreshTime;
        if (gap > 1) model.lastRefreshTime += gap;
        if (IsPaused) return false;
        model.timeLeft = Math.Max(0, model.timeLeft - whole - (gap > 1 ? gap : 0));
        if (model.timeLeft > 0)
        {
            if (GameManager.Instance is not { IsActiveMapScene: true }) return false;
            if (!model.isCompleted || !ClosesWithGoal) return true;
        }
        Close(false);
        return false;
    }

    /// <summary>Nothing is left to do when its goal has been reached.</summary>
    protected virtual bool ClosesWithGoal => true;

    /// <summary>It does with the next second that is counted on the map.</summary>
    public bool IsAboutToClose => GetUserModel() is { isClosed: false, startTime: > 0 } model && (model.isCompleted && ClosesWithGoal || Phase == ActivityPhase.Ending);

    /// <summary>Its time stands still, while something is shown that must come first.</summary>
    public bool IsPaused { get; private set; }

    public void Pause() => IsPaused = true;
    public void Resume() => IsPaused = false;

    protected virtual void Start() => EventManager.ExecuteEvent(ActivityManager.EVT_ACTIVITY_START, GetActivityType());

    /// <summary>Its time is up, its goal is reached, or the server no longer knows it. Its end may still be shown.</summary>
    public void Close(bool byServer)
    {
        var model = GetUserModel();
        if (model.isClosed) return;
        Tracker.Track("activityClose", GetActivityType(), Id, byServer ? "Server" : GetActivityStatus());
        (model.isClosed, model.isSettled, model.timeLeft) = (true, byServer, 0);
        if (!model.isOpenCutsceneTriggered) model.isCloseCutsceneFinished = true;
        OnClosed();
        Changed();
        EventManager.ExecuteEvent(ActivityManager.EVT_ACTIVITY_CLOSE, GetActivityType());
        // The next one of its kind waits for its end, which nobody has to see.
        if (model.HasSeenEnd) ActivityManager.Instance?.TakeUpWhatIsOn();
    }

    /// <summary>Ends at once, without a scene or a letter: the save to which it belonged has gone.</summary>
    public void Kill()
    {
        var model = GetUserModel();
        if (model.isClosed) return;
        Tracker.Track("activityClose", GetActivityType(), Id, "Killed");
        (model.isClosed, model.isSettled, model.timeLeft, model.isCloseCutsceneFinished, model.hasSentMail) = (true, true, 0, true, true);
        OnClosed();
        EventManager.ExecuteEvent(ActivityManager.EVT_ACTIVITY_CLOSE, GetActivityType());
    }

    /// <summary>Lets go of all that <see cref="Init"/> took hold of. Also called when another event takes its place.</summary>
    public virtual void OnClosed() => UpdateViews();

    /// <summary>What is seen of it on the map is as it should be.</summary>
    protected virtual void UpdateViews()
    {
        ActivityEntry.Of(GetActivityType())?.UpdateView();
        ActivityMapPlayBtnDeco.UpdateViews();
    }

    /// <summary>Introduces the people who come with it.</summary>
    protected void CheckUnlockCharacters()
    {
        var characters = User?.GetDataModel<CharacterInfoUserModel>();
        characters?.UnlockCharactors(_config.UnlockCharacters);
        characters?.UnlockFunFacts(_config.UnlockFunFacts);
    }

    // ---- what the player does

    public virtual void OnLevelStart() { }
    public virtual void OnLevelWin() { }

    /// <summary>The bonus at the end of a won level is over, too.</summary>
    public virtual void OnLevelComplete() { }
    public virtual void OnLevelLeaveWithoutMove() { }

    /// <summary>The panel that shows on the reward screen what the level has brought; empty for none.</summary>
    protected string LevelReward = "";

    /// <summary>Asked once after each won level.</summary>
    public string TakeLevelReward()
    {
        var panel = LevelReward;
        LevelReward = "";
        return panel;
    }

    /// <summary>The player is about to lose something of it. True when it has shown a warning.</summary>
    public virtual bool ShowQuitPrompt(QuitSource source) => false;

    /// <summary>The map has loaded, and a moment later it can be seen.</summary>
    public virtual void OnReadyToEnterMapScene() { }

    public virtual void OnEnteredMapScene()
    {
        if (User is { CurrentMap: MapType.House or MapType.Island }) UpdateStatus();
        UpdateViews();
    }

    public virtual void OnEnteredLevelScene() { }

    /// <summary>The map is free. True when something shows now; then no other event is asked.</summary>
    public virtual bool CheckMapSceneAutoShow(MapType map) => false;

    /// <summary>After that, once for each time that the player comes to the map: what needs no room of its own.</summary>
    public virtual void CheckNoBlockMapSceneAutoShow(MapType map) { }

    /// <summary>When all buttons have come to rest.</summary>
    public virtual bool CheckFinalMapSceneAutoShow(MapType map) => false;

    public virtual void OnPrepareQuitGame() { }
}
