namespace Packer;

/// <summary>The notes that a piece is made of. Degrees and chords are counted from its first note, so that a piece can be moved by changing its key.</summary>
sealed class Key
{
    static readonly int[] Major = [0, 2, 4, 5, 7, 9, 11], Minor = [0, 2, 3, 5, 7, 8, 10];

    readonly int[] _scale;

    /// <summary>In semitones above C.</summary>
    public int Tonic { get; }

    /// <summary>Written as "F", "Bb" or "A minor".</summary>
    public Key(Node node)
    {
        var words = node.String().Split(' ');
        _scale = words switch { [_] or [_, "major"] => Major, [_, "minor"] => Minor, _ => throw node.Error($"'{node.Text}' is no key.") };
        Tonic = ReadNote(words[0], node);
    }

    /// <summary>Semitones above C: "c", "f#", "Bb".</summary>
    public static int ReadNote(string text, Node node)
    {
        var letter = text.Length > 0 ? "c d ef g a b".IndexOf(char.ToLowerInvariant(text[0])) : -1;
        var sign = text.Length > 1 ? text[1..] switch { "#" => 1, "b" => -1, _ => 99 } : 0;
        return letter < 0 || sign == 99 ? throw node.Error($"'{text}' is no note.") : letter + sign;
    }

    /// <summary>Semitones above the first note, for any whole number of steps.</summary>
    public int Step(int steps) => _scale[(steps % 7 + 7) % 7] + 12 * (int)Math.Floor(steps / 7.0);

    /// <summary>"5", "3'" an octave higher, "7," lower, "4#", "7b".</summary>
    public int ReadDegree(string text, Node node)
    {
        if (text.Length == 0 || text[0] is < '1' or > '9') throw node.Error($"'{text}' is no degree of the scale; write 1 to 9, with ' or , for higher and lower octaves, # and b.");
        var semitones = Step(text[0] - '1');
        foreach (var sign in text.AsSpan(1))
            semitones += sign switch { '\'' => 12, ',' => -12, '#' => 1, 'b' => -1, _ => throw node.Error($"'{sign}' in '{text}' is unknown.") };
        return semitones;
    }
}

/// <summary>A chord, in semitones above the first note of the key.</summary>
sealed record Chord(int Root, int[] Tones, int Bass)
{
    static readonly string[] Numerals = ["vii", "iii", "vi", "iv", "ii", "v", "i"];
    static readonly int[] Degrees = [6, 2, 5, 3, 1, 4, 0];

    /// <summary>"I", "vi", "V7", "IVmaj7", "bVII", "iim7b5", "I/3" with another degree of the key in the bass. Small numerals are minor.</summary>
    public static Chord Read(string text, Key key, Node node)
    {
        var parts = text.Split('/');
        var flat = parts[0].StartsWith('b');
        var name = flat ? parts[0][1..] : parts[0];
        var numeral = Array.FindIndex(Numerals, n => name.StartsWith(n, StringComparison.OrdinalIgnoreCase));
        if (numeral < 0) throw node.Error($"'{text}' is no chord.");
        var minor = char.IsLower(name[0]);
        int[] tones = name[Numerals[numeral].Length..] switch
        {
            "" => minor ? [0, 3, 7] : [0, 4, 7],
            "7" => minor ? [0, 3, 7, 10] : [0, 4, 7, 10],
            "maj7" => [0, 4, 7, 11],
            "6" => minor ? [0, 3, 7, 9] : [0, 4, 7, 9],
            "9" => minor ? [0, 3, 7, 10, 14] : [0, 4, 7, 10, 14],
            "add9" => minor ? [0, 3, 7, 14] : [0, 4, 7, 14],
            "sus4" => [0, 5, 7],
            "7sus4" => [0, 5, 7, 10],
            "sus2" => [0, 2, 7],
            "dim" => [0, 3, 6],
            "dim7" => [0, 3, 6, 9],
            "m7b5" => [0, 3, 6, 10],
            "aug" => [0, 4, 8],
            var other => throw node.Error($"'{other}' in the chord '{text}' is unknown."),
        };
        var root = key.Step(Degrees[numeral]) - (flat ? 1 : 0);
        return new(root, tones, parts.Length > 1 ? key.ReadDegree(parts[1], node) : root);
    }

    /// <summary>All its notes within the octave that begins at this pitch, the lowest first: neighbouring chords then lie close together.</summary>
    public int[] Voicing(int tonic, int from) => [.. Tones.Select(t => from + ((tonic + Root + t - from) % 12 + 12) % 12).Distinct().Order()];

    /// <summary>Counted from the chord's root: 1, 3, 5 and 7 are its own notes, 8 its octave, the others are of the key.</summary>
    public int Degree(int number, Key key)
    {
        if (number >= 8) return 12 + Degree(number - 7, key);
        if (number % 2 == 1 && number / 2 < Tones.Length) return Root + Tones[number / 2];
        // The step of the key that lies nearest to the root.
        var root = Enumerable.Range(0, 7).MinBy(s => Math.Abs(key.Step(s) - Root));
        return key.Step(root + number - 1);
    }
}
