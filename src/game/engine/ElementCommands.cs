/*
 * Maps a piece that was just hit to the command that plays out its end. Create packs the facts of
 * the hit into a Hit, finds the row for the element type and calls it; a type without a row falls
 * back to Plain. Engine.EliminateElement asks for it after the hit and the target count, so rows
 * see the piece as the hit left it, and a null result means that no command is added.
 */
namespace Brisklume;

/// <summary>Which command tells the end of a hit piece. One row for each type that has its own; all others share the first.</summary>
static class ElementCommands
{
    delegate BaseCommand? Row(Hit hit);

    readonly record struct Hit(Engine Engine, ElementModel Element, int Target, ElimSource Source, SideElimData? Origin);

    static readonly Row Plain = static h => new ElimElementCmd(h.Element, h.Target);

    /// <summary>
    /// A row that returns null is not the same as a missing row: the lawnmower and the carriage get
    /// no command, while a type left out here would get ElimElementCmd.
    /// </summary>
    static readonly Dictionary<ElementType, Row> Rows = new()
    {
        [ElementType.Bomb] = static h => OfBomb(h.Element),
        [ElementType.Fish] = static h => new ElimFishCmd(h.Element, h.Engine.FishFinders),
        [ElementType.FireWork] = static h => new ElimFireWorkCmd(h.Element, h.Target, h.Engine.FireWorkFinders),
        [ElementType.Button] = static h => new ElimButtonElemCmd(h.Element, h.Target),
        [ElementType.Lock] = static h => new ElimLockCmd(h.Element, h.Target),
        [ElementType.AddStep] = static h => new ElimAddStepElemCmd(h.Element, h.Target),
        [ElementType.EndlessWell] = static h => new ElimEndlessWallCmd(h.Element),
        [ElementType.Alternater] = static h => new ElimAlternatorCmd(h.Element, h.Target),
        [ElementType.Umbrella] = static h => OfUmbrella(h),
        [ElementType.Lamp] = static h => new ElimLampCmd(h.Element),
        [ElementType.Key] = static h => new ElimKeyCmd(h.Element, h.Target),
        [ElementType.RedCarpetRolls] = static h => new ElimRedCarpetRollsCmd(h.Element, h.Target),
        [ElementType.TrainTicket] = static h => new ElimTicketCmd(h.Element, h.Target),
        [ElementType.Lawnmower] = static _ => null,
        [ElementType.TrainCarriage] = static _ => null,
    };

    public static BaseCommand? Create(Engine engine, ElementModel element, int target, ElimSource source, SideElimData? origin) =>
        Rows.GetValueOrDefault(element.type, Plain)(new(engine, element, target, source, origin));

    /// <summary>
    /// A big 2x2 bomb goes off only when the hit has left it dead; until then a hit merely shows on
    /// its view.
    /// </summary>
    static BaseCommand? OfBomb(ElementModel bomb)
    {
        // Asked before the subtype, so a bomb of the mirror colour ends as a striped one even if
        // its subtype is Square.
        if (bomb.color == ElementColor.MagicMirror) return new ElimStripedCmd(bomb);
        return (BombType)bomb.subType switch
        {
            BombType.Horizontal or BombType.Vertical => new ElimStripedCmd(bomb),
            BombType.Square => new ElimSquareNoColorCmd(bomb, 1),
            BombType.Cross => new ElimSquareNoColorCmd(bomb, 2),
            BombType.Color => new ElimColorCmd(bomb),
            BombType.BigBomb2x2 when bomb.isDead => new ElimColorColorCmd(bomb),
            BombType.BigBomb2x2 => Struck(bomb),
            _ => null,
        };
    }

    /// <summary>Only a view that shows the hit.</summary>
    static BaseCommand? Struck(ElementModel bomb)
    {
        Engine.Instance.currGridView?.GetElement(bomb)?.ShowStruck();
        return null;
    }

    /// <summary>The umbrella takes a colour: that of its neighbour, or from a firework one that it still lacks.</summary>
    static BaseCommand OfUmbrella(Hit hit)
    {
        var umbrella = hit.Element;
        var wanted = umbrella.umbrellaColorsToGet;
        // A neighbour's colour has already passed CanEliminateElement, which wants it among the
        // missing ones. Without an origin only a firework draws a colour, and the count check
        // keeps it from drawing out of an empty set; other hits pass None.
        var color = hit.Origin?.color ?? (hit.Source.Has(ElimSource.FireWork) && wanted.Count > 0 ? wanted.ElementAt(Rng.Range(0, wanted.Count)) : ElementColor.None);
        var from = hit.Origin?.pos ?? umbrella.position;
        // Columns are x and rows are y. An umbrella at column 3, row 4 is reached at (3.5, 4.5).
        EffectController.current?.UmbrellaSideElimParticleFly(new(from.col, from.row), new(umbrella.col + 0.5f, umbrella.row + 0.5f), color);
        return new ElimUmbrellaCmd(umbrella, color, hit.Target);
    }
}
