/*
 * Opens the boxes about lives, names, portraits, saves and neighbours on a real canvas and works
 * them as a player would. A test shows a box, lets time pass with Runner.Advance so that it can
 * open, clicks or types, and then compares the player's data with the open layers. The constructor
 * prepares the game and a FakeServer, whose requests stay open until the test answers them. Clock,
 * language, player and managers are shared static state, so the order of the steps within a test
 * matters.
 */
using Brisklume;
using WqKit;

namespace PlayerTests;

/// <summary>The boxes about the player and the neighbours, used with mouse and keyboard.</summary>
public sealed class PlayerBoxTests : UiTests.BoxTest
{
    /// <summary>
    /// Looked up on each use, since InitUser runs again in one test and a kept reference could
    /// point to an earlier player.
    /// </summary>
    static UserModel User => GameManager.Instance!.User!;

    readonly FakeServer _server;

    public PlayerBoxTests()
    {
        // OpenPacks reports success as null. The player exists only after InitUser, so filling his
        // lives comes last; the tests count down from those five.
        Assert.Null(GameConfig.Instance!.OpenPacks());
        LangConfig.Current.Init();
        CommonConfig.Instance.Init();
        Directory.CreateDirectory(Folders.Data);
        Assets.Find<SceneObject>("ConnectingServer")!.Clone(Canvas);
        GameManager.Instance!.InitUser();
        TimeManager.Instance!.IsConnectActive = true;
        _server = new();
        User.EnergyStatus.FullEnergy();
    }

    static T Top<T>() where T : class => Holder.GetInChildren<T>()!;

    static void Write(string text)
    {
        Input.FeedText(text);
        // The fed text is taken in during a frame, so one has to pass before the field is read.
        Step();
    }

    /// <summary>
    /// Levels fall from 899 as the uids rise from 1, so friend 1 is first in the sorted list and
    /// the place of an item tells its uid.
    /// </summary>
    static void Befriend(int count) => User.UpdateFriendModels([.. Enumerable.Range(1, count).Select(i => WqJSON.Deserialize($$"""{"uid":"{{i}}","level":{{900 - i}}}""", true)!)]);

    // ---- lives

    [Fact]
    public void Missing_lives_can_be_bought()
    {
        User.EnergyStatus.ReduceEnergy(3);
        Manager.ShowEnergyBox(new(), PopupPanelWayType.Normal);
        Runner.Advance(1);
        var hearts = Holder.Children[^1].Find("Panel/Hearts")!;
        Assert.Equal((5, 2), (hearts.Children.Count, hearts.Children.ToArray().Count(h => h.Find("Full")!.Active)));
        Click("Panel/Countdown/Buttons/Fill");
        // The second click hits a box that is already closing and must not charge again: 500 - 250
        // = 250 is left, not 0.
        Click("Panel/Countdown/Buttons/Fill");
        Assert.Equal((250, 5), (User.Cash, User.EnergyStatus.Energy));
        Runner.Advance(0.6);
        Assert.Equal("", Layers());

        Manager.ShowEnergyBox(new(), PopupPanelWayType.Normal);
        Runner.Advance(1);
        Assert.False(Holder.Children[^1].Find("Panel/Countdown")!.Active);
        Click("Panel/Full/Buttons/OK");
        Runner.Advance(0.6);
        Assert.Equal("", Layers());
    }

    /// <summary>Behind the box there may be nothing: a level that was just lost.</summary>
    [Fact]
    public void Who_can_not_pay_for_lives_finds_the_box_again_behind_the_shop()
    {
        // One coin short of the price of 250. The lack of coins opens the shop, which takes the
        // place of the box, and closing it brings the box back with nothing spent.
        User.CashBase = 249;
        User.EnergyStatus.Energy = 0;
        Manager.ShowEnergyBox(new(typeof(LevelStart)), PopupPanelWayType.Normal);
        Runner.Advance(1);
        Click("Panel/Countdown/Buttons/Fill");
        Runner.Advance(1);
        Assert.Equal("# DiamondShop", Layers());
        Holder.GetInChildren<DiamondShopBox>()!.ClickClose();
        Runner.Advance(1);
        Assert.Equal(("# EnergyBox", 249, 0), (Layers(), User.Cash, User.EnergyStatus.Energy));
    }

