using System.Buffers.Binary;

namespace Stage;

/// <summary>
/// Samples packed to a quarter of their size, quick to unpack on the way. A checksum comes first, then for each 31 frames two
/// groups of 16 bytes: what both ears hear, and how they differ. A group is a number of 4 bits for its loudness, and 4 bits for
/// each sample: how far it is from what <see cref="Predictor"/> expects.
/// </summary>
public static class PackedSamples
{
    public const int GroupFrames = 31, GroupSize = 16, HeadSize = 4;

    /// <summary>Steps between the values that a group can tell apart, from the quietest to the loudest.</summary>
    public static readonly int[] Steps = [.. Enumerable.Range(0, 16).Select(i => (int)Math.Round(Math.Pow(1.72, i)))];

    /// <summary>The 16 misses that 4 bits can mean, in halves of a step: the larger, the coarser.</summary>
    public static readonly int[] Misses = [1, 3, 5, 7, 10, 13, 17, 22, -1, -3, -5, -7, -10, -13, -17, -22];

    public static int Groups(int frames) => (frames + GroupFrames - 1) / GroupFrames;

    /// <summary>Damaged samples would be a burst of noise.</summary>
    internal static void Check(byte[] data, int frames)
    {
        if (data.Length != HeadSize + Groups(frames) * GroupSize * 2 || BinaryPrimitives.ReadUInt32LittleEndian(data) != Checksum.Of(data.AsSpan(HeadSize)))
            throw new InvalidDataException("The samples are damaged.");
    }

    /// <summary>Unpacks the next group of one kind.</summary>
    internal static void Unpack(ReadOnlySpan<byte> group, ref Predictor predictor, Span<int> to)
    {
        var step = Steps[group[0] & 15];
        for (var i = 0; i < GroupFrames; i++)
        {
            var code = group[(i + 1) >> 1] >> ((i + 1 & 1) * 4) & 15;
            to[i] = predictor.Add(predictor.Next, Misses[code] * step / 2);
        }
    }
}

/// <summary>Expects each sample from the four before it, and learns from how far off it was. Whole numbers alone: every machine must expect the same.</summary>
public struct Predictor()
{
    int _a, _b, _c, _d;

    // At first it takes the sound to go straight on.
    int _forA = 1 << 14, _forB = -(1 << 13), _forC, _forD;

    public readonly int Next => Limit((int)((long)_a * _forA + (long)_b * _forB + (long)_c * _forC + (long)_d * _forD >> 13));

    /// <summary>Takes in how far the sample was from the expected one, and returns the sample.</summary>
    public int Add(int expected, int miss)
    {
        var lesson = miss >> 4;
        _forA += _a < 0 ? -lesson : lesson;
        _forB += _b < 0 ? -lesson : lesson;
        _forC += _c < 0 ? -lesson : lesson;
        _forD += _d < 0 ? -lesson : lesson;
        (_a, _b, _c, _d) = (Limit(expected + miss), _a, _b, _c);
        return _a;
    }

    static int Limit(int sample) => Math.Clamp(sample, short.MinValue, short.MaxValue);
}
