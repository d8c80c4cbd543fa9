/*
 * Turns a DrawList into draw calls, batch by batch in list order, so that masks written by earlier
 * batches shape later ones. Draw uploads the vertices and indices once, then changes effect,
 * blending and clip only where a batch differs from the one before. Masks live in the stencil
 * buffer: writing batches leave a mark there without touching colours, and others are tested
 * against it. Nothing here clears the stencil or sets the target, so both must be ready before
 * Draw is called.
 */
using System.Numerics;
using Microsoft.Xna.Framework.Graphics;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Brisklume.Desktop;

/// <summary>Draws lists of triangles on the target that the graphics device is set to.</summary>
sealed class Renderer : IDisposable
{
    /// <summary>
    /// Position takes bytes 0 to 11, colour 12 to 15 and texture coordinates 16 to 23, which makes
    /// 24 bytes a vertex. The list's vertex type must be laid out the same way, as its array is
    /// uploaded as it is.
    /// </summary>
    static readonly VertexDeclaration Layout = new(
        new VertexElement(0, VertexElementFormat.Vector3, VertexElementUsage.Position, 0),
        new VertexElement(12, VertexElementFormat.Color, VertexElementUsage.Color, 0),
        new VertexElement(16, VertexElementFormat.Vector2, VertexElementUsage.TextureCoordinate, 0));

    /// <summary>
    /// Lets a mask reach the stencil while the picture keeps its colours.
    /// </summary>
    static readonly BlendState MarkOnly = new() { ColorWriteChannels = ColorWriteChannels.None };
    static readonly RasterizerState Whole = new() { CullMode = CullMode.None }, Clipped = new() { CullMode = CullMode.None, ScissorTestEnable = true };

    static readonly SamplerState Plain = NewSampler(TextureAddressMode.Clamp), Tiled = NewSampler(TextureAddressMode.Wrap);

    readonly GraphicsDevice _device;
    readonly Textures _textures;
    readonly BasicEffect _paint;
    readonly AlphaTestEffect _mark;
    /// <summary>
    /// One slot for each mode and mark, filled by StateOf on first use: mode 2 with mark 5 is slot
    /// 2 * 256 + 5 = 517.
    /// </summary>
    readonly DepthStencilState?[] _masks = new DepthStencilState?[4 * 256];
    DynamicVertexBuffer? _vertices;
    DynamicIndexBuffer? _indices;

    public Renderer(GraphicsDevice device)
    {
        _device = device;
        _textures = new(device);
        _paint = new(device) { TextureEnabled = true, VertexColorEnabled = true };
        // Pixels with an alpha of 127 or less are dropped before they reach the stencil, so a mask
        // takes the shape of its texture, not of its triangles.
        _mark = new(device) { VertexColorEnabled = true, AlphaFunction = CompareFunction.Greater, ReferenceAlpha = 127 };
    }

    /// <summary>Reduced pictures are taken half a step larger than usual: that keeps them crisp, and edges do not flicker yet.</summary>
    static SamplerState NewSampler(TextureAddressMode edge) =>
        new() { Filter = TextureFilter.Linear, AddressU = edge, AddressV = edge, MipMapLevelOfDetailBias = -0.5f };

    public void Draw(DrawList list, in Matrix4x4 view)
    {
        if (list.Batches.Length == 0) return;
        Upload(list);
        // Has to come before Apply, which hands the matrix to the card. World and View stay at
        // identity, so this matrix alone leads from list coordinates to the picture.
        _paint.Projection = _mark.Projection = view;
        _device.BlendState = BlendState.AlphaBlend;
        Effect? effect = null;
        ClipRect? clip = null;
        var clipped = false;
        _device.RasterizerState = Whole;
        foreach (ref readonly var batch in list.Batches)
        {
            var marking = batch.Mask.Mode == MaskMode.Write;
            Effect wanted = marking ? _mark : _paint;
            if (effect != wanted)
            {
                effect = wanted;
                effect.CurrentTechnique.Passes[0].Apply();
                _device.BlendState = marking ? MarkOnly : BlendState.AlphaBlend;
            }
            // Compares the object, not its values: an equal rectangle in another object merely
            // sets the scissor again. With no clip, clipped falls back to false.
            if (!ReferenceEquals(clip, batch.Clip))
            {
                clip = batch.Clip;
                clipped = clip != null && !SetClip(clip, view);
                _device.RasterizerState = clip == null ? Whole : Clipped;
            }
            if (clipped) continue;
            _device.DepthStencilState = StateOf(batch.Mask);
            // The texture goes to the device and not to the effect, so a new texture needs no new
            // Apply.
            _device.Textures[0] = _textures.OnCard(batch.Texture);
            _device.SamplerStates[0] = batch.Texture.Repeats ? Tiled : Plain;
            _device.DrawIndexedPrimitives(PrimitiveType.TriangleList, 0, batch.FirstIndex, batch.IndexCount / 3);
        }
    }

