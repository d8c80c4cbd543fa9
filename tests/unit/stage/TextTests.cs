/*
 * Checks how texts are broken into lines, sized, ordered, given a cursor and drawn. Most tests put
 * a text of a given size on a canvas through In and read its lines, sizes or cursor places; some
 * feed a Typeset directly, which has to Read, then Break, then Place before its letters have
 * positions. The last ones paint through the camera into _list and count four vertices for each
 * visible letter. GlyphAtlas and the log are shared by all texts, so those tests compare with a
 * value taken before or listen only for a while.
 */
namespace StageTests;

/// <summary>Holds with whatever fonts the system has: other scripts may come out as boxes.</summary>
public class TextTests : StageTest
{
    readonly Camera _camera;
    readonly SceneObject _canvas;
    readonly DrawList _list = new();

    public TextTests()
    {
        _camera = new SceneObject("camera") { Position = new(0, 0, -50) }.Add<Camera>();
        _canvas = new("canvas");
        _canvas.Add<Canvas>();
    }

    /// <summary>
    /// The rectangle lies around its object's middle, so a width of 600 reaches from -300 to 300.
    /// </summary>
    Text In(float width, float height, string content, float size = 40)
    {
        var o = new SceneObject("text", _canvas);
        o.Rect!.Resize(new(width, height));
        var text = o.Add<Text>();
        (text.Content, text.Size) = (content, size);
        return text;
    }

    static string Lines(Text text) => string.Join('|', text.Lines);

    /// <summary>
    /// A break swallows the space it falls on, while a hyphen stays at the end of its line. A word
    /// wider than the line is cut between letters. Both kinds of line end count as one break, and
    /// one at the very end opens an empty line. Marks stay in the lines but take no width.
    /// </summary>
    [Theory]
    [InlineData(300, "The old greenhouse key", "The old|greenhouse|key")]
    [InlineData(5000, "one\r\ntwo\n\nfour\n", "one|two||four|")]
    [InlineData(90, "Unbreakable", "Unb|rea|kabl|e")]
    [InlineData(200, "a well-known <color=#f00>place on</color> earth", "a well-|known <color=#f00>|place on</color>|earth")]
    [InlineData(170, "Pay 1 250 now", "Pay|1 250|now")]
    [InlineData(190, "Bonjour !", "Bonjour !")]
    [InlineData(5000, "", "")]
    public void Lines_break_between_words(float width, string content, string lines)
    {
        var text = In(width, 200, content);
        // Left fills each line as far as it goes; without it the lines would be evened out, as the
        // next test shows.
        text.Align = TextAlign.Left;
        Assert.Equal(lines, Lines(text));
    }

    [Fact]
    public void Lines_in_the_middle_are_of_about_one_length()
    {
        var text = In(650, 200, "The old greenhouse key turned up again");
        Assert.Equal("The old greenhouse|key turned up again", Lines(text));
        text.Align = TextAlign.Right;
        Assert.Equal("The old greenhouse key turned|up again", Lines(text));
    }

    [Fact]
    public void Chinese_and_Japanese_break_anywhere_but_at_their_punctuation()
    {
        var text = In(100, 500, "星が集まる、「家」が直る。ちょっと……待って！");
        // Tries one width after another, from 220 until everything fits on one line, so that the
        // breaks fall in many different places.
        for (text.Object.Rect!.Width = 220; text.Lines.Count > 1; text.Object.Rect.Width += 7)
        {
            // No letter may get lost or doubled at a break.
            Assert.Equal(text.Content, string.Concat(text.Lines));
            Assert.All(text.Lines, line => Assert.DoesNotContain(line[0], "、。」ょっ…！"));
            Assert.All(text.Lines, line => Assert.NotEqual('「', line[^1]));
        }
    }

