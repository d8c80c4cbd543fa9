namespace Packer;

/// <summary>A few bars of a piece: its chords, and what is written for each part.</summary>
sealed class Section
{
    /// <summary>What somebody plays. Of silence nothing is left but the node.</summary>
    public readonly record struct Written(Node At, List<Sign> Signs, int Bars);

    readonly Dictionary<string, Written> _lines = [];
    readonly List<(double At, Chord Chord)> _chords = [];

    public int Bars { get; }

    public Section(Node node, Score score)
    {
        if (node["like"] is { } like)
            foreach (var (part, line) in score.FindSection(like)._lines) _lines.Add(part, line);
        foreach (var member in node.Members)
            if (member.Name == "chords" || score.Parts.Any(p => p.Name == member.Name)) Write(member);
            else if (member.Name != "like") throw member.Key.Error($"There is no part '{member.Name}'.");

        if (!_lines.TryGetValue("chords", out var chords)) throw node.Error("'chords' are missing.");
        Bars = chords.Bars;
        foreach (var sign in chords.Signs) _chords.Add((sign.At, Chord.Read(sign.Text, score.Key, chords.At)));
        foreach (var part in score.Parts)
            if (part.Pattern == null && Find(part.Name) is { Signs.Count: > 0 } line && line.Bars != Bars)
                throw line.At.Error($"'{part.Name}' has {line.Bars} bars, the chords have {Bars}.");
    }

    /// <summary>
    /// A line is written whole, or, where the section is like another, from certain bars on: { 7: 2 _ 7 _ | 1 }. "~" silences
    /// the part, "=" lets it do again what it does everywhere.
    /// </summary>
    void Write(Node.Member member)
    {
        if (member.Value.Text == "=") _lines.Remove(member.Name);
        else if (member.Value.IsMap) _lines[member.Name] = Change(member);
        else if (member.Value.IsNull) _lines[member.Name] = new(member.Value, [], 0);
        else
        {
            var text = new Notation(member.Value);
            _lines[member.Name] = new(member.Value, text.Signs, text.Bars);
        }
    }

    Written Change(Node.Member member)
    {
        if (Find(member.Name) is not { } line) throw member.Key.Error("There is nothing yet that could be changed.");
        List<Sign> signs = [.. line.Signs];
        foreach (var (name, key, value) in member.Value.Members)
        {
            if (!int.TryParse(name, out var bar) || bar < 1) throw key.Error("The number of a bar is expected here.");
            var (text, from) = (new Notation(value), bar - 1);
            signs.RemoveAll(s => s.At >= from && s.At < from + text.Bars);
            signs = [.. signs.Select(s => s.At < from && s.End > from ? s with { Length = from - s.At } : s), .. text.Signs.Select(s => s with { At = s.At + from })];
        }
        return new(member.Value, [.. signs.OrderBy(s => s.At)], line.Bars);
    }

    /// <summary>None where the part does what it does everywhere.</summary>
    public Written? Find(string part) => _lines.TryGetValue(part, out var line) ? line : null;

    public Chord ChordAt(double bar) => _chords.FindLast(c => c.At <= bar + Tiny).Chord ?? _chords[0].Chord;

    /// <summary>The next change of chords after this moment, or the end.</summary>
    public double NextChange(double bar)
    {
        foreach (var (at, _) in _chords)
            if (at > bar + Tiny) return at;
        return Bars;
    }

    const double Tiny = 1e-6;
}
