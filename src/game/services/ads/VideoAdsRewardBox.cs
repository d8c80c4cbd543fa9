using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>Counts up the coins that a film has brought, and lets them fly. There may be another film.</summary>
public sealed class VideoAdsRewardBox : PopupPanel
{
    const float Delay = 0.2f, StepTime = 0.04f;
    const int Steps = 10;

    [Authored] FlyProp _flyProp;
    [Authored] AdsButtonTaskReward _adsButton;
    [Authored] Text _numText;
    [Authored] Skeleton _coinAnim;

    /// <summary>Coins are leaving, or a film is about to begin.</summary>
    bool _isBlocked;
    Routine? _counting;

    static int Coins => VideoAdsConfig.Current.taskCoinsReward;

    bool IsBusy => _isBlocked || _counting != null || IsShowingOrHiding;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _isBlocked = false;
        _adsButton.CheckVisibleAndSetActive();
        DelayPlayCoinAnim();
    }

    public void DelayPlayCoinAnim()
    {
        _isBlocked = false;
        _counting?.Stop();
        _counting = StartRoutine(Count());
    }

    IEnumerator Count()
    {
        _numText.Content = "";
        _coinAnim.Object.SetActive(false);
        yield return Wait.Seconds(Delay);
        _coinAnim.Object.SetActive(true);
        _coinAnim.Play("in");
        _coinAnim.Queue("still", true);
        for (var step = 1; step <= Steps; step++)
        {
            _numText.Content = "+" + StringUtil.FormatNum(Coins * step / Steps);
            yield return Wait.Seconds(StepTime);
        }
        _counting = null;
    }

    public void RewardAndClose()
    {
        if (!IsBusy) FlyCoins(Close, null);
    }

    /// <summary>The coins leave, and then there is room for those of the next film.</summary>
    public void RewardWatchAnother(Action then)
    {
        if (!IsBusy) FlyCoins(null, then);
    }

    public void Close() => PopupPanelManager.Current?.HideVideoAdsRewardBox(this);

    void FlyCoins(Action? left, Action? arrived)
    {
        _isBlocked = true;
        UserInfo.Current.Alive()?.goldPropertyView.ClearDelayValues();
        _flyProp.item = new(SysteItemType.Diamond, 0, Coins);
        _coinAnim.Play("out");
        _numText.Content = "";
        _flyProp.Fly(left, () =>
        {
            _isBlocked = false;
            arrived?.Invoke();
        });
    }

    /// <summary>However it closes, the counter has to tell the truth.</summary>
    protected override void OnHideEffectDone()
    {
        if (!_isBlocked) UserInfo.Current.Alive()?.goldPropertyView.ClearDelayValues();
        base.OnHideEffectDone();
    }

    public override bool CanEscape() => EscapeBy(RewardAndClose);
}
