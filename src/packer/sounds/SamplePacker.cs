using System.Buffers.Binary;

namespace Packer;

/// <summary>Packs samples as <see cref="PackedSamples"/> describes: tries each loudness for each group and keeps the best.</summary>
static class SamplePacker
{
    /// <summary>Samples between -1 and 1, of both ears.</summary>
    public static byte[] Pack(ReadOnlySpan<float> left, ReadOnlySpan<float> right)
    {
        var groups = PackedSamples.Groups(left.Length);
        var packed = new byte[PackedSamples.HeadSize + groups * PackedSamples.GroupSize * 2];
        var (middle, side) = (new GroupPacker(), new GroupPacker());
        Span<int> middles = stackalloc int[PackedSamples.GroupFrames], sides = stackalloc int[PackedSamples.GroupFrames];
        for (var group = 0; group < groups; group++)
        {
            for (var i = 0; i < PackedSamples.GroupFrames; i++)
            {
                var frame = Math.Min(group * PackedSamples.GroupFrames + i, left.Length - 1);
                middles[i] = Round(left[frame] + right[frame]);
                sides[i] = Round(left[frame] - right[frame]);
            }
            var to = packed.AsSpan(PackedSamples.HeadSize + group * PackedSamples.GroupSize * 2);
            middle.Pack(middles, to);
            side.Pack(sides, to[PackedSamples.GroupSize..]);
        }
        BinaryPrimitives.WriteUInt32LittleEndian(packed, PackedSamples.Checksum(packed.AsSpan(PackedSamples.HeadSize)));
        return packed;

        static int Round(float both) => (int)Math.Clamp(MathF.Round(both * 16384), short.MinValue, short.MaxValue);
    }

    sealed class GroupPacker
    {
        Predictor _predictor = new();

        public void Pack(ReadOnlySpan<int> samples, Span<byte> to)
        {
            Span<byte> codes = stackalloc byte[PackedSamples.GroupFrames], best = stackalloc byte[PackedSamples.GroupFrames];
            var (bestStep, bestError, after) = (0, long.MaxValue, _predictor);
            for (var step = 0; step < PackedSamples.Steps.Length; step++)
            {
                var predictor = _predictor;
                var error = Try(samples, PackedSamples.Steps[step], ref predictor, codes, bestError);
                if (error >= bestError) continue;
                (bestStep, bestError, after) = (step, error, predictor);
                codes.CopyTo(best);
            }
            _predictor = after;
            to[..PackedSamples.GroupSize].Clear();
            to[0] = (byte)bestStep;
            for (var i = 0; i < best.Length; i++) to[i + 1 >> 1] |= (byte)(best[i] << (i + 1 & 1) * 4);
        }

        static long Try(ReadOnlySpan<int> samples, int step, ref Predictor predictor, Span<byte> codes, long limit)
        {
            var error = 0L;
            for (var i = 0; i < samples.Length && error < limit; i++)
            {
                var expected = predictor.Next;
                codes[i] = Nearest(samples[i] - expected, step);
                long off = samples[i] - predictor.Add(expected, PackedSamples.Misses[codes[i]] * step / 2);
                error += off * off;
            }
            return error;
        }

        static byte Nearest(int miss, int step)
        {
            var size = Math.Abs(miss) * 2;
            var code = 0;
            while (code < 7 && size * 2 > (PackedSamples.Misses[code] + PackedSamples.Misses[code + 1]) * step) code++;
            return (byte)(miss < 0 ? code + 8 : code);
        }
    }
}
