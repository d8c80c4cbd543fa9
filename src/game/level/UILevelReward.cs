using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>
/// A won level: the lead celebrates, and with a click the star and the coins fly to their counters. The player has both already; the
/// counters only wait for them.
/// </summary>
public sealed class UILevelReward : PopupPanel
{
    enum UIRewardState { ScreenIn, ScreenStill, ScreenOut }

    const float StarTime = 1, CoinTime = 0.8f, CoinInterval = 0.1f, LeastTime = 1.6f, StarScale = 0.4f;
    const int CoinWorth = 5, FirstLevelWithFilms = 7;

    /// <summary>The award of main levels, and that of all others, which bring no star.</summary>
    public Skeleton starAwardSpine1, starAwardSpine2;

    /// <summary>The lead, who is glad.</summary>
    public Skeleton character;

    /// <summary>Where the flying star and the coins start.</summary>
    public SceneObject flyStarObj, ImageCoinRewardTran;
    public SceneObject coinGroup, continueWord, title;
    public Text LabelCoinReward;

    /// <summary>Where live events show what the level has brought them: beside the coins, and afterwards in their place.</summary>
    public SceneObject besideCoins, afterCoins;

    /// <summary>More coins for a film.</summary>
    public AdsButtonColdDownDoubleLevelWinCoins adsButton;

    readonly List<ActivityLvRewardUI> _events = [];
    UIRewardState _state;
    Routine? _counting;
    bool _hasStar;

    Skeleton Award => _hasStar ? starAwardSpine1 : starAwardSpine2;

