/*
 * Keeps the list of collections still hidden on the board and settles which optional ones are
 * really there. InitCollections fills the list, SetRandomCollection and
 * SetRandomCollectionByViewport can thin it out, and ResetCellCollections copies the outcome to
 * the cells, so it has to run after them. When cells are uncovered, CleanAddition moves finished
 * collections out of the list and reports them to the level. The static helpers draw from
 * candidates grouped by kind, using the same keys as the wanted amounts.
 */
using WqKit;

namespace Brisklume;

public sealed partial class GridModel
{
    const int MostTries = 50;

    /// <summary>What is hidden on this board.</summary>
    public List<CollectionModel> collections { get; private set; } = [];

    /// <summary>What came to light last.</summary>
    public List<CollectionModel> cleanCollections { get; } = [];

    /// <summary>
    /// Configs for which Create gives null are dropped, so this list can be shorter than the
    /// configured one.
    /// </summary>
    void InitCollections() => collections = [.. conf.collections.Select(c => CollectionModel.Create(c, cells)).OfType<CollectionModel>()];

    public void ResetCellCollections()
    {
        foreach (var collection in collections)
            foreach (var cell in CellsOf(collection.range)) cell.collectionModel = collection;
    }

    /// <summary>A cell lost what lay over its collection. What nothing hides any more is counted and is no longer here.</summary>
    public void CleanAddition(CellModel cell)
    {
        cleanCollections.Clear();
        // Finished collections are gathered first and removed in a second loop, because removing
        // from a list while enumerating it throws.
        foreach (var collection in collections)
            if (collection.CleanAddition(cell)) cleanCollections.Add(collection);
        foreach (var collection in cleanCollections)
        {
            collections.Remove(collection);
            // Without a level the collection still leaves the list, but nothing is counted.
            level?.TryAddElimItemToTargets(ItemType.Collection, (int)collection.type, ElementColor.None);
        }
    }

    /// <summary>Something has come to lie over the cell, and hides the toy there again.</summary>
    public void CoverToys(CellModel cell)
    {
        foreach (var collection in collections)
            if (collection.type is CollectionType.ToyUnicorn or CollectionType.ToyDuck && collection.range.Contains(cell.pos)) collection.cellPos.Add(cell.pos);
    }

    /// <summary>Leaves as many of the possible collections as the level wants, so that none lie on each other.</summary>
    public void SetRandomCollection(CollectRandomConfig? settings)
    {
        // Without settings the possible collections all stay in the list.
        if (settings is not { confList.Count: > 0 }) return;

        var candidates = new Dictionary<string, List<CollectionModel>>();
        // Runs backwards so that RemoveAt doesn't shift entries that are still to be visited.
        for (var i = collections.Count - 1; i >= 0; i--)
        {
            var collection = collections[i];
            if (collection.occurrence != OccurrenceType.Possible) continue;
            collections.RemoveAt(i);
            // Must give the same text as the keys of wanted below, or the kind counts as having no
            // candidates.
            var key = CollectionConfig.GetKeyByTypeAndSpan(collection.conf);
            if (!candidates.TryGetValue(key, out var alike)) candidates[key] = alike = [];
            alike.Add(collection);
        }
        // A kind listed twice in confList would make ToDictionary throw.
        var wanted = settings.confList.ToDictionary(static unit => $"{unit.type}_{unit.rowSpan}_{unit.colSpan}", static unit => unit.numInConf);

        var chosen = ShuffleCollection(wanted, candidates, out var fits);
        // When no draw fits, the preset positions decide and the wanted amounts are ignored.
        // Without a preset, the last overlapping draw is used.
        collections.AddRange(!fits && settings.presetCollR is { } preset
            ? candidates.Values.SelectMany(static alike => alike).Where(collection => preset.Contains(collection.pos))
            : chosen);
    }

