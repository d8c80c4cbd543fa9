/*
 * Checks how a player's state moves on: won levels, the daily pace, tasks and what they open,
 * conditions for lessons, shown names and ids. Each test takes a player from a short save or a
 * default one, changes it through its models and compares values or serialized text. Where days
 * matter, the clock is moved between the calls, so the order of those steps is part of what is
 * checked.
 */
using Brisklume;
using WqKit;
using TaskStatus = Brisklume.TaskStatus;

namespace PlayerTests;

public sealed class ProgressTests : PlayerTest
{
    [Fact]
    public void A_won_level_is_saved_as_the_next()
    {
        var user = NewPlayer("""{"dataVersion":8,"levelStatus":{"level":5,"playCount":3,"playTime":70}}""");
        var (status, told) = (user.LevelStatus, Count(ModelPropKey.UserLevel));
        // The win raises the highest passed level to 5 and tells the property once. The save then
        // holds 6, the level to play next, so loading it gives level 6 with IsPass false again.
        status.IsPass = true;
        Assert.Equal((5, 1), (user.CurrMaxLevel, told()));
        var (device, server) = (status.SerializeToJson(UserDataSerializeType.Local), status.SerializeToJson(UserDataSerializeType.ServerFull));
        Assert.Equal("""{"level":6,"playCount":3,"playTime":70}""", WqJSON.Serialize(device, false));
        Assert.Equal("""{"level":6,"playCount":3}""", WqJSON.Serialize(server, false));

        status.DeserializeFromJson(device, UserDataDeserializeType.Local);
        Assert.Equal((6, false, 3, 70L), (status.Level, status.IsPass, status.PlayCount, status.PlayTime));
        // The server's copy has no playTime, so overriding from it must leave the device's 70 in
        // place. A local save without fields, in contrast, resets everything to level 1 and zeros.
        status.DeserializeFromJson(server, UserDataDeserializeType.ServerOverride);
        Assert.Equal(70, status.PlayTime);
        status.DeserializeFromJson(Json("{}"), UserDataDeserializeType.Local);
        Assert.Equal((1, 0, 0L), (status.Level, status.PlayCount, status.PlayTime));
    }

    [Fact]
    public void The_last_day_with_wins_sets_the_pace()
    {
        var days = NewPlayer().GetDataModel<DailyPassLevelCountUserModel>()!;
        days.OnPassLevel();
        // Noon plus 14 hours is 02:00 on the next date but still the same game day. Both wins fall
        // into one day, and the count stays 0 until that day is over.
        Now = Noon.AddHours(14);
        days.OnPassLevel();
        Assert.Equal(0, days.DailyPassLevelCount);
        // The game's day turns at three in the morning.
        Now = Noon.AddHours(15);
        Assert.Equal(2, days.DailyPassLevelCount);
        // Days without wins in between do not lower the pace; the last day that had some still
        // gives 2.
        Now = Noon.AddDays(5);
        Assert.Equal(2, days.DailyPassLevelCount);
        days.OnPassLevel();

        // The save has to carry both the 2 of the finished day and the one win of the running day.
        // That 1 replaces the 2 when the next day begins.
        var again = NewPlayer(Text(GameManager.Instance!.User!)).GetDataModel<DailyPassLevelCountUserModel>()!;
        Assert.Equal(2, again.DailyPassLevelCount);
        Now = Noon.AddDays(6);
        Assert.Equal(1, again.DailyPassLevelCount);
        // Neither a negative number nor text that is no number may show up as a count.
        again.CheatSetDailyPassLevelCount("-4");
        again.CheatSetDailyPassLevelCount("four");
        Assert.Equal(0, again.DailyPassLevelCount);
    }

