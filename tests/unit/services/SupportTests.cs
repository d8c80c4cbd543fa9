/*
 * Tests the help a player can call up: the questions with their search, links that lead to an
 * answer, letters to the makers and what is told about their writer. Two tests put their own
 * service in place to see which page is asked for and what is passed on; the others use the boxes
 * of the game. Open performs an action, waits for the box to appear and returns it. Letters are
 * typed through the input system, so the text field takes part as well.
 */
using System.Text.RegularExpressions;
using Brisklume;
using WqKit;

namespace ServiceTests;

public sealed class SupportTests : LevelPlayTests.LevelBoxTest
{
    static T Open<T>(Action open) where T : PopupPanel
    {
        open();
        Runner.Advance(1.5);
        return Scenes.FindComponent<T>()!;
    }

    /// <summary>
    /// Types one letter at a time with steps in between, so that each is taken in by itself. A line
    /// break goes in as the enter key, which must be released again before it can count as a new
    /// press.
    /// </summary>
    static void Write(string text)
    {
        foreach (var letter in text)
        {
            if (letter == '\n') Input.FeedKey(Key.Enter, true);
            else Input.FeedText(letter.ToString());
            Step(2);
            Input.FeedKey(Key.Enter, false);
            Step(2);
        }
    }

    /// <summary>
    /// The visible questions in their order, with an exclamation mark behind those whose answer is
    /// open.
    /// </summary>
    static string[] Shown(SupportBox box) => [.. box.Object.GetAllInChildren<SupportQuestion>().Where(static row => row.Object.Active).Select(static row => row.Question + (row.IsOpen ? "!" : ""))];

    sealed class Answered : ISupport
    {
        public string Shown { get; private set; } = "";
        /// <summary>
        /// There is news until the first page has been shown, so the first call for help leads to
        /// the conversation and the second to the questions.
        /// </summary>
        public bool HasNewMessage => Shown == "";
        public void ShowQuestions(string article) => Shown += "questions ";
        public void ShowSection(string section) { }
        public void ShowConversation() => Shown += "conversation ";
        public WqJSONObject About { get; private set; } = WqJSONObject.CreateDict();
        public void UpdateMetaData(WqJSONObject about) => About = about;
        public bool Send(string letter) => false;
    }

    [Fact]
    public void An_answer_is_marked_until_it_is_read()
    {
        var support = new Answered();
        VuzHelpshift.Service = support;
        var box = Open<SettingBox>(Manager.ShowSettingBox);
        var mark = box.Object.GetInChildren<SupportMark>()!.Object.Find("Mark")!;
        Assert.True(mark.ActiveSelf);
        box.OnHelp();
        // The settings stay open meanwhile; the mark has to vanish from them without their being
        // opened again.
        Runner.Advance(0.1);
        Assert.False(mark.ActiveSelf);
        box.OnHelp();
        Assert.Equal("conversation questions ", support.Shown);
    }

    /// <summary>In any spelling; a single question shows its answer at once.</summary>
    [Fact]
    public void Questions_are_found_by_words_of_their_headings()
    {
        var box = Open<SupportBox>(VuzHelpshift.ShowFAQs);
        var field = box.Object.GetInChildren<InputField>()!;
        Assert.Equal(10, Shown(box).Length);
        field.Value = "GAME";
        Assert.Equal(["money", "saves"], Shown(box));
        // Accents and case don't count, and both words must match: "game" alone finds two
        // questions, "saved" leaves one of them, which opens by itself.
        field.Value = "sáved game";
        Assert.Equal(["saves!"], Shown(box));
        field.Value = "submarine";
        Assert.Empty(Shown(box));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_link_opens_its_answer()
    {
        DeepLink.Instance.OpenURL("brisklume://helpshift/?faqid=lives");
        // The link is merely remembered when it arrives; Activate opens the box.
        var box = Open<SupportBox>(DeepLink.Instance.Activate);
        Assert.Contains("lives!", Shown(box));

        // A web page that asks on and on leaves one box to be closed.
        for (var i = 0; i < 9; i++)
        {
            DeepLink.Instance.OpenURL("brisklume://helpshift/?faqid=stars");
            // The pauses grow from 0 to 0.8 seconds, so the links arrive at different stages of a
            // box's opening.
            Runner.Advance(i * 0.1);
        }
        Runner.Advance(2);
        Assert.Equal("# SupportBox", Layers());
    }

    /// <summary>With all its lines, also when it was put away in between, and with who has written it. One that can't be kept isn't thanked for, and stays.</summary>
    [Fact]
    public void A_letter_is_kept()
    {
        User.devId = "0a1b";
        User.LevelStatus.Reset(120);
        // A folder in the place of the file makes writing fail.
        Directory.CreateDirectory(LocalSupport.LettersFile);
        var box = Open<RatingGameFeedbackBox>(VuzHelpshift.ShowConversation);
        Write("The cat\nis");
        box.OnClose();
        Runner.Advance(1.5);
        box = Open<RatingGameFeedbackBox>(VuzHelpshift.ShowConversation);
        Write(" lovely.");
        box.OnConfirm();
        Runner.Advance(3);
        // The first half has outlived the closing of the box, and the whole text has outlived the
        // failed attempt.
        Assert.Equal("The cat\nis lovely.", box.Object.GetInChildren<InputField>()!.Value);
        Assert.Equal(["support.notKept"], Said());
        Assert.Single(Errors);

        Scenes.FindComponent<Alert>()!.onBtEnsure();
        Directory.Delete(LocalSupport.LettersFile);
        box.OnConfirm();
        Runner.Advance(3);
        Assert.Equal(["Rating.ratingsendSucc"], Said());
        // The level told is the last one passed, so 120 becomes 119.
        Assert.Matches(@"^2025-03-03 18:\d\d, level 119, 0a1b.*: The cat\nis lovely\.\s+$", File.ReadAllText(LocalSupport.LettersFile));

        // Recognises an alert by its translated text and returns the keys of those that are on the
        // screen.
        static IEnumerable<string> Said() => new[] { "support.notKept", "Rating.ratingsendSucc" }.Where(static key =>
            Scenes.FindComponents<Alert>().Any(alert => alert.txtMessage.Content == LangConfig.Current.GetLangByKey(key)));
    }

    /// <summary>Some of those who have come far, by their numbers. One more group is joined by chance.</summary>
    [Theory]
    [InlineData("0", 100, "100")]
    [InlineData("0", 101, "101 daye")]
    [InlineData("11", 51, "51 vip")]
    [InlineData("27", 0, "0 paid")]
    [InlineData("6", 99999, "BONUS:1000## dalao")]
    public void The_makers_hear_who_writes(string number, int passed, string expected)
    {
        var support = new Answered();
        VuzHelpshift.Service = support;
        User.devId = number;
        // Reset takes the level to be played next, one more than those passed.
        User.LevelStatus.Reset(passed + 1);
        if (expected.Contains("dalao")) User.AddPurchaseRecord(IAPConfig.Current.items[0]);
        VuzHelpshift.ShowConversation();
        Assert.Equal(number, support.About.GetString("devid", ""));
        // Puts the level before the tags. The tag "active" is left out because chance decides it,
        // and the last two digits after BONUS:1000 are masked because they vary.
        Assert.Equal(expected, Regex.Replace(string.Join(' ', [support.About.GetString("level", ""), .. support.About.Texts("tags").Where(static tag => tag != "active")]), @"(?<=BONUS:1000)\d\d", "##"));
    }
}
