/*
 * Brings up the lessons for new players in levels, in the start box and on the map, and records
 * them. Each scenario enters home and sets the progress that makes a lesson due: levels, stars,
 * hearts, finished tasks or lessons already completed. It then gives the game an occasion to show
 * it, by entering a scene again, clicking, or setting the map's status. Lessons that are not
 * wanted are marked as completed before the tutor is switched on. Paired page methods at the end
 * run every scenario in both window shapes.
 */
using Brisklume;

/// <summary>What is explained to a new player, as he sees it.</summary>
static class Lessons
{
    static void WaitForLesson(Page page)
    {
        // Waits at most 120 times 0.1 for a lesson to act and for the praise in the level to be
        // over. Where there is no level, the praise does not hold it up. After that it goes on in
        // any case.
        for (var i = 0; i < 120 && (!TutorManager.isTutorAct || LevelController.current.Alive() is { IsPraising: true }); i++) page.Pass(0.1);
        page.Pass(1.2);
    }

    /// <summary>Every lesson of the first levels; LEVELS=4-12 shows others, LANGUAGE=de another language.</summary>
    static void ShowAll(Page page)
    {
        const int together = 12;
        // "4-12" gives 4 and 12; a single "5" is both the first and the last level. Anything that
        // is not a number makes int.Parse throw.
        var range = (Environment.GetEnvironmentVariable("LEVELS") ?? "1-8").Split('-');
        Home.Enter(page, 0, hasLessons: true, knowsStory: true);
        if (Environment.GetEnvironmentVariable("LANGUAGE") is { } language) LangConfig.Current.CurLangCode = language;
        var steps = TutorManager.Instance!.Steps.Where(step => step.actScene == "level" && step.level >= int.Parse(range[0]) && step.level <= int.Parse(range[^1]))
            .OrderBy(static step => step.tutoIndex).ToList();
        // Sheets of at most twelve pictures: 30 lessons would make 12, 12 and 6. With no lesson in
        // the range there is no sheet.
        for (var first = 0; first < steps.Count; first += together)
        {
            var shown = steps.Skip(first).Take(together).ToList();
            page.Compare($"{shown[0].level}-{shown[^1].level}", shown.Count, i =>
            {
                // Three ways to the next lesson: finish the one before if it leads on directly,
                // start the level if no moves are needed first, or else make the very swap the
                // lesson points at. That last way needs exactly two cells in the list; otherwise
                // nothing is done. The check i > 0 keeps the index within the sheet.
                if (i > 0 && shown[i - 1].actNext) TutorManager.Instance!.TutoDone();
                else if (shown[i].afterMoves == 0) Play(shown[i].level);
                else if (Scenes.FindObject("TutorCanvas")?.Get<TutorLayer>() is { CtrlList: [var from, var to] }) LevelController.current!.DoSwap(from, to);
                page.Pass(1);
                WaitForLesson(page);
            }, columns: 3);
        }

        void Play(int level)
        {
            // The progress is set to this level before it is entered.
            GameManager.Instance!.User!.LevelStatus.Reset(level);
            GameManager.Instance.GotoLevelScene(level);
        }
    }

    /// <summary>What can be taken along from some levels on.</summary>
    static void ShowStart(Page page)
    {
        Home.Enter(page, 0, hasLessons: true, knowsStory: true);
        int[] levels = [8, 10, 12];
        page.Compare("start", levels.Length, i =>
        {
            // Clears away the lesson and the box of the round before, with time to close, before
            // the progress is moved on for the next box.
            TutorManager.Instance!.Skip();
            EscapeTraverse.CanEscape();
            page.Pass(2);
            GameManager.Instance!.User!.LevelStatus.Reset(levels[i]);
            PopupPanelManager.Current!.ShowStartBox(levels[i], PopupPanelWayType.Normal, ShowStartBoxReason.fromMapButton);
            page.Pass(3);
        }, columns: 3);
    }

    /// <summary>The way of a new player: Play, the first star, the first task, another look, a lost heart.</summary>
    static void ShowMap(Page page)
    {
        Home.Enter(page, 0, hasLessons: true, knowsStory: true);
        var user = GameManager.Instance!.User!;
        page.Film("play", 4, 2);
        Home.Click("Tasks");
        user.LevelStatus.Reset(2);
        // These stars pay for the repair that is clicked below, so they must be there before the
        // map is entered again.
        user.StarInfo.AddStar(2, TrackGotSource.PassLevel);
        BackToMap();
        page.Film("tasks", 4, 2);
        Home.Click("Tasks");
        page.Film("card", 8, 4);
        Home.Click("Cards/Card/Content/Stars");
        page.Film("repaired", 16, 8);
        Talks.ReadOn(page, "repaired");
        page.Pass(2);
        Home.Click("Tasks");
        page.Pass(5);
        Home.Card("T_EntranceOpenDoor").OnButtonClick();
        // The task that was just begun gets time to play out before the scene is left.
        page.Pass(14);
        BackToMap();
        page.Film("looks", 4, 2);
        Home.Click("Decorate");
        page.Film("decorates", 4, 2);
        // One heart less before the map is entered again, as the lesson about lives needs a lost
        // one.
        user.EnergyStatus.ReduceEnergy(1);
        BackToMap();
        page.Film("lives", 4, 2);

        // Goes into the next level and out again, so that the map is entered anew and takes up the
        // changed stars, tasks or hearts.
        void BackToMap()
        {
            GameManager.Instance!.GotoLevelScene(user.CurrMaxLevel + 1);
            page.Pass(3);
            GameManager.Instance.GotoMapScene();
            page.Pass(2);
        }
    }

