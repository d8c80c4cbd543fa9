using Brisklume;
using StartupTests;
using TaskStatus = Brisklume.TaskStatus;

namespace EventTests;

/// <summary>Base of tests in which a player who knows everybody comes to the map while an event is on.</summary>
public abstract class EventTest : LaunchTest
{
    protected static ActivityManager Events => ActivityManager.Instance!;

    /// <summary>Goes on from here as the stage does.</summary>
    protected static DateTimeOffset Now
    {
        set
        {
            var since = Clock.UnscaledTime;
            Clock.Wall = () => value.AddSeconds(Clock.UnscaledTime - since);
        }
    }

    protected void EnterMapDuring(ActivityType type)
    {
        Launch();
        ActivityPlan.Current.KeepOnly(type);
        Now = ActivityPlan.Current.Next(type, Evening);
        User.LevelStatus.Reset(30);
        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => task.StartsWith("T_Entrance", StringComparison.Ordinal) || task.StartsWith("T_Garden", StringComparison.Ordinal) || task.StartsWith("T_Kitchen", StringComparison.Ordinal)))
            User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        PressPlay();
    }

    /// <summary>The program is killed, and started anew with what it has saved.</summary>
    protected static void Restart(ActivityType type)
    {
        var now = Clock.Now;
        End();
        Now = now;
        Launch();
        GameConfig.Instance!.enableTutor = false;
        ActivityPlan.Current.KeepOnly(type);
        PressPlay();
    }

    /// <summary>Lets boxes and scenes come, closes them, and goes on until nothing comes any more.</summary>
    /// <param name="patience">After so many quiet seconds.</param>
    protected static void WatchAll(int patience = 8)
    {
        for (var quiet = 0; quiet < patience; quiet++)
        {
            Runner.Advance(1);
            if (!UIBoxOverlay.HasBox && !ActivityEntry.hasAnimatingEntry && CutsceneManager.Current?.Has(CutsceneStartType.Block) != true) continue;
            quiet = 0;
            Closeup.Current.Alive()?.OnClick();
            if (UIBoxOverlay.HasBox) PressBack();
        }
    }

    protected static int Coins(IEnumerable<SystemAwardItem> awards) => SystemAwardItem.GetAwardNum(awards, SysteItemType.Diamond);

    /// <summary>Plays a level without a board, and comes home.</summary>
    protected static void PlayLevel(bool won)
    {
        Game.CurrLevelStatus = User.LevelStatus;
        Events.OnLevelStart();
        if (won)
        {
            Events.OnLevelWin();
            Events.OnLevelComplete();
        }
    }

    /// <summary>The player looks at something on the map and clicks so high above its foot.</summary>
    protected static void ClickOn(Component thing, float height)
    {
        var eye = MapManager.Current!.mapCamera!;
        eye.ViewPosition(thing.Object.Position);
        Runner.Advance(0.5);
        ClickAt(eye.camera.ToScreen(thing.Object.Position + new Vector3(0, height, 0)));
    }
}
