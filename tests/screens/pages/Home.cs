/*
 * Brings a player to his home map and acts for him there; other pages use Enter, Travel, Click and
 * Touch for the same purpose. Enter has to come first, since it starts the game and the rest
 * reaches for its running managers and scene objects. Clicks go through real touches at the place
 * where an object is seen, while some steps call the game's methods directly. The pages differ
 * mainly in size, language and day.
 */
using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

/// <summary>The player's home, and what he does there.</summary>
static class Home
{
    /// <summary>
    /// Starts the game afresh and opens the map. Stars, name and story are set before GotoMapScene,
    /// so that the map already finds them when it loads.
    /// </summary>
    internal static void Enter(Page page, int stars, bool hasLessons = false, bool knowsStory = false)
    {
        page.Camera.Object.DestroyNow();
        Boot.Start();
        // Waits up to 300 steps of 0.1 for the launcher, because the managers used below are taken
        // to exist.
        for (var i = 0; i < 300 && !Launcher.active; i++) page.Pass(0.1);
        GameConfig.Instance!.enableTutor = hasLessons;
        GameManager.Instance!.User!.StarInfo.AddStar(stars, TrackGotSource.PassLevel);
        GameManager.Instance.User.SetObjectName("P0", "Ida");
        if (knowsStory) GameManager.Instance.User.SetEventIsPlayed("Arrival");
        GameManager.Instance.GotoMapScene();
        page.Pass(2);
    }

    internal static void Travel(Page page, MapType map, double seconds)
    {
        // The map is chosen by the name of its enum member, such as "Island", so renaming a member
        // changes what is asked for.
        LoadingTips.Instance!.Show(true, () => VuzEnvController.current!.ChangeMap($"{map}"), LoadingAnimType.MapSwitchAnim);
        page.Pass(seconds);
    }

    /// <summary>
    /// The canvas's own camera turns the object's position into a point on the screen. The object
    /// must exist, and whatever lies on top there gets the touch.
    /// </summary>
    internal static void Click(string path) => Touch(Scenes.FindObject("/UI")!.Get<Canvas>()!.SeenBy!.ToScreen(Scenes.FindObject(path)!.Position));

    internal static void Touch(Vector2 at)
    {
        Input.FeedTouch(0, TouchPhase.Began, at);
        Runner.Advance(0.05);
        Input.FeedTouch(0, TouchPhase.Ended, at);
        // Runs the game once more after the release, so that the click has been taken in when this
        // returns.
        Runner.Advance(0.05);
    }

    internal static void Play(string scene) => CutsceneManager.Current!.Play($"Assets/Art/AbResources/Cutscence/{scene}.prefab", CutsceneStartType.Task);

    /// <summary>
    /// Throws when no card has this key, so the cards must be open and the task among them.
    /// </summary>
    internal static MapUITaskItem Card(string task) => Scenes.FindObject("Cards")!.GetAllInChildren<MapUITaskItem>().First(card => card.taskKey == task);

    /// <summary>Stars become tasks, and tasks a house.</summary>
    static void RepairThings(Page page, string language = "en")
    {
        // Twenty stars are given at the start, so that no level has to be won between the tasks.
        Enter(page, 20);
        // Set before the cards are opened, so that they are filled in the chosen language.
        LangConfig.Current.CurLangCode = language;
        Click("Tasks");
        page.Film("cards", 8, 1.6);
        foreach (var task in new[] { "T_EntranceSweepPath", "T_EntranceOpenDoor", "T_EntranceGreetVisitor" })
        {
            Card(task).OnButtonClick();
            page.Film(task, 16, 6);
            Talks.ReadOn(page, task);
            page.Pass(2);
            // Opens the cards again, for the film of the finished task and for the next Card call.
            Click("Tasks");
            page.Film(task + "Done", 16, 5);
        }
        page.Pass(6);
    }

    [Page(Width = 1920, Height = 1080)]
    static void HomeTasksWide(Page page) => RepairThings(page);

    [Page(Width = 1080, Height = 1920)]
    static void HomeTasksUpright(Page page) => RepairThings(page);

    [Page(Width = 1080, Height = 1920)]
    static void HomeTasksGerman(Page page) => RepairThings(page, "de");

    [Page(Width = 1920, Height = 1080)]
    static void HomeTasksArabic(Page page) => RepairThings(page, "ar");

    [Page(Width = 1920, Height = 1080)]
    static void HomeTasksJapanese(Page page) => RepairThings(page, "ja");

    /// <summary>A chest, from the button at the side to what flies away. The fifth holds a look for something that stands already.</summary>
    static void OpenChest(Page page, int today = 3)
    {
        Enter(page, 0);
        var user = GameManager.Instance!.User!;
        // Lowers the level from which the daily bonus is given, as this player has won none.
        CommonConfig.dailyBonuesEnableLevel = 1;
        foreach (var task in new[] { "T_EntranceGreetVisitor", "T_EntranceFixBench" }) user.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        // Claims the days before today: for 3 these are days 1 and 2, for 5 days 1 to 4, and for 1
        // none.
        foreach (var day in Enumerable.Range(1, today - 1)) user.dailybonus.Claim([.. VuzDailyBonusConfig.Current.GetAwardAtDay(day)!.awailableItems]);
        MapManager.Current!.NextCutsceneId = VuzUIDailyBonusEntry.CUTSCENE_NAME;
        VuzUIDailyBonusEntry.Instance!.Show();
        page.Film("button", 8, 5);
        Click("Waiting/Daily/Strip/Buttons/Daily/Content/Button");
        page.Film("chest", 16, 3);
    }

    [Page(Width = 1920, Height = 1080)]
    static void DailyChestWide(Page page) => OpenChest(page);

    static void OpenFifthChest(Page page)
    {
        OpenChest(page, today: 5);
        page.Pass(2);
        page.Shoot("look");
        // Closes the look first, as only then can the film show the chest being taken.
        EscapeTraverse.CanEscape();
        page.Film("taken", 8, 2);
    }

    [Page(Width = 1920, Height = 1080)] static void FifthChestWide(Page page) => OpenFifthChest(page);
    [Page(Width = 1080, Height = 1920)] static void FifthChestUpright(Page page) => OpenFifthChest(page);

    [Page(Width = 1080, Height = 1920)]
    static void DailyChestUpright(Page page)
    {
        OpenChest(page);
        EscapeTraverse.CanEscape();
        page.Film("taken", 12, 2);
    }
}
