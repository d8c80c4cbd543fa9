/*
 * Turns two channels of samples into codes of four bits, kept as the sum and the difference of the
 * channels. The outer method walks the sound group by group and gives each of the two to its own
 * packer, which tries the step sizes and writes the best. Packers carry their state from group to
 * group, so the groups must pass in order.
 */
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
                // Past the end the last frame is repeated until the group is full.
                var frame = Math.Min(group * PackedSamples.GroupFrames + i, left.Length - 1);
                middles[i] = Round(left[frame] + right[frame]);
                sides[i] = Round(left[frame] - right[frame]);
            }
            var to = packed.AsSpan(PackedSamples.HeadSize + group * PackedSamples.GroupSize * 2);
            middle.Pack(middles, to);
            side.Pack(sides, to[PackedSamples.GroupSize..]);
        }
        // Comes last, as it covers all that was written behind the head.
        BinaryPrimitives.WriteUInt32LittleEndian(packed, Checksum.Of(packed.AsSpan(PackedSamples.HeadSize)));
        return packed;

        // A sum lies between -2 and 2, so 16384 spreads it over 16 bits: 1 and 1 give 32768, which
        // is clamped to 32767.
        static int Round(float both) => (int)Math.Clamp(MathF.Round(both * 16384), short.MinValue, short.MaxValue);
    }

    sealed class GroupPacker
    {
        /// <summary>So much of each error is taken back with the next sample: what noise there is moves up, to where ears hardly hear it.</summary>
        const float Lifting = 0.8f;

        Predictor _predictor = new();
        float _off;
        int _step;

        /// <summary>The loudness changes little from group to group, so the likely ones are tried first: the others are soon seen to be worse.</summary>
        static readonly int[][] Orders = [.. Enumerable.Range(0, PackedSamples.Steps.Length).Select(last =>
            Enumerable.Range(0, PackedSamples.Steps.Length).OrderBy(s => Math.Abs(s - last)).ToArray())];

        public void Pack(ReadOnlySpan<int> samples, Span<byte> to)
        {
            Span<byte> codes = stackalloc byte[PackedSamples.GroupFrames], best = stackalloc byte[PackedSamples.GroupFrames];
            var (bestStep, bestError, after, offAfter) = (0, float.MaxValue, _predictor, 0f);
            foreach (var step in Orders[_step])
            {
                // Trials work on locals; only the winner's go back to the fields, so that the next
                // group goes on from what was really packed.
                var (predictor, off) = (_predictor, _off);
                var error = Try(samples, PackedSamples.Steps[step], ref predictor, ref off, codes, bestError);
                // A trial that was broken off ends here too, so its unfinished codes are never
                // copied.
                if (error >= bestError) continue;
                (bestStep, bestError, after, offAfter) = (step, error, predictor, off);
                codes.CopyTo(best);
            }
            (_predictor, _off, _step) = (after, offAfter, bestStep);
            to[..PackedSamples.GroupSize].Clear();
            to[0] = (byte)bestStep;
            // The first code shares byte 0 with the step, which must therefore fit into the lower
            // four bits: i = 0 goes to the upper half of byte 0, i = 1 to the lower and i = 2 to
            // the upper half of byte 1.
            for (var i = 0; i < best.Length; i++) to[i + 1 >> 1] |= (byte)(best[i] << (i + 1 & 1) * 4);
        }

        static float Try(ReadOnlySpan<int> samples, int step, ref Predictor predictor, ref float off, Span<byte> codes, float limit)
        {
            var error = 0f;
            for (var i = 0; i < samples.Length && error < limit; i++)
            {
                // After an error of 10 the next sample is aimed 8 lower; the new error is measured
                // from that aim, not from the sample.
                var (expected, wanted) = (predictor.Next, samples[i] - Lifting * off);
                codes[i] = Nearest(wanted - expected, step);
                off = predictor.Add(expected, PackedSamples.Misses[codes[i]] * step / 2) - wanted;
                error += off * off;
            }
            return error;
        }

        /// <summary>
        /// Misses count half steps, hence the doubled size. The code moves on past the midpoint of
        /// two entries: were they 1 and 3 with a step of 10, they would stand for 5 and 15, and a
        /// miss above 10 would take the second. Adding 8 marks a negative miss.
        /// </summary>
        static byte Nearest(float miss, int step)
        {
            var size = Math.Abs(miss) * 2;
            var code = 0;
            while (code < 7 && size * 2 > (PackedSamples.Misses[code] + PackedSamples.Misses[code + 1]) * step) code++;
            return (byte)(miss < 0 ? code + 8 : code);
        }
    }
}
