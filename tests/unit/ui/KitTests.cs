/*
 * Checks rules of layout and colour on the templates themselves, without starting the game. Each
 * test is a query over the templates of the listed folders which selects the paths that break a
 * rule, and AssertNone fails with that list. ButtonsIn decides for both tests what counts as a
 * button.
 */
namespace UiTests;

/// <summary>What holds for all that is made of the interface kit.</summary>
public class KitTests : ContentTest
{
    static IEnumerable<SceneObject> Templates =>
        from folder in (string[])["UI", "Popup", "Map", "Level", "Events", "Shop", "Assets"]
        from template in Assets.FindAll<SceneObject>(folder)
        select template;

    /// <summary>
    /// Inactive ones count too. A button whose face has no image, or whose lower colour is clear,
    /// is left out.
    /// </summary>
    static IEnumerable<PressMotion> ButtonsIn(SceneObject o) => o.GetAllInChildren<PressMotion>(true).Where(static button => button.Face?.Get<Image>() is { } face && face.Lower != Color.Clear);

    static void AssertNone(IEnumerable<string> faults)
    {
        // The joined paths serve as the message, so one run names all offenders.
        var all = string.Join("\n", faults);
        Assert.True(all == "", all);
    }

    [Fact]
    public void Words_on_buttons_can_be_read()
    {
        AssertNone(
            from template in Templates
            from button in ButtonsIn(template)
            let face = button.Face!.Get<Image>()!
            from text in button.Face!.GetAllInChildren<Text>(true)
            where text.Object.GetInParents<Image>() == face && text.Object.Parent!.Find("Disc") == null && Contrast(Light(text.Color), (Light(face.Color) + Light(face.Lower)) / 2) < 2
            select text.Object.Path);

        // Brings each channel to linear light before weighing it, since contrast can't be judged
        // on the stored values.
        static float Light(Color c) => 0.2126f * MathF.Pow(c.R, 2.2f) + 0.7152f * MathF.Pow(c.G, 2.2f) + 0.0722f * MathF.Pow(c.B, 2.2f);
        // White on black gives 1.05 / 0.05 = 21, and equal lights give 1. The 0.05 also prevents a
        // division by zero.
        static float Contrast(float a, float b) => (MathF.Max(a, b) + 0.05f) / (MathF.Min(a, b) + 0.05f);
    }

    [Fact]
    public void Buttons_keep_off_the_golden_line_of_their_box()
    {
        AssertNone(
            from template in Templates
            from line in template.GetAllInChildren<Image>(true)
            where line.Object.Name == "Line" && line.Object.Parent?.Find("Frame") != null
            let panel = line.Object.Parent!
            from button in ButtonsIn(panel.Name == "Paper" ? panel.Parent! : panel)
            where button.Object.Name != "Close" && Touches(button.Object, panel)
            select button.Object.Path);

        // The line with some air, and the rim below the button.
        static bool Touches(SceneObject button, SceneObject panel)
        {
            const float line = 30, rim = 10;
            var rect = button.Rect!;
            // Both corners go through world space into that of the panel, so scales between the
            // two are accounted for.
            var (a, b) = (panel.ToLocal(button.ToWorld(new(rect.Min, 0))).AsVector2(), panel.ToLocal(button.ToWorld(new(rect.Max, 0))).AsVector2());
            var (min, max) = (Vector2.Min(a, b) - new Vector2(0, rim), Vector2.Max(a, b));
            var (low, high) = (panel.Rect!.Min, panel.Rect.Max);
            var isInBox = min.X < high.X && max.X > low.X && min.Y < high.Y && max.Y > low.Y;
            // A button outside the panel passes. Inside, with the left edge at 0, one that begins
            // at 29 fails and one at 30 passes. The upper edge isn't checked.
            return isInBox && (min.X < low.X + line || max.X > high.X - line || min.Y < low.Y + line);
        }
    }
}
