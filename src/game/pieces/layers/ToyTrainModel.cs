namespace Brisklume;

/// <summary>
/// A train on a track over the board, worth one cell of the way for each ticket. Without a track or carriages it stays empty.
/// </summary>
public sealed class ToyTrainModel
{
    /// <summary>So many cells it may still roll.</summary>
    public int ticketCount;

    /// <summary>It arrived, or a spoon took it.</summary>
    public bool collected;

    /// <summary>It reached the station.</summary>
    public bool win;

    /// <summary>From the first cell to that of the station.</summary>
    public readonly List<CellModel> trainTracks = [];

    /// <summary>The head comes first.</summary>
    public readonly List<ElementModel> trainCarriages = [];
    public readonly List<CellModel> trainCarriagesCells = [];

    /// <summary>Closed to falling pieces while it rolls.</summary>
    public readonly HashSet<CellModel> lockedCells = [];

    public ToyTrainModel(GridModel grid)
    {
        InitTracks(grid);
        InitCarriages();
    }

    public bool IsActive => trainTracks.Count > 0 && trainCarriages.Count > 0 && !collected;
    public ElementModel? GetTrainHead() => trainCarriages.FirstOrDefault();
    public CellModel? GetTrainHeadCell() => trainCarriagesCells.FirstOrDefault();

    /// <summary>The way goes both ends from the first piece of track that is found; a second track is not looked for.</summary>
    void InitTracks(GridModel grid)
    {
        if (grid.AllCells().FirstOrDefault(static cell => cell.HasRoadNode) is not { } first) return;

        trainTracks.Add(first);
        while (Follow(trainTracks[^1].roadNodeModel!.NextGridPos) is { } next) trainTracks.Add(next);
        while (Follow(trainTracks[0].roadNodeModel!.PreGridPos) is { } previous) trainTracks.Insert(0, previous);

        if (trainTracks[^1].element is { type: ElementType.TrainStation } station)
            station.subType = trainTracks[^1].roadNodeModel!.entrySide switch
            {
                RoadNodeModel.NextRoadNodeDirection.Left => 1,
                RoadNodeModel.NextRoadNodeDirection.Up => 2,
                RoadNodeModel.NextRoadNodeDirection.Right => 3,
                _ => 4,
            };

        // A track that closes to a ring ends where it began.
        CellModel? Follow(GridPosition pos) => grid.GetCellAt(pos) is { HasRoadNode: true } cell && !trainTracks.Contains(cell) ? cell : null;
    }

    void InitCarriages()
    {
        foreach (var cell in trainTracks)
        {
            if (cell.element is not { type: ElementType.TrainCarriage } carriage) break;
            trainCarriages.Insert(0, carriage);
            trainCarriagesCells.Insert(0, cell);
        }
        for (var i = 0; i < trainCarriages.Count; i++) trainCarriages[i].subType = i + 1;
    }

    /// <summary>The next cell towards the station, or none.</summary>
    public CellModel? NextTrack(CellModel? cell) => cell != null && trainTracks.IndexOf(cell) is >= 0 and var i && i + 1 < trainTracks.Count ? trainTracks[i + 1] : null;

    public CellModel? PreTrack(CellModel? cell) => cell != null && trainTracks.IndexOf(cell) is > 0 and var i ? trainTracks[i - 1] : null;

    /// <summary>Whether the train can enter a cell. Before the station it has won.</summary>
    public bool TrackCanRoll(CellModel? cell)
    {
        if (cell == null || ticketCount <= 0 || cell.isShaft || cell.HasObstacle) return false;
        if (cell.element is not { type: ElementType.TrainStation }) return cell.element is null or { isRanged: false, isMovable: true };
        win = true;
        return false;
    }

    /// <summary>The piece in the way gets behind the train. A train that can't go on loses its tickets.</summary>
    public bool MoveTrainFordwardOneCell()
    {
        trainCarriagesCells.ForEach(AddLockedCell);
        var entered = NextTrack(GetTrainHeadCell());
        if (!TrackCanRoll(entered))
        {
            ticketCount = 0;
            return false;
        }
        AddLockedCell(entered!);
        var free = entered!;
        foreach (var cell in trainCarriagesCells)
        {
            Engine.SwapCell(cell, free);
            free = cell;
        }
        trainCarriagesCells.Insert(0, entered!);
        trainCarriagesCells.RemoveAt(trainCarriagesCells.Count - 1);
        ticketCount--;
        return true;
    }

    /// <summary>Takes a carriage off the board. With the head the train is collected, which counts once.</summary>
    public void Collect(ElementModel carriage)
    {
        var engine = Engine.Instance;
        (engine.currGridView?.GetElement(carriage) as ElementTrainCarriage)?.ShowCollected();
        engine.EliminateCell(engine.grid.GetCellAt(carriage.position), ElimSource.Undefined);
        if (carriage != GetTrainHead() || collected) return;
        collected = true;
        var target = engine.CollectElement(carriage);
        if (target >= 0) engine.currGridView?.GetElement(carriage)?.ShowCollectAnim(target);
    }

    public void AddLockedCell(CellModel cell)
    {
        if (!lockedCells.Add(cell)) return;
        cell.AddOneDropLocker();
        cell.AddOneRecieveLocker();
    }

    public void ClearLockedCells()
    {
        foreach (var cell in lockedCells)
        {
            cell.RemoveOneDropLocker();
            cell.RemoveOneRecieveLocker();
            if (cell.HasElement) cell.ForbidToReceive();
            else cell.AllowToReceive();
        }
        lockedCells.Clear();
    }
}
