namespace Packer;

/// <summary>The last hand on a clip: evens out its loudness and brings it to that of the others.</summary>
static class Master
{
    /// <summary>Decibels below full scale, for the ear. Effects stand out from the music, which leaves room for many at once.</summary>
    const float MusicLoudness = -25, EffectLoudness = -17;

    const float Peak = 0.7f;

    public static Wave Loop(Wave wave, int frames, float volume)
    {
        wave.FoldAt(frames);
        Clean(wave, twice: true);
        Even(wave, twice: true);
        return Level(wave, MusicLoudness + volume - Loudness.OfMusic(wave));
    }

    public static Wave Once(Wave wave, float volume)
    {
        Clean(wave, twice: false);
        Even(wave, twice: false);
        Trim(wave);
        return Level(wave, MusicLoudness + 2 + volume - Loudness.OfMusic(wave));
    }

    public static Wave Effect(Wave wave, float volume)
    {
        Clean(wave, twice: false);
        Trim(wave);
        return Level(wave, EffectLoudness + volume - Loudness.OfEffect(wave));
    }

    public static Wave LoopEffect(Wave wave, int frames, float volume)
    {
        wave.FoldAt(frames);
        Clean(wave, twice: true);
        return Level(wave, EffectLoudness + volume - Loudness.OfEffect(wave));
    }

    /// <summary>Takes away what lies below all notes. A loop is gone through twice, so that its beginning knows its end.</summary>
    static void Clean(Wave wave, bool twice)
    {
        Clean(wave.Left);
        Clean(wave.Right);

        void Clean(Span<float> ear)
        {
            var filter = new Filter();
            filter.Tune(32, 1.4f);
            if (twice)
                foreach (var sample in ear[^Math.Min(ear.Length, Wave.Rate)..]) filter.High(sample);
            foreach (ref var sample in ear) sample = filter.High(sample);
        }
    }

    /// <summary>Slowly turns down what is louder than usual, by half of the difference.</summary>
    static void Even(Wave wave, bool twice)
    {
        const float slow = 1 / (0.15f * Wave.Rate);
        var usual = 0.0;
        for (var i = 0; i < wave.Frames; i++) usual += Power(i);
        usual = Math.Max(usual / wave.Frames, 1e-9) * 1.5;
        var now = (float)usual;
        if (twice)
            for (var i = Math.Max(0, wave.Frames - 2 * Wave.Rate); i < wave.Frames; i++) now += (Power(i) - now) * slow;
        for (var i = 0; i < wave.Frames; i++)
        {
            now += (Power(i) - now) * slow;
            if (now <= usual) continue;
            var gain = MathF.Pow((float)usual / now, 0.25f);
            wave.Left[i] *= gain;
            wave.Right[i] *= gain;
        }

        float Power(int i) => wave.Left[i] * wave.Left[i] + wave.Right[i] * wave.Right[i];
    }

    /// <summary>Ends where nothing is heard any more, and there without a click.</summary>
    static void Trim(Wave wave)
    {
        var loudest = 0f;
        for (var i = 0; i < wave.Frames; i++) loudest = Math.Max(loudest, Height(i));
        var end = wave.Frames;
        while (end > 1 && Height(end - 1) < loudest * 0.004f) end--;
        wave.CutAt(end);
        var fade = Math.Min(end, Wave.Rate / 25);
        for (var i = 0; i < fade; i++)
        {
            wave.Left[end - 1 - i] *= (float)i / fade;
            wave.Right[end - 1 - i] *= (float)i / fade;
        }

        float Height(int i) => Math.Max(Math.Abs(wave.Left[i]), Math.Abs(wave.Right[i]));
    }

    /// <summary>Single peaks are rounded off rather than making all else quieter.</summary>
    static Wave Level(Wave wave, float decibels)
    {
        wave.Scale(MathF.Pow(10, decibels / 20));
        Round(wave.Left);
        Round(wave.Right);
        return wave;

        static void Round(Span<float> samples)
        {
            const float knee = Peak * 0.6f;
            foreach (ref var sample in samples)
            {
                var over = Math.Abs(sample) - knee;
                if (over > 0) sample = MathF.CopySign(knee + (Peak - knee) * MathF.Tanh(over / (Peak - knee)), sample);
            }
        }
    }
}
