using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>
/// A live event that comes to the map with a scene, leaves a thing of its own standing there, and goes with another scene.
/// </summary>
public abstract class MapActivityController : ActivityController
{
    ActivityMapThing? _thing;
    bool _isPlayingCutScene;
    IEnumerator? _end;

    /// <summary>The file of its scenes, and the first of these: it is played once, and then <see cref="Second"/> and <see cref="Third"/> take turns.</summary>
    protected abstract string SceneFile { get; }
    protected abstract string OpeningScene { get; }
    protected abstract string ClosingScene { get; }

    /// <summary>Its place on the maps, which has the name of its thing.</summary>
    protected abstract string ThingName { get; }

    /// <summary>What the names of its scenes have behind them on this map. Most play at the place of its thing, on whichever map.</summary>
    protected virtual string SceneOfMap => "";

    /// <summary>The box that tells about it.</summary>
    protected abstract void ShowMainBox(bool automatic);

    public ActivityMapThing? Thing => _thing.Alive();

    protected bool IsPlayingScene => _isPlayingCutScene;
    public override bool IsShowing => _isPlayingCutScene || _end != null;

    // ---- in a level

    /// <summary>The level that is being played began during the event: it counts, even when that ends meanwhile.</summary>
    protected bool CountsLevel => _hasBegunLevel && IsMainOrBonusLevel;

    bool _hasBegunLevel;

    public override bool GetIsShowAwardsInLevel() => CountsLevel;

    /// <summary>The player takes part.</summary>
    protected virtual bool HasJoined => true;

    public override void OnLevelStart() => _hasBegunLevel = IsRunning && HasJoined && IsMainOrBonusLevel;

    // ---- its scenes

    const string Second = "2", Third = "3";

    /// <param name="seen">Remembers that, and what follows from it. When the game is closed before, the scene comes again.</param>
    void PlayScene(string scene, Action seen)
    {
        _isPlayingCutScene = true;
        var turn = User?.IsEventPlayed(scene) != true ? "" : User.IsEventPlayed(scene + Second) ? Third : Second;
        // One that is missing ends at once.
        if (CutsceneManager.Current?.Play(ScenePath(scene + SceneOfMap + turn), CutsceneStartType.Event) is { } playing) playing.Finished += _ => OnEnded();
        else OnEnded();

        void OnEnded()
        {
            User?.SetEventIsPlayed(scene + turn);
            if (turn == Third) User?.SetEventIsDue(scene + Second);
            _isPlayingCutScene = false;
            seen();
            Changed();
            UpdateViews();
        }
    }

    /// <summary>What must have been made for it: its thing, if it has one, and the scenes with which it comes and goes.</summary>
    public (string Thing, IEnumerable<string> Scenes) Parts =>
        (ThingName, new[] { OpeningScene, ClosingScene }.SelectMany(scene => new[] { "", Second, Third }.Select(turn => ScenePath(scene + turn))));

    protected string ScenePath(string scene) => $"Assets/Art/AbResources/Cutscence/{SceneFile}/{scene}";

    void Open()
    {
        GetUserModel().isOpenCutsceneFinished = true;
        Thing?.Appear();
        OnOpened();
        EventManager.ExecuteEvent(ActivityManager.EVT_ACTIVITY_START_CUTSCENE_FINISH, GetActivityType());
    }

    /// <summary>The opening scene is over.</summary>
    protected virtual void OnOpened()
    {
        if (GetActivityStatus() != ActivityStatus.Closed) ShowMainBox(automatic: true);
    }

