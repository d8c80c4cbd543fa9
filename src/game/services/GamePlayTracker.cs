namespace Brisklume;

[Unbuilt("recording a level so that it can be replayed")]
public sealed class GamePlayTracker
{
    public static GamePlayTracker Instance { get; } = new();
    public bool active { get; set; } = true;

    public static void TrackGridState(GridModel? grid, LevelModel? level) { }
    public static void TrackShuffle(GridModel? grid, List<CellModel> cells) { }
}
