/*
 * Gives out the card's copy of a texture through OnCard, which creates it when the handle is
 * missing or disposed and sends pixels only while Dirty has a width. Upload clears that area, then
 * sends full-width rows directly, narrower areas through a reused buffer and mipmapped textures
 * whole. After a failure the handle holds a single transparent pixel.
 */
using Microsoft.Xna.Framework.Graphics;
using Rectangle = Microsoft.Xna.Framework.Rectangle;
using Texture = Stage.Texture;

namespace Brisklume.Desktop;

/// <summary>Keeps textures on the graphics card: each comes there when it is first drawn, later only what has changed.</summary>
sealed class Textures(GraphicsDevice device)
{
    /// <summary>
    /// Only ever grows, so it may be longer than the upload at hand.
    /// </summary>
    byte[] _part = [];

    public Texture2D OnCard(Texture texture)
    {
        texture.DrawnAt = Clock.Frame;
        if (texture.Handle is Texture2D { IsDisposed: false } known && texture.Dirty.Width == 0) return known;
        try
        {
            if (texture.Handle is not Texture2D { IsDisposed: false } card)
            {
                card = new(device, texture.Width, texture.Height, texture.Mipmaps, SurfaceFormat.Color);
                texture.Handle = card;
                texture.Touch();
            }
            Upload(texture, card);
            return card;
        }
        catch (Exception e)
        {
            Log.Error($"{texture} cannot be drawn", e);
            // With nothing dirty and a live handle, the next call returns early instead of failing
            // and logging again.
            texture.Dirty = default;
            var nothing = new Texture2D(device, 1, 1);
            nothing.SetData(new byte[4]);
            texture.Handle = nothing;
            return nothing;
        }
    }

    void Upload(Texture texture, Texture2D card)
    {
        var (x, y, width, height) = texture.Dirty;
        texture.Dirty = default;
        if (texture.Mipmaps)
        {
            UploadReduced(texture, card);
            return;
        }
        var area = Rectangle.Intersect(new(x, y, width, height), new(0, 0, texture.Width, texture.Height));
        if (area.Width == texture.Width)
        {
            card.SetData(0, area, texture.Pixels, area.Y * texture.Width * 4, area.Height * area.Width * 4);
            return;
        }
        var size = area.Width * area.Height * 4;
        if (_part.Length < size) _part = new byte[size];
        // Packs the rows tightly: at width 100, an area 20 wide from (10, 2) copies from byte 840
        // to 0, then from 1240 to 80.
        for (var row = 0; row < area.Height; row++)
            texture.Pixels.AsSpan(((area.Y + row) * texture.Width + area.X) * 4, area.Width * 4).CopyTo(_part.AsSpan(row * area.Width * 4));
        card.SetData(0, area, _part, 0, size);
    }

    /// <summary>The whole picture and its copies of half the size, a quarter and so on.</summary>
    static void UploadReduced(Texture texture, Texture2D card)
    {
        var (pixels, at) = (texture.PixelsWithMipmaps, 0);
        var (width, height) = (texture.Width, texture.Height);
        // The levels lie one after the other: for 4x4 pixels, 64 bytes at 0, 16 at 64 and 4 at 80.
        for (var level = 0; level < card.LevelCount; level++)
        {
            card.SetData(level, null, pixels, at, width * height * 4);
            at += width * height * 4;
            (width, height) = Mipmaps.Half(width, height);
        }
        texture.Release();
    }
}
