namespace Packer;

/// <summary>A piece of music: instruments that play sections over chords, in the order of the form.</summary>
sealed class Score
{
    /// <summary>Loose players: milliseconds by which they miss the beat, mostly less.</summary>
    const double Looseness = 7;

    static readonly string[] OwnWords = ["tempo", "meter", "key", "swing", "room", "loop", "form", "parts", "volume"];

    readonly Node _node;
    readonly Key _key;
    readonly double _beatsInBar, _barFrames, _swing;
    readonly List<Part> _parts;
    readonly Dictionary<string, Section> _sections = [];
    readonly Random _chance = new(1);

    public Score(Node node)
    {
        _node = node;
        _key = new(Needed(node, "key"));
        _beatsInBar = node.Get("meter", n => n.Double(), 4);
        _barFrames = _beatsInBar * 60 / Needed(node, "tempo").Double() * Wave.Rate;
        _swing = node.Get("swing", n => n.Double(), 0);
        _parts = [.. Needed(node, "parts").Members.Select(m => new Part(m.Name, m.Value))];
        foreach (var member in node.Members)
            if (!OwnWords.Contains(member.Name)) _sections.Add(member.Name, new(member.Value, this));
    }

    static Node Needed(Node node, string name) => node[name] ?? throw node.Error($"'{name}' is missing.");

    public Wave Play()
    {
        var lines = _parts.ToDictionary(p => p.Name, _ => new List<Tone>());
        var bar = 0;
        var form = Needed(_node, "form");
        foreach (var name in form.String().Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var section = _sections.GetValueOrDefault(name) ?? throw form.Error($"There is no section '{name}'.");
            foreach (var part in _parts) new Player(this, section, part, bar).Play(lines[part.Name]);
            bar += section.Bars;
        }
        var wave = Line.Play(_parts.Select(p => new Line(p.Instrument, lines[p.Name], p.Volume, p.Room)), _node.Get("room", n => n.Float(), 1.1f), Loudness.OfMusic);
        var volume = _node.Get("volume", n => n.Float(), 0);
        return _node.Get("loop", n => n.Bool(), false) ? Master.Loop(wave, FrameOf(bar), volume) : Master.Once(wave, volume);
    }

    /// <summary>Off-beats come a little late in a piece that swings.</summary>
    int FrameOf(double bar)
    {
        var beat = bar * _beatsInBar;
        var (whole, part) = (Math.Floor(beat + 1e-9), beat - Math.Floor(beat + 1e-9));
        var late = 0.5 + _swing / 2;
        part = part < 0.5 ? part * 2 * late : late + (part - 0.5) * 2 * (1 - late);
        return (int)((whole + part) / _beatsInBar * _barFrames);
    }

    sealed class Part
    {
        public string Name { get; }
        public Instrument Instrument { get; }
        public Node? Pattern { get; }
        public string? Copy { get; }
        public float Volume { get; }
        public float Room { get; }
        public float Pan { get; }
        public float Octave { get; }
        public float Hold { get; }
        public float Strum { get; }
        public bool Under { get; }

        public Part(string name, Node node)
        {
            node.Allow("play", "pattern", "copy", "under", "volume", "room", "pan", "octave", "hold", "strum");
            Name = name;
            Instrument = Instruments.Find(Needed(node, "play"));
            Pattern = node["pattern"];
            Under = node["under"] != null;
            Copy = (node["copy"] ?? node["under"])?.String();
            Volume = node.Get("volume", n => n.Float(), 0);
            Room = node.Get("room", n => n.Float(), 0.2f);
            Pan = node.Get("pan", n => n.Float(), 0);
            Octave = node.Get("octave", n => n.Float(), 4);
            Hold = node.Get("hold", n => n.Float(), 0.95f);
            Strum = node.Get("strum", n => n.Float(), 0.008f);
        }
    }

    /// <summary>What is written for a part in a section. Chords are written as a part, too.</summary>
    sealed class Section
    {
        readonly Dictionary<string, (Node At, List<Sign> Signs, int Bars)> _lines = [];

        public int Bars { get; }
        public float Volume { get; }
        public List<(Sign Sign, Chord Chord)> Chords { get; } = [];

