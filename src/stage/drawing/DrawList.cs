using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Stage;

/// <summary>A corner as the graphics card takes it. Colours carry their alpha multiplied in; with alpha 0 they add light.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct Vertex
{
    public Vector3 Position;
    public uint Color;
    public Vector2 Uv;
}

/// <summary>A run of triangles that the window draws in one go.</summary>
public readonly record struct Batch(Texture Texture, Mask Mask, ClipRect? Clip, int FirstIndex, int IndexCount);

/// <summary>Confines drawing to an upright rectangle of the screen, given by two corners in the world. Whoever clips keeps one and moves it.</summary>
public sealed class ClipRect
{
    public Vector3 Min, Max;
}

/// <summary>
/// Everything that one camera sees in one picture: corners and triangles in drawing order. Filled anew for each picture,
/// without allocation once its buffers have grown. Drawables write into it between <see cref="Open"/> calls.
/// </summary>
public sealed class DrawList
{
    struct Item
    {
        public Texture Texture;
        public ClipRect? Clip;
        public Mask Mask;
        public int FirstVertex, VertexCount, FirstIndex, IndexCount;
    }

    Vertex[] _vertices = new Vertex[1 << 14];
    int _vertexCount;
    int[] _shapes = new int[1 << 10];
    int _shapeCount;
    Item[] _items = new Item[1 << 12];
    ulong[] _keys = new ulong[1 << 12];
    int _itemCount;
    int[] _indices = new int[1 << 15];
    int _indexCount;
    Batch[] _batches = new Batch[64];
    int _batchCount;

    readonly KeySort _sort = new();
    ulong _key;
    bool _open;

    public ReadOnlySpan<Vertex> Vertices => _vertices.AsSpan(0, _vertexCount);
    public ReadOnlySpan<int> Indices => _indices.AsSpan(0, _indexCount);
    public ReadOnlySpan<Batch> Batches => _batches.AsSpan(0, _batchCount);

    /// <summary>The buffers themselves, for the window's calls that take arrays.</summary>
    public Vertex[] VertexBuffer => _vertices;
    public int[] IndexBuffer => _indices;

    /// <summary>Multiplies into all that is drawn now: the opacity of the groups above it.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Above 0 colours are not laid over what is there, but added to it with this strength.</summary>
    internal float Light { get; set; }

    public Mask Mask { get; set; }
    public ClipRect? Clip { get; set; }

    /// <summary>Pixels of the screen for one unit of the world.</summary>
    public float PixelsPerUnit { get; private set; } = Screen.DesignHeight / 10.8f;

    Camera? _camera;
    Vector3 _eye, _forward;
    Matrix4x4 _toClip = Matrix4x4.Identity;

    /// <summary>For whom the list is filled.</summary>
    internal void LookThrough(Camera camera)
    {
        (_camera, _eye, _forward) = (camera, camera.Object.Position, camera.Forward);
        PixelsPerUnit = Screen.Height / (2 * camera.Size);
        _toClip = camera.ViewProjection;
    }

    internal bool Shows(Drawable drawable) =>
        (_camera!.Sees >> drawable.Object.Layer & 1) != 0 && (drawable is not Canvas canvas || canvas.IsSeenBy(_camera));

    internal float DistanceTo(SceneObject o) => Vector3.Dot(o.World.Translation - _eye, _forward);

    /// <summary>How far a point of the world lies right of and above the corner of its pixel.</summary>
    internal Vector2 PixelOffset(Vector3 world)
    {
        var clip = Vector3.Transform(world, _toClip);
        var (x, y) = ((clip.X + 1) / 2 * Screen.Width, (clip.Y + 1) / 2 * Screen.Height);
        return new(x - MathF.Floor(x), y - MathF.Floor(y));
    }

    public void Clear()
    {
        Array.Clear(_items, 0, _itemCount);
        Array.Clear(_batches, 0, _batchCount);
        _vertexCount = _shapeCount = _itemCount = _indexCount = _batchCount = 0;
        _open = false;
        (Alpha, Mask, Clip) = (1, default, null);
    }

    /// <summary>What follows is drawn at this place among the others: by layer, then order, then the farthest first.</summary>
    public void Open(int layer, int order, float distance)
    {
        var depth = BitConverter.SingleToUInt32Bits(distance);
        depth = (depth & 0x80000000) != 0 ? ~depth : depth | 0x80000000;
        _key = (ulong)(byte)layer << 48 | (ulong)(ushort)(Math.Clamp(order, short.MinValue, short.MaxValue) + 32768) << 32 | ~depth;
        _open = false;
    }

