namespace Packer;

/// <summary>One player of a piece: which instrument, where it stands, and what it does when nothing else is written.</summary>
sealed class Part
{
    public string Name { get; }
    public Instrument Instrument { get; }

    /// <summary>What it plays over the chords, again and again. Without one it plays melodies.</summary>
    public Node? Pattern { get; }

    /// <summary>The part whose melody it plays as well.</summary>
    public string? Copy { get; }

    /// <summary>It takes the note of the chord below each note of that melody.</summary>
    public bool Under { get; }

    /// <summary>In decibels for the ear.</summary>
    public float Volume { get; }
    public float Room { get; }
    public float Pan { get; }

    /// <summary>Where its notes begin: 4 is the octave above middle C.</summary>
    public float Octave { get; }

    /// <summary>Seconds from string to string of a chord.</summary>
    public float Strum { get; }

    public Part(string name, Node node)
    {
        node.Allow("play", "pattern", "copy", "under", "volume", "room", "pan", "octave", "strum");
        Name = name;
        Instrument = Instruments.Find(node["play"] ?? throw node.Error("'play' is missing."));
        Pattern = node["pattern"];
        Under = node["under"] != null;
        Copy = (node["copy"] ?? node["under"])?.String();
        Volume = node.Get("volume", n => n.Float(), 0);
        Room = node.Get("room", n => n.Float(), 0.2f);
        Pan = node.Get("pan", n => n.Float(), 0);
        Octave = node.Get("octave", n => n.Float(), 4);
        Strum = node.Get("strum", n => n.Float(), 0.008f);
    }
}
