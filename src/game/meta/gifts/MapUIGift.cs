using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>The bar above the tasks that stars fill when they are spent. Once it is full, a gift opens.</summary>
public sealed class MapUIGift : PropertyView<int>
{
    const float GlowTime = 0.6f, FillTime = 1, ShakeTime = 1, NextTime = 0.6f;

    public Text text;
    public Image image;
    public UIElementEffect effect;

    /// <summary>Darkens all but the bar while a gift is about to open.</summary>
    public Image grayImg;

    /// <summary>Where the gift stands.</summary>
    public SceneObject boxAnimationContainer;

    RewardBoxConfig? _box;
    Routine? _running;

    static UserModel User => GameManager.Instance!.User!;
    static StarInfo Stars => User.StarInfo;
    static GiftListItem? Gift => GiftListConfig.Current.GetItem(Stars.GiftIndex);

    /// <summary>It is full, or there are tasks left for which stars can be spent.</summary>
    static bool IsOfUse => Gift is { } gift && (Stars.ReduceCount >= gift.star ||
        TaskConfig.Current.items.Values.Any(static task => task.starCost > 0 && User.GetTaskInfo(task.id).Status < TaskStatus.Build));

    /// <summary>Without those that are still flying.</summary>
    int GetCurStarCount() => Math.Max(Stars.ReduceCount - DelayInfo.Where(static info => !info.Check()).Sum(static info => info.Value), 0);

    protected override void OnCreate()
    {
        ModelBinder.BindProp(nameof(ModelPropKey.UserStar), OnInfoChanged);
        EventManager.RegisterEvent<RewardBoxSourceType>(OpenGiftView.OPEN_GIFT_VIEW_CLOSED, BoxClosed);
        onDelayInfoChanged += UpdateView;
        grayImg.Object.SetActive(false);
    }

    protected override void OnDestroy()
    {
        ModelBinder.UnbindProp(nameof(ModelPropKey.UserStar), OnInfoChanged);
        EventManager.UnregisterEvent<RewardBoxSourceType>(OpenGiftView.OPEN_GIFT_VIEW_CLOSED, BoxClosed);
    }

    void OnInfoChanged(object? value) => UpdateView();

    void UpdateView()
    {
        if (_running is null or { Done: true } && Gift is { } gift) ShowCount(GetCurStarCount(), gift.star);
    }

    void ShowCount(float count, int needed)
    {
        text.Content = $"{Math.Min((int)count, needed)}/{needed}";
        image.Fill = Math.Clamp(count / needed, 0, 1);
    }

    /// <param name="lastTask">The task whose stars the bar is still to be seen filling with; empty for none.</param>
    public void Show(string lastTask)
    {
        ClearDelayValues();
        _running?.Stop();
        var blocked = Gift is { } gift && Stars.ReduceCount >= gift.star;
        MapUIInfo.Current?.SetUIEventState(!blocked);
        if (!IsOfUse) return;
        effect.ShowAnim();
        PutBox();
        _running = StartRoutine(Fill(TaskConfig.Current.GetItem(lastTask)?.starCost ?? 0));
    }

    public void Hide()
    {
        _running?.Stop();
        grayImg.Object.SetActive(false);
        effect.HideAnim();
    }

    void PutBox()
    {
        _box?.Object.Destroy();
        _box = AssetUtility.InstantiatePrefab("UIRewardAnimation/Gift")?.Get<RewardBoxConfig>();
        _box?.Object.SetParent(boxAnimationContainer, keepWorld: false);
        _box?.ShowStill();
    }

    IEnumerator Fill(int newStars)
    {
        var gift = Gift!;
        var (from, to) = (Math.Max(Stars.ReduceCount - newStars, 0), Math.Min(Stars.ReduceCount, gift.star));
        ShowCount(from, gift.star);
        yield return Wait.Seconds(0.7f);
        if (to == gift.star)
        {
            grayImg.Object.SetActive(true);
            for (var t = 0f; t < 1; t += Clock.Delta / GlowTime)
            {
                grayImg.Color = Color.Black.WithAlpha(Math.Min(t, 1) / 2);
                yield return null;
            }
        }
        for (var t = 0f; t < 1 && from < to; t += Clock.Delta / FillTime)
        {
            ShowCount(from + (to - from) * t, gift.star);
            yield return null;
        }
        ShowCount(to, gift.star);
        if (to < gift.star) yield break;
        _box?.Shake();
        yield return Wait.Seconds(ShakeTime);
        Give(gift);
        yield return StartFromNext();
    }

    void Give(GiftListItem gift)
    {
        Stars.GetGift(gift.star);
        var data = OpenGiftView.Grant(User.Unwrap(gift.awardItems), TrackGotSource.TaskCompleteGift, _box);
        _box = null;
        MapUIInfo.Current?.SetUIEventState(true);
        PopupPanelManager.Current!.ShowOpenGiftView(data);
        PutBox();
    }

    /// <summary>The full bar runs back to what counts for the next gift, and it grows light again. After the last one the bar goes.</summary>
    IEnumerator StartFromNext()
    {
        if (!IsOfUse) effect.HideAnim();
        var needed = Gift?.star ?? 1;
        var rest = Math.Min(Stars.ReduceCount, needed);
        for (var t = 0f; t < 1; t += Clock.Delta / NextTime)
        {
            grayImg.Color = Color.Black.WithAlpha((1 - t) / 2);
            ShowCount(needed + (rest - needed) * t, needed);
            yield return null;
        }
        grayImg.Object.SetActive(false);
        ShowCount(rest, needed);
    }

    /// <summary>Stars may have been enough for two.</summary>
    void BoxClosed(RewardBoxSourceType source)
    {
        if (source == RewardBoxSourceType.Gift && Object.Active && Gift is { } gift && Stars.ReduceCount >= gift.star) Show("");
    }
}
