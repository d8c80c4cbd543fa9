namespace Brisklume;

/// <summary>Shows what a won level brings, one panel after another, and then leaves for the map.</summary>
public sealed class RewardPanelController
{
    readonly Queue<Action> _panels = [];
    bool _running;

    /// <summary>Whether the star and the coins of the level are celebrated.</summary>
    public bool ShowNormalPanel { get; set; } = true;

    public void StartShowRewardPanel()
    {
        GoogleMobileAdsScript.VisbileBanner(false);
        if (ShowNormalPanel) _panels.Enqueue(PopupPanelManager.Current!.ShowStarAwards);
        Run();
    }

    /// <summary>The panel on screen is done.</summary>
    public void FinishOnePanel()
    {
        _running = false;
        Run();
    }

    void Run()
    {
        if (_running) return;
        if (_panels.TryDequeue(out var show))
        {
            _running = true;
            show();
        }
        // The choice between two saves comes first; it decides which house is shown.
        else if (!UserSyncChooseBox.CanShowUserSyncChooseBox(static _ => GameManager.Instance!.GotoMapScene())) GameManager.Instance!.GotoMapScene();
    }
}
