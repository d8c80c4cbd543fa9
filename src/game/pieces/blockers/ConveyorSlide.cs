using WqKit;

namespace Brisklume;

/// <summary>
/// Shows how the load of a cell slides to the next one. Where the belt leaves the board a copy of it slides out, while the load itself
/// comes in at the other end.
/// </summary>
sealed class ConveyorSlide
{
    /// <summary>Where a belt passes under another one, it and its load lie so far behind the others.</summary>
    const float LoadUnderBelts = 0.05f, BeltUnderBelts = 0.1f;

    /// <param name="Depth">Where it lies when it isn't under another belt.</param>
    readonly record struct Part(Component View, float Depth);

    readonly ConveyorMoveInfo _load;
    readonly Grid _board;
    readonly Conveyor _from, _to;
    readonly List<Part> _parts = [];
    readonly List<Component> _copies = [];
    readonly JamView? _jam;
    readonly Collection? _hidden;

    public ConveyorSlide(ConveyorMoveInfo load, Grid board)
    {
        (_load, _board, _from, _to) = (load, board, load.From.conveyor!, load.To.conveyor!);
        if (load.HasJam) _jam = board.GetJamView(load.From);
        if (load.Collection is { } hidden) _hidden = board.GetCollection(hidden);
        board.RemoveJamView(load.From, destroy: false);

        foreach (var view in (ReadOnlySpan<Component?>)[board.GetElement(load.Element), board.GetObstacle(load.Obstacle), board.GetAddition(load.Addition),
            _jam, board.GetDyeRugView(load.DyeRug), board.GetRoadNodeView(load.RoadNode), _hidden])
            if (view != null) _parts.Add(new(view, view.Object.LocalPosition.Z));
        ShowFoam(_from.pos, alone: true);
        if (_from.isTeleIn) Cross();
        if (!_from.isTeleIn && !board.IsCut(_from.pos) && !board.IsCut(_to.pos)) return;
        foreach (var part in _parts) (part.View as ItemView)?.BeginMaskedMove();
    }

    /// <summary>While it travels foam is seen by itself, and then as one with what lies around it.</summary>
    void ShowFoam(GridPosition cell, bool alone)
    {
        if (_load.Element is not { isCottonCandy: true } foam) return;
        _board.GetElement(foam)?.Object.SetActive(alone);
        _board.UpdateCornerItemViews(new(cell.row, cell.col, 1, 1));
    }

    void Cross()
    {
        if (_load.Element is { } element)
        {
            _copies.Add(AssetUtility.CreateElement(element, mask: true));
            _copies[0].Object.SetActive(true);
        }
        if (_load.Obstacle is { } obstacle) _copies.Add(AssetUtility.CreateObstacle(obstacle, mask: true));
        if (_load.Addition is { } addition) _copies.Add(AssetUtility.CreateAddition(addition, mask: true));
        if (_jam != null) CopyInto(GridHolderType.Jams, AssetUtility.CreateJamView(_load.From, mask: true));
        if (_load.DyeRug is { } rug) CopyInto(GridHolderType.DyeRug, AssetUtility.CreateDyeRug(rug, mask: true));
        if (_load.RoadNode is { } node) CopyInto(GridHolderType.Road, AssetUtility.CreateRoadNodeView(node));

        if (_to.isLowered) _parts.ForEach(part => Lower(part.View));
        if (_from.isLowered) _copies.ForEach(Lower);
        LowerBelts(BeltUnderBelts);

        void CopyInto(GridHolderType layer, Component copy)
        {
            copy.Object.SetParent(_board.GetHolder(layer), keepWorld: false);
            _copies.Add(copy);
        }
    }

    void Lower(Component view) =>
        TransformUtil.SetPositionZ(view.Object, _board.GetHolder(GridHolderType.Conveyors).Position.Z + LoadUnderBelts, local: false);

    void LowerBelts(float depth)
    {
        foreach (var end in (ReadOnlySpan<Conveyor>)[_from, _to])
            if (end.isLowered && _board.GetConveyorView(end.pos) is { } belt) TransformUtil.SetPositionZ(belt.Object, depth);
    }

    /// <param name="progress">From 0 to 1.</param>
    public void Follow(float progress)
    {
        _board.GetConveyorView(_from.pos)?.Run(progress);
        var way = _from.isTeleIn ? _to.inDirection : _from.outDirection;
        foreach (var part in _parts) PlaceAt(part.View, _to.pos, way * (progress - 1));
        foreach (var copy in _copies) PlaceAt(copy, _from.pos, _from.outDirection * progress);
    }

    static void PlaceAt(Component view, GridPosition cell, Vector2 beside)
    {
        if (view.Alive() != null) TransformUtil.SetPositionXY(view.Object, cell.col + beside.X, cell.row + beside.Y);
    }

    /// <summary>The load lies in its new cell.</summary>
    public void End()
    {
        Follow(1);
        ShowFoam(_to.pos, alone: false);
        if (_from.isTeleIn) LowerBelts(0);
        foreach (var part in _parts)
        {
            if (part.View.Alive() == null) continue;
            TransformUtil.SetPositionZ(part.View.Object, part.Depth);
            if (part.View is not ItemView item) continue;
            item.AdjustZOrder(_board);
            item.EndMaskedMove();
        }
        foreach (var copy in _copies)
            if (copy is ItemView item) item.GiveBack();
            else copy.Alive()?.Object.Destroy();

        if (_jam.Alive() is { } jam)
        {
            jam.model = _load.To;
            _board.AddJamView(_load.To, jam);
        }
        if (_hidden.Alive() is { } hidden)
        {
            const float overBelt = -0.1f;
            _board.MoveCollection(hidden.model, _from.pos.row, _from.pos.col, _to.pos.row, _to.pos.col);
            TransformUtil.SetPositionZ(hidden.Object, overBelt);
        }
        // Honey stays, and looks as what lies in it.
        if (_load.To.addition is { IsHoney: true } honey) _board.GetAddition(honey)?.UpdateView();
    }
}
