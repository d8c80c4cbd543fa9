using System.Text.Json.Nodes;
using Brisklume;
using WqKit;

namespace Packer;

/// <summary>Begins a level as the game does, and tells what would keep the player from playing or winning it.</summary>
sealed class LevelCheck
{
    /// <summary>What comes without end where one of these is, or falls in. Foam that grows by itself can be cleared before there is enough.</summary>
    static readonly Dictionary<(ItemType, int), ElementType[]> Makers = new()
    {
        [(ItemType.Addition, (int)AdditionType.RedCarpet)] = [ElementType.RedCarpetRolls],
        [(ItemType.Obstacle, (int)ObstacleType.Bubble)] = [ElementType.BubbleNozzle],
        [(ItemType.Element, (int)ElementType.Jelly)] = [ElementType.PopcornBucket],
        [(ItemType.Element, (int)ElementType.CottonCandy)] = [ElementType.CottonCandyCreator],
        [(ItemType.Element, (int)ElementType.Mushroom)] = [ElementType.Mushroom],
        [(ItemType.Element, (int)ElementType.Climber)] = [ElementType.Climber],
        [(ItemType.Element, (int)ElementType.EndlessWell)] = [ElementType.EndlessWell],
    };

    readonly LevelModel _level;
    readonly ItemGeneratorManagerConfig? _generators;
    readonly List<CellModel> _cells;
    readonly HashSet<ElementModel> _elements;
    readonly List<ElementColor> _colors;

    LevelCheck(LevelModel level, ItemGeneratorManagerConfig? generators)
    {
        (_level, _generators) = (level, generators);
        _cells = [.. level.grids.SelectMany(g => g.AllCells())];
        _elements = [.. _cells.Select(c => c.element).OfType<ElementModel>()];
        _colors = [.. Falling.Select(f => f.color).Concat(_cells.Select(c => c.dyeRug?.color ?? ElementColor.None)).Where(c => c != ElementColor.None).Distinct()];
    }

    /// <summary>Throws for the first fault of any of its boards.</summary>
    /// <param name="looks">All that pieces can look like, or none if that is no matter.</param>
    public static void Run(JsonObject level, JsonArray seeds, Node written, IReadOnlySet<string>? looks = null)
    {
        for (var i = 0; i < seeds.Count; i++) Run(level, seeds[i]!, written, written["boards"]?.Items[i] ?? written["board"]!, looks);
    }

    static void Run(JsonObject level, JsonNode seed, Node written, Node board, IReadOnlySet<string>? looks)
    {
        using var reading = new GameReading();
        LevelModel? model = null;
        LevelConfig? config = null;
        var given = ToGame(seed);
        reading.Run(() =>
        {
            config = new(ToGame(level));
            config.SetSeeds([given]);
            model = new(config, 0);
        });
        try
        {
            if (reading.Complaints.Count > 0) throw board.Error($"The game can't read this board: {reading.Complaints[0]}");
            if (reading.FirstUnread(given) is { } name) throw (written.FindMember(name) ?? board).Error($"The game never asks for '{name}'.");
            var check = new LevelCheck(model!, config!.seeds![0].itemGeneratorManager);
            if ((check.FindFault() ?? check.FindUnseen(looks)) is { } fault) throw board.Error($"Level {config.id}: {fault}");
        }
        finally
        {
            model?.Release();
        }

        static WqJSONObject ToGame(JsonNode made) => WqJSON.Deserialize(made.ToJsonString(), false)!;
    }

    string? FindFault() => _level.grids.Select(FindFault).Concat(_level.targets.Select(FindFault)).FirstOrDefault(f => f != null) ?? FindAimlessRule() ?? FindVain();

    /// <summary>What is said of pieces that there are, and is not said of others.</summary>
    string? FindVain() => (Has(ElementType.Gift), _level.giftGenerator) switch
    {
        (true, null) => "Nothing ever comes out of the gifts; 'gifts' says what does.",
        (false, not null) => "There are no gifts out of which anything could come.",
        _ => _level.fishTargetModel switch
        {
            null => null,
            _ when !Has(ElementType.Fish) => "There are no fish that could prefer anything.",
            { forcedElement: not ElementType.None and var piece } when !Has(piece) => $"Fish can't prefer {piece}: there is none.",
            { forcedObstacle: not ObstacleType.None and var cover } when !_cells.Exists(c => c.obstacle?.type == cover) => $"Fish can't prefer {cover}: there is none.",
            _ => null,
        },
    };

    bool Has(ElementType type) => _elements.Select(e => e.type).Concat(Falling.Select(f => f.type)).Contains(type);

    /// <summary>A piece in a state that nobody has drawn would look like another. Colours that are left open come later.</summary>
    string? FindUnseen(IReadOnlySet<string>? looks) => looks is not { Count: > 0 } ? null
        : _elements.Concat(Falling.Select(f => new ElementModel(f))).FirstOrDefault(e => e is not { isElimByMatch: true, color: ElementColor.None } && Element.SkinOf(e) is { } skin && !looks.Contains(skin)) is { } odd
        ? $"Nobody has drawn {odd.name} like this: {Element.SkinOf(odd)}." : null;

