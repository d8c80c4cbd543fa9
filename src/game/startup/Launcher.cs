/*
 * Runs as a chain in which each step starts the next: GameManagerLaunch, DownloadResouce,
 * LoadMapSceneSync, LaunchActionFinished and PlayAnim, whose end calls LogAnimEndCallback to show
 * the button. When the game is already launched, OnStart enters the chain at LoadMapSceneSync. The
 * steps share one bar: below 0 for the launch, from 0 to 1 for the map, and in between for a
 * download if bundles are missing. The static active flag is set when the map is loaded and
 * cleared by the click, which fades to black and goes to the map scene.
 */
using System.Collections;
using WqKit;

namespace Brisklume;

public enum LauncherLoadingStep { DownloadResouce, GameManagerLaunch, LoadMapScene, PlayAnimation }

/// <summary>
/// The start screen: starts the game behind a loading bar, loads the map beneath itself, plays its intro and offers Play.
/// </summary>
public sealed class Launcher : Component
{
    /// <summary>
    /// Animation names in the skeletons: still_2 holds the picture before the intro, move is the
    /// intro, and still_1 loops after it.
    /// </summary>
    const string StayStillAnim = "still_1", InitStillAnim = "still_2", FadeAnim = "move";

    /// <summary>Play is offered: boxes that are due may show.</summary>
    public static bool active { get; private set; }

    public ProgressBar loadingTips;

    /// <summary>Each lies in a parent that is shown and hidden as a whole.</summary>
    public SceneObject playButton, facebookButton;

    /// <summary>The moving background; the first one's end ends the intro.</summary>
    public Skeleton[] AnimList = [];
    public Image BlackMask;

    /// <summary>The picture that covers the start and fades as the intro begins.</summary>
    public Drawable? AnimLogo;
    /// <summary>
    /// The step and the length of a fade in seconds, for the logo as for the black mask. The
    /// interval must be above 0 and the duration at most 1, since PlayFadeAnim clamps its time to 1
    /// and runs until that reaches the duration.
    /// </summary>
    public float FadeInterval = 0.02f, FadeDuration = 0.2f;

    [Authored] RandomLoadingTips? _randomLoadingTips;
    LauncherLoadingStep _launcherLoadingStep = LauncherLoadingStep.PlayAnimation;

    /// <summary>
    /// A static flag outlives the component, so a reset has to clear it.
    /// </summary>
    static Launcher() => Runner.Resetting += static () => active = false;

    protected override void OnStart()
    {
        UIManager.Instance!.CreateUIHierarchy();
        UIManager.Instance.ShowUILoadingOverlay();
        PointerListener.Of(playButton).Clicked += OnBtStartClick;
        PointerListener.Of(facebookButton).Clicked += OnBtFacebookClick;
        if (GameManager.Instance!.isLaunched)
        {
            // Entered again, the start screen has no map beneath it yet.
            loadingTips.minValue = 0;
            StartRoutine(LoadMapSceneSync());
        }
        else StartRoutine(StartLauchAction());
        InitAnim();
        BlackMask.Color = Color.Clear;
        BlackMask.Object.SetActive(false);
    }

    protected override void OnDestroy() => ModelBinder.UnbindProp(nameof(ModelPropKey.FacebookLoginLogout), OnFacebookLoginLogoutChanged);

    void StartLauncherLoadingStep(LauncherLoadingStep step) => _launcherLoadingStep = step;

    IEnumerator StartLauchAction()
    {
        HideOperation();
        yield return null;
        // The player of cutscenes needs no preparation.
        yield return null;
        GameManagerLaunch();
    }

    void GameManagerLaunch()
    {
        StartLauncherLoadingStep(LauncherLoadingStep.GameManagerLaunch);
        // Subscribed before Launch, so that a launch which completes within the call isn't missed.
        GameManager.Instance!.LaunchComplete += GameManagerLaunchFinished;
        GameManager.Instance.Launch();
        StartRoutine(ShowLaunchProgress());
    }

    /// <summary>From 0 on the bar shows how the map loads; below, it has room for what comes before.</summary>
    IEnumerator ShowLaunchProgress()
    {
        while (!GameManager.Instance!.isLaunched)
        {
            // Needs a minValue below 0: with -0.5, a quarter of the launch shows as -0.375 and the
            // whole as 0, where the map's loading goes on.
            loadingTips.SetValueTween(loadingTips.minValue * (1 - GameConfig.Instance!.LoadProgress));
            yield return null;
        }
    }

