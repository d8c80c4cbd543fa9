using Brisklume;

namespace ServiceTests;

public sealed class SupportTests : LevelPlayTests.LevelBoxTest
{
    static T Open<T>(Action open) where T : PopupPanel
    {
        open();
        Runner.Advance(1.5);
        return Scenes.FindComponent<T>()!;
    }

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

    static string[] Shown(SupportBox box) => [.. box.Object.GetAllInChildren<SupportQuestion>().Where(static row => row.Object.Active).Select(static row => row.Question + (row.IsOpen ? "!" : ""))];

    sealed class Answered : ISupport
    {
        public string Shown { get; private set; } = "";
        public bool HasNewMessage => Shown == "";
        public void ShowQuestions(string article) => Shown += "questions ";
        public void ShowSection(string section) { }
        public void ShowConversation() => Shown += "conversation ";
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
        var box = Open<SupportBox>(DeepLink.Instance.Activate);
        Assert.Contains("lives!", Shown(box));
    }

    /// <summary>With all its lines, and also when it was put away in between.</summary>
    [Fact]
    public void A_letter_is_kept()
    {
        GameServerHelper.Instance!.Sender = Game.Object.Get<LocalGameServer>() ?? Game.Object.Add<LocalGameServer>();
        var box = Open<LetterBox>(VuzHelpshift.ShowConversation);
        Write("The cat\nis");
        box.OnClose();
        Runner.Advance(1.5);
        box = Open<LetterBox>(VuzHelpshift.ShowConversation);
        Write(" lovely.");
        box.OnSend();
        Runner.Advance(3);
        Assert.Contains("The cat\nis lovely.", File.ReadAllText(LocalGameServer.WordsFile));
        Assert.Empty(Errors);
    }
}