    /// <summary>
    /// A wide letter of size 40 takes about 40, so a width of 170 holds four. The phrase そうじする has
    /// five and must be cut, whereas 260 holds the six of 玄関のドアを. Short words such as "я" go with
    /// what follows.
    /// </summary>
    [Theory]
    [InlineData("ja", 260, "玄関のドアをあける", "玄関のドアを|あける")]
    [InlineData("ja", 260, "お客さんから受け取る", "お客さんから|受け取る")]
    [InlineData("ja", 170, "小道をそうじする", "小道をそ|うじする")]
    [InlineData("ru", 620, "Каждый день сундук. А я хотела только лампу.", "Каждый день сундук.|А я хотела только лампу.")]
    [InlineData("ja", 170, "ね、まん中に", "ね、|まん中に")]
    [InlineData("ja", 250, "魚たちが家まで泳ぎます", "魚たちが|家まで|泳ぎます")]
    [InlineData("ru", 250, "И вот я у реки", "И вот|я у реки")]
    [InlineData("cn", 500, "冰！在上面消除，它就会融化。", "冰！在上面消除，|它就会融化。")]
    [InlineData("zh", 170, "然後在旁邊消除。", "然後在旁|邊消除。")]
    public void Phrases_stay_whole_where_there_is_room(string language, float width, string content, string lines)
    {
        var text = In(width, 200, content);
        text.OwnLanguage = language;
        Assert.Equal(lines, Lines(text));
    }

    /// <summary>
    /// A height of 112 has room for two lines of size 40 but not for the three that whole phrases
    /// would need, so a phrase is cut. Seven letters fit into 250 at about 250 / 7 = 35.7, and
    /// there the phrase stays whole.
    /// </summary>
    [Fact]
    public void A_Japanese_phrase_stays_whole_in_slightly_smaller_letters()
    {
        var text = In(250, 112, "魚たちが家まで泳ぎます");
        text.OwnLanguage = "ja";
        Assert.Equal("魚たちが家ま|で泳ぎます", Lines(text));
        text.BestFit = true;
        Assert.Equal("魚たちが家まで|泳ぎます", Lines(text));
        Assert.InRange(text.ShownSize, 33, 37);
        // What grows with its text grows by a line instead.
        Assert.InRange(text.Comfortable(250).Y, text.Preferred(250).Y + 40, 200);
        // The longest phrase has four letters: 4 * 40 = 160.
        Assert.InRange(text.Comfortable(250, narrow: true).X, 155, 165);
    }

    /// <summary>
    /// A mark vanishes even if its value makes no sense, if it closes in the wrong order or if it
    /// closes nothing. Unknown names and unfinished marks remain as letters. Read as plain, every
    /// character is a letter.
    /// </summary>
    [Theory]
    [InlineData("a <color=#ff0000>red</color> <size=60>big</size> <b>word</b>", "a red big word")]
    [InlineData("<b>cross<color=green>ed</b> mar</color>ks</size>", "crossed marks")]
    [InlineData("<color=nonsense>no</color> <size=NaN>harm</size>", "no harm")]
    [InlineData("1 < 2 <P0> <color=#f00", "1 < 2 <P0> <color=#f00")]
    public void Marks_vanish_and_what_is_none_stays(string content, string letters)
    {
        var typeset = new Typeset();
        typeset.Read(content, 700, 40, plain: false, "en");
        Assert.Equal(letters, string.Concat(typeset.Letters.ToArray().Select(l => l.Char)));
        typeset.Read(content, 700, 40, plain: true, "en");
        Assert.Equal(content.Length, typeset.Letters.Length);
    }

    /// <summary>
    /// Both take the smaller of the two fitting sizes. They are brought into line during a step,
    /// hence the Step after each change.
    /// </summary>
    [Fact]
    public void Texts_side_by_side_have_the_size_that_suits_the_longest()
    {
        var (a, b) = (In(180, 80, "Later"), In(180, 80, "Rather tomorrow"));
        a.BestFit = b.BestFit = true;
        _canvas.Add<SameSize>();
        Step();
        Assert.InRange(a.ShownSize, 24, 30);
        Assert.Equal(a.ShownSize, b.ShownSize);
        b.Content = "Now";
        Step();
        Assert.Equal((40, 40), (a.ShownSize, b.ShownSize));
    }

