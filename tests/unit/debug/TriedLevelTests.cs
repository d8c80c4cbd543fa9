/*
 * Follows one trial of a level from the editor and checks that it leaves the player's save alone.
 * A real level is begun during an event, the editor is opened out of it, and a snapshot from Saved
 * is compared once while the tried level runs and once after it is won. The snapshot has to be
 * taken after the start piece is handed out, or that gift itself would count as a change.
 */
using System.Text.RegularExpressions;
using Brisklume;
using WqKit;

namespace DebugTests;

/// <summary>Makers have a game of their own, too, and often change the level that they are just playing.</summary>
public sealed class TriedLevelTests : EventTests.EventTest
{
    /// <summary>All but what goes on with time, and with each loading screen.</summary>
    static string Saved()
    {
        // The result is dropped: the call runs first for whatever it puts into the user's data,
        // which is written next.
        Events.SerializeToJson();
        // Each match ends before the next comma or brace, so "timeLeft":12,"a":1 becomes ,"a":1.
        // The rest is no longer valid JSON, but it is only compared as text.
        return Regex.Replace(WqJSON.Serialize(User.SerializeToJson(UserDataSerializeType.Local), false), "\"(timeLeft|lastRefreshTime|todayOnlineTime|lastLoginTime|loadingSkinIndex)\":[^,}]*", "");
    }

    static void Play()
    {
        UntilLevelBegins();
        LevelRobot.DoSimSwap(LevelController.current!);
        Until(static () => LevelController.current!.IsOperatable());
    }

    [Theory]
    [InlineData(ActivityType.DailyEvent_LuckyStreak), InlineData(ActivityType.DailyEvent_Balloon_A)]
    public void A_changed_level_that_is_won_leaves_the_save_as_it_is(ActivityType type)
    {
        EnterMapDuring(type);
        WatchAll();
        PopupPanelManager.Current!.ShowStartBox(30, PopupPanelWayType.Normal, ShowStartBoxReason.otherReason);
        Until(static () => LevelStart.Current is { IsShowingOrHiding: false });
        LevelStart.Current!.OnPlay();
        Play();
        Game.GotoLevelEditorScene(30);
        Until(static () => !Game.HasLoadingScene && Scenes.FindComponent<LevelEditor>() != null);
        // One piece is owned and chosen before the snapshot, so using it up in the trial would
        // show as a difference.
        User.AddStartProp(StartPropType.Stripe, 1, TrackGotSource.Cheat);
        Game.SelectedStartPropDict[StartPropType.Stripe] = 1;
        var saved = Saved();

        Scenes.FindComponent<LevelEditor>()!.OnPlay();
        Play();
        User.OnUserLogout(throughDay: false);
        Assert.Equal(saved, Saved());
        LevelController.current!.CheatShowJammingWin();
        // The loop gives up quietly after 400 steps of 0.5, so the scene has to be asserted after
        // it.
        for (var i = 0; i < 400 && !Game.isLevelEditorScene; i++)
        {
            Runner.Advance(0.5);
            ClickAt(new(Screen.Width / 2f, Screen.Height * 0.2f)); // Whatever is celebrated.
        }
        Assert.True(Game.isLevelEditorScene);
        Assert.Equal(saved, Saved());
        Assert.Empty(Errors);
    }
}
