/*
 * Shows the film strips, the cinema and the offers, rewards and boxes around it, mostly once wide
 * and once upright. Apart from Commercials, which needs just a canvas, the pages go through Enter,
 * which opens the home scene and sets the user's level and film data to a known start. From there
 * they change the shared user, controllers and managers directly and let time pass until the
 * result shows. Play takes the same user on into a level. The waits are fitted to the length of
 * films and animations, so a change there shifts what the pictures catch.
 */
using Brisklume;

/// <summary>The commercials, the hall in which they run, and the boxes around them.</summary>
static class CinemaPages
{
    /// <summary>Each film as a strip of its moments.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void Commercials(Page page)
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        for (var film = 1; film <= 6; film++)
        {
            // The stage alone is cloned from the Cinema asset, and its skeleton gets the data of
            // the film in turn, so one stage serves all six.
            var stage = Assets.Find<SceneObject>("Cinema")!.Find("Stage")!.Clone(canvas);
            stage.LocalScale = new(2);
            var picture = stage.Find("Film/Picture")!.Get<Skeleton>()!;
            picture.Data = Assets.Find<SkeletonData>($"Films/commercial_{film}");
            picture.Play("play");
            // Stops 0.05 short of the animation's length, so the last picture still falls within
            // the film.
            page.Film($"{film}", 24, picture.Length("play") - 0.05, columns: 4);
            // Removed at once, or the next strip would show this stage too.
            stage.DestroyNow();
        }
        Assets.Find<SceneObject>("Cinema")!.Find("Seats")!.Clone(canvas);
    }

    static UserModel User => GameManager.Instance!.User!;

    /// <summary>Somebody who may watch films, at home.</summary>
    static void Enter(Page page)
    {
        Home.Enter(page, 0);
        User.LevelStatus.Reset(120);
        // An empty dictionary is read in, so the film counters do not carry over what an earlier
        // page left.
        User.videoAdsModel.DeserializeFromJson(WqKit.WqJSONObject.CreateDict());
        page.Pass(0.1);
    }

    static void ShowHall(Page page)
    {
        Enter(page);
        GoogleMobileAdsScript.instance!.ShowRewardBasedVideo(static () => { }, static _ => { });
        page.Film("opens", 8, 1.4);
        // With the 1.4 filmed before, the closing film starts 11 after the call.
        page.Pass(9.6);
        page.Film("closes", 8, 3);
        page.Pass(1);
        page.Compare("words", HomeBoxes.Languages.Length, i =>
        {
            // From the second language on, the film of the round before is still in the hall and
            // has to be left before the next can start.
            Cinema.Current?.Leave();
            page.Pass(0.5);
            HomeBoxes.Speak(HomeBoxes.Languages[i]);
            GoogleMobileAdsScript.instance.ShowRewardBasedVideo(static () => { }, static _ => { });
            page.Pass(10.8);
        }, columns: 2);
    }

    [Page(Width = 1920, Height = 1080)] static void CinemaWide(Page page) => ShowHall(page);
    [Page(Width = 1080, Height = 1920)] static void CinemaUpright(Page page) => ShowHall(page);

    /// <summary>Where films are offered on the map, and the boxes that come after them.</summary>
    static void ShowOffers(Page page)
    {
        Enter(page);
        void Each(string name, Action show) => HomeBoxes.InEachLanguage(page, name, () =>
        {
            // Boxes of the round before are closed one by one through escape, with time for each
            // to go. The loop has no limit, so show may only open boxes that answer to escape.
            while (UIBoxOverlay.HasBox)
            {
                EscapeTraverse.CanEscape();
                page.Pass(1.5);
            }
            show();
        });
        Each("tasks", () =>
        {
            // Going back to Normal first makes the switch to Task a real change in each language,
            // so the list opens anew.
            VuzEnvController.current!.Status = VuzEnvStatus.Normal;
            page.Pass(0.6);
            VuzEnvController.current.Status = VuzEnvStatus.Task;
            page.Pass(1);
        });
        Each("coins", static () => PopupPanelManager.Current!.ShowVideoAdsRewardBox());
        Each("none", static () => PopupPanelManager.Current!.ShowNoVideoAdsBox());
        User.EnergyStatus.ReduceEnergy(3);
        // Takes the first task that needs time and is not built for free; First throws if the
        // config has none. The stars are added before Pay.
        var task = TaskConfig.Current.items.First(static task => task.Value is { buildTime: > 0, buildFree: false }).Key;
        User.StarInfo.AddStar(9, TrackGotSource.PassLevel);
        User.GetTaskInfo(task).SetStatus(Brisklume.TaskStatus.Active, false);
        User.GetTaskInfo(task).Pay();
        Each("builds", () => PopupPanelManager.Current!.ShowTimeSpeedUpBox(task, PopupPanelWayType.Normal, null));
        Each("lives", static () => PopupPanelManager.Current!.ShowEnergyBox(new(), PopupPanelWayType.Normal));
    }

    [Page(Width = 1920, Height = 1080)] static void FilmOffersWide(Page page) => ShowOffers(page);
    [Page(Width = 1080, Height = 1920)] static void FilmOffersUpright(Page page) => ShowOffers(page);

    /// <summary>The last film of the day, from the list of tasks to the counter of coins.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void FilmForCoins(Page page)
    {
        Enter(page);
        // One film remains, so the one started below is the last of the day.
        User.videoAdsModel.remainCountTask = 1;
        VuzEnvController.current!.Status = VuzEnvStatus.Task;
        page.Pass(2);
        // The button is found in the scene, so the task list has to be open by now. ShowAds is
        // called on it directly instead of through a click.
        Scenes.FindComponent<AdsButtonTask>()!.ShowAds();
        page.Pass(13.1);
        page.Film("comes", 8, 1.6);
        Scenes.FindComponent<VideoAdsRewardBox>()!.RewardAndClose();
        page.Film("flies", 12, 2.4);
    }

    /// <summary>The end of a level, lost or won.</summary>
    static void ShowLevelOffers(Page page)
    {
        Enter(page);
        Play(page, 120);
        // Set before the box opens, so that it is there when the box is built.
        LevelController.current!.levelLog.failedCount = 3;
        PopupPanelManager.Current!.ShowAdd5Box(true);
        page.Pass(2);
        page.Shoot("moves");
        GameManager.Instance!.GotoMapScene();
        for (var i = 0; i < 100 && !GameManager.Instance.isMapScene; i++) page.Pass(0.1);
        page.Pass(1);
        Play(page, 60);
        LevelController.current!.Earn(23);
        LevelController.current.CheatWin();
        page.Pass(3);
        page.Shoot("coins");
        Scenes.FindComponent<AdsButtonColdDownDoubleLevelWinCoins>()!.ShowAds();
        page.Pass(14);
        page.Film("more", 8, 2.4);
    }

    /// <summary>
    /// Waits until the level scene is active and the loading scene gone, but no longer than 100
    /// steps of 0.1. The further 6 let the level's opening pass before the caller acts on
    /// LevelController.current.
    /// </summary>
    static void Play(Page page, int level)
    {
        var game = GameManager.Instance!;
        game.GotoLevelScene(level);
        for (var i = 0; i < 100 && (!game.isLevelScene || game.HasLoadingScene); i++) page.Pass(0.1);
        page.Pass(6);
    }

    [Page(Width = 1920, Height = 1080)] static void LevelFilmsWide(Page page) => ShowLevelOffers(page);
    [Page(Width = 1080, Height = 1920)] static void LevelFilmsUpright(Page page) => ShowLevelOffers(page);

    /// <summary>What comes by itself when the cinema has it in stock: below a level, after it, and when the player comes back; and what only makers see.</summary>
    static void ShowUninvited(Page page)
    {
        // Set before Enter, so the preference already holds when the home scene comes up.
        Prefs.Set(LocalCinema.AllKinds, 1);
        Enter(page);
        Play(page, 60);
        page.Compare("below", HomeBoxes.Languages.Length, i =>
        {
            HomeBoxes.Speak(HomeBoxes.Languages[i]);
            page.Pass(0.2);
        }, columns: 2);
        HomeBoxes.Speak("en");
        LevelController.current!.CheatWin();
        page.Pass(2.5);
        page.Film("after", 8, 4);
        // Skips the film if one is running, so that the celebration comes into view; without a
        // film nothing happens.
        Cinema.Current?.Leave();
        page.Film("celebrates", 8, 2);
        GameManager.Instance!.GotoMapScene();
        for (var i = 0; i < 100 && !GameManager.Instance.isMapScene; i++) page.Pass(0.1);
        page.Pass(2);
        GoogleMobileAdsScript.instance!.ShowOrHide(AdFormat.MRec);
        GoogleMobileAdsScript.instance.ShowOrHide(AdFormat.Banner);
        page.Pass(1);
        page.Shoot("rectangle");
    }

    [Page(Width = 1920, Height = 1080)] static void UninvitedWide(Page page) => ShowUninvited(page);
    [Page(Width = 1080, Height = 1920)] static void UninvitedUpright(Page page) => ShowUninvited(page);
}
