/*
 * Drives the makers' cheat panel the way a person would, by opening it, pressing labels with a
 * text in the field and reading the answer. Each test calls LetIn before it launches the game or
 * enters the map, then goes to the scene it needs, as the labels depend on where the game is.
 * PressAll tries whatever the present page offers, and the other tests follow single labels into
 * the game's state. User, Clock, Game and the current level are shared, so a press can change what
 * the next one finds.
 */
using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

namespace DebugTests;

public sealed class CheatPanelTests : MakersTest
{
    static LevelController Level => LevelController.current!;

    /// <summary>Labels that take the maker to another scene, or end the game when their message is answered, are pressed last.</summary>
    static readonly string[] Last = ["Play Level", "Next Level", "Restart Level", "Visit UID", "Close Cheat", "Reset Local User Data", "Robot Texture Memory"];

    static void EnterLevel(int level)
    {
        Game.GotoLevelScene(level);
        UntilLevelBegins();
    }

    static void RemoveBoxes()
    {
        foreach (var box in UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetAllInChildren<PopupPanel>()) box.Object.Destroy();
        Runner.Advance(0.1);
    }

    /// <summary>Presses all labels of the present page, with nothing and with a number in the field.</summary>
    void PressAll(Action? before = null)
    {
        // Kept as texts and not as buttons, because the panel is opened again for each press and
        // its old buttons may be gone by then.
        var labels = Buttons(Open()).Select(static button => button.Object.GetInChildren<Text>()!.Content).ToArray();
        Assert.NotEmpty(labels);
        // Labels that are not in Last get -1 and so come first, in the order of the page; the
        // others follow in the order of Last.
        foreach (var label in labels.OrderBy(static label => Array.IndexOf(Last, label)))
            foreach (var argument in new[] { "", "3" })
            {
                // A press may have started a change of scene, and the panel is only opened when
                // that is over.
                Until(static () => !Game.HasLoadingScene);
                before?.Invoke();
                // The scene may have changed since the labels were read, so a label that is no
                // longer offered is passed over.
                if (!Buttons(Open()).Any(button => button.Object.GetInChildren<Text>()!.Content == label)) continue;
                var answer = Press(label, argument);
                Assert.True(answer == "" || answer.Length > label.IndexOf(':') + 2, label);
                Runner.Advance(0.5);
                // This one is for failing.
                if (label == "Crash For Me") Assert.Equal(1, Errors.RemoveAll(static error => error.Contains("Button")));
                // Checked after each press, so that the message names the label and argument to
                // blame.
                Assert.True(Errors.Count == 0, $"{label} '{argument}': {string.Join('\n', Errors)}");
                // A label may have changed the speed of the game, which would change what the
                // waits of the next ones mean.
                Clock.Scale = 1;
                RemoveBoxes();
            }
        ResourceCheckManager.Instance.Init("");
    }

    [Fact]
    public void Every_label_of_the_start_screen_works_or_says_why_not()
    {
        LetIn();
        Launch();
        PressAll();
    }

    [Fact]
    public void Every_label_of_the_map_works_or_says_why_not()
    {
        LetIn();
        EnterMap();
        // Gives the map time to open boxes of its own, which are then cleared away before the
        // first label.
        Runner.Advance(2);
        RemoveBoxes();
        PressAll();
        Until(static () => !Game.HasLoadingScene);
        // The game goes on.
        if (!Game.isLevelScene) EnterLevel(2);
        UntilLevelBegins();
    }

    [Fact]
    public void Every_label_of_a_level_works_or_says_why_not()
    {
        LetIn();
        EnterMap();
        EnterLevel(12);
        // Runs before each press and enters level 12 again only if no level is being played, so
        // the labels share one level as long as it lasts.
        PressAll(static () =>
        {
            // Whatever ended the level, the next label finds one.
            if (Game.isLevelScene && LevelController.current.Alive() is { PlayStep: LevelPlayStep.Playing }) return;
            EnterLevel(12);
        });
    }

    [Fact]
    public void It_opens_over_a_box_and_leaves_it_there()
    {
        LetIn();
        EnterMap();
        PopupPanelManager.Current!.ShowSettingBox();
        Until(static () => UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<SettingBox>() is { IsShowingOrHiding: false });
        // Impatient clicks, two before the panel is there and one after, must still end in a
        // single panel.
        for (var i = 0; i < 2; i++) Click(Cheat.Current!.Object.Find("Panel")!);
        Until(static () => Panel != null);
        Click(Cheat.Current!.Object.Find("Panel")!);
        Runner.Advance(0.5);
        Assert.Single(UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetAllInChildren<CheatPanel>());
        var coins = User.Cash;
        Press("+10000 Cash");
        Assert.Equal(coins + 10000, User.Cash);
        Panel!.OnClose();
        Runner.Advance(0.5);
        // Closing takes away only the panel; the box that was there before stays.
        Assert.Null(Panel);
        Assert.NotNull(UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<SettingBox>());
        Assert.Equal([], Errors);
    }

