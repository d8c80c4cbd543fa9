/*
 * Drives visits in the running game and checks what they show, what the player keeps and what is
 * put back afterwards. A test brings the map to a known state with Enter, goes to a house with
 * Arrive and returns with GoHome, which also asserts that the player's own map is in charge again.
 * Tests that want a particular answer set IsConnectActive, create a FakeServer and call StartVisit
 * themselves, then feed the answer or withhold it. Step, Runner.Advance and Until let the game run
 * between an action and its check.
 */
using Brisklume;
using PlayerTests;
using StartupTests;
using WqKit;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>Visits to neighbours: those whom the game makes up, and whatever a server might send.</summary>
public sealed class VisitTests : LaunchTest
{
    static VuzEnvController Env => VuzEnvController.current!;
    static MapManager Map => MapManager.Current!;
    static GameServerHelper Server => GameServerHelper.Instance!;

    void Enter()
    {
        EnterMap();
        Until(static () => Env.Status == VuzEnvStatus.Normal && !UIBoxOverlay.HasBox);
        // The tasks are finished directly on the user, which gives the tests a common start with
        // the entrance built. UpdateViews has to follow, so that the map is brought in line with
        // the changed statuses.
        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => task.StartsWith("T_Entrance", StringComparison.Ordinal))) User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        Map.UpdateViews();
        Runner.Advance(3);
        // The letter for new players.
        PressBack();
        Runner.Advance(2);
        Assert.False(UIBoxOverlay.HasBox);
        // The half second lets the list come in. The first test reads User.sortedFriend[0]
        // straight after Enter and would find nothing without it.
        Server.GetFriendList();
        Runner.Advance(0.5);
    }

    static void Arrive(string id)
    {
        // The second click does nothing.
        Env.StartVisit(id);
        Env.StartVisit("");
        // Waits for the status and for an uncovered screen, because tests tap signs right
        // afterwards.
        Until(static () => Env.Status == VuzEnvStatus.Visit && !UIManager.IsCovered);
        Runner.Advance(2);
    }

    static void Click(MapIndicatorObject sign)
    {
        // Aims 0.48 above the sign's origin in its own space and converts that to screen
        // coordinates, so the tap takes a finger's way through the input instead of calling a
        // handler.
        var at = Env.mapCamera.camera.ToScreen(sign.Object.ToWorld(new(0, 0.48f, 0)));
        Input.FeedTouch(0, TouchPhase.Began, at);
        Step(2);
        Input.FeedTouch(0, TouchPhase.Ended, at);
    }

    static void GoHome()
    {
        PressBack();
        PressBack();
        Until(static () => !Env.IsVisitAction && !UIManager.IsCovered);
        Runner.Advance(1);
        Assert.Equal((VuzEnvStatus.Normal, true, true), (Env.Status, Map.IsSelfMap, Env.mapCamera.Operable));
    }

    /// <summary>
    /// The visit counter is cut out because a visit rightly raises it: "visitOtherCount":0 goes
    /// from the text before, "visitOtherCount":1 from the text after, and what remains can be
    /// compared as a whole.
    /// </summary>
    static string Save => WqJSON.Serialize(User.SerializeToJson(UserDataSerializeType.Local), true).Replace($"\"visitOtherCount\":{User.visitOtherCount}", "");

    [Fact]
    public void A_neighbour_shows_his_house_and_gives_a_look_away()
    {
        Enter();
        var host = User.sortedFriend[0];
        // Look 3 is left out of the list, so the player lacks the very look that the host's door
        // will wear, while his own door wears 1.
        User.GetSkinGroupStatus("Entrance")!.DeserializeFromJson(WqJSON.Deserialize("""{"unlockedSkins":[1,2,4]}""", true)!);
        User.GetSkinStatus("FrontDoor").CurrSkin = 1;
        Map.UpdateViews();
        // These two objects are held through the whole test. The neighbour's house is shown on the
        // player's own map objects, so the same references must change on arrival and change back
        // at home.
        var (attic, door) = (Map.mapArea["Attic"], (MapEnviromentObject)Map.MapObjects["FrontDoor"]);
        Assert.Equal((false, 1), (attic.IsUnlock, door.CurrentSkinIndex));

        Arrive(host.Id);
        Assert.Equal((host.Name, true, 3), (Scenes.FindObject("Visit/Host/Content/Name")!.Get<Text>()!.Content, attic.IsUnlock, door.CurrentSkinIndex));
        // Seeing look 3 on the door must not unlock it; that happens only with the tap on its sign
        // further down.
        Assert.True(User.IsLockSkin("FrontDoor", 3));
        // The host is at home and goes about, the player's own people aren't there, and things answer.
        var me = Map.Host!;
        Assert.Equal([me], Map.Charactors.Values.Where(static who => who.Object.ActiveSelf));
        var from = me.Object.Position;
        Until(() => Vector3.Distance(from, me.Object.Position) > 1);
        Map.ClickObject("Fountain");
        Runner.Advance(0.5);
        Assert.Equal(LangConfig.Current.GetLangByKey("answer.Fountain"), Scenes.FindComponent<SpeechBubble>()?.text.Content);
        var sign = Map.Object.GetAllInChildren<MapIndicatorObject>().Single(static sign => sign.IsSeen && sign.Slot == "FrontDoor");
        Click(sign);
        Runner.Advance(1);
        Assert.False(sign.IsSeen);

        GoHome();
        Assert.True(Map.Host == null && Map.GetMapCharactorObject("C1")!.Object.ActiveSelf);
        // The attic is locked again and the door is back at 1, although look 3 is now unlocked: a
        // look that was given away is owned, but not put on.
        Assert.Equal((false, 1, false, 1), (attic.IsUnlock, door.CurrentSkinIndex, User.IsLockSkin("FrontDoor", 3), User.visitOtherCount));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_look_that_was_a_present_stays_where_it_is()
    {
        Enter();
        Arrive("neighbour8");
        var sign = Map.Object.GetAllInChildren<MapIndicatorObject>().First(static sign => sign.IsSeen && sign.unlockNoticeView.ActiveSelf);
        // During a visit Map.User is the host, so CurrSkin is the look his thing wears and not the
        // player's.
        var look = SkinConfig.Current.GetItem(sign.Slot, Map.User!.GetSkinStatus(sign.Slot).CurrSkin)!;
        Click(sign);
        Runner.Advance(0.5);
        var notice = Scenes.FindComponent<NoticeBubble>()!;
        Assert.Equal((true, LangConfig.Current.GetLangByKey($"skin.got.failed.visit.{look.unlockByVisit}"), false), (look.OnlyFromGifts, notice.text.Content, sign.IsSeen));
        // It has no tail, so it must be just where the sign was.
        Assert.InRange(notice.box.Rect!.At.Y + notice.box.Rect.Min.Y, 0, 60);
        GoHome();
        // The sign vanished on the tap just as it does for a look that is given, so the lock is
        // what tells the two cases apart.
        Assert.True(User.IsLockSkin(look.id, look.index));
        Assert.Empty(Errors);
    }

    /// <summary>Also where much stands close together, each look that can be had is seen.</summary>
    [Fact]
    public void No_sign_hides_another()
    {
        Enter();
        // With the living room finished too, more signs are due. The count below keeps the
        // comparison of pairs from passing on a short or empty list.
        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => task.StartsWith("T_Living", StringComparison.Ordinal))) User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        Map.UpdateViews();
        Arrive("neighbour8");
        var signs = Map.Object.GetAllInChildren<MapIndicatorObject>().Where(static sign => sign.IsSeen).ToList();
        Assert.True(signs.Count > 8);
        // Skipping i + 1 signs compares each pair once and no sign with itself; nine signs make 36
        // pairs.
        foreach (var (i, sign) in signs.Index())
            Assert.All(signs.Skip(i + 1), other =>
                Assert.True(Vector3.Distance(Env.mapCamera.WorldToCameraPoint(sign.Object.Position), Env.mapCamera.WorldToCameraPoint(other.Object.Position)) > 0.9f, $"{sign.Slot} and {other.Slot}"));
    }

    /// <summary>The cat. A neighbour who has only just begun has none, and her scene waits as long as his house is shown.</summary>
    [Fact]
    public void Whoever_tries_a_new_thing_goes_on_after_a_visit()
    {
        Enter();
        // The scene has to be under way before the visit starts, since the test is about a scene
        // that is interrupted. Its single actor is remembered to be looked for at home.
        CutsceneManager.Current!.Play(FeedbackConfig.Current.GetCutsceneFinishMapCutsceneId("EntranceWakeFountain"), CutsceneStartType.MapNext, trackable: false);
        var who = CutsceneManager.Current.Get(CutsceneStartType.MapNext)!.Actors.Single();
        TimeManager.Instance!.IsConnectActive = true;
        var server = new FakeServer();
        Env.StartVisit("x");
        server.Answer(0, """{"vid":"x"}""");
        Until(static () => Env.Status == VuzEnvStatus.Visit && !UIManager.IsCovered);
        // Twenty seconds give the scene time to run on by mistake; it must still be pending when
        // the player leaves.
        Runner.Advance(20);
        Assert.True(CutsceneManager.Current.Has(CutsceneStartType.MapNext));
        GoHome();
        Assert.True(Map.GetMapCharactorObject(who) is { Object.ActiveSelf: true });
        Until(static () => !CutsceneManager.Current!.Has(CutsceneStartType.MapNext));
    }

    /// <summary>
    /// The answers go from a bare id through wrong types to unknown names, numbers out of range and
    /// fields of the player's own save. Each must still lead to a visit that can be left. Had cash
    /// of 999999 reached the player, for instance, the two saves would differ.
    /// </summary>
    [Theory]
    [InlineData("""{"vid":"x"}""")]
    [InlineData("""{"vid":{"a":[]},"skins":5}""")]
    [InlineData("""{"vid":"x","dataVersion":99,"tasks":[[]],"skins":{"Fountain":{"currSkin":-7},"FrontDoor":null}}""")]
    [InlineData("""
        {"vid":"x","dataVersion":2,"tasks":{"T_EntranceSweepPath":{"status":"?"},"T_None":{"status":3}},"skins":{"Fountain":{"currSkin":99},"No_Such":{"currSkin":[]}},
        "objNames":{"P0":{}},"levelStatus":[],"cash":999999,"mailData":{"mails":[{}]},"starInfo":{"base":900},"bonusData":7,"tasksUpdate":[1],"friendModels":{"y":{}},
        "musicEnabled":false,"devId":"thief","fbId":"thief","PurchaseData":{"a":1},"versionRewards":["x"],"completedTutorialIds":[1],"avatarId":-1,"lastMap":7,"language":"de"}
        """)]
    public void Nothing_of_a_strange_answer_stays_with_the_player(string answer)
    {
        Enter();
        TimeManager.Instance!.IsConnectActive = true;
        // The save is taken before StartVisit, so that anything the answer changes falls between
        // the two texts.
        var (server, before) = (new FakeServer(), Save);
        Env.StartVisit("x");
        server.Answer(0, answer);
        Until(static () => Env.Status == VuzEnvStatus.Visit && !UIManager.IsCovered);
        Runner.Advance(2);
        GoHome();
        Assert.Equal(before, Save);
    }

    [Fact]
    public void When_nobody_opens_the_player_stays_at_home()
    {
        Enter();
        TimeManager.Instance!.IsConnectActive = true;
        // This server is never given an answer to send, so the wait below ends only when the game
        // gives up by itself and shows a box.
        _ = new FakeServer();
        Env.StartVisit("x");
        Until(static () => !Env.IsVisitAction && UIBoxOverlay.HasBox);
        Assert.Equal((VuzEnvStatus.Normal, true), (Env.Status, Map.IsSelfMap));
    }

    /// <summary>The five who said hello, and whoever is met; who was left stays away.</summary>
    [Fact]
    public void Strangers_become_friends_and_give_a_life_for_a_life()
    {
        Enter();
        Arrive("");
        // The test doesn't choose whom it meets, so the id is read while the visit lasts and used
        // for the checks at home.
        var met = Env.visitId;
        Assert.Equal((5, VisitFriendType.ServerRandom), (User.GetFriendCount(), Env.VisitFriendType));
        Scenes.FindObject("Visit")!.Get<MapUIVisit>()!.OnAddClick();
        GoHome();
        Server.GetFriendList();
        Runner.Advance(1);
        Assert.True(User.IsFriend(met) && User.GetFriendCount() == 6);

        var left = User.sortedFriend[0];
        Server.DeleteFriend(left);
        // Clearing the models makes the next list fill them afresh; otherwise the count could come
        // from what was still in memory.
        User.ClearFriendModels();
        Runner.Advance(1);
        Server.GetFriendList();
        Runner.Advance(1);
        Assert.True(!User.IsFriend(left.Id) && User.GetFriendCount() == 5);

        User.AskGift([met], SysteItemType.Energy, 0, SocialTrackSource.AskGiftPanel, static _ => { });
        Runner.Advance(1);
        Assert.Equal((0, true), (Letters(), User.GetFriendModel(met)!.GiftAsked));
        var now = Clock.Now;
        // The answer to the request takes time: no letter has come at first, and one is there
        // twenty minutes later.
        Clock.Wall = () => now.AddMinutes(20);
        Assert.Equal(1, Letters());
        // Lives are taken off before the letter is accepted, so that the one it brings can be
        // seen: 5 - 3 + 1 = 3.
        User.EnergyStatus.ReduceEnergy(3);
        MailManager.current.Accept(met);
        Runner.Advance(1);
        Assert.Equal((3, 0), (User.EnergyStatus.Energy, Letters()));

        static int Letters()
        {
            // Asks for the list anew and gives it a second to come in, so the count isn't that of
            // an earlier request.
            MailManager.current.RequestMailList(false);
            Runner.Advance(1);
            return MailManager.current.GetMailListByType(MailBoxUI.TabType.Gift).Count;
        }
    }
}
