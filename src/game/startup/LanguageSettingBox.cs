/*
 * Builds an item for each entry of LangConfig.ActiveLang whenever it is shown, then lets OnUpdate
 * carry the list to the current one through the states set by SetState. Choosing an item changes
 * nothing here: OnLangSelect opens a confirmation box with the item's code. That box sets the
 * language and raises ON_SURE, upon which this one closes; so the event stays registered from
 * OnCreate to OnDestroy.
 */
using WqKit;

namespace Brisklume;

/// <summary>Lists the languages with the current one ticked, and scrolls to that.</summary>
public sealed class LanguageSettingBox : PopupPanel
{
    public enum State { None, DelayBeforeScroll, Scrolling, ScrollOver }

    const float DelayTime = 0.12f, ScrollRate = 3;

    /// <summary>The pattern of all items, where they are listed.</summary>
    public LanguageSettingBoxItem firstItem;

    [Runtime] public readonly List<LanguageSettingBoxItem> allItems = [];
    [Runtime] public LanguageSettingBoxItem? curSelectedItem;

    /// <summary>How far the list has come on its way, from 0 to 1.</summary>
    [Authored] Curve _scrollSpeedChangeCurve = new();

    SceneObject _itemsHolder;
    float _scrollTargetPosY, _stateTime;
    State _state;

    protected override void OnCreate()
    {
        base.OnCreate();
        EventManager.RegisterEvent(LanguageSettingComfirmBox.ON_SURE, OnSureChangeLanguage);
        _itemsHolder = firstItem.Object.Parent!;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventManager.UnregisterEvent(LanguageSettingComfirmBox.ON_SURE, OnSureChangeLanguage);
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        foreach (var item in allItems) item.Object.DestroyNow();
        allItems.Clear();
        foreach (var code in LangConfig.ActiveLang) AddItem(code);
        firstItem.Object.SetActive(false);
        SetState(State.DelayBeforeScroll);
    }

    void AddItem(string code)
    {
        var made = firstItem.Object.Clone(_itemsHolder);
        // The pattern is switched off after the first showing, so a clone is switched on
        // explicitly.
        made.SetActive(true);
        var item = made.Get<LanguageSettingBoxItem>()!;
        (item.containerBox, item.index) = (this, allItems.Count);
        item.langKeyCode = code;
        allItems.Add(item);
        if (code == LangConfig.Current.CurLangCode)
        {
            curSelectedItem = item;
            item.OnSelect();
        }
        else item.OnDeselect();
    }

    public void SetState(State state)
    {
        if (state == _state) return;
        (_state, _stateTime) = (state, 0);
        if (state != State.Scrolling) return;
        // Brings the current language into the middle, as far as the list reaches.
        var visible = _itemsHolder.Parent!.Rect!.Height;
        // Items lie at negative Y: one at -900 in a view of 600 gives 900 - 300 = 600, which
        // stands if a list of 1300 can move by 700. One at -100 gives -200 and ends at 0, as does
        // a list shorter than the view.
        var below = -curSelectedItem!.Object.Rect!.At.Y - visible * 0.5f;
        _scrollTargetPosY = MathF.Max(0, MathF.Min(below, _itemsHolder.Rect!.Height - visible));
    }

    protected override void OnUpdate()
    {
        _stateTime += Clock.Delta;
        if (_state == State.DelayBeforeScroll && _stateTime > DelayTime) SetState(State.Scrolling);
        else if (_state == State.Scrolling)
        {
            // The curve is read at three times the clock's speed, so its time 1 comes after a
            // third of a second. It has to reach 1, since only that ends the scrolling; the clamp
            // makes an overshoot count as 1.
            var progress = Math.Clamp(_scrollSpeedChangeCurve.Evaluate(_stateTime * ScrollRate), 0, 1);
            _itemsHolder.Rect!.At = _itemsHolder.Rect.At with { Y = progress * _scrollTargetPosY };
            if (progress == 1) SetState(State.ScrollOver);
        }
    }

    public void OnLangSelect(LanguageSettingBoxItem item) => PopupPanelManager.Current?.ShowLanguageSettingComfirmBox(item.langKeyCode);

    public void OnSureChangeLanguage() => OnClose();

    public void OnClose() => PopupPanelManager.Current?.HideLanguageSettingBox(this);

    public override bool CanEscape() => EscapeBy(OnClose);
}
