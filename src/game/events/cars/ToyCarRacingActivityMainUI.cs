using WqKit;

namespace Brisklume;

/// <summary>The toy-car race: five cars on their lanes, and the gifts along the way. It gives those that the player has reached.</summary>
public sealed class ToyCarRacingActivityMainUI : ActivityBox
{
    public ToyCarRacingActivityCar[] cars = [];

    /// <summary>The gifts along the way, how far each one is, and what marks those that the player has got.</summary>
    public Skeleton[] giftBoxes = [];
    public Text[] giftNums = [];
    public SceneObject[] giftChecks = [];

    /// <summary>How far the player is, and where along it the gifts lie.</summary>
    public Image progressBar;
    public float[] giftPlaces = [];

    /// <summary>Where the last and the first car drive.</summary>
    public Vector2 field;

    bool _areDriving;

    protected override ActivityType Type => ActivityType.ToyCarEvent;
    protected override ShowStartBoxReason StartReason => ShowStartBoxReason.fromToyCarRacingActivity;

    ToyCarRacingActivityController? Race => ActivityManager.Find<ToyCarRacingActivityController>();

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        if (Race is not { } race) return;
        race.RefreshNPCs();
        var model = race.GetUserModel();
        var scores = Enumerable.Range(1, cars.Length).Select(model.ScoreOf).ToArray();
        var (last, first) = (scores.Min(), scores.Max());
        foreach (var (car, score) in cars.Zip(scores)) car.Show(model, float.Lerp(field.X, field.Y, first > last ? (float)(score - last) / (first - last) : 0.5f));
        foreach (var (i, award) in ToyCarActivityConfig.Current.PersonalAwards.Take(giftNums.Length).Index()) giftNums[i].Content = StringUtil.FormatNum(award.score);
        ShowGifts(model);
    }

    void ShowGifts(ToyCarRacingActivityUserModel model)
    {
        for (var i = 0; i < giftBoxes.Length; i++)
        {
            giftChecks[i].SetActive(model.awardsGotLog[i] == ToyCarRacingActivityUserModel.Got);
            giftBoxes[i].Play(model.awardsGotLog[i] == ToyCarRacingActivityUserModel.Reached ? "still0" : "still1", true);
        }
        progressBar.Fill = Progress(model.score);
    }

    /// <summary>Which part of the way to the last gift it is, where each gift has its place.</summary>
    float Progress(int score)
    {
        var (place, reached) = (0f, 0);
        foreach (var (award, next) in ToyCarActivityConfig.Current.PersonalAwards.Zip(giftPlaces))
        {
            if (score < award.score) return place + (next - place) * (score - reached) / (award.score - reached);
            (place, reached) = (next, award.score);
        }
        return 1;
    }

    protected override void OnShowEffectDone()
    {
        base.OnShowEffectDone();
        CheckSendAwards();
    }

    /// <summary>One gift after the other, and then the cars drive: nothing covers them.</summary>
    void CheckSendAwards()
    {
        if (this.Alive() == null || IsHiding || Race is not { } race) return;
        if (race.CheckSendAwards(seen: CheckSendAwards)) ShowGifts(race.GetUserModel());
        else if (!_areDriving) StartRace(race.GetUserModel());
    }

    void StartRace(ToyCarRacingActivityUserModel model)
    {
        _areDriving = true;
        foreach (var car in cars) car.StartRace(model.score > model.lastMainUIShowScore);
        (model.isMainUIRaceStarted, model.lastMainUIShowScore) = (true, model.score);
        GameManager.Instance?.User?.MarkChanged();
    }

    protected override void Track(TrackPanelActionType action)
    {
        if (action == TrackPanelActionType.Show && Race?.GetUserModel() is { } model) Tracker.Track("carMainPanel", OpenedBy, EventId, (int)model.timeLeft, model.score);
    }

    protected override void Hide() => PopupPanelManager.Current?.HideToyCarRacingActivityMainUI(this);
}
