using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Packer;

/// <summary>
/// What rings after a stroke or a pluck: bars, tines, bells, strings, skins. It is a handful of pure tones, each with a pitch of
/// its own, that die away at their own pace, and the short knock of what struck it.
/// </summary>
sealed class Struck : Instrument
{
    /// <summary>A tone that is part of the sound: its pitch as a multiple of the lowest, how loud, and how long it rings compared to the lowest.</summary>
    public readonly record struct Partial(float Ratio, float Level, float Ring);

    public required Partial[] Partials { get; init; }

    /// <summary>Seconds until the lowest tone has faded to a thousandth, at 440 Hz; lower ones ring longer.</summary>
    public float Ring { get; init; } = 1;

    /// <summary>How much longer low notes ring than high ones: 0 all alike, 1 twice as long an octave down.</summary>
    public float LowRing { get; init; } = 0.6f;

    /// <summary>Seconds of the onset.</summary>
    public float Attack { get; init; } = 0.002f;

    /// <summary>How much of the high partials goes when it is struck softly.</summary>
    public float Softness { get; init; } = 0.6f;

    /// <summary>Seconds in which it is silenced when the note ends; 0 lets it ring.</summary>
    public float Damping { get; init; }

    /// <summary>Two sources that are so many cents apart beat warmly.</summary>
    public float Beating { get; init; }

    /// <summary>How far the partials are spread between the ears.</summary>
    public float Width { get; init; } = 0.25f;

    /// <summary>Loudness, pitch in Hz and seconds of the knock.</summary>
    public (float Level, float Hertz, float Seconds) Knock { get; init; }

    public override void Play(in Tone tone, Wave to)
    {
        var (lowest, force) = (PitchOf(tone), MathF.Pow(tone.Force, 1.5f));
        var side = 1;
        foreach (var partial in Partials)
        {
            var hertz = lowest * partial.Ratio;
            if (hertz > 17000) continue;
            var level = partial.Level * force * MathF.Pow(Math.Min(tone.Force, 1), Softness * (partial.Ratio - 1));
            var seconds = Ring * partial.Ring * MathF.Pow(440 / lowest, LowRing);
            var pan = Math.Clamp(tone.Pan + (partial.Ratio > 1 || Beating > 0 ? side * Width : 0), -1, 1);
            side = -side;
            if (Beating > 0)
            {
                var apart = MathF.Pow(2, Beating / 2400);
                Sound(tone with { Pan = pan }, to, hertz * apart, level * 0.8f, seconds);
                Sound(tone with { Pan = 2 * tone.Pan - pan }, to, hertz / apart, level * 0.25f, seconds * 0.9f);
            }
            else Sound(tone with { Pan = pan }, to, hertz, level, seconds);
        }
        if (Knock.Level > 0)
            Noise.Burst(tone, to, Knock.Level * tone.Force * tone.Force, Knock.Hertz * (HasNotes ? MathF.Pow(lowest / 440, 0.3f) : 1), 0.8f, 0.001f, Knock.Seconds);
    }

    /// <summary>
    /// A pure tone is a hand that turns and shrinks a little with each frame. Eight frames are computed at once: eight hands, one
    /// behind the other, that all turn eight steps at a time.
    /// </summary>
    void Sound(in Tone tone, Wave to, float hertz, float level, float seconds)
    {
        const int lanes = 8;
        var frames = (int)(seconds * Wave.Rate * 1.2f);
        var release = Damping > 0 ? tone.Frames : int.MaxValue;
        if (Damping > 0) frames = Math.Min(frames, tone.Frames + (int)(Damping * 1.2f * Wave.Rate));
        frames = (frames + lanes - 1) & -lanes;
        to.Open(tone.At, frames, out var leftSamples, out var rightSamples);
        var left = MemoryMarshal.Cast<float, Vector256<float>>(leftSamples);
        var right = MemoryMarshal.Cast<float, Vector256<float>>(rightSamples);
        var (leftGain, rightGain) = (Vector256.Create(tone.LeftGain), Vector256.Create(tone.RightGain));
        var step = new Complex(-6.9 / (seconds * Wave.Rate), 2 * Math.PI * hertz / Wave.Rate);
        Span<float> x = stackalloc float[lanes], y = stackalloc float[lanes];
        for (var i = 0; i < lanes; i++)
        {
            var hand = level * Complex.Exp(step * i);
            (x[i], y[i]) = ((float)hand.Real, (float)hand.Imaginary);
        }
        var (handX, handY) = (Vector256.Create<float>(x), Vector256.Create<float>(y));
        var turn = Complex.Exp(step * lanes);
        var (turnX, turnY) = (Vector256.Create((float)turn.Real), Vector256.Create((float)turn.Imaginary));

        var attack = Math.Max(1, (int)(Attack * Wave.Rate) / lanes);
        for (var i = 0; i < left.Length; i++)
        {
            var now = handY;
            if (i < attack) now *= Rise((Lanes + Vector256.Create((float)i * lanes)) / (attack * lanes));
            if (i * lanes == release / lanes * lanes)
            {
                // From here on the hand shrinks faster.
                var damp = MathF.Exp(-6.9f * lanes / (Damping * Wave.Rate));
                turnX *= damp;
                turnY *= damp;
            }
            left[i] += now * leftGain;
            right[i] += now * rightGain;
            (handX, handY) = (handX * turnX - handY * turnY, handX * turnY + handY * turnX);
        }
    }

    static readonly Vector256<float> Lanes = Vector256.Create(0f, 1, 2, 3, 4, 5, 6, 7);

    static Vector256<float> Rise(Vector256<float> share) => share * share * (Vector256.Create(3f) - 2 * share);

    /// <summary>The partials of a string that is plucked at a part of its length; the higher ones die sooner.</summary>
    public static Partial[] String(int count, float pluckedAt, float dullness, float fading, float stiffness = 0.0001f)
    {
        var partials = new Partial[count];
        for (var i = 0; i < count; i++)
        {
            var n = i + 1;
            partials[i] = new(n * MathF.Sqrt(1 + stiffness * n * n), MathF.Abs(MathF.Sin(MathF.PI * n * pluckedAt)) / MathF.Pow(n, dullness), 1 / (1 + fading * i));
        }
        return partials;
    }
}
