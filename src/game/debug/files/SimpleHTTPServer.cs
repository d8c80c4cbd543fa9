/*
 * Serves one folder over HTTP: browsing, downloads and uploads. Start opens a listener, keeps it
 * in _httpListener and runs Serve in the background, which gives each request a task of its own in
 * Answer. From there OnHttpRequest checks host and path, lets Take store what a POST brings
 * through MultipartReader, and then sends a file or the HTML list of a folder. The shared state is
 * _httpListener: the loop and the tasks compare their own listener with it, so clearing or
 * replacing it retires them.
 */
using System.Globalization;
using System.Net;
using System.Text;

namespace WqKit.Net;

/// <summary>Shows a folder to a browser: lists it, sends its files and takes new ones. Nothing outside of the folder is read or written.</summary>
public sealed class SimpleHTTPServer(string docRoot, int httpPort = 8888)
{
    /// <summary>
    /// What follows FormData in the content type is taken as the boundary. OfUnknown is a key into
    /// _mime, so the table needs a row for it.
    /// </summary>
    const string FormData = "multipart/form-data; boundary=", OfUnknown = ".bin";

    /// <summary>Asks for all but the body.</summary>
    const string Head = "HEAD";

    /// <summary>Whoever sends or takes nothing for so long is given up.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    /// <summary>
    /// Kept absolute and without a separator at the end, because FindPath appends one to compare
    /// and ListDirectory cuts this prefix off by its length.
    /// </summary>
    readonly string _docRoot = Path.TrimEndingDirectorySeparator(Path.GetFullPath(docRoot));
    /// <summary>
    /// In each row the extensions come first and the type last, with single spaces between. An
    /// extension may occur only once, or ToDictionary throws while the server is being constructed.
    /// Keys are lower case, as SendFile looks them up that way.
    /// </summary>
    readonly Dictionary<string, string> _mime = ReadTypes("""
        .html .htm .shtm .shtml text/html
        .css text/css
        .js application/x-javascript
        .ico image/x-icon
        .gif image/gif
        .jpg .jpeg image/jpeg
        .png image/png
        .svg image/svg+xml
        .txt text/plain
        .torrent application/x-bittorrent
        .wav audio/x-wav
        .mp3 audio/x-mp3
        .mid audio/mid
        .m3u audio/x-mpegurl
        .ogg application/ogg
        .ram .ra audio/x-pn-realaudio
        .xml text/xml
        .json application/json
        .xslt .xsl application/xml
        .doc application/msword
        .bin .exe .apk .ipa application/octet-stream
        .zip application/x-zip-compressed
        .xls application/excel
        .tgz application/x-tar-gz
        .tar application/x-tar
        .gz application/x-gunzip
        .arj application/x-arj-compressed
        .rar application/x-rar-compressed
        .rtf application/rtf
        .pdf application/pdf
        .swf application/x-shockwave-flash
        .mpg .mpeg video/mpeg
        .webm video/webm
        .mov video/quicktime
        .mp4 video/mp4
        .m4v video/x-m4v
        .asf video/x-ms-asf
        .avi video/x-msvideo
        .bmp image/bmp
        .ttf application/x-font-ttf
        """);

    /// <summary>
    /// Volatile because request tasks on other threads read it while Start and Stop write it. Null
    /// means stopped.
    /// </summary>
    volatile HttpListener? _httpListener;

    public bool IsRunning => _httpListener != null;

    /// <summary>
    /// The last word of a line becomes the value for each word before it: ".jpg .jpeg image/jpeg"
    /// gives two entries with the same type. Trim also drops a carriage return that splitting at
    /// '\n' would leave on the type.
    /// </summary>
    static Dictionary<string, string> ReadTypes(string lines) =>
        lines.Split('\n').Select(static line => line.Trim().Split(' ')).SelectMany(static words => words[..^1].Select(extension => (extension, words[^1]))).ToDictionary();

    /// <summary>
    /// The extension needs its dot and lower case: ".png" is found, while "png" and ".PNG" give
    /// null.
    /// </summary>
    public string? GetMimeType(string extension) => _mime.GetValueOrDefault(extension);

