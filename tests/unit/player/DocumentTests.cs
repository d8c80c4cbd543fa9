/*
 * Guards the player's save: what is written must read back the same, including members that only
 * newer builds know. The tests build a player from JSON text, change it through the model and
 * compare the text it writes, either the full save or the copy meant for the server. Further tests
 * cover the server's copy replacing a local player, sections that fail to write, damaged values,
 * very old saves and reading a second player beside the current one. The events, the registry of
 * section types and the data folder are shared between players, so the order in which players are
 * created and saved matters.
 */
using Brisklume;
using WqKit;

namespace PlayerTests;

public sealed class DocumentTests : PlayerTest
{
    /// <summary>What neither this build's rules nor its API could have put there.</summary>
    const string FromNewerBuild = """
        {"dataVersion":8,"levelStatus":{"level":30,"playCount":2,"playTime":90},"cash":1200,"syncNum":7,"installTime":1600000000,"devId":"d1","fbId":"f1",
        "starInfo":{"base":4,"starSpent":9,"giftIndex":2,"reduceCount":3},"props":{"Prop-Spoon":4,"AutoStartProp-Line":1},
        "skins":{"Sofa":{"ownSkins":[2],"unlockedSkins":[2,3],"currSkin":2,"newUnlockSkins":[3]}},
        "skinGroups":{"Hall":{"unlockedSkins":[1,2,3]},"Garden":{"unlockedSkins":[4,5,6]}},
        "tasks":{"T_Sweep":{"status":3,"starNum":1},"T_Paint":{"status":2,"starNum":2,"sBuildTime":1700000000},"T_Future":{"status":3,"starNum":8}},
        "tasksUpdate":{"taskStarNum":2},"taskLastAndNewState":{"lastCompleteTask":"T_Sweep"},"bonusData":{"gameBonusBoxState":2,"birdsData":{"6":1,"0":2},"maxLevel":20},"PurchaseData":[{"price":499,"time":7,"level":3,"IAPId":"coins","grade":1}],
        "purchaseRecords":[{"time":1700000000,"level":12,"price":199,"iapId":"a.b","iapKey":"Coins1"}],"versionRewards":["1.1"],
        "mailData":{"mailList":[],"mailGameUpdate":"1.2","lastOpenMailBoxTime":7,"hasReadMailIds":["5"]},"DiamondShopGiftData":{"DiamondGift_CostCoin":40,"DiamondGift_lastGiftTime":9},"videoAdsModel":{"remainCountTask":2},
        "dailyBonus":{"day":3},"playerRate":{"asked":true},"offlinelevelLog":{"level":29,"result":3,"usedProps":{"Prop-Spoon":1}},
        "friendModels":{"u1":{"id":"u1","name":"Bo","maxLevel":50,"avatarId":7,"levels":{"12":300}}},"activityData":{"duck":[1]},"characterInfos":{"C1":{"UFF":["F1"],"infoChecked":true}},
        "visitsInfo":[{"type":1,"visits":30,"visitsAdd":2}],"weatherData":{"sun":true},"objNames":{"P0":"Ann"},"events":{"Bell":true},"changeDevIds":["d0"],
        "tutorIndex":4,"newTaskAvailable":true,"getFriendListLastAccectTime":"17","nextTimeResetGetFriendListTime":1700000500,
        "currentVisitCount":9,"Ad_viewCount":6,"visitOtherCount":5,"lastVisitCount":8,"loginPlatform":1,"todayOnlineTime":"12.5","fbName":"Annie",
        "lastAutoShowFacebookConnnectBoxTime":"1700000200","lastAutoShowSendFriendEnergyBoxTime":"1700000300","completedTutorialIds":[7,8]}
        """;

    /// <summary>Parts of it, line by line: what only later builds will use, and what stays on the device.</summary>
    const string Kept = """
        "tasksUpdate":{"taskStarNum":10}
        "gameBonusBoxState":2,"birdsData":{"6":1,"0":2},"maxLevel":20
        "PurchaseData":[{"price":499,"time":7,"level":3,"IAPId":"coins","grade":1}]
        "mailData":{"mailList":[],"mailGameUpdate":"1.2","lastOpenMailBoxTime":7,"hasReadMailIds":["5"]}
        "DiamondGift_CostCoin":140,"DiamondGift_lastGiftTime":9
        "weatherData":{"sun":true}
        "usedProps":{"Prop-Spoon":1}
        "Garden":{"unlockedSkins":[4,5,6]}
        "activityData":{"duck":[1]}
        "loginPlatform":1,"todayOnlineTime":"12.5"
        "tutorIndex":4
        "lastAutoShowFacebookConnnectBoxTime":"1700000200","lastAutoShowSendFriendEnergyBoxTime":"1700000300"
        "newTaskAvailable":true,"getFriendListLastAccectTime":"17","nextTimeResetGetFriendListTime":1700000500
        "currentVisitCount":9,"Ad_viewCount":6,"visitOtherCount":5,"lastVisitCount":8
        "fbName":"Annie"
        "completedTutorialIds":[7,8]
        """;

