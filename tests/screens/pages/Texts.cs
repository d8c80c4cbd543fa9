static class Texts
{
    static readonly (string Code, string Text)[] Samples =
    [
        ("en", "Every star mends a bit of the house."), ("fr", "Chaque étoile répare un peu la maison."),
        ("es", "Cada estrella arregla un poco la casa."), ("ja", "星が集まるほど、家が少しずつ直ります。"),
        ("ko", "별을 모을수록 집이 조금씩 고쳐집니다."), ("pt", "Cada estrela conserta um pouco da casa."),
        ("ru", "Каждая звезда чинит частичку дома."), ("de", "Jeder Stern flickt ein Stück vom Haus."),
        ("it", "Ogni stella ripara un po’ la casa."), ("zh", "每顆星星都能修好房子的一小角。"),
        ("ar", "كل نجمة تصلح جزءًا من البيت (3 من 25)."), ("tr", "Her yıldız evin bir köşesini onarır."),
        ("cn", "每颗星星都能修好房子的一小角。"),
    ];

    static Text Write(string content, float x, float y, float size, Action<Text>? change = null)
    {
        var text = new SceneObject("text") { Position = new(x / 100, y / 100, 0) }.Add<Text>();
        (text.Content, text.Size, text.Align, text.Color) = (content, size, TextAlign.Left, Color.Parse("#4b2e1c"));
        change?.Invoke(text);
        return text;
    }

    [Page(Width = 1920, Height = 1080)]
    static void Languages(Page page)
    {
        page.Camera.Background = Color.Parse("#fbf1de");
        for (var i = 0; i < Samples.Length; i++)
        {
            Write(Samples[i].Code, -900, 480 - i * 74, 28, t => t.Color = Color.Parse("#d9694a"));
            Write(Samples[i].Text, -820, 480 - i * 74, 40);
        }
        Write("Play", 300, 400, 90, t => (t.Weight, t.Color, t.Rim) = (800, Color.White, Color.Parse("#23753f")));
        Write("12,500", 600, 400, 60, t => (t.Weight, t.Color, t.Outline) = (800, Color.White, Color.Parse("#8e4fb5")));
        Write("Marks: <color=#3fa35a>leaf</color>, <size=48>large</size>, <b>bold</b>, a < b", 300, 280, 32);
        foreach (var (size, i) in new[] { 14, 18, 24, 32, 50 }.Select((s, i) => (s, i))) Write($"Size {size}: quick brown fox", 300, 210 - i * 60, size);

        var canvas = new SceneObject("canvas");
        canvas.AddRect();
        canvas.Add<Canvas>();
        var box = new SceneObject("box", canvas);
        var rect = box.AddRect();
        (rect.SizeDelta, rect.At) = (new(560, 200), new(580, -340));
        box.Add<Image>().Color = Color.Parse("#f3e3c4");
        var inside = new SceneObject("text", box);
        inside.AddRect().Fill(20, 20, 20, 20);
        var text = inside.Add<Text>();
        (text.Content, text.Size, text.BestFit, text.Color) =
            ("The old greenhouse key turned up under the flower pots. Shall we open the door today? It may hold surprises.", 60, true, Color.Parse("#4b2e1c"));
        page.Pass(0.1);
    }
}
