namespace Packer;

/// <summary>A pure tone that slides to its pitch as it is struck: down for drums, up for drops and bubbles.</summary>
sealed class Bent : Instrument
{
    /// <summary>Where it begins, as a multiple of its pitch, and in how many seconds most of the way is done.</summary>
    public (float Ratio, float Seconds) From { get; init; } = (1, 0.03f);

    public float Attack { get; init; } = 0.002f;
    public float Fade { get; init; } = 0.2f;

    /// <summary>How much of the octave above goes with it.</summary>
    public float Octave { get; init; }

    /// <summary>Loudness, pitch in Hz and seconds of the stroke itself.</summary>
    public (float Level, float Hertz, float Seconds) Knock { get; init; }

    public override void Play(in Tone tone, Wave to)
    {
        var goal = PitchOf(tone);
        var frames = (int)((Attack + Fade) * Wave.Rate);
        to.Open(tone.At, frames, out var left, out var right);
        var (phase, away, nearer) = (0f, From.Ratio - 1, MathF.Exp(-1 / (From.Seconds * Wave.Rate)));
        var climb = MathF.Pow(2, tone.Glide / 12 / frames);
        var (attack, leftGain, rightGain) = (Attack * Wave.Rate, tone.LeftGain, tone.RightGain);
        for (var i = 0; i < frames; i++)
        {
            var share = i < attack ? i / attack : 1 - (i - attack) / (frames - attack);
            var sample = tone.Force * share * share * (MathF.Sin(phase) + Octave * MathF.Sin(2 * phase));
            left[i] += sample * leftGain;
            right[i] += sample * rightGain;
            phase += MathF.Tau * goal * (1 + away) / Wave.Rate;
            if (phase > MathF.Tau) phase -= MathF.Tau;
            away *= nearer;
            goal *= climb;
        }
        if (Knock.Level > 0) Noise.Burst(tone, to, Knock.Level * tone.Force, Knock.Hertz, 0.5f, 0.001f, Knock.Seconds);
    }
}
