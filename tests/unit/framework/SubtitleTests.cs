/*
 * Checks the SubRip parser and the player that shows its lines. Parser tests compare texts, times
 * and reported errors; the player test clones a configured template, steps frame by frame and
 * notes each change of the shown text.
 */
using WqKit;

namespace FrameworkTests;

public class SubtitleTests : StageTest
{
    static Subtitle Line(double from, double to, string text) => new(TimeSpan.FromSeconds(from), TimeSpan.FromSeconds(to), text);

    /// <summary>
    /// The arrow must have no spaces around it, or the block is skipped. A byte order mark and
    /// either kind of line ending are accepted, and breaks inside a text are kept.
    /// </summary>
    [Theory]
    [InlineData("1\n00:00:01,000-->00:00:02,500\nHello\n\n2\n00:00:03,000-->00:00:04,000\nBye\n", "Hello|Bye")]
    [InlineData("\uFEFF1\r\n00:00:01,000-->00:00:02,500\r\nTwo\r\nlines\r\n\r\n\r\nnonsense", "Two\r\nlines")]
    [InlineData("1\n00:00:01,000 --> 00:00:02,500\nHello\n", "")]
    [InlineData("", "")]
    public void Blocks_are_found_and_everything_else_is_skipped(string text, string lines) =>
        Assert.Equal(lines, string.Join('|', SubRipParser.Parse(text).Select(s => s.Text)));

    [Fact]
    public void Times_are_read_or_reported()
    {
        Assert.Equal([Line(1, 2.5, "Hello")], SubRipParser.Parse("1\n00:00:01,000-->00:00:02,500\nHello"));
        // Seconds above 59 carry over: 75.5 adds 1 minute and 15.5 seconds.
        Assert.Equal(TimeSpan.FromSeconds(3600 + 2 * 60 + 75.5), SubRipParser.ParseTimeSpan("01:02:75,500"));
        Assert.Throws<FormatException>(() => SubRipParser.ParseTimeSpan("soon"));
        Assert.StartsWith("SubRip Parse Error: \"soon\" doesn't have valid format.\nDetails:\n", Assert.Single(Errors));
    }

    [Fact]
    public void Each_line_shows_while_its_time_has_come()
    {
        var o = SceneObject.NewTemplate("letter");
        var text = o.Add<Text>();
        var player = o.Add<SubtitlePlayer>();
        AuthoredMembers.Of(typeof(SubtitlePlayer)).TryFind("text", out var member);
        // The reference is set on the template, and the clone must point to its own text
        // component.
        member.Set(player, text);
        player.Subtitle = "1\n00:00:00,100-->00:00:00,300\na\n\n2\n00:00:00,200-->00:00:00,400\nb\n\n3\n00:00:00,500-->00:00:00,600\nc\n\n4\n00:00:00,900-->00:00:01,000\nd\n";
        o = o.Clone();
        (text, player) = (o.Get<Text>()!, o.Get<SubtitlePlayer>()!);
        text.Content = "before";

        player.Play();
        var seen = new List<string>();
        for (var frame = 0; frame < 66; frame++)
        {
            // Frames 27 to 39 are paused, about 0.45 to 0.65 seconds, while the subtitle clock
            // runs on.
            if (frame == 27) player.Pause();
            if (frame == 40) player.UnPause();
            Step();
            if (seen.Count == 0 || seen[^1] != text.Content) seen.Add(text.Content);
        }
        // "c" came and went during the pause.
        Assert.Equal(["", "a", "", "b", "", "d", ""], seen);
    }
}
