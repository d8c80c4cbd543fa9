/*
 * Checks how UserModel keeps the social side of a save: the friend list, gifts and messages, click
 * limits, visit counts and made-up neighbours. A test builds a player from an empty or written
 * save, feeds him lists made from JSON, and reads the result back through queries or the saved
 * text. The stamp getFriendListLastAccectTime decides what an answer does: at "-1" it replaces the
 * friends, at another value such as "17" it is merged into them.
 */
using Brisklume;
using WqKit;

namespace PlayerTests;

public sealed class FriendTests : PlayerTest
{
    static List<WqJSONObject> List(string json) => Json(json).list!.ConvertAll(entry => entry!);

    static string Sorted(UserModel user) => string.Join(' ', user.sortedFriend.Select(friend => friend.Id));

    [Fact]
    public void The_first_answer_is_the_whole_list_and_later_ones_are_changes()
    {
        var (user, changes) = (NewPlayer(), 0);
        EventManager.RegisterEvent<UserModel>(UserModel.FRIEND_LIST_CHANGE_EVENT, _ => changes++);
        user.AddFriendModel("old");
        // The entry without a uid is dropped, and "old" goes because the first answer replaces the
        // list. Adding "old" and taking the answer raise one event each, hence 2.
        user.UpdateFriendModels(List("""[{"uid":"a","level":3,"name":"Bo"},{"level":"many"},{"uid":"b"},{"uid":"c","level":30,"isFbFriend":true,"fbId":"f"}]"""));
        Assert.Equal(("c a b", 2, 1), (Sorted(user), changes, user.GetFBFriendCount()));

        // With a stamp set, an empty or null answer means that nothing has changed, so no event is
        // raised.
        user.getFriendListLastAccectTime = "17";
        user.UpdateFriendModels([]);
        user.UpdateFriendModels(null);
        Assert.Equal(2, changes);
        user.UpdateFriendModels(List("""[{"uid":"b","level":9}]"""));
        Assert.Equal("c b a", Sorted(user));
        Assert.True(user.IsFBFriendFbId("f") && !user.IsFBFriendFbId("") && user.GetFriendModelBaseOnFbId("f")!.Id == "c" && !user.IsFBFriendUid(""));

        Assert.True(user.DeleteFriend(user.GetFriendModel("b")!));
        // A friend who isn't in the list is refused without an event. The merge, the one real
        // deletion and the emptying below bring the count from 2 to 5.
        Assert.False(user.DeleteFriend(new FriendModel(user, "x")));
        user.getFriendListLastAccectTime = "-1";
        user.UpdateFriendModels([]);
        Assert.Equal(("", 5), (Sorted(user), changes));
    }

    /// <summary>Every twelve hours the whole list is due, counted from now when the clock was set back.</summary>
    [Theory]
    [InlineData(-1, 43200, "17")]
    [InlineData(100, 100, "17")]
    [InlineData(43200, 43200, "17")]
    [InlineData(43201, 43200, "17")]
    [InlineData(-5, 43200, "-1")]
    public void The_whole_list_comes_again(int due, int next, string stamp)
    {
        var now = Noon.ToUnixTimeSeconds();
        // A due of -1 is written as it stands and means that no time is set; the others are
        // offsets from now. A time up to 43200 seconds (12 * 3600) ahead is kept, and 43201 is
        // pulled back to that limit without touching the stamp. Only a time that has passed, such
        // as -5, resets the stamp to "-1".
        var user = NewPlayer($"{{\"dataVersion\":8,\"getFriendListLastAccectTime\":\"17\",\"nextTimeResetGetFriendListTime\":{(due == -1 ? -1 : now + due)}}}");
        user.RefreshNextTimeResetGetFriendListTime();
        Assert.Equal(stamp, user.getFriendListLastAccectTime);
        Assert.Contains($"\"nextTimeResetGetFriendListTime\":{now + next},", Text(user));
    }

