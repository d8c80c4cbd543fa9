namespace Brisklume;

/// <summary>
/// Lets matches, explosions and what they do to their neighbours hit a thing only once until the board has next settled.
/// Of a thing that covers several cells each cell counts by itself.
/// </summary>
public sealed class ElimChecker
{
    const ElimSource Tracked = ElimSource.Match | ElimSource.Side | ElimSource.Bomb | ElimSource.ColorBomb;

    readonly HashSet<(ItemModel, GridPosition)> _hits = [];

    /// <summary>Whether the hit may go on. Asking counts as hitting, so this is asked last, and once.</summary>
    public bool PassMultipleHit(ElimSource source, ItemModel item, GridPosition cell) =>
        source.Has(ElimSource.Side) && item is ElementModel { allowMultiSideElim: true, isDead: false }
        || !source.Has(Tracked)
        || _hits.Add((item, item.isRanged ? cell : default));

    public void Refresh() => _hits.Clear();
}
