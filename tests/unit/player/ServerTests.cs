/*
 * Plays the game server against GameServerHelper. A test asks for something, reads what was sent
 * from Asked or Commands, and hands back a code and JSON with Answer, where 0 is success. Queued
 * requests leave as the runner's time advances, so tests move it on before they look. The tests go
 * from the form of single requests and the effect of answers to the offline queue, the choice
 * between two saves, award links and addresses.
 */
using Brisklume;
using WqKit;

namespace PlayerTests;

/// <summary>What the game server is asked and told, and what becomes of its answers.</summary>
public sealed class ServerTests : PlayerTest
{
    /// <summary>
    /// Requests draw on these values: level 8 is sent as 7 passed levels, and the friend list's
    /// time "17" goes out as lastUpdateTime.
    /// </summary>
    const string Save = """
        {"dataVersion":8,"devId":"d","fbId":"f","levelStatus":{"level":8},"getFriendListLastAccectTime":"17","tasks":{"T_Sweep":{"status":3},"T_BedroomCleanWishtree":{"status":3}}}
        """;
    /// <summary>
    /// Sent messages are compared as text, so devId has to stand before fbId.
    /// </summary>
    const string Me = "\"devId\":\"d\",\"fbId\":\"f\"";

    readonly UserModel _user;
    readonly FakeServer _server;

    /// <summary>
    /// Looked up at each use, because a test may destroy the helper and put another in its place.
    /// </summary>
    static GameServerHelper Helper => GameServerHelper.Instance!;

    /// <summary>
    /// The tuple is evaluated from left to right, so the player is loaded before the fake server is
    /// made.
    /// </summary>
    public ServerTests() => (_user, _server) = (NewPlayer(Save), new());

    /// <summary>The ids of the player stand for $ here.</summary>
    public static TheoryData<string, Action<GameServerHelper>> Requests => new()
    {
        { """userSyncCheck {$}""", server => server.SyncCurrUserData() },
        { """fbSync {"name":"Ann"}""", server => server.UploadCurrFacebookInfo("""{"name":"Ann"}""") },
        { """levelScores {"uids":["a"],"level":3}""", server => server.UpdateCurrUserFriendsLevelScores(3) },
        { "", server => server.UpdateCurrUserFriendsLevelScores(0) },
        { """sendGift {$,"receivers":["a","b"]}""", server => server.CurrUserSendGift(GameManager.Instance!.User!, ["a", "b"], _ => { }) },
        { """askGift {$,"friends":["a"]}""", server => server.CurrUserAskGift(GameManager.Instance!.User!, ["a"], _ => { }) },
        { """acceptGift {"fbid2":"d","acceptList":[{"fbid1":"a","time":5}]}""", server => server.CurrUserAcceptGift([new("a", FriendActionType.Accept, "", 5)]) },
        { """getInboxMessages {"fbid2":"d"}""", server => server.GetCurrUserInboxMessages() },
        { """getVisits {$}""", server => server.GetVisitCount() },
        { """tapTree {$,"vid":""}""", server => server.TapWishingTree() },
        { """uploadFeedback {$,"maxLevel":"7","ratingStars":"4","content":"!","lastCompleteTask":"T","time":1714816800}""", server => server.Rating(7, 4, "!", "T") },
        { """visit {$,"vid":"a"}""", server => server.CurrUserVisit("a") },
        { """getFrequentlyUpdateData {$}""", server => server.GetFrequentlyUpdateData() },
        { """getVaildActivityIDs {$,"timeZone":2,"level":7,"clientActivityIDs":[4]}""", server => server.GetVaildActivityIDs(Json("[4]")) },
        { """getActivityInfo {$,"timeZone":2,"activityIDs":[4]}""", server => server.GetActivityInfo(Json("[4]")) },
        { """getEventCRobotsInfo {$,"num":9}""", server => server.GetEventCRobotsInfo(9) },
        { """getMailList {$,"lastSendTime":50,"langCode":"en"}""", server => server.GetMailList(50) },
        { """acceptMail {$,"mailIdList":["m"]}""", server => server.ReplyMail(true, ["m"]) },
        { """refuseMail {$,"mailIdList":["m"]}""", server => server.ReplyMail(false, ["m"]) },
        { """getFriendList {$,"lastUpdateTime":"17"}""", server => server.GetFriendList() },
        { """requestFriend {$,"stranger":"x"}""", server => server.RequestFriend("x") },
        { "", server => server.RequestFriend("") },
        { """syncFbFriends {$,"fbFriends":["g"]}""", server => server.SyncFbFriends(["g"]) },
        { """deleteFriends {$,"friends":["a"]}""", server => server.DeleteFriend(GameManager.Instance!.User!.GetFriendModel("a")) },
        { "", server => server.DeleteFriend(new(GameManager.Instance!.User!, "a") { IsFbFriend = true }) },
        { """getUserGiftRecord {$}""", server => server.GetUserGiftRecord() },
        { """getUserFirstFacebookReward {$}""", server => server.GetUserFirstFacebookReward() },
        { """setUserFirstFacebookReward {$}""", server => server.SetUserFirstFacebookReward() },
        { """exchangeDeepLink {$,"hash":"k"}""", server => server.GetDeepLinkAward("k", (_, _) => { }) },
        { """getVisitsInfo {$,"type":1}""", server => server.GetVisitInfo() },
    };