    [Fact]
    public void What_is_written_reads_back_the_same()
    {
        var user = NewPlayer(FromNewerBuild);
        Assert.False(user.HasDamage);
        Assert.Equal((30, 1200, 4, 7, "Ann", 1), (user.LevelStatus.Level, user.Cash, user.StarInfo.Star, user.SyncNum, user.PlayerName, user.GetFriendCount()));

        user.AddProp(PropsType.Cross, 2, TrackGotSource.IAP);
        // More than there is: the 4 spoons go down to 0, not below.
        user.ReduceProp(PropsType.Spoon, 9, TrackGotSource.none);
        // The 100 coins are also added to what was spent before, so DiamondGift_CostCoin goes from
        // 40 to 140 in the text.
        user.ReduceCash(100, UseCashSourceType.PropBuy);
        // Brackets, quotes and an accent have to survive the escaping in both directions.
        user.SetObjectName("C4", "Mr <Paws> \"é\"");
        user.GetSkin("Lamp_2", TrackGotSource.Visit, true);
        user.EnergyStatus.AddUnLimitTime(300, TrackGotSource.IAP);
        user.EnergyStatus.UpdateUnlimitedEnergyTime(TrackGotSource.IAP);
        user.GetDataModel<DailyPassLevelCountUserModel>()!.OnPassLevel();
        user.SetTutorPassed(3);
        // The next line sets 0.1 + 0.2, which as a double isn't quite 0.3, so the number only
        // comes back equal if all its digits are written.
        user.CurrentMap = MapType.Island;
        (user.LastDailyRewardTime, user.avataId, user.MusicEnabled) = (0.1 + 0.2, 11, false);
        var written = Text(user);

        var again = NewPlayer(written);
        // Comparing the text of the second reading catches members that are lost or changed
        // without knowing them by name. The checks below guard against something missing from both
        // texts.
        Assert.Equal(written, Text(again));
        Assert.Equal((0, 2, 0.1 + 0.2, MapType.Island), (again.GetProp(PropsType.Spoon), again.GetProp(PropsType.Cross), again.LastDailyRewardTime, again.LastMap));
        foreach (var kept in Kept.Split('\n')) Assert.Contains(kept, written);
        Assert.Empty(Errors);
    }

    /// <summary>Another device takes the server's copy: it has all that belongs to the player, and keeps what belongs to the device.</summary>
    [Fact]
    public void The_servers_copy_replaces_what_belongs_to_the_player()
    {
        var copy = Text(NewPlayer(FromNewerBuild), UserDataSerializeType.ServerFull);
        // What belongs to the device, or is only of use there, must not reach the server.
        foreach (var key in "playTime newUnlockSkins installTime mailData DailyPassLevelCount visitsInfo weatherData".Split(' ')) Assert.DoesNotContain(key, copy);
        Assert.Contains("\"maxRoom\":\"Attic\",\"dirtyPayload\":{}", copy);

        var user = NewPlayer("""
            {"dataVersion":8,"levelStatus":{"level":3},"devId":"here","musicEnabled":false,"skins":{"Door":{"currSkin":1}},"visitsInfo":[{"type":1,"visits":9}]}
            """);
        // The object is remembered to show that the override fills the existing sections. Code
        // that holds on to one would otherwise go on with stale values.
        var (stars, replaced) = (user.StarInfo, 0);
        EventManager.RegisterEvent(UserModel.ServerOverriderEvent, () => replaced++);
        var server = Json(copy);
        // Neither the prop 20001 nor the task T_Future is known to this build. They stand for what
        // a newer build has put on the server.
        server.Get("props")!.Add("20001", 6);
        server.Get("tasks")!.Add("T_Future", Json("""{"status":3,"starNum":8}"""));
        server.Set("syncNum", 8);
        user.DeserializeFromJson(server, UserDataDeserializeType.ServerOverride);

        // Level and syncNum come from the server, devId and the music setting stay those of the
        // device, and the event is raised once.
        Assert.Equal((30, 8, "here", false, 1), (user.LevelStatus.Level, user.SyncNum, user.devId, user.MusicEnabled, replaced));
        // The server's copy has no visitsInfo, so the 9 local visits must stay rather than be
        // cleared.
        Assert.Equal(9, user.GetDataModel<WishingTreeModel>()!.GetVisitsNum(WishingTreeModel.WishTreeType.House));
        Assert.Same(stars, user.StarInfo);
        Assert.True(user.SyncIsDirty);
        // What the server knows and the game doesn't goes back as it came.
        var expected = Json(copy);
        expected.Set("devId", "here");
        expected.Set("fbId", "");
        // Door exists only in the local save. The override leaves its key but resets its contents
        // to those of a new SkinStatus.
        expected.Get("skins")!.Add("Door", new SkinStatus(user, "").SerializeToJson(UserDataSerializeType.ServerFull));
        // What the game couldn't place is gathered in dirtyPayload under the section it came from,
        // instead of among the known props and tasks.
        expected.Set("dirtyPayload", Json("""{"props":{"20001":6},"tasks":{"T_Future":{"status":3,"starNum":8}}}"""));
        Assert.Equal(Sorted(expected), Sorted(user.SerializeToJson(UserDataSerializeType.ServerFull)));
    }

