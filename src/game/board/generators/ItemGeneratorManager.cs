using WqKit;

namespace Brisklume;

/// <summary>All generators of a level, and what they share.</summary>
public sealed class ItemGeneratorManager
{
    /// <summary>Stands for a limit that isn't set.</summary>
    public const int MAX_COUNT = 99999;

    static readonly ElementColor[] CommonColors =
        [ElementColor.Red, ElementColor.Blue, ElementColor.Green, ElementColor.Yellow, ElementColor.Purple, ElementColor.Brown, ElementColor.Pink];

    readonly List<ItemGenerator> _generators = [];
    readonly WeightedItems _weightedItems = new();
    readonly ItemGenerateCounter _itemCounter;
    readonly MultiDropMode? _multiDropMode;

    /// <summary>None in most levels.</summary>
    public MultiDropMode? multiDropMode => _multiDropMode;

    /// <summary>The level is won, and these come; before that, none.</summary>
    readonly List<ElementColor> _common = [];

    /// <summary>What came last in each column since then.</summary>
    readonly Dictionary<int, ElementColor> _lastInColumn = [];

    /// <summary>Jelly colours that come without end.</summary>
    public HashSet<ElementColor> countUnlimitedJelly { get; } = [];

    /// <summary>None for a level with the older generators.</summary>
    public static ItemGeneratorManager? Create(ItemGeneratorManagerConfig? conf, LevelModel level) => conf is { useNewMethod: true } ? new(conf, level) : null;

    ItemGeneratorManager(ItemGeneratorManagerConfig conf, LevelModel level)
    {
        var prototypes = new ElementPrototypeHelper();
        _weightedItems.InitElemWeights(conf.weightedItems.weights, prototypes);
        _itemCounter = new(level);
        _multiDropMode = conf.multiDrop == null ? null : new(conf.multiDrop);
        foreach (var generator in conf.itemGenerators) _generators.Add(CreateItemGenerator(generator, conf, level, prototypes));
        prototypes.InitAllSpecialTypes(_weightedItems.SharedColors);
    }

    ItemGenerator CreateItemGenerator(ItemGeneratorConfig own, ItemGeneratorManagerConfig conf, LevelModel level, ElementPrototypeHelper prototypes)
    {
        var conditions = new List<IGenerateCondition>();
        if (own.defaultConfig != null)
        {
            var weights = GeneratorWeightedItems.Combine(own.weightConfig, _weightedItems.elemWeights, prototypes);
            conditions.Add(new GenerateConditionDefault(own.defaultConfig, weights, _itemCounter, _multiDropMode, prototypes, level));
        }
        if (own.presetQueueConfig != null) conditions.Add(new GenerateConditionItemQueue(own.presetQueueConfig, prototypes));
        conditions.AddRange(own.roundConfigs.Select(c => new GenerateConditionRoundBased(c, _itemCounter, prototypes)));
        conditions.AddRange(own.elimConfigs.Select(c => new GenerateConditionElim(c, _itemCounter, prototypes, level)));
        conditions.AddRange(own.keepConfigs.Select(c => new GenerateConditionKeep(c, _itemCounter, prototypes, level)));
        if (conf.MinRedCarpetOnBoard > 0 && own.GeneRedCarpetRolls)
            conditions.Add(new GenerateConditionRedCarpetRolls(conf.MinRedCarpetOnBoard, conf.ContinuesRedCarpetRollsStop, _itemCounter, prototypes, level));
        return new(conditions, own.generatorID);
    }

    /// <summary>A round begins.</summary>
    public void Setup(bool swapDone, bool startDone)
    {
        _itemCounter.Setup();
        foreach (var generator in _generators) generator.Setup(swapDone, startDone);
    }

    /// <summary>A new piece for a cell with a generator's number, or none now.</summary>
    public ElementModel? GenerateElementModel(int id, GridPosition cell)
    {
        ElementModel element;
        if (_common.Count > 0) element = ElementModel.CreateJelly(NextCommonColor(cell.col));
        else if (id <= 0 || id > _generators.Count)
        {
            WqDebug.LogError("Cant find Generator with ID:" + id);
            return null;
        }
        else
        {
            if (_generators[id - 1].GenerateElementPrototype(cell) is not { } prototype) return null;
            _itemCounter.CountEP(prototype);
            element = new(prototype.Type, prototype.SubType, prototype.Color, prototype.Hp);
        }
        element.position = cell;
        return element;
    }

    /// <summary>The level is won: from now on only plain jellies come, first in the colours that the level has.</summary>
    public void EnableCommonGenerator()
    {
        if (_common.Count > 0) return;
        var own = GetAvailableElementColors();
        _common.AddRange(CommonColors.Where(color => own.GetValueOrDefault(color) > 0));
        if (_common.Count == 0) _common.AddRange(CommonColors);
    }

    /// <summary>The more there are, the less matches by itself.</summary>
    public void AddOneColor() => _common.AddRange(CommonColors.Except(_common).Take(1));

    /// <summary>Another one than above and beside it, where that can be: what doesn't match lets the bonus end.</summary>
    ElementColor NextCommonColor(int column)
    {
        var first = Rng.Range(0, _common.Count);
        var color = _common[first];
        for (var i = 1; i < _common.Count && IsNear(color); i++) color = _common[(first + i) % _common.Count];
        return _lastInColumn[column] = color;

        bool IsNear(ElementColor one) =>
            _lastInColumn.GetValueOrDefault(column) == one || _lastInColumn.GetValueOrDefault(column - 1) == one || _lastInColumn.GetValueOrDefault(column + 1) == one;
    }

    public Dictionary<ElementColor, int> GetAvailableElementColors() => _weightedItems.GetJellyColorWeights();
    public Dictionary<ElementColor, ElementColorPairWeight> GetAvailableElementColorsWithMarkedJelly() => _weightedItems.GetJellyColorWeightsWithMarkedJelly();

    /// <summary>Learns which jellies never run out on a board.</summary>
    public void InitUnlimiteJelly(GridModel grid)
    {
        var ids = grid.generators.Where(static c => c.available).Select(static c => c.generatorId).ToHashSet();
        foreach (var generator in _generators)
            if (ids.Contains(generator.ID) && generator.conditionDefault is { } drawn) countUnlimitedJelly.UnionWith(drawn.countUnlimitedJelly);
    }

    public bool IsGeneratorIdHasKeepCondition(int id) => _generators.Exists(g => g.ID == id && g.HasKeepGenerateCondition());

    public void Release()
    {
        _multiDropMode?.Release();
        foreach (var generator in _generators) generator.Release();
    }
}
