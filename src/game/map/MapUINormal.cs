using WqKit;

namespace Brisklume;

/// <summary>What the map shows while the player does nothing else there: the way into the next level, and the settings.</summary>
[Unbuilt("the ways to the tasks, the decorations and the other maps")]
public sealed class MapUINormal : Component
{
    public Text levelNum = null!;

    static UserModel? User => GameManager.Instance?.User;

    /// <summary>After the last main level a bonus level.</summary>
    public static int GetPlayLevelID() => BonusDataManager.Instance.isBonus ? BonusDataManager.Instance.GetBonusLevel() : User?.LevelStatus.Level ?? 1;

    protected override void OnCreate()
    {
        ModelBinder.BindProp(nameof(ModelPropKey.UserLevel), OnInfoChanged);
        UpdateView();
    }

    protected override void OnDestroy() => ModelBinder.UnbindProp(nameof(ModelPropKey.UserLevel), OnInfoChanged);

    void OnInfoChanged(object? value) => UpdateView();

    void UpdateView() => levelNum.Content = BonusDataManager.Instance.isBonus
        ? LangConfig.Current.GetLangByKey("startBox.bonus")
        : LangConfig.Current.GetLangByKey("hud.level", (User?.CurrMaxLevel ?? 0) + 1);

    public void OnPlayClick()
    {
        TutorManager.Instance!.TutoDone();
        PopupPanelManager.Current!.ShowStartBox(GetPlayLevelID(), PopupPanelWayType.Normal, ShowStartBoxReason.fromMapButton);
    }

    public void OnSettingClick() => PopupPanelManager.Current!.ShowSettingBox();
}