    [Theory]
    [MemberData(nameof(Requests))]
    public void Each_request_says_what_it_is_about(string expected, Action<GameServerHelper> ask)
    {
        // Some requests look up friend "a", who has to exist before they are made.
        _user.AddFriendModel("a");
        ask(Helper);
        Runner.Advance(0.3);
        // An empty expectation means that nothing may be sent, as for level 0, an empty stranger
        // or the deletion of a Facebook friend.
        Assert.Equal(expected.Replace("$", Me), _server.Asked);
    }

    [Fact]
    public void A_message_tells_which_game_it_comes_from()
    {
        Assert.Equal($$"""{"a":"é","cmd":"visit","time":"1714816800","buildVersion":"{{Device.AppVersion}}","store":"GooglePlay"}""",
            Json(new GameServerRequestItem(new(GameServerRequestCmd.visit, """{"a":"\u00e9"}""")).GetMessage()) is var sent ? WqJSON.Serialize(sent, false) : "");
    }

    /// <summary>What the player has after an answer, written as in the save.</summary>
    public static TheoryData<Action<GameServerHelper>, string, string> Answers => new()
    {
        { server => server.GetFrequentlyUpdateData(), "{$,\"adsPaid\":true,\"got1stFbConnGift\":true}", "\"adsPaid\":true,\"adsPaid1\":false" },
        { server => server.GetFriendList(), """{"lastUpdateTime":"20","friendList":[{"uid":"b","level":3}]}""", "\"getFriendListLastAccectTime\":\"20\"" },
        { server => server.GetUserGiftRecord(), "{$,\"sentList\":[\"a\"]}", "\"giftSended\":true,\"giftAsked\":false" },
        { server => server.GetUserGiftRecord(), "{$,\"askedList\":[\"a\"]}", "\"giftSended\":false,\"giftAsked\":true" },
        { server => server.GetVisitCount(), """{"visits":12}""", "\"currentVisitCount\":12" },
        { server => server.GetVisitInfo(), """{"visitsInfo":[{"type":1,"visits":30,"visitsAdd":0}]}""", """[{"type":1,"visits":30,"visitsAdd":30}]""" },
    };

    [Theory]
    [MemberData(nameof(Answers))]
    public void Answers_reach_the_player(Action<GameServerHelper> ask, string answer, string expected)
    {
        _user.AddFriendModel("a");
        (answer, var before) = (answer.Replace("$", Me), Text(_user));
        // If the expected text were there already, the last check would pass without any answer
        // having been used.
        Assert.DoesNotContain(expected, before);
        ask(Helper);
        // A failing code must leave the whole save as it was, although the JSON that comes with it
        // is complete.
        _server.Answer(7, answer);
        Assert.Equal(before, Text(_user));
        // Answers that carry the ids are also tried with a different devId: even with code 0 they
        // must change nothing, since they belong to another player.
        if (answer.Contains(Me))
        {
            ask(Helper);
            _server.Answer(0, answer.Replace("\"d\"", "\"somebody else\""));
            Assert.Equal(before, Text(_user));
        }
        ask(Helper);
        _server.Answer(0, answer);
        // The visitsInfo row arrives with visitsAdd 0 and is stored with 30, so that number is
        // worked out on the device and not copied.
        Assert.Contains(expected, Text(_user));
    }

    [Fact]
    public void Lives_from_friends_wait_in_the_letter_box()
    {
        Helper.GetCurrUserInboxMessages();
        // The second entry is empty. It is kept all the same, under the sender "".
        _server.Answer(0, """{"sendGiftList":[{"fbid1":"a","type":"Energy-None","time":5},{}]}""");
        Assert.Equal(("Energy-None", 5, true), (_user.GetFriendMessage("a")!.type, _user.GetFriendMessage("a")!.time, _user.GetFriendMessage("") != null));
    }

