/*
 * Records drawn pictures as compact rectangles, stores them compressed and draws them again under
 * another transform. Add turns the batches of a draw list into runs of packed corners, with
 * textures kept as indices into a shared list of names. Write and Read pass size, names and
 * pictures through a Brotli stream in the same order, so a change to one needs the same change in
 * the other. Read also sizes the table of loaded textures, which Draw fills as it unpacks the
 * corners of one picture. Video reads a film, advances its own time and picks the picture to draw.
 */
using System.IO.Compression;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Stage;

/// <summary>
/// A film of what the stage has drawn: each of its pictures is a list of rectangles with their places in textures. So it is sharp at any size, and small.
/// </summary>
public sealed class Film
{
    /// <summary>Pictures a second.</summary>
    public const int Rate = 30;

    const int Magic = 0x314d4c46;
    const float Fineness = 1000;

    /// <summary>
    /// Write and Read copy these 12 bytes raw, so the order, types and packing of the fields are
    /// the file format.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, Pack = 2)]
    struct Corner
    {
        public short X, Y;
        public ushort U, V;
        public uint Color;
    }

    /// <summary>Rectangles that follow each other in one picture and share a texture.</summary>
    readonly record struct Run(int Texture, Corner[] Corners);

    readonly List<string> _textures = [];
    readonly List<Run[]> _frames = [];
    /// <summary>
    /// Holds one place for each name in _textures, filled when Draw first finds that texture.
    /// </summary>
    Texture?[] _loaded = [];

    /// <summary>What it shows, in units of the world; its middle is the origin.</summary>
    public Vector2 Size { get; }

    public int Count => _frames.Count;
    public float Length => (float)Count / Rate;

    public Film(Vector2 size) => Size = size;

    /// <summary>One more picture: what a camera sees around the origin. Masks are left out.</summary>
    public void Add(DrawList list)
    {
        var runs = new List<Run>();
        foreach (var batch in list.Batches)
        {
            if (batch.Mask.Mode == MaskMode.Write) continue;
            var corners = new List<Corner>();
            var indices = list.Indices.Slice(batch.FirstIndex, batch.IndexCount);
            for (var i = 0; i < indices.Length;)
            {
                // A rectangle is two triangles; any other triangle becomes a rectangle without a fourth side.
                var isQuad = i + 5 < indices.Length && indices[i + 3] == indices[i] && indices[i + 4] == indices[i + 2];
                // Indices 0 1 2 0 2 3 give corners 0 1 2 3, and a lone 0 1 2 gives 0 1 2 2. Draw
                // and Read count on four corners for each shape.
                foreach (var index in (int[])[indices[i], indices[i + 1], indices[i + 2], isQuad ? indices[i + 5] : indices[i + 2]]) corners.Add(Pack(list.Vertices[index]));
                i += isQuad ? 6 : 3;
            }
            runs.Add(new(IndexOf(ReferenceEquals(batch.Texture, Texture.White) ? "" : batch.Texture.Name), [.. corners]));
        }
        _frames.Add([.. runs]);
    }

    static Corner Pack(in Vertex vertex) => new()
    {
        X = Short(vertex.Position.X * Fineness), Y = Short(vertex.Position.Y * Fineness),
        U = (ushort)Math.Clamp(vertex.Uv.X * ushort.MaxValue, 0, ushort.MaxValue), V = (ushort)Math.Clamp(vertex.Uv.Y * ushort.MaxValue, 0, ushort.MaxValue),
        Color = vertex.Color,
    };

    /// <summary>
    /// Positions are kept in thousandths, so 1.5 becomes 1500, and anything beyond 32.767 is held
    /// at that edge instead of wrapping round.
    /// </summary>
    static short Short(float value) => (short)Math.Clamp(MathF.Round(value), short.MinValue, short.MaxValue);

    int IndexOf(string texture)
    {
        if (_textures.IndexOf(texture) is >= 0 and var known) return known;
        _textures.Add(texture);
        return _textures.Count - 1;
    }

