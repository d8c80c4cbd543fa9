/// <summary>Things with states, on their way from one to the next.</summary>
static class Animators
{
    /// <summary>A bar of buttons that unfolds from its first one, at five moments from above; and folds again, on the right.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void FoldingBar(Page page)
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        var bars = new Animator[10];
        // The first five bars stand on the left, the other five on the right, 190 apart from top
        // to bottom: bar 7 is at 300, 380 - 2 * 190 = 0.
        for (var i = 0; i < bars.Length; i++) bars[i] = NewBar(canvas, new(i < 5 ? -640 : 300, 380 - i % 5 * 190));
        foreach (var bar in bars[5..]) bar.SetBool("Unfolded", true);
        // The right bars must be fully open before they fold. Their last button arrives after 0.09
        // + 0.3 = 0.39 seconds, so 0.6 is enough.
        page.Pass(0.6);
        // From the bottom row up, each pair starts 0.05 seconds after the one below. At the end
        // bar 4 has run for 0.2 seconds, bar 1 for 0.05, and bars 0 and 5 have not moved; the
        // picture taken after the method shows all these moments at once.
        for (var i = 4; i > 0; i--)
        {
            bars[i].SetBool("Unfolded", true);
            bars[i + 5].SetBool("Unfolded", false);
            page.Pass(0.05);
        }
    }

    /// <summary>
    /// Builds one bar with four states. Unfolding and Folding name the state that follows them in
    /// Next; Unfolded and Folded are left only when the bool "Unfolded" changes.
    /// </summary>
    static Animator NewBar(SceneObject canvas, Vector2 at)
    {
        var bar = new SceneObject("Bar", canvas);
        bar.Rect!.At = at;
        var (unfolding, folding) = (new AnimatorState { Name = "Unfolding", Next = "Unfolded" }, new AnimatorState { Name = "Folding", Next = "Folded" });
        var unfolded = new AnimatorState { Name = "Unfolded", Ways = [new() { To = "Folding", When = ["!Unfolded"] }] };
        var folded = new AnimatorState { Name = "Folded", Ways = [new() { To = "Unfolding", When = ["Unfolded"] }] };
        string[] icons = ["music", "sound", "globe", "eye"];
        // Goes from the farthest button to the nearest, and the gear's button is added after them
        // all, so it is the last child of the bar.
        for (var i = icons.Length; i > 0; i--)
        {
            var button = Assets.Find<SceneObject>("UI/Button")!.Clone(bar);
            button.Rect!.Resize(new(110, 100));
            Face(button, "Kit/icon_" + icons[i - 1]);
            // Each button goes 130 further and starts 0.03 seconds later than the one before. The
            // fourth goes to 520: it starts at 0.09, overshoots to 551.2 at 0.29 and settles at
            // 0.39.
            var (way, late) = (i * 130f, 0.03f * (i - 1));
            unfolding.Motions.Add(new() { Of = button, X = new(new(late, 0), new(late + 0.2f, way * 1.06f), new(late + 0.3f, way)), Scale = Curve.Linear(late, 0.5f, late + 0.2f, 1) });
            unfolded.Motions.Add(new() { Of = button, X = new(new CurveKey(0, way)) });
            folding.Motions.Add(new() { Of = button, X = new(new(0, way), new(0.2f, 0)), Scale = Curve.Linear(0.05f, 1, 0.2f, 0.5f) });
            folded.Motions.Add(new() { Of = button, Scale = new(new CurveKey(0, 0.5f)) });
        }
        var first = Assets.Find<SceneObject>("UI/ButtonDusk")!.Clone(bar);
        first.Rect!.Resize(new(110, 100));
        var gear = Face(first, "Pieces/icon_settings");
        unfolding.Motions.Add(new() { Of = gear, Turn = new(new(0, 0), new(0.3f, 90)) });
        unfolded.Motions.Add(new() { Of = gear, Turn = new(new CurveKey(0, 90)) });
        folding.Motions.Add(new() { Of = gear, Turn = new(new(0, 90), new(0.2f, 0)) });
        var animator = bar.Add<Animator>();
        animator.States = [folded, unfolding, unfolded, folding];
        animator.Play("Folded");
        return animator;
    }

    /// <summary>
    /// Empties the button's texts and lays an icon over it. The icon is returned so that it can be
    /// turned without its button.
    /// </summary>
    static SceneObject Face(SceneObject button, string picture)
    {
        foreach (var text in button.GetAllInChildren<Text>()) text.Content = "";
        var o = new SceneObject("Icon", button);
        o.Rect!.Resize(new(56));
        o.Add<Image>().Picture = Assets.Find<Picture>(picture);
        return o;
    }
}
