using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>
/// The bar beside or above the board: the moves that are left, up to three targets, and something that is mended as they fill. When the
/// level is won it counts the coins; what it then shows is what the player gets.
/// </summary>
public sealed class LevelTopBar : Component
{
    public const string LEVEL_MOVES_VIEW_UPDATE_INSTANT = LevelModel.MOVES_VIEW_UPDATE_INSTANTLY, MOVES_START_UPDATE = "Level_Moves_Start_Update";

    const int progressMax = 2;

    /// <summary>Seconds before the same effect can come again, however many moves or coins arrive.</summary>
    const float MovesEffectTime = 1.2f, GoldEffectTime = 1;

    /// <summary>The targets, in their order.</summary>
    public Require[] requires = [];
    public TopBarMovesPanel movesPanel;
    public Text levelLabel;

    /// <summary>The counter of coins, which takes the place of the targets when the level is won.</summary>
    public SceneObject CoinGO;
    public Text LabelCoinCount;
    public Skeleton? CoinGraphic;

    /// <summary>Where the thing stands that is mended.</summary>
    [Authored] SceneObject _progressTrans;

    Skeleton? progressIcon;
    int _curProgress;
    bool _isShowingArrivedMove, _isShowingGoldArrived;

    public static LevelTopBar? Current { get; private set; }

    /// <summary>Points for what was cleared.</summary>
    public int Score { get; private set; }

    /// <summary>The coins that this level has brought.</summary>
    public int CoinReward { get; private set; }

    static LevelModel? Level => LevelController.current.Alive()?.level;

    protected override void OnCreate() => Current = this;