    static List<CollectionModel> ShuffleCollection(Dictionary<string, int> wanted, Dictionary<string, List<CollectionModel>> candidates, out bool fits)
    {
        // Has to come first: both ways of drawing index candidates by each wanted key, which
        // throws for a missing one.
        LimitToCandidates(wanted, candidates);
        List<CollectionModel> chosen = [];
        for (var i = 0; i < MostTries; i++)
        {
            chosen = TakeFirst(wanted, candidates);
            if (fits = !CheckCollectionCollision(chosen)) return chosen;
        }
        // Blind draws rarely fit on a crowded board, so these tries place collections one by one
        // around those already taken.
        for (var i = 0; i < MostTries; i++)
            if (TakeFree(wanted, candidates) is { } free)
            {
                fits = true;
                return free;
            }
        WqDebug.LogError("Random collections failed.");
        fits = false;
        return chosen;
    }

    static void LimitToCandidates(Dictionary<string, int> wanted, Dictionary<string, List<CollectionModel>> candidates)
    {
        var report = "";
        // A kind without candidates is dropped silently; one with too few is cut and reported, so
        // 3 wanted of 2 becomes 2. Only existing keys are touched, as adding one would break the
        // enumeration.
        foreach (var (key, count) in wanted)
            if (!candidates.TryGetValue(key, out var alike)) wanted.Remove(key);
            else if (count > alike.Count)
            {
                report += $"Random collection({key})'s amount({count}/{alike.Count}) is too big.\n";
                wanted[key] = alike.Count;
            }
        if (report != "") WqDebug.LogError(report);
    }

    /// <summary>Any of them, which may lie on each other.</summary>
    static List<CollectionModel> TakeFirst(Dictionary<string, int> wanted, Dictionary<string, List<CollectionModel>> candidates)
    {
        foreach (var alike in candidates.Values) alike.RandomShuffle();
        return [.. wanted.SelectMany(kind => candidates[kind.Key].Take(kind.Value))];
    }

    /// <summary>One after the other, each where it is still free; none when they don't all find a place.</summary>
    static List<CollectionModel>? TakeFree(Dictionary<string, int> wanted, Dictionary<string, List<CollectionModel>> candidates)
    {
        // One entry per piece wanted: 2 of A and 1 of B give A, A, B. The shuffle varies which
        // kind gets its place first.
        var kinds = wanted.SelectMany(static kind => Enumerable.Repeat(kind.Key, kind.Value)).ToList();
        kinds.RandomShuffle();
        foreach (var alike in candidates.Values) alike.RandomShuffle();

        var taken = new List<CollectionModel>();
        // A taken collection overlaps itself, so it isn't picked twice. Nothing is moved back to
        // make room; the caller starts over with a new order.
        foreach (var kind in kinds)
            if (candidates[kind].Find(collection => !taken.Exists(other => Overlap(collection, other))) is { } free) taken.Add(free);
            else return null;
        return taken;
    }

    /// <summary>Whether any two of them lie on each other.</summary>
    public static bool CheckCollectionCollision(IReadOnlyList<CollectionModel> among)
    {
        for (var i = 0; i < among.Count; i++)
            for (var j = 0; j < i; j++)
                if (Overlap(among[i], among[j])) return true;
        return false;
    }

    /// <summary>
    /// Touching is not overlapping: rows 0 to 1 and 2 to 3 have a common row span of 0, which gives
    /// the invalid range.
    /// </summary>
    static bool Overlap(CollectionModel a, CollectionModel b) => a.range.intersection(b.range).isValid;

    /// <summary>Leaves one collection for each point of the camera.</summary>
    public void SetRandomCollectionByViewport()
    {
        if (collections.Count == 0) return;
        // A collection counts for the first point whose range holds its position; those outside
        // every range are grouped under null and dropped.
        var seen = collections.ToLookup(collection =>
            cameraTargets.Values.FirstOrDefault(point => point.cellRangeBelongToThisPoint.Contains(collection.row, collection.col)));
        var found = cameraTargets.Values.Where(seen.Contains).ToList();
        // Replaces the list only if every point has a collection; otherwise it stays as it was.
        if (found.Count == cameraTargets.Count) collections = found.ConvertAll(point => seen[point].ElementAt(WqRandom.Next(seen[point].Count())));
        else
            WqDebug.LogError($"[GridModel] SetRandomCollectionByViewport, posDict.Count = {found.Count}, cameraTargets.Count = {cameraTargets.Count}");
    }
}
