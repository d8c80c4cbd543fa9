namespace Brisklume;

/// <summary>Warns that leaving the level costs a shovel, and the last one all that has been dug free.</summary>
public sealed class SummerPromptQuitLevel : ActivityQuitPrompt
{
    /// <summary>Those that the player keeps, and that which is at stake. Each stands above its empty place.</summary>
    public SceneObject[] shovels = [];
    public SceneObject curShovel;
    public UITextLanguage text;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        var left = Math.Clamp(BeachActivityController.Current?.GetUserModel().energyLeft ?? 0, 0, shovels.Length - 1);
        foreach (var (i, shovel) in shovels.Index()) shovel.SetActive(i < left);
        curShovel.LocalPosition = shovels[left].LocalPosition;
        text.langKey = BeachActivityController.Current is { HasLostCastle: true } ? "event.beach.lostAll" : "event.beach.lost";
        text.Refresh();
    }

    protected override void Track(string action) => Tracker.Track("beachLostPanel", action);
    protected override void Hide() => PopupPanelManager.Current?.HideSummerPromptQuitLevel(this);
}
