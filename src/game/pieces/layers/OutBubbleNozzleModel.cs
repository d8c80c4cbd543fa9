namespace Brisklume;

/// <summary>Stands beside the board and can push a bubble into the cell before it.</summary>
public sealed class OutBubbleNozzleModel : ItemModel
{
    public readonly Vector2 direction;

    public OutBubbleNozzleModel(OutBubbleNozzleConfig conf)
    {
        SetPosition(conf.row, conf.col);
        direction = conf.direction;
        name = $"OutBubbleNozzle:{row}_{col}";
    }

    public GridPosition targetPos => new(row + (int)direction.Y, col + (int)direction.X);

    public override string ToString() => name;
}