    /// <summary>What comes up later at home: the first film among the tasks, and the wishing tree, which is a thing of the map.</summary>
    static void ShowLater(Page page)
    {
        Home.Enter(page, 0, knowsStory: true);
        var user = GameManager.Instance!.User!;
        // Marks 1 to 13 as done except 6 and 7, which are thus the ones of this range that can
        // still come up.
        foreach (var lesson in Enumerable.Range(1, 13).Except([6, 7])) user.AddCompletedTutorialId(lesson);
        foreach (var task in new[] { "T_EntranceSweepPath", "T_EntranceOpenDoor" }) user.GetTaskInfo(task).SetStatus(Brisklume.TaskStatus.Finish, false);
        // Taken from the configuration, so the page follows if that level is changed there.
        user.LevelStatus.Reset(VideoAdsConfig.Current.taskUnlockLevel);
        // Switched on only now, after lessons, tasks and level are set, so that nothing comes up
        // from a half-prepared state.
        GameConfig.Instance!.enableTutor = true;
        Home.Click("Tasks");
        page.Film("film", 8, 4);
        TutorialManager.Current!.Skip();
        EscapeTraverse.CanEscape();
        page.Pass(1);
        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => !task.StartsWith("T_IM"))) user.GetTaskInfo(task).SetStatus(Brisklume.TaskStatus.Finish, false);
        var taps = user.GetDataModel<WishingTreeModel>()!;
        (taps.visitInfoDic[WishingTreeModel.WishTreeType.House], taps.visitInfoAddDic[WishingTreeModel.WishTreeType.House]) = (12, 5);
        MapManager.Current!.UpdateViews();
        Home.Click("Tasks");
        page.Pass(1);
        EscapeTraverse.CanEscape();
        page.Film("wishTree", 12, 4);
    }

    /// <summary>Looks that one holds a thing for, letters, the first repair that takes time, and the way to the first neighbour and home again with a new look.</summary>
    static void ShowAtHome(Page page)
    {
        Home.Enter(page, 0, knowsStory: true);
        var user = GameManager.Instance!.User!;
        foreach (var lesson in Enumerable.Range(1, 7)) user.AddCompletedTutorialId(lesson);
        user.LevelStatus.Reset(14);
        Finish("T_EntranceSweepPath", "T_EntranceOpenDoor", "T_EntranceFixBench");
        GameConfig.Instance!.enableTutor = true;
        Arrive("hold");
        page.Shoot("holds");
        Finish("T_EntranceGreetVisitor");
        Arrive("letters");
        // The stars are given before Pay, which stands in for the click on the task's card.
        user.StarInfo.AddStar(2, TrackGotSource.PassLevel);
        user.GetTaskInfo("T_EntranceWakeFountain").Pay();
        Arrive("building");
        page.Shoot("builds");
        Home.Click("TimeSpeedUpBox/Panel/Building/Now");
        page.Film("built", 8, 7);
        Talks.ReadOn(page, "built");
        Finish("T_EntranceLightLamp", "T_EntrancePlantFlowers", "T_EntranceMeettheNeighbors");
        page.Pass(1);
        Home.Click("Tasks");
        page.Film("tab", 8, 4);
        Home.Click("Tabs/Neighbours");
        page.Film("stroll", 8, 4);
        Home.Click("Neighbours/Panel/Stroll");
        page.Film("visit", 16, 12);
        page.Shoot("finds");
        Home.Click("TutorCanvas/Hand");
        page.Film("found", 8, 3);

        void Finish(params string[] tasks)
        {
            // The second argument is true only for names ending in "Visitor", here
            // T_EntranceGreetVisitor, which comes right before the lesson on letters. The views
            // are updated once, after all the tasks.
            foreach (var task in tasks) user.GetTaskInfo(task).SetStatus(Brisklume.TaskStatus.Finish, task.EndsWith("Visitor"));
            MapManager.Current!.UpdateViews();
        }

        // Sets the map's status to Normal as the occasion for the lesson that is now due, and
        // films under its name.
        void Arrive(string lesson)
        {
            VuzEnvController.current!.Status = VuzEnvStatus.Normal;
            page.Film(lesson, 8, 5);
        }
    }

    [Page(Width = 1920, Height = 1080)] static void HomeLessonsWide(Page page) => ShowAtHome(page);
    [Page(Width = 1080, Height = 1920)] static void HomeLessonsUpright(Page page) => ShowAtHome(page);
    [Page(Width = 1920, Height = 1080)] static void LaterLessonsWide(Page page) => ShowLater(page);
    [Page(Width = 1080, Height = 1920)] static void LaterLessonsUpright(Page page) => ShowLater(page);
    [Page(Width = 1920, Height = 1080)] static void MapLessonsWide(Page page) => ShowMap(page);
    [Page(Width = 1080, Height = 1920)] static void MapLessonsUpright(Page page) => ShowMap(page);
    [Page(Width = 1920, Height = 1080)] static void StartLessonsWide(Page page) => ShowStart(page);
    [Page(Width = 1080, Height = 1920)] static void StartLessonsUpright(Page page) => ShowStart(page);
    /// <summary>
    /// LEVELS and LANGUAGE are read in ShowAll, so they act on this page and the next one, not on
    /// those above.
    /// </summary>
    [Page(Width = 1920, Height = 1080)] static void LessonsWide(Page page) => ShowAll(page);
    [Page(Width = 1080, Height = 1920)] static void LessonsUpright(Page page) => ShowAll(page);
}