    /// <summary>Whatever the order of members.</summary>
    static string Sorted(WqJSONObject? value)
    {
        // Members are ordered by key at every depth, while lists keep their order, because there
        // it carries meaning.
        if (value?.dict is { } members) return $"{{{string.Join(',', members.OrderBy(m => m.Key, StringComparer.Ordinal).Select(m => $"{m.Key}:{Sorted(m.Value)}"))}}}";
        return value?.list is { } elements ? $"[{string.Join(',', elements.Select(Sorted))}]" : WqJSON.Serialize(value, false);
    }

    class FailingSection : IDataModel
    {
        /// <summary>
        /// Static because the model creates the sections itself from the registered types, and the
        /// test never holds an instance.
        /// </summary>
        public static bool Fails;
        public virtual string GetMainKey() => "shaky";
        public DataModelPriority GetPriority() => DataModelPriority.High;
        public void SetUserModel(UserModel user) { }
        /// <summary>
        /// Writes the plain number 5 while it works, which makes the saved value easy to recognise
        /// later.
        /// </summary>
        public WqJSONObject? SerializeToJson(UserDataSerializeType type) => Fails ? throw new InvalidOperationException() : new(5);
        public void DeserializeFromJson(WqJSONObject json, UserDataDeserializeType type) { }
        public void Reset() { }
        public void ChangeUID() { }
    }

    sealed class GreedySection : FailingSection
    {
        /// <summary>
        /// Claims a key that the player's coins already use, so its 5 would replace the real amount
        /// if it were written.
        /// </summary>
        public override string GetMainKey() => "cash";
    }

    /// <summary>One section that fails, or takes another's key, costs nobody anything: what it had saved before stays.</summary>
    [Fact]
    public void A_section_that_cannot_be_written_stays_as_it_was()
    {
        // The registry is shared by the whole process. The types must be in it before the first
        // player is created, and the finally block takes them out again so that other tests don't
        // meet them.
        ReflectionType.Register<IDataModel>(typeof(FailingSection), typeof(GreedySection));
        try
        {
            // The section has to succeed once, so that the loaded save holds a "shaky" value that
            // can be kept. Only then is it made to fail.
            FailingSection.Fails = false;
            var user = NewPlayer(Text(NewPlayer()));
            FailingSection.Fails = true;
            user.AddCash(1, TrackGotSource.IAP);
            GameManager.Instance!.SaveData();
            Assert.Contains(Errors, e => e.StartsWith("'shaky' can't be written to the save, and stays as it was"));
            Assert.Contains("jxt [UserModel] The cash key already exist.", Errors);

            Runner.Reset();
            user = NewPlayer();
            // The 500 coins of a new player and the one added. The coins have been saved in spite
            // of the failure, and the 5 of GreedySection hasn't taken their place.
            Assert.Equal(501, user.Cash);
            // Fails is still true, so this 5 can't come from the section itself. It has been
            // carried over from the save.
            Assert.Contains("\"shaky\":5", Text(user));
            Assert.Contains("DailyPassLevelCount", Text(user));
        }
        finally { ReflectionType.InterfaceTypes[typeof(IDataModel)].ExceptWith([typeof(FailingSection), typeof(GreedySection)]); }
    }