    [Fact]
    public void Tasks_open_one_another_and_what_hangs_on_them()
    {
        var user = NewPlayer();
        // T_Sweep waits for nothing and starts active. T_Old, which waits for Obsolete, is in
        // neither list.
        Assert.Equal((MapType.House, "T_Sweep", "T_Paint T_AtticSailToIsland T_BedroomCleanWishtree"),
            (user.CurrentTopMap, string.Join(' ', user.GetTasks(TaskStatus.Active)), string.Join(' ', user.GetTasks(TaskStatus.Unactive))));
        // With buildTime 0 T_Sweep goes from Build straight to Finish, while T_Paint with 600
        // stays in Build. T_AtticSailToIsland needs both finished and remains closed.
        user.GetTaskInfo("T_Sweep").SetStatus(TaskStatus.Build, true);
        user.GetTaskInfo("T_Paint").SetStatus(TaskStatus.Build, true);
        Assert.Equal((TaskStatus.Finish, TaskStatus.Build, TaskStatus.Unactive),
            (user.GetTaskInfo("T_Sweep").Status, user.GetTaskInfo("T_Paint").Status, user.GetTaskInfo("T_AtticSailToIsland").Status));

        // An empty name counts as active; a task still being built and an unknown one do not.
        Assert.True(user.IsActive("") && user.IsActive("T_Sweep") && !user.IsActive("T_Paint") && !user.IsActive("T_None"));
        // Names in the first list must be active and those in the second must not be. An empty
        // name in the second list is passed over, although it counts as active on its own.
        Assert.True(user.IsAllActive(["T_Sweep", ""], ["T_Paint", ""]));
        Assert.False(user.IsAllActive(["T_Sweep"], ["T_Sweep"]));
        // Lists are read in pairs. Pair 0 fails because T_Sweep in the second list is active; pair
        // 1 has T_Sweep active and T_Paint not, so the index is 1. Without a match it is -1.
        Assert.Equal((1, -1), (user.GetActiveIndex(["", "T_Sweep"], ["T_Sweep", "T_Paint"]), user.GetActiveIndex(["T_Paint"], [""])));
        // No conditions at all means active. With groups one that holds is enough: the first fails
        // on T_Paint, the second passes on T_Sweep.
        Assert.True(user.IsActive([], (string[])[]) && !user.IsActive(["T_Paint"], [""]) && user.IsActive([["T_Paint"], ["T_Sweep"]], [[], [""]]));

        // Finishing these two moves the top map from House to Island. A name that is in no table
        // stays inactive even when set to Finish.
        user.GetTaskInfo("T_Paint").SetStatus(TaskStatus.Finish, true);
        user.GetTaskInfo("T_AtticSailToIsland").SetStatus(TaskStatus.Finish, true);
        user.GetTaskInfo("T_None").SetStatus(TaskStatus.Finish, true);
        Assert.Equal((MapType.Island, false), (user.CurrentTopMap, user.IsActive("T_None")));
    }

