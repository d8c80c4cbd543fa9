using WqKit;

namespace Brisklume;

/// <summary>What the map shows while the player does nothing else there: the way to the tasks, into the next level, and to the settings.</summary>
public sealed class MapUINormal : MapUIButtons
{
    /// <summary>Seconds in which the back key is ignored, so that it closes nothing that is only coming.</summary>
    const float BackBlock = 1;

    public Text levelNum;
    public SceneObject decorate;

    static UserModel? User => GameManager.Instance?.User;

    /// <summary>After the last main level a bonus level.</summary>
    public static int GetPlayLevelID() => BonusDataManager.Instance.isBonus ? BonusDataManager.Instance.GetBonusLevel() : User?.LevelStatus.Level ?? 1;

    protected override void OnCreate()
    {
        base.OnCreate();
        ModelBinder.BindProp(nameof(ModelPropKey.UserLevel), OnInfoChanged);
        EventManager.RegisterEvent(VuzEnvController.InitFinishedEvent, UpdateView);
        UpdateView();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ModelBinder.UnbindProp(nameof(ModelPropKey.UserLevel), OnInfoChanged);
        EventManager.UnregisterEvent(VuzEnvController.InitFinishedEvent, UpdateView);
    }

    public override void Show()
    {
        UpdateView();
        base.Show();
    }

    void OnInfoChanged(object? value) => UpdateView();

    void UpdateView()
    {
        levelNum.Content = BonusDataManager.Instance.isBonus
            ? LangConfig.Current.GetLangByKey("startBox.bonus")
            : LangConfig.Current.GetLangByKey("hud.level", (User?.CurrMaxLevel ?? 0) + 1);
        decorate.SetActive(MapManager.Current.Alive()?.CanDecorate != false);
    }

    // ---- buttons

    public void OnHomeClick()
    {
        if (!IsFree) return;
        UIManager.Instance!.backBlockTime = BackBlock;
        Hide(VuzEnvStatus.Task, "", CutsceneStartType.None);
    }

    public void OnPlayClick()
    {
        if (!IsFree) return;
        TutorManager.Instance!.TutoDone();
        PopupPanelManager.Current!.ShowStartBox(GetPlayLevelID(), PopupPanelWayType.Normal, ShowStartBoxReason.fromMapButton);
    }

    public void OnEditorClick()
    {
        if (!IsFree) return;
        SoundManager.MapLevelButtonOn();
        Hide(VuzEnvStatus.Editer, "", CutsceneStartType.None);
    }

    public void OnWorldMapClick()
    {
        if (!IsFree) return;
        UIManager.Instance!.backBlockTime = BackBlock;
        SoundManager.MapLevelButtonOn();
        PopupPanelManager.Current!.ShowWorldMap();
    }

    public void OnSettingClick()
    {
        if (IsFree) PopupPanelManager.Current!.ShowSettingBox();
    }
}