    [Fact]
    public void One_question_for_friends_at_a_time_and_the_next_follows_its_answer()
    {
        // Three calls leave one request open. After the failure there is one again, and after the
        // success there is none, because the gift record is asked for instead: three calls make
        // two requests.
        for (var i = 0; i < 3; i++) Helper.GetFriendList();
        Assert.Equal("getFriendList", _server.Commands);
        _server.Answer(5);
        Assert.Equal("getFriendList", _server.Commands);
        _server.Answer(0, """{"friendList":[]}""");
        Assert.Equal("getUserGiftRecord", _server.Commands);
        // The delayed question goes out after its second has passed, even though the gift record
        // is still unanswered.
        Helper.GetFriendListDelay(1);
        Runner.Advance(1.1);
        Assert.Equal("getUserGiftRecord getFriendList", _server.Commands);
    }

    [Fact]
    public void A_visit_begins_with_the_answer_or_without_one_after_seven_seconds()
    {
        var visits = new List<string?>();
        // When no answer came the event carries null, and the list then gets a null entry.
        EventManager.RegisterEvent<WqJSONObject?>(GameServerHelper.VisitFinishedEvent, answer => visits.Add(answer?.GetString("name", "")));
        Helper.CurrUserVisit("a");
        // Ignored, because the first visit is still waiting for its answer.
        Helper.CurrUserVisit("b");
        Assert.Equal("visit", _server.Commands);
        _server.Answer(0, """{"name":"Bo"}""");
        Assert.Equal(["Bo"], visits);

        // With the game's time scale at 0 the seven seconds must still run out, or a paused game
        // would wait for the visit without end.
        Clock.Scale = 0;
        Helper.CurrUserVisit("a");
        Runner.Advance(6.9);
        Assert.True(Helper.IsCurrUserVisiting);
        Runner.Advance(0.2);
        // At 6.9 + 0.2 = 7.1 seconds the visit has already begun without an answer. This one must
        // not raise the event a second time.
        _server.Answer(0, """{"name":"too late"}""");
        Assert.Equal(["Bo", null], visits);
        // Both visits count, including the one that got no answer.
        Assert.Equal((2, false), (_user.visitOtherCount, Helper.IsCurrUserVisiting));
    }

    // ---- what waits until the server has heard it

    [Fact]
    public void What_the_server_has_to_hear_outlives_the_game()
    {
        // Without a sender the three requests stay in the queue, which is then written to the
        // offline file.
        Helper.Sender = null;
        foreach (var id in "abc") Helper.RequestFriend($"{id}");
        Step(2);
        var file = Folders.Data + Helper.offlineFile;
        // The field name can't be found in the file, so the queue is not stored as plain JSON.
        Assert.DoesNotContain("stranger", File.ReadAllText(file));
        Helper.DestroyNow();
        Assert.Null(GameServerHelper.Instance);

        // A new helper takes up the queue from the file, as after a restart, and begins with the
        // oldest request.
        new SceneObject("again").Add<GameServerHelper>();
        var server = new FakeServer();
        Runner.Advance(0.3);
        Assert.EndsWith("\"stranger\":\"a\"}", server.Asked);
        // Whatever failed stays the first, and is tried again after five seconds.
        server.Answer(7);
        Runner.Advance(4.9);
        Assert.Equal("", server.Asked);
        Runner.Advance(0.2);
        Assert.EndsWith("\"stranger\":\"a\"}", server.Asked);
        // The server will never take this one.
        server.Answer(-2);
        // With -2 "a" leaves the queue and "b" is next. The test allows the pause of a failure
        // here, whereas after a success "c" follows within 0.3 seconds.
        Runner.Advance(5.1);
        Assert.EndsWith("\"stranger\":\"b\"}", server.Asked);
        server.Answer(0);
        Runner.Advance(0.3);
        Assert.EndsWith("\"stranger\":\"c\"}", server.Asked);
        server.Answer(0);
        Step(2);
        // The file has to be emptied as well, or the next start would repeat requests that are
        // already settled.
        Assert.Empty(FileUtil.SafeBinartFormatterReadList<string>(file));
    }

    [Fact]
    public void A_queue_that_can_not_be_written_is_tried_again()
    {
        Helper.Sender = null;
        Helper.RequestFriend("a");
        // A directory at the file's path makes the write fail, which is reported once.
        Directory.CreateDirectory(Folders.Data + Helper.offlineFile);
        Step(2);
        Assert.Single(Errors);
        Directory.Delete(Folders.Data + Helper.offlineFile);
        // No new request is made here: the pending write is tried again by itself once five
        // seconds have passed.
        Runner.Advance(5.1);
        Assert.Single(FileUtil.SafeBinartFormatterReadList<string>(Folders.Data + Helper.offlineFile));
    }

