namespace Packer;

/// <summary>Sound in the making: samples for the left and the right ear. Grows when something is written behind its end.</summary>
sealed class Wave(int frames = 0)
{
    public const int Rate = Mixer.Rate;

    float[] _left = new float[frames], _right = new float[frames];

    public int Frames { get; private set; } = frames;

    public Span<float> Left => _left.AsSpan(0, Frames);
    public Span<float> Right => _right.AsSpan(0, Frames);

    public void GrowTo(int frames)
    {
        if (frames > _left.Length)
        {
            Array.Resize(ref _left, Math.Max(frames, _left.Length * 2));
            Array.Resize(ref _right, _left.Length);
        }
        Frames = Math.Max(Frames, frames);
    }

    /// <summary>A stretch to write into, which is added where it is missing.</summary>
    public void Open(int at, int frames, out Span<float> left, out Span<float> right)
    {
        GrowTo(at + frames);
        left = _left.AsSpan(at, frames);
        right = _right.AsSpan(at, frames);
    }

    public void Clear()
    {
        Left.Clear();
        Right.Clear();
        Frames = 0;
    }

    public void CutAt(int frames)
    {
        if (frames >= Frames) return;
        Left[frames..].Clear();
        Right[frames..].Clear();
        Frames = frames;
    }

    public void Add(Wave other, float gain)
    {
        GrowTo(other.Frames);
        for (var i = 0; i < other.Frames; i++)
        {
            _left[i] += other._left[i] * gain;
            _right[i] += other._right[i] * gain;
        }
    }

    public void Scale(float gain)
    {
        for (var i = 0; i < Frames; i++)
        {
            _left[i] *= gain;
            _right[i] *= gain;
        }
    }

    /// <summary>What rings on behind the end is heard over the beginning: played again and again, the piece never stops ringing.</summary>
    public void FoldAt(int frames)
    {
        GrowTo(frames);
        for (var i = frames; i < Frames; i++)
        {
            _left[i % frames] += _left[i];
            _right[i % frames] += _right[i];
        }
        CutAt(frames);
    }
}
