namespace Brisklume;

/// <summary>
/// What is light rises: a stack of it goes up by a cell, and the piece above sinks through it to its foot. Their way leads back along the
/// stream, through portals and past shafts.
/// </summary>
/// <param name="chain">The cell of the piece, and then those of the stack from its top down.</param>
public abstract class RiseCmd(IReadOnlyList<CellModel> chain, float seconds) : PieceCommand
{
    float _time;

    public override void Start()
    {
        foreach (var cell in chain)
        {
            cell.element!.isMoving = true;
            Show(cell, static view => view.BeginMaskedMove());
            if (cell != chain[0]) Show(cell, static view => view.ShowRise());
        }
    }

    void Show(CellModel cell, Action<ItemView> show)
    {
        if (Board?.GetElement(cell.element) is { } piece) show(piece);
        if (Board?.GetObstacle(cell.obstacle) is { } obstacle) show(obstacle);
    }

    public override void Update(float deltaTime)
    {
        if ((_time += deltaTime) > seconds) Done();
        else if (Board != null) ShowOnTheWay(WqKit.WqEaseMath.SineInOut(_time / seconds));
    }

    void ShowOnTheWay(float part)
    {
        for (var i = 1; i < chain.Count; i++) PlaceAt(chain[i], Between(chain[i], chain[i - 1], part));
        var sunk = part * (chain.Count - 1);
        var passed = Math.Min((int)sunk, chain.Count - 2);
        PlaceAt(chain[0], Between(chain[passed + 1], chain[passed], 1 - (sunk - passed)));
    }

    /// <summary>A part of the way from a cell up to the one before it. Portals and shafts are left out.</summary>
    static Vector2 Between(CellModel cell, CellModel prev, float part)
    {
        var (from, to) = (new Vector2(cell.col, cell.row), new Vector2(prev.col, prev.row));
        if (to + prev.direction == from) return Vector2.Lerp(from, to, part);
        return part < 0.5f ? from - part * (cell.inDirection == default ? cell.direction : cell.inDirection) : to + (1 - part) * prev.direction;
    }

    void PlaceAt(CellModel cell, Vector2 place)
    {
        Board?.GetElement(cell.element)?.PlaceAt(place);
        Board?.GetObstacle(cell.obstacle)?.PlaceAt(place);
    }

    public override void Done()
    {
        for (var i = 1; i < chain.Count; i++) Engine.SwapCell(chain[i - 1], chain[i]);
        foreach (var cell in chain)
        {
            cell.element!.isMoving = false;
            Show(cell, static view => view.EndMaskedMove());
            Show(cell, view => view.ShowArrived(cell.pos));
        }
        base.Done();
    }
}