    [Fact]
    public void The_wait_for_a_life_counts_down_while_the_box_is_open()
    {
        var start = new DateTimeOffset(2024, 5, 4, 12, 0, 0, TimeSpan.Zero);
        // Ties the wall clock to the time that Runner.Advance moves; otherwise the wait for a life
        // would not follow it.
        Clock.Wall = () => start.AddSeconds(Clock.UnscaledTime);
        User.EnergyStatus.ReduceEnergy(1);
        Manager.ShowEnergyBox(new(), PopupPanelWayType.Normal);
        Step(2);
        var time = Holder.Children[^1].Find<Text>("Panel/Countdown/Clock/Time")!;
        Assert.Equal("30:00", time.Content);
        // 1800 - 65 = 1735 seconds, shown as 28:55. The 1736 that follow make 1801 in total, just
        // past the half hour, so the last life is back.
        Runner.Advance(65);
        User.EnergyStatus.RecoverLife(false);
        Assert.Equal("28:55", time.Content);
        Runner.Advance(1736);
        User.EnergyStatus.RecoverLife(false);
        Assert.True(Holder.Children[^1].Find("Panel/Full")!.Active);
    }

    // ---- who the player is

    [Fact]
    public void Who_only_looks_keeps_the_first_name()
    {
        Manager.ShowInputNameBox("P0", null);
        Runner.Advance(1);
        Assert.True(EscapeTraverse.CanEscape());
        Runner.Advance(1);
        Assert.Equal(("Friend", false, ""), (User.PlayerName, User.HasObjectName("P0"), Layers()));

        Manager.ShowInputNameBox("P0", null);
        Runner.Advance(1);
        Write("  ");
        // Blanks alone are no name: the box stays open and nothing is stored. The later "Jo " is
        // stored without its blanks.
        Click("Panel/Buttons/OK");
        Assert.False(User.HasObjectName("P0"));
        Click("Panel/Field");
        Write("Jo ");
        Press(Key.Enter);
        Runner.Advance(1);
        Assert.Equal(("Jo", ""), (User.PlayerName, Layers()));

        Manager.ShowInputNameBox("P0", null);
        Runner.Advance(1);
        Assert.Equal("Jo", Top<InputField>().Value);
        Click("Panel/Paper/Close");
        Runner.Advance(1);
        Assert.Equal(("Jo", ""), (User.PlayerName, Layers()));
    }

    [Fact]
    public void A_portrait_is_chosen_by_a_click()
    {
        User.avataId = 15;
        Manager.ShowChooseAvatarBox();
        Runner.Advance(1);
        var faces = Holder.Children[^1].Find("Panel/Faces")!.Children;
        // Portraits count from 1 and the children from 0, so faces[2] is portrait 3. Listing each
        // toggle that is on also proves that the old choice went off.
        string Chosen() => string.Join(' ', Enumerable.Range(1, faces.Count).Where(i => faces[i - 1].Get<Toggle>()!.On));
        Assert.Equal("15", Chosen());
        Click(faces[2]);
        Assert.Equal(("3", 3), (Chosen(), User.avataId));
        Assert.Equal("Faces/Avata3", faces[2].GetInChildren<HeadIcon>()!.Object.Find<Image>("Portrait")!.Picture!.Name);
    }

    [Theory]
    [InlineData("a", 7, "Avata7")]
    [InlineData("a", 16, "Avata0")]
    [InlineData("", 0, "Avata0")]
    public void A_face_is_a_portrait_until_its_picture_has_come(string fbId, int avatar, string portrait)
    {
        var head = Assets.Find<SceneObject>("UI/HeadIcon")!.Clone(Canvas).Get<HeadIcon>()!;
        head.SetFaceBookId(fbId, avatar);
        Assert.Equal("Faces/" + portrait, head.Object.Find<Image>("Portrait")!.Picture!.Name);
        ModelBinder.OnPropChanged(nameof(ModelPropKey.Picture), "b");
        Assert.True(head.Object.Find("Portrait")!.Active);
        // The notice carries the id whose picture has come. "b" above concerns nobody here, and
        // "a" hides the portrait only on the head with that id; a head without an id keeps it.
        // Avatar 16 falls back to Avata0.
        ModelBinder.OnPropChanged(nameof(ModelPropKey.Picture), "a");
        Assert.Equal(fbId != "a", head.Object.Find("Portrait")!.Active);
    }

    // ---- two saves

