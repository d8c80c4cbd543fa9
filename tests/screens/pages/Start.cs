/*
 * Starts the game with Boot and films what a player meets: the load, the offer to play, the covers
 * between scenes, and the way into a level and back. Begin removes the page's camera and boots,
 * WaitForPlay passes time until the launcher is active, and Offer joins the two for the pages that
 * start from there. DamagedFile alone does not boot but shows the refusal.
 */
using Brisklume;

static class Start
{
    /// <summary>From the first scene to the offer to play, as a new player sees it; then into the map.</summary>
    [Page]
    static void Launch(Page page)
    {
        Begin(page);
        page.Pass(0.3);
        page.Shoot("background");
        page.Film("load", 16, 2);
        WaitForPlay(page);
        page.Film("welcome", 16, 1.6);
        page.Pass(1);
        page.Shoot("play");
        // A tap at a fixed point, which must lie on the play button at this page's size. Time
        // passes between touch and release, so that the game sees the one before the other.
        Input.FeedTouch(0, TouchPhase.Began, new(318, 373));
        page.Pass(0.1);
        Input.FeedTouch(0, TouchPhase.Ended, new(318, 373));
        page.Film("enter", 12, 0.7);
        page.Pass(1);
    }

    [Page(Width = 720, Height = 1280)]
    static void StartUpright(Page page) => Offer(page);

    [Page(Width = 1680, Height = 720)]
    static void StartWide(Page page) => Offer(page);

    [Page(Width = 640, Height = 480)]
    static void StartSmall(Page page) => Offer(page);

    /// <summary>A file without which nobody gets home is damaged.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void DamagedFile(Page page)
    {
        page.Camera.Object.DestroyNow();
        // No file is really damaged: the refusal is called directly, with the key of its message
        // and the name to put in it.
        Boot.Refuse("start.lostFile", "map.ab");
        page.Pass(1.5);
    }

    [Page]
    static void BetweenScenes(Page page) => Cover(page);

    [Page(Width = 540, Height = 960)]
    static void BetweenScenesUpright(Page page) => Cover(page);

    /// <summary>Wallpaper covers the game, and comes off again; then clouds.</summary>
    static void Cover(Page page)
    {
        Offer(page);
        LoadingTips.Instance!.Show(true, null, LoadingAnimType.LoadingAnim);
        page.Film("paper", 12, 0.8);
        LoadingTips.Instance.SetProgress(0.6f);
        page.Pass(1);
        page.Shoot("closed");
        LoadingTips.Instance.Hide(null);
        page.Film("off", 12, 0.9);
        LoadingTips.Instance.Show(false, null, LoadingAnimType.MapSwitchAnim);
        page.Film("clouds", 8, 0.75);
        LoadingTips.Instance.Hide(null);
        page.Film("sun", 8, 0.6);
        // No Hide follows, so the page ends with the clouds closed.
        LoadingTips.Instance.Show(false, null, LoadingAnimType.MapSwitchAnim);
        page.Pass(1);
    }

    /// <summary>Into a level and out of it again, behind the wallpaper.</summary>
    [Page]
    static void ToALevel(Page page)
    {
        Offer(page);
        GameManager.Instance!.GotoMapScene();
        page.Pass(1);
        GameManager.Instance.GotoLevelScene(1);
        page.Film("there", 20, 2.6);
        page.Pass(1);
        GameManager.Instance.GotoMapScene();
        page.Film("back", 20, 2.6);
    }

    static void Offer(Page page)
    {
        Begin(page);
        WaitForPlay(page);
        page.Pass(3);
    }

    static void Begin(Page page)
    {
        page.Camera.Object.DestroyNow();
        Boot.Start();
    }

    static void WaitForPlay(Page page)
    {
        // Gives up quietly after 200 * 0.1 = 20 seconds, so a start that hangs shows in the
        // pictures and not as an error here.
        for (var i = 0; i < 200 && !Launcher.active; i++) page.Pass(0.1);
    }
}
