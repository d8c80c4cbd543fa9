using Brisklume;

namespace LevelPlayTests;

/// <summary>A new player with all lives, all that ships, and what boxes need around them.</summary>
public abstract class LevelBoxTest : UiTests.BoxTest
{
    protected static GameManager Game => GameManager.Instance!;
    protected static UserModel User => Game.User!;

    protected LevelBoxTest()
    {
        var loaded = false;
        GameConfig.Instance!.LoadComplete += () => loaded = true;
        GameConfig.Instance.Load();
        BoardTests.PlayedBoard.Until(() => loaded);
        Directory.CreateDirectory(Folders.Data);
        Game.InitUser();
        Assets.Find<SceneObject>("Loading/Screen")!.Clone();
        User.EnergyStatus.FullEnergy();
    }
}
