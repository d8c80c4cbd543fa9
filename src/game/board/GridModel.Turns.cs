namespace Brisklume;

// Doors, lawnmowers and telephones take turns, in the order of their sub-types.
public sealed partial class GridModel
{
    public TurnQueue doorsSorted { get; } = new();

    /// <summary>A colour without lawnmowers isn't there.</summary>
    public Dictionary<ElementColor, TurnQueue> lawnmowersSorted { get; } = [];

    /// <summary>They ring one after the other, round and round. Only the one that rings can be hit.</summary>
    public LinkedList<ElementModel> telephoneSorted { get; } = [];
    public LinkedListNode<ElementModel>? telephoneCurrent { get; private set; }

    void TryAddToTurns(ElementModel element)
    {
        switch (element.type)
        {
            case ElementType.Door: doorsSorted.Add(element); break;
            case ElementType.Lawnmower:
                if (!lawnmowersSorted.TryGetValue(element.color, out var queue)) lawnmowersSorted[element.color] = queue = new();
                queue.Add(element);
                break;
            case ElementType.Telephone: AddTelephone(element); break;
        }
    }

    /// <summary>The door for the next key.</summary>
    public ElementModel? GetDoor() => doorsSorted.Take();

    readonly Dictionary<ElementModel, KeyFlights> _keyFlights = [];

    /// <summary>The keys on their way to a door.</summary>
    public KeyFlights KeysTo(ElementModel door) => _keyFlights.TryGetValue(door, out var flights) ? flights : _keyFlights[door] = new();

    public void UseSpoonOnDoor(ElementModel door) => doorsSorted.Remove(door);

    /// <summary>The lawnmower for the next jelly of a colour.</summary>
    public ElementModel? GetLawnmower(ElementColor color)
    {
        if (!lawnmowersSorted.TryGetValue(color, out var queue)) return null;
        var lawnmower = queue.Take();
        if (queue.Count == 0) lawnmowersSorted.Remove(color);
        return lawnmower;
    }

    public bool HasSpecifiedLawnmower(ElementColor color) => lawnmowersSorted.ContainsKey(color);

    /// <summary>It is full at once, and takes no more jellies.</summary>
    public void UseSpoonOnLawnmower(ElementModel lawnmower)
    {
        lawnmower.progress?.FullProgressValue();
        foreach (var (color, queue) in lawnmowersSorted)
            if (queue.Remove(lawnmower))
            {
                if (queue.Count == 0) lawnmowersSorted.Remove(color);
                return;
            }
    }

    void AddTelephone(ElementModel telephone)
    {
        telephone.isInvincible = true;
        var later = telephoneSorted.First;
        while (later != null && later.Value.subType <= telephone.subType) later = later.Next;
        if (later != null) telephoneSorted.AddBefore(later, telephone);
        else telephoneSorted.AddLast(telephone);
    }

    public bool IsCurrentTelephone(ElementModel? element) => element != null && telephoneCurrent?.Value == element;

    public void NextTelephone()
    {
        if (telephoneCurrent is not { } last) return;
        if (telephoneSorted.Count > 1)
        {
            if (!last.Value.isDead) last.Value.isInvincible = true;
            Ring(last.Next ?? telephoneSorted.First!);
        }
        if (!last.Value.isDead) return;
        telephoneSorted.Remove(last);
        if (telephoneCurrent == last) telephoneCurrent = null;
    }

    /// <summary>A mallet reaches silent ones as well.</summary>
    public void RemoveSilentTelephone(ElementModel telephone)
    {
        if (!IsCurrentTelephone(telephone)) telephoneSorted.Remove(telephone);
    }

    void Ring(LinkedListNode<ElementModel> telephone)
    {
        telephoneCurrent = telephone;
        telephone.Value.isInvincible = false;
    }
}
