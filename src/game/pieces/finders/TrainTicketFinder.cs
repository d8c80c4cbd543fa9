namespace Brisklume;

/// <summary>Tickets, as long as the train runs.</summary>
public sealed class TrainTicketFinder() : TargetFinder(TRAIN_TICKET)
{
    public override int GetCellPriority(CellModel cell, CellModel? fishCell) =>
        cell.element is { type: ElementType.TrainTicket } && Engine.Instance.grid.trainModel.IsActive ? Priority : Unwanted;
}
