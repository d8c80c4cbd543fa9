using WqKit;

namespace Brisklume;

/// <summary>Tells that the looks of a thing can be chosen; in somebody else's house, that one of them can be taken home.</summary>
public sealed class MapIndicatorObject : MapFloatingSign
{
    const float ShowTime = 0.3f, HideTime = 0.2f, ShowDelay = 0.15f;

    public SceneObject contentTF;

    /// <summary>A look that wasn't seen yet waits; a look can be had here, or not.</summary>
    public SceneObject editorView, notice, noticeView, unlockNoticeView;

    /// <summary>Signs crowd together in a room, so each shows its thing.</summary>
    public Sprite icon;

    /// <summary>Says why a look can't be taken home.</summary>
    NoticeBubble? _noticeBubble;

    public override bool IsSeen => contentTF.ActiveSelf;

    /// <summary>It was clicked, or isn't needed any more.</summary>
    bool _isGoing;

    public string Slot => Thing.MapObjectItem!.skinId;
    static bool IsVisit => VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Visit };

    protected override void OnCreate()
    {
        base.OnCreate();
        contentTF.SetActive(false);
        EventManager.RegisterEvent<bool>(MapUIEditer.ActiveUpdateEvent, OnActiveChanged);
        EventManager.RegisterEvent<bool>(MapUIVisit.ActiveUpdateEvent, OnActiveChanged);
        EventManager.RegisterEvent<string, SkinCustomizePanelEntry>(SkinCustomizePanel.UpdateEditerSkinEvent, UpdateEditerSkin);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventManager.UnregisterEvent<bool>(MapUIEditer.ActiveUpdateEvent, OnActiveChanged);
        EventManager.UnregisterEvent<bool>(MapUIVisit.ActiveUpdateEvent, OnActiveChanged);
        EventManager.UnregisterEvent<string, SkinCustomizePanelEntry>(SkinCustomizePanel.UpdateEditerSkinEvent, UpdateEditerSkin);
    }

    /// <summary>The camera comes near, but shows all that gets the look.</summary>
    void UpdateEditerSkin(string slot, SkinCustomizePanelEntry entry)
    {
        if (slot != Slot || Map.mapCamera is not { } eye) return;
        var things = SkinConfig.Current.GetItems(slot)[0].objs.Select(Map.FrameOf).OfType<MapFrame>().ToArray();
        if (things.Length > 0) eye.ViewAll(things.Aggregate(static (a, b) => a.With(b)), MapCover.Choice, eye.viewSize.Nearest, 0.5f);
    }

    public bool IsActive() => SkinConfig.Current.IsActive(Slot, Map.User!) && Thing.MapObjectItem!.IsShow(Map.User) && (!IsVisit || Map.User!.IsNoticeSkin(Slot));

    void OnActiveChanged(bool active)
    {
        // It may speak for another thing by now.
        if (_noticeBubble.Alive() is { } bubble && bubble.target == Object) bubble.Stop();
        _noticeBubble = null;
        if (!IsActive()) return;
        if (active)
        {
            var status = Map.User!.GetSkinStatus(Slot);
            var skin = SkinConfig.Current.GetItem(Slot, status.CurrSkin);
            var canTake = IsVisit && skin?.CanUnlockByVisit != false;
            if (!IsVisit && skin != null) icon.Picture = AssetUtility.CreateSkinImage(skin.icon);
            editorView.SetActive(!IsVisit);
            noticeView.SetActive(IsVisit && canTake);
            unlockNoticeView.SetActive(IsVisit && !canTake);
            notice.SetActive(status.HasNewSkins);
            GoToThing();
            contentTF.SetActive(true);
            _isGoing = false;
            contentTF.LocalScale = new(0.01f);
            contentTF.RunAction(new WqSequence(new WqDelayTime(ShowDelay), new WqEaseBackOut(new WqScaleTo(ShowTime, 1, 1, 1))));
        }
        else Hide();
    }

    void Hide()
    {
        _isGoing = true;
        contentTF.RunAction(new WqSequence(new WqScaleTo(HideTime, 0.01f, 0.01f, 1), new WqCallFunc(() => contentTF.SetActive(false))));
    }

    protected override void OnClick()
    {
        if (!contentTF.ActiveSelf || _isGoing) return;
        if (!IsVisit)
        {
            EventManager.ExecuteEvent(SkinCustomizePanel.UpdateEditerSkinEvent, Slot, SkinCustomizePanelEntry.Edit);
            return;
        }
        if (noticeView.ActiveSelf) EventManager.ExecuteEvent(MapUIVisit.FoundUnlockSkinEvent, Slot);
        else if (SkinConfig.Current.GetItem(Slot, Map.User!.GetSkinStatus(Slot).CurrSkin) is { } skin)
        {
            _noticeBubble = Object.Bubble<NoticeBubble>();
            _noticeBubble?.Speak(0, $"skin.got.failed.visit.{skin.unlockByVisit}", autoStop: true, usePadding: false);
        }
        Hide();
    }
}
