namespace StageTests;

public class TextTests : StageTest
{
    static Text In(float width, float height, string content, float size = 40)
    {
        var canvas = new SceneObject("canvas");
        canvas.AddRect();
        canvas.Add<Canvas>();
        var o = new SceneObject("text", canvas);
        o.AddRect().SizeDelta = new(width, height);
        var text = o.Add<Text>();
        (text.Content, text.Size) = (content, size);
        return text;
    }

    [Theory]
    [InlineData(300, "The old greenhouse key", "The old|greenhouse|key")]
    [InlineData(5000, "one\ntwo\n\nfour", "one|two||four")]
    [InlineData(90, "Unbreakable", "Unb|rea|kabl|e")]
    [InlineData(170, "星が集まる、家が直る。", "星が集ま|る、家が|直る。")]
    [InlineData(5000, "", "")]
    public void Lines_break_between_words_and_ideographs(float width, string content, string lines) =>
        Assert.Equal(lines, string.Join('|', In(width, 200, content).Lines));

    [Theory]
    [InlineData("a <color=#ff0000>red</color> <size=60>big</size> <b>word</b>", "a red big word")]
    [InlineData("1 < 2 <unknown>x</unknown> <color=nonsense>y</color> </b> <", "1 < 2 <unknown>x</unknown> <color=nonsense>y</color> </b> <")]
    public void Marks_vanish_and_what_is_none_stays(string content, string plain) => Assert.Equal([plain], In(5000, 100, content).Lines);

    [Fact]
    public void Letters_shrink_until_all_fits()
    {
        var text = In(300, 100, "Shall we open the door today?", 70);
        text.BestFit = true;
        Assert.InRange(text.ShownSize, 24, 50);
        text.Content = "N";
        Assert.Equal(70, text.ShownSize);
        text.Content = new string('w', 2000);
        Assert.Equal(24, text.ShownSize, 0.6f);
        Assert.True(text.Preferred().X > text.Preferred(300).X && text.Preferred(300).Y > text.Preferred().Y);
    }

    /// <summary>Which characters the lines show, from left to right.</summary>
    static string Seen(string content)
    {
        var levels = new byte[content.Length];
        Bidi.Levels(content, levels);
        var order = Enumerable.Range(0, content.Length).ToArray();
        Bidi.Reorder<int>(order, levels);
        return string.Concat(order.Select(i => content[i]));
    }

    [Theory]
    [InlineData("abc 12", "abc 12")]
    [InlineData("אבג 12 דה", "הד 12 גבא")]
    [InlineData("level אב 3", "level 3 בא")]
    [InlineData("אב ok, yes גד", "דג ok, yes בא")]
    [InlineData("בא 1,250+", "1,250+ אב")]
    public void Scripts_of_both_directions_mix(string content, string seen) => Assert.Equal(seen, Seen(content));

    [Fact]
    public void A_cursor_finds_its_place_between_letters()
    {
        var text = In(600, 60, "cursor");
        text.Align = TextAlign.Left;
        var places = Enumerable.Range(0, 7).Select(i => text.CursorAt(i).X).ToArray();
        Assert.Equal(places.Order(), places);
        Assert.Equal(-300, places[0], 0.1f);
        Assert.Equal(text.Preferred().X - 300, places[6], 0.1f);
        for (var i = 0; i < 7; i++) Assert.Equal(i, text.IndexAt(new(places[i] + 1, 0)));
    }

    [Fact]
    public void Letters_of_endless_sizes_never_break_a_picture()
    {
        new SceneObject("camera") { Position = new(0, 0, -10) }.Add<Camera>();
        var text = new SceneObject("text").Add<Text>();
        var list = new DrawList();
        for (var size = 200f; size < 420; size += 1.5f)
        {
            (text.Content, text.Size) = ("Brisklume @ 1234567890", size);
            Painter.Paint(Camera.Main!, list);
            Assert.Equal(20 * 4, list.Vertices.Length);
        }
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++) Painter.Paint(Camera.Main!, list);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
