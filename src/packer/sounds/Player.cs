namespace Packer;

/// <summary>Plays one part through one section, as people do: never quite on the beat, and each note a little different.</summary>
sealed class Player(Score score, Section section, Part part, int firstBar, List<Tone> tones)
{
    /// <summary>Seconds by which a note misses its time at most.</summary>
    const double Looseness = 0.007;

    /// <summary>A note makes way for the next one.</summary>
    const float Held = 0.95f;

    int Octave => (int)(12 * (part.Octave + 1));

    public void Play()
    {
        if (section.Find(part.Name) is { } own)
        {
            if (part.Pattern == null) PlayMelody(own);
            else if (own.Signs.Count > 0) PlayPattern(own);
        }
        else if (part.Copy != null && section.Find(part.Copy) is { } other) PlayMelody(other);
        else if (part.Pattern != null)
        {
            var pattern = new Notation(part.Pattern);
            PlayPattern(new(part.Pattern, pattern.Signs, pattern.Bars));
        }
    }

    void PlayMelody(Section.Written line)
    {
        foreach (var sign in line.Signs)
        {
            var (text, force) = ReadForce(sign.Text);
            foreach (var degree in text.Split('+'))
            {
                var pitch = score.Key.Tonic + Octave + score.Key.ReadDegree(degree, line.At);
                Add(sign, part.Under ? Below(pitch, section.ChordAt(sign.At)) : pitch, force);
            }
        }
    }

    /// <summary>The nearest note of the chord that is at least a third lower.</summary>
    int Below(int pitch, Chord chord)
    {
        for (var below = pitch - 3; ; below--)
            foreach (var tone in chord.Tones)
                if ((below - score.Key.Tonic - chord.Root - tone) % 12 == 0) return below;
    }

    /// <summary>Over and over to the end of the section, with the chords as they come. What is held follows them to the next chord.</summary>
    void PlayPattern(Section.Written line)
    {
        for (var start = 0; start < section.Bars; start += line.Bars)
            foreach (var written in line.Signs)
            {
                var sign = written with { At = start + written.At };
                for (var end = Math.Min(sign.End, section.Bars); sign.At < end - 1e-6;)
                {
                    var change = part.Instrument.HasNotes ? Math.Min(section.NextChange(sign.At), end) : end;
                    PlayOverChord(sign with { Length = change - sign.At }, line.At);
                    sign = sign with { At = change, Text = char.IsAsciiDigit(sign.Text[0]) ? "1" : sign.Text };
                }
            }
    }

    /// <summary>
    /// "x" strums the chord and "u" strums it back, a to g are its notes from the lowest, numbers count from its root; "1" is the
    /// bass, also where that is another note.
    /// </summary>
    void PlayOverChord(Sign sign, Node at)
    {
        var chord = section.ChordAt(sign.At);
        var (text, force) = ReadForce(sign.Text);
        foreach (var one in text.Split('+'))
        {
            var shift = 12 * (one.Count(c => c == '\'') - one.Count(c => c == ','));
            switch (one[0])
            {
                case 'x' or 'u' when !part.Instrument.HasNotes: Add(sign, Octave + shift, force); break;
                case 'x' or 'u': Strum(sign, chord.Voicing(score.Key.Tonic, Octave), shift, force, one[0] == 'u'); break;
                case >= 'a' and <= 'g':
                    var (notes, number) = (chord.Voicing(score.Key.Tonic, Octave), one[0] - 'a');
                    Add(sign, notes[number % notes.Length] + 12 * (number / notes.Length) + shift, force);
                    break;
                case >= '1' and <= '9':
                    var root = ((score.Key.Tonic + chord.Root - Octave) % 12 + 12) % 12 + Octave;
                    var degree = one[0] == '1' ? chord.Bass : chord.Degree(one[0] - '0', score.Key);
                    Add(sign, root + degree - chord.Root + shift, force);
                    break;
                default: throw at.Error($"'{sign.Text}' is unknown in a pattern.");
            }
        }
    }

    void Strum(Sign sign, int[] notes, int shift, float force, bool back)
    {
        for (var i = 0; i < notes.Length; i++)
            Add(sign, notes[i] + shift, force / MathF.Sqrt(notes.Length), part.Strum * (back ? notes.Length - 1 - i : i));
    }

    /// <summary>"!" is louder, "?" softer.</summary>
    static (string Text, float Force) ReadForce(string text) => text[^1] switch { '!' => (text[..^1], 1), '?' => (text[..^1], 0.55f), _ => (text, 0.8f) };

    void Add(Sign sign, float pitch, float force, float later = 0)
    {
        var (from, to) = (score.FrameOf(firstBar + sign.At), score.FrameOf(firstBar + sign.End));
        var chance = score.Chance;
        var missed = (chance.NextDouble() + chance.NextDouble() - 1) * Looseness + later;
        force *= (0.94f + 0.12f * chance.NextSingle()) * Accent(sign.At);
        tones.Add(new(Math.Max(0, from + (int)(missed * Wave.Rate)), pitch + (chance.NextSingle() - 0.5f) * 0.04f, Math.Max(1, (int)((to - from) * Held)), force, part.Pan, chance));
    }

    /// <summary>The first beat weighs most, then the middle of the bar; what falls between beats is lightest.</summary>
    float Accent(double at)
    {
        var beat = (at - Math.Floor(at + 1e-6)) * score.BeatsInBar;
        if (beat < 0.01) return 1.08f;
        if (Math.Abs(beat - Math.Round(beat)) > 0.01) return 0.88f;
        return Math.Abs(beat - score.BeatsInBar / 2) < 0.01 ? 1 : 0.94f;
    }
}