    [Fact]
    public void Letters_shrink_until_all_fits()
    {
        var text = In(300, 100, "Shall we open the door today?", 70);
        Assert.Equal(70, text.ShownSize);
        text.BestFit = true;
        Assert.InRange(text.ShownSize, 30, 40);
        text.Content = "incomprehensibilities";
        // A single long word shrinks rather than being cut.
        Assert.Single(text.Lines);
        text.Content = "N";
        // The size is found anew for each content, so it grows back to 70 after a long one.
        Assert.Equal(70, text.ShownSize);
        text.Content = new string('w', 2000);
        // Below 24 it doesn't shrink, even if the text then runs over.
        Assert.Equal(24, text.ShownSize);

        text.Content = "Shall we open the door today?";
        // Measured at the full size of 70 although BestFit is still on; that's why the height
        // agrees with the line count below once it is off.
        var (line, narrow) = (text.Preferred(), text.Preferred(400));
        Assert.True(line.X > narrow.X && narrow.X <= 400 && narrow.Y > line.Y * 1.9f);
        text.Object.Rect!.Width = narrow.X;
        text.BestFit = false;
        Assert.Equal(narrow.Y, line.Y * text.Lines.Count, 0.1f);
    }

    /// <summary>
    /// Sorting the letters by X gives what the eye sees from left to right. In "en" the first
    /// letter with a direction sets that of the line; in "ar" a single letter written from right to
    /// left is enough, and without one the line stays as it is. Numbers keep their own order: in
    /// "אבג 12 דה" the words change sides but 12 doesn't become 21.
    /// </summary>
    [Theory]
    [InlineData("en", "abc 12", "abc 12")]
    [InlineData("en", "אבג 12 דה", "הד 12 גבא")]
    [InlineData("en", "level אב 3", "level 3 בא")]
    [InlineData("en", "אב ok, yes גד", "דג ok, yes בא")]
    [InlineData("en", "בא 1,250+", "+1,250 אב")]
    [InlineData("en", "دب 25%", "%25 بد")]
    [InlineData("en", "דא ab (cd) הו", "וה ab (cd) אד")]
    [InlineData("en", "Anna: אב", "Anna: בא")]
    [InlineData("ar", "Anna: אב", "בא :Anna")]
    [InlineData("ar", "Anna: 12", "Anna: 12")]
    [InlineData("ar", "دب \u200e1-2", "\u200e1-2 بد")]
    public void Scripts_of_both_directions_mix(string language, string content, string seen)
    {
        var typeset = new Typeset();
        typeset.Read(content, 700, 40, false, language);
        var lines = new List<TextLine>();
        typeset.Break(1000, lines);
        typeset.Place(lines, []);
        Assert.Equal(seen, string.Concat(typeset.Letters.ToArray().OrderBy(l => l.X).Select(l => l.Char)));
    }

    /// <summary>
    /// Seven letters have eight places. Plain makes the mark count as letters, and the last place
    /// lies one text width right of the edge at -300.
    /// </summary>
    [Fact]
    public void A_cursor_finds_its_place_between_letters()
    {
        var text = In(600, 60, "V <b>AV");
        (text.Align, text.Plain) = (TextAlign.Left, true);
        var places = Enumerable.Range(0, 8).Select(i => text.CursorAt(i).X).ToArray();
        Assert.Equal(places.Order(), places);
        Assert.Equal(-300, places[0], 0.1f);
        Assert.Equal(text.Preferred().X - 300, places[7], 0.1f);
        // One pixel beside a place must still lead back to it.
        for (var i = 0; i < 8; i++) Assert.Equal(i, text.IndexAt(new(places[i] + 1, 0)));

        text.Content = "V ";
        // A space at the end has to move the cursor, or typing one would show nothing.
        Assert.True(text.CursorAt(2).X > text.CursorAt(1).X);
        text.Content = "אב";
        // Written from right to left, later places lie further left.
        Assert.True(text.CursorAt(0).X > text.CursorAt(1).X && text.CursorAt(1).X > text.CursorAt(2).X);
        (text.Content, text.Object.Rect!.Width) = ("one two", 90);
        // Place 5 is inside "two", which has gone to the second line; Y grows upwards, so that
        // line is lower.
        Assert.True(text.CursorAt(5).Y < text.CursorAt(2).Y);
        Assert.Equal(5, text.IndexAt(text.CursorAt(5)));
    }

