using WqKit;

namespace Brisklume;

/// <summary>The postcard of a map, named after it. Whoever may go there leaves with a click.</summary>
public sealed class WorldMapPointIcon : Component
{
    /// <summary>The way there is open, closed, or was opened just now.</summary>
    public enum AnimType { Active, Disable, Activing }

    const float InTime = 0.5f, ShakeTime = 0.6f, FallTime = 0.45f, TipTime = 1;

    public SceneObject card, shade, lockView;

    /// <summary>Rises from a closed card that was clicked.</summary>
    public Text lockTips;

    /// <summary>On a closed card: when the way there opens.</summary>
    public Text opens;

    MapPortal _portal;

    [Runtime] public Action? currentMapClicked;

    protected override void OnCreate()
    {
        _portal = card.Get<MapPortal>()!;
        _portal.targetMapName = Object.Name;
        _portal.OnClickLockAreaTip = ClickLockAreaTip;
        _portal.OnClickCurrentMapCB = () => currentMapClicked?.Invoke();
        lockTips.Object.SetActive(false);
    }

    public void SetClickEnable(bool enable) => _portal.SetEnable(enable);

    /// <summary>Comes in after some seconds, and says how long that takes.</summary>
    public float ShowAnim(AnimType type, float delay)
    {
        var closed = type != AnimType.Active;
        shade.SetActive(closed);
        lockView.SetActive(closed);
        opens.Object.SetActive(type == AnimType.Disable);
        opens.Content = WhenOpen;
        card.LocalScale = new(0.01f);
        card.RunAction(new WqSequence(new WqDelayTime(delay), new WqEaseBackOut(new WqScaleTo(InTime, 1, 1, 1))));
        if (type != AnimType.Activing) return InTime;
        After(delay + InTime, Unlock);
        return InTime + ShakeTime + FallTime;
    }

    /// <summary>After the room with the last task before it, or with a party at the beach.</summary>
    string WhenOpen =>
        AreaConfig.Current.mapEntrance.GetValueOrDefault(Object.Name) is { } entrance && TaskConfig.Current.GetItem(entrance.activeTask)?.activeTaskArr is [.., var last] && TaskConfig.Current.GetItem(last) is { } task
            ? LangConfig.Current.GetLangByKey("home.worldOpensAfter", AreaItem.GetAreaName(task.areaId)) : LangConfig.Current.GetLangByKey("home.worldOpensForParties");

    /// <summary>The lock shakes, springs off, and the card gets its colours.</summary>
    void Unlock()
    {
        const int shakes = 4;
        const float each = ShakeTime / shakes / 2;
        SoundManager.OpenGiftBox();
        lockView.RunAction(new WqSequence(
            new WqRepeat(new WqSequence(new WqRotateBy(each, 0, 0, 14), new WqRotateBy(each, 0, 0, -14)), shakes),
            new WqSpawn(new WqMoveBy(FallTime, new(90, -260, 0)), new WqRotateBy(FallTime, 0, 0, -120), new WqFadeOut(FallTime)),
            new WqCallFunc(() => lockView.SetActive(false))));
        shade.RunAction(new WqSequence(new WqDelayTime(ShakeTime), new WqFadeOut(FallTime), new WqCallFunc(() => shade.SetActive(false))));
    }

    void ClickLockAreaTip()
    {
        if (lockTips.Object.ActiveSelf) return;
        SetClickEnable(false);
        var tip = lockTips.Object;
        tip.SetActive(true);
        tip.LocalPosition = default;
        lockTips.Color = lockTips.Color with { A = 1 };
        tip.RunAction(new WqSequence(new WqSpawn(new WqMoveTo(TipTime, new(0, 80, 0)), new WqFadeOut(TipTime)), new WqCallFunc(() =>
        {
            tip.SetActive(false);
            SetClickEnable(true);
        })));
    }
}
