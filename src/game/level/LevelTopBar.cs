namespace Brisklume;

[Unbuilt("the bar above the board")]
public sealed class LevelTopBar : Component
{
    public static LevelTopBar? Current => null;

    /// <summary>Where things fly that count for a target, in the world.</summary>
    public Vector3 GetRequireTargetPos(int index, SceneObject? relativeTo = null) => Object.Position;

    /// <summary>Where moves fly that are won, in the world.</summary>
    public Vector3 GetMovesPanelPos() => Object.Position;

    /// <summary>What the special pieces that went off at the end have brought.</summary>
    public int CoinReward => 0;

    public void AddScore(int score) { }
    public void ShowCashReward(int coins) { }
    public void ShowTargets() { }
    public void ShowMoves() { }
}

[Unbuilt("the bar of boosters below the board")]
public sealed class LevelBottomBar : Component
{
    /// <summary>Whether a booster takes the touch.</summary>
    public bool UsingProps(CellModel? cell) => false;
}

[Unbuilt("the platform on which fly mobs wait")]
public sealed class AlternateFlyMobPlatform : Component
{
    public void AddMob(ElementModel mob) { }
}
