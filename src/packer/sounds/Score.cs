/*
 * Reads a piece from its node and renders it to a wave. The constructor settles key, meter and
 * parts, then builds the sections, which look these up in the score. Playing follows the form: for
 * each section every part adds its tones to a list of its own, and the lists are mixed at the end.
 * All timing goes through one conversion from bars to frames.
 */
namespace Packer;

/// <summary>A piece of music: parts that play sections over chords, in the order of the form.</summary>
sealed class Score
{
    /// <summary>
    /// Any other key at the top is read as a section, so a new setting must be listed here.
    /// </summary>
    static readonly string[] OwnWords = ["tempo", "meter", "key", "swing", "room", "loop", "form", "parts", "volume"];

    readonly Node _node;
    readonly double _barFrames, _swing;
    readonly Dictionary<string, Section> _sections = [];

    public Key Key { get; }
    public double BeatsInBar { get; }
    public IReadOnlyList<Part> Parts { get; }

    /// <summary>The same piece always sounds the same.</summary>
    public Random Chance { get; } = new(1);

    public Score(Node node)
    {
        _node = node;
        Key = new(Needed("key"));
        BeatsInBar = node.Get("meter", n => n.Double(), 4);
        _barFrames = BeatsInBar * 60 / Needed("tempo").Double() * Wave.Rate;
        _swing = node.Get("swing", n => n.Double(), 0);
        Parts = [.. Needed("parts").Members.Select(m => new Part(m.Name, m.Value))];
        // Must follow Key and Parts, which sections read while they are built. A section can only
        // be like one that stands before it, since later ones are not in the dictionary yet.
        foreach (var member in node.Members)
            if (!OwnWords.Contains(member.Name)) _sections.Add(member.Name, new(member.Value, this));
    }

    Node Needed(string name) => _node[name] ?? throw _node.Error($"'{name}' is missing.");

    public Section FindSection(Node name) => FindSection(name.String(), name);

    Section FindSection(string name, Node at) => _sections.GetValueOrDefault(name) ?? throw at.Error($"There is no section '{name}' here.");

    public Wave Play()
    {
        var tones = Parts.Select(_ => new List<Tone>()).ToArray();
        var (bar, form) = (0, Needed("form"));
        foreach (var name in form.String().Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var section = FindSection(name, form);
            // Players draw from the same Chance, so another order of parts or sections changes the
            // small deviations of the notes.
            for (var i = 0; i < tones.Length; i++) new Player(this, section, Parts[i], bar, tones[i]).Play();
            bar += section.Bars;
        }
        var lines = Parts.Select((part, i) => new Line(part.Instrument, tones[i], part.Volume, part.Room));
        var wave = Line.Play(lines, _node.Get("room", n => n.Float(), 1.1f), Loudness.OfMusic);
        var volume = _node.Get("volume", n => n.Float(), 0);
        return _node.Get("loop", n => n.Bool(), false) ? Master.Loop(wave, FrameOf(bar), volume) : Master.Once(wave, volume);
    }

    /// <summary>When something happens. Off-beats come a little late in a piece that swings.</summary>
    public int FrameOf(double bar)
    {
        var beat = bar * BeatsInBar;
        var whole = Math.Floor(beat + 1e-9);
        var (part, late) = (beat - whole, 0.5 + _swing / 2);
        // Stretches the first half of a beat and squeezes the second, while whole beats stay put:
        // with a swing of 0.5, late is 0.75, so beat 1.5 moves to 1.75 and 1.25 to 1.375.
        part = part < 0.5 ? part * 2 * late : late + (part - 0.5) * 2 * (1 - late);
        return (int)((whole + part) / BeatsInBar * _barFrames);
    }
}
