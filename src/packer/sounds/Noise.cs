namespace Packer;

/// <summary>Breath, brushes, shakers, splashes: noise through a filter that may move while it sounds.</summary>
sealed class Noise : Instrument
{
    /// <summary>Around which pitch it sounds, at the beginning and at the end.</summary>
    public required float Hertz { get; init; }
    public float EndHertz { get; init; }

    /// <summary>0 is wide open, 1 almost a whistle.</summary>
    public float Sharpness { get; init; } = 0.3f;
    public float Attack { get; init; } = 0.002f;

    /// <summary>Seconds until it has faded; 0 for as long as the note is held.</summary>
    public float Fade { get; init; }
    public float Level { get; init; } = 1;

    /// <summary>Takes the edge off: nothing here hisses above 10 kHz.</summary>
    const float Softness = 0.6f;

    public override void Play(in Tone tone, Wave to)
    {
        var tuning = MathF.Pow(2, (tone.Pitch - 60) / 12);
        var end = (EndHertz > 0 ? EndHertz : Hertz) * MathF.Pow(2, tone.Glide / 12);
        Burst(tone, to, Level * tone.Force, Hertz * tuning, Sharpness, Attack, Fade > 0 ? Fade : tone.Seconds, end * tuning);
    }

    public static void Burst(in Tone tone, Wave to, float level, float hertz, float sharpness, float attack, float fade, float endHertz = 0)
    {
        var frames = (int)((attack + fade) * Wave.Rate);
        to.Open(tone.At, frames, out var left, out var right);
        var (leftFilter, rightFilter) = (new Filter(), new Filter());
        var random = new FastNoise(tone.Chance.Next());
        var (pitch, change) = (hertz, endHertz > 0 ? MathF.Pow(endHertz / hertz, 1f / frames) : 1);
        var (attackFrames, narrow) = (attack * Wave.Rate, 2 - 1.95f * sharpness);
        var (softLeft, softRight) = (0f, 0f);
        level *= MathF.Sqrt(0.3f + sharpness * 3);
        for (var i = 0; i < frames; i++)
        {
            var share = i < attackFrames ? i / attackFrames : 1 - (i - attackFrames) / (frames - attackFrames);
            var gain = level * share * share;
            // Both ears hear much the same, and a little of their own.
            var (both, own) = (random.Next(), random.Next() * 0.5f);
            leftFilter.Tune(pitch, narrow);
            rightFilter.Tune(pitch, narrow);
            softLeft += (leftFilter.Band(both + own) - softLeft) * Softness;
            softRight += (rightFilter.Band(both - own) - softRight) * Softness;
            left[i] += gain * tone.LeftGain * softLeft;
            right[i] += gain * tone.RightGain * softRight;
            pitch *= change;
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
    float _a, _b, _g, _k, _hertz;

    /// <param name="width">2 lets much around the pitch pass, 0.05 almost nothing else.</param>
    public void Tune(float hertz, float width)
    {
        if (hertz == _hertz && width == _k) return;
        _g = MathF.Tan(MathF.PI * Math.Min(hertz, 0.45f * Wave.Rate) / Wave.Rate);
        (_k, _hertz) = (width, hertz);
    }

    (float Low, float Band) Pass(float x)
    {
        var band = (_g * (x - _b) + _a) / (1 + _g * (_g + _k));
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
