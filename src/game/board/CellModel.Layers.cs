namespace Brisklume;

// What lies in a cell, from the top: curtain, obstacle, piece, addition, jam; then the ground with rugs, belts, tracks and what is hidden.
public sealed partial class CellModel
{
    /// <summary>One curtain hangs over nine cells.</summary>
    public CurtainModel? curtain;

    /// <summary>Lies over the piece.</summary>
    public ObstacleModel? obstacle;

    /// <summary>A large piece stands in all cells that it covers.</summary>
    public ElementModel? element { get; private set; }

    /// <summary>Lies under the piece. Once it is gone, what it hid is free.</summary>
    public AdditionModel? addition
    {
        get => _addition;
        set
        {
            _addition = value;
            if (value == null) OnUncovered();
        }
    }
    AdditionModel? _addition;

    /// <summary>Takes it away for a while: what it hid isn't free yet.</summary>
    public AdditionModel? LiftAddition()
    {
        var lifted = _addition;
        _addition = null;
        return lifted;
    }

    public void OnUncovered()
    {
        if (!IsInAntiqueBox) ReleaseCollection();
    }

    /// <summary>What is hidden here comes to light with its box alone.</summary>
    bool IsInAntiqueBox => collectionModel is { type: CollectionType.Antique } && element is { isAntiqueBox: true, isDead: false };

    public CollectionModel? collectionModel;
    public Conveyor? conveyor;
    public RoadNodeModel? roadNodeModel;
    public DyeRug? dyeRug;

    void FillLayers(CellConfig conf)
    {
        if (conf.addition is { } a) (_addition = AdditionModel.Factory.Create(a))?.SetPosition(row, col);
        if (conf.element is { } e)
        {
            element = new(e);
            element.SetPosition(row, col);
            ForbidToReceive();
        }
        if (conf.obstacle is { } o)
        {
            obstacle = new(o);
            obstacle.SetPosition(row, col);
            ForbidToReceive();
        }
        if (conf.conveyor is { } c) (conveyor = new(c)).SetPosition(row, col);
        if (conf.roadNode is { } r) roadNodeModel = new(r, row, col);
        if (conf.dyeRug is { } d) (dyeRug = new(d)).SetPosition(row, col);
        if (conf.curtain is { } t) curtain = new(t, row, col);
    }

    public void AddElement(ElementModel value)
    {
        element = value;
        ForbidToReceive();
    }

    /// <summary>Leaves it to the caller what may fall in.</summary>
    public void ReplaceElement(ElementModel? value) => element = value;

    /// <summary>Opens the cell, unless it is kept for a piece that is to come.</summary>
    public void RemoveElement()
    {
        element = null;
        if (isWaitReceive) return;
        AllowToReceive();
        hasSoundFlag = true;
    }

    public void DestroyElement()
    {
        if (HasElement) RemoveElement();
    }

    /// <summary>A dead piece leaves; the cell stays closed until the engine opens it.</summary>
    public void OnEliminateElement()
    {
        if (element is not { isDead: true } dead) return;
        element = null;
        dead.OnEliminate();
        hasSoundFlag = true;
    }

    public void AddObstacle(ObstacleModel value) => obstacle = value;
    public void RemoveObstacle() => obstacle = null;

    public void BreakObstacle()
    {
        if (obstacle is not { } hit) return;
        hit.hp--;
        if (hit.isDead) obstacle = null;
    }

    public void CrushAddition()
    {
        if (addition is not { } hit) return;
        hit.hp--;
        if (hit.isDead) addition = null;
    }

    /// <summary>More of the same kind makes it thicker, another kind takes its place. Returns what was there before.</summary>
    public AdditionModel? AddAddition(AdditionType type, int hp)
    {
        var before = addition;
        if (before?.type == type)
        {
            before.hp += hp;
            return before;
        }
        var added = AdditionModel.Factory.Create(type, hp);
        added?.SetPosition(row, col);
        _addition = added;
        return before;
    }

    /// <summary>What covered a collection here is gone.</summary>
    public void ReleaseCollection()
    {
        grid?.CleanAddition(this);
        var controller = LevelController.current.Alive();
        controller?.CleanCollection();
        if (collectionModel is not { type: CollectionType.Antique } antique) return;
        controller?.currGridView.Alive()?.RemoveCollection($"{antique.row}_{antique.col}");
        collectionModel = null;
    }
}