    /// <summary>
    /// Both have the same language, so the letters decide: without any written from right to left
    /// the text begins at the left edge, otherwise at the right.
    /// </summary>
    [Theory]
    [InlineData("Ida, look", -300)]
    [InlineData("بيت Ida", 300)]
    public void A_text_can_begin_where_one_begins_to_read_it(string content, float x)
    {
        var text = In(600, 60, content);
        (text.Align, text.OwnLanguage) = (TextAlign.Start, "ar");
        var places = Enumerable.Range(0, content.Length + 1).Select(i => text.CursorAt(i).X);
        Assert.Equal(x, x < 0 ? places.Min() : places.Max(), 0.1f);
    }

    /// <summary>
    /// The odd size and position would put the letters between pixels if painting didn't move them.
    /// </summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1367, 769)]
    [InlineData(3840, 2160)]
    public void Letters_at_rest_meet_the_pixels_of_the_screen(int width, int height)
    {
        Screen.Resize(width, height);
        var text = In(700, 300, "The old greenhouse key turned up under the pots.", 31);
        text.Object.LocalPosition = new(-123.4f, 56.7f, 0);
        text.Rim = Color.Black;
        Step();
        Painter.Paint(_camera, _list);
        // 40 letters without the spaces, four corners each, and all of them twice because of the
        // rim.
        Assert.Equal(2 * 40 * 4, _list.Vertices.Length);
        foreach (var vertex in _list.Vertices)
        {
            var at = _camera.ToScreen(vertex.Position);
            Assert.True(Vector2.Distance(at, new(MathF.Round(at.X), MathF.Round(at.Y))) < 0.05f, $"{at}");
        }
    }

    /// <summary>
    /// Each of the two signs is a pair of chars but gives one box, and one message covers both. The
    /// listener is taken off again because the event outlives the test.
    /// </summary>
    [Fact]
    public void A_sign_that_no_font_has_is_a_box_and_told_once()
    {
        var told = 0;
        Log.Written += Count;
        In(500, 100, "\U0010fffd\U0010fffc");
        Painter.Paint(_camera, _list);
        Log.Written -= Count;
        Assert.Equal(2 * 4, _list.Vertices.Length);
        Assert.Equal(1, told);

        void Count(LogLevel level, string message, string trace) => told++;
    }

    /// <summary>
    /// About 280 scales pass, but the 20 visible letters may take no more than 8 pictures each, so
    /// near sizes must share one.
    /// </summary>
    [Fact]
    public void A_growing_text_takes_few_pictures_and_a_resting_one_no_memory()
    {
        var text = In(1000, 300, "Brisklume @ 1234567890");
        var before = GlyphAtlas.Count;
        for (var scale = 0.2f; scale < 3; scale += 0.01f)
        {
            text.Object.LocalScale = new(scale);
            Step();
            Painter.Paint(_camera, _list);
        }
        Assert.InRange(GlyphAtlas.Count - before, 1, 20 * 8);
        // Lets everything settle at the last scale, so that the measured paints find all pictures
        // ready.
        for (var i = 0; i < 20; i++)
        {
            Step();
            Painter.Paint(_camera, _list);
        }
        var memory = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++) Painter.Paint(_camera, _list);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - memory);
    }

    /// <summary>
    /// The size grows until the atlas has started anew twice. Even the picture in which that
    /// happens must show all 20 + 6 letters, and no batch may point to a texture that the atlas has
    /// given up.
    /// </summary>
    [Fact]
    public void A_full_atlas_starts_anew_between_two_pictures()
    {
        var (text, steady) = (In(1900, 1000, ""), In(500, 100, "steady"));
        var edition = GlyphAtlas.Edition;
        for (var size = 200f; GlyphAtlas.Edition < edition + 2; size += 0.5f)
        {
            (text.Content, text.Size) = ("Brisklume @ 1234567890", size);
            Painter.Paint(_camera, _list);
            Assert.Equal((20 + steady.Content.Length) * 4, _list.Vertices.Length);
            foreach (var batch in _list.Batches) Assert.True(GlyphAtlas.Holds(batch.Texture));
        }
    }
}
