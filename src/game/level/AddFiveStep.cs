using WqKit;

namespace Brisklume;

/// <summary>No moves are left, or a clock has rung: for a few coins the player gets more, and sees what is still missing.</summary>
public sealed class AddFiveStep : SlidingPanel
{
    const int Countdown = 10;

    /// <summary>What the level asks for; as many as a level can have.</summary>
    public Require[] Requires = [];
    public UITextLanguage title;
    public Text moneyCostLabel, LabelCountdown;

    /// <summary>What the number stands on.</summary>
    public Skeleton eggTimer;

    /// <summary>The moves, and a pattern for each booster that comes with them.</summary>
    public SceneObject Add5Icon, AwardItem;
    public Text addMoveLabel;

    /// <summary>Somebody who hopes with the player.</summary>
    public Skeleton CatSpine;

    /// <summary>The same for a film.</summary>
    public AdsButtonColdDownAdd5 adsButton;

    /// <summary>Where he stands in a wide window when a film is offered as well.</summary>
    public TransformProperties aboveFilm;

    AddMovesData? _offer;
    bool _confirmed;

    protected override float DelayBefore => 0;
    protected override float WaitDelay => float.MaxValue;

    /// <summary>The player sees all of it, and so how near he was.</summary>
    static BoardFit? Board => Camera.Main?.Get<BoardFit>();

    bool IsFromFailure => popupPanelAnimInfo?.data is true;

    /// <summary>It stays until it is answered.</summary>
    public override void BoxOverlayClick() { }

    protected override void PlayShowEffectSound() => SoundManager.WindowOpen(1);
    protected override void PlayHideEffectSound() => SoundManager.WindowClose(1);

    protected override void OnShowEffectStart()
    {
        if (LevelController.current?.LevelFailState == LevelFailReason.ClockTimeUp) title.langKey = "offer.clock";
        title.Refresh();
        UpdateRequires();
        UpdateOffer();
        adsButton.CheckVisibleAndSetActive();
        if (adsButton.Object.ActiveSelf) MakeRoomForFilm();
        if (IsFromFailure) SoundManager.StopBGMusic();
        base.OnShowEffectStart();
        Board?.GoAsideOf(mainContent!.Children[0]);
        CatSpine.DefaultMix = 0;
        CatSpine.Play("still_1");
        CatSpine.Queue("still_2", true);
    }

    protected override void OnMoveOut() => Board?.GoAsideOf(null);

    protected override void OnMovedIn()
    {
        if (IsFromFailure) SoundManager.PlayAdd5MovesBGM();
        StartRoutine(CountDown());
    }

    void UpdateRequires()
    {
        var targets = LevelController.current?.level?.targets ?? [];
        for (var i = 0; i < Requires.Length; i++)
        {
            Requires[i].Object.SetActive(i < targets.Count);
            if (i < targets.Count) Requires[i].InitView(RequireType.LevelAddFive, targets[i]);
        }
    }

    void UpdateOffer()
    {
        _offer = AddMovesConfig.Instance.GetAddMovesData(LevelController.current?.levelLog.failedCount ?? 1);
        if (_offer == null) return;
        moneyCostLabel.Content = StringUtil.FormatNum(_offer.Cost);
        addMoveLabel.Content = $"+{_offer.AddMove}";
        foreach (var booster in _offer.AddBoosters)
        {
            if (booster.num == 0) continue;
            var award = AwardItem.Clone(AwardItem.Parent);
            award.SetActive(true);
            award.GetInChildren<Image>()!.Picture = AssetUtility.CreateSystemItem(booster.type, booster.subType);
            if (award.GetInChildren<Text>(inactive: true) is not { } count) continue;
            count.Object.SetActive(booster.num > 1);
            count.Content = booster.numToString;
        }
    }

    void MakeRoomForFilm()
    {
        if (CatSpine.Get<TransformInfo>() is not { } place) return;
        place.propertiesLandscape = aboveFilm;
        place.SetTransformBaseScreen(DeviceOrientationInfo.instance.isLandscape);
    }

    /// <summary>Only for company: the offer stays, and so does the egg timer.</summary>
    System.Collections.IEnumerator CountDown()
    {
        for (var left = Countdown; left >= 0; left--)
        {
            LabelCountdown.Content = $"{left}";
            eggTimer.Play(left > 0 ? "tick" : "ring");
            yield return Wait.Seconds(1);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        EventManager.RegisterEvent(ActivityQuitPrompt.CLOSE_EVENT, OnGivenUp);
        eggTimer.Signalled += static (_, _) => SoundManager.EggTimer();
    }

    protected override void OnDestroy()
    {
        EventManager.UnregisterEvent(ActivityQuitPrompt.CLOSE_EVENT, OnGivenUp);
        base.OnDestroy();
    }

    public void OnAdd5Moves()
    {
        if (IsMoving || _confirmed || _offer == null || GameManager.Instance?.User is not { } user) return;
        if (user.Cash < _offer.Cost)
        {
            PopupPanelManager.Current?.ShowDiamondShopBox(new DiamondShopBoxInfo(PaySourceVia.AddFiveStep, null, null, "Coins"), false);
            return;
        }
        user.ReduceCash(_offer.Cost, UseCashSourceType.AddFiveMoves, "-1");
        Take(_offer);
    }

    /// <summary>The same for a video that was watched to its end.</summary>
    public void OnAdd5MovesAds()
    {
        if (!IsMoving && !_confirmed && _offer != null) Take(_offer);
    }

    void Take(AddMovesData offer)
    {
        _confirmed = true;
        SoundManager.AddFiveStep();
        SoundManager.PlayLevelContinue();
        LevelController.current?.OnConfirmAddFive(offer);
        LevelTopBar.Current.Alive()?.PlayAdd5Animation(Add5Icon.Position);
        MoveOut();
    }

    public void OnClose()
    {
        if (!IsMoving && !_confirmed && !ActivityQuitPrompt.TryShow(QuitSource.GameFailedQuit)) MoveOut();
    }

    /// <summary>The player gives up although he was warned.</summary>
    void OnGivenUp()
    {
        if (!IsMoving && !_confirmed) MoveOut();
    }

    public override bool CanEscape() => EscapeBy(OnClose);

    protected override void OnMovedOut() => PopupPanelManager.Current!.HideAdd5Box(this, _confirmed ? PopupPanelCloseType.OK : PopupPanelCloseType.Close);

    protected override void OnHideEffectDone()
    {
        base.OnHideEffectDone();
        LevelController.current.Alive()?.OnAddFiveLevelHide(_offer);
    }
}
