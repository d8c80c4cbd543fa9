/*
 * Shows the box before a level and leads the player into it. OnShowEffectStart takes the
 * LevelConfig handed to the popup, clears the earlier choice of boosters and fills in targets,
 * title, boosters, event decorations and the lesson. Touching a booster changes two records that
 * must agree: _itemsSelected, from which the box draws, and the selection kept by GameManager.
 * OnPlay checks that the level may be entered, takes energy where it is due and changes the scene.
 * LevelId and IsRetry are static, so they outlast a single showing.
 */
using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>The box from which a level starts: what is to be done in it, which boosters the player takes along, and the way in.</summary>
public sealed partial class LevelStart : PopupPanel, UICacheInfo
{
    const string TUTOR_START_NAME = "start";

    /// <summary>
    /// TutorNames, props and _itemsSelected go by the same index as this list. A new booster needs
    /// an entry in both arrays here, and more props than entries would run past their end.
    /// </summary>
    internal static readonly StartPropType[] StartPropTypeList = [StartPropType.Stripe, StartPropType.Square, StartPropType.ColorBomb];
    static readonly string[] TutorNames = ["startStrip", "startSquare", "startColor"];

    public UITextLanguage levelTitle;
    public SceneObject bonusLevelTitle;
    public Button buttonPlay, buttonRetry;

    /// <summary>What all of it stands on.</summary>
    public SceneObject panel;

    /// <summary>In the order of the boosters.</summary>
    public Prop[] props = [];
    public Require[] ItemCollections = [];

    readonly bool[] _itemsSelected = new bool[StartPropTypeList.Length];

    /// <summary>The player's boosters have changed.</summary>
    bool _updateProps;

    /// <summary>The player has just failed this level.</summary>
    public static bool IsRetry { get; set; }

    /// <summary>The level that it shows, or showed last.</summary>
    public static int LevelId { get; private set; } = -1;

    public static LevelStart? Current => UIManager.Instance?.GetCacheGameObject<LevelStart>();

    UIHolderType UICacheInfo.HolderType => UIHolderType.Box;
    bool UICacheInfo.GlobalCache => true;
    SceneObject UICacheInfo.CacheGameObject => Object;

    static GameManager Game => GameManager.Instance!;
    static UserModel User => Game.User!;

    /// <summary>
    /// Static values would otherwise carry over a reset of the runner.
    /// </summary>
    static LevelStart() => Runner.Resetting += static () => (IsRetry, LevelId) = (false, -1);

    // ---- life

    protected override void OnCreate()
    {
        // If the cache doesn't take this box, nothing below is set up: no touch handlers and no
        // bindings.
        if (!UIManager.Instance!.AddCacheGameObject(this)) return;
        base.OnCreate();
        foreach (var prop in props) prop.RegistTouchHander(onPropTouch);
        ModelBinder.BindProp(nameof(ModelPropKey.UserStartProps), OnStartPropsChanged);
        ModelBinder.BindProp(nameof(ModelPropKey.UserLevel), OnLevelInfoChanged);
    }

    protected override void OnDestroy()
    {
        ModelBinder.UnbindProp(nameof(ModelPropKey.UserStartProps), OnStartPropsChanged);
        ModelBinder.UnbindProp(nameof(ModelPropKey.UserLevel), OnLevelInfoChanged);
        base.OnDestroy();
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        // With any other data the box keeps what it showed before.
        if (popupPanelAnimInfo?.data is not LevelConfig level) return;
        // Set before the steps below, because the title, the locks of the boosters, the events and
        // the lesson all read it.
        LevelId = level.id;
        // Both records of the choice are emptied together. If one kept its entries, the box would
        // show something other than what GameManager holds.
        Game.ClearSelectedStartProp();
        Array.Clear(_itemsSelected);
        buttonPlay.Object.SetActive(!IsRetry);
        buttonRetry.Object.SetActive(IsRetry);
        enterButton = IsRetry ? buttonRetry : buttonPlay;
        ShowTargets(level);
        ShowTitle();
        SetProps();
        ShowEvents();
        OfferLesson();
    }

    protected override void OnHideEffectStart()
    {
        base.OnHideEffectStart();
        TutorManager.UnRegist(TUTOR_START_NAME);
    }

    protected override void OnUpdate()
    {
        // Changes only raise a flag, so several between two updates cost a single redraw. The
        // ticks survive it, as ModelOf reads them from _itemsSelected.
        if (_updateProps) SetProps();
    }

    // ---- what it shows

    void ShowTargets(LevelConfig level)
    {
        for (var i = 0; i < ItemCollections.Length; i++)
        {
            // Widgets without a target are hidden; targets beyond the last widget aren't shown.
            var shown = i < level.targets.Count;
            ItemCollections[i].Object.SetActive(shown);
            if (shown) ItemCollections[i].InitView(RequireType.LevelStartPreview, new(level.targets[i]));
        }
    }

    /// <summary>Whatever level is opened, the number is that of the player's next one.</summary>
    void ShowTitle()
    {
        // A beach name comes before the bonus title, and the bonus title before the number. With
        // 41 as the highest level passed, the number shown is 42.
        var beach = BeachActivityConfig.Current.GetLevelName(LevelId);
        var bonus = beach == null && BonusDataManager.Instance.isBonus;
        bonusLevelTitle.SetActive(bonus);
        levelTitle.Object.SetActive(!bonus);
        levelTitle.arg = beach ?? (User.CurrMaxLevel + 1).ToString(CultureInfo.InvariantCulture);
    }