    /// <summary>The next write would destroy what may still be mended by hand.</summary>
    [Theory]
    [InlineData("""
        "props":[{"Prop-Spoon":4}]
        """)]
    [InlineData("""
        "props":{"Prop-Spoon":"four"}
        """)]
    [InlineData("""
        "levelStatus":[{"level":30}]
        """)]
    [InlineData("""
        "starInfo":{"base":"many"}
        """)]
    public void What_is_wrong_in_a_save_costs_only_itself_and_is_kept_beside_it(string wrong)
    {
        var user = NewPlayer($"{{\"dataVersion\":8,\"cash\":70,{wrong}}}");
        // The 70 coins beside the wrong part are read as usual, while HasDamage records that
        // something couldn't be.
        Assert.Equal((70, true), (user.Cash, user.HasDamage));
        // One copy is put beside the save, under a name that starts with user.db.damaged.
        Assert.Single(Directory.GetFiles(Folders.Data, "user.db.damaged*"));
    }

    [Fact]
    public void A_wrong_value_leaves_its_section_alone_and_huge_gifts_are_kept()
    {
        var user = NewPlayer("""{"dataVersion":8,"cash":70,"starInfo":{"base":"many","starSpent":9,"giftIndex":2},"levelStatus":{"level":0,"playCount":4}}""");
        // Only base is lost from starInfo, the 9 and the 2 after it are read. A level of 0 is
        // raised to 1, and its playCount of 4 stays.
        Assert.Equal((true, 9, 2, 1, 4), (user.HasDamage, user.StarInfo.StarSpent, user.StarInfo.GiftIndex, user.LevelStatus.Level, user.LevelStatus.PlayCount));
        // 70 and int.MaxValue don't fit into an int. The sum stops at int.MaxValue instead of
        // turning negative.
        user.AddCash(int.MaxValue, TrackGotSource.none);
        user.AddProp(PropsType.Spoon, int.MaxValue, TrackGotSource.none);
        Assert.Equal((int.MaxValue, int.MaxValue), (user.Cash, user.GetProp(PropsType.Spoon)));
    }

    /// <summary>The first builds saved settings only.</summary>
    [Fact]
    public void Players_of_the_first_builds_begin_with_a_new_players_belongings()
    {
        // There is no dataVersion here, nor coins, level or props.
        var user = NewPlayer("""
            {"installTime":1700000000,"configVersion":0,"musicEnabled":false,"soundEnabled":true,"todayOnlineTime":"12.5",
            "lastLoginTime":"1714800000","adsPaid":false,"adsPaid1":false,
            "energyStatus":{"energy":2,"lastEnergyTime":"1714816800","unLimitEnergyRemainTime":0,"lastUnLimitEnergyTime":"0"},
            "loadingTipsStatus":{"loadingSkinIndex":2,"loadingSkinIndexChangedTimes":1}}
            """);
        // Settings come from the old save, while the next check finds the 500 coins, level 1 and 3
        // start props of a new player.
        Assert.Equal((1700000000, 2, false, false), (user.InstallTime, user.loadingTipsStatus.SkinIndex, user.MusicEnabled, user.adsPaid));
        Assert.Equal((500, 1, 3), (user.Cash, user.LevelStatus.Level, user.GetStartProp(StartPropType.Stripe)));
        // The 2 energy of the old save must last through a recovery, not be replaced by a new
        // player's amount.
        user.EnergyStatus.RecoverLife(false);
        Assert.Equal((2, 1800), (user.EnergyStatus.Energy, user.EnergyStatus.lastEnergyCount));
    }

    /// <summary>A neighbour's save must not touch what only the current player has, and keeps its own.</summary>
    [Fact]
    public void Reading_another_player_leaves_the_current_one_alone()
    {
        var user = NewPlayer(FromNewerBuild);
        // The text has to be taken before the other player is read, as it is the measure for the
        // last check.
        var (before, resets) = (Text(user), 0);
        EventManager.RegisterEvent<UserModel>(UserModel.USER_MODEL_RESET_EVENT, _ => resets++);
        // Counts how often a change of the coins is announced. Reading the other player's 3 coins
        // must not announce any, or displays of the current player would follow them.
        var cash = Count(ModelPropKey.UserCash);
        var other = Read("""{"dataVersion":8,"cash":3,"levelStatus":{"level":5},"tasksUpdate":{"taskStarNum":50},"bonusData":{"maxLevel":4},"mailData":{"x":1}}""");
        // The reset event does come once. It carries the model it is about, so a listener can tell
        // the two players apart.
        Assert.Equal((0, 0, 1), (other.avataId, cash(), resets));
        Assert.Contains("""
            "bonusData":{"maxLevel":4}
            """, Text(other, UserDataSerializeType.ServerFull));
        // The other save has its own values for cash, level, tasksUpdate, bonusData and mailData,
        // so anything shared between the two models would show up here.
        Assert.Equal(before, Text(user));
    }
}
