namespace Brisklume;

/// <summary>The choice between the device's save and the server's, when one is waiting.</summary>
public sealed class OrderActionUserSyncChoose : IOrderAction
{
    public IOrderActionType CurrOrderActionType => IOrderActionType.UserData;

    public bool Execute() => UserSyncChooseBox.CanShowUserSyncChooseBox(static serverChosen =>
    {
        // The map shows the house of the save that was left.
        if (serverChosen && GameManager.Instance is { isMapScene: true, User.CurrentMap: not MapType.BeachParty } game) game.GotoMapScene();
    });
}

/// <summary>Something that was bought, and that the player hasn't received because the game ended too early.</summary>
public sealed class OrderActionPurchaseNotice : IOrderAction
{
    public IOrderActionType CurrOrderActionType => IOrderActionType.Purchase;

    public bool Execute()
    {
        if (WqPurchaseManager.Instance?.Pending.FirstOrDefault() is not { } purchase) return false;
        PopupPanelManager.Current?.ShowPurchasePromptBox(new(WqPurchaseResult.Succ, purchase.ProductId));
        return true;
    }
}

/// <summary>Holds its place in the queue and never shows anything.</summary>
public sealed class OrderActionFacebookConnectAward : IOrderAction
{
    public IOrderActionType CurrOrderActionType => IOrderActionType.FacebookConnectAward;
    public bool Execute() => false;
}

/// <summary>The player has just won the level before the one that opens a new booster.</summary>
public sealed class OrderActionUnlockProp : IOrderAction
{
    static readonly Enum[] Boosters =
        [StartPropType.Stripe, StartPropType.Square, StartPropType.ColorBomb, PropsType.Spoon, PropsType.Cross, PropsType.ColorBomb, PropsType.Add5Moves];

    public IOrderActionType CurrOrderActionType => IOrderActionType.UnlockProp;

    public bool Execute()
    {
        if (GameManager.Instance is not { User: { } user } game || !OrderActionManager.IsMapFree) return false;
        OrderActionManager.UnRegisterAction(this);
        if (game.LastSceneType != SceneType.LevelScene || !user.LevelStatus.IsLastPass) return false;
        var opened = Boosters.Select(PropConfig.Current.GetPropItemByEnum).FirstOrDefault(item => item is { UnlockLevel: > 0 } && item.UnlockLevel == user.CurrMaxLevel + 1);
        if (opened == null) return false;
        PopupPanelManager.Current!.ShowPropClaimBox(new(opened.id, opened.type, opened.InitNum), PopupPanelWayType.Normal);
        return true;
    }
}

/// <summary>Today's chest: its button shows at the side of the map.</summary>
public sealed class OrderActionDailyBonus : IOrderAction
{
    public IOrderActionType CurrOrderActionType => IOrderActionType.DailyBonus;

    public bool Execute()
    {
        if (!OrderActionManager.IsMapFree) return false;
        OrderActionManager.UnRegisterAction(this);
        var user = GameManager.Instance!.User!;
        if (!user.dailybonus.Check()) return true;
        if (!user.dailybonus.hasShowTipToday && user.CurrentMap == MapType.House) MapManager.Current.Alive()?.NextCutsceneId = VuzUIDailyBonusEntry.CUTSCENE_NAME;
        VuzUIDailyBonusEntry.Instance.Alive()?.Show();
        return true;
    }
}

/// <summary>What a link has brought, or why it brought nothing.</summary>
public sealed class OrderActionDeepLinkAward : IOrderAction
{
    /// <summary>How the server says that somebody has had it already.</summary>
    const int Spent = 6, SpentByPlayer = 7;

    public IOrderActionType CurrOrderActionType => IOrderActionType.DeepLinkAward;

    public bool Execute()
    {
        if (!DeepLink.Instance.TryGetAwards(out var status, out var awards)) return false;
        if (status != 0) PopupPanelManager.Current!.ShowDeepLinkAwardErrorBox(status is Spent or SpentByPlayer ? "2" : "1");
        else PopupPanelManager.Current!.ShowOpenGiftView(OpenGiftView.Grant(awards ?? [], TrackGotSource.DeepLink, null, "UIRewardAnimation/DeepLinkAward", "TextLabelCongratulation"));
        return true;
    }
}

/// <summary>The question whether the player likes the game.</summary>
public sealed class OrderActionEvaluationBox : IOrderAction
{
    readonly EvaluationBoxAutoShowChecker evalueBoxChecker = EvaluationBoxAutoShowChecker.Current;

    public IOrderActionType CurrOrderActionType => IOrderActionType.EvaluationBox;

    public bool Execute()
    {
        if (!OrderActionManager.IsMapFree || !evalueBoxChecker.ShouldPopupBox()) return false;
        OrderActionManager.UnRegisterAction(this);
        return true;
    }
}

/// <summary>Bonus levels begin, a bird comes for the last one, or the birds leave since there are new levels.</summary>
public sealed class OrderActionBonusLevel : IOrderAction
{
    public IOrderActionType CurrOrderActionType => IOrderActionType.BonusLevel;

    public bool Execute()
    {
        if (!OrderActionManager.IsMapFree) return false;
        OrderActionManager.UnRegisterAction(this);
        BonusDataManager.Instance.CheckBonusState();
        return true;
    }
}

/// <summary>The letter of a new version, if there is one.</summary>
public sealed class OrderActionVersonUpdateMailBox : IOrderAction
{
    public IOrderActionType CurrOrderActionType => IOrderActionType.VersionUpdateMail;

    public bool Execute()
    {
        if (!OrderActionManager.IsMapFree || !MailManager.current.CheckVersionUpdate()) return false;
        OrderActionManager.UnRegisterAction(this);
        var version = CommonConfig.GameVersion;
        MailManager.current.GameVersion = version;
        GameManager.Instance!.User!.VersionRewardsList.Add(version);
        if (MailManager.current.AddLocalMail(version) is not { } letter) return false;
        MailManager.current.ShowMailLetterPaper(letter);
        return true;
    }
}

/// <summary>Stars that were paid for tasks which are cheaper now.</summary>
public sealed class OrderActionTaskUpdateShow : IOrderAction
{
    public IOrderActionType CurrOrderActionType => IOrderActionType.TaskUpdatePanel;

    public bool Execute()
    {
        if (!OrderActionManager.IsMapFree) return false;
        OrderActionManager.UnRegisterAction(this);
        return TaskUpdateShow.Show();
    }
}

/// <summary>Whoever works on something goes on with it.</summary>
public sealed class OrderActionBuildingCutscene : IOrderAction
{
    public IOrderActionType CurrOrderActionType => IOrderActionType.BuildingCutscne;

    public bool Execute()
    {
        if (!OrderActionManager.IsMapFree) return false;
        OrderActionManager.UnRegisterAction(this);
        MapManager.Current.Alive()?.ReplayBuildingCutscene();
        return false;
    }
}
