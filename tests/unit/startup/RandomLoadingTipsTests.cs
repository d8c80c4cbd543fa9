/*
 * Checks that the loading tips follow a fixed order as time passes, and that a new bar carries on
 * from the last one, even after a change of language.
 */
using Brisklume;

namespace StartupTests;

public class RandomLoadingTipsTests : ConfigTest
{
    [Fact]
    public void EachBarGoesOnWhereTheLastOneStopped()
    {
        LangConfig.Current.SetAndSaveLangCode("en", false);
        var text = NewBar();
        var lines = new List<string>();
        // Does not assume where the first bar begins; with eleven lines or more, the last ten can
        // be checked for repeats.
        while (lines.LastOrDefault() != "Arranging Furniture" || lines.Count < 11)
        {
            lines.Add(text.Content);
            Runner.Advance(2.01);
        }
        Assert.Equal("Making the Bed, Arranging Furniture", string.Join(", ", lines[^2..]));
        Assert.Equal(10, lines[^10..].Distinct().Count());
        Assert.Equal("Adjusting Thermostat", text.Content);
        LangConfig.Current.SetAndSaveLangCode("de", false);
        text.Object.DestroyNow();
        Assert.Equal("Bücher werden entstaubt", NewBar().Content);

        static Text NewBar()
        {
            var text = new SceneObject("bar").Add<Text>();
            Assert.True(AuthoredMembers.Of(typeof(RandomLoadingTips)).TryFind("text", out var shown));
            // Set before the step, so the component has its text when it first runs.
            shown.Set(text.Object.Add<RandomLoadingTips>(), text);
            Step();
            return text;
        }
    }
}
