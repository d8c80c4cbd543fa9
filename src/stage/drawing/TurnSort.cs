/*
 * Sorts turns by key in passes of 11 bits, lowest first, moving them between the caller's array
 * and a spare. The spare and the counts outlive a call, so sorts on one instance must not overlap.
 */
namespace Stage;

/// <summary>Whose turn it is: smaller keys come first.</summary>
readonly record struct Turn(ulong Key, int Item);

/// <summary>Sorts by counting digits: stable, in linear time, and quick where most keys are alike.</summary>
sealed class TurnSort
{
    const int Bits = 11, Radix = 1 << Bits;

    Turn[] _spare = [];
    readonly int[] _counts = new int[Radix];

    /// <summary>
    /// Each pass swaps the arrays: go on with the one handed back, where only the first count turns
    /// hold.
    /// </summary>
    public void Sort(ref Turn[] turns, int count)
    {
        var (sorted, varied) = (true, 0ul);
        for (var i = 1; i < count; i++)
        {
            sorted &= turns[i].Key >= turns[i - 1].Key;
            varied |= turns[i].Key ^ turns[i - 1].Key;
        }
        if (sorted) return;
        if (_spare.Length < turns.Length) _spare = new Turn[turns.Length];
        for (var shift = 0; varied >> shift != 0; shift += Bits)
        {
            // A digit alike in all keys would change nothing.
            if ((varied >> shift & Radix - 1) == 0) continue;
            SortByDigit(turns.AsSpan(0, count), _spare, shift);
            (turns, _spare) = (_spare, turns);
        }
    }

    void SortByDigit(ReadOnlySpan<Turn> from, Span<Turn> to, int shift)
    {
        var places = _counts.AsSpan();
        places.Clear();
        foreach (ref readonly var turn in from) places[(int)(turn.Key >> shift) & Radix - 1]++;
        var sum = 0;
        // Counts become first places: 2, 0, 3 turn into 0, 2, 2.
        foreach (ref var place in places) (place, sum) = (sum, sum + place);
        // Reading in order keeps equal digits in the order of earlier passes.
        foreach (ref readonly var turn in from) to[places[(int)(turn.Key >> shift) & Radix - 1]++] = turn;
    }
}