        public Section(Node node, Score score)
        {
            if (node["like"] is { } like)
            {
                var model = score._sections.GetValueOrDefault(like.String()) ?? throw like.Error($"There is no section '{like.Text}' before this one.");
                foreach (var (part, line) in model._lines) _lines.Add(part, line);
                Volume = model.Volume;
            }
            foreach (var member in node.Members)
                if (member.Name == "volume") Volume = member.Value.Float();
                else if (member.Name == "chords" || score._parts.Any(p => p.Name == member.Name)) Write(member);
                else if (member.Name != "like") throw member.Key.Error($"There is no part '{member.Name}'.");
            if (!_lines.TryGetValue("chords", out var chords)) throw node.Error("'chords' are missing.");
            Bars = chords.Bars;
            foreach (var sign in chords.Signs) Chords.Add((sign, Chord.Read(sign.Text, score._key, chords.At)));
            foreach (var part in score._parts)
                if (part.Pattern == null && _lines.TryGetValue(part.Name, out var line) && line.Bars != Bars && line.Signs.Count > 0)
                    throw line.At.Error($"'{part.Name}' has {line.Bars} bars, the chords have {Bars}.");
        }

        /// <summary>
        /// A line is written whole, or, where the section is like another, from certain bars on: { 7: 2 _ 7 _ | 1 }. "~" silences
        /// the part, "=" lets it follow its own pattern again.
        /// </summary>
        void Write(Node.Member member)
        {
            if (member.Value.Text == "=") _lines.Remove(member.Name);
            else if (!member.Value.IsMap)
            {
                var whole = member.Value.IsNull ? null : new Notation(member.Value);
                _lines[member.Name] = (member.Value, whole?.Signs ?? [], whole?.Bars ?? 0);
            }
            else Change(member);
        }

        void Change(Node.Member member)
        {
            var (_, signs, bars) = _lines.GetValueOrDefault(member.Name);
            if (signs == null) throw member.Key.Error("There is nothing yet that could be changed.");
            signs = [.. signs];
            foreach (var change in member.Value.Members)
            {
                if (!int.TryParse(change.Name, out var bar) || bar < 1) throw change.Key.Error("The number of a bar is expected here.");
                var text = new Notation(change.Value);
                signs.RemoveAll(s => s.At >= bar - 1 && s.At < bar - 1 + text.Bars);
                signs = [.. signs.Select(s => s.At < bar - 1 && s.End > bar - 1 ? s with { Length = bar - 1 - s.At } : s),
                    .. text.Signs.Select(s => s with { At = s.At + bar - 1 })];
            }
            _lines[member.Name] = (member.Value, [.. signs.OrderBy(s => s.At)], bars);
        }

        /// <summary>None where the part is silent or follows its own pattern.</summary>
        public (Node At, List<Sign> Signs, int Bars)? Find(string part) => _lines.TryGetValue(part, out var line) ? line : null;

        public Chord ChordAt(double bar)
        {
            for (var i = Chords.Count - 1; i > 0; i--)
                if (Chords[i].Sign.At <= bar + 1e-6) return Chords[i].Chord;
            return Chords[0].Chord;
        }
    }