    /// <summary>Running already, it goes on.</summary>
    /// <param name="host">By which name or address it can be reached; "+" for all that this machine has.</param>
    /// <returns>False when it can't listen there.</returns>
    public bool Start(string host)
    {
        if (IsRunning) return true;
        if (!HttpListener.IsSupported) return false;
        var listener = new HttpListener();
        try
        {
            // HttpListener wants each prefix to end in a slash, and throws an ArgumentException
            // for a malformed host, so adding them belongs inside the try.
            foreach (var name in NamesOf(host)) listener.Prefixes.Add($"http://{name}:{httpPort}/");
            listener.Start();
        }
        catch (Exception e) when (e is HttpListenerException or ArgumentException or System.Net.Sockets.SocketException)
        {
            // The field hasn't been set yet, so IsRunning stays false and Start can be tried
            // again.
            listener.Close();
            Stage.Log.Warn($"No files can be served at {host}:{httpPort}: {e.Message}");
            return false;
        }
        // Set before Serve runs, since its loop lasts only as long as the field holds this very
        // listener.
        _httpListener = listener;
        _ = Task.Run(() => Serve(listener, host));
        return true;
    }

    /// <summary>Browsers know this machine by a name, too.</summary>
    static string[] NamesOf(string host) => IPAddress.TryParse(host, out var address) && IPAddress.IsLoopback(address) ? [host, "localhost"] : [host];

    /// <summary>Also ends what is still being sent.</summary>
    public void Stop()
    {
        // The field is cleared before the abort, so that Serve and Answer already find their
        // listener retired when their pending calls fail. A second Stop finds null and does
        // nothing.
        var listener = _httpListener;
        _httpListener = null;
        listener?.Abort();
    }