    void Upload(DrawList list)
    {
        var (vertices, indices) = (list.Vertices.Length, list.Indices.Length);
        // Buffers only grow, and to the length of the list's whole array: 900 vertices in an array
        // of 1024 make a buffer for 1024, which lasts until a list uses more.
        if (_vertices == null || _vertices.VertexCount < vertices)
        {
            _vertices?.Dispose();
            _vertices = new(_device, Layout, list.VertexBuffer.Length, BufferUsage.WriteOnly);
        }
        if (_indices == null || _indices.IndexCount < indices)
        {
            _indices?.Dispose();
            _indices = new(_device, IndexElementSize.ThirtyTwoBits, list.IndexBuffer.Length, BufferUsage.WriteOnly);
        }
        // Discard lets the driver hand out fresh memory instead of waiting for the card to finish
        // with the old contents.
        _vertices.SetData(list.VertexBuffer, 0, vertices, SetDataOptions.Discard);
        _indices.SetData(list.IndexBuffer, 0, indices, SetDataOptions.Discard);
        _device.SetVertexBuffer(_vertices);
        _device.Indices = _indices;
    }

    /// <summary>Confines drawing to the rectangle; false when nothing of it is on the picture.</summary>
    bool SetClip(ClipRect clip, in Matrix4x4 view)
    {
        var port = _device.Viewport;
        // The view takes the corners to the range -1 to 1. No division by w follows, so it must be
        // a view without perspective.
        var (a, b) = (Vector3.Transform(clip.Min, view), Vector3.Transform(clip.Max, view));
        var area = Rectangle.Intersect(port.Bounds, Between(X(a.X), Y(a.Y), X(b.X), Y(b.Y)));
        // The scissor keeps its old value here, which is why Draw must skip the batches of this
        // clip.
        if (area.Width <= 0 || area.Height <= 0) return false;
        _device.ScissorRectangle = area;
        return true;

        // On a viewport 800 wide, -1 gives 0, 0 gives 400 and 1 gives 800. Y runs the other way,
        // as pixels count downwards, so Between has to sort the corners again.
        int X(float x) => (int)MathF.Round((x + 1) / 2 * port.Width);
        int Y(float y) => (int)MathF.Round((1 - y) / 2 * port.Height);
        static Rectangle Between(int x, int y, int x2, int y2) => new(Math.Min(x, x2), Math.Min(y, y2), Math.Abs(x2 - x), Math.Abs(y2 - y));
    }

    /// <summary>
    /// Write passes everywhere and replaces the stencil value with the mark; Inside and Outside
    /// compare with it and leave it as it is.
    /// </summary>
    DepthStencilState StateOf(Mask mask) => mask.Mode == MaskMode.None ? DepthStencilState.None
        : _masks[(int)mask.Mode * 256 + mask.Mark] ??= new()
        {
            DepthBufferEnable = false,
            StencilEnable = true,
            ReferenceStencil = mask.Mark,
            StencilPass = mask.Mode == MaskMode.Write ? StencilOperation.Replace : StencilOperation.Keep,
            StencilFunction = mask.Mode switch
            {
                MaskMode.Inside => CompareFunction.Equal,
                MaskMode.Outside => CompareFunction.NotEqual,
                _ => CompareFunction.Always,
            },
        };

    public void Dispose()
    {
        _vertices?.Dispose();
        _indices?.Dispose();
        _paint.Dispose();
        _mark.Dispose();
    }
}
