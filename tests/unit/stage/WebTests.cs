/*
 * Sends real requests with WebRequest to an HttpListener on this machine and checks text, files,
 * progress and errors. A test usually prepares one answer with Serve, which waits in the
 * background, then sends the request and calls StepUntil, because results arrive while the stage
 * steps. _server and _file belong to a single test and are released in Dispose.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using WebRequest = Stage.WebRequest;

public sealed class WebTests : StageTest
{
    readonly HttpListener _server = new();
    readonly string _address, _file = Path.GetTempFileName();
    const string Story = "Once upon a time there was a jelly.";

    public WebTests()
    {
        // Port 0 lets the system pick a free port, which an HttpListener prefix can't do. The
        // probe has to stop before the listener takes the port.
        var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        _address = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}/";
        probe.Stop();
        _server.Prefixes.Add(_address);
        _server.Start();
    }

    public override void Dispose()
    {
        base.Dispose();
        _server.Close();
        File.Delete(_file);
    }

    /// <summary>Answers the next request. A test is over when it ends, even if none has come.</summary>
    void Serve(Action<HttpListenerRequest, HttpListenerResponse> answer)
    {
        _ = AnswerNext();

        async Task AnswerNext()
        {
            var context = await _server.GetContextAsync();
            try { answer(context.Request, context.Response); }
            catch (HttpListenerException) { } // Whoever asked has gone.
        }
    }

    static void Write(HttpListenerResponse response, string text, bool close = true)
    {
        response.OutputStream.Write(Encoding.UTF8.GetBytes(text));
        response.OutputStream.Flush();
        // Left open, the answer keeps its client waiting for more.
        if (close) response.Close();
    }

    static void StepUntil(Func<bool> reached)
    {
        // Sleeping gives the network time and stepping delivers; after 5000 rounds the assert
        // fails instead of the test hanging.
        for (var i = 0; i < 5000 && !reached(); i++)
        {
            Thread.Sleep(1);
            Step();
        }
        Assert.True(reached());
    }

    [Fact]
    public void SendsHeadersAndBodyAndAnswersOnTheStagesThread()
    {
        Serve((request, response) =>
            Write(response, $"{request.HttpMethod} {request.Headers["X-Level"]} {new StreamReader(request.InputStream).ReadToEnd()}"));
        var request = new WebRequest(_address + "scores") { Headers = { ["X-Level"] = "7" }, Body = "stars=3"u8.ToArray() };
        var thread = 0;
        request.Finished += _ => thread = Environment.CurrentManagedThreadId;
        request.Send();
        StepUntil(() => request.Done);

        Assert.True(request.Succeeded);
        Assert.Equal((200, "POST 7 stars=3"), (request.Status, request.Text));
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void GoesOnWithAHalfWrittenFile(bool serverKnowsRanges)
    {
        // The first 9 characters are "Once upon", and 9 bytes too, since the text is ASCII.
        File.WriteAllText(_file, Story[..9]);
        Serve((request, response) =>
        {
            // Without ranges the server answers 200 with the whole story, and the file must then
            // be written from its start: appending would give "Once uponOnce upon a time".
            if (serverKnowsRanges) response.StatusCode = 206;
            Write(response, serverKnowsRanges && request.Headers["Range"] == "bytes=9-" ? Story[9..] : Story);
        });
        var request = new WebRequest(_address) { ToFile = _file, Offset = 9 }.Send();
        StepUntil(() => request.Done);

        Assert.True(request.Succeeded);
        Assert.Equal(Story, File.ReadAllText(_file));
    }

    [Fact]
    public void ARefusalNeverLandsInTheFile()
    {
        File.WriteAllText(_file, "mine");
        Serve((_, response) =>
        {
            response.StatusCode = 404;
            Write(response, "gone");
        });
        var request = new WebRequest(_address) { ToFile = _file }.Send();
        StepUntil(() => request.Done);

        // The body of a 404 goes to Text, although ToFile is set.
        Assert.Equal((false, 404, "gone"), (request.Succeeded, request.Status, request.Text));
        Assert.Equal("mine", File.ReadAllText(_file));
    }

    [Fact]
    public void CancellingKeepsWhatCameAndFreesTheFile()
    {
        Serve((_, response) =>
        {
            // All 35 bytes are promised but 7 are sent, so progress stands at 0.2 and the request
            // is still under way when it is cancelled.
            response.ContentLength64 = Story.Length;
            Write(response, Story[..7], close: false);
        });
        var request = new WebRequest(_address) { ToFile = _file }.Send();
        StepUntil(() => request.Received == 7);
        Assert.Equal(7f / Story.Length, request.Progress, 3);
        request.Cancel();

        Assert.True(request is { Done: true, Succeeded: false });
        Assert.Equal(Story[..7], File.ReadAllText(_file));
        // Opening without sharing throws if the request still holds the file.
        using var alone = new FileStream(_file, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
    }

    [Theory]
    [InlineData("slow")]
    [InlineData("closed")]
    [InlineData("disk")]
    public void EveryFailureEndsIt(string what)
    {
        // "slow" leaves the answer open until the timeout of 0.1, "closed" has nobody listening,
        // and "disk" gets a complete answer that can't be stored.
        if (what == "closed") _server.Stop();
        else Serve((_, response) => Write(response, "Once", close: what == "disk"));
        var request = new WebRequest(_address) { Timeout = what == "slow" ? 0.1f : 30, ToFile = what == "disk" ? "/no/such/folder/file" : null }.Send();
        StepUntil(() => request.Done);

        Assert.False(request.Succeeded);
        Assert.NotEmpty(request.Error!);
        Assert.Equal(what == "disk", request.FileFailed);
    }
}
