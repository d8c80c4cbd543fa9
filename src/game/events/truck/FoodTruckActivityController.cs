/*
 * Turns won levels into scoops, gifts and a queue at the van. OnLevelWin moves the saved count on,
 * grants what that scoop brings and leaves two things for later: the reward panel, and a flag that
 * the queue is out of date. On the map, UpdateThing uses up that flag once there is a van to fill,
 * and may in turn set the flag for a camera move, which CheckMapSceneAutoShow uses up. Gifts are
 * granted at the win, but their holds stay in place until ClearDelayInfos runs them.
 */
using System.Collections;

namespace Brisklume;

/// <summary>An ice-cream van puts a scoop on the player's cone for each level that he wins. Some scoops bring gifts, and the taller the cone, the longer the queue.</summary>
public sealed class FoodTruckActivityController : MapActivityController
{
    /// <summary>
    /// Changing it moves more than the limit: the last gift, the win that completes the event and
    /// the point where the queue vanishes all depend on it, and the cones need at least as many
    /// images.
    /// </summary>
    public const int MAX_FOOD_COUNT = 15;

    const string REWARD_PANEL = "Assets/Art/AbResources/DailyEventFoodTruck/FoodTruckActivityLvRewardUI.prefab", CUTSCENE_CAM_MOVE = "E_DedUvuzeTruck_CameraMove";

    readonly FoodTruckActivityUserModel _userModel = new();
    /// <summary>
    /// Callbacks from the latest grant that are still to be run, each of them once.
    /// </summary>
    IReadOnlyList<Action> _holds = [];
    /// <summary>
    /// Each flag is a request that is used up once: a win sets the first, and a refresh that brings
    /// a longer queue sets the second.
    /// </summary>
    bool _shouldRefreshCustomers, _shouldMoveCamera;

    protected override string SceneFile => "DailyEventFoodTruck";
    protected override string OpeningScene => "E_DedUvuzeTruck_Start";
    protected override string ClosingScene => _userModel.isCompleted ? "E_DedUvuzeTruck_Complete" : "E_DedUvuzeTruck_End";
    protected override string ThingName => "Truck";

    public override ActivityType GetActivityType() => ActivityType.DailyEvent_FoodTruck_A;
    public override FoodTruckActivityUserModel GetUserModel() => _userModel;
    public override string LvBtnPicture => "Events/event_ice";

    protected override void ShowMainBox(bool automatic) => PopupPanelManager.Current?.ShowFoodTruckActivityMainUI(automatic);

    protected override void Start()
    {
        base.Start();
        Tracker.Track("openIceTruck", Id);
    }

    // ---- scoops and gifts

    /// <summary>What a scoop brings. A booster without a kind is one that chance will choose.</summary>
    public static IReadOnlyList<SystemAwardItem> AwardsOf(int scoops) => scoops switch
    {
        2 => [Booster(null), Lives(hours: 1)],
        5 => [Spoon, Lives(hours: 1)],
        9 => [.. EachBooster, Spoon, Lives(hours: 1)],
        MAX_FOOD_COUNT => [new(SysteItemType.Diamond, 0, 500), .. EachBooster, Lives(hours: 2)],
        _ => [],
    };

    static IEnumerable<SystemAwardItem> EachBooster => [Booster(StartPropType.Stripe), Booster(StartPropType.Square), Booster(StartPropType.ColorBomb)];
    static SystemAwardItem Spoon => new(SysteItemType.Prop, PropsType.Spoon, 1);
    /// <summary>
    /// A null type stays in the award as a null subType, by which OnLevelWin knows that it has to
    /// draw one.
    /// </summary>
    static SystemAwardItem Booster(StartPropType? type) => new(SysteItemType.StartProp, type, 1);
    /// <summary>
    /// The amount is in seconds: two hours become 7200.
    /// </summary>
    static SystemAwardItem Lives(int hours) => new(SysteItemType.UnlimitEnergy, 0, hours * 3600);

    /// <summary>What the last scoop has brought. The player has it already.</summary>
    public IReadOnlyList<SystemAwardItem> currAwards { get; private set; } = [];

    /// <summary>The counters have waited for what is flying to them now.</summary>
    public void ClearDelayInfos()
    {
        // The list is emptied afterwards, so a second call does nothing.
        foreach (var release in _holds) release();
        _holds = [];
    }

    public override void OnLevelWin()
    {
        // On a full cone a further win changes nothing, so the last gift can't be granted twice.
        if (!CountsLevel || _userModel.foodCount >= MAX_FOOD_COUNT) return;
        (LevelReward, _shouldRefreshCustomers) = (REWARD_PANEL, true);
        // Comes before all that follows, as completion and gifts are both judged by the new count.
        _userModel.AddFood();
        _userModel.isCompleted = _userModel.foodCount == MAX_FOOD_COUNT;
        // Holds of an earlier win must be run before the field is overwritten below, or nobody
        // could release them any more.
        ClearDelayInfos();
        // The open kind is drawn once and kept, so that the grant, the tracking and the reward
        // panel all name the same booster.
        currAwards = [.. AwardsOf(_userModel.foodCount).Select(static award => award is { type: SysteItemType.StartProp, subType: null } ? Booster((StartPropType)Rng.Range(1, (int)StartPropType.Count)) : award)];
        _holds = OpenGiftView.GrantUnseen(currAwards, TrackGotSource.FoodTruckActivity, later: true);
        if (currAwards.Count > 0) Tracker.Track("getIceRewards", Id, _userModel.foodCount, string.Join(';', currAwards.Select(static award => UserModel.GetSystemId(award.type, award.subType))));
        Changed();
    }

    /// <summary>
    /// Releases whatever the reward panel has not released by itself.
    /// </summary>
    public override void OnEnteredMapScene()
    {
        base.OnEnteredMapScene();
        ClearDelayInfos();
    }

    // ---- the queue

    /// <summary>How many people so many scoops attract.</summary>
    static int CustomersOf(int scoops) => scoops is > 0 and < MAX_FOOD_COUNT ? scoops / 3 + 1 : 0;

    protected override void UpdateThing()
    {
        base.UpdateThing();
        // The flag is left standing while the event is closed or there is no van, so the refresh
        // waits for a later update.
        if (!_shouldRefreshCustomers || _userModel.isClosed || Thing is not DeduvuzeCar van) return;
        _shouldRefreshCustomers = false;
        van.RefreshCustomer(CustomersOf(_userModel.foodCount));
        // Only a longer queue is worth a look: the third scoop raises it from 1 to 2, the fourth
        // leaves it at 2, and the fifteenth drops it from 5 to 0.
        _shouldMoveCamera = van.HasCustomers && CustomersOf(_userModel.foodCount) > CustomersOf(_userModel.lastFoodCount);
    }

    /// <summary>
    /// Since this is no iterator itself, the queue is dismissed at the call and not when the
    /// returned enumerator is first advanced.
    /// </summary>
    protected override IEnumerator ShowEnd()
    {
        (Thing as DeduvuzeCar)?.RefreshCustomer(0);
        return base.ShowEnd();
    }

    public override bool CheckMapSceneAutoShow(MapType map)
    {
        // What the base shows goes first; the camera move then keeps its flag for a later call.
        if (base.CheckMapSceneAutoShow(map)) return true;
        if (!_shouldMoveCamera) return false;
        // Cleared before playing, so a scene that doesn't start is not tried again.
        _shouldMoveCamera = false;
        return CutsceneManager.Current?.Play(ScenePath(CUTSCENE_CAM_MOVE), CutsceneStartType.OtherNoBlock) != null;
    }
}
