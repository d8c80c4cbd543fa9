/// <summary>
/// Lays out text on two pages to be looked at: Languages shows samples under thirteen language
/// codes, TextLooks shows alignments, weights, outlines, rims and tags. Both make a fresh canvas
/// and place their pieces with Write, which returns the Text so that the caller can still change
/// its alignment, weight or colours. Positions and sizes are fixed numbers, so a new piece has to
/// be checked against its neighbours.
/// </summary>
static class Texts
{
    static readonly Color Ink = Color.Parse("#4b2e1c"), Cream = Color.Parse("#fffdf6");

    /// <summary>
    /// Languages gives a line to each entry, from y = 480 for the first to 480 - 12 * 80 = -480 for
    /// the thirteenth. One more would fall to -560 and leave that symmetric frame.
    /// </summary>
    static readonly (string Code, string Text)[] Samples =
    [
        ("en", "Every star mends a bit of the house."), ("fr", "Chaque étoile répare un peu la maison !"),
        ("es", "Cada estrella arregla un poco la casa."), ("ja", "星が集まるほど、家が少しずつ直ります。"),
        ("ko", "별을 모을수록 집이 조금씩 고쳐집니다."), ("pt", "Cada estrela conserta um pouco da casa."),
        ("ru", "Каждая звезда чинит частичку дома."), ("de", "Jeder Stern flickt ein Stück vom Haus."),
        ("it", "Ogni stella ripara un po’ la casa."), ("zh", "每顆星星都能修好房子的一小角……"),
        ("ar", "كل نجمة تصلح جزءًا من البيت (3 من 25)."), ("tr", "Her yıldız evin bir köşesini onarır."),
        ("cn", "“每颗星星”都能修好房子的一小角。"),
    ];

    static SceneObject Canvas()
    {
        var canvas = new SceneObject("canvas");
        canvas.Add<Canvas>();
        return canvas;
    }

    static Text Write(SceneObject canvas, string content, float x, float y, float width, float height, float size, string? area = null)
    {
        var o = new SceneObject("text", canvas);
        o.Rect!.Resize(new(width, height));
        o.LocalPosition = new(x, y, 0);
        // The background goes on the same object as the text and is added before it. Without an
        // area there is no Image at all.
        if (area != null) o.Add<Image>().Color = Color.Parse(area);
        var text = o.Add<Text>();
        (text.Content, text.Size, text.Color) = (content, size, Ink);
        return text;
    }

    [Page(Width = 1920, Height = 1080)]
    static void Languages(Page page)
    {
        var canvas = Canvas();
        for (var i = 0; i < Samples.Length; i++)
        {
            var (code, sample) = Samples[i];
            Write(canvas, $"<color=red><size=28>{code}</size></color>", -880, 480 - i * 80, 60, 60, 28);
            Write(canvas, sample, -400, 480 - i * 80, 860, 70, 40).Align = TextAlign.Left;
            // The same sample again, in a grid of three columns: i = 7 is column 1 and row 2, so x
            // = 490 and y = 0. Steps of 310 leave 20 between boxes that are 290 wide.
            Write(canvas, sample, 180 + i % 3 * 310, 410 - i / 3 * 205, 290, 185, 34, "#f3e3c4").BestFit = true;
        }
    }

    /// <summary>The smaller the window, the harder it is to stay sharp.</summary>
    [Page]
    static void TextLooks(Page page)
    {
        var canvas = Canvas();
        foreach (var align in Enum.GetValues<TextAlign>())
            foreach (var place in Enum.GetValues<TextPlace>())
            {
                // The numbers of the enum members give column and row, so two members with the
                // same number would cover each other.
                var text = Write(canvas, $"{place}\n{align}", -800 + (int)align * 185, 430 - (int)place * 150, 170, 130, 28, "#f3e3c4");
                (text.Align, text.Place) = (align, place);
            }
        Button("Play", 70, "#54b45b", "#23753f", 60);
        Button("Spend", 40, "#f6b741", "#c87413", 340);
        Button("Credits", 26, "#5592d8", "#28589a", 600);
        var number = Write(canvas, "4", 830, 430, 100, 100, 33, "#f2414f");
        (number.Weight, number.Color, number.Outline, number.OutlineWidth) = (800, Color.White, Color.Parse("#a01440"), 2.5f);
        // Colours are given by name and by hex code here, and the lone less-than sign at the end
        // stands among real tags as plain text.
        Write(canvas, "<color=green>3</color>/25   <color=#da1e1e>left</color>   <b>bold</b>   <size=56>large</size>   a < b", 400, 280, 900, 90, 32);
        foreach (var weight in new[] { 600, 700, 800 })
            Write(canvas, "Shall we open the door today? 1 250", 400, 650 - weight * 0.75f, 900, 60, 30).Weight = weight;

        // Its parent is null, so it lies outside the canvas and its position isn't in the units
        // that Write takes.
        var free = new SceneObject("free", null) { Position = new(-5.5f, -2.2f, 0), LocalAngles = new(0, 0, 12) }.Add<Text>();
        (free.Content, free.Size, free.Weight, free.Color, free.Outline, free.OutlineWidth) = ("Sweet!", 150, 800, Cream, Color.Parse("#8e4fb5"), 9);
        (free.Rim, free.RimDepth) = (Color.Parse("#522388"), 7);
        Write(canvas, "“Mind the wet paint on the stairs!” said Anna, and تحياتي كثيرة to all of you in the well-known house.", 400, -170, 640, 230, 34, "#f3e3c4");
        // U+10FFFD is a private-use code point, to which Unicode assigns no character.
        Write(canvas, "A sign that no font has: \U0010fffd", 400, -400, 640, 60, 34);

        void Button(string label, float size, string color, string rim, float x)
        {
            var text = Write(canvas, label, x, 430, 240, 120, size, color);
            (text.Weight, text.Color, text.Rim) = (800, Cream, Color.Parse(rim));
        }
    }
}