    protected override void OnStart()
    {
        Init();
        ModelBinder.BindProp(nameof(ModelPropKey.LevelTargets), OnTargetsChanged);
        ModelBinder.BindProp(nameof(ModelPropKey.LevelTargetsInstantly), OnTargetsChangedInstantly);
        EventManager.RegisterEvent<int>(LEVEL_MOVES_VIEW_UPDATE_INSTANT, OnMovesViewUpdated);
        EventManager.RegisterEvent<int>(MOVES_START_UPDATE, OnMovesViewStartUpdated);
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Current, this)) Current = null;
        ModelBinder.UnbindProp(nameof(ModelPropKey.LevelTargets), OnTargetsChanged);
        ModelBinder.UnbindProp(nameof(ModelPropKey.LevelTargetsInstantly), OnTargetsChangedInstantly);
        EventManager.UnregisterEvent<int>(LEVEL_MOVES_VIEW_UPDATE_INSTANT, OnMovesViewUpdated);
        EventManager.UnregisterEvent<int>(MOVES_START_UPDATE, OnMovesViewStartUpdated);
    }

    void Init()
    {
        CoinGO.SetActive(false);
        if (Level is not { } level) return;
        levelLabel.Content = GameManager.Instance?.CurrLevelStatus is { type: LevelGroupType.Bonus }
            ? LangConfig.Current.GetLangByKey("startBox.bonus")
            : LangConfig.Current.GetLangByKey("hud.level", BeachActivityConfig.Current.GetLevelName(level.id) ?? $"{level.id}");
        movesPanel.SetMoves(level.moves);
        InitProgressIcon(level.id);
    }

    void InitProgressIcon(int level)
    {
        if (AssetUtility.InstantiatePrefab($"LevelProgress/{LevelSupplyConfig.Current.GetProgressID(level)}") is not { } icon) return;
        icon.SetParent(_progressTrans, keepWorld: false);
        icon.LocalPosition = default;
        progressIcon = icon.GetInChildren<Skeleton>();
    }

    // ---- targets

    /// <summary>One widget for each target of the level. They and the moves are not seen until the level opens.</summary>
    public void SetTargets(IReadOnlyList<TargetModel> wanted)
    {
        for (var i = 0; i < requires.Length; i++)
        {
            requires[i].Object.SetActive(i < wanted.Count);
            if (i >= wanted.Count) continue;
            requires[i].InitView(RequireType.LevelTopBar, wanted[i]);
            requires[i].Object.GetOrAdd<Group>().Alpha = 0;
        }
        movesPanel.Object.SetActive(false);
    }

    public void ShowTargets()
    {
        foreach (var target in requires) PopIn(target.Object);
    }

    public void ShowMoves()
    {
        movesPanel.Object.SetActive(true);
        PopIn(movesPanel.Object);
    }

    static void PopIn(SceneObject o)
    {
        o.GetOrAdd<Group>().Alpha = 1;
        o.LocalScale = default;
        o.RunActions(new WqScaleTo(0.2f, 1.2f), new WqScaleTo(0.1f, 0.9f), new WqScaleTo(0.1f, 1));
    }

    public SceneObject? GetTargetSubObj(int index) => (uint)index < requires.Length && requires[index].Object is { ActiveSelf: true } target ? target : null;

    /// <summary>Where things fly that count for a target: in the world, or in the space of an object.</summary>
    public Vector3 GetRequireTargetPos(int index, SceneObject? relativeTo = null)
    {
        if (GetTargetSubObj(index)?.Get<Require>() is not { } target) return default;
        return relativeTo?.ToLocal(target.CollectPos) ?? target.CollectPos;
    }

    void OnTargetsChanged(object? value)
    {
        if (value is not TargetModelChangeInfo { targetModel: var target } change || !Object.Active) return;
        if (Level?.targets.IndexOf(target) is not (>= 0 and var index) || GetTargetSubObj(index)?.Get<Require>() is not { Completed: false } shown) return;
        var before = shown.num;
        shown.num = Math.Max(0, before + change.changeValue);
        if (target.isComplete && before > 0 && shown.num == 0) StartRoutine(DelayShowCompleteAnim(shown, target));
        if (change.showAnim) shown.ShowCollectAnimAndPlaySound();
        if (target.type == ItemType.Collection) shown.ShowParticleEffect("Effects/Particle/target/arrived_target", 3);
    }

    /// <summary>From many things nothing flies here: they count as soon as they are gone, and the light for the thing comes from their number.</summary>
    protected override void OnUpdate()
    {
        if (Level is not { targets: var targets }) return;
        for (var i = 0; i < targets.Count; i++)
        {
            if (!targets[i].Carry()) continue;
            do OnTargetsChanged(new TargetModelChangeInfo(targets[i], -1, true));
            while (targets[i].Carry());
            var from = GetRequireTargetPos(i);
            Mend(new(from.X, from.Y));
        }
    }

    static IEnumerator DelayShowCompleteAnim(Require shown, TargetModel target)
    {
        yield return Wait.Seconds(1);
        shown.ShowCompleteAnim(target);
        SoundManager.TargetCompleted();
    }

    // ---- progress

    /// <summary>The step that the collected things have earned.</summary>
    static int GetProgress()
    {
        if (Level is not { targets: { Count: > 0 } targets }) return 0;
        var (done, wanted) = (targets.Sum(static t => t.numElim), targets.Sum(static t => t.numReq));
        return wanted > 0 ? Math.Min((int)((double)done * progressMax / wanted), progressMax) : 0;
    }

    /// <summary>Something has set out for a target: a light may fly from there to what is being mended.</summary>
    void OnTargetsChangedInstantly(object? value)
    {
        if (value is TargetModelInstantChangeInfo change) Mend(change.flySource);
    }

    void Mend(Vector2 from)
    {
        if (!Object.Active || GetProgress() is var step && step <= _curProgress) return;
        _curProgress = step;
        var to = _progressTrans.Position;
        if (EffectController.current is { } effects) effects.ProgressIconCurveFly(new(to.X, to.Y), from, OnFlyArrived, step);
        else OnFlyArrived(step);
    }

    void OnFlyArrived(int step)
    {
        EffectController.current?.ShowOverBars("Effects/Particle/progressUI/progress_hua", _progressTrans.Position, duration: 2, scale: 2.2f);
        progressIcon?.Play($"change_{step}_{step + 1}");
    }

    // ---- moves

    /// <summary>Where moves fly that are won, in the world.</summary>
    public Vector3 GetMovesPanelPos() => movesPanel.Object.Position;

    void OnMovesViewUpdated(int moves) => movesPanel.SetMoves(moves);

    /// <summary>More moves have arrived: the panel counts up to them.</summary>
    void OnMovesViewStartUpdated(int moves)
    {
        movesPanel.StartUpdateMovesAnim(moves);
        if (_isShowingArrivedMove) return;
        _isShowingArrivedMove = true;
        EffectController.current?.ShowOverBars("Effects/Particle/number/arrived_number", GetMovesPanelPos(), MovesEffectTime, 1.2f);
        After(MovesEffectTime, () => _isShowingArrivedMove = false);
    }

    /// <summary>The moves that the player took fly from a place of the world to the panel.</summary>
    public void PlayAdd5Animation(Vector3 from)
    {
        const float Time = 0.8f, Stays = 1.4f;
        if (EffectController.current?.ShowOverBars("Effects/Particle/number/fly_number", from, Stays) is { } number && AnimCurveManager.Current.Alive() is { } curves)
        {
            var way = number.Parent!.ToLocal(GetMovesPanelPos()) - number.LocalPosition;
            curves.CurveFlyTo(new(number, way.X, way.Y, 1, 1, Time), "Plus5FlyCurve");
        }
        After(Time, () => OnMovesViewStartUpdated(Level?.moves ?? 0));
    }

    // ---- points and coins

    public void AddScore(int score) => Score += score;

    /// <summary>The level is won: from now on the bar counts coins.</summary>
    public void ShowCashReward(int baseCoins)
    {
        foreach (var target in requires) target.Object.SetActive(false);
        CoinGO.SetActive(true);
        CoinReward = baseCoins;
        LabelCoinCount.Content = StringUtil.FormatNum(baseCoins);
    }

    /// <summary>Coins have arrived.</summary>
    public void AddCash(int coins)
    {
        SoundManager.GainCoins();
        CoinReward += coins;
        LabelCoinCount.Content = StringUtil.FormatNum(CoinReward);
        if (_isShowingGoldArrived) return;
        _isShowingGoldArrived = true;
        CoinGraphic?.Play("Gold_arrived");
        EffectController.current?.ShowOverBars("Effects/Particle/Gold/Gold_arrived", (CoinGraphic?.Object ?? CoinGO).Position, GoldEffectTime);
        After(GoldEffectTime, () => _isShowingGoldArrived = false);
    }
}
