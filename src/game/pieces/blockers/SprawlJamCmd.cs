namespace Brisklume;

/// <summary>Shows jam where the rules have had it since the hit: after a while, if it is thrown there.</summary>
public sealed class SprawlJamCmd(CellModel cell, float delay) : PieceCommand
{
    float _time;

    public override void Update(float deltaTime)
    {
        if ((_time += deltaTime) >= delay) Done();
    }

    public override void Done()
    {
        if (Board is { } board)
        {
            var jam = AssetUtility.CreateJamView(cell, true);
            board.AddJamView(cell, jam);
            jam.ShowAnim("jam_appear");
            Effects?.ShowJamSpreadEffect(cell.row, cell.col);
        }
        base.Done();
    }
}
