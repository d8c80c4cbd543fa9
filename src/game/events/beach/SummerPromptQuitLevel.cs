namespace Brisklume;

/// <summary>Warns that leaving the level costs a shovel, and the last one all that has been dug free.</summary>
public sealed class SummerPromptQuitLevel : ActivityQuitPrompt
{
    /// <summary>Those that the player keeps, and that which is at stake. Each stands above its empty place.</summary>
    public SceneObject[] shovels = [];
    public Animator curShovel;

    /// <summary>The player's hero, who would like to go on digging.</summary>
    public Skeleton hero;
    public UITextLanguage text;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        var left = Math.Clamp(BeachActivityController.Current?.GetUserModel().energyLeft ?? 0, 0, shovels.Length - 1);
        foreach (var (i, shovel) in shovels.Index()) shovel.SetActive(i < left);
        curShovel.Object.LocalPosition = shovels[left].LocalPosition;
        text.langKey = BeachActivityController.Current is { HasLostCastle: true } ? "event.beach.lostAll" : "event.beach.lost";
        text.Refresh();
        hero.Play("Startle");
        hero.Queue("Think", true);
    }

    protected override float React(bool staysInLevel)
    {
        curShovel.Play(staysInLevel ? "Stays" : "Goes");
        hero.Play(staysInLevel ? "Jump" : "Sigh");
        return staysInLevel ? 0.5f : 0.9f;
    }

    protected override void Track(string action) => Tracker.Track("beachLostPanel", action);
    protected override void Hide() => PopupPanelManager.Current?.HideSummerPromptQuitLevel(this);
}
