/*
 * Turns a node that describes a sound effect into a finished wave. Play builds a Layer from each
 * layer node, and each Layer parses its notes into tones, dealt out in turn to its instruments.
 * The resulting lines are played together by Line.Play, and Master finishes the wave, either as a
 * loop or as a single sound. All layers draw on one random generator that belongs to the effect.
 */
namespace Packer;

/// <summary>A short sound made of layers, each an instrument with a few notes.</summary>
sealed class Effect
{
    readonly Node _node;
    readonly IReadOnlyList<Node> _layers;
    readonly float _up;
    /// <summary>
    /// The fixed seed makes a newly made effect draw the same numbers each time. Scatter uses it up
    /// and every tone carries it along, so an added or reordered draw changes the sounds after it.
    /// </summary>
    readonly Random _chance = new(1);

    /// <summary>Layers alone, or { layers, volume, room, loop }. The whole can be played some semitones higher.</summary>
    public Effect(Node node, float up = 0)
    {
        (_node, _up) = (node, up);
        // A bare list has no settings whose names could be checked.
        if (!node.IsList) node.Allow("layers", "volume", "room", "loop");
        _layers = node.IsList ? node.Items : node["layers"]?.Items ?? throw node.Error("'layers' are missing.");
    }

    /// <summary>
    /// The extra loudness is added to the effect's own volume. The loop setting is in seconds and
    /// is turned into frames here.
    /// </summary>
    public Wave Play(float louder = 0)
    {
        var wave = Line.Play(_layers.SelectMany(l => new Layer(this, l).Lines), _node.Get("room", n => n.Float(), 0.6f), Loudness.OfEffect);
        var volume = louder + _node.Get("volume", n => n.Float(), 0);
        return _node["loop"] is { } loop ? Master.LoopEffect(wave, (int)(loop.Float() * Wave.Rate), volume) : Master.Effect(wave, volume);
    }

    sealed class Layer
    {
        readonly Effect _effect;
        readonly Node _node;
        /// <summary>
        /// One list for each instrument, at the same position.
        /// </summary>
        readonly List<Tone>[] _tones;
        readonly float _every, _length, _pan, _force, _within;

        public IEnumerable<Line> Lines { get; }

        public Layer(Effect effect, Node node)
        {
            node.Allow("play", "notes", "every", "length", "at", "volume", "pan", "room", "force", "times", "over", "within");
            (_effect, _node) = (effect, node);
            var play = node["play"] ?? throw node.Error("'play' is missing.");

            // Several instruments take turns, as the vowels of a word do.
            var instruments = play.IsList ? play.Items.Select(Instruments.Find).ToArray() : [Instruments.Find(play)];
            _tones = [.. instruments.Select(_ => new List<Tone>())];
            var (volume, room) = (Number("volume", 0), Number("room", 0.15f));
            // This runs only when Play goes through the lines, after the constructor has filled
            // the lists. Each line gets the list at its instrument's position.
            Lines = instruments.Select((instrument, i) => new Line(instrument, _tones[i], volume, room));

            _every = Number("every", 0.08f);
            // Without a length of its own, a note lasts until the next one is due. These fields
            // must be set before Scatter or Row reads them.
            _length = Number("length", _every);
            _pan = Number("pan", 0);
            _force = Number("force", 0.8f);
            _within = Number("within", 0);
            var notes = node["notes"]?.String().Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? ["c4"];
            // With "times", the notes are a stock to pick from at random; without it, they are a
            // sequence.
            if (node["times"] is { } times) Scatter(notes, times.Int(), Number("at", 0), Number("over", 0.5f));
            else Row(notes, Number("at", 0));
        }

        float Number(string name, float otherwise) => _node.Get(name, n => n.Float(), otherwise);

        /// <summary>One note after the other; "_" holds the one before, "." is silence.</summary>
        void Row(string[] notes, float at)
        {
            // With the default 0.08 s, "c4 _ . e4" gives c4 at 0 for 0.16 s and e4 at 0.24 s. The
            // turn moves on only with notes that sound, so holds and rests do not skip an
            // instrument.
            for (int i = 0, turn = 0; i < notes.Length; i++)
            {
                // A hold was already counted by the note before it; one at the start or after a
                // rest has nothing to hold and stays silent.
                if (notes[i] is "." or "_") continue;
                var held = 0;
                while (i + held + 1 < notes.Length && notes[i + held + 1] == "_") held++;
                Add(notes[i], turn++, at + i * _every, _length + held * _every, _pan, _force);
            }
        }

        /// <summary>Many small sounds at random, dense at first: splinters, drops, coins.</summary>
        void Scatter(string[] notes, int count, float at, float over)
        {
            var chance = _effect._chance;
            for (var i = 0; i < count; i++)
            {
                // Each sound falls at random within its own equal part of the span, so shares rise
                // from 0 to below 1 without large gaps.
                var share = (i + chance.NextSingle()) / count;
                // The power crowds sounds towards the start: over 0.5 s, a share of 0.25 lands at
                // 0.0625 s. Pan strays by up to 0.6 to either side, force sinks towards 40 percent
                // with a random cut of up to 40 percent more, and pitch strays by up to "within"
                // semitones.
                Add(notes[chance.Next(notes.Length)], i, at + over * MathF.Pow(share, 1.5f), _length, _pan + (chance.NextSingle() - 0.5f) * 1.2f,
                    _force * (1 - 0.6f * share) * (0.6f + 0.4f * chance.NextSingle()), (chance.NextSingle() - 0.5f) * 2 * _within);
            }
        }

        /// <summary>"c4", "c4+e4" together, "c4>c5" sliding.</summary>
        void Add(string text, int turn, float at, float length, float pan, float force, float off = 0)
        {
            // Notes joined by "+" share one turn, so the same instrument plays the whole chord.
            foreach (var note in text.Split('+'))
            {
                var ends = note.Split('>');
                var from = ReadPitch(ends[0]);
                // The slide is a distance in semitones, 12 for "c4>c5", so raising the effect
                // moves both ends alike.
                var glide = ends.Length > 1 ? ReadPitch(ends[1]) - from : 0;
                _tones[turn % _tones.Length].Add(new((int)(at * Wave.Rate), from + _effect._up + off, (int)(length * Wave.Rate), force,
                    Math.Clamp(pan, -1, 1), _effect._chance, glide));
            }
        }

        /// <summary>c4 is 60.</summary>
        int ReadPitch(string text) =>
            text.Length > 1 && char.IsAsciiDigit(text[^1]) ? Key.ReadNote(text[..^1], _node) + 12 * (text[^1] - '0' + 1) : throw _node.Error($"'{text}' is no note; write c4 or f#5.");
    }
}
