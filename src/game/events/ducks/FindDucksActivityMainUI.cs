using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>The mother duck tells what she would like, and which of her little ones are back.</summary>
public sealed class FindDucksActivityMainUI : ActivityBox
{
    const float PopTime = 0.25f;

    public Skeleton mother;

    /// <summary>Each stands on the shadow that shows in its place until it is back.</summary>
    public Skeleton[] babies = [];
    public SceneObject[] babyShadows = [];

    /// <summary>What she asks for, how it is done, and that all are in bed for today.</summary>
    public SceneObject introBubble, helpBubble, fullBubble;
    public Text unlimitEnergyTimeLabel;

    SceneObject _curIntroBubble, _curBubble;
    bool _hasCurve;

    protected override ActivityType Type => ActivityType.DailyEvent_Ducks;
    protected override ShowStartBoxReason StartReason => ShowStartBoxReason.fromFindDucksActivity;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        var model = Events.GetUserModel<FindDucksActivityUserModel>(Type);
        for (var i = 0; i < babies.Length; i++)
        {
            var isBack = model?.DucksInNest > i;
            babies[i].Object.SetActive(isBack);
            babyShadows[i].SetActive(!isBack);
            // They don't breathe in step.
            if (babies[i].Play("Still", true) is { } playing) playing.Time = Rng.Range(0f, 2f);
        }
        mother.Play("Click");
        mother.Queue("Still", true);
        unlimitEnergyTimeLabel.Content = FindDucksActivityController.ENEGY_AWARD_ITEM.numToString;
        _curBubble = _curIntroBubble = model is { ducksCountOneDay: >= FindDucksActivityController.MAX_DUCK_COUNT_ONE_DAY } ? fullBubble : introBubble;
        foreach (var bubble in new[] { introBubble, helpBubble, fullBubble }) bubble.SetActive(bubble == _curBubble);
        (_curBubble.LocalScale, _hasCurve) = (Vector3.One, false);
    }

    /// <summary>Asked again, she goes back to what she would like.</summary>
    public void ShowHelpInfo() => Say(_curBubble == helpBubble ? _curIntroBubble : helpBubble);
    void ShowIntro() => Say(_curIntroBubble);

    void Say(SceneObject bubble)
    {
        if (!_hasCurve && _curBubble != bubble) StartRoutine(Change(bubble));
    }

    IEnumerator Change(SceneObject next)
    {
        _hasCurve = true;
        _curBubble.RunAction(new WqScaleTo(PopTime, 0.01f));
        yield return Wait.Seconds(PopTime);
        _curBubble.SetActive(false);
        _curBubble = next;
        next.SetActive(true);
        next.LocalScale = new(0.01f);
        next.RunAction(new WqEaseBackOut(new WqScaleTo(PopTime, 1)));
        yield return Wait.Seconds(PopTime);
        _hasCurve = false;
    }

    /// <summary>A click beside the box ends her explanation, and a further one the box.</summary>
    public override void BoxOverlayClick()
    {
        if (_curBubble == helpBubble) ShowIntro();
        else base.BoxOverlayClick();
    }

    protected override void Track(TrackPanelActionType action) => Tracker.Track("duckPanel", action, OpenedBy, EventId);
    protected override void Hide() => PopupPanelManager.Current?.HideFindDucksActivityMainUI(this);
}
