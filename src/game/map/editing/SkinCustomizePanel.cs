using WqKit;

namespace Brisklume;

/// <summary>How the player came to choose a look.</summary>
public enum SkinCustomizePanelEntry { None = -1, Task, Edit, LongPress }

/// <summary>The looks of one thing. Each is tried on the thing itself; only a confirmed one is kept, and paid.</summary>
public sealed class SkinCustomizePanel : ContentUIBase<SkinCustomizePanel>
{
    /// <summary>Raised with the thing whose looks are to be chosen, or an empty text when that is over.</summary>
    public const string UpdateEditerSkinEvent = "UpdateEditerSkin";

    /// <summary>What comes and goes.</summary>
    public UIElementEffect skinInfo;

    /// <summary>The first look; the others are copies of it.</summary>
    public SkinChoiceItem firstItem;

    public Text skinName, coinNum;

    /// <summary>On the button that confirms: a price, that it costs nothing this time, or a tick for what is the player's already.</summary>
    public SceneObject price, free, tick;

    readonly List<SkinChoiceItem> _items = [];
    List<SkinItem> _skinItems = [];
    SkinStatus _skinStatus;
    Routine? _hideAction;
    SkinCustomizePanelEntry _entry;
    int _index;

    /// <summary>So many looks were tried.</summary>
    int _choices;
    bool _isClosing;

    static UserModel User => GameManager.Instance!.User!;

    protected override void OnCreate()
    {
        _items.Add(firstItem);
        _content.SetActive(false);
    }

    SkinItem Chosen => _skinItems[_index];

    public void Show(string slot, SkinCustomizePanelEntry entry)
    {
        if (IsShow) RecoverSkin();
        _hideAction?.Stop();
        (_isClosing, _hideAction, _entry, _choices) = (false, null, entry, 0);
        base.Show();
        _skinItems = GameManager.Instance!.viewAllSkins ? [.. SkinConfig.Current.GetItems(slot)] : MapManager.Current!.User!.GetUnlockSkins(slot);
        _skinStatus = MapManager.Current!.User!.GetSkinStatus(slot);
        foreach (var (i, skin) in _skinItems.Index())
        {
            if (i == _items.Count) _items.Add(firstItem.Object.Clone(firstItem.Object.Parent).Get<SkinChoiceItem>()!);
            _items[i].Object.SetActive(true);
            _items[i].UpdateItem(this, _skinStatus, skin);
        }
        foreach (var item in _items.Skip(_skinItems.Count)) item.Object.SetActive(false);
        SetIndex(Math.Max(_skinItems.FindIndex(skin => skin.index == _skinStatus.CurrSkin), 0));
        foreach (var thing in Things(Chosen)) MapObjectSeletedEffect.Selected(thing.CurrSkin);
        skinInfo.ShowAnim();
        EventManager.ExecuteEvent(GameConfig.UI_VIEW_SHOW_FINISHED, Object.Name);
    }

    /// <summary>The things on the map that take a look.</summary>
    static IEnumerable<MapEnviromentObject> Things(SkinItem skin) => skin.objs.Select(static id => MapManager.Current!.MapObjects.GetValueOrDefault(id)).OfType<MapEnviromentObject>();

    void SetIndex(int index)
    {
        _index = index;
        foreach (var (i, item) in _items.Take(_skinItems.Count).Index()) item.UpdateSelected(i == index);
        skinName.Content = Chosen.Name;
        var owned = _skinStatus.IsOwnSkin(Chosen.index);
        tick.SetActive(owned);
        free.SetActive(!owned && IsFree);
        price.SetActive(!owned && !IsFree);
        coinNum.Content = StringUtil.FormatNum(Chosen.coinCost);
    }

    /// <summary>The first of the looks that a thing is offered costs nothing.</summary>
    bool IsFree => Chosen.initFree && _skinStatus.IsInitFree;

    public void SelectItem(SkinChoiceItem item)
    {
        if (_isClosing) return;
        _choices++;
        SetIndex(_items.IndexOf(item));
        foreach (var thing in Things(Chosen))
        {
            MapObjectSeletedEffect.Cancel(thing.CurrSkin);
            thing.SetSkin(Chosen.index);
            MapObjectSeletedEffect.Selected(thing.CurrSkin);
            thing.PlayChangeSkinAnim(CheatPanel.changeSkinPlayAnim);
        }
    }

    /// <summary>The things look as they did before.</summary>
    void RecoverSkin()
    {
        foreach (var thing in Things(Chosen))
        {
            MapObjectSeletedEffect.Cancel(thing.CurrSkin);
            thing.RecoverSkin();
        }
    }

    public void OnClickCancel()
    {
        if (_isClosing) return;
        SoundManager.ButtonOff();
        RecoverSkin();
        Hide();
    }

    public void OnClickConfirm()
    {
        if (_isClosing) return;
        SoundManager.ButtonOn();
        var (skin, before, wasFirst) = (Chosen, _skinStatus.CurrSkin, _skinStatus.IsInitFree);
        var isNew = !_skinStatus.IsOwnSkin(skin.index);
        if (isNew)
        {
            if (!IsFree)
            {
                if (User.Cash < skin.coinCost)
                {
                    PopupPanelManager.Current!.ShowDiamondShopBox(new DiamondShopBoxInfo(PaySourceVia.BuySkin, null, null, "Coins"), false);
                    return;
                }
                User.ReduceCash(skin.coinCost, UseCashSourceType.ChangeSkin, skin.GetKey());
            }
            _skinStatus.GotSkin(skin.index, TrackGotSource.Edit, false);
        }
        Tracker.Track("vuzCompile", skin.id, _entry, _choices, skin.index, isNew, before != skin.index, _skinItems.Count);
        _skinStatus.CurrSkin = skin.index;
        foreach (var thing in Things(skin)) thing.SetSkin(skin.index);
        Hide();
        if (before == skin.index) return;
        SoundManager.RewardSettles();
        foreach (var thing in Things(skin)) thing.PlayChangeSkinAnim(CheatPanel.changeSkinPlayAnim);
        if (wasFirst) VexaSocial.Instance.Alive()?.TryGotFirstEditerAchievement();
        MapManager.Current!.NextCutsceneId = skin.CutsceneId;
    }

    public override void Hide()
    {
        _isClosing = true;
        foreach (var thing in Things(Chosen)) MapObjectSeletedEffect.Cancel(thing.CurrSkin);
        _hideAction = After(skinInfo.HideAnim(), () =>
        {
            _hideAction = null;
            base.Hide();
            EventManager.ExecuteEvent(UpdateEditerSkinEvent, "", SkinCustomizePanelEntry.None);
        });
    }
}
