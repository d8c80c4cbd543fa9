namespace Brisklume;

[Unbuilt("the bar of boosters below the board")]
public sealed class LevelBottomBar : Component
{
    /// <summary>Whether a booster takes the touch.</summary>
    public bool UsingProps(CellModel? cell) => false;
}

