using System.Numerics;

namespace Stage;

/// <summary>A band through points, each with its own width and colour. Kept by whoever draws one, for its buffers.</summary>
sealed class Strip
{
    struct Point
    {
        public Vector2 Place;
        public float Width, Way;
        public uint Color;
    }

    Point[] _points = new Point[32];
    ushort[] _indices = [];
    int _count;

    /// <summary>The last point is the first, and the corner there is like any other.</summary>
    public bool Closed { get; set; }

    public void Clear() => _count = 0;

    public void Add(Vector2 place, float width, uint color)
    {
        var way = _count == 0 ? 0 : _points[_count - 1].Way + Vector2.Distance(place, _points[_count - 1].Place);
        // A point on top of the one before has no direction.
        if (_count > 0 && way - _points[_count - 1].Way < 0.01f) return;
        if (_count == _points.Length) Array.Resize(ref _points, _count * 2);
        _points[_count++] = new() { Place = place, Width = width, Way = way, Color = color };
    }

    /// <summary>Two corners at each point, left and right of the way.</summary>
    public void Draw(DrawList list, in Matrix4x4 space, Picture picture)
    {
        if (_count < 2) return;
        var corners = list.Mesh(picture.Texture, _count * 2, Indices());
        var (uv, size, length) = (picture.UvMin, picture.UvMax - picture.UvMin, _points[_count - 1].Way);
        for (var i = 0; i < _count; i++)
        {
            ref readonly var p = ref _points[i];
            var side = Side(i) * (p.Width / 2);
            var u = uv.X + size.X * p.Way / length;
            corners[i * 2] = new() { Position = Vector3.Transform(new Vector3(p.Place + side, 0), space), Color = p.Color, Uv = new(u, uv.Y) };
            corners[i * 2 + 1] = new() { Position = Vector3.Transform(new Vector3(p.Place - side, 0), space), Color = p.Color, Uv = new(u, uv.Y + size.Y) };
        }
    }

    /// <summary>To the left at a point. In a corner it is longer, so that the band keeps its width, but never spikes.</summary>
    Vector2 Side(int i)
    {
        var before = i > 0 ? Direction(i - 1) : Closed ? Direction(_count - 2) : Direction(0);
        var after = i < _count - 1 ? Direction(i) : Closed ? Direction(0) : before;
        var middle = before + after;
        if (middle.LengthSquared() < 0.01f) middle = after;
        middle = Vector2.Normalize(middle);
        var side = new Vector2(-middle.Y, middle.X);
        return side / MathF.Max(Vector2.Dot(middle, after), 0.5f);
    }

    Vector2 Direction(int i) => Vector2.Normalize(_points[i + 1].Place - _points[i].Place);

    ReadOnlySpan<ushort> Indices()
    {
        var needed = (_count - 1) * 6;
        if (_indices.Length < needed)
        {
            _indices = new ushort[_points.Length * 6];
            for (int i = 0, corner = 0; i + 5 < _indices.Length; i += 6, corner += 2)
            {
                ReadOnlySpan<int> square = [0, 1, 2, 2, 1, 3];
                for (var k = 0; k < 6; k++) _indices[i + k] = (ushort)(corner + square[k]);
            }
        }
        return _indices.AsSpan(0, needed);
    }
}
