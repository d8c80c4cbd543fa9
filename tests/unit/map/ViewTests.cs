/*
 * Checks what the player sees of the map: where the camera looks, how lights are coloured, and how
 * photos, news, task cards and the mark on the home button behave on top of it. Enter prepares a
 * finished map in a window of a given size, and Seen and IsWithin then measure whether a thing or
 * room fits into the picture. The tests on cards switch the status to Task and time their clicks
 * against cards that are still moving. Screen.Shooter is shared between tests, so Dispose takes it
 * back.
 */
using Brisklume;
using EventTests;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>What the player is shown of the map: by scenes and photos, in windows of both shapes, and by what lies over it.</summary>
public sealed class ViewTests : EventTest
{
    protected override bool HasPeople => false;

    static MapManager Map => MapManager.Current!;
    static MapCamera Eye => Map.mapCamera!;

    public override void Dispose()
    {
        // The photo test puts in a function that checks its own map. Left there, it would run for
        // pictures taken in later tests.
        Screen.Shooter = null;
        base.Dispose();
    }

    /// <summary>
    /// Leaves the named map loaded with every task finished. The window gets its size first, so the
    /// map comes up in the right shape. BeachParty can be entered only during its event, and House
    /// is where one arrives anyway, so it needs no change of map.
    /// </summary>
    void Enter(string map, int width, int height)
    {
        Screen.Resize(width, height);
        if (map == "BeachParty") EnterMapDuring(ActivityType.Summer_Event_A);
        else EnterMap();
        foreach (var task in TaskConfig.Current.items.Keys) Game.User!.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        if (map != "House")
        {
            // Nobody gets to the beach before he has been asked.
            if (map == "BeachParty") WatchAll();
            Cover.Show(true, () => VuzEnvController.current!.ChangeMap(map), LoadingAnimType.MapSwitchAnim);
            // The name of the map can be right before the map is ready, so a living manager with a
            // camera and a load progress above 1 are awaited too.
            Until(() => $"{Game.User!.CurrentMap}" == map && MapManager.Current.Alive() is { mapCamera: not null, LoadResouceProgress: > 1 });
        }
        Map.UpdateViews();
        Eye.Operable = false;
    }

    /// <summary>From -1 to 1 in a picture of this shape, as the camera stands now.</summary>
    static MapFrame Seen(string what, float shape)
    {
        // Half the picture is Size high and Size times shape wide. With the camera at 0, a Size of
        // 5 and a shape of 2, that is 10 by 5, so an edge at x = 5 becomes 0.5 and one at x = 12
        // becomes 1.2, outside the picture.
        var (all, at, size) = (Map.FrameOf(what)!.Value, Eye.camera.Object.LocalPosition.AsVector2(), new Vector2(shape, 1) * Eye.camera.Size);
        return new((all.Min - at) / size, (all.Max - at) / size);
    }

    /// <summary>Its lamp is drawn in its own colours, and by day not at all.</summary>
    [Fact]
    public void Lamps_and_fires_shine_in_the_dark()
    {
        Enter("Island", 1920, 1080);
        var lamp = ((MapEnviromentObject)Map.MapObjects["Lighthouse"]).CurrSkin!.Find("Light")!.Get<Sprite>()!;
        MapLight.Change(Map, "night", 0.2f);
        // Longer than the 0.2 seconds of the change, so the final colours are measured.
        Runner.Advance(0.5);
        Assert.True(lamp.Color.A > 0.9f);
        // The group tints everything in it, so the lamp's own colour has to cancel the night's
        // tint: the product of both must be white. Alpha is set to 1 and the text cut to its first
        // seven characters, so only red, green and blue count.
        Assert.Equal("#ffffff", $"{(Map.Object.Get<SortingGroup>()!.Color * lamp.Color).WithAlpha(1)}"[..7]);
        MapLight.Change(Map, "day", 0.2f);
        Runner.Advance(0.5);
        Assert.Equal((0, false), (lamp.Color.A, Map.Object.Get<SortingGroup>()!.Enabled));
    }

