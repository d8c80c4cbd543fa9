namespace Brisklume;

/// <summary>Where the game begins: the order of its first scenes, and the first of them.</summary>
public static class Boot
{
    public const string FirstScene = "FirstScene";

    public static void Start()
    {
        Scenes.BuildOrder = [FirstScene, nameof(SceneType.LauncherScene)];
        Scenes.Load(FirstScene);
        Text.GetReady();
    }
}