    [Fact]
    public void Friends_who_have_been_asked_or_sent_lives_are_left_out()
    {
        var user = NewPlayer();
        user.UpdateFriendModels(List("""[{"uid":"a","level":3,"isFbFriend":true},{"uid":"b","level":2},{"uid":"c","level":1}]"""));
        user.UpdateGiftSended(List("""["a","","x"]"""));
        user.UpdateGiftAsked(List("""["b"]"""));
        user.UpdateGiftAsked(null);
        string Of(FriendActionType action, FriendType type = FriendType.All) => string.Join(' ', user.GetFriendsByType(action, type).Select(friend => friend.Id));
        // Send leaves out a, who was sent a life, and Ask leaves out b, whose mark survives the
        // null above. PB leaves out the Facebook friend a, so only c remains.
        Assert.Equal(("b c", "a c", "", "a b c", "a", "c"), (Of(FriendActionType.Send), Of(FriendActionType.Ask), Of(FriendActionType.Accept),
            Of(FriendActionType.None), Of(FriendActionType.None, FriendType.Facebook), Of(FriendActionType.Ask, FriendType.PB)));
    }

    /// <summary>Whoever waits for a gift always hears of its end.</summary>
    [Fact]
    public void Gifts_that_fail_can_be_tried_again()
    {
        var user = NewPlayer();
        // Without a sender the requests fail. The callers hear false, the friend's wait ends once,
        // and neither mark is set, so the same friend can be chosen again.
        GameServerHelper.Instance!.Sender = null;
        user.AddFriendModel("a");
        var (friend, answers, ended) = (user.GetFriendModel("a")!, new List<bool>(), 0);
        friend.waitingServerOverEvent += () => ended++;
        friend.WaitingServer = true;
        user.SendGift(friend, SysteItemType.Energy, 0, SocialTrackSource.SocialPanel);
        user.SendGift(["a"], SysteItemType.Energy, 0, SocialTrackSource.SendGiftPanel, answers.Add);
        user.AskGift(["a"], SysteItemType.Energy, 0, SocialTrackSource.AskGiftPanel, answers.Add);
        Assert.Equal([false, false], answers);
        Assert.Equal((false, false, false, 1), (friend.GiftSended, friend.GiftAsked, friend.WaitingServer, ended));
    }

    [Fact]
    public void Messages_wait_until_they_are_answered()
    {
        var (user, told) = (NewPlayer(), Count(ModelPropKey.FriendsAction));
        var (lives, coins) = (new MessageInfo("a", FriendActionType.Accept, "Energy-None", 5), new MessageInfo("b", FriendActionType.Accept, "Diamond-None", 6));
        user.UpdateFriendsByType(FriendActionType.Accept, [lives, coins]);
        Assert.Same(coins, user.GetFriendMessage("b"));
        Assert.True(user.AcceptGift(lives, TrackGotSource.MailSend));
        user.EnergyStatus.FullEnergy();
        // A life is refused once the lives are full, while coins are still taken.
        Assert.True(!user.AcceptGift(lives, TrackGotSource.MailSend) && user.AcceptGift(coins, TrackGotSource.MailSend));
        user.RemoveMessageInfo(coins);
        user.RemoveMessageInfo(coins);
        Assert.Equal((null, 2), (user.GetFriendMessage("b"), told()));
    }

    [Fact]
    public void The_same_click_counts_again_after_two_hours()
    {
        var user = NewPlayer();
        user.UpdateClickAction("ask");
        // The limit is shortened after the click was recorded and still applies to it. Each action
        // waits for itself: "send" is free while "ask" is blocked.
        user.clickActionLimitTime = 1;
        Assert.True(user.ClickActionAble("send"));
        Assert.False(user.ClickActionAble("ask"));
        Runner.Advance(1.01);
        Assert.True(user.ClickActionAble("ask"));
    }

    [Fact]
    public void Visits_are_new_until_they_are_shown()
    {
        var user = NewPlayer();
        // The first count only sets the mark from which new visits are counted, so 5 gives 0, and
        // 8 then gives 8 - 5 = 3.
        user.currentVisitCount = 5;
        Assert.Equal(0, user.NewVisitCount);
        user.currentVisitCount = 8;
        Assert.Equal(3, user.NewVisitCount);
        user.ResetlastVisitCount();
        Assert.Equal(0, user.NewVisitCount);
    }