    void SetProps()
    {
        _updateProps = false;
        for (var i = 0; i < props.Length; i++) props[i].SetModel(ModelOf(i));
    }

    /// <summary>
    /// Makes a new model on each call, so a changed choice shows only after _itemsSelected is
    /// changed and the model is built and set again.
    /// </summary>
    StartPropModel ModelOf(int i) =>
        new(StartPropTypeList[i], User.GetStartProp(StartPropTypeList[i])) { locked = !GameConfig.IsStartPropUnlock(StartPropTypeList[i], LevelId), isUsed = _itemsSelected[i] };

    void OnStartPropsChanged(object? change) => _updateProps = true;
    void OnLevelInfoChanged(object? change) => ShowTitle();

    /// <summary>A lesson may point at what is here.</summary>
    void OfferLesson()
    {
        var things = new TutorObj(TUTOR_START_NAME);
        things.AddObject("start", buttonPlay.Object);
        for (var i = 0; i < props.Length; i++) things.AddObject(TutorNames[i], props[i].Object);
        // The objects are registered before the check, so that a lesson that starts can find them.
        // OnHideEffectStart removes them under the same name.
        TutorManager.Instance!.Register(TUTOR_START_NAME, things);
        TutorManager.Instance.CheckActive(TutorManager.LEVEL_SCENE, 0.5f, LevelId, -1, false);
    }

    // ---- what the player does

    /// <summary>Takes a booster along, or leaves it here after all. Of one that has run out more can be bought.</summary>
    void onPropTouch(Prop prop)
    {
        var i = Array.IndexOf(props, prop);
        if (IsHiding || i < 0) return;
        var model = ModelOf(i);
        // Asked first, so a chosen booster can be put back whatever its lock or number says. After
        // that a locked one does nothing, an empty one leads to the shop, and any other is taken
        // along.
        if (model.isUsed) Game.ReduceSelectedStartProp(model.type, 1);
        else if (model.locked) return;
        else if (model.num <= 0)
        {
            PopupPanelManager.Current?.ShowPropBuyBox(new((int)model.type, (int)SysteItemType.StartProp, typeof(LevelStart)), PopupPanelWayType.Normal);
            StepAside(PopupPanelCloseType.Goto, "PropBuy");
            return;
        }
        else
        {
            Game.AddSelectedStatrProp(model.type, 1);
            TutorManager.Instance!.TutoDone();
        }
        // The model still holds the state from before the touch, so its opposite is the new one:
        // the first touch adds one and ticks it, the second takes it back.
        _itemsSelected[i] = !model.isUsed;
        prop.SetModel(ModelOf(i));
    }

    public void OnPlay()
    {
        if (IsHiding) return;
        TutorManager.Instance!.TutoDone();
        // Turns away a main level too far ahead: with 41 passed, 42 may be played, while 43 closes
        // the box. Bonus play and levels known to an activity are exempt.
        if (!BonusDataManager.Instance.isBonus && LevelId > User.CurrMaxLevel + 1 && ActivityManager.Instance?.GetLevelStatus(LevelId) == null)
        {
            OnClose();
            return;
        }
        // Main and bonus levels cost one energy, others none. The check comes before the
        // deduction, and a player without energy is sent to the energy box with nothing taken.
        if (Game.GetLevelStatus(LevelId).IsMainOrBonusLevel)
        {
            if (User.EnergyStatus.Energy < 1)
            {
                PopupPanelManager.Current?.ShowEnergyBox(new(typeof(LevelStart)), PopupPanelWayType.Normal);
                StepAside(PopupPanelCloseType.Goto, "Energy");
                return;
            }
            User.EnergyStatus.ReduceEnergy(1);
        }
        Game.GotoLevelScene(LevelId);
        StepAside(PopupPanelCloseType.OK, "");
        ActivityManager.Instance?.OnLevelStart();
        TellStart();
    }

    /// <summary>
    /// Leaves with Recover, whereas OnClose uses Normal. The key names the box that takes over and
    /// is empty when the level itself begins.
    /// </summary>
    void StepAside(PopupPanelCloseType close, string key) => PopupPanelManager.Current?.HideStartBox(this, PopupPanelWayType.Recover, close, key);

    /// <summary>
    /// The reason is 0 for a retry and 1 otherwise.
    /// </summary>
    static void TellStart() => Analytics.LogEvent("level_start", ("level", LevelId), ("reason", IsRetry ? 0 : 1), ("version", Device.AppVersion),
        ("network_state", Device.HasNetwork ? 1 : 0), ("uuid", Device.Id), ("region", Device.Region),
        ("local_time", Clock.Now.ToString("T", CultureInfo.InvariantCulture)));

    public void OnClose()
    {
        if (IsHiding) return;
        TutorManager.Instance!.TutoDone();
        // After a failure, or inside the level scene, closing the box also leads back to the map.
        // Elsewhere the box just closes.
        if (IsRetry || Game.isLevelScene) Game.GotoMapScene();
        PopupPanelManager.Current?.HideStartBox(this, PopupPanelWayType.Normal, PopupPanelCloseType.Close, "");
    }

    public override bool CanEscape() => EscapeBy(OnClose);
}
