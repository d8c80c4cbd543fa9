using System.Collections;

namespace Stage;

/// <summary>A list that others may read but not change. Walking it with foreach and asking for any allocate nothing.</summary>
public readonly struct Items<T>(List<T> list) : IReadOnlyList<T>
{
    public int Count => list.Count;
    public T this[int index] => list[index];
    public List<T>.Enumerator GetEnumerator() => list.GetEnumerator();
    public bool Any(Predicate<T> match) => list.Exists(match);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => list.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => list.GetEnumerator();
}