    // ---- one save in two places

    /// <summary>The player is on level 8, with save number 3 of configuration 900000250.</summary>
    [Theory]
    [InlineData("""{"levelStatus":{"level":7},"syncNum":9}""", "save")]
    [InlineData("""{"levelStatus":{"level":8},"syncNum":3}""", "save")]
    [InlineData("""{"levelStatus":{"level":8},"syncNum":4}""", "user")]
    [InlineData("""{"levelStatus":{"level":9}}""", "user")]
    [InlineData("""{"configVersion":900000299}""", "save")]
    [InlineData("""{"configVersion":900000300}""", "")]
    [InlineData("""{"dataVersion":9}""", "")]
    [InlineData("""{}""", "save")]
    public void The_save_that_is_further_wins(string copy, string next)
    {
        // The level decides before the number: 7 with number 9 loses to 8, and 9 without a number
        // wins. At level 8 on both sides number 4 beats 3, while an equal 3 lets the device
        // upload. Configuration 900000299 still leads to an upload, but 900000300 or data version
        // 9 ends the exchange with no further request.
        var user = NewPlayer("""{"dataVersion":8,$,"configVersion":900000250,"syncNum":3,"syncIsDirty":true,"levelStatus":{"level":8}}""".Replace("$", Me));
        _server.Forget();
        Assert.True(Helper.SyncCurrUserData());
        // A second call is refused while the first check is open.
        Assert.False(Helper.SyncCurrUserData());
        // The ids go in right after the opening brace. The empty object gets no comma, which would
        // make the JSON invalid.
        _server.Answer(0, copy.Insert(1, copy == "{}" ? Me : Me + ","));
        Assert.Equal((next, next != ""), (_server.Commands, Helper.IsSyncing));

        // A player who has left has no one to ask: what is older goes.
        _server.Forget();
        user.LoginPlatform = PlatformType.Facebook;
        user.SyncIsDirty = true;
        // A player queued this way is compared through "user" at once, without userSyncCheck. If
        // the server's copy is further, nothing follows; otherwise the same cases as above lead to
        // "save".
        Helper.AddOfflineSyncUser(user);
        Runner.Advance(0.3);
        Assert.Equal("user", _server.Commands);
        _server.Answer(0, copy);
        Assert.Equal(next == "save" ? "save" : "", _server.Commands);
    }

    [Fact]
    public void An_upload_counts_when_the_server_has_it()
    {
        _user.AddCash(5, TrackGotSource.IAP);
        // The first round fails with code 4, so the save stays dirty and the number -1. The second
        // succeeds and takes over number 6.
        foreach (var code in (int[])[4, 0])
        {
            Assert.True(Helper.SyncCurrUserData());
            _server.Answer(0, $"{{{Me}}}");
            // The dirty mark is already gone while the upload is open; a failing answer has to
            // bring it back, or the change would not be sent again.
            Assert.Equal(("save", false), (_server.Commands, _user.SyncIsDirty));
            _server.Answer(code, $"{{{Me},\"syncNum\":6}}");
            Assert.Equal((code != 0, code == 0 ? 6 : -1), (_user.SyncIsDirty, _user.SyncNum));
        }
        // Nothing has changed since the upload, so the check ends the exchange without another
        // one.
        Helper.SyncCurrUserData();
        _server.Answer(0, $"{{{Me}}}");
        Assert.Equal(("", false), (_server.Commands, Helper.IsSyncing));

        // Killed right after that, the game still knows which copy is its own.
        Runner.Reset();
        // No save is passed in, so this reads the file the game wrote itself. Number 6 must have
        // reached it without waiting for a later save.
        Assert.Equal(6, NewPlayer().SyncNum);
    }

    [Fact]
    public void The_same_save_of_the_server_is_offered_once()
    {
        string Compare(int level)
        {
            // Answers the check with a server save of the given level and returns what is asked
            // next: "user" if that save is wanted, nothing if it is already known.
            Helper.SyncCurrUserData();
            _server.Answer(0, $"{{{Me},\"levelStatus\":{{\"level\":{level}}},\"cash\":5,\"star\":1}}");
            return _server.Commands;
        }
        Assert.Equal("user", Compare(20));
        // A failed download does not count as offered, so the same save is asked for again.
        _server.Answer(3);
        Assert.Equal("user", Compare(20));
        _server.Answer(0, $"{{{Me},\"levelStatus\":{{\"level\":20}}}}");
        Assert.Equal("", Compare(20));
        // Level 21 is a different save from the one already offered, so it is asked for anew.
        Assert.Equal("user", Compare(21));
        _server.Forget();
    }