    string? FindFault(GridModel grid)
    {
        if (!grid.AllCells().Any(c => c.available)) return "This board has no cell.";
        if (!HasLine(grid)) return "Nothing can be matched here: nowhere are three cells in a row.";
        if (_generators is { useNewMethod: true } && grid.generators.Find(c => c.generatorId > _generators.itemGenerators.Count) is { } lost)
            return $"There is no generator {lost.generatorId}; the last one is {_generators.itemGenerators.Count}.";
        if (!grid.generators.Exists(c => c.element is not { isSteady: true })) return "No new piece can ever come in: the upper cell of each column is blocked for good.";
        if (grid.ship != null && !grid.AllCells().Any(IsOnHerRoad)) return "Nothing here can make the fairy cheer: she is glad of tiles, ice, waffles, foam and pretzels that go from cells with a roadNode.";
        if (grid.AllCells().Any(static c => c is { element.type: ElementType.Clock, obstacle.type: ObstacleType.Pretzel })) return "Nobody sees when a clock under a pretzel will ring.";
        if (_elements.FirstOrDefault(e => e.type == ElementType.Clock && e.subType >= _level.originalMoves) is { } late) return $"A clock that shows {late.subType} never rings: there are only {_level.originalMoves} moves.";
        var partners = new Partners(grid, _elements, _colors, CountFalling);
        if (FindOddToy(grid, partners) is { } odd) return odd;
        if (partners.FindFault() is { } alone) return alone;
        return Reach.FindStuck(grid) is not { } stuck ? null
            : $"Nothing ever reaches the {stuck.obstacle?.name ?? stuck.element?.name ?? stuck.addition!.name} in {partners.Place(stuck.pos)}: no match, no hit from the side and no blast.";
    }

    /// <summary>Wherever one may lie, it has a picture, and nothing of it can be seen at first. Those that do lie there don't lie on each other.</summary>
    static string? FindOddToy(GridModel grid, Partners partners)
    {
        List<CollectionModel> places = [.. grid.conf.collections.Select(c => CollectionModel.Create(c, grid.cells)).OfType<CollectionModel>()];
        if (places.Find(static c => Grid.LookOf(c).Resource == null) is { } shapeless) return $"There is no picture of a {shapeless.type} of {shapeless.rowSpan} x {shapeless.colSpan} cells.";
        if (places.Find(static c => c.type is CollectionType.ToyDuck or CollectionType.ToyUnicorn && c.cellPos.Count < c.rowSpan * c.colSpan) is { } open) return $"Nothing hides all of the {open.type} in {partners.Place(open.pos)}.";
        return grid.collections.Find(c => grid.collections.Exists(other => other != c && other.range.intersection(c.range).isValid)) is { } covered ? $"Another toy lies on the {covered.type} in {partners.Place(covered.pos)}." : null;
    }

    static bool IsOnHerRoad(CellModel cell) =>
        cell.HasRoadNode && (cell.addition != null || cell.obstacle is { type: ObstacleType.Pretzel } || cell.element is { type: ElementType.Waffle or ElementType.CottonCandy });

    /// <summary>How many pieces of a type can fall in; none for as many as one likes.</summary>
    int? CountFalling(ElementType type)
    {
        List<int?> counts = [.. ByRule.Where(r => r.Element.type == type).Select(static r => r.Most)];
        if (ByWeight.Any(e => e.type == type))
            counts.Add(_generators!.itemGenerators.SelectMany(static g => g.defaultConfig ?? []).FirstOrDefault(l => l.element.type == type && l.maxSpawnTotal < ItemGeneratorManager.MAX_COUNT)?.maxSpawnTotal);
        return counts.Contains(null) ? null : counts.Sum();
    }

    static bool HasLine(GridModel grid)
    {
        for (var row = 0; row < grid.rowSpan; row++)
            for (var col = 0; col < grid.colSpan; col++)
                if (Enumerable.Range(0, 3).All(i => grid.IsVisibleAt(row, col + i)) || Enumerable.Range(0, 3).All(i => grid.IsVisibleAt(row + i, col))) return true;
        return false;
    }

    string? FindFault(TargetModel target) => MostOf(target) is not { } most ? null
        : most == 0 ? $"The level asks for {target.resource}, but {WhyNever(target)}."
        : most < target.numReq ? $"The level asks for {target.numReq} of {target.resource}, but this board has only {most}." : null;

    static string WhyNever(TargetModel target) => (target.type, (ElementType)target.subType) switch
    {
        (ItemType.Element, ElementType.Lampe) => "it only comes on beside a PowerSupply",
        (ItemType.Element, ElementType.TrainCarriage) => "no train stands on rails",
        _ when IsOutOfReach(target) => "no hit ever reaches it",
        _ => "nothing on this board or falling in can give any",
    };

