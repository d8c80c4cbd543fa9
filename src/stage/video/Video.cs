using System.Numerics;

namespace Stage;

/// <summary>Shows a <see cref="Film"/> over and over, as large as its rectangle allows.</summary>
public sealed class Video : Drawable
{
    Film? _film;
    float _time;

    public bool IsPlaying { get; private set; }

    /// <summary>Opens a file and stands at its first picture. False when that can't be shown.</summary>
    public bool Prepare(string file)
    {
        (_film, _time, IsPlaying) = (null, 0, false);
        try
        {
            using var stream = File.OpenRead(file);
            _film = Film.Read(stream);
        }
        catch (Exception e)
        {
            Log.Warn($"The film {file} can't be shown: {e.Message}");
        }
        return _film != null;
    }

    public void Play() => IsPlaying = _film != null;

    protected override void OnUpdate()
    {
        if (IsPlaying) _time = (_time + Clock.Delta) % _film!.Length;
    }

    protected override void Draw(DrawList list)
    {
        if (_film == null) return;
        var scale = Pixel;
        var middle = Vector2.Zero;
        if (Object.Rect is { } rect)
        {
            scale = MathF.Min(rect.Width / _film.Size.X, rect.Height / _film.Size.Y);
            middle = (Vector2.One / 2 - rect.Pivot) * new Vector2(rect.Width, rect.Height);
        }
        _film.Draw(list, Math.Min((int)(_time * Film.Rate), _film.Count - 1), Matrix4x4.CreateScale(scale, scale, 1) * Matrix4x4.CreateTranslation(new(middle, 0)) * Object.World);
    }
}
