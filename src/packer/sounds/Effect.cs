namespace Packer;

/// <summary>A short sound made of layers, each an instrument with a few notes.</summary>
sealed class Effect
{
    readonly Node _node;
    readonly IReadOnlyList<Node> _layers;
    readonly Random _chance = new(1);

    /// <summary>Layers alone, or { layers, volume, room }.</summary>
    public Effect(Node node)
    {
        _node = node;
        if (!node.IsList) node.Allow("layers", "volume", "room", "use", "up");
        _layers = node.IsList ? node.Items : node["layers"]?.Items ?? throw node.Error("'layers' are missing.");
    }

    public Wave Play(float up, float louder)
    {
        var room = _node.Get("room", n => n.Float(), 0.6f);
        return Master.Effect(Line.Play(_layers.Select(l => ReadLayer(l, up)), room, Loudness.OfEffect), louder + _node.Get("volume", n => n.Float(), 0));
    }

    Line ReadLayer(Node layer, float up)
    {
        layer.Allow("play", "notes", "every", "length", "at", "volume", "pan", "room", "force", "times", "over", "within");
        var instrument = Instruments.Find(layer["play"] ?? throw layer.Error("'play' is missing."));
        var tones = new List<Tone>();
        var notes = layer["notes"]?.String().Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? ["c4"];
        var every = layer.Get("every", n => n.Float(), 0.08f);
        var length = layer.Get("length", n => n.Float(), every);
        var (at, pan, force) = (layer.Get("at", n => n.Float(), 0), layer.Get("pan", n => n.Float(), 0), layer.Get("force", n => n.Float(), 0.8f));
        if (layer["times"] is { } times) Scatter(times.Int());
        else
            for (var i = 0; i < notes.Length; i++) Add(notes[i], at + i * every, pan, force);
        return new(instrument, tones, layer.Get("volume", n => n.Float(), 0), layer.Get("room", n => n.Float(), 0.15f));

        // Many small sounds at random, dense at first: splinters, drops, coins.
        void Scatter(int count)
        {
            var (over, within) = (layer.Get("over", n => n.Float(), 0.5f), layer.Get("within", n => n.Float(), 0));
            for (var i = 0; i < count; i++)
            {
                var share = (i + _chance.NextSingle()) / count;
                Add(notes[_chance.Next(notes.Length)], at + over * share * share, pan + (_chance.NextSingle() - 0.5f) * 1.2f,
                    force * (1 - 0.6f * share) * (0.6f + 0.4f * _chance.NextSingle()), (_chance.NextSingle() - 0.5f) * 2 * within);
            }
        }

        void Add(string text, float seconds, float place, float strength, float off = 0)
        {
            if (text == ".") return;
            foreach (var note in text.Split('+'))
            {
                var ends = note.Split('>');
                var from = ReadPitch(ends[0], layer);
                var glide = ends.Length > 1 ? ReadPitch(ends[1], layer) - from : 0;
                tones.Add(new((int)(seconds * Wave.Rate), from + up + off, (int)(length * Wave.Rate), strength, Math.Clamp(place, -1, 1), _chance, glide));
            }
        }
    }

    /// <summary>"c5", "f#4": 60 is c4.</summary>
    static int ReadPitch(string text, Node node) =>
        text.Length > 1 && char.IsAsciiDigit(text[^1]) ? Key.ReadNote(text[..^1], node) + 12 * (text[^1] - '0' + 1) : throw node.Error($"'{text}' is no note; write c4 or f#5.");
}
