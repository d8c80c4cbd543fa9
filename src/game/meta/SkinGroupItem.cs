namespace Brisklume;

/// <summary>Things whose looks belong together. Each player is offered one combination of three looks for all of them.</summary>
public sealed class SkinGroupItem
{
    readonly List<int[]> _allIndexGroups = [];

    /// <param name="mutex">Looks that are never offered together.</param>
    public SkinGroupItem(string id, IReadOnlyList<string> skinIds, int[] indexes, (int A, int B)[] mutex)
    {
        (this.id, this.skinIds) = (id, skinIds);
        Combine([], 0);

        void Combine(int[] chosen, int start)
        {
            if (chosen.Length == GameConfig.SKINGROUP_INIT_COUNT)
            {
                _allIndexGroups.Add(chosen);
                return;
            }
            for (var i = start; i < indexes.Length; i++)
                if (!mutex.Any(pair => pair.A == indexes[i] && chosen.Contains(pair.B) || pair.B == indexes[i] && chosen.Contains(pair.A)))
                    Combine([.. chosen, indexes[i]], i + 1);
        }
    }

    public string id { get; }
    public IReadOnlyList<string> skinIds { get; }
    public IReadOnlyList<IReadOnlyList<int>> AllIndexGroups => _allIndexGroups;

    /// <summary>One of them; none when the table allows none.</summary>
    public IReadOnlyList<int> RandomIndexGroups() => _allIndexGroups.Count > 0 ? _allIndexGroups[Rng.Range(0, _allIndexGroups.Count)] : [];
}