    /// <summary>
    /// Sideways the whole width may be used; high sets how much of the height may be, so 0.93 keeps
    /// 3.5 percent of the picture free at the top and at the bottom.
    /// </summary>
    static bool IsWithin(MapFrame seen, float high) => seen is { Min: { X: >= -1 }, Max: { X: <= 1 } } && seen.Min.Y >= -high && seen.Max.Y <= high;

    [Theory]
    [InlineData("House", 1920, 1080)]
    [InlineData("House", 1080, 1920)]
    [InlineData("Island", 1920, 1080)]
    [InlineData("Island", 1080, 1920)]
    [InlineData("BeachParty", 1920, 1080)]
    [InlineData("BeachParty", 1080, 1920)]
    public void Scenes_and_photos_show_all_of_what_they_are_about(string map, int width, int height)
    {
        Enter(map, width, height);
        // Without the cast, 1080 / 1920 would be a division of whole numbers and give 0.
        var shape = (float)width / height;
        var hidden = new List<string>();
        foreach (var thing in Map.MapObjects.Values.OfType<MapEnviromentObject>())
        {
            Map.ViewThing(thing.id, 0);
            // A whole floor or garden is wider than an upright window.
            var isTooLarge = Map.FrameOf(thing.id)!.Value.Size.X > 2 * Eye.viewSize.Farthest * shape / 1.5f;
            // Things wider than two thirds of the farthest view are let off. If Farthest were 9,
            // an upright window with a shape of 0.5625 would show a width of 10.125, and things
            // above 6.75 would be passed over. The names are collected, so a failure lists all
            // that are hidden.
            if (!isTooLarge && !IsWithin(Seen(thing.id, shape), 0.93f)) hidden.Add(thing.id);
        }
        Assert.Equal("", string.Join(' ', hidden));

        var (room, photos) = ("", 0);
        // Stands in for the taking of a picture and measures the camera at that very moment, in
        // the photo's shape and not the window's. The room has to be set before each Glance,
        // because this function reads it when it is called.
        Screen.Shooter = (w, h, _) =>
        {
            photos++;
            Assert.True(IsWithin(Seen(room, (float)w / h), 1), room);
            return new(w, h);
        };
        foreach (var area in Map.mapArea.Keys)
        {
            room = area;
            Eye.Glance(Map.FrameOf(area)!.Value, RoomCompeleteBox.Shape, static () => RoomCompeleteBox.TakeScreenShot(Eye.camera, VuzEnvController.current!.uiRoot));
        }
        // The check of the frame runs only inside the function above, so the count proves that it
        // ran once for each area.
        Assert.Equal(Map.mapArea.Count, photos);
        Assert.Empty(Errors);
    }

    /// <summary>A photo lies over a scene, which otherwise takes the map and all keys.</summary>
    [Fact]
    public void Escape_closes_the_photo_of_a_room_and_the_scene_goes_on()
    {
        Enter("House", 1920, 1080);
        Until(static () => VuzEnvController.current!.Status == VuzEnvStatus.Normal);
        CutsceneManager.Current!.Play("E_LivingRoomCandle", CutsceneStartType.Event);
        // Waits until the box has finished coming in, so that the back key meets it at rest.
        Until(static () => Scenes.FindComponent<RoomCompeleteBox>() is { IsShowingOrHiding: false });
        PressBack();
        Until(static () => Scenes.FindComponent<RoomCompeleteBox>() == null);
        // A dialogue that opens after the photo shows that the scene is going on and was not ended
        // by the key.
        Until(static () => Closeup.Current is { IsShow: true });
        Assert.Empty(Errors);
    }

