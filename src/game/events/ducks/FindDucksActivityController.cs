/*
 * Runs the duckling event on top of the shared map-finds logic and counts in two steps. Gain,
 * reached from a find on the map or a won level, puts a duckling into ducksCache; ArriveAll later
 * moves the cache into ducksCount and grants an hour for each full five. The day's count rises
 * already in Gain, and at its limit IsDayOver holds back further ducklings until OnNewDay clears
 * it. The counters live in the user model, which also works out how many count towards the next
 * gift.
 */
using System.Collections;

namespace Brisklume;

/// <summary>
/// Ducklings play hide-and-seek. Some hide on the map, and one comes along with each level that the player wins. For every five that he brings home,
/// their mother thanks him.
/// </summary>
public sealed class FindDucksActivityController : MapFindsController
{
    public const int REWARD_DUCK_COUNT = MapFindsEntry.Full, MAX_DUCK_COUNT_ONE_DAY = 120;

    readonly FindDucksActivityUserModel _userModel = new();

    protected override string SceneFile => "DailyEventFindingDucks";
    protected override string OpeningScene => "E_DailyEvent_FoundDucks_Start";
    protected override string ClosingScene => "E_DailyEvent_FoundDucks_End";
    protected override string ThingName => "DuckMother";

    protected override MapHideManager? Hidden => MapHideManager.Of<FindDucksActivityMapDucksManager>();
    protected override string FoundEvent => FindDucksActivityMapDucksManager.FoundADuckInMapEvent;
    /// <summary>
    /// Returned by reference, so that the base class writes the new time straight into the user
    /// model.
    /// </summary>
    protected override ref long LastPutTime => ref _userModel.lastPutDucksTime;
    protected override string FlyingTemplate => "Events/FlyingDuckling";
    protected override string FlyCurve => "Ducks_FlyCurve1";
    protected override string RewardPanel => "Assets/Art/AbResources/Activity/DailyEventFindingDucks/LvRewarDuckInfo";

    public override ActivityType GetActivityType() => ActivityType.DailyEvent_Ducks;
    public override FindDucksActivityUserModel GetUserModel() => _userModel;
    public override string LvBtnPicture => IsDayOver ? "" : "Events/event_ducks";

    protected override void ShowMainBox(bool automatic) => PopupPanelManager.Current?.ShowFindDucksActivityMainUI(automatic);
    protected override void ShowThanksBox() => PopupPanelManager.Current!.ShowFindDucksActivityMapEnegyUI();

    /// <summary>So many have come home that all others stay in bed until tomorrow.</summary>
    protected override bool IsDayOver => _userModel.ducksCountOneDay >= MAX_DUCK_COUNT_ONE_DAY;

    /// <summary>
    /// The base calls this before it hides ducklings anew, so IsDayOver is false again by then.
    /// Ducklings at home or on their way are kept.
    /// </summary>
    protected override void OnNewDay() => (_userModel.ducksCountOneDay, _userModel.hasAlertedMaxDuckCount) = (0, false);

    protected override void Start()
    {
        base.Start();
        Tracker.Track("openDuck", Id);
    }

    public override void OnClosed()
    {
        // Hiding places are forgotten only if the model says that the event is closed; otherwise
        // they outlast this call.
        if (_userModel.isClosed) FindDucksActivityMapDucksManager.Reset();
        base.OnClosed();
    }

    public override void OnLevelStart()
    {
        base.OnLevelStart();
        // Once true it stays true, even if a later level doesn't count.
        _userModel.isOncePlayedLevel |= CountsLevel;
    }

    protected override int OnTheirWay => _userModel.ducksCache;

    protected override void Gain(string skin)
    {
        _userModel.ducksCache++;
        // Counted when found, not on arrival, so the limit also covers those still on their way:
        // the 120th is accepted, the next is not.
        _userModel.ducksCountOneDay++;
        Tracker.Track("getDuck", 1, CountsLevel ? "Level" : "Map", Id);
        Changed();
    }

    protected override void ArriveAll() => UpdateDucksCountAndCheckSendAwards();

    /// <summary>All who are on their way are back with their mother. The fifth brings something.</summary>
    public void UpdateDucksCountAndCheckSendAwards()
    {
        // The first arrival takes in the whole cache, so later ones, or a change of scene, may
        // find nothing to do.
        if (_userModel.ducksCache == 0) return;
        (_userModel.ducksCount, _userModel.ducksCache) = (_userModel.ducksCount + _userModel.ducksCache, 0);
        // Several gifts can fall due at once: with 4 at home and 7 arriving, 11 count, then 6,
        // then 1, which gives two hours and leaves one duckling towards the next.
        for (; _userModel.DucksInNest >= REWARD_DUCK_COUNT; _userModel.awardReceivedCount++)
        {
            GiveAnHour(TrackGotSource.FindDucksActivity);
            Tracker.Track("getDuckRewards", Id);
        }
        Changed();
    }

    /// <summary>
    /// The thanks come first; if they show, the alert isn't tried in this call.
    /// </summary>
    public override bool CheckFinalMapSceneAutoShow(MapType map) => base.CheckFinalMapSceneAutoShow(map) || map is MapType.House or MapType.Island && ShowMaxDuckCountAlert();

    bool ShowMaxDuckCountAlert()
    {
        // Waits until the cache is empty, so the last ducklings are counted before the player
        // hears that no more will come.
        if (!IsRunning || !IsDayOver || _userModel.hasAlertedMaxDuckCount || _userModel.ducksCache > 0) return false;
        _userModel.hasAlertedMaxDuckCount = true;
        Changed();
        PopupPanelManager.Current!.ShowAlert(PopupPanelType.Alert_BeachActivityClose, new AlertInfo { content = LangConfig.Current.GetLangByKey("DailyEvent_Ducks_tippop") }, AlertType.OK);
        return true;
    }

    // ---- their mother

    protected override void UpdateThing()
    {
        base.UpdateThing();
        // She isn't in the way of what else the player looks at.
        if (IsThingSeen) Thing?.Object.SetActive(IsPlayingScene || VuzEnvController.current is { Status: VuzEnvStatus.Normal });
    }

    protected override void OnOpened()
    {
        (Thing as DuckMomAnimal)?.InitDuckMom();
        base.OnOpened();
    }

    /// <summary>
    /// Not an iterator itself, so the mother is set up at the call and not at the first step of the
    /// routine.
    /// </summary>
    protected override IEnumerator ShowEnd()
    {
        (Thing as DuckMomAnimal)?.InitDuckMom();
        return base.ShowEnd();
    }
}
