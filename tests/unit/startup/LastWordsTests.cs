/*
 * Checks the messages that LastWords has for each failure, and which language it takes. The texts
 * must be there without any content opened, since they tell of a start that failed.
 */
using Brisklume;

namespace StartupTests;

public class LastWordsTests : StageTest
{
    readonly string _system = Device.Language;

    public override void Dispose()
    {
        Device.Language = _system;
        base.Dispose();
    }

    /// <summary>Without any content, each language says what is wrong and what to do.</summary>
    [Fact]
    public void Every_failure_is_told_in_every_language()
    {
        var told = new HashSet<string>();
        foreach (var language in LangConfig.ActiveLang)
            foreach (var failure in Enum.GetValues<Failure>())
            {
                var text = LastWords.Of(failure, language, "/home/ida");
                // Each text has two lines that aren't empty, and only NoFolder names the folder.
                Assert.Equal((2, failure == Failure.NoFolder), (text.Split('\n', StringSplitOptions.RemoveEmptyEntries).Length, text.Contains("/home/ida")));
                // The set spans all languages and failures, so a text copied from another language
                // shows up as a duplicate.
                Assert.True(told.Add(text), $"{failure} in {language} isn't translated.");
            }
    }

    [Theory]
    [InlineData("fr", "French", "fr")]
    [InlineData("", "Turkish", "tr")]
    [InlineData("", "Finnish", "en")]
    public void They_are_in_the_language_of_the_player(string chosen, string system, string expected)
    {
        Device.Language = system;
        if (chosen != "") LangConfig.Current.CurLangCode = chosen;
        // The player's own choice comes before the system's language, and English stands in for
        // one that isn't offered.
        Assert.Equal(expected, LastWords.Language);
    }
}
