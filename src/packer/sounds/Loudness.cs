namespace Packer;

/// <summary>Measures how loud something seems: low pitches count less, high ones more, pauses not at all.</summary>
static class Loudness
{
    /// <summary>Of a piece of music: the usual measure of broadcasters, in decibels below full scale.</summary>
    public static float OfMusic(Wave wave)
    {
        var blocks = Blocks(wave, 0.4f, 0.1f);
        var gate = Mean(blocks.Where(b => b > 1e-7)) * 0.1;
        return ToDecibels(Mean(blocks.Where(b => b > gate)));
    }

    /// <summary>Of an effect: of its loudest moment.</summary>
    public static float OfEffect(Wave wave) => ToDecibels(Blocks(wave, 0.15f, 0.02f).Max());

    static double Mean(IEnumerable<double> blocks) => blocks.DefaultIfEmpty().Average();

    static float ToDecibels(double power) => (float)(-0.691 + 10 * Math.Log10(Math.Max(power, 1e-10)));

    /// <summary>The power of overlapping pieces of so many seconds.</summary>
    static List<double> Blocks(Wave wave, float seconds, float every)
    {
        var powers = new double[wave.Frames + 1];
        foreach (var ear in (ReadOnlySpan<bool>)[false, true])
        {
            // A shelf for the head and a cut of what ears hardly hear, for 48,000 frames a second.
            var (shelf, cut) = (new Biquad(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585),
                new Biquad(1, -2, 1, -1.99004745483398, 0.99007225036621));
            var sum = 0.0;
            var samples = ear ? wave.Right : wave.Left;
            for (var i = 0; i < samples.Length; i++)
            {
                var y = cut.Pass(shelf.Pass(samples[i]));
                sum += y * y;
                powers[i + 1] += sum;
            }
        }
        var (length, step) = ((int)(seconds * Wave.Rate), (int)(every * Wave.Rate));
        var blocks = new List<double>();
        for (var at = 0; at == 0 || at + length <= wave.Frames; at += step) blocks.Add((powers[Math.Min(at + length, wave.Frames)] - powers[at]) / length);
        return blocks;
    }
}

struct Biquad(double b0, double b1, double b2, double a1, double a2)
{
    double _x1, _x2, _y1, _y2;

    public double Pass(double x)
    {
        var y = b0 * x + b1 * _x1 + b2 * _x2 - a1 * _y1 - a2 * _y2;
        (_x2, _x1, _y2, _y1) = (_x1, x, _y1, y);
        return y;
    }
}
