namespace Brisklume;

/// <summary>Where the game begins: its content, the order of its first scenes, and the first of them.</summary>
public static class Boot
{
    public const string FirstScene = "FirstScene";

    public static void Start()
    {
        Assets.MountContent();
        Scenes.BuildOrder = [FirstScene, nameof(SceneType.LauncherScene)];
        Scenes.Load(FirstScene);
    }
}
