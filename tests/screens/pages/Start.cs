using Brisklume;
using Stage;

static class Start
{
    /// <summary>From the first scene to the offer to play, as a new player sees it; then into the map.</summary>
    [Page]
    static void Launch(Page page)
    {
        page.Camera.Object.DestroyNow();
        Boot.Start();
        page.Pass(0.3);
        page.Shoot("background");
        page.Film("load", 12, 2);
        for (var i = 0; i < 200 && !Launcher.active; i++) page.Pass(0.1);
        page.Film("welcome", 16, 1.6);
        page.Pass(1);
        page.Shoot("play");
        Input.FeedTouch(0, TouchPhase.Began, new(318, 373));
        page.Pass(0.1);
        Input.FeedTouch(0, TouchPhase.Ended, new(318, 373));
        page.Film("enter", 8, 0.6);
        page.Pass(1);
    }
}