    /// <summary>Room for this many rectangles, each of four corners: lower left, upper left, upper right, lower right.</summary>
    public Span<Vertex> Quads(Texture texture, int count = 1)
    {
        ref var item = ref Next(texture, count * 4, mesh: false);
        item.IndexCount += count * 6;
        return _vertices.AsSpan(_vertexCount - count * 4, count * 4);
    }

    /// <summary>Room for any triangles: <paramref name="indices"/> count from the first of the returned corners.</summary>
    public Span<Vertex> Mesh(Texture texture, int vertexCount, ReadOnlySpan<ushort> indices)
    {
        ref var item = ref Next(texture, vertexCount, mesh: true);
        item.FirstIndex = _shapeCount;
        item.IndexCount = indices.Length;
        if (_shapeCount + indices.Length > _shapes.Length)
            Array.Resize(ref _shapes, Math.Max(_shapes.Length * 2, _shapeCount + indices.Length));
        foreach (var index in indices) _shapes[_shapeCount++] = index;
        return _vertices.AsSpan(_vertexCount - vertexCount, vertexCount);
    }

    /// <summary>A colour as corners carry it, faded as all that is drawn now.</summary>
    public uint Pack(Color color)
    {
        if (Alpha < 1) color = color.WithAlpha(color.A * Alpha);
        return Light > 0 ? color.WithAlpha(color.A * Light).Packed() & 0xffffff : color.Packed();
    }

    /// <summary>The same for what glows: from 0, which covers what is behind, to 1, which only adds light to it.</summary>
    public uint Pack(Color color, float glow)
    {
        var packed = Pack(color);
        return glow <= 0 ? packed : packed & 0xffffff | (uint)((packed >> 24) * (1 - glow)) << 24;
    }

    /// <summary>A picture in its own size around the origin of a space.</summary>
    public void Add(in Matrix4x4 world, Picture picture, Color color)
    {
        const float unit = 1 / Picture.PixelsPerUnit;
        var origin = picture.Pivot * picture.Size;
        Add(world, picture, (picture.Min - origin) * unit, (picture.Max - origin) * unit, color);
    }

    /// <summary>A picture stretched between two corners of a space.</summary>
    public void Add(in Matrix4x4 world, Picture picture, Vector2 min, Vector2 max, Color color)
    {
        var across = new Vector3(world.M11, world.M12, world.M13);
        var up = new Vector3(world.M21, world.M22, world.M23);
        AddQuad(picture, picture.UvMin, picture.UvMax, world.Translation + across * min.X + up * min.Y, across * (max.X - min.X), up * (max.Y - min.Y), Pack(color));
    }

    /// <summary>What of a picture lies between two corners, given as fractions of its size, in its own size around the origin of a space.</summary>
    public void AddPart(in Matrix4x4 world, Picture picture, Vector2 from, Vector2 to, Color color)
    {
        if (!picture.Cut(from * picture.Size, to * picture.Size, out var min, out var max, out var uvMin, out var uvMax)) return;
        const float unit = 1 / Picture.PixelsPerUnit;
        var (across, up) = (new Vector3(world.M11, world.M12, world.M13) * unit, new Vector3(world.M21, world.M22, world.M23) * unit);
        var (corner, size) = (min - picture.Pivot * picture.Size, max - min);
        AddQuad(picture, uvMin, uvMax, world.Translation + across * corner.X + up * corner.Y, across * size.X, up * size.Y, Pack(color));
    }

    /// <summary>A picture around a point of the world, given where one of its pixels leads to the right and upwards.</summary>
    public void Add(Picture picture, Vector3 at, Vector3 right, Vector3 up, uint packed)
    {
        var (min, size) = (picture.Min - picture.Pivot * picture.Size, picture.Max - picture.Min);
        AddQuad(picture, picture.UvMin, picture.UvMax, at + right * min.X + up * min.Y, right * size.X, up * size.Y, packed);
    }

    void AddQuad(Picture picture, Vector2 uvMin, Vector2 uvMax, Vector3 corner, Vector3 across, Vector3 up, uint packed)
    {
        var quad = Quads(picture.Texture);
        quad[0] = new() { Position = corner, Color = packed, Uv = new(uvMin.X, uvMax.Y) };
        quad[1] = new() { Position = corner + up, Color = packed, Uv = uvMin };
        quad[2] = new() { Position = corner + up + across, Color = packed, Uv = new(uvMax.X, uvMin.Y) };
        quad[3] = new() { Position = corner + across, Color = packed, Uv = uvMax };
    }