    /// <summary>It covers no box, and comes again if nobody can have read it.</summary>
    [Fact]
    public void News_of_a_stamp_wait_while_a_box_is_open()
    {
        EnterMap();
        Until(static () => VuzEnvController.IsIdle);
        new LocalGamesService().CompleteAchievement("brisk_first_editor");
        var prompt = PromptInfo.Current!;
        // Twice the news is covered after a second, which is too short to have been read, so it
        // has to come again when the box is closed.
        for (var time = 0; time < 2; time++)
        {
            Until(() => prompt.Object.Active);
            Runner.Advance(1);
            PopupPanelManager.Current!.ShowSettingBox();
            AwaitBox<SettingBox>();
            Assert.False(prompt.Object.Active);
            PressBack();
        }
        Until(() => prompt.Object.Active);
        // This time it has been there for two seconds before the box covers it. That counts as
        // read, and it stays away afterwards.
        Runner.Advance(2);
        PopupPanelManager.Current!.ShowSettingBox();
        AwaitBox<SettingBox>();
        PressBack();
        Runner.Advance(4);
        Assert.False(prompt.Object.Active);
    }

    /// <summary>A task is done, and the others close up: whoever clicks on a card that leaves doesn't pay for the one that comes.</summary>
    [Fact]
    public void A_click_pays_for_the_card_that_the_player_has_seen_there()
    {
        EnterMap();
        Until(static () => VuzEnvController.current!.Status == VuzEnvStatus.Normal);
        User.StarInfo.AddStar(20, TrackGotSource.PassLevel);
        foreach (var task in new[] { "T_EntranceSweepPath", "T_EntranceGreetVisitor" }) User.GetTaskInfo(task).SetStatus(Brisklume.TaskStatus.Finish, false);
        User.GetTaskInfo("T_EntranceOpenDoor").SetStatus(Brisklume.TaskStatus.Finish, true);
        // Tells the task view which task was finished last and that its card was the first, so
        // that this card is shown once more and ticked before it leaves.
        var state = User.taskLastAndNewState;
        (state.LastCompleteTask, state.LastCompleteTaskUiIndex) = ("T_EntranceOpenDoor", 0);
        VuzEnvController.current!.Status = VuzEnvStatus.Task;
        Step(2);
        var cards = Scenes.FindComponents<MapUITaskItem>();
        // The others stand still and can be clicked while it is ticked.
        Until(() => cards[0].mapUiTask is { Object.Active: true, IsStill: true });
        Assert.True(IsThere());
        // From here on the cards below close up, and one of them moves to where the finished one
        // was.
        Until(() => !IsThere());
        var (seen, since) = ("", 0f);
        // The point stays fixed at the height of the first card's button while the cards move
        // beneath it, as a finger that keeps tapping the same place would.
        var at = new Vector2(Screen.Width / 2f, Camera.Main!.ToScreen(cards[0].activeButton.Position).Y);
        for (var i = 0; i < 600 && !cards[0].mapUiTask.ItemClicked; i++)
        {
            // A tap every four steps: down on the first, up on the third. So taps fall before,
            // during and after the arrival of the new card.
            if (i % 4 == 0) Input.FeedTouch(0, TouchPhase.Began, at);
            if (i % 4 == 2) Input.FeedTouch(0, TouchPhase.Ended, at);
            // Asks which card lies under the finger before the step that handles the touch. While
            // it stays the same the time adds up; another card, or none, sets it back to 0.
            var there = PointerHit.Find(at).Object?.GetInParents<MapUITaskItem>()?.taskKey ?? "";
            (seen, since) = (there, there == seen ? since + Clock.Delta : 0);
            Step();
        }
        Assert.True(cards[0].mapUiTask.ItemClicked);
        // A click may pay only for a card that has been under the finger for more than a quarter
        // of a second.
        Assert.True(since > 0.25f, $"{seen} was paid {since} s after it had come.");

        bool IsThere() => cards.Exists(static card => card.taskKey == "T_EntranceOpenDoor" && card.Object.Active);
    }

