/*
 * Shows video files from the content folder, once all together in a grid and once inside the
 * game's own box that introduces an obstacle.
 */
using Brisklume;

/// <summary>The little films that show how blockers go.</summary>
static class Films
{
    [Page(Width = 1920, Height = 1080)]
    static void BlockerFilms(Page page)
    {
        page.Camera.Size = 5.4f;
        foreach (var (i, file) in Directory.GetFiles(Path.Combine(Folders.Content, "films")).Order().Index())
        {
            // Four films stand in a row, and i / 4 drops the remainder: number 5 is at (-2.4,
            // -2.4).
            var video = new SceneObject(Path.GetFileName(file)) { Position = new(-7 + i % 4 * 4.6f, 2.6f - i / 4 * 5f, 0), LocalScale = new(75) }.Add<Video>();
            // A film that can't be prepared is noted as a fault, and the remaining ones are still
            // put up.
            if (!video.Prepare(file)) page.Faults.Add($"{file} can't be shown");
            video.Play();
        }
        page.Film("moments", 12, 5.5, 4);
    }

    static void ShowBox(Page page)
    {
        Home.Enter(page, 0, knowsStory: true);
        // The level's status is added first, since the next line reads it back from the same
        // group.
        ActivityManager.Instance!.AddLevelStatus(LevelGroupType.BeachActivity, 110102);
        GameManager.Instance!.CurrLevelStatus = ActivityManager.Instance.GetLevelStatus(LevelGroupType.BeachActivity);
        PopupPanelManager.Current!.ShowObstaclesIntroducePanel(LevelVideoTutorialConfig.Current.GetItem(110102)!.File);
        page.Pass(3.2);
        page.Shoot("film");
        HomeBoxes.InEachLanguage(page, "languages", static () => { });
    }

    [Page(Width = 1920, Height = 1080)] static void FilmBoxWide(Page page) => ShowBox(page);
    [Page(Width = 1080, Height = 1920)] static void FilmBoxUpright(Page page) => ShowBox(page);
}