    [Theory]
    [InlineData("Online", 58, 900, true)]
    [InlineData("Here", 1, 500, false)]
    public void One_of_two_saves_goes_on(string save, int level, int coins, bool fromServer)
    {
        var chosen = new List<bool>();
        Assert.False(UserSyncChooseBox.CanShowUserSyncChooseBox(chosen.Add));
        // The choice can't be shown until the server's save is in the cache, which is why the same
        // question gives false above and true below.
        UserSyncChooseBox.CheckCanSync(58, 900, 2);
        UserSyncChooseBox.UpdateCacheServerJS(WqJSON.Deserialize("""{"dataVersion":8,"levelStatus":{"level":58},"cash":900,"starInfo":{"base":2}}""", true));
        Assert.True(UserSyncChooseBox.CanShowUserSyncChooseBox(chosen.Add));
        Runner.Advance(1);
        // Escape is taken but doesn't dismiss the choice: the click on Keep still works after it.
        Assert.True(EscapeTraverse.CanEscape());
        Click($"Panel/Saves/{save}/Keep");
        Runner.Advance(1);
        Assert.Contains(level.ToString(), Holder.Children[^1].Find<Text>("Panel/Text")!.Content);
        // Half of it comes from a Russian keyboard.
        Write("o\u043a ");
        // The trailing blank makes the confirmation fail, so nothing is chosen yet. Once it is
        // deleted, the field reads "OK": small letters and the Cyrillic one have been turned into
        // Latin capitals.
        Click("Panel/Buttons/OK");
        Assert.Empty(chosen);
        Click("Panel/Field");
        Press(Key.End);
        Press(Key.Backspace);
        Assert.Equal("OK", Top<InputField>().Value);
        Click("Panel/Buttons/OK");
        Runner.Advance(1);
        Assert.Equal(("", level, coins), (Layers(), User.LevelStatus.Level, User.Cash));
        Assert.Equal([fromServer], chosen);
        // The same save is never offered again, also not after a restart.
        Assert.False(UserSyncChooseBox.CheckCanSync(58, 900, 2));
        // Emptying the cache doesn't forget the decision; only ResetData makes the same save count
        // as new.
        UserSyncChooseBox.UpdateCacheServerJS(null);
        Assert.False(UserSyncChooseBox.CheckCanSync(58, 900, 2));
        UserSyncChooseBox.ResetData();
        Assert.True(UserSyncChooseBox.CheckCanSync(58, 900, 2));
    }

    // ---- neighbours

    [Theory]
    [InlineData(FriendActionType.Send, "Panel/Send", "sendGift", "receivers")]
    [InlineData(FriendActionType.Ask, "Panel/Ask", "askGift", "friends")]
    public void Lives_go_to_and_come_from_those_who_were_chosen(FriendActionType action, string button, string cmd, string key)
    {
        // Requests from the setup would otherwise stand before the gift in Asked, and the check of
        // its beginning would fail.
        _server.Forget();
        Befriend(4);
        Manager.ShowSendMessageBox(new(action, "Energy-None", null, typeof(EnergyBox), new EnergyBoxInfo()));
        Runner.Advance(1);
        // Sorted as one reads, from the top row down and from left to right, so that items[1] and
        // items[3] are friends 2 and 4.
        var items = Top<SendMessageBox>().Object.GetAllInChildren<SendMessageItem>().OrderByDescending(i => i.Object.Rect!.At.Y).ThenBy(i => i.Object.Rect!.At.X).ToArray();
        Assert.Equal(4, items.Length);
        var all = Holder.Children[^1].Find("Panel/All/Box/Check")!;
        // Everybody is chosen at first, so this click clears the choice, and without anybody
        // chosen the button is disabled.
        Click("Panel/All");
        Assert.Equal((false, false), (all.Active, Holder.Children[^1].Find<Button>(button)!.Interactable));
        Click(items[1].Object);
        Click(items[3].Object);
        Click(button);
        Assert.EndsWith($"\"{key}\":[\"2\",\"4\"]}}", _server.Asked);
        Assert.StartsWith(cmd, _server.Asked);
        Assert.True(UIManager.IsCovered);
        _server.Answer(0);
        Runner.Advance(1);
        Assert.False(UIManager.IsCovered);
        // Success marks the two receivers, which takes them out of the list for this action.
        Assert.Equal("1 3", string.Join(' ', User.GetFriendsByType(action, FriendType.All).Select(f => f.Id)));
        // The box from which the player came is back.
        Assert.Equal("# EnergyBox", Layers());
    }

