using WqKit;

namespace Brisklume;

/// <summary>
/// The bar with the player's lives, coins and stars, which lasts over all scenes. It shows what the topmost box wants to see, or else the
/// scene; and always what something is flying to.
/// </summary>
public sealed class UserInfo : Component, UICacheInfo
{
    public UIElementEffect goldView, starView;
    public GoldPropertyView goldPropertyView;
    public StarPropertyView starPropertyView;
    public SceneObject goldPlusView;

    /// <summary>What flying coins and stars aim at.</summary>
    public SceneObject goldIcon, starIcon;

    [Authored] EnergyPropertyBaseView _defaultEnergyPropertyView;
    EnergyPropertyBaseView? _currEnergyPropertyView;

    /// <summary>What something is flying to.</summary>
    readonly UserInfoParams _propertyParams = new();
    UserInfoParams? _baseParams;
    readonly List<UserInfoParams> _paramses = [];
    bool _currShowHeart, _currShowGold, _currShowStar;
    UIHolderType _layer = UIHolderType.Info;

    public static UserInfo? Current => UIManager.IsInstantiated ? UIManager.Instance!.GetCacheGameObject<UserInfo>() : null;

    UIHolderType UICacheInfo.HolderType => _layer;
    bool UICacheInfo.GlobalCache => true;
    SceneObject UICacheInfo.CacheGameObject => Object;

    public EnergyPropertyBaseView energyPropertyView => _currEnergyPropertyView.Alive() ?? _defaultEnergyPropertyView;

    /// <summary>Something of it is to be seen, and there is a player.</summary>
    public bool IsActive => (_currShowHeart || _currShowGold || _currShowStar) && GameManager.Instance?.User != null;

    protected override void OnCreate()
    {
        if (!UIManager.Instance!.AddCacheGameObject(this)) return;
        starPropertyView.onDelayInfoChanged += PropertyInfoChanged;
        _defaultEnergyPropertyView.onDelayInfoChanged += PropertyInfoChanged;
        goldPropertyView.onDelayInfoChanged += PropertyInfoChanged;
        goldView.actionFinishCallback += GoldButtonActionFinishCallback;
        UpdateActive();
    }

    /// <summary>Boxes that have no use for the bar lie over it, and darken it like all else.</summary>
    protected override void OnUpdate()
    {
        var isBehind = _paramses.Count == 0 && !_propertyParams.IsActive && UIBoxOverlay.Current is { Object.ActiveSelf: true };
        var layer = isBehind ? UIHolderType.HUD : UIHolderType.Info;
        if (layer == _layer) return;
        _layer = layer;
        UIManager.Instance!.AddToHolder(this);
    }

    // ---- who wants to see what

    /// <summary>What the scene wants while no box is open.</summary>
    public void SetBase(UserInfoParams? wanted)
    {
        if (ReferenceEquals(_baseParams, wanted)) return;
        _baseParams = wanted;
        UpdateActive();
    }

    public void Show(UserInfoParams wanted)
    {
        _paramses.Remove(wanted);
        _paramses.Add(wanted);
        UpdateActive();
    }

    public void Hide(UserInfoParams wanted)
    {
        if (_paramses.Remove(wanted)) UpdateActive();
    }

    public void Reset()
    {
        _baseParams = null;
        _paramses.Clear();
        UpdateActive();
    }

    /// <summary>Shows another counter in place of the lives, or these again.</summary>
    public void SetCurrEnergyPropertyView(EnergyPropertyBaseView? view)
    {
        _currEnergyPropertyView.Alive()?.onDelayInfoChanged -= PropertyInfoChanged;
        _currEnergyPropertyView = view;
        view?.onDelayInfoChanged += PropertyInfoChanged;
        _defaultEnergyPropertyView.Object.SetActive(view == null);
        // It comes in as if there had been none.
        _currShowHeart = false;
        UpdateActive();
    }

    void PropertyInfoChanged()
    {
        (_propertyParams.showHeart, _propertyParams.showGold, _propertyParams.showStar) =
            (energyPropertyView.HasDelayInfo, goldPropertyView.HasDelayInfo, starPropertyView.HasDelayInfo);
        UpdateActive();
    }

    void UpdateActive()
    {
        var (heart, gold, star) = (_currShowHeart, _currShowGold, _currShowStar);
        var top = _paramses.LastOrDefault() ?? _baseParams;
        (_currShowHeart, _currShowGold, _currShowStar) = (_propertyParams.showHeart || top is { showHeart: true },
            _propertyParams.showGold || top is { showGold: true }, _propertyParams.showStar || top is { showStar: true });

        energyPropertyView.OnPramasChanged(top is { showHeartPlus: true }, _currShowHeart, heart);
        goldPlusView.SetActive(top is { showGoldPlus: true });
        if (!Toggle(goldView, gold, _currShowGold) && gold) goldView.SetSelectable(top is { showGoldPlus: true });
        Toggle(starView, star, _currShowStar);
        UpdateView();
    }

    static bool Toggle(UIElementEffect view, bool before, bool now)
    {
        if (before == now) return false;
        _ = now ? view.ShowAnim() : view.HideAnim();
        return true;
    }

    void GoldButtonActionFinishCallback(bool interrupted)
    {
        if (!interrupted && goldView.IsShowAction) goldView.SetSelectable(goldPlusView.ActiveSelf);
    }

    public void UpdateView()
    {
        if (!IsActive) return;
        energyPropertyView.UpdateView();
        goldPropertyView.UpdateView();
        starPropertyView.UpdateView();
    }

    public void OnGoldPlusClick()
    {
        if (goldPlusView.ActiveSelf) PopupPanelManager.Current?.ShowDiamondShopBox(new DiamondShopBoxInfo(PaySourceVia.UserBar, null, null, "Coins"), false);
    }

    // ---- where things fly

    /// <summary>A place in the world, or in the space of an object.</summary>
    public static Vector3 GetViewPos(SceneObject? view, SceneObject? relativeTo = null)
    {
        var place = view.Alive()?.Position ?? default;
        return relativeTo?.ToLocal(place) ?? place;
    }

    public Vector3 GetStarViewPos(SceneObject? relativeTo = null) => GetViewPos(starIcon, relativeTo);
    public Vector3 GetGoldViewPos(SceneObject? relativeTo = null) => GetViewPos(goldIcon, relativeTo);

    /// <summary>Days, hours, or from one hour down minutes and seconds.</summary>
    public static string FormatUnlimitedTime(int seconds)
    {
        const int hour = 3600, day = 24 * hour;
        return seconds > day ? LangConfig.Current.GetLangByKey("timeDisplay.days", (seconds + day - 1) / day)
            : seconds > hour ? LangConfig.Current.GetLangByKey("timeDisplay.hours", (seconds + hour - 1) / hour)
            : string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{seconds / 60:00}:{seconds % 60:00}");
    }
}
