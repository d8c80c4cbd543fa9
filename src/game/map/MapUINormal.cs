using WqKit;

namespace Brisklume;

/// <summary>What the map shows while the player does nothing else there: the way into the next level, and the settings.</summary>
[Unbuilt("the ways to the tasks, the decorations and the other maps, and bonus levels")]
public sealed class MapUINormal : Component
{
    public Text levelNum = null!;

    static UserModel? User => GameManager.Instance?.User;

    public static int GetPlayLevelID() => User?.LevelStatus.Level ?? 1;

    protected override void OnCreate()
    {
        ModelBinder.BindProp(nameof(ModelPropKey.UserLevel), OnInfoChanged);
        UpdateView();
    }

    protected override void OnDestroy() => ModelBinder.UnbindProp(nameof(ModelPropKey.UserLevel), OnInfoChanged);

    void OnInfoChanged(object? value) => UpdateView();

    void UpdateView() => levelNum.Content = LangConfig.Current.GetLangByKey("hud.level", (User?.CurrMaxLevel ?? 0) + 1);

    /// <summary>Until there is a box to start from, the way to the level is short.</summary>
    public void OnPlayClick()
    {
        var level = GetPlayLevelID();
        if (AssetUtility.LoadAsset("Popup/Startbox", check: false) != null)
            PopupPanelManager.Current!.ShowStartBox(level, PopupPanelWayType.Normal, ShowStartBoxReason.fromMapButton);
        else if (User is { EnergyStatus: { Energy: > 0 } energy })
        {
            energy.ReduceEnergy(1);
            GameManager.Instance!.GotoLevelScene(level);
        }
        else PopupPanelManager.Current!.ShowEnergyBox(new(), PopupPanelWayType.Normal);
    }

    public void OnSettingClick() => PopupPanelManager.Current!.ShowSettingBox();
}
