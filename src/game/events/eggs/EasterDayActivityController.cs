namespace Brisklume;

/// <summary>
/// A hare paints eggs, and the dog hides them, each day anew. One more comes with each level that the player wins, and five of them in his basket bring
/// an hour of lives.
/// </summary>
public sealed class EasterDayActivityController : MapFindsController
{
    public const int MAX_EGG = MapFindsEntry.Full;

    readonly EasterDayActivityUserModel _userModel = new();

    /// <summary>The basket has them, but the button hasn't counted them yet.</summary>
    int _onTheirWay;

    protected override string SceneFile => "EasterDay";
    protected override string OpeningScene => "E_EasterStart";
    protected override string ClosingScene => "E_EasterEnd";
    protected override string ThingName => "Hare";

    protected override MapHideManager? Hidden => MapHideManager.Of<MapEggManager>();
    protected override string FoundEvent => MapEggManager.FoundAnEggInMapEvent;
    protected override ref long LastPutTime => ref _userModel.lastPutEggsTime;
    protected override string FlyingTemplate => "Activity/EasterDay/Egg";
    protected override string FlyCurve => "Eggs_fuhuo_FlyCurve2";
    protected override string RewardPanel => "Activity/EasterDay/LvRewardsEggInfo";

    public override ActivityType GetActivityType() => ActivityType.EasterDay;
    public override EasterDayActivityUserModel GetUserModel() => _userModel;
    public override string LvBtnPicture => "Events/event_easter";

    protected override void ShowMainBox(bool automatic) => PopupPanelManager.Current?.ShowEasterDayActivityMainUI(automatic);
    protected override void ShowThanksBox() => PopupPanelManager.Current!.ShowEasterDayMapEnegyUI();

    protected override void Start()
    {
        base.Start();
        Tracker.Track("openEaster");
    }

    public override void OnClosed()
    {
        if (_userModel.isClosed) MapEggManager.Reset();
        base.OnClosed();
    }

    protected override void Gain(string skin)
    {
        _onTheirWay++;
        Tracker.Track("getEasterEgg", skin);
        if (_userModel.AddEgg(skin))
        {
            GiveAnHour(TrackGotSource.EventEasterDayActivity);
            Tracker.Track("getEasterRewards");
        }
        Changed();
    }

    /// <summary>For the makers.</summary>
    public void AddOneAgg() => GainAny();

    protected override int OnTheirWay => _onTheirWay;
    protected override void ArriveAll() => _onTheirWay = 0;

    /// <summary>What the button shows: a full basket is emptied only when its last egg has arrived.</summary>
    public int CountedEggs => (_userModel.eggsCount + MAX_EGG - _onTheirWay % MAX_EGG) % MAX_EGG;
}
