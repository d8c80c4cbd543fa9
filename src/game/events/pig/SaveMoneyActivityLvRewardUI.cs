/*
 * Plays the pig's share of a level's reward, starting from the amount saved before the level.
 * FlyOneGold sends a coin to the pig, and its arrival raises the count, the progress bar and the
 * pig's size. Show waits for the coins in flight, counted by _flying, before it waits for a click.
 */
using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>The pig stands beside the coins of a won level, and eats as many as the player gets, ten times over.</summary>
public sealed class SaveMoneyActivityLvRewardUI : ActivityLvRewardUI
{
    const string FlyCurve = "Savings_jinbi_FlyCurve";
    const float FadeTime = 0.25f, LookAfter = 0.9f;

    public SaveMoneyPig pig;
    public SceneObject _goldTarget, _fullText;
    public Text _progressLable;
    public Image _progress;

    int _lastGoldCount, _flying;

    public override bool IsBesideCoins => true;

    protected override void OnCreate()
    {
        _lastGoldCount = SaveMoneyActivityController.Current?.GetLastMoney() ?? 0;
        pig.Show(_lastGoldCount);
        UpdateProgress();
        Object.GetOrAdd<Group>().Alpha = 0;
        After(FadeTime * 2, () => Object.RunAction(new WqFadeIn(FadeTime)));
    }

    void UpdateProgress()
    {
        _progress.Fill = (float)_lastGoldCount / SaveMoneyActivityController.MONEY_FULL;
        _progressLable.Content = StringUtil.FormatNum(_lastGoldCount, 6);
        _fullText.SetActive(_lastGoldCount >= SaveMoneyActivityController.MONEY_FULL);
    }

    public override void FlyOneGold(SceneObject from, int coins)
    {
        if (_lastGoldCount >= SaveMoneyActivityController.MONEY_FULL || UILevelReward.MakeCoin(from) is not var (coin, remove)) return;
        _flying++;
        // Without a curve the coin arrives at once; otherwise _flying would stay above 0 and Show
        // would never end.
        if (AssetUtility.CreateCurveTemplate(FlyCurve) is not { } curve)
        {
            Arrive();
            return;
        }
        var way = coin.Parent!.ToLocal(_goldTarget.Position) - coin.LocalPosition;
        (curve.target, curve.info.distanceX, curve.info.distanceY, curve.info.pathRate, curve.info.autoDestroy) = (coin, way.X, way.Y, Rng.Range(0, 2), true);
        // An interrupted flight counts as an arrival too, so its coin is still removed and
        // counted.
        curve.endCallBack = curve.interruptCallBack = Arrive;
        curve.isExecute = true;

        void Arrive()
        {
            remove();
            _flying--;
            if (Object.Alive() == null) return;
            // Three coins at 5980 would make 6010, so the count stops at 6000.
            _lastGoldCount = Math.Min(_lastGoldCount + coins * SaveMoneyActivityController.REWARD_TIMES, SaveMoneyActivityController.MONEY_FULL);
            UpdateProgress();
            pig.Eat(_lastGoldCount);
        }
    }

    public override IEnumerator Show()
    {
        yield return Wait.Until(() => _flying == 0);
        yield return WaitForClick(LookAfter);
    }
}