    async Task Serve(HttpListener listener, string host)
    {
        // Compared with its own listener and not with null: after Stop and a quick Start the field
        // holds another one, and the old loop must still end.
        while (ReferenceEquals(listener, _httpListener))
        {
            HttpListenerContext context;
            try { context = await listener.GetContextAsync(); }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException or InvalidOperationException)
            {
                // While it still listens, the failure concerned a single request and the loop goes
                // on. After Abort it no longer listens, and the loop ends.
                if (!listener.IsListening) return;
                continue;
            }
            // Whoever is slow keeps nobody waiting.
            _ = Task.Run(() => Answer(context, listener, host));
        }
    }

    async Task Answer(HttpListenerContext context, HttpListener listener, string host)
    {
        try
        {
            // A request that was accepted just before Stop is dropped here instead of being
            // served.
            if (ReferenceEquals(listener, _httpListener)) await OnHttpRequest(context, host);
            else context.Response.Abort();
        }
        // The browser has gone, or the file has: the next request may do better.
        catch (Exception e)
        {
            Stage.Log.Warn($"A request for a file wasn't answered: {e.Message}");
            try
            {
                // File trouble is answered with a 500, anything else, such as a timeout, by
                // cutting the connection. If part of the answer has already gone out, Fail can
                // throw in its turn, and the catch below cuts it then.
                if (e is IOException or UnauthorizedAccessException) await Fail(context, HttpStatusCode.InternalServerError);
                else context.Response.Abort();
            }
            catch (Exception) { context.Response.Abort(); }
        }
    }

    // ---- answers

    async Task OnHttpRequest(HttpListenerContext context, string host)
    {
        var request = context.Request;
        // Unescaped before FindPath, so that "%2e%2e" or "%2F" is checked in the form that the
        // file system will get. An unwanted host gives null like a path outside, and both end as
        // 404.
        var path = IsMeant(request, host) ? FindPath(Uri.UnescapeDataString(request.Url!.AbsolutePath)) : null;
        // Directory.Exists gives false for null, so this may come before the test for null.
        var isFolder = Directory.Exists(path);
        if (path == null || !isFolder && !File.Exists(path)) await Fail(context, HttpStatusCode.NotFound);
        else if (await Take(request, path, isFolder) is { } refusal) await Fail(context, refusal);
        else if (!isFolder) await SendFile(context, path);
        else
        {
            // "en-US" gives "en", and so does "en;q=0.9". A request that names no language gets
            // "zh".
            var language = request.UserLanguages is [var first, ..] ? first.Split('-', ';')[0] : "zh";
            await Send(context, _mime[".html"], Encoding.UTF8.GetBytes(ListDirectory(path, language)));
        }
    }

    /// <summary>Takes the files that are sent along, if any. Why it doesn't, or nothing.</summary>
    static async Task<HttpStatusCode?> Take(HttpListenerRequest request, string path, bool isFolder)
    {
        if (request.HttpMethod is "GET" or Head) return null;
        if (request.HttpMethod != "POST" || !isFolder) return HttpStatusCode.MethodNotAllowed;
        if (!IsOwnPage(request)) return HttpStatusCode.Forbidden;
        // The prefix must match exactly, including case. Files that arrived whole before a later
        // one failed stay in the folder, even though the answer is then 400.
        return request.ContentType is { } type && type.StartsWith(FormData, StringComparison.Ordinal)
            && await new MultipartReader(request.InputStream, type[FormData.Length..], request.ContentEncoding, path, Patience).Read() ? null : HttpStatusCode.BadRequest;
    }

    /// <summary>Any page in the browser could send a form here, but only ours may.</summary>
    static bool IsOwnPage(HttpListenerRequest request) => request.Headers["Origin"] is not { } origin || origin == $"http://{request.UserHostName}";

    /// <summary>
    /// A page of somebody else can let its own name lead to this machine, and then the browser takes us for a part of it. It can't do so with an address.
    /// </summary>
    static bool IsMeant(HttpListenerRequest request, string host) => request.Url is { } url && (url.HostNameType != UriHostNameType.Dns || url.Host == "localhost" || url.Host == host);

    /// <summary>What is meant, unless it lies outside or a link may lead there.</summary>
    string? FindPath(string asked)
    {
        // Path.GetFullPath throws on a null character, which would cut the connection instead of
        // giving a 404.
        if (asked.Contains('\0')) return null;
        // GetFullPath resolves "..": with the root /srv/a, "/x/../../b" becomes /srv/b and fails
        // the next test. The leading slashes go so that the rest is joined below the root.
        var path = Path.TrimEndingDirectorySeparator(Path.GetFullPath(Path.Join(_docRoot, asked.TrimStart('/'))));
        // The separator matters: without it /srv/ab would pass as lying inside /srv/a.
        if (path != _docRoot && !path.StartsWith(_docRoot + Path.DirectorySeparatorChar, StringComparison.Ordinal)) return null;
        // Climbs from the path towards the root and stops once the piece is no longer than the
        // root. A link anywhere between is refused, but the root itself isn't tested and may be
        // one.
        for (var piece = path; piece.Length > _docRoot.Length; piece = Path.GetDirectoryName(piece)!)
            if (new FileInfo(piece).LinkTarget != null) return null;
        return path;
    }

    /// <summary>
    /// The length is set before the first write, since it goes out with the headers. A HEAD request
    /// gets the length of the body but none of its bytes. A browser that takes nothing within
    /// Patience causes a TimeoutException, which Answer handles.
    /// </summary>
    static async Task Send(HttpListenerContext context, string type, byte[] body)
    {
        var response = context.Response;
        (response.ContentType, response.ContentLength64) = (type, body.Length);
        if (context.Request.HttpMethod != Head) await response.OutputStream.WriteAsync(body).AsTask().WaitAsync(Patience);
        response.Close();
    }

    static Task Fail(HttpListenerContext context, HttpStatusCode code)
    {
        // The status comes first because StatusDescription follows from it; the body then reads,
        // for example, "404 Not Found".
        context.Response.StatusCode = (int)code;
        return Send(context, "text/plain", Encoding.UTF8.GetBytes($"{(int)code} {context.Response.StatusDescription}"));
    }

    async Task SendFile(HttpListenerContext context, string path)
    {
        var response = context.Response;
        // The game may write it in the meantime.
        await using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        (response.ContentType, response.ContentLength64) = (_mime.GetValueOrDefault(Path.GetExtension(path).ToLowerInvariant(), _mime[OfUnknown]), file.Length);
        var block = new byte[4096];
        // Counts down from the length at this moment, so bytes appended during sending are left
        // out. With full reads, 10000 bytes go as 4096, 4096 and 1808. HEAD starts at 0 and skips
        // the loop.
        for (var left = context.Request.HttpMethod == Head ? 0 : file.Length; left > 0;)
        {
            var read = await file.ReadAsync(block.AsMemory(0, (int)Math.Min(left, block.Length)));
            // With nothing read, left would never fall and the loop wouldn't end. The exception is
            // an IOException, so Answer takes its first way with it.
            if (read == 0) throw new EndOfStreamException("The file has become shorter.");
            await response.OutputStream.WriteAsync(block.AsMemory(0, read)).AsTask().WaitAsync(Patience);
            left -= read;
        }
        response.Close();
    }

    // ---- the page

    string ListDirectory(string folder, string language)
    {
        var page = new StringBuilder("""
            <!DOCTYPE html>
            <html lang="zh">
            <head>
            <meta charset="utf-8" />
            <title>SimpleHTTPServer</title>
            <style>
            body { font-family: 'Courier New', Courier, monospace; }
            h2 { font-size: 20px; }
            li { font-size: 16px; }
            li span { position: absolute; right: 10px; }
            </style>
            </head>
            <body>
            <h2><a href="/">[HOME]/</a>
            """);
        var here = "/";
        foreach (var piece in folder[_docRoot.Length..].Split(Path.DirectorySeparatorChar, StringSplitOptions.RemoveEmptyEntries))
        {
            // Each piece is escaped by itself, so the slashes between stay. For a folder "my
            // maps/x" the address grows from "/" to "/my%20maps/" and "/my%20maps/x/". After the
            // loop it is that of the folder itself, to which the form posts.
            here += Uri.EscapeDataString(piece) + "/";
            page.Append($"<a href=\"{here}\">{WebUtility.HtmlEncode(piece)}/</a>");
        }
        page.Append($"""
            </h2>
            <br />
            <form id="upload-form" action="{here}" method="post" enctype="multipart/form-data" >
            <input type="file" id="file" name="file" />
            <input type="submit" value="{(language == "zh" ? "上传" : "Upload")}" />
            </form>
            <hr />
            <ul>

            """);
        var listed = new DirectoryInfo(folder);
        var count = 0;
        // Folders come before files, both in ordinal order, so capitals precede small letters.
        foreach (var each in listed.GetDirectories().OrderBy(static d => d.FullName, StringComparer.Ordinal)) Add(each, "/", "");
        // The game may take one away in the meantime.
        foreach (var each in listed.GetFiles().Where(static f => f.Exists).OrderBy(static f => f.FullName, StringComparer.Ordinal)) Add(each, "", GetBytesReadable(each.Length) + " &nbsp;&nbsp; ");
        return page.Append("</ul>\n</body>\n</html>\n").ToString();

        // The links are relative to the page, so a folder's link ends in "/" to make the links on
        // its own page resolve inside it. The counter is shared by folders and files, which keeps
        // the stripes alternating; the first row is grey.
        void Add(FileSystemInfo entry, string end, string size) => page
            .Append(count++ % 2 == 1 ? "<li>" : "<li style=\"background: #eeeeee;\">")
            .Append($"<a href=\"{Uri.EscapeDataString(entry.Name)}{end}\">{WebUtility.HtmlEncode(entry.Name)}{end}</a><span>{size}")
            .Append(entry.LastWriteTime.ToString("yyyy'-'MM'-'dd HH':'mm':'ss", CultureInfo.InvariantCulture)).Append("</span></li>\n");
    }

    public static string GetBytesReadable(long bytes)
    {
        if (Math.Abs(bytes) < 1024) return $"{bytes}&nbsp; B";
        var unit = 0;
        // Shifts until less than 1024 units of 1024 remain, and leaves the last division to the
        // floating point below, for the decimals. 1536 isn't shifted and gives "1.5 KB"; 5242880
        // is shifted once to 5120 and gives "5 MB". The largest long needs five shifts, which is
        // the "E".
        for (; Math.Abs(bytes) >= 1 << 20; bytes >>= 10) unit++;
        return (bytes / 1024.0).ToString("0.### ", CultureInfo.InvariantCulture) + "KMGTPE"[unit] + "B";
    }
}
