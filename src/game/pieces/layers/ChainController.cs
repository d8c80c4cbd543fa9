using WqKit;

namespace Brisklume;

/// <summary>
/// Knows which chains hang on which lock. A chain has as many hit points as locks hold it, whatever its level says.
/// Pieces and the links between them share one table, by doubled coordinates: a piece stands at twice its cell's, a link
/// halfway between two pieces.
/// </summary>
public sealed class ChainController
{
    /// <summary>What is drawn at one place of the chains.</summary>
    public readonly record struct Part(ElementColor color, bool isLink, bool isTurned);

    static readonly GridPosition[] Sides = [new(1, 0), new(-1, 0), new(0, -1), new(0, 1)];
    static readonly HashSet<CellModel> NoChains = [];

    readonly Dictionary<ElementModel, HashSet<CellModel>> _lockChainMap = [];
    readonly GridModel _grid;

    public Dictionary<GridPosition, Part> parts { get; } = [];

    public ChainController(GridModel grid)
    {
        _grid = grid;
        var cells = grid.AllCells().ToList();
        var locks = cells.FindAll(static cell => cell.element is { isElementLock: true });
        if (locks.Count == 0) return;

        var chains = cells.FindAll(VerifyChainObstacle);
        foreach (var chain in chains) chain.obstacle!.hp = 0;
        foreach (var cell in locks)
        {
            var held = new HashSet<CellModel>();
            InitChainStream(cell, 0, cell.element!.color, held);
            foreach (var chain in held) chain.obstacle!.hp++;
            _lockChainMap[cell.element] = held;
        }
        foreach (var chain in chains)
            if (chain.obstacle!.isDead) WqDebug.LogError("Invalid Chain found at" + chain.pos);
    }

    /// <summary>The cells whose chains a lock holds.</summary>
    public IReadOnlySet<CellModel> GetConnectedObstacles(ElementModel lockElem) => _lockChainMap.GetValueOrDefault(lockElem) ?? NoChains;

    public static bool VerifyChainObstacle(CellModel cell) => cell.HasChain;

    public static GridPosition GetChainKey(GridPosition a, GridPosition b) => new(a.row + b.row, a.col + b.col);

    /// <summary>Follows the chains of one colour from a cell, straight on first.</summary>
    void InitChainStream(CellModel cell, int mainDir, ElementColor color, HashSet<CellModel> held)
    {
        for (var i = 0; i < Sides.Length; i++)
        {
            var side = (mainDir + i) % Sides.Length;
            var next = _grid.GetCellAt(cell.row + Sides[side].row, cell.col + Sides[side].col);
            if (next is not { HasChain: true } || next.obstacle!.color != color) continue;

            var isTurned = Sides[side].row != 0;
            if (parts.TryAdd(GetChainKey(cell.pos, next.pos), new(color, true, isTurned))) parts.TryAdd(GetChainKey(next.pos, next.pos), new(color, false, isTurned));
            if (held.Add(next)) InitChainStream(next, side, color, held);
        }
    }
}