    /// <summary>Values stand on the left: the player's level 10, 4 stars, 3 stripes.</summary>
    [Fact]
    public void Lessons_wait_until_the_player_is_ready()
    {
        var user = NewPlayer("""
            {"dataVersion":8,"levelStatus":{"level":11},"starInfo":{"base":4},"props":{"StartProp-Stripe":3},"completedTutorialIds":[7],
            "skins":{"Sofa":{"ownSkins":[2],"currSkin":2}},"skinGroups":{"Hall":{"unlockedSkins":[3,4,5]}}}
            """);
        // Level 11 in the save is the next to play, so conditions see 10: 10 <= 10 and 10 > 9
        // hold, as does 4 < 5 for stars. Sofa 3 is unlocked through its group but not owned, which
        // is why the same skin asked for as Own stands among the unmet.
        UserModelCondition[] met =
        [
            new(), new UserModelConditionLevel { level = 10 }, new UserModelConditionLevel { level = 10, compareType = CompareType.LessEqual },
            new UserModelConditionLevel { level = 9, compareType = CompareType.Greater }, new UserModelConditionStar { num = 5, compareType = CompareType.Less },
            new UserModelConditionStartProp { type = StartPropType.Stripe, num = 3, compareType = CompareType.GreaterEqual },
            new UserModelConditionSkin { id = "Sofa", index = 3, status = SkinStatusType.Unlock }, new UserModelConditionSkin { id = "Sofa", index = 1 },
            new UserModelConditionSkin { id = "Sofa", index = 2, status = SkinStatusType.Own },
            new UserModelConditionSkin { id = "Sofa", index = 2, status = SkinStatusType.Current },
            new UserModelConditionTask { task = "T_Sweep", status = TaskStatus.Active },
            new UserModelConditionTutorialId { id = 7, completed = true }, new UserModelConditionTutorialId { id = 8 },
        ];
        // Without a player no condition may hold, not even the plain base one that accepts any
        // player here.
        Assert.All(met, condition => Assert.True(condition.IsSatisfy(user) && !condition.IsSatisfy(null)));
        UserModelCondition[] unmet =
        [
            new UserModelConditionLevel { level = 10, compareType = CompareType.NotEqual },
            new UserModelConditionSkin { id = "Sofa", index = 3, status = SkinStatusType.Own },
            new UserModelConditionTask { task = "T_Sweep", status = TaskStatus.Finish }, new UserModelConditionTutorialId { id = 7 },
            new UserModelConditionLevelVideoAds(),
        ];
        Assert.All(unmet, condition => Assert.False(condition.IsSatisfy(user)));

        // The last of the unmet conditions failed at level 10. It holds after the reset to 50, and
        // setting adsPaid switches it off again.
        user.LevelStatus.Reset(50);
        Assert.True(unmet[^1].IsSatisfy(user) && AdsButtonTask.forceShow);
        user.adsPaid = true;
        Assert.False(unmet[^1].IsSatisfy(user));
    }

    [Fact]
    public void Other_players_names_are_shown_without_forbidden_words()
    {
        SwearWordsConfig.Current.SwearSet.Add("bad");
        // The word also sits inside "Sinbad", so a match within a longer word replaces the whole
        // name. The device's own player still sees the name as it was typed.
        var (own, other) = (NewPlayer("""{"dataVersion":8,"objNames":{"P0":"Sinbad"}}"""), Read("""{"dataVersion":8,"objNames":{"P0":"Sinbad"}}"""));
        Assert.Equal(("Sinbad", SwearWordsConfig.Current.NameFilter_Replace), (own.PlayerName, other.PlayerName));
        Assert.Equal("objName.default.C9", own.GetObjectName("C9"));
    }

    [Fact]
    public void An_installation_has_one_id()
    {
        var id = UserModel.GetUniqueID();
        // Five parts between dashes is the usual form of a GUID.
        Assert.Equal(5, id.Split('-').Length);
        Assert.Equal(id, UserModel.GetUniqueID());
    }

    /// <summary>What came from the game server under the old id goes, also when the new one is the same.</summary>
    [Fact]
    public void Another_id_begins_a_new_exchange_with_the_server()
    {
        var user = NewPlayer("""{"dataVersion":8,"syncNum":4,"fbId":"f","fbName":"Bo","friendModels":{"u1":{"id":"u1"}}}""");
        user.got1stConnGiftServer = UserModel.Got1stConnGiftState.NotGot;
        Assert.True(user.CouldReward1stConnGift && user.IsFriend("u1"));
        // The assignment itself does the clearing: the sync number falls from 4 to -1, name,
        // friends and the open gift go, and the save is marked for upload.
        user.fbId = "f";
        Assert.Equal((-1, "", 0, true, false), (user.SyncNum, user.FbName, user.GetFriendCount(), user.SyncIsDirty, user.CouldReward1stConnGift));
        Assert.True(user.AddTrackChangeId("old") && !user.AddTrackChangeId("old"));
    }
}
