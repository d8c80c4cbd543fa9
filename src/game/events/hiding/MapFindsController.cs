using WqKit;

namespace Brisklume;

/// <summary>
/// A live event in which something small hides on the maps, each day at other places, and comes along with each level that the player wins. Whatever is
/// found on one map has gone from the other, too. Its button counts them, and five of them bring an hour of lives.
/// </summary>
public abstract class MapFindsController : MapActivityController
{
    public const int ENEGY_TIME = 3600;

    public static readonly SystemAwardItem ENEGY_AWARD_ITEM = new(SysteItemType.UnlimitEnergy, 0, ENEGY_TIME);

    /// <summary>The counter of lives waits for each hour until the player has seen it.</summary>
    readonly List<Action> _delayInfoEnergys = [];

    /// <summary>What hides on the map that is shown, what it raises when one is found, and when all hid last, in UTC seconds.</summary>
    protected abstract MapHideManager? Hidden { get; }
    protected abstract string FoundEvent { get; }
    protected abstract ref long LastPutTime { get; }

    /// <summary>How one looks that flies to the button, along which curve, and the panel with one on the reward screen.</summary>
    protected abstract string FlyingTemplate { get; }
    protected abstract string FlyCurve { get; }
    protected abstract string RewardPanel { get; }

    /// <summary>No more can be found before tomorrow.</summary>
    protected virtual bool IsDayOver => false;

    /// <summary>The player has one more, which the button hasn't counted yet.</summary>
    protected abstract void Gain(string skin);

    /// <summary>How many are on their way to the button, and that they have all arrived there.</summary>
    protected abstract int OnTheirWay { get; }
    protected abstract void ArriveAll();

    /// <summary>Lets the hours that the player hasn't seen yet fly to his lives.</summary>
    protected abstract void ShowThanksBox();

    MapFindsEntry? Entry => ActivityEntry.Of(GetActivityType()) as MapFindsEntry;

    public override void Init()
    {
        base.Init();
        EventManager.RegisterEvent<Vector2, string>(FoundEvent, OnFound);
    }

    public override void OnClosed()
    {
        EventManager.UnregisterEvent<Vector2, string>(FoundEvent, OnFound);
        // Nobody will thank any more.
        if (!GetUserModel().HasUnseenEnd) ClearDelayInfos();
        base.OnClosed();
    }

    // ---- those that come along with levels

    public override bool GetIsShowAwardsInLevel() => CountsLevel && !IsDayOver;

    public override void OnLevelWin()
    {
        if (!GetIsShowAwardsInLevel()) return;
        LevelReward = RewardPanel;
        GainAny();
    }

    protected void GainAny() => Gain($"{Rng.Range(1, MapFindsEntry.Full + 1)}");

    public override void OnEnteredLevelScene()
    {
        ArriveAll();
        ClearDelayInfos();
    }

    public override void OnEnteredMapScene()
    {
        base.OnEnteredMapScene();
        for (var i = 0; i < OnTheirWay; i++) Entry?.AddOne();
        ArriveAll();
    }

    // ---- those that hide on the map

    protected override void UpdateThing()
    {
        base.UpdateThing();
        UpdateHidden();
    }

    void UpdateHidden()
    {
        if (Hidden is not { } hidden) return;
        if (IsRunning && !IsDayOver && VuzEnvController.current.Alive() is { Status: not VuzEnvStatus.Visit }) hidden.Show();
        else hidden.Hide();
    }

    public override bool Refresh(float delta)
    {
        if (!base.Refresh(delta)) return false;
        HideAnew();
        return true;
    }

    void HideAnew()
    {
        if (!IsRunning || Hidden is not { } hidden) return;
        // Whoever sets his clock back waits for the next day, and not until it has caught up.
        LastPutTime = TimeUtil.GetFixUTCTimestamp(LastPutTime, true);
        var isNewDay = TimeManager.Instance!.IsCrossDayLocal(LastPutTime, false);
        if (isNewDay)
        {
            LastPutTime = TimeUtil.GetUTCTimestamp(true);
            OnNewDay();
            Changed();
        }
        if (!isNewDay && hidden.CurrentEggPoints.Count > 0) return;
        hidden.Refresh();
        UpdateHidden();
    }

    protected virtual void OnNewDay() { }

    void OnFound(Vector2 screen, string skin)
    {
        if (IsDayOver) return;
        Gain(skin);
        MapFindsEntry.Fetch(GetActivityType(), FlyingTemplate, skin, FlyCurve, screen, () =>
        {
            Entry?.AddOne();
            ArriveAll();
        });
        if (IsDayOver) UpdateHidden();
    }

    // ---- what they bring

    /// <summary>The player has an hour more, and will see it later.</summary>
    protected void GiveAnHour(TrackGotSource source) => _delayInfoEnergys.AddRange(OpenGiftView.GrantUnseen([ENEGY_AWARD_ITEM], source));

    /// <summary>Hours that the player has, but hasn't seen yet.</summary>
    public int GetDelayInfoEnergyCount => _delayInfoEnergys.Count;

    public void ClearDelayInfos()
    {
        foreach (var release in _delayInfoEnergys) release();
        _delayInfoEnergys.Clear();
    }

    public override bool CheckMapSceneAutoShow(MapType map)
    {
        if (map is not (MapType.House or MapType.Island) || IsPlayingScene) return false;
        // The last ones are counted first, and bring what they bring before all is over.
        return GetUserModel().isClosed && (ActivityEntry.hasAnimatingEntry || ShowThanks()) || base.CheckMapSceneAutoShow(map);
    }

    public override bool CheckFinalMapSceneAutoShow(MapType map) => map is MapType.House or MapType.Island && ShowThanks();

    bool ShowThanks()
    {
        if (_delayInfoEnergys.Count == 0) return false;
        ShowThanksBox();
        return true;
    }
}
