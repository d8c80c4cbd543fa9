namespace Brisklume;

[Unbuilt("nozzles beside the board")]
public sealed class OutBubbleNozzle : ItemView
{
    public override void UpdateHolder(Grid grid) => HangInto(grid, GridHolderType.OutElements);
}
