namespace Brisklume;

[Unbuilt("playing a level")]
public sealed class LevelController : Component
{
    /// <summary>The level being played, or none.</summary>
    public static LevelController? current { get; private set; }

    /// <summary>The board's size in its scene.</summary>
    public float boardScale => 1;

    /// <summary>All is done where the camera looks.</summary>
    public bool TargetCompeleteCurrentScreen() => false;

    public int levelId => GameManager.Instance?.currLevel ?? -1;

    public LevelLog levelLog { get; private set; }

    /// <summary>Completes the log: the level has ended so.</summary>
    public void UpdateLevelLogInfo(LevelLogResult result) => levelLog.result = result;

    /// <summary>Whether the player may leave now.</summary>
    public bool CheckQuitLevel() => true;
    public void UserChoseQuitLevel() => GameManager.Instance?.GotoMapScene();

    protected override void OnCreate()
    {
        current = this;
        levelLog = new(levelId);
    }

    protected override void OnStart() => UIManager.Instance!.CreateUIHierarchy();

    protected override void OnDestroy()
    {
        if (ReferenceEquals(current, this)) current = null;
    }
}
