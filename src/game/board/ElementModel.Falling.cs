using WqKit;

namespace Brisklume;

// How it falls, and how far down each stream it has come: a piece never slides back up.
public sealed partial class ElementModel
{
    /// <summary>It falls or slides.</summary>
    public bool isMoving;

    public readonly MoveInfo moveInfo = new();

    /// <summary>It lands with a sound.</summary>
    public bool soundFlag;

    /// <summary>What took its place while it was falling, and falls on.</summary>
    public ElementModel? alternateElement;

    /// <summary>For the first cell of each stream the steps that were left to its end; none before it first lay in one.</summary>
    public Dictionary<CellModel, int>? MinPosWeight;

    /// <summary>Forgets all other streams.</summary>
    public void InitMinPosWeights(CellModel owner)
    {
        if (!Has(Trait.Movable)) return;
        MinPosWeight ??= [];
        MinPosWeight.Clear();
        UpdateMinPosWeight(owner);
    }

    public void UpdateMinPosWeight(CellModel owner)
    {
        if (MinPosWeight == null) InitMinPosWeights(owner);
        else if (owner.root is { } root) MinPosWeight[root] = owner.posWeight;
    }

    /// <summary>-1 in a stream where it never lay.</summary>
    public int GetMinPosWeight(CellModel cell)
    {
        if (cell.root is { } root) return MinPosWeight?.GetValueOrDefault(root, -1) ?? -1;
        WqDebug.LogError($"No stream runs through {cell.pos}");
        return -1;
    }

    public void SwapMinPosWeights(ElementModel other) => (MinPosWeight, other.MinPosWeight) = (other.MinPosWeight, MinPosWeight);
}