    const string Furnished = """
        {"dataVersion":8,"tasks":{"T_Sweep":{"status":3}},"visitsInfo":[{"type":1,"visits":120}],
        "skins":{"Sofa":{"unlockedSkins":[1],"currSkin":1},"Lamp":{"unlockedSkins":[1,2],"currSkin":1},"Door":{"currSkin":1}}}
        """;

    [Fact]
    public void A_made_up_neighbour_is_as_far_as_the_player_but_has_furnished_otherwise()
    {
        var user = NewPlayer(Furnished);
        var shown = new HashSet<string>();
        for (var i = 0; i < 200; i++)
        {
            var neighbour = user.GenerateVisit(user, "");
            var skins = (Sofa: neighbour.GetSkinStatus("Sofa").CurrSkin, Lamp: neighbour.GetSkinStatus("Lamp").CurrSkin);
            shown.Add($"{skins.Sofa}{skins.Lamp}{(neighbour.IsNoticeSkin("Sofa") ? "!" : "")}");
            Assert.True(neighbour.IsActive("T_Sweep") && !neighbour.CurrUser && neighbour.avataId is >= 1 and <= 15);
            Assert.Equal((-1, false), (neighbour.GetSkinStatus("Door").CurrSkin, neighbour.IsNoticeSkin("Lamp")));
            Assert.InRange(neighbour.GetDataModel<WishingTreeModel>()!.GetVisitsNum(WishingTreeModel.WishTreeType.House), 51 + 5 * 10, 200);
        }
        // Each pair is the Sofa's skin, then the Lamp's, gathered over 200 random draws. 11 is
        // missing because the player has furnished that way himself. Sofa 2 and 3 are marked since
        // he hasn't unlocked them; both Lamp skins are his.
        Assert.Equal("12 21! 22! 31! 32!", string.Join(' ', shown.Order()));

        // The text names a piece and a skin, which the neighbour then has for certain; the Sofa
        // isn't marked this time.
        var asked = user.GenerateVisit(user, "Lamp_9");
        Assert.Equal((9, true, false), (asked.GetSkinStatus("Lamp").CurrSkin, asked.IsNoticeSkin("Lamp"), asked.IsNoticeSkin("Sofa")));
    }

    [Fact]
    public void A_neighbour_shows_what_the_player_could_take_home()
    {
        var user = NewPlayer(Furnished);
        var neighbour = Read("""{"dataVersion":8,"skins":{"Sofa":{"currSkin":3},"Lamp":{"currSkin":2},"Door":{"currSkin":99},"Fountain":{"currSkin":1}}}""");
        // Only Sofa 3 is marked: the player has Lamp 2 already, and his save holds no Fountain.
        // Door 99 is put back to 1.
        neighbour.UpdateNoticeSkin(user);
        Assert.Equal("Sofa", string.Join(' ', ((string[])["Sofa", "Lamp", "Door", "Fountain"]).Where(neighbour.IsNoticeSkin)));
        Assert.Equal(1, neighbour.GetSkinStatus("Door").CurrSkin);
    }

    /// <summary>Taps beyond the last form of the tree, in the table or without one.</summary>
    [Theory]
    [InlineData(0, 25, 50)]
    [InlineData(50, 101, 200)]
    [InlineData(100_000, 101, 200)]
    public void A_neighbours_tree_has_grown_like_the_players(int visits, int from, int to)
    {
        var user = Read($"{{\"dataVersion\":8,\"visitsInfo\":[{{\"type\":1,\"visits\":{visits}}}]}}");
        for (var i = 0; i < 50; i++) Assert.InRange(user.RandomGeneratedPlayerWishingTreeTapsCount(WishingTreeModel.WishTreeType.House), from, to);
        Assert.Equal(0, user.RandomGeneratedPlayerWishingTreeTapsCount(WishingTreeModel.WishTreeType.InVaild));
    }
}
