namespace Brisklume;

/// <summary>Takes what lies in one cell of a belt to the next one.</summary>
/// <param name="layerStays">What lies below the piece finds no room in the next cell.</param>
sealed class ConveyorMoveInfo(CellModel from, CellModel to, bool layerStays)
{
    public readonly CellModel From = from, To = to;

    public ElementModel? Element { get; private set; }
    public ObstacleModel? Obstacle { get; private set; }
    public AdditionModel? Addition { get; private set; }
    public bool HasJam { get; private set; }
    public DyeRug? DyeRug { get; private set; }
    public RoadNodeModel? RoadNode { get; private set; }
    public CollectionModel? Collection { get; private set; }

    Dictionary<CellModel, int>? _minPosWeights;
    ConveyorSlide? _slide;

    public void Lift()
    {
        // The piece may slide on from there as the one could that lay there before.
        if (To.element?.MinPosWeight is { } weights) _minPosWeights = new(weights);

        if (!layerStays) Addition = From.LiftAddition();
        (Element, Obstacle, HasJam, DyeRug, RoadNode) = (From.element, From.obstacle, From.hasJam, From.dyeRug, From.roadNodeModel);
        From.ReplaceElement(null);
        (From.obstacle, From.hasJam, From.dyeRug, From.roadNodeModel) = (null, false, null, null);
        if (From.collectionModel is { type: CollectionType.Mice or CollectionType.Antique } hidden) (Collection, From.collectionModel) = (hidden, null);
        From.ForbidToReceive();
    }

    public void PutDown()
    {
        if (Element is { } element)
        {
            element.position = To.pos;
            To.AddElement(element);
            if (_minPosWeights != null) element.MinPosWeight = _minPosWeights;
            else element.UpdateMinPosWeight(To);
        }
        if (Obstacle is { } obstacle)
        {
            obstacle.position = To.pos;
            To.AddObstacle(obstacle);
        }
        if (Addition is { } addition)
        {
            addition.position = To.pos;
            To.addition = addition;
            To.grid?.CoverToys(To);
        }
        if (DyeRug is { } rug)
        {
            rug.SetPosition(To.row, To.col);
            To.dyeRug = rug;
        }
        if (RoadNode is { } node)
        {
            node.position = To.pos;
            To.roadNodeModel = node;
        }
        if (HasJam) To.hasJam = true;
        if (Collection is { } hidden)
        {
            (hidden.row, hidden.col) = (To.row, To.col);
            hidden.RefreshName();
            To.collectionModel = hidden;
        }
        To.ResetCellReceiveModeOnStable();
    }

    /// <summary>When all have been put down: a cell that lies bare now shows what is below.</summary>
    public void Uncover()
    {
        if (Addition != null && !From.HasAddition) From.OnUncovered();
    }

    public void Show(Grid board) => _slide = new(this, board);
    public void Slide(float progress) => _slide?.Follow(progress);
    public void Arrive() => _slide?.End();
}