    ref Item Next(Texture texture, int vertexCount, bool mesh)
    {
        var first = _vertexCount;
        _vertexCount += vertexCount;
        if (_vertexCount > _vertices.Length) Array.Resize(ref _vertices, Math.Max(_vertices.Length * 2, _vertexCount));
        if (_open && !mesh)
        {
            ref var last = ref _items[_itemCount - 1];
            if (last.FirstIndex < 0 && ReferenceEquals(last.Texture, texture) && last.Mask == Mask && ReferenceEquals(last.Clip, Clip))
            {
                last.VertexCount += vertexCount;
                return ref last;
            }
        }
        if (_itemCount == _items.Length)
        {
            Array.Resize(ref _items, _itemCount * 2);
            Array.Resize(ref _keys, _itemCount * 2);
        }
        _keys[_itemCount] = _key;
        ref var item = ref _items[_itemCount++];
        item.Texture = texture;
        item.Mask = Mask;
        item.Clip = Clip;
        item.FirstVertex = first;
        item.VertexCount = vertexCount;
        item.FirstIndex = -1;
        item.IndexCount = 0;
        _open = true;
        return ref item;
    }

    /// <summary>Sorts what was drawn and joins it into as few batches as its order allows.</summary>
    public void Finish()
    {
        var order = _sort.Order(_keys.AsSpan(0, _itemCount));
        var total = 0;
        for (var i = 0; i < _itemCount; i++) total += _items[i].IndexCount;
        if (total > _indices.Length) _indices = new int[Math.Max(_indices.Length * 2, total)];
        var start = 0;
        for (var i = 0; i < order.Length; i++)
        {
            ref var item = ref _items[order[i]];
            WriteIndices(item);
            if (i + 1 < order.Length)
            {
                ref var next = ref _items[order[i + 1]];
                if (ReferenceEquals(next.Texture, item.Texture) && next.Mask == item.Mask && ReferenceEquals(next.Clip, item.Clip)) continue;
            }
            if (_batchCount == _batches.Length) Array.Resize(ref _batches, _batchCount * 2);
            _batches[_batchCount++] = new(item.Texture, item.Mask, item.Clip, start, _indexCount - start);
            start = _indexCount;
        }
    }

    void WriteIndices(in Item item)
    {
        var to = _indices.AsSpan(_indexCount, item.IndexCount);
        _indexCount += item.IndexCount;
        var v = item.FirstVertex;
        if (item.FirstIndex >= 0)
        {
            var shape = _shapes.AsSpan(item.FirstIndex, item.IndexCount);
            for (var i = 0; i < to.Length; i++) to[i] = v + shape[i];
            return;
        }
        for (var i = 0; i + 5 < to.Length; i += 6, v += 4)
        {
            to[i + 5] = v + 3;
            to[i] = v;
            to[i + 1] = v + 1;
            to[i + 2] = v + 2;
            to[i + 3] = v;
            to[i + 4] = v + 2;
        }
    }
}

/// <summary>Orders keys by counting their digits: stable, in linear time, and quick where most keys are alike.</summary>
sealed class KeySort
{
    const int Bits = 11, Radix = 1 << Bits, Digits = 6;

    int[] _order = [], _spare = [];
    ulong[] _keys = [], _spareKeys = [];
    readonly int[] _counts = new int[Digits * Radix];

    public ReadOnlySpan<int> Order(ReadOnlySpan<ulong> keys)
    {
        var n = keys.Length;
        if (_order.Length < n)
        {
            var size = Math.Max(n, _order.Length * 2);
            (_order, _spare, _keys, _spareKeys) = (new int[size], new int[size], new ulong[size], new ulong[size]);
        }
        for (var i = 0; i < n; i++) _order[i] = i;
        var sorted = true;
        for (var i = 1; i < n && sorted; i++) sorted = keys[i] >= keys[i - 1];
        if (sorted) return _order.AsSpan(0, n);

        keys.CopyTo(_keys);
        Array.Clear(_counts);
        foreach (var key in keys)
            for (var d = 0; d < Digits; d++) _counts[d * Radix + (int)(key >> d * Bits & Radix - 1)]++;
        for (var d = 0; d < Digits; d++)
        {
            var counts = _counts.AsSpan(d * Radix, Radix);
            if (counts[(int)(keys[0] >> d * Bits & Radix - 1)] == n) continue;
            var sum = 0;
            for (var i = 0; i < Radix; i++) (counts[i], sum) = (sum, sum + counts[i]);
            for (var i = 0; i < n; i++)
            {
                var key = _keys[i];
                var to = counts[(int)(key >> d * Bits & Radix - 1)]++;
                _spareKeys[to] = key;
                _spare[to] = _order[i];
            }
            (_order, _spare) = (_spare, _order);
            (_keys, _spareKeys) = (_spareKeys, _keys);
        }
        return _order.AsSpan(0, n);
    }
}