    /// <summary>He has left while a finished one was ticked.</summary>
    [Fact]
    public void Whoever_looks_at_the_tasks_again_at_once_finds_all_of_them()
    {
        EnterMap();
        Until(static () => VuzEnvController.current!.Status == VuzEnvStatus.Normal);
        User.GetTaskInfo("T_EntranceSweepPath").SetStatus(Brisklume.TaskStatus.Finish, false);
        User.taskLastAndNewState.LastCompleteTask = "T_EntranceSweepPath";
        VuzEnvController.current!.Status = VuzEnvStatus.Task;
        // Leaves in the middle of the ticking, before the list has settled.
        Runner.Advance(0.8);
        PressBack();
        Until(static () => VuzEnvController.current!.Status == VuzEnvStatus.Normal);
        VuzEnvController.current.Status = VuzEnvStatus.Task;
        Runner.Advance(2);
        // Compares the order as well as the tasks, so a missing card, a leftover one or a wrong
        // place fails.
        Assert.Equal(User.GetTasks(Brisklume.TaskStatus.Active), Scenes.FindComponents<MapUITaskItem>().Where(static card => card.Object.Active).Select(static card => card.taskKey));
    }

    /// <summary>Nothing else has stood there, so the first click counts.</summary>
    [Fact]
    public void A_card_can_be_clicked_as_soon_as_it_has_come()
    {
        EnterMap();
        Until(static () => VuzEnvController.current!.Status == VuzEnvStatus.Normal);
        User.StarInfo.AddStar(20, TrackGotSource.PassLevel);
        VuzEnvController.current!.Status = VuzEnvStatus.Task;
        Step(2);
        var card = Scenes.FindComponent<MapUITaskItem>()!;
        // The click goes to the button's place on screen, so the card has to have stopped moving
        // first.
        Until(() => card.Object.Active && card.Motion.IsStill);
        Step(2);
        Click(card.activeButton);
        Assert.True(card.mapUiTask.ItemClicked);
    }

    /// <summary>The mark means: there is something that these stars buy. The card shows what the house will get, and waits until it stands.</summary>
    [Fact]
    public void The_way_to_the_tasks_is_marked_when_the_stars_suffice()
    {
        EnterMap();
        Until(static () => VuzEnvController.current!.Status == VuzEnvStatus.Normal);
        var (user, mark) = (Game.User!, Scenes.FindComponent<ButtonHome>()!.caution);
        var cheapest = user.GetTasks(TaskStatus.Active).Min(static task => TaskConfig.Current.GetItem(task)!.starCost);
        // Starts from no stars at all, so that the counter of the loop below is also the number
        // that the player has.
        user.StarInfo.ReduceStar(user.StarInfo.Star, UseStarSourceType.Task);
        // The star is added after each check. If the cheapest task cost 2, the mark would have to
        // be off at 0 and 1 and on at 2, where the loop ends.
        for (var stars = 0; stars <= cheapest; stars++, user.StarInfo.AddStar(1, TrackGotSource.PassLevel))
        {
            Step(2);
            Assert.Equal(stars >= cheapest, mark.ActiveSelf);
        }

        // Whichever look the player has chosen for the path, the task's icon must be the very same
        // image as the icon of that look.
        foreach (var look in SkinConfig.Current.GetItems("YardPath"))
        {
            user.GetSkinStatus("YardPath").CurrSkin = look.index;
            Assert.Same(AssetUtility.CreateSkinImage(look.icon), AssetUtility.CreateTaskIcon("Entrance/YardPath"));
        }

        VuzEnvController.current!.Status = VuzEnvStatus.Task;
        Step(10);
        var card = Scenes.FindComponent<MapUITaskItem>()!;
        // After ten steps the cards are still coming in, so this click must do nothing. The same
        // call counts once the list stands still.
        card.OnButtonClick();
        Assert.False(card.mapUiTask.ItemClicked);
        Until(() => card.mapUiTask.IsStill);
        card.OnButtonClick();
        Assert.True(card.mapUiTask.ItemClicked);
        Assert.Empty(Errors);
    }
}