    internal void Draw(DrawList list, int frame, in Matrix4x4 world)
    {
        // From 0 to 256, so that a shift by 8 divides it out again; 256 leaves colours as they
        // are.
        var fade = (uint)(Math.Clamp(list.Tint.A, 0, 1) * 256);
        foreach (var (texture, corners) in _frames[frame])
        {
            // A texture that isn't found leaves its place null: the run is skipped, and the next
            // Draw looks again.
            if ((_loaded[texture] ??= _textures[texture] == "" ? Texture.White : Assets.Find<Texture>(_textures[texture])) is not { } shown) continue;
            var quads = list.Quads(shown, corners.Length / 4);
            for (var i = 0; i < corners.Length; i++)
            {
                ref var corner = ref corners[i];
                // Two colour channels are scaled in one multiplication, each with 16 bits of room:
                // 255 at a fade of 128 gives 32640, and 127 after the shift. The masks drop the
                // remainders before they reach a neighbour.
                quads[i] = new()
                {
                    Position = Vector3.Transform(new(corner.X / Fineness, corner.Y / Fineness, 0), world), Uv = new Vector2(corner.U, corner.V) / ushort.MaxValue,
                    Color = fade >= 256 ? corner.Color : (corner.Color & 0xff00ff) * fade >> 8 & 0xff00ff | (corner.Color >> 8 & 0xff00ff) * fade & 0xff00ff00,
                };
            }
        }
    }

    // ---- as a file

    public void Write(Stream to)
    {
        // The writer is disposed before the packer, so everything is flushed into it before the
        // packed data ends; the caller's stream stays open.
        using var packed = new BrotliStream(to, CompressionLevel.SmallestSize, leaveOpen: true);
        using var file = new BinaryWriter(packed);
        file.Write(Magic);
        file.Write(Size.X);
        file.Write(Size.Y);
        file.Write(_textures.Count);
        foreach (var texture in _textures) file.Write(texture);
        file.Write(_frames.Count);
        foreach (var frame in _frames)
        {
            file.Write(frame.Length);
            foreach (var (texture, corners) in frame)
            {
                file.Write((byte)texture);
                file.Write(corners.Length);
                file.Write(MemoryMarshal.AsBytes(corners.AsSpan()));
            }
        }
    }

    /// <summary>Throws for a file that is no film, or a damaged one.</summary>
    public static Film Read(Stream from)
    {
        const int most = 1 << 20;
        // Unlike Write, this closes the given stream along with the reader.
        using var file = new BinaryReader(new BrotliStream(from, CompressionMode.Decompress));
        if (file.ReadInt32() != Magic) throw new InvalidDataException("This is no film.");
        var film = new Film(new(file.ReadSingle(), file.ReadSingle()));
        for (var left = Count(); left > 0; left--) film._textures.Add(file.ReadString());
        film._loaded = new Texture?[film._textures.Count];
        for (var frames = Count(); frames > 0; frames--)
        {
            var runs = new Run[Count()];
            for (var i = 0; i < runs.Length; i++)
            {
                runs[i] = new(file.ReadByte(), new Corner[Count()]);
                file.BaseStream.ReadExactly(MemoryMarshal.AsBytes(runs[i].Corners.AsSpan()));
                // Draw indexes textures and divides corners into fours without checks of its own,
                // so both are settled here.
                if (runs[i].Texture >= film._textures.Count || runs[i].Corners.Length % 4 != 0) throw new InvalidDataException("A film shows what it doesn't have.");
            }
            film._frames.Add(runs);
        }
        // Video takes its time modulo Length, which would give NaN for a film without pictures.
        return film._frames.Count > 0 ? film : throw new InvalidDataException("This film is empty.");

        // Checked before anything is allocated, so a damaged number can't ask for an array of
        // 1048576 entries or more.
        int Count() => file.ReadInt32() is >= 0 and < most and var count ? count : throw new InvalidDataException("A damaged film.");
    }
}
