namespace Packer;

/// <summary>The room around the instruments: eight echoes that feed each other until the sound has spread and died away.</summary>
sealed class Room(float seconds)
{
    const int Lines = 8;

    /// <summary>Without common factors, so that no pitch is favoured.</summary>
    static readonly int[] Lengths = [1123, 1381, 1607, 1873, 2141, 2467, 2789, 3163];

    const int FirstEcho = 480;

    /// <summary>How much of the highest pitches is lost with each echo.</summary>
    const float Dullness = 0.3f;

    /// <summary>What the room answers to a sound.</summary>
    public Wave Answer(Wave sound)
    {
        var answer = new Wave(sound.Frames + FirstEcho + (int)(seconds * 1.3f * Wave.Rate));
        sound.Open(0, sound.Frames, out var left, out var right);
        answer.Open(0, answer.Frames, out var answerLeft, out var answerRight);
        var lines = Lengths.Select(l => new float[l]).ToArray();
        var keep = Lengths.Select(l => MathF.Pow(0.001f, l / (seconds * Wave.Rate))).ToArray();
        Span<int> at = stackalloc int[Lines];
        Span<float> heard = stackalloc float[Lines], dull = stackalloc float[Lines];
        at.Clear();
        dull.Clear();
        for (var i = 0; i < answer.Frames; i++)
        {
            var sum = 0f;
            for (var line = 0; line < Lines; line++)
            {
                dull[line] += (lines[line][at[line]] - dull[line]) * (1 - Dullness);
                heard[line] = dull[line] * keep[line];
                sum += heard[line];
            }
            answerLeft[i] = heard[0] + heard[2] - heard[4] + heard[6];
            answerRight[i] = heard[1] - heard[3] + heard[5] + heard[7];

            var from = i - FirstEcho;
            var (newLeft, newRight) = from >= 0 && from < left.Length ? (left[from], right[from]) : (0, 0);
            for (var line = 0; line < Lines; line++)
            {
                // Every echo goes into all others; nothing is lost or gained on the way.
                lines[line][at[line]] = heard[line] - sum * (2f / Lines) + ((line & 1) == 0 ? newLeft : newRight);
                if (++at[line] == Lengths[line]) at[line] = 0;
            }
        }
        return answer;
    }
}
