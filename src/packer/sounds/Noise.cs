namespace Packer;

/// <summary>Breath, brushes, shakers, splashes: noise through a filter that may move while it sounds.</summary>
sealed class Noise : Instrument
{
    /// <summary>The pitch around which it ends, where that is another.</summary>
    public float EndHertz { get; init; }

    /// <summary>0 is wide open, 1 almost a whistle.</summary>
    public float Sharpness { get; init; } = 0.3f;
    public float Attack { get; init; } = 0.002f;

    /// <summary>Seconds until it has faded; 0 for as long as the note is held.</summary>
    public float Fade { get; init; }

    /// <summary>Takes the edge off: nothing here hisses above 10 kHz.</summary>
    const float Softness = 0.6f;

    /// <summary>The filter is moved once in so many frames.</summary>
    const int Stride = 32;

    public override void Play(in Tone tone, Wave to)
    {
        var (pitch, change) = (PitchOf(tone), (EndHertz > 0 ? EndHertz / Hertz : 1) * MathF.Pow(2, tone.Glide / 12));
        Burst(tone, to, tone.Force, pitch, Sharpness, Attack, Fade > 0 ? Fade : tone.Seconds, pitch * change);
    }

    public static void Burst(in Tone tone, Wave to, float level, float hertz, float sharpness, float attack, float fade, float endHertz = 0)
    {
        var frames = (int)((attack + fade) * Wave.Rate);
        to.Open(tone.At, frames, out var left, out var right);
        var (leftFilter, rightFilter) = (new Filter(), new Filter());
        var random = new FastNoise(tone.Chance.Next());
        var (pitch, change) = (hertz, endHertz > 0 ? MathF.Pow(endHertz / hertz, (float)Stride / frames) : 1);
        var (attackFrames, narrow) = (attack * Wave.Rate, 2 - 1.95f * sharpness);
        var (softLeft, softRight, leftGain, rightGain) = (0f, 0f, tone.LeftGain, tone.RightGain);
        level *= MathF.Sqrt(0.3f + sharpness * 3);
        for (var i = 0; i < frames; i++)
        {
            var share = i < attackFrames ? i / attackFrames : 1 - (i - attackFrames) / (frames - attackFrames);
            var gain = level * share * share;
            // Both ears hear much the same, and a little of their own.
            var (both, own) = (random.Next(), random.Next() * 0.5f);
            if (i % Stride == 0)
            {
                leftFilter.Tune(pitch, narrow);
                rightFilter.Tune(pitch, narrow);
                pitch *= change;
            }
            softLeft += (leftFilter.Band(both + own) - softLeft) * Softness;
            softRight += (rightFilter.Band(both - own) - softRight) * Softness;
            left[i] += gain * leftGain * softLeft;
            right[i] += gain * rightGain * softRight;
        }
    }
}

/// <summary>White noise from a seed, the same on every machine.</summary>
struct FastNoise(int seed)
{
    uint _state = (uint)seed | 1;

    /// <summary>Between -1 and 1.</summary>
    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (int)_state * (1f / int.MaxValue);
    }
}

/// <summary>A filter that can be tuned while it runs, and gives the low, the middle and the high part of a sound.</summary>
struct Filter
{
    float _a, _b, _g, _k, _share;

    /// <param name="width">2 lets much around the pitch pass, 0.05 almost nothing else.</param>
    public void Tune(float hertz, float width)
    {
        _g = MathF.Tan(MathF.PI * Math.Min(hertz, 0.45f * Wave.Rate) / Wave.Rate);
        _k = width;
        _share = 1 / (1 + _g * (_g + _k));
    }

    (float Low, float Band) Pass(float x)
    {
        var band = (_g * (x - _b) + _a) * _share;
        var low = _b + _g * band;
        (_a, _b) = (2 * band - _a, 2 * low - _b);
        return (low, band);
    }

    public float Band(float x) => Pass(x).Band * _k;
    public float Low(float x) => Pass(x).Low;

    public float High(float x)
    {
        var (low, band) = Pass(x);
        return x - low - _k * band;
    }
}
