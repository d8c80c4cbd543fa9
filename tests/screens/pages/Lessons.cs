using Brisklume;
using Stage;

/// <summary>What is explained to a new player, as he sees it.</summary>
static class Lessons
{
    static void WaitForLesson(Page page)
    {
        for (var i = 0; i < 120 && !TutorManager.isTutorAct; i++) page.Pass(0.1);
        page.Pass(1.2);
    }

    /// <summary>The first lesson of each level that has one; LEVELS=4-12 shows some of them.</summary>
    static void ShowAll(Page page)
    {
        var range = (Environment.GetEnvironmentVariable("LEVELS") ?? "1-8").Split('-');
        Home.Enter(page, 0, hasLessons: true);
        var levels = TutorManager.Instance!.Steps.Where(static step => step.actScene == "level").Select(static step => step.level).Distinct().Order()
            .Where(level => level >= int.Parse(range[0]) && level <= int.Parse(range[^1])).ToList();
        page.Compare("first", levels.Count, i =>
        {
            GameManager.Instance!.User!.LevelStatus.Reset(levels[i]);
            GameManager.Instance.GotoLevelScene(levels[i]);
            page.Pass(1);
            WaitForLesson(page);
        }, columns: 3);
    }

    /// <summary>The way of a new player: Play, the first star, the first task, another look, a lost heart.</summary>
    static void ShowMap(Page page)
    {
        Home.Enter(page, 0, hasLessons: true);
        var user = GameManager.Instance!.User!;
        page.Film("play", 4, 2);
        Home.Click("Decorate");
        user.LevelStatus.Reset(2);
        user.StarInfo.AddStar(2, TrackGotSource.PassLevel);
        BackToMap();
        page.Film("tasks", 4, 2);
        Home.Click("Tasks");
        page.Film("card", 8, 4);
        Home.Click("Cards/Card/Content/Stars");
        page.Film("repaired", 16, 8);
        Home.Click("Tasks");
        page.Pass(2);
        Home.Card("T_EntranceOpenDoor").OnButtonClick();
        page.Pass(14);
        BackToMap();
        page.Film("looks", 4, 2);
        Home.Click("Decorate");
        page.Film("decorates", 4, 2);
        user.EnergyStatus.ReduceEnergy(1);
        BackToMap();
        page.Film("lives", 4, 2);

        void BackToMap()
        {
            GameManager.Instance!.GotoLevelScene(user.CurrMaxLevel + 1);
            page.Pass(3);
            GameManager.Instance.GotoMapScene();
            page.Pass(2);
        }
    }

    [Page(Width = 1920, Height = 1080)] static void MapLessonsWide(Page page) => ShowMap(page);
    [Page(Width = 1080, Height = 1920)] static void MapLessonsUpright(Page page) => ShowMap(page);
    [Page(Width = 1920, Height = 1080)] static void LessonsWide(Page page) => ShowAll(page);
    [Page(Width = 1080, Height = 1920)] static void LessonsUpright(Page page) => ShowAll(page);
}