    void GameManagerLaunchFinished()
    {
        // Taken off again, so that a later launch can't start the download and the map a second
        // time.
        GameManager.Instance!.LaunchComplete -= GameManagerLaunchFinished;
        StartRoutine(DownloadResouce());
    }

    /// <summary>Waits until every bundle that the start needs is on the device.</summary>
    IEnumerator DownloadResouce()
    {
        loadingTips.Object.SetActive(true);
        StartLauncherLoadingStep(LauncherLoadingStep.DownloadResouce);
        // A map's bundles count only if it has an entrance that is active for this user; a map
        // without an entrance is left out. The small bundles are needed in either case.
        var needed = RoomAbInfo.AB_ALL_NESSARY_NAMES
            .Where(map => AreaConfig.Current.mapEntrance.GetValueOrDefault(map.Key)?.IsActive(GameManager.Instance!.User) == true)
            .SelectMany(map => map.Value).Concat(RoomAbInfo.AB_SMALL_NECESSARY_NAMES).ToArray();
        var bundles = AssetBundleManager.Instance!;
        if (bundles.HasMissingAssets(true, needed))
        {
            if (_randomLoadingTips != null) _randomLoadingTips.Enabled = false;
            loadingTips.SetNoticeText(LangConfig.Current.GetLangByKey("common.downloading"));
            // Counted and saved before the wait, so a download that is broken off counts too.
            Prefs.Set("LaunchDownloadResouceTimeCount", Prefs.Get("LaunchDownloadResouceTimeCount", 0) + 1);
            Prefs.Save();
            // percent climbs without a pause while it is below the share and waits a frame once it
            // has caught up: at a share of 0.5 it runs to 50 and stays there. It never falls,
            // though the share may, being taken over the bundles missing at that moment. With none
            // missing it runs to 100 at once.
            for (var percent = 0; percent < 100;)
            {
                if (bundles.HasMissingAssets(true, needed))
                {
                    var missing = bundles.GetMissingAssets(true, needed);
                    // The 1 keeps this from dividing by zero when the sizes add up to nothing.
                    var share = missing.Sum(a => (float)a.bytesDownloaded) / Math.Max(1, missing.Sum(a => (float)a.size));
                    loadingTips.SetValueImmedia(share);
                    if (percent >= (int)(share * 100))
                    {
                        yield return null;
                        continue;
                    }
                }
                percent++;
            }
        }
        if (_randomLoadingTips != null) _randomLoadingTips.Enabled = true;
        GameManager.Instance!.HasDownloadSmallNecessaryAssetBundle = true;
        LoadMapScene();
    }

    void LoadMapScene()
    {
        StartLauncherLoadingStep(LauncherLoadingStep.LoadMapScene);
        StartRoutine(LoadMapSceneSync());
    }

    /// <summary>Pools, the scene and the map itself each have their share of the bar.</summary>
    IEnumerator LoadMapSceneSync()
    {
        HideOperation();
        loadingTips.Object.SetActive(true);
        loadingTips.SetValueImmedia(0);
        // Its pictures are read beside the pools.
        var load = Scenes.LoadAsync(nameof(SceneType.MapScene), add: true);
        // Held back until the pools are filled, so that the map doesn't begin in the midst of
        // their loading.
        load.MayBegin = false;
        GameObjectPoolManager.instance?.OnSceneLoad(PoolPlace.Map);
        yield return null;
        while (GameObjectPoolManager.instance is { } pools && pools.preloadProgress != 1)
        {
            loadingTips.SetValueImmedia(pools.preloadProgress * 0.15f);
            yield return null;
        }
        loadingTips.SetValueTween(0.2f);
        yield return null;
        while (!load.Done && load.Progress < 0.9f) yield return null;
        load.MayBegin = true;
        loadingTips.SetValueTween(0.25f);
        yield return null;
        // The map may not exist yet when its scene is let go, so it is looked for each frame. Its
        // progress fills the last three quarters, 0.6 showing as 0.7, and has to pass 1, not just
        // reach it, to end the wait.
        while (true)
        {
            if (MapManager.Current.Alive() is { } map)
            {
                if (map.LoadResouceProgress > 1) break;
                loadingTips.SetValueTween(0.25f + 0.75f * map.LoadResouceProgress);
            }
            yield return null;
        }
        loadingTips.SetValueTween(1);
        LaunchActionFinished();
    }

