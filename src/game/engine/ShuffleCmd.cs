namespace Brisklume;

/// <summary>Lets the pieces of a board that was dealt anew fly to their cells. It runs by itself: nothing else moves meanwhile.</summary>
[Unbuilt("the flight")]
public sealed class ShuffleCmd(List<CellModel> shuffled) : BaseCommand
{
    public List<CellModel> shuffleList { get; } = shuffled;

    public override void Start()
    {
        SoundManager.Shuffle();
        Done();
    }
}
