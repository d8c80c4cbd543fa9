using System.Runtime.Intrinsics;

namespace Packer;

/// <summary>Measures how loud something seems: low pitches count less, high ones more, pauses not at all.</summary>
static class Loudness
{
    /// <summary>Of a piece of music: the usual measure of broadcasters, in decibels below full scale.</summary>
    public static float OfMusic(Wave wave)
    {
        var blocks = Blocks(wave, 0.1f, 4);
        var gate = Mean(blocks.Where(b => b > 1e-7)) * 0.1;
        return ToDecibels(Mean(blocks.Where(b => b > gate)));
    }

    /// <summary>Of an effect: of its loudest moment.</summary>
    public static float OfEffect(Wave wave) => ToDecibels(Blocks(wave, 0.015f, 10).Max());

    static double Mean(IEnumerable<double> blocks) => blocks.DefaultIfEmpty().Average();

    static float ToDecibels(double power) => (float)(-0.691 + 10 * Math.Log10(Math.Max(power, 1e-10)));

    /// <summary>The power of overlapping blocks: so many steps of so many seconds each, a new block with every step.</summary>
    static List<double> Blocks(Wave wave, float step, int steps)
    {
        // A shelf for the head and a cut of what ears hardly hear, for 48,000 frames a second.
        var (shelf, cut) = (new Biquad(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585),
            new Biquad(1, -2, 1, -1.99004745483398, 0.99007225036621));
        var length = (int)(step * Wave.Rate);
        wave.Open(0, wave.Frames, out var left, out var right);
        var (sums, blocks) = (new List<double>(), new List<double>());
        for (var start = 0; start < left.Length; start += length)
        {
            var sum = Vector128<double>.Zero;
            for (var i = start; i < Math.Min(start + length, left.Length); i++)
            {
                var heard = cut.Pass(shelf.Pass(Vector128.Create((double)left[i], right[i])));
                sum += heard * heard;
            }
            sums.Add(Vector128.Sum(sum));
        }
        for (var i = 0; i == 0 || i + steps <= sums.Count; i++) blocks.Add(sums.Skip(i).Take(steps).Sum() / (steps * length));
        return blocks;
    }

    /// <summary>A filter for both ears at once.</summary>
    struct Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        Vector128<double> _a, _b;

        public Vector128<double> Pass(Vector128<double> x)
        {
            var y = x * b0 + _a;
            _a = x * b1 - y * a1 + _b;
            _b = x * b2 - y * a2;
            return y;
        }
    }
}
