namespace Packer;

/// <summary>What sounds as long as it is fed: flutes, reeds, bowed strings, voices. All harmonics move together, as breath or bow drive them.</summary>
sealed class Held : Instrument
{
    /// <summary>One swing is kept in a table. Where in it a player is tells a whole number that begins anew by itself: its first bits are the place.</summary>
    const int TableBits = 11, TableSize = 1 << TableBits, Rest = 32 - TableBits;

    /// <summary>A range of pitches that a throat or body lets through.</summary>
    public readonly record struct Formant(float Hertz, float Width, float Level);

    /// <summary>How loud each harmonic is when it is played fully. A single player who plays softly is mellower.</summary>
    public required float[] Harmonics { get; init; }

    /// <summary>A vowel, and the one that it turns into while the note lasts.</summary>
    public Formant[]? Vowel { get; init; }
    public Formant[]? EndVowel { get; init; }

    public float Attack { get; init; } = 0.06f;
    public float Release { get; init; } = 0.12f;

    /// <summary>How far the loudness sinks while the note is held, within about a second.</summary>
    public float Sinking { get; init; } = 0.2f;

    /// <summary>Cents up and down, and times a second; it begins when the note has settled.</summary>
    public (float Cents, float Rate) Vibrato { get; init; } = (10, 5.2f);

    /// <summary>Cents below, from which the note is reached.</summary>
    public float Scoop { get; init; }

    public float Breath { get; init; }

    /// <summary>So many players, who are so many cents apart.</summary>
    public (int Count, float Cents) Players { get; init; } = (1, 0);
    public float Width { get; init; }

    public override void Play(in Tone tone, Wave to)
    {
        var frames = tone.Frames + (int)(Release * Wave.Rate);
        var highest = tone.Hertz * MathF.Pow(2, Math.Max(0, tone.Glide) / 12);
        var table = MakeTable(highest, Vowel, Vowel == null && Players.Count == 1 ? 1.6f : 1);
        var endTable = EndVowel != null || Vowel == null && Players.Count == 1 ? MakeTable(highest, EndVowel, 1) : table;
        for (var player = 0; player < Players.Count; player++)
        {
            var place = Players.Count == 1 ? 0 : 2f * player / (Players.Count - 1) - 1;
            var own = tone with { Pan = Math.Clamp(tone.Pan + place * Width, -1, 1), Pitch = tone.Pitch + place * Players.Cents / 100 };
            Sound(own, to, frames, table, endTable, tone.Force / MathF.Sqrt(Players.Count));
        }
        if (Breath > 0)
            Noise.Burst(tone, to, Breath * tone.Force, tone.Hertz * 2, 0.6f, Attack, tone.Seconds + Release - Attack);
    }

    void Sound(in Tone tone, Wave to, int frames, float[] table, float[] endTable, float force)
    {
        to.Open(tone.At, frames, out var left, out var right);
        var (attack, release, leftGain, rightGain) = (Attack * Wave.Rate, Release * Wave.Rate, tone.LeftGain, tone.RightGain);
        var phase = (uint)tone.Chance.Next();
        var (wobble, wobbling) = (tone.Chance.NextSingle() * MathF.Tau, MathF.Tau * Vibrato.Rate * (0.95f + 0.1f * tone.Chance.NextSingle()) / Wave.Rate);
        const int stride = 32;
        for (var start = 0; start < frames; start += stride)
        {
            // Pitch and loudness move slowly: it is enough to look at them now and then.
            var seconds = (float)start / Wave.Rate;
            var cents = Vibrato.Cents * Trembling(start) - Scoop * MathF.Exp(-seconds * 30) + tone.Glide * 100 * Math.Min(1, (float)start / tone.Frames);
            var step = (uint)(tone.Hertz * Math.Pow(2, cents / 1200) / Wave.Rate * uint.MaxValue);
            var (gain, next) = (force * Loudness(start), force * Loudness(start + stride));
            var morph = Vowel == null ? Math.Min(1, gain * 1.1f) : Math.Min(1, (float)start / tone.Frames);
            var change = (next - gain) / stride;
            for (var i = start; i < Math.Min(start + stride, frames); i++)
            {
                var (index, share) = ((int)(phase >> Rest), (phase & (1u << Rest) - 1) * (1f / (1u << Rest)));
                var sample = Between(table, index, share);
                if (table != endTable) sample += (Between(endTable, index, share) - sample) * morph;
                left[i] += sample * gain * leftGain;
                right[i] += sample * gain * rightGain;
                gain += change;
                phase += step;
            }
        }
        return;

        float Trembling(int frame) => Math.Clamp(((float)frame / Wave.Rate - 0.15f) * 3, 0, 1) * MathF.Sin(wobble + wobbling * frame);

        float Loudness(int frame)
        {
            var rise = Math.Clamp(frame / attack, 0, 1);
            var fall = Math.Clamp((frames - frame) / release, 0, 1);
            var held = 1 - Sinking + Sinking * MathF.Exp(-2f * frame / Wave.Rate) + 0.006f * Vibrato.Cents * Trembling(frame);
            return Ease.InOut(rise) * fall * fall * held;
        }
    }

    static float Between(float[] table, int index, float share) => table[index] + (table[index + 1] - table[index]) * share;

    /// <summary>One swing of the sound, with only those harmonics that can be heard.</summary>
    float[] MakeTable(float hertz, Formant[]? vowel, float mellow)
    {
        var table = new float[TableSize + 1];
        for (var h = 1; h <= Harmonics.Length && h * hertz < 16000; h++)
        {
            var level = MathF.Pow(Harmonics[h - 1], mellow);
            if (vowel != null) level *= Openness(vowel, hertz, h);
            // The hands of the harmonics begin at different places, which keeps the sum from peaking.
            var (turn, hand) = (Complex.Exp(new Complex(0, Math.Tau * h / TableSize)), Complex.FromPolarCoordinates(level, h * h * 0.7));
            for (var i = 0; i <= TableSize; i++, hand *= turn) table[i] += (float)hand.Imaginary;
        }
        return table;
    }

    /// <summary>How much of a harmonic is let through. A high note lifts the lowest range up to itself, as singers do by opening their mouths: else only a whistle is left.</summary>
    static float Openness(Formant[] vowel, float hertz, int harmonic)
    {
        var open = 0f;
        for (var i = 0; i < vowel.Length; i++)
        {
            var middle = i == 0 ? Math.Max(vowel[i].Hertz, hertz) : vowel[i].Hertz;
            open += vowel[i].Level / (1 + MathF.Pow((harmonic * hertz - middle) / vowel[i].Width, 2));
        }
        return open;
    }
}
