using WqKit;

namespace Brisklume;

/// <summary>Asks for a rating in a good moment: something is finished, and the player has been here for a while.</summary>
public sealed class EvaluationBoxAutoShowChecker
{
    /// <summary>Raised with the key of the area's name.</summary>
    public const string RoomCompletedEvent = "RoomCompleted";

    const int LEVEL_FLAG = 47, HOURS_FLAG = 20;
    [RowOf("TaskConfig")] const string TRIGGER_TASK = "T_BedroomTakeanap";
    const string FirstRoom = "Name.Entrance";

    static EvaluationBoxAutoShowChecker? _current;

    static EvaluationBoxAutoShowChecker() => Runner.Resetting += static () => _current = null;

    /// <summary>One listens as long as the game runs.</summary>
    public static EvaluationBoxAutoShowChecker Current => _current ??= new();

    static UserModel? User => GameManager.Instance?.User;

    EvaluationBoxAutoShowChecker()
    {
        ModelBinder.BindProp(nameof(ModelPropKey.UserLevel), HandleLevelFinished);
        EventManager.RegisterEvent<string>(TaskInfo.FinishTaskEvent, HandleTaskFinished);
        EventManager.RegisterEvent<string>(RoomCompletedEvent, HandleRoomFinished);
    }

    static bool HasPlayedGameForCertainHours() => User is { } user && TimeUtil.GetUTCTimestamp(true) - user.InstallTime > HOURS_FLAG * 3600;

    void HandleLevelFinished(object? level)
    {
        if (User is { CurrMaxLevel: LEVEL_FLAG } user) user.RateStatus.TriggerOnAnyTaskFinished = true;
    }

    void HandleTaskFinished(string task)
    {
        if (task == TRIGGER_TASK || User?.RateStatus.TriggerOnAnyTaskFinished == true) Ask();
    }

    void HandleRoomFinished(string area)
    {
        if (area != FirstRoom) Ask();
    }

    /// <summary>Whoever liked the game isn't asked again.</summary>
    static void Ask()
    {
        if (HasPlayedGameForCertainHours() && User!.RateStatus.Times <= 0) User.RateStatus.NeedPopUpBox = true;
    }

    public bool ShouldPopupBox()
    {
        if (User?.RateStatus is not { NeedPopUpBox: true } status) return false;
        (status.NeedPopUpBox, status.TriggerOnAnyTaskFinished) = (false, false);
        GameManager.Instance!.MarkUserDataSyncIsDirty();
        PopupPanelManager.Current!.ShowEvaluationBox();
        return true;
    }
}