    void LaunchActionFinished()
    {
        active = true;
        UIManager.Instance!.HideUILoadingOverlay();
        SoundManager.PlayOpeningMelody();
        ModelBinder.BindProp(nameof(ModelPropKey.FacebookLoginLogout), OnFacebookLoginLogoutChanged);
        loadingTips.Object.SetActive(false);
        StartLauncherLoadingStep(LauncherLoadingStep.PlayAnimation);
        StartRoutine(PlayAnim());
        foreach (var anim in AnimList) anim.Enabled = true;
        GameManager.Instance!.MarkSyncUserData();
        GameServerHelper.Instance.Alive()?.GetVisitInfo();
        GameServerHelper.Instance.Alive()?.GetFrequentlyUpdateData();
        if (facebookButton.Find<Text>("Free/GoldText") is { } gold) gold.Content = CommonConfig.facebookConnectBoxDiamondAward.ToString();
        OrderActionManager.RegisterAction(new OrderActionFacebookConnectAward());
        OrderActionManager.RegisterAction(new OrderActionPurchaseNotice());
        OrderActionManager.RegisterAction(new OrderActionUserSyncChoose());
    }

    void InitAnim()
    {
        foreach (var anim in AnimList) anim.Play(InitStillAnim);
    }

    IEnumerator PlayAnim()
    {
        // Steps of 0.02 from 0.2 give alphas of 0.9, 0.8 and so on; the clamp makes the last one
        // exactly 0. A duration of 0 skips the loop and with it the division.
        for (var t = FadeDuration; t > 0;)
        {
            t = Math.Clamp(t - FadeInterval, 0, 1);
            if (AnimLogo != null) AnimLogo.Color = Color.White.WithAlpha(t / FadeDuration);
            yield return Wait.Seconds(FadeInterval);
        }
        // Without a background that can move there is no end to wait for, so Play is offered at
        // once.
        if (AnimList.Length == 0 || !AnimList[0].Has(FadeAnim))
        {
            LogAnimEndCallback();
            yield break;
        }
        AnimList[0].Completed += BGAnimCallback;
        foreach (var anim in AnimList)
        {
            anim.Play(FadeAnim);
            anim.Queue(StayStillAnim, loop: true);
        }
    }

    void BGAnimCallback(TrackEntry entry)
    {
        // The still animation queued after the intro loops, and its own completions must not offer
        // Play again.
        AnimList[0].Completed -= BGAnimCallback;
        LogAnimEndCallback();
    }

    /// <summary>What becomes of the Play button; reported as a number.</summary>
    enum ShowPlay { Offered, Pressed }

    void LogAnimEndCallback()
    {
        UpdateButtonState();
        Log.Info("[Launcher]Play is offered");
        Tracker.Track("play", (int)ShowPlay.Offered);
        playButton.LocalScale = Vector3.Zero;
        if (playButton.Get<UIElementEffect>() is { } play)
        {
            play.ShowAnim();
            // A click on what can be seen of it counts.
            play.SetSelectable(true);
        }
        facebookButton.LocalScale = Vector3.One;
        facebookButton.Get<UIElementEffect>()?.ShowAnim();
    }

    /// <summary>Offers Play. There is no social network to connect with on a desktop.</summary>
    void UpdateButtonState()
    {
        loadingTips.Object.SetActive(false);
        playButton.Parent!.SetActive(true);
        facebookButton.Parent!.SetActive(false);
    }

    void HideOperation()
    {
        playButton.Parent!.SetActive(false);
        facebookButton.Parent!.SetActive(false);
    }

    void OnFacebookLoginLogoutChanged(object? value)
    {
        WqDebug.Log("OnFacebookLoginLogoutChanged called");
        ConnectingServerCanvas.instance?.Hide();
        UpdateButtonState();
    }

    void OnBtFacebookClick(SceneObject clicked) { }

    void OnBtStartClick(SceneObject clicked)
    {
        // Clicks count only from the end of loading to the first click; clearing the flag at once
        // keeps a second one from starting another fade.
        if (!active) return;
        active = false;
        Tracker.Track("play", (int)ShowPlay.Pressed);
        StartRoutine(PlayFadeAnim());
    }

    IEnumerator PlayFadeAnim()
    {
        EventManager.ExecuteEvent("BeforeEnterMapAnimEvent");
        BlackMask.Object.SetActive(true);
        BlackMask.Color = Color.Clear;
        for (var t = 0f; t < FadeDuration;)
        {
            t = Math.Clamp(t + FadeInterval, 0, 1);
            BlackMask.Color = Color.Black.WithAlpha(t / FadeDuration);
            yield return Wait.Seconds(FadeInterval);
        }
        // Both calls come after the last step of the fade, so the switch happens behind black.
        GameManager.Instance!.ChangeResolution();
        GameManager.Instance.GotoMapScene();
        EventManager.ExecuteEvent("AfterEnterMapAnimEvent");
    }
}
