/*
 * Finds out the size of a picture without decoding it. The first bytes decide the format: PNG and
 * GIF have the size at a fixed place within them, while a JPEG has to be searched segment by
 * segment in the still open file. Files that are too short give false and a size of 0 x 0.
 */
using System.Buffers.Binary;

namespace WqKit;

public static partial class ImageUtil
{
    /// <summary>Reads the size of a PNG, JPEG or GIF file from its first bytes; false for any other file, or none.</summary>
    public static bool GetImageSize(string path, out int width, out int height)
    {
        (width, height) = (0, 0);
        if (!File.Exists(path)) return false;
        using var file = File.OpenRead(path);
        Span<byte> head = stackalloc byte[25];
        // Cut to what was really read, so a short file fails the tests below instead of matching
        // leftover bytes.
        head = head[..file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false)];
        if (head.StartsWith((ReadOnlySpan<byte>)[0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A])) return GetPngSize(head, out width, out height);
        if (head.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8, 0xFF])) return GetJpegSize(file, out width, out height);
        if (head.Length < 11 || !head.StartsWith("GIF"u8)) return false;
        (width, height) = (BinaryPrimitives.ReadUInt16LittleEndian(head[6..]), BinaryPrimitives.ReadUInt16LittleEndian(head[8..]));
        return true;
    }

    static bool GetPngSize(ReadOnlySpan<byte> head, out int width, out int height)
    {
        (width, height) = (0, 0);
        if (head.Length < 25) return false;
        (width, height) = (BinaryPrimitives.ReadInt32BigEndian(head[16..]), BinaryPrimitives.ReadInt32BigEndian(head[20..]));
        return true;
    }

    /// <summary>Goes from segment to segment until one tells the size.</summary>
    static bool GetJpegSize(FileStream file, out int width, out int height)
    {
        (width, height) = (0, 0);
        Span<byte> size = stackalloc byte[7];
        // Back to just behind the two bytes FF D8, since reading the head has moved on.
        file.Position = 2;
        while (true)
        {
            int marker;
            while ((marker = file.ReadByte()) != 0xFF)
                if (marker < 0) return false;
            while (marker == 0xFF) marker = file.ReadByte();
            // End of file, end of image or start of the pixel data: no size was found before it.
            if (marker is < 0 or 0xD9 or 0xDA) return false;
            // C0 to CF begin a frame, except C4, C8 and CC, which have other uses.
            var sized = marker is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC);
            // A frame header has two bytes of length, one of precision, two of height and two of
            // width; elsewhere the length is enough.
            var wanted = size[..(sized ? 7 : 2)];
            if (file.ReadAtLeast(wanted, wanted.Length, throwOnEndOfStream: false) < wanted.Length) return false;
            if (!sized)
            {
                // The length counts its own two bytes, already read: 16 skips 14 more. Below 2 it
                // skips nothing rather than going back.
                file.Position += Math.Max(0, BinaryPrimitives.ReadUInt16BigEndian(size) - 2);
                continue;
            }
            (height, width) = (BinaryPrimitives.ReadUInt16BigEndian(size[3..]), BinaryPrimitives.ReadUInt16BigEndian(size[5..]));
            return true;
        }
    }
}