    /// <summary>One part on its way through one section.</summary>
    readonly struct Player(Score score, Section section, Part part, int firstBar)
    {
        public void Play(List<Tone> tones)
        {
            if (section.Find(part.Name) is { } own)
            {
                if (part.Pattern == null) PlayMelody(own.Signs, own.At, tones);
                else if (own.Signs.Count > 0) PlayPattern(own.Signs, own.Bars, own.At, tones);
            }
            else if (part.Copy != null && section.Find(part.Copy) is { } other) PlayMelody(other.Signs, other.At, tones);
            else if (part.Pattern != null)
            {
                var pattern = new Notation(part.Pattern);
                PlayPattern(pattern.Signs, pattern.Bars, part.Pattern, tones);
            }
        }

        int Base => score._key.Tonic + (int)(12 * (part.Octave + 1));

        void PlayMelody(List<Sign> signs, Node at, List<Tone> tones)
        {
            foreach (var sign in signs)
            {
                var (text, force) = ReadForce(sign.Text);
                foreach (var degree in text.Split('+'))
                {
                    var pitch = Base + score._key.ReadDegree(degree, at);
                    Add(tones, sign, part.Under ? Below(pitch, section.ChordAt(sign.At)) : pitch, force, 0);
                }
            }
        }

        /// <summary>A second voice: the nearest note of the chord that is at least a third lower.</summary>
        int Below(int pitch, Chord chord)
        {
            for (var below = pitch - 3; ; below--)
                foreach (var tone in chord.Tones)
                    if ((below - score._key.Tonic - chord.Root - tone) % 12 == 0) return below;
        }

        /// <summary>
        /// A pattern is repeated to the end of the section, over the chords as they come: "x" plays the chord, "u" plays it upwards
        /// from the top string, a to g its notes from the lowest, numbers count from its root, or from the bass where that is another.
        /// </summary>
        void PlayPattern(List<Sign> signs, int bars, Node at, List<Tone> tones)
        {
            for (var start = 0; start < section.Bars; start += bars)
                foreach (var each in signs)
                {
                    var sign = each with { At = each.At + start };
                    if (sign.At < section.Bars) PlayOverChord(sign, at, tones);
                }
        }

        void PlayOverChord(Sign sign, Node at, List<Tone> tones)
        {
            var chord = section.ChordAt(sign.At);
            var (text, force) = ReadForce(sign.Text);
            var from = (int)(12 * (part.Octave + 1));
            foreach (var one in text.Split('+'))
            {
                var shift = 12 * (one.Count(c => c == '\'') - one.Count(c => c == ','));
                switch (one[0])
                {
                    case 'x' or 'u':
                        var voicing = part.Instrument.HasNotes ? chord.Voicing(score._key.Tonic, from) : [60 + 12 * (int)(part.Octave - 4)];
                        for (var i = 0; i < voicing.Length; i++)
                            Add(tones, sign, voicing[i] + shift, force / MathF.Sqrt(voicing.Length), part.Strum * (one[0] == 'x' ? i : voicing.Length - 1 - i));
                        break;
                    case >= 'a' and <= 'g':
                        var notes = chord.Voicing(score._key.Tonic, from);
                        var number = one[0] - 'a';
                        Add(tones, sign, notes[number % notes.Length] + 12 * (number / notes.Length) + shift, force, 0);
                        break;
                    case >= '1' and <= '9':
                        var degree = one[0] == '1' ? chord.Bass : chord.Degree(one[0] - '0', score._key);
                        // Basses stay in their octave, whichever chord it is.
                        var root = ((score._key.Tonic + chord.Root - from) % 12 + 12) % 12 + from;
                        Add(tones, sign, root + degree - chord.Root + shift, force, 0);
                        break;
                    default: throw at.Error($"'{sign.Text}' is unknown in a pattern.");
                }
            }
        }

        /// <summary>"!" is louder, "?" softer.</summary>
        static (string, float) ReadForce(string text) => text[^1] switch { '!' => (text[..^1], 1), '?' => (text[..^1], 0.55f), _ => (text, 0.8f) };

        void Add(List<Tone> tones, Sign sign, float pitch, float force, float later)
        {
            var (from, to) = (score.FrameOf(firstBar + sign.At), score.FrameOf(firstBar + sign.End));
            var chance = score._chance;
            var missed = (chance.NextDouble() + chance.NextDouble() - 1) * Looseness / 1000;
            var at = from + (int)((missed + later) * Wave.Rate);
            force *= (0.94f + 0.12f * chance.NextSingle()) * Accent(sign.At) * MathF.Pow(10, section.Volume / 20);
            tones.Add(new(Math.Max(0, at), pitch + (chance.NextSingle() - 0.5f) * 0.04f, Math.Max(1, (int)((to - from) * part.Hold)), force, part.Pan, chance));
        }

        /// <summary>The first beat weighs most, then the middle of the bar; what falls between beats is lightest.</summary>
        float Accent(double at)
        {
            var beat = (at - Math.Floor(at + 1e-6)) * score._beatsInBar;
            if (beat < 0.01) return 1.08f;
            if (Math.Abs(beat - Math.Round(beat)) > 0.01) return 0.88f;
            return Math.Abs(beat - score._beatsInBar / 2) < 0.01 ? 1 : 0.94f;
        }
    }
}
