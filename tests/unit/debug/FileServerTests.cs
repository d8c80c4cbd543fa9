/*
 * Runs a real SimpleHTTPServer on a loopback port over a temporary folder, built afresh for each
 * test case and deleted after it. Ordinary requests go through HttpClient; those that must arrive
 * exactly as written go through Ask and Get over a bare socket. Form builds uploads the way
 * browsers send them. The tests cover listings, paths that try to leave the folder, uploads whole
 * and cut off, and stopping and starting again. Many of them count files, so the two files put
 * into the root and the two beside it matter.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using WqKit.Net;

namespace DebugTests;

/// <summary>The makers' file server, asked as browsers and others would.</summary>
public sealed class FileServerTests : IDisposable
{
    readonly DirectoryInfo _home = Directory.CreateTempSubdirectory("served");
    readonly int _port = FreePort();
    readonly SimpleHTTPServer _server;
    readonly HttpClient _browser = new() { Timeout = TimeSpan.FromSeconds(60) };

    /// <summary>
    /// Only this folder is served. What lies directly in _home is just outside, within reach of a
    /// single "..".
    /// </summary>
    string Root => Path.Combine(_home.FullName, "data");
    string Address => $"http://127.0.0.1:{_port}/";

    public FileServerTests()
    {
        // The folder's name holds a space, an ampersand and angle brackets, so links and shown
        // text need different escaping.
        Directory.CreateDirectory(Path.Combine(Root, "logs", "old & <b>new"));
        File.WriteAllText(Path.Combine(_home.FullName, "secret"), "secret");
        // Its name begins with the root's own path, so a check that merely compares beginnings
        // would take "data2" for something inside "data".
        File.WriteAllText(Path.Combine(_home.FullName, "data2"), "secret");
        File.WriteAllText(Path.Combine(Root, "save.db"), "saved");
        File.WriteAllText(Path.Combine(Root, "Report.TXT"), "text");
        _server = new(Root, _port);
        // Start reports failure by its result, so a port that can't be bound shows here and not
        // later as a refused connection.
        Assert.True(_server.Start("127.0.0.1"));
    }

    public void Dispose()
    {
        // Some tests have stopped the server already, so Stop has to bear a second call.
        _server.Stop();
        _browser.Dispose();
        _home.Delete(recursive: true);
    }

    /// <summary>
    /// Port 0 lets the system choose an unused port. The listener is released on return, so that
    /// the server can bind the same number.
    /// </summary>
    static int FreePort()
    {
        using var any = new TcpListener(IPAddress.Loopback, 0);
        any.Start();
        return ((IPEndPoint)any.LocalEndpoint).Port;
    }

    /// <summary>Exactly this, which a well-behaved client would put in order first.</summary>
    string Ask(string request)
    {
        using var client = new TcpClient("127.0.0.1", _port) { ReceiveTimeout = 60000 };
        // Requests are written with plain line feeds and get the CRLF that HTTP wants here, bodies
        // included.
        client.GetStream().Write(Encoding.UTF8.GetBytes(request.ReplaceLineEndings("\r\n")));
        using var answer = new StreamReader(client.GetStream());
        // This returns only once the server closes the connection, so each request has to ask for
        // "Connection: close". Otherwise the read waits for the 60 second timeout.
        return answer.ReadToEnd();
    }

    string Get(string path) => Ask($"GET {path} HTTP/1.1\nHost: 127.0.0.1:{_port}\nConnection: close\n\n");

    [Fact]
    public async Task Folders_are_listed_and_files_are_sent()
    {
        var page = await _browser.GetStringAsync(Address);
        Assert.Contains("<h2><a href=\"/\">[HOME]/</a></h2>", page);
        Assert.Contains("action=\"/\"", page);
        Assert.Contains("value=\"上传\"", page);
        // "saved" has 5 bytes, hence the size.
        Assert.Contains("<a href=\"save.db\">save.db</a><span>5&nbsp; B &nbsp;&nbsp; ", page);

        // Without a language the button was Chinese. German isn't offered, so the second choice,
        // English, is taken. The header stays on _browser for the later requests of this test.
        _browser.DefaultRequestHeaders.AcceptLanguage.ParseAdd("de-DE,en;q=0.5");
        page = await _browser.GetStringAsync(Address + "logs/");
        Assert.Contains("value=\"Upload\"", page);
        // In the link the name is percent-encoded, in the text it is HTML-escaped. The slash at
        // the end marks a folder and lets relative links below it work.
        Assert.Contains("<a href=\"old%20%26%20%3Cb%3Enew/\">old &amp; &lt;b&gt;new/</a>", page);
        Assert.Contains("<a href=\"/logs/old%20%26%20%3Cb%3Enew/\">", await _browser.GetStringAsync(Address + "logs/old%20%26%20%3Cb%3Enew/"));

        // An unknown ending falls back to plain bytes, and the case of an ending doesn't matter.
        foreach (var (name, type) in new[] { ("save.db", "application/octet-stream"), ("Report.TXT", "text/plain") })
            Assert.Equal(type, (await _browser.GetAsync(Address + name)).Content.Headers.ContentType!.MediaType);
        // Ending with the blank line means that headers came without a body, for a file, a folder
        // and a missing path alike.
        foreach (var path in new[] { "/save.db", "/", "/nothing" }) Assert.EndsWith("\r\n\r\n", Ask($"HEAD {path} HTTP/1.1\nHost: 127.0.0.1:{_port}\nConnection: close\n\n"));
        Assert.Equal("saved", await _browser.GetStringAsync($"http://localhost:{_port}/save.db"));

        var missing = await _browser.GetAsync(Address + "nothing");
        Assert.Equal((HttpStatusCode.NotFound, "404 Not Found"), (missing.StatusCode, await missing.Content.ReadAsStringAsync()));
    }

    /// <summary>
    /// The ways out are tried plain, encoded once, encoded twice (%252e becomes %2e, and only then
    /// a dot), with backslashes, as absolute paths, with a zero byte and with doubled dots. The two
    /// data2 cases aim at the neighbour whose name starts like the root.
    /// </summary>
    [Theory]
    [InlineData("/../secret"), InlineData("/%2e%2e/secret"), InlineData("/..%2fsecret"), InlineData("/%2e%2e%2fsecret"), InlineData("/logs/../../secret")]
    [InlineData("/logs/..%2f..%2fsecret"), InlineData("/..%5csecret"), InlineData("/%252e%252e%252fsecret"), InlineData("/../data2"), InlineData("/..%2fdata2")]
    [InlineData("//etc/passwd"), InlineData("/%2fetc%2fpasswd"), InlineData("/save.db%00"), InlineData("/..%2f"), InlineData("/....//secret")]
    public void Nothing_outside_is_shown(string path)
    {
        var answer = Get(path);
        Assert.DoesNotContain("secret", answer);
        // "root:" is how a password file would give itself away if an absolute path got through.
        Assert.DoesNotContain("root:", answer);
        // The odd request must not have brought the server down either.
        Assert.Contains("saved", Get("/save.db"));
    }

    /// <summary>A link leads out of the folder, and a name that somebody else lets lead here makes the browser read for him.</summary>
    [Fact]
    public void Neither_links_nor_foreign_names_open_it()
    {
        File.CreateSymbolicLink(Path.Combine(Root, "file"), Path.Combine(_home.FullName, "secret"));
        Directory.CreateSymbolicLink(Path.Combine(Root, "logs", "out"), _home.FullName);
        foreach (var path in new[] { "/file", "/logs/out/", "/logs/out/secret" }) Assert.Contains("404 Not Found", Get(path));

        _server.Stop();
        // With "+" the listener takes any host name, so it is the server's own check of the Host
        // header that has to turn the foreign name away.
        Assert.True(_server.Start("+"));
        Assert.Contains("saved", Get("/save.db"));
        Assert.DoesNotContain("saved", Ask($"GET /save.db HTTP/1.1\nHost: elsewhere.example:{_port}\nConnection: close\n\n"));
    }

    /// <summary>
    /// A plain field without a file name comes first, as forms may have them, and must not end up
    /// as a file.
    /// </summary>
    static MultipartFormDataContent Form(string boundary, params (string Name, byte[] Bytes)[] files)
    {
        var form = new MultipartFormDataContent(boundary) { { new StringContent("no file"), "field" } };
        foreach (var (name, bytes) in files)
        {
            var content = new ByteArrayContent(bytes);
            // Set without validation, so that names such as "../up" or an empty one go out
            // unchanged.
            content.Headers.TryAddWithoutValidation("Content-Disposition", $"form-data; name=\"file\"; filename=\"{name}\"");
            form.Add(content);
        }
        // .NET puts the boundary in quotes, while browsers send it bare, so the header is
        // replaced.
        form.Headers.Remove("Content-Type");
        form.Headers.TryAddWithoutValidation("Content-Type", "multipart/form-data; boundary=" + boundary);
        return form;
    }

    [Fact]
    public async Task Uploads_arrive_as_they_were()
    {
        // Breaks of all kinds at all places of the reader's blocks, and stretches without any.
        var random = new Random(1);
        // The fixed seed makes a failure repeatable. Every fourth round keeps random bytes; the
        // others draw from CR and LF, then also "-", then also "a". The boundary itself starts
        // with dashes, so such contents are full of beginnings of a delimiter that turn out not to
        // be one.
        for (var i = 0; i < 40; i++)
        {
            // From 0 to 12287 bytes, so empty files occur as well as files that run over several
            // blocks of 4096.
            var bytes = new byte[random.Next(3 * 4096)];
            random.NextBytes(bytes);
            for (var b = 0; i % 4 > 0 && b < bytes.Length; b++) bytes[b] = (byte)"\r\n-a"[random.Next(i % 4 + 1)];
            // The second file ends with a line feed of its own, which must stay apart from the
            // line break that belongs to the delimiter. The folder is named without its closing
            // slash here.
            Assert.True((await _browser.PostAsync(Address + "logs", Form("--xYz", ("a.bin", bytes), ("b.bin", [.. bytes, (byte)'\n'])))).IsSuccessStatusCode);
            Assert.Equal(bytes, File.ReadAllBytes(Path.Combine(Root, "logs", "a.bin")));
            Assert.Equal([.. bytes, (byte)'\n'], File.ReadAllBytes(Path.Combine(Root, "logs", "b.bin")));
        }
    }

    [Fact]
    public async Task Uploads_stay_in_their_folder()
    {
        // Whatever path comes with a name, plain, encoded or with backslashes, only its last part
        // "up" is kept. The file is deleted each time, so that Single sees only the newest.
        foreach (var name in new[] { "../up", "..%2fup", "/tmp/../up", @"..\up", "up" })
        {
            await _browser.PostAsync(Address + "logs/", Form("b", (name, "x"u8.ToArray())));
            Assert.Equal("up", Path.GetFileName(Assert.Single(Directory.GetFiles(Path.Combine(Root, "logs")))));
            File.Delete(Path.Combine(Root, "logs", "up"));
        }
        // An empty name is what a browser sends when no file was chosen: accepted, but nothing is
        // written. Names that leave no usable file name are refused.
        foreach (var name in new[] { "", ".", "..", "%00", "a/" })
            Assert.Equal(name == "" ? HttpStatusCode.OK : HttpStatusCode.BadRequest, (await _browser.PostAsync(Address + "logs/", Form("b", (name, "x"u8.ToArray())))).StatusCode);
        Assert.Empty(Directory.GetFiles(Path.Combine(Root, "logs")));
        // Still just "secret" and "data2", so no upload climbed out of the root.
        Assert.Equal(2, _home.GetFiles().Length);

        // A page of somebody else may make the browser send a form, too.
        using var foreign = new HttpRequestMessage(HttpMethod.Post, Address) { Content = Form("b", ("save.db", "x"u8.ToArray())), Headers = { { "Origin", "http://elsewhere" } } };
        Assert.Equal(HttpStatusCode.Forbidden, (await _browser.SendAsync(foreign)).StatusCode);
        Assert.Equal(HttpStatusCode.MethodNotAllowed, (await _browser.PutAsync(Address + "save.db", new StringContent("x"))).StatusCode);
        Assert.Equal("saved", File.ReadAllText(Path.Combine(Root, "save.db")));
    }

    /// <summary>Others are served while some are slow, and those that are cut off leave what was there.</summary>
    [Fact]
    public void An_upload_that_is_cut_off_leaves_what_was_there()
    {
        // Three for each processor, so a server that kept a thread waiting for each upload would
        // have trouble answering the next request. Each client promises 5000 bytes, sends the
        // beginning and then falls silent.
        var slow = Enumerable.Range(0, 3 * Environment.ProcessorCount).Select(_ => new TcpClient("127.0.0.1", _port)).ToList();
        foreach (var client in slow)
            client.GetStream().Write(Encoding.UTF8.GetBytes(
                $"POST / HTTP/1.1\r\nHost: 127.0.0.1:{_port}\r\nContent-Type: multipart/form-data; boundary=b\r\nContent-Length: 5000\r\n\r\n--b\r\nContent-Disposition: form-data; filename=\"save.db\"\r\n\r\nhalf"));
        // Every upload under way has a file of its own beside the two that were there: with 8
        // processors 24 uploads, so 26 files. All of them aim at save.db, which stays readable
        // meanwhile.
        Assert.True(SpinWait.SpinUntil(() => Directory.GetFiles(Root).Length == 2 + slow.Count, 10000));
        Assert.Contains("saved", Get("/save.db"));
        Assert.Equal(2 + slow.Count, Directory.GetFiles(Root).Length);
        foreach (var client in slow.Skip(1)) client.Dispose();
        // One upload is still open, hence 2 + 1. Stopping the server then ends that one too and
        // takes its file away.
        Assert.True(SpinWait.SpinUntil(() => Directory.GetFiles(Root).Length == 3, 10000));
        Assert.Contains("saved", Get("/save.db"));
        _server.Stop();
        Assert.True(SpinWait.SpinUntil(() => Directory.GetFiles(Root).Length == 2, 10000));
        Assert.Equal("saved", File.ReadAllText(Path.Combine(Root, "save.db")));
        Assert.Equal(2, Directory.GetFiles(Root).Length);
    }

    [Fact]
    public void It_can_be_started_again()
    {
        // Starting a running server again succeeds, while a second server on the same port gets
        // false.
        Assert.True(_server.Start("127.0.0.1"));
        Assert.False(new SimpleHTTPServer(Root, _port).Start("127.0.0.1"));
        _server.Stop();
        // Nobody listens any more, so connecting itself fails.
        Assert.Throws<SocketException>(() => Get("/"));
        Assert.True(_server.Start("127.0.0.1"));
        Assert.Contains("saved", Get("/save.db"));
    }

    /// <summary>
    /// Bytes below 1024 have a wider gap before the unit. One byte short of a megabyte is
    /// 1023.99902 KB, shown with three decimals and not rounded up to 1 MB.
    /// </summary>
    [Theory]
    [InlineData(999, "999&nbsp; B"), InlineData(1024, "1 KB"), InlineData(1536, "1.5 KB"), InlineData((1 << 20) - 1, "1023.999 KB"), InlineData(5L << 30, "5 GB")]
    public void Sizes_can_be_read(long bytes, string text) => Assert.Equal(text, SimpleHTTPServer.GetBytesReadable(bytes));
}
