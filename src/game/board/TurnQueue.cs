namespace Brisklume;

/// <summary>Blockers that are served one after the other, each as often as it has hit points. Those with a smaller sub-type come first.</summary>
public sealed class TurnQueue
{
    readonly List<(ElementModel Element, int Remaining)> _entries = [];

    public int Count => _entries.Count;

    public void Add(ElementModel element)
    {
        var later = _entries.FindIndex(e => e.Element.subType > element.subType);
        _entries.Insert(later < 0 ? Count : later, (element, element.hp));
    }

    /// <summary>Whose turn it is, or none. It leaves after its last turn.</summary>
    public ElementModel? Take()
    {
        if (Count == 0) return null;
        var (element, remaining) = _entries[0];
        if (remaining > 1) _entries[0] = (element, remaining - 1);
        else _entries.RemoveAt(0);
        return element;
    }

    public bool Remove(ElementModel element) => _entries.FindIndex(e => e.Element == element) is >= 0 and var i && RemoveAt(i);

    bool RemoveAt(int index)
    {
        _entries.RemoveAt(index);
        return true;
    }
}
