/*
 * Runs as a chain of timed steps. OnShowEffectStart draws the reward and fills in the days,
 * OnShowEffectDone grants it, then Open, ShowRewards and Lift bring it out of the chest, and Claim
 * lets it fly and closes the panel. The steps share _reward, which is drawn once, _items, the
 * views made from it, and _block, which keeps Claim shut until the button appears.
 */
using WqKit;

namespace Brisklume;

/// <summary>The chest of the day. What is in it is the player's as soon as it stands there; the button only lets it fly to where it is counted.</summary>
public sealed class DailyBonusBox : PopupPanel
{
    const float OpenDelay = 0.3f, LidTime = 0.45f, Spacing = 0.15f, ItemTime = 0.35f, ButtonDelay = 0.3f, FlyTime = 0.5f;

    /// <summary>The five days of a round.</summary>
    public DailyBonusRewardItem[] days = [];
    public Skeleton chest;

    /// <summary>Nell, who waits for it with the player.</summary>
    public Skeleton _velittaAnimation;

    /// <summary>Where what is in the chest lies above it. The first reward is there; the others are copies of it.</summary>
    public SceneObject rewards;
    public SystemAwardItemView firstReward;
    public UIElementEffect claimButton;

    readonly List<SystemAwardItemView> _items = [];
    IReadOnlyList<SystemAwardItem> _reward = [];
    /// <summary>
    /// Actions returned by GrantUnseen when the reward is granted; Claim runs them just before the
    /// items fly.
    /// </summary>
    IReadOnlyList<Action> _holds = [];
    string _cutscene = "";
    bool _block = true;

    static UserModel User => GameManager.Instance!.User!;

    public override bool CanEscape() => EscapeBy(Claim);

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        // The draw is random, so it happens once and its result is kept: what is shown, tracked
        // and granted must be the same row. Without a row the reward stays empty and the panel
        // still works.
        var drawn = VuzDailyBonusConfig.Current.GetAwardAtDay(User.dailybonus.dayIndex);
        _reward = User.Unwrap(drawn?.awailableItems ?? []);
        _cutscene = drawn?.CutsceneId ?? "";
        Track("ShowBox");
        var today = User.dailybonus.dayIndexInCycle;
        // Days up to today ask for what was received, later ones for what is certain. With
        // dayIndex 8 on day 3 of the round, the slot of day 5 asks for chest 8 + 5 - 3 = 10.
        foreach (var (i, day) in days.Index())
            day.Show(i + 1, today, i < today ? User.dailybonus.GetReward(i + 1)?.FirstOrDefault() : VuzDailyBonusConfig.Current.GetCertainAward(User.dailybonus.dayIndex + i + 1 - today));
        firstReward.Object.SetActive(false);
        claimButton.Object.SetActive(false);
        chest.Play("still1");
        _velittaAnimation.Play("Wave", loop: true, track: 1);
        if (!CheatPanel.dailyBonusAlwaysOpen) VuzUIDailyBonusEntry.Instance.Alive()?.Hide();
    }

    void Track(string action) => Tracker.Track("dailybonus", action, User.dailybonus.dayIndex, User.dailybonus.dayIndexInCycle, string.Join(';', _reward.Select(static award => $"{UserModel.GetSystemId(award.type, award.subType)}.{award.num}")));

    protected override void OnShowEffectDone()
    {
        base.OnShowEffectDone();
        Track("ClaimReward");
        User.dailybonus.Claim(_reward);
        _holds = OpenGiftView.GrantUnseen(_reward, TrackGotSource.DailyBonus);
        After(OpenDelay, Open);
    }

    void Open()
    {
        SoundManager.OpenDailyChest();
        chest.Play("shou");
        _velittaAnimation.Play("Jump", track: 1);
        _velittaAnimation.Queue("Free", track: 1);
        After(LidTime, ShowRewards);
    }

    void ShowRewards()
    {
        foreach (var (i, award) in _reward.Index())
        {
            // The first award uses the existing view itself, so a single award needs no copy and
            // an empty reward leaves that view hidden.
            var item = i == 0 ? firstReward : firstReward.Object.Clone(rewards).Get<SystemAwardItemView>()!;
            item.Object.SetActive(true);
            item.UpdateView(award);
            item.Object.GetInChildren<FlyProp>(true)!.item = award;
            _items.Add(item);
        }
        After(0, Lift);
        // The wait grows with the number of awards: two give 2 * 0.15 + 0.35 + 0.3 = 0.95 seconds,
        // after the last has settled at 0.5.
        After(_reward.Count * Spacing + ItemTime + ButtonDelay, () =>
        {
            claimButton.Object.SetActive(true);
            claimButton.ShowAnim();
            _block = false;
        });
    }

    /// <summary>Out of the chest, one after the other.</summary>
    void Lift()
    {
        foreach (var (i, item) in _items.Index())
        {
            var look = item.Object.Children[0];
            // Read before the look is moved to the chest, since this is where its flight must end.
            var place = look.Position;
            look.SetActive(true);
            (look.Position, look.LocalScale) = (chest.Object.Position, new(0.01f));
            // Each starts 0.15 seconds after the one before: the third waits 0.3 and settles at
            // 0.65.
            look.RunAction(new WqSequence(new WqDelayTime(i * Spacing),
                new WqSpawn(new WqEaseInOut(new WqMoveTo(ItemTime, place, true), 2), new WqScaleTo(ItemTime, 1, 1, 1)), new WqCallFunc(SoundManager.RewardSettles)));
        }
    }

    public void Claim()
    {
        // Escape comes here as well as the button. Blocking again at once makes a second press do
        // nothing while the items fly.
        if (_block) return;
        _block = true;
        if (_cutscene != "") MapManager.Current.Alive()?.NextCutsceneId = _cutscene;
        foreach (var release in _holds) release();
        foreach (var item in _items)
        {
            item.Object.GetInChildren<FlyProp>(true)!.Fly(null, null, null, false);
            item.Object.Children[0].RunAction(new WqScaleTo(0.2f, 0.01f, 0.01f, 1));
        }
        // With no items there is no flight to wait for.
        After(_items.Count > 0 ? FlyTime : 0, () => PopupPanelManager.Current!.HideDailyBonus(this, PopupPanelCloseType.OK));
    }
}