    // ---- links

    [Theory]
    [InlineData("brisk://award/?key=k7&x=1", "k7")]
    [InlineData("brisk://award/path?a=1&key= k7 ", "k7")]
    [InlineData("brisk://award?key=k7", "")]
    [InlineData("award/?key=k7", "")]
    [InlineData("brisk://elsewhere/?key=k7", "")]
    [InlineData("", "")]
    public void The_key_in_a_link_is_exchanged_once_the_map_is_reached(string link, string key)
    {
        var links = DeepLink.Instance;
        links.OpenURL(link);
        Assert.False(links.TryGetAwards(out _, out _));
        links.Activate();
        Assert.False(links.TryGetAwards(out _, out _));
        // The key is taken when the scheme, the host "award" and a slash after it are all there;
        // further parameters and spaces around the key do no harm. A link without the slash or the
        // scheme, or with another host, sends nothing.
        Assert.Equal(key == "" ? "" : $"exchangeDeepLink {{{Me},\"hash\":\"{key}\"}}", _server.Asked);
    }

    [Fact]
    public void Rewards_of_a_link_are_handed_over_once()
    {
        var links = DeepLink.Instance;
        links.Activate();
        links.OpenURL("brisk://award/?key=k");
        links.TryGetAwards(out _, out _);
        // TryGetAwards has already sent the question, so a second one is refused while that is
        // open.
        Assert.False(links.TryRequestAwards());
        _server.Answer(9);
        // The failure did not use up the key: this call returns false but asks again, and the next
        // answer belongs to that new request.
        Assert.False(links.TryGetAwards(out _, out _));
        _server.Answer(0, """{"status":0,"reward":["UnlimitEnergy-None-30","Rocket-1","Prop-Spoon-3"]}""");
        Assert.True(links.TryGetAwards(out var status, out var awards));
        // The 30 of UnlimitEnergy becomes 30 * 60 = 1800, while Prop keeps its 3. "Rocket-1" lacks
        // a part and is left out with one error, without spoiling the others.
        Assert.Equal("0: UnlimitEnergy 1800, Prop 3", $"{status}: {string.Join(", ", awards!.Select(a => $"{a.type} {a.num}"))}");
        Assert.Equal(TrackGotSource.DeepLink, awards![0].trackSource);
        Assert.Single(Errors);
        // Handing the awards over clears them, and the used key is not asked about again.
        Assert.False(links.TryGetAwards(out _, out _));
        Assert.Equal("", _server.Commands);

        links.OpenURL("brisk://award/?key=spent");
        links.TryRequestAwards();
        _server.Answer(0, """{"status":6}""");
        // A status without rewards is still reported once, with null for the awards.
        Assert.True(links.TryGetAwards(out status, out awards) && status == 6 && awards == null);
    }

    // ---- addresses

    [Fact]
    public void Addresses_name_the_player_and_the_protocol()
    {
        (Helper.urlCommon, Helper.version) = ("https://game", 0);
        // Version 0 adds nothing to the path and 3 adds "/v3". An address set in the cheat panel
        // goes before urlCommon.
        Assert.Equal("https://game/gateway", Helper.GetUrl());
        (Helper.version, CheatPanel.diyGameServerURL) = (3, "http://127.0.0.1:1");
        Assert.Equal("http://127.0.0.1:1/gateway/v3", Helper.GetUrl());

        NewPlayer("""{"dataVersion":8,"devId":"a&b","fbId":"ü"}""");
        var asked = new List<string>();
        // Cuts off the 18 characters of the base address set above, leaving path and query.
        void Keep(Stage.WebRequest answer) => asked.Add($"{answer.Address[18..]} {answer.Succeeded}");
        Helper.GetUserTime(Keep);
        Helper.SetUserTimeOffset(-5, Keep);
        Helper.ResetUserTime(Keep);
        // These requests really go out and fail in their own time. The loop steps the runner up to
        // 5000 times, sleeping a millisecond each turn, until all three have reported.
        for (var i = 0; i < 5000 && asked.Count < 3; i++, Step()) Thread.Sleep(1);
        // Ids are percent-encoded, or the & in "a&b" would start a new parameter. Resetting sends
        // the devId alone. The order of arrival is open, so the list is sorted first.
        Assert.Equal(["/movetime?devId=a%26b&fbId=%C3%BC&timeLeap=-5 False", "/resettime?devId=a%26b False", "/time?devId=a%26b&fbId=%C3%BC False"], asked.Order());
    }
}
