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
    /// <summary>What triangles must have in common to be drawn in one go.</summary>
    record struct Brush(Texture Texture, Mask Mask, ClipRect? Clip)
    {
        public readonly bool Is(in Brush other) => ReferenceEquals(Texture, other.Texture) && Mask == other.Mask && ReferenceEquals(Clip, other.Clip);
    }

    /// <summary>Triangles that stay together. Most take the brush of those before them, so brushes are kept apart.</summary>
    struct Item
    {
        public int Brush, FirstVertex, FirstIndex, IndexCount;
    }

    Vertex[] _vertices = new Vertex[1 << 14];
    int _vertexCount;
    int[] _shapes = new int[1 << 10];
    int _shapeCount;
    Item[] _items = new Item[1 << 12];
    Turn[] _turns = new Turn[1 << 12];
    int _itemCount;
    Brush[] _brushes = new Brush[64];
    int _brushCount;
    int[] _indices = new int[1 << 15];
    int _indexCount;
    Batch[] _batches = new Batch[64];
    int _batchCount;

    readonly TurnSort _sort = new();
    ulong _key;
    bool _open, _tinted;

    public ReadOnlySpan<Vertex> Vertices => _vertices.AsSpan(0, _vertexCount);
    public ReadOnlySpan<int> Indices => _indices.AsSpan(0, _indexCount);
    public ReadOnlySpan<Batch> Batches => _batches.AsSpan(0, _batchCount);

    /// <summary>The buffers themselves, for the window's calls that take arrays.</summary>
    public Vertex[] VertexBuffer => _vertices;
    public int[] IndexBuffer => _indices;

    /// <summary>Multiplies into all that is drawn now: colour and opacity of the groups above it.</summary>
    public Color Tint
    {
        get;
        set
        {
            field = value;
            _tinted = value != Color.White;
        }
    } = Color.White;

    /// <summary>Above 0 colours are not laid over what is there, but added to it with this strength.</summary>
    internal float Light { get; set; }

    /// <summary>How much light is added to all that is drawn now, each thing right after itself.</summary>
    internal float Lit { get; set; }

    public Mask Mask { get; set; }
    public ClipRect? Clip { get; set; }

    /// <summary>Pixels of the screen for one unit of the world.</summary>
    public float PixelsPerUnit { get; private set; } = Screen.DesignHeight / 10.8f;

    Camera? _camera;
    Vector3 _forward;
    Matrix4x4 _toClip = Matrix4x4.Identity;

    /// <summary>How far the picture reaches to each side, where 1 is as far as it does in the window.</summary>
    float _width = 1;

    /// <summary>For whom the list is filled.</summary>
    internal void LookThrough(Camera camera, float aspect)
    {
        (_camera, _forward) = (camera, camera.Forward);
        PixelsPerUnit = Screen.Height / (2 * camera.Size);
        _toClip = camera.ViewProjection;
        _width = aspect > 0 ? aspect / camera.Aspect : 1;
    }

    /// <summary>Whether any of a picture around the origin of a space may be in sight. What is not needs no texture on the graphics card either.</summary>
    internal bool Shows(in Matrix4x4 world, Picture picture)
    {
        var (min, size) = ((picture.Min - picture.Pivot * picture.Size) / Picture.PixelsPerUnit, (picture.Max - picture.Min) / Picture.PixelsPerUnit);
        var (across, up) = (ToClip(world.X.AsVector3()) * size.X, ToClip(world.Y.AsVector3()) * size.Y);
        var corner = ToClip(world.Translation + world.X.AsVector3() * min.X + world.Y.AsVector3() * min.Y) + _toClip.W.AsVector2();
        var low = corner + Vector2.Min(across, default) + Vector2.Min(up, default);
        var high = corner + Vector2.Max(across, default) + Vector2.Max(up, default);
        return low.X < _width && high.X > -_width && low.Y < 1 && high.Y > -1;
    }

    /// <summary>Where a direction of the world leads in the picture.</summary>
    Vector2 ToClip(Vector3 way) => (_toClip.X * way.X + _toClip.Y * way.Y + _toClip.Z * way.Z).AsVector2();

    internal bool Shows(Drawable drawable) =>
        (_camera!.Sees >> drawable.Object.Layer & 1) != 0 && (drawable is not Canvas canvas || canvas.IsSeenBy(_camera));

    /// <summary>How far back it lies. Counted from the world's origin, so that the finest steps tell wherever the camera is.</summary>
    internal float DepthOf(SceneObject o) => Vector3.Dot(o.World.Translation, _forward);

    /// <summary>How far a point of the world lies right of and above the corner of its pixel.</summary>
    internal Vector2 PixelOffset(Vector3 world)
    {
        var clip = Vector3.Transform(world, _toClip);
        var (x, y) = ((clip.X + 1) / 2 * Screen.Width, (clip.Y + 1) / 2 * Screen.Height);
        return new(x - MathF.Floor(x), y - MathF.Floor(y));
    }

    public void Clear()
    {
        Array.Clear(_brushes, 0, _brushCount);
        Array.Clear(_batches, 0, _batchCount);
        _vertexCount = _shapeCount = _itemCount = _brushCount = _indexCount = _batchCount = 0;
        _open = false;
        (Tint, Mask, Lit, Clip) = (Color.White, default, 0, null);
    }

    /// <summary>What follows is drawn at this place among the others: by layer, then order, then the farthest first.</summary>
    public void Open(int layer, int order, float depth)
    {
        var bits = BitConverter.SingleToUInt32Bits(depth);
        bits = (bits & 0x80000000) != 0 ? ~bits : bits | 0x80000000;
        _key = (ulong)(byte)layer << 48 | (ulong)(ushort)(Math.Clamp(order, short.MinValue, short.MaxValue) + 32768) << 32 | ~bits;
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

    /// <summary>A colour as corners carry it, tinted as all that is drawn now.</summary>
    public uint Pack(Color color)
    {
        if (_tinted) color *= Tint;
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
        var packed = Pack(color);
        var quad = Quads(picture.Texture);
        var (across, up) = (world.X.AsVector3(), world.Y.AsVector3());
        Write(quad, picture.UvMin, picture.UvMax, world.Translation + across * min.X + up * min.Y, across * (max.X - min.X), up * (max.Y - min.Y), packed);
    }

    /// <summary>What of a picture lies between two corners, given as fractions of its size, in its own size around the origin of a space.</summary>
    public void AddPart(in Matrix4x4 world, Picture picture, Vector2 from, Vector2 to, Color color)
    {
        if (!picture.Cut(from * picture.Size, to * picture.Size, out var min, out var max, out var uvMin, out var uvMax)) return;
        const float unit = 1 / Picture.PixelsPerUnit;
        var (across, up) = (world.X.AsVector3() * unit, world.Y.AsVector3() * unit);
        var (corner, size) = (min - picture.Pivot * picture.Size, max - min);
        Write(Quads(picture.Texture), uvMin, uvMax, world.Translation + across * corner.X + up * corner.Y, across * size.X, up * size.Y, Pack(color));
    }

    /// <summary>A picture around a point of the world, given where one of its pixels leads to the right and upwards.</summary>
    public void Add(Picture picture, Vector3 at, Vector3 right, Vector3 up, uint packed)
    {
        var (min, size) = (picture.Min - picture.Pivot * picture.Size, picture.Max - picture.Min);
        Write(Quads(picture.Texture), picture.UvMin, picture.UvMax, at + right * min.X + up * min.Y, right * size.X, up * size.Y, packed);
    }

    /// <summary>The same, but so many times as long: what lies between its left and right border is stretched.</summary>
    public void AddLong(Picture picture, Vector3 at, Vector3 right, Vector3 up, uint packed, float length)
    {
        var more = picture.Size.X * (length - 1);
        Span<float> cuts = [picture.Min.X, picture.Border.X, picture.Size.X - picture.Border.Z, picture.Max.X];
        var (origin, height) = (at + right * (-picture.Pivot.X * picture.Size.X * length) + up * (picture.Min.Y - picture.Pivot.Y * picture.Size.Y), up * (picture.Max.Y - picture.Min.Y));
        var quads = Quads(picture.Texture, 3);
        for (var i = 0; i < 3; i++)
        {
            var (from, to) = (cuts[i] + (i > 1 ? more : 0), cuts[i + 1] + (i > 0 ? more : 0));
            Write(quads[(i * 4)..], new(U(cuts[i]), picture.UvMin.Y), new(U(cuts[i + 1]), picture.UvMax.Y), origin + right * from, right * (to - from), height, packed);
        }

        float U(float x) => picture.UvMin.X + (picture.UvMax.X - picture.UvMin.X) * (x - picture.Min.X) / (picture.Max.X - picture.Min.X);
    }

    /// <summary>Inlined, since vectors that are handed to a method go through memory.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Write(Span<Vertex> quad, Vector2 uvMin, Vector2 uvMax, Vector3 corner, Vector3 across, Vector3 up, uint packed)
    {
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
        var brush = FindBrush(texture);
        if (_open && !mesh)
        {
            ref var last = ref _items[_itemCount - 1];
            if (last.FirstIndex < 0 && last.Brush == brush) return ref last;
        }
        if (_itemCount == _items.Length)
        {
            Array.Resize(ref _items, _itemCount * 2);
            Array.Resize(ref _turns, _itemCount * 2);
        }
        _turns[_itemCount] = new(_key, _itemCount);
        ref var item = ref _items[_itemCount++];
        item = new() { Brush = brush, FirstVertex = first, FirstIndex = -1 };
        _open = true;
        return ref item;
    }

    int FindBrush(Texture texture)
    {
        var brush = new Brush(texture, Mask, Clip);
        if (_brushCount > 0 && _brushes[_brushCount - 1].Is(brush)) return _brushCount - 1;
        if (_brushCount == _brushes.Length) Array.Resize(ref _brushes, _brushCount * 2);
        _brushes[_brushCount] = brush;
        return _brushCount++;
    }

    /// <summary>Sorts what was drawn and joins it into as few batches as its order allows.</summary>
    public void Finish()
    {
        _sort.Sort(ref _turns, _itemCount);
        var total = 0;
        for (var i = 0; i < _itemCount; i++) total += _items[i].IndexCount;
        if (total > _indices.Length) _indices = new int[Math.Max(_indices.Length * 2, total)];
        var (start, brush) = (0, -1);
        for (var i = 0; i < _itemCount; i++)
        {
            ref var item = ref _items[_turns[i].Item];
            if (item.Brush != brush)
            {
                if (brush >= 0 && !_brushes[brush].Is(_brushes[item.Brush])) EndBatch(_brushes[brush], ref start);
                brush = item.Brush;
            }
            WriteIndices(item);
        }
        if (brush >= 0) EndBatch(_brushes[brush], ref start);
    }

    void EndBatch(in Brush brush, ref int start)
    {
        if (_batchCount == _batches.Length) Array.Resize(ref _batches, _batchCount * 2);
        _batches[_batchCount++] = new(brush.Texture, brush.Mask, brush.Clip, start, _indexCount - start);
        start = _indexCount;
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
        for (; to.Length >= 6; to = to[6..], v += 4)
        {
            to[5] = v + 3;
            to[0] = to[3] = v;
            to[1] = v + 1;
            to[2] = to[4] = v + 2;
        }
    }
}