    /// <summary>The box says why it is empty.</summary>
    [Fact]
    public void Whoever_has_nobody_to_write_to_is_told_why()
    {
        TaskConfig.Init();
        // The player is made anew after the task table is loaded. The reasons then come in order:
        // visiting isn't unlocked, nobody is there, and the only neighbour has been asked already.
        GameManager.Instance!.InitUser();
        Assert.Equal("neighbours.before", Why());
        User.GetTaskInfo(GameConfig.VISITING_UNLOCK_TASK).SetStatus(Brisklume.TaskStatus.Finish, false);
        Assert.Equal("neighbours.nobody", Why());
        Befriend(1);
        User.AskGift(["1"], SysteItemType.Energy, 0, SocialTrackSource.AskGiftPanel, static _ => { });
        _server.Answer(0);
        Assert.Equal("neighbours.written", Why());

        static string Why()
        {
            Manager.ShowSendMessageBox(new(FriendActionType.Ask, "Energy-None", null, null, null));
            Runner.Advance(1);
            var text = Holder.Children[^1].Find<Text>("Panel/Nobody/Mailbox/Text")!;
            // Goes back from the shown text to its key. Single throws when no key or more than one
            // has this text, so the reasons must differ in wording.
            var why = LangConfig.Current.LangKeys!.Keys.Single(key => key.StartsWith("neighbours.", StringComparison.Ordinal) && LangConfig.Current.GetLangByKey(key) == text.Content);
            Press(Key.Back);
            Runner.Advance(1);
            return why;
        }
    }

    [Fact]
    public void Offline_the_player_hears_that_nobody_is_there()
    {
        TimeManager.Instance!.IsConnectActive = false;
        Befriend(1);
        Manager.ShowSendMessageBox(new(FriendActionType.Send, "Energy-None", null, null, null));
        Runner.Advance(1);
        Click("Panel/Send");
        Runner.Advance(1);
        Assert.NotNull(Top<NetworkDisconnectivityBox>());
        Press(Key.Enter);
        Runner.Advance(1);
        Assert.Equal("# SendAndAskLifeBox", Layers());
    }

    [Fact]
    public void Nobody_waits_for_ever_for_an_answer()
    {
        var overlay = ConnectingServerCanvas.instance!;
        overlay.Show();
        Runner.Advance(19);
        // The second call starts the wait afresh: after 19 + 19 = 38 seconds the overlay still
        // stands, and two seconds later, 21 after the second call, it is gone. One timeout ends
        // both calls.
        overlay.Show();
        Runner.Advance(19);
        Assert.True(UIManager.IsCovered && overlay.Object.Active);
        Runner.Advance(2);
        Assert.False(UIManager.IsCovered || overlay.Object.Active);
    }

    [Fact]
    public void A_long_list_of_neighbours_needs_few_views()
    {
        Befriend(200);
        var panel = Assets.Find<SceneObject>("Map/Neighbours")!.Clone(UIManager.Instance!.GetHolderByType(UIHolderType.HUD)).Get<MapUISocial>()!;
        panel.Show();
        Runner.Advance(1.5);
        // Cuts the six characters before the number and sorts by place, because views are reused
        // and their order among the children says nothing.
        string Levels() => string.Join(' ', panel.Object.GetAllInChildren<MapUISocialItem>().OrderBy(i => i.Object.Rect!.At.X).Select(i => i.Object.Find<Text>("Level")!.Content[6..]));
        Assert.Equal("899 898 897 896 895 894 893", Levels());
        var list = panel.Object.GetInChildren<ScrollView>()!;
        list.Position = new(1, 0);
        Step(2);
        Assert.EndsWith("701 700", Levels());
        // At the far end of 200 neighbours there are still only seven views, moved along and
        // filled with other friends.
        Assert.Equal(7, list.Content!.Children.Count);

        // Only a player who agrees loses a neighbour, and the server hears of it.
        _server.Forget();
        var last = panel.Object.GetAllInChildren<MapUISocialItem>().MaxBy(i => i.Object.Rect!.At.X)!;
        foreach (var answer in (string[])["No", "Yes"])
        {
            // The rightmost item is friend 200 with level 700. "No" leaves the list alone; "Yes"
            // removes him, so the list then ends with 701.
            last.OnDeleteClick();
            Runner.Advance(1);
            Click("Panel/Buttons/" + answer);
            Runner.Advance(1);
            Assert.Equal(answer == "No" ? 200 : 199, User.GetFriendCount());
        }
        Assert.StartsWith("deleteFriends", _server.Asked);
        Assert.EndsWith("702 701", Levels());
    }

