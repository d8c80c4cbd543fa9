using WqKit;

namespace Brisklume;

// New pieces.
public sealed partial class LevelModel
{
    /// <summary>What a clock shows that falls in where none lay at the start.</summary>
    const int MovesOfFirstClock = 10;

    /// <summary>A new piece for a generator cell, or none now.</summary>
    public ElementModel? GenerateOneElement(CellModel cell)
    {
        if (!cell.HasGenerator || !cell.generatorEnable) return null;
        if (itemGeneratorManager == null) return GenerateElement(cell);
        var element = itemGeneratorManager.GenerateElementModel(cell.generatorId, cell.pos);
        if (element is { type: ElementType.Clock }) element.subType = maxClockCountDownNumber > 0 ? maxClockCountDownNumber : MovesOfFirstClock;
        return element;
    }

    ElementModel? GenerateElement(CellModel cell)
    {
        if (generators?.Find(g => g.generatorId == cell.generatorId) is { } generator) return generator.GenerateElement();
        WqDebug.LogError($"Generate error. gid:{cell.generatorId}, row:{cell.row}, col:{cell.col}");
        return null;
    }

    public ElementModel? GenerateGiftElement()
    {
        if (giftGenerator == null) WqDebug.LogError("The gift generator is NULL. Lv: " + id);
        return giftGenerator?.GenerateElement();
    }

    /// <summary>A round begins.</summary>
    public void SetupGenerators(bool swapDone, bool startDone) => itemGeneratorManager?.Setup(swapDone, startDone);

    /// <summary>The colour of the next fly mob; none when all have come.</summary>
    public ElementColor CreateFlyMob()
    {
        if (flyMobCreateList.Count == 0) return ElementColor.None;
        var color = flyMobCreateList[0];
        flyMobCreateList.RemoveAt(0);
        return color;
    }

    void ListFlyMobs()
    {
        foreach (var target in targets)
        {
            if (target is not { type: ItemType.Element, subType: (int)ElementType.FlyMob }) continue;
            var there = grids.Sum(g => g.cells.Sum(row => row.Count(c => c?.element is { isFlyMob: true })));
            for (var i = there; i < target.numReq; i++) flyMobCreateList.Add(target.color);
        }
        flyMobCreateList.RandomShuffle();
    }
}
