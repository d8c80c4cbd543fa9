using System.Text;

namespace WqKit.Net;

/// <summary>
/// Takes the files out of a form that a browser sends, however large they are, and puts them into a folder. One that doesn't arrive whole leaves
/// what was there before.
/// </summary>
/// <param name="patience">When nothing comes for so long, the rest is given up.</param>
sealed class MultipartReader(Stream body, string boundary, Encoding encoding, string folder, TimeSpan patience)
{
    const string FileName = "filename=\"";

    static readonly byte[] None = [], LineFeed = [(byte)'\n'], Both = [(byte)'\r', (byte)'\n'];

    readonly byte[] _boundaryLine = encoding.GetBytes("--" + boundary), _closingLine = encoding.GetBytes($"--{boundary}--");
    readonly byte[] _buffer = new byte[4096];
    int _from, _to;

    /// <summary>The line that was read last or, if it is longer than the buffer, a piece of it; and the break that follows, if any.</summary>
    ReadOnlyMemory<byte> _line;
    byte[] _break = LineFeed;

    /// <summary>It begins where a line does, and ends with it.</summary>
    bool _isWhole;

    bool _isComplete = true;

    bool IsBoundary => _isWhole && (_line.Span.SequenceEqual(_boundaryLine) || _line.Span.SequenceEqual(_closingLine));

    /// <summary>False when some file couldn't be taken.</summary>
    public async Task<bool> Read()
    {
        while (await Next())
            if (_isWhole && _line.Span.SequenceEqual(_boundaryLine))
                while (await ReadHeaders() is { } name && (_isComplete &= await ReadContent(name))) { }
        return _isComplete;
    }

    /// <summary>The name of the file that follows; none when what follows is no file.</summary>
    async Task<string?> ReadHeaders()
    {
        string? name = null;
        while (await Next())
        {
            if (!_isWhole) continue;
            if (_line.IsEmpty) return name;
            if (name != null) continue;
            var header = encoding.GetString(_line.Span);
            var start = header.LastIndexOf(FileName, StringComparison.Ordinal) + FileName.Length;
            if (start < FileName.Length || header.IndexOf('"', start) is not (> 0 and var end)) continue;
            name = NameWithoutFolder(Uri.UnescapeDataString(header[start..end]));
            // Without a name nothing was chosen.
            if (name == null && end > start) _isComplete = false;
        }
        return null;
    }

    static string? NameWithoutFolder(string name)
    {
        name = name[(name.LastIndexOfAny(['/', '\\']) + 1)..];
        return name is "" or "." or ".." || name.AsSpan().ContainsAny(Path.GetInvalidFileNameChars()) ? null : name;
    }

    /// <summary>Whether the file has arrived whole.</summary>
    async Task<bool> ReadContent(string name)
    {
        var coming = Path.Combine(folder, $"{Guid.NewGuid():N}.part");
        try
        {
            await using (var file = File.Create(coming))
            {
                // The break before a boundary isn't part of the file.
                for (var held = None; ; held = _break)
                {
                    if (!await Next()) return false;
                    if (IsBoundary) break;
                    file.Write(held);
                    file.Write(_line.Span);
                }
            }
            File.Move(coming, Path.Combine(folder, name), overwrite: true);
            return true;
        }
        finally { File.Delete(coming); }
    }

    /// <summary>The next line, or piece of one. False when the form ends.</summary>
    async ValueTask<bool> Next()
    {
        var begins = _break.Length > 0;
        var searched = 0;
        while (true)
        {
            var all = _buffer.AsMemory(_from, _to - _from);
            if (all.Span[searched..].IndexOf((byte)'\n') is >= 0 and var found)
            {
                var end = searched + found;
                _break = end > 0 && all.Span[end - 1] == '\r' ? Both : LineFeed;
                return Take(all[..(end + 1 - _break.Length)], _break.Length, begins);
            }
            searched = all.Length;
            if (searched == _buffer.Length)
            {
                // A carriage return at the end may be half of a break.
                _break = None;
                return Take(all[..^(all.Span[^1] == '\r' ? 1 : 0)], 0, whole: false);
            }
            all.CopyTo(_buffer);
            (_from, _to) = (0, searched);
            var read = await body.ReadAsync(_buffer.AsMemory(_to)).AsTask().WaitAsync(patience);
            if (read > 0)
            {
                _to += read;
                continue;
            }
            if (searched == 0) return false;
            _break = None;
            return Take(_buffer.AsMemory(0, searched), 0, begins);
        }
    }

    bool Take(ReadOnlyMemory<byte> line, int breakLength, bool whole)
    {
        (_line, _isWhole) = (line, whole);
        _from += line.Length + breakLength;
        return true;
    }
}
