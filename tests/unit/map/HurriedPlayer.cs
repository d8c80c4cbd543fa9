using Brisklume;
using StartupTests;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>Base of tests in which somebody plays on the map who clicks on all there is to do, as soon as it shows.</summary>
public abstract class HurriedPlayer : LaunchTest
{
    /// <summary>Starts the program anew, with what the last one has saved.</summary>
    protected static void Restart(Func<DateTimeOffset>? clock = null)
    {
        End(clock);
        Enter();
    }

    protected static void Enter()
    {
        Launch();
        // Whoever is in a hurry reads no lessons, also after a new start.
        GameConfig.Instance!.enableTutor = false;
        (CommonConfig.dailyBonuesEnableLevel, CommonConfig.dailyBonusTimeFirstDayMinutes) = (1, -1);
        PressPlay();
    }

    static bool CanDo(string task) => (User.GetTaskInfo(task), TaskConfig.Current.GetItem(task)!) is var (info, item) &&
                                      (info.CanPay || info.Status == TaskStatus.Build && (item.buildFree || info.GetTimeLeft() <= 0));

    protected static void Play(int steps, Func<bool> until)
    {
        for (var i = 0; i < steps && !until(); i++)
        {
            Step();
            if (i % 20 == 0) ClickOnAll();
            if (i % 1000 == 999) PressBack();
        }
    }

    static void ClickOnAll()
    {
        Closeup.Current.Alive()?.OnClick();
        StoryTests.TellName();
        foreach (var name in new[] { "OpenGiftView/Stage", "DailyBonusBox/Panel/Claim", "RoomCompeleteBox/Panel/Close", "Daily/Strip/Buttons/Daily/Content/Button" })
            if (IsOffered(name)) Click(name);
        var isGiftDue = User.StarInfo.ReduceCount >= GiftListConfig.Current.GetItem(User.StarInfo.GiftIndex)!.star;
        if (VuzEnvController.current!.Status == VuzEnvStatus.Normal && !UIBoxOverlay.HasBox && (isGiftDue || User.GetTasks(TaskStatus.Active, TaskStatus.Build).Exists(CanDo))) Click("Tasks");
        foreach (var card in Scenes.FindObject("Cards")?.GetAllInChildren<MapUITaskItem>() ?? [])
            if (card.Object.Active && CanDo(card.taskKey)) Click(new[] { card.activeButton, card.activeFreeButton, card.buildingButton, card.buildfinishButton }.First(static button => button.Active));
    }
}