    public override bool CheckMapSceneAutoShow(MapType map)
    {
        if (map is not (MapType.House or MapType.Island) || _isPlayingCutScene || CutsceneManager.Current == null) return false;
        var (model, events) = (GetUserModel(), ActivityManager.Instance!);
        if (model is { isOpenCutsceneFinished: false, timeLeft: > 0, isClosed: false })
        {
            if (events.HasOneArrived) return false;
            // It may have waited for days, and rivals must have no lead.
            model.startTime = model.lastRefreshTime;
            events.HasOneArrived = model.isOpenCutsceneTriggered = true;
            UpdateThing();
            CheckUnlockCharacters();
            PlayScene(OpeningScene, Open);
            return true;
        }
        if (_end == null)
        {
            if (!IsOver || model.isCloseCutsceneFinished || events.HasOneLeft && !TakesNoLeave) return false;
            events.HasOneLeft |= !TakesNoLeave;
            _end = ShowEnd();
        }
        if (_end.MoveNext()) return true;
        _end = null;
        // The next one of its kind may take its place, and then all are asked anew.
        events.TakeUpWhatIsOn();
        return true;
    }

    /// <summary>It is time for its last scene.</summary>
    protected virtual bool IsOver => GetUserModel().isClosed;

    /// <summary>All that is seen of its end. It goes on each time when the map is free again.</summary>
    protected virtual IEnumerator ShowEnd()
    {
        PlayLastScene();
        yield return null;
    }

    /// <param name="ended">Gives the last prize. It is saved together with that the scene has been seen, so that it comes once, and is never missed.</param>
    protected void PlayLastScene(Action? ended = null)
    {
        if (!TakesNoLeave) PlayScene(ClosingScene, OnEnded);
        else
        {
            OnEnded();
            Changed();
            UpdateViews();
        }

        void OnEnded()
        {
            GetUserModel().isCloseCutsceneFinished = true;
            ended?.Invoke();
        }
    }

    /// <summary>Opens a box with what the player has got already.</summary>
    /// <param name="seen">What comes after that.</param>
    protected static void ShowGiftView(string box, IReadOnlyList<SystemAwardItem> awards, IReadOnlyList<Action> holds, Action? seen = null) =>
        PopupPanelManager.Current!.ShowOpenGiftView(new OpenGiftView.Data(awards, AssetUtility.InstantiatePrefab(box)!.Get<RewardBoxConfig>()!, holds, seen: seen));

    // ---- what is seen of it on the map

    public override void Init() => EventManager.RegisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);

    public override void OnClosed()
    {
        EventManager.UnregisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);
        base.OnClosed();
    }

    public override void OnReadyToEnterMapScene() => UpdateThing();

    public override void OnEnteredMapScene()
    {
        _hasBegunLevel = false;
        base.OnEnteredMapScene();
    }

    void OnVuzEnvStatusChanged(VuzEnvStatus status) => UpdateThing();

    protected override void UpdateViews()
    {
        UpdateThing();
        base.UpdateViews();
    }

    /// <summary>From its first scene to the end of its last one it stands on the player's own maps.</summary>
    protected bool IsThingSeen => GetUserModel() is { isOpenCutsceneTriggered: true } model && (!model.isClosed || !model.isCloseCutsceneFinished || _isPlayingCutScene)
        && !TakesNoLeave && VuzEnvController.current.Alive() is { Status: not VuzEnvStatus.Visit };

    protected virtual void UpdateThing()
    {
        if (IsThingSeen && Thing == null) _thing = ActivityMapThing.Put(ThingName, GetUserModel().isOpenCutsceneFinished, OnThingClicked);
        Thing?.Object.SetActive(IsThingSeen);
        if (GetUserModel() is { startTime: > 0, HasSeenEnd: false } || _isPlayingCutScene) return;
        Thing?.Object.Destroy();
        _thing = null;
    }

    public override void OnEntryClicked() => ShowMainBox(automatic: false);

    void OnThingClicked()
    {
        if (!_isPlayingCutScene && GetIsCanShowMapEntry()) ShowBoxOfThing();
    }

    /// <summary>The player has clicked on what stands on the map.</summary>
    protected virtual void ShowBoxOfThing() => ShowMainBox(automatic: false);
}