    [Fact]
    public void The_neighbours_come_and_go_with_the_status_of_the_map()
    {
        var panel = Assets.Find<SceneObject>("Map/Neighbours")!.Clone(UIManager.Instance!.GetHolderByType(UIHolderType.HUD)).Get<MapUISocial>()!;
        foreach (var status in (VuzEnvStatus[])[VuzEnvStatus.Normal, VuzEnvStatus.Social, VuzEnvStatus.Task])
        {
            EventManager.ExecuteEvent(VuzEnvController.StatusUpdateEvent, status);
            Assert.Equal(status == VuzEnvStatus.Social, panel.Object.Active);
        }
        EventManager.ExecuteEvent(VuzEnvController.StatusUpdateEvent, VuzEnvStatus.Social);
        Runner.Advance(1.5);
        panel.Hide(VuzEnvStatus.Normal, "", CutsceneStartType.None);
        // While the panel slides out it is still visible but already counts as inactive. Calling
        // Show in that time must bring it back to its place instead of letting the slide end in
        // hiding.
        Assert.True(panel.Object.Active && !panel.IsActive);
        // Whoever comes back in time finds it in its place.
        panel.Show();
        Runner.Advance(1.5);
        Assert.True(panel.IsActive);
        Assert.InRange(panel.Object.Find("Panel")!.Rect!.At.X, -1, 1);
        panel.Hide(VuzEnvStatus.Normal, "", CutsceneStartType.None);
        Runner.Advance(0.4);
        Assert.False(panel.Object.Active);
    }

    // ---- the counter

    [Fact]
    public void The_counter_waits_for_lives_that_are_still_flying()
    {
        var bar = Assets.Find<SceneObject>("UserInfo")!.Clone(Canvas).Get<UserInfo>()!;
        bar.Show(new() { showHeart = true });
        User.EnergyStatus.ReduceEnergy(4);
        var view = (EnergyPropertyView)bar.energyPropertyView;
        Step();
        Assert.Equal("1 30:00", $"{view.heartNum.Content} {view.heartCoolDown.Content}");

        User.EnergyStatus.FullEnergy();
        // The text must be fetched again on each update to follow the language. English comes last
        // because "2 hours" is expected below.
        foreach (var (language, full) in ((string, string)[])[("de", "Voll"), ("en", "Full")])
        {
            LangConfig.Current.CurLangCode = language;
            bar.UpdateView();
            Assert.Equal(full, view.heartCoolDown.Content);
        }
        User.EnergyStatus.ReduceEnergy(4);

        // Holds back two lives for one second: the player has 1 + 2 = 3, but the counter shows 3 -
        // 2 = 1 until the time is over.
        view.AddDelayInfo(1, new(2, 0), false);
        User.EnergyStatus.AddEnergy(2, TrackGotSource.VideoAds, false);
        Assert.Equal("1", view.heartNum.Content);
        // The delay must run out even while the game's time stands still.
        Clock.Scale = 0;
        Runner.Advance(1.1);
        Assert.Equal("3", view.heartNum.Content);

        // This entry doesn't run out by itself, so the unlimited icon stays hidden until it is
        // removed by its handle. HasDelayInfo is false although the entry is still there, as the
        // successful removal shows; a second removal gives false.
        var hour = view.AddDelayInfo(float.MaxValue, new(0, 7200), true);
        User.GetUnlimitedEnergy(new(SysteItemType.UnlimitEnergy, 0, 7200), TrackGotSource.IAP);
        Runner.Advance(5);
        Assert.Equal((true, false, false), (view.icon.Active, view.unlimitedIcon.Active, view.HasDelayInfo));
        Assert.True(view.RemoveDelayInfo(hour) && !view.RemoveDelayInfo(hour));
        Assert.Equal((false, true, "2 hours"), (view.icon.Active, view.unlimitedIcon.Active, view.heartCoolDown.Content));
    }
}