    /// <summary>Comes at once, and plays its own entrance.</summary>
    public override PopupEffectType GetEffectTypeByWayType(PopupPanelWayType way) => PopupEffectType.NONE;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Whatever the player clicks on: he means to go on.
        PointerListener.Of(mainContent!).Clicked += _ => OnClick();
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        var level = LevelController.current.Alive();
        level?.HideForReward();
        _hasStar = GameManager.Instance?.CurrLevelStatus is null or { IsMainLevel: true };
        starAwardSpine1.Object.SetActive(_hasStar);
        starAwardSpine2.Object.SetActive(!_hasStar);
        flyStarObj.SetActive(false);
        continueWord.SetActive(false);
        ShownCoins = CoinReward;
        coinGroup.GetOrAdd<Group>().Alpha = 0;
        Award.Completed += OnAwardCompleted;
        Award.Play("reward_in");
        Award.Frozen = true;
        ShowEvents();
        adsButton.Object.SetActive(false);
        if (level is not { levelId: >= FirstLevelWithFilms } || GoogleMobileAdsScript.instance?.ShowInterstitial(Celebrate) != true) Celebrate();
    }

    /// <summary>After a commercial, if there is one: nobody would see it below.</summary>
    void Celebrate()
    {
        if (this.Alive() == null) return;
        Award.Frozen = false;
        character.Play("Celebrate", true);
        After(0.5f, () => coinGroup.RunAction(new WqFadeIn(0.25f)));
    }

    void ShowEvents()
    {
        foreach (var panel in ActivityManager.Instance?.TakeLevelRewards() ?? [])
        {
            if (AssetUtility.InstantiatePrefab(panel)?.Get<ActivityLvRewardUI>() is not { } made) continue;
            made.Object.SetParent(made.IsBesideCoins ? besideCoins : afterCoins, keepWorld: false);
            made.Object.SetActive(made.IsBesideCoins);
            _events.Add(made);
        }
    }

    public int MoreCoins => (int)(CoinReward * VideoAdsConfig.Current.levelWinCoinsTimes);

    /// <summary>The player gets as many once more, or several times. They are shown by <see cref="CountCoinsUp"/>. False when the coins are on their way already.</summary>
    public bool DoubleCoins()
    {
        if (_state == UIRewardState.ScreenOut) return false;
        LevelController.current.Alive()?.Earn(MoreCoins, TrackGotSource.VideoAds);
        return true;
    }

    public void CountCoinsUp()
    {
        if (_state != UIRewardState.ScreenOut) _counting = StartRoutine(Count());

        IEnumerator Count()
        {
            var (from, to) = (ShownCoins, CoinReward);
            SoundManager.GainCoins();
            for (float time = 0; time < CoinTime; time += Clock.Delta)
            {
                ShownCoins = from + (int)((to - from) * time / CoinTime);
                yield return null;
            }
            ShownCoins = to;
        }
    }

    int ShownCoins { get; set => LabelCoinReward.Content = StringUtil.FormatNum(field = value); }

    static int CoinReward => LevelController.current.Alive()?.EarnedCoins ?? 0;

    protected override void OnDestroy()
    {
        Award.Alive()?.Completed -= OnAwardCompleted;
        base.OnDestroy();
    }

    void OnAwardCompleted(TrackEntry entry)
    {
        if (_state != UIRewardState.ScreenIn) return;
        _state = UIRewardState.ScreenStill;
        Award.Play("reward_still", true);
        continueWord.SetActive(true);
        adsButton.CheckVisibleAndSetActive();
    }

    public override bool CanEscape() => EscapeBy(OnClick);
    public override void BoxOverlayClick() => OnClick();

    public void OnClick()
    {
        foreach (var panel in _events) panel.OnClick();
        if (_state != UIRewardState.ScreenStill) return;
        _state = UIRewardState.ScreenOut;
        continueWord.SetActive(false);
        adsButton.Object.SetActive(false);
        _counting?.Stop();
        Award.Play("reward_out");
        if (_hasStar) FlyStar();
        StartRoutine(FlyCoins());
    }

    void FlyStar()
    {
        if (UserInfo.Current.Alive() is not { } counters) return;
        flyStarObj.SetActive(true);
        var trail = MiscUtils.CreateParticle(flyStarObj, "Effects/Particle/Gold/Star_flying_y");
        flyStarObj.SetParent(UIManager.Instance!.GetHolderByType(UIHolderType.Effect)!);
        var target = flyStarObj.Parent!.ToLocal(counters.starPropertyView.GetPropFlyTargetPos());
        var start = flyStarObj.LocalPosition;
        var side = MathF.Sign(target.X - start.X) * -220;
        flyStarObj.RunActions(
            new WqSpawn(new WqBezierTo(StarTime, new(start + new Vector3(side, 160, 0), target + new Vector3(side, -260, 0), target)), new WqScaleTo(StarTime, StarScale)),
            new WqCallFunc(() =>
            {
                if (trail != null) ObjectPool.PoolDestroy(trail);
                LevelController.current.Alive()?.ReleaseStar();
                counters.starPropertyView.PlayArrivedAni();
            }),
            new WqDestroy(0));
    }

    /// <summary>As many coins as there are fives; the last one brings what is left over.</summary>
    IEnumerator FlyCoins()
    {
        var (reward, clicked) = (CoinReward, Clock.Time);
        var coins = Math.Max(reward / CoinWorth, Math.Min(reward, 1));
        if (UserInfo.Current.Alive() is { } counters && coins > 0)
        {
            var gold = counters.goldPropertyView;
            int WorthOf(int coin) => coin < coins - 1 ? CoinWorth : reward - CoinWorth * (coins - 1);
            for (var i = 0; i < coins; i++) gold.AddDelayInfo(CoinTime + CoinInterval * i, WorthOf(i), false);
            LevelController.current.Alive()?.ReleaseGold();
            for (var (i, left) = (0, reward); i < coins; i++)
            {
                left -= WorthOf(i);
                ShownCoins = left;
                FlyCoin(gold);
                foreach (var panel in _events) panel.FlyOneGold(ImageCoinRewardTran, WorthOf(i));
                yield return Wait.Seconds(CoinInterval);
            }
        }
        coinGroup.RunAction(new WqFadeOut(0.2f));
        while (Clock.Time - clicked < MathF.Max(CoinInterval * (coins - 1) + 2 * CoinTime, LeastTime)) yield return null;
        if (_events.Exists(static panel => !panel.IsBesideCoins)) title.RunAction(new WqFadeOut(0.2f));
        foreach (var panel in _events)
        {
            panel.Object.SetActive(true);
            yield return panel.Show();
            panel.Object.SetActive(false);
        }
        Hide();
    }

    void FlyCoin(GoldPropertyView gold)
    {
        if (MakeCoin(ImageCoinRewardTran) is not var (coin, remove)) return;
        var way = coin.Parent!.ToLocal(gold.GetPropFlyTargetPos()) - coin.LocalPosition;
        AnimCurveManager.Current!.CurveFlyTo(new(coin, way.X, way.Y, 1, 1, CoinTime) { endCallBack = remove }, "GoldFlyCurve1");
    }

    /// <summary>A coin with a trail, over everything else. Whoever lets it fly removes it at the end.</summary>
    internal static (SceneObject Coin, Action Remove)? MakeCoin(SceneObject from)
    {
        if (AssetUtility.InstantiatePrefab("Effects/Spine/Gold2") is not { } coin) return null;
        coin.SetParent(UIManager.Instance!.GetHolderByType(UIHolderType.Effect)!, keepWorld: false);
        coin.Position = from.Position;
        var trail = MiscUtils.CreateParticle(coin, "Effects/Particle/Gold/Gold_flying_y");
        return (coin, () =>
        {
            if (trail != null) ObjectPool.PoolDestroy(trail);
            ObjectPool.PoolDestroy(coin);
        });
    }

    void Hide()
    {
        PopupPanelManager.Current!.HideStarAwards(this);
        LevelController.current.Alive()?.RewardPanelCtrl.FinishOnePanel();
    }
}