    /// <summary>Whatever the cinema has in stock for players.</summary>
    [Theory]
    [InlineData(AdFormat.Rewarded)]
    [InlineData(AdFormat.Interstitial)]
    [InlineData(AdFormat.RewardedInterstitial)]
    [InlineData(AdFormat.Banner)]
    [InlineData(AdFormat.MRec)]
    public void Makers_see_commercials_of_each_kind(AdFormat kind)
    {
        LetIn();
        EnterMap();
        Runner.Advance(2);
        // Counts posters on the scene and a running cinema alike. Leave ends only the cinema, so a
        // poster is still there at the next call.
        int Seen()
        {
            Press("Show Ads", $"{kind}");
            Runner.Advance(1);
            var seen = Scenes.FindComponents<Poster>().Count() + (Cinema.Current != null ? 1 : 0);
            Cinema.Current?.Leave();
            Runner.Advance(1);
            return seen;
        }
        // The first call runs before the second. A standing ad is hung up by the first press and
        // taken down by the second, which gives 1 and 0; the other kinds are left in between and
        // shown again, which gives 1 and 1.
        Assert.Equal((1, AdPlatform.Stands(kind) ? 0 : 1), (Seen(), Seen()));
        Assert.False(GoogleMobileAdsScript.instance!.IsAdShowing);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Somebody_walks_to_where_a_maker_clicks()
    {
        LetIn();
        EnterMap();
        Runner.Advance(2);
        // First who is to walk, then the mode in which a click on the map sends them. The panel is
        // closed before the click.
        Press("Change Control Charactor", "C1");
        Press("Change Control Charactor Move");
        Panel!.OnClose();
        Runner.Advance(0.5);
        var who = MapManager.Current!.GetMapCharactorObject("C1")!;
        MapManager.Current.ShootingMap(new(Screen.Width * 0.55f, Screen.Height * 0.3f));
        Assert.True(who.IsMovingStatus);
        Until(() => !who.IsMovingStatus);
        // Somebody else may stand there.
        Assert.Equal(0, Vector3.Distance(MapManager.Current.Object.Find<MapSpot>("Mark")!.Place, who.Object.Position), 1.5f);
        Assert.Equal([], Errors);
    }

    /// <summary>The panel says which day to choose; on it the event begins, and it is still that day in the next run.</summary>
    [Fact]
    public void A_maker_goes_to_the_days_of_an_event()
    {
        LetIn();
        Launch();
        // The level and the task come first, so that only the day keeps the event from beginning.
        Press("Unlock Level", "30");
        Press("Finish Task", "T_EntranceSweepPath");
        Panel!.OnClose();
        Runner.Advance(0.5);
        PressPlay();
        // While the event is not running, the label answers with a text that names the day after
        // "before ", in the form that the time field takes.
        var day = Press("Balloon Add Bomb", "3").Split("before ")[1];
        // Digits in front make the day unreadable. It must be refused, with the panel still open
        // and the clock not shifted.
        Panel!.userTimeText.Value = "99" + day;
        Panel.userTimeSetButton.Click();
        Assert.Equal((true, TimeSpan.Zero), (Panel != null, Clock.Shift));
        Panel!.userTimeText.Value = day;
        Panel.userTimeSetButton.Click();
        // A valid day loads the scene again, and the event's controller is only there after that.
        Until(static () => Game.HasLoadingScene);
        Until(static () => Game.IsActiveMapScene && ActivityManager.Find<BalloonActivityController>() != null);
        Press("Balloon Add Bomb", "3");
        Assert.Equal(3, ActivityManager.Find<BalloonActivityController>()!.GetUserModel().bombCount);

        Runner.Reset();
        Launch();
        // Only the first ten characters are compared, the date, because the time of day has gone
        // on since.
        Assert.Equal(day[..10], CheatPanel.GetTimeStringAmarican(Clock.Now.ToUnixTimeSeconds())[..10]);
        Open().userTimeResetButton.Click();
        Assert.Equal(TimeSpan.Zero, Clock.Shift);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Typing_seeks_a_label()
    {
        LetIn();
        Launch();
        var panel = Open();
        // No field was clicked before; the open panel takes the text itself and doesn't mind
        // capitals.
        Input.FeedText("life");
        Runner.Advance(0.1);
        Assert.Equal(["+1 Life", "-1 Life"], Buttons(panel).Select(static button => button.Object.GetInChildren<Text>()!.Content));
    }

    [Fact]
    public void A_task_is_finished_with_all_that_it_needs()
    {
        LetIn();
        Launch();
        var tasks = TaskConfig.Current;
        // Picks a task whose first needed task needs another one in turn, so that finishing has to
        // go back more than one step.
        var last = tasks.items.Values.First(task => task.activeTaskArr is [var needed, ..] && tasks.GetItem(needed)!.activeTaskArr.Count > 0);
        TaskStatus Of(string task) => User.GetTaskInfo(task).Status;
        // With " b" after the name, all that the task needs is finished, but not the task itself.
        Press("Finish Task", last.id + " b");
        Assert.NotEqual(TaskStatus.Finish, Of(last.id));
        Assert.All(last.activeTaskArr, task => Assert.Equal(TaskStatus.Finish, Of(task)));
        // A part of its name is asked about first.
        Press("Finish Task", last.id.ToLowerInvariant());
        Until(static () => UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<Alert>() is { IsShowingOrHiding: false });
        Assert.NotEqual(TaskStatus.Finish, Of(last.id));
        // Only the answer to the question finishes the task; until then its status stays as it
        // was.
        UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<Alert>()!.onBtEnsure();
        Assert.Equal(TaskStatus.Finish, Of(last.id));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void A_level_is_set_as_the_makers_want_it()
    {
        LetIn();
        Launch();
        Press("Set Seed", "0");
        Press("Unlock Level", "12");
        Press("Play Level", "12");
        UntilLevelBegins();
        Assert.Equal(12, Game.currLevel);
        // With no moves left the level must not end while the panel is open, as the key press
        // below shows.
        Press("Set Moves", "0");
        Assert.NotNull(Panel);
        // Whoever seeks the next label doesn't win the level with a letter.
        Control.Focused = null;
        Input.FeedKey(Key.W, true);
        Step(2);
        Input.FeedKey(Key.W, false);
        Assert.Equal(LevelPlayStep.Playing, Level.PlayStep);
        Press("Set Moves", "7");
        Assert.Equal(7, Level.level!.moves);
        Press("Set Moves", "70");
        // The number shown in the top bar has to follow the one in the level.
        Assert.Equal(70, Level.topBar!.movesPanel.currentMoves);
        Press("Cells Coord");
        Open().OnClose();
        Runner.Advance(0.1);
        Assert.Contains(Level.gridsHolder!.GetInChildren<CheatItemCoord>()!.Object.GetAllInChildren<Text>(), static text => text.Content.StartsWith("0:1:0\n", StringComparison.Ordinal));
        var stars = User.StarInfo.Star;
        Press("win game");
        // There is only one star to be won, however often one presses.
        Press("win game");
        Assert.Equal(stars + 1, User.StarInfo.Star);
        Assert.Equal([], Errors);
    }

    /// <summary>Whoever is in a hurry still gets where he first wanted to go.</summary>
    [Fact]
    public void There_is_one_way_into_the_next_scene()
    {
        LetIn();
        Launch();
        Press("Play Level", "12");
        UntilLevelBegins();
        Press("Next Level");
        // The first press has the next scene on its way, so this one, the level editor and the map
        // are all turned down. The game ends up in 13, one after 12, and not in 14.
        Assert.Equal("Next Level: another scene is on its way", Press("Next Level"));
        Cheat.Current!.OnButtonLevelEditorClick();
        Assert.False(Game.GotoMapScene());
        UntilLevelBegins();
        Assert.Equal(13, Game.currLevel);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Textures_are_sought_in_levels_and_on_the_map_from_the_start_screen_on()
    {
        LetIn();
        Launch();
        Press("Check Texture Memory", "nothing");
        Press("Robot Texture Memory", "3");
        // The robot starts at level 3, as told, and comes back to the map after each level, so
        // both waits are needed to tell one round from the next.
        foreach (var level in new[] { 3, 4 })
        {
            Until(() => Game.currLevel == level && !Game.HasLoadingScene);
            Until(static () => Game.IsActiveMapScene);
        }
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// The seconds count only if a whole number follows a space and there is a message before it;
    /// otherwise the entire text is the message and 10 seconds are taken. So " 30" stays a message.
    /// In the last case the escape is typed as plain letters and must come out as the character
    /// itself.
    /// </summary>
    [Theory]
    [InlineData("Hi 30", "Hi", 30)]
    [InlineData("Hi", "Hi", 10)]
    [InlineData("Hi 3x", "Hi 3x", 10)]
    [InlineData(" 30", " 30", 10)]
    [InlineData(@"\U0001F600 5", "\U0001F600", 5)]
    public void A_reminder_ends_with_its_seconds(string text, string message, int seconds) => Assert.Equal((message, seconds), CheatPanel.ReadReminder(text));
}