    /// <summary>However many there are, nobody can collect one. Lamps and trains go in ways of their own.</summary>
    static bool IsOutOfReach(TargetModel target) => target.type switch
    {
        ItemType.Addition => AdditionModel.Factory.Create((AdditionType)target.subType, 1) is { isElimOnUpDead: false },
        ItemType.Element => (ElementType)target.subType is not (ElementType.Lampe or ElementType.TrainCarriage) && (ElementKind.Of((ElementType)target.subType).Traits & ~Trait.Steady) == 0,
        _ => false,
    };

    /// <summary>How much of what is asked for can be collected; none for as much as one likes.</summary>
    int? MostOf(TargetModel target)
    {
        if (Makers.GetValueOrDefault((target.type, target.subType)) is { } makers && makers.Any(Has)) return null;
        if (IsOutOfReach(target)) return 0;
        return target.type switch
        {
            ItemType.Collection => _level.grids.Sum(g => g.collections.Count(c => (int)c.type == target.subType)),
            ItemType.Addition => _cells.Sum(c => (int?)c.addition?.type == target.subType ? c.addition!.hp : 0),
            ItemType.Obstacle when target.subType == (int)ObstacleType.Bubble && _level.grids.Exists(g => g.outBubbleNozzles.Count > 0) => null,
            ItemType.Obstacle => _cells.Sum(c => (int?)c.obstacle?.type == target.subType ? c.obstacle!.hp : 0),
            ItemType.Jam => _cells.Exists(c => c.hasJam || c.element is { type: ElementType.JamJar }) ? _cells.Count(c => c.available) : 0,
            // A whole train arrives at once, and a lamp comes on beside its power supply.
            ItemType.Element when target.subType == (int)ElementType.TrainCarriage => _level.grids.Count(static g => g.trainModel.IsActive),
            ItemType.Element when target.subType == (int)ElementType.Lampe => _level.grids.Sum(static g => g.AllCells().Count(c => c.element is { type: ElementType.Lampe } && HasBeside(g, c, ElementType.PowerSupply))),
            _ => Falling.Where(f => Counts(target, f.type, f.color)).Select(f => f.type).Distinct()
                .Aggregate((int?)_elements.Where(e => Counts(target, e.type, e.color)).Sum(e => Engine.CountsOnce(e.type) ? 1 : Math.Max(e.hp, 1)), (sum, type) => sum + CountFalling(type)),
        };
    }

    static bool HasBeside(GridModel grid, CellModel cell, ElementType type) =>
        Engine.SIDE_DIRECTIONS.Any(side => grid.GetCellByDirection(cell.row, cell.col, side)?.element?.type == type);

    IEnumerable<ElementConfig> Falling => ByWeight.Concat(ByRule.Select(static r => r.Element));

    IEnumerable<ElementConfig> ByWeight => _generators?.weightedItems.weights.Where(static w => w.weight > 0).Select(static w => w.element) ?? [];

    /// <summary>What comes by rules, and how many of it at most; none for as many as one likes.</summary>
    IEnumerable<(ElementConfig Element, int? Most)> ByRule
    {
        get
        {
            foreach (var generator in _generators?.itemGenerators ?? [])
            {
                foreach (var piece in generator.presetQueueConfig?.elements ?? []) yield return (piece, generator.presetQueueConfig!.cycleTimes);
                foreach (var rule in generator.roundConfigs) yield return (rule.element, rule.maxGeneTotal > 0 ? rule.maxGeneTotal : null);
                foreach (var rule in generator.elimConfigs) yield return (rule.element, rule.maxGeneTotal > 0 ? rule.maxGeneTotal : null);
                foreach (var rule in generator.keepConfigs) yield return (rule.element, null);
                if (generator.GeneRedCarpetRolls && _generators!.MinRedCarpetOnBoard > 0) yield return (new(ElementType.RedCarpetRolls, ElementColor.None, 1, 0), null);
            }
        }
    }

    /// <summary>Rules that wait for a goal which the level doesn't have.</summary>
    string? FindAimlessRule()
    {
        var generators = _generators?.itemGenerators ?? [];
        return generators.SelectMany(static g => g.keepConfigs).Select(static k => k.element).FirstOrDefault(e => !_level.targets.Exists(t => t.type == ItemType.Element && t.subType == (int)e.type)) is { } kept
            ? $"{kept.type} is kept on the board, but the level doesn't ask for it."
            : generators.SelectMany(static g => g.defaultConfig ?? []).FirstOrDefault(l => l.reductionRate != 100 && !_level.targets.Exists(t => Counts(t, l.element.type, l.element.color))) is { } rare
                ? $"{rare.element.color} {rare.element.type} comes less often when enough is collected, but the level doesn't ask for it." : null;
    }

    bool Counts(TargetModel target, ElementType type, ElementColor color)
    {
        // What matches gets a colour when the level begins. A mower counts for itself, whatever colour it takes in.
        if (color == ElementColor.None && ElementKind.Of(type).Traits.HasFlag(Trait.ElimByMatch)) return _colors.Exists(c => target.EqualItem(ItemType.Element, (int)type, c));
        return target.EqualItem(ItemType.Element, (int)type, type == ElementType.Lawnmower ? ElementColor.None : color);
    }
}
