namespace Packer;

/// <summary>A sign of a score, with its beginning and length in bars.</summary>
readonly record struct Sign(double At, double Length, string Text)
{
    public double End => At + Length;
}

/// <summary>
/// How rhythm is written: "5 _ 6 5 | 3 (2 1) . ." Bars share their time among their signs alike, brackets share the time of one
/// sign. "_" holds the sign before it, "." is silence.
/// </summary>
sealed class Notation
{
    readonly Node _at;
    readonly string[] _words;
    int _next;

    public List<Sign> Signs { get; } = [];
    public int Bars { get; }

    public Notation(Node at)
    {
        _at = at;
        var bars = at.String().Trim().Trim('|').Split('|');
        Bars = bars.Length;
        _words = [.. bars.SelectMany(b => $"( {b.Replace("(", " ( ").Replace(")", " ) ")} )".Split(' ', StringSplitOptions.RemoveEmptyEntries))];
        for (var bar = 0; bar < Bars; bar++) Share(ReadGroup(), bar, 1);
        if (_next < _words.Length) throw at.Error("A bracket is closed that was never opened.");
    }

    /// <summary>Items are words, or groups of them.</summary>
    List<object> ReadGroup()
    {
        var items = new List<object>();
        _next++;
        while (_next < _words.Length)
        {
            if (_words[_next] == ")")
            {
                _next++;
                return items;
            }
            items.Add(_words[_next] == "(" ? ReadGroup() : _words[_next++]);
        }
        throw _at.Error("A bracket is not closed.");
    }

    void Share(List<object> items, double at, double length)
    {
        var each = length / items.Count;
        for (var i = 0; i < items.Count; i++)
            switch (items[i])
            {
                case List<object> group: Share(group, at + i * each, each); break;
                case "_" when Signs.Count > 0: Signs[^1] = Signs[^1] with { Length = at + (i + 1) * each - Signs[^1].At }; break;
                case string text and not ("." or "_"): Signs.Add(new(at + i * each, each, text)); break;
            }
    }
}
