using Brisklume;
using PlayerTests;
using TaskStatus = Brisklume.TaskStatus;

namespace MetaTests;

/// <summary>Letters that the game writes itself, and those that a server sends.</summary>
public sealed class MailTests : PlayerTest
{
    readonly FakeServer _server;
    UserModel _user;

    static MailManager Mails => MailManager.current;
    static string Ids => string.Join(' ', Mails.MailDatas.Select(static mail => mail.ID));

    public MailTests()
    {
        Reload(("localMails", """{"x":{"Hello":{"Content":"a|b","Attachment":"Diamond-0-100","Photo":[]},"Broken":{"Content":"c","Attachment":"Nonsense"}}}"""), ("TaskConfig", """{"x":{"T_EntranceGreetVisitor":{"active":[]}}}"""));
        TaskConfig.Init();
        LocalMailsConfig.Init();
        CommonConfig.energyMax = 5;
        (_user, _server) = (NewPlayer("""{"dataVersion":8,"devId":"d","fbId":"f"}"""), new());
    }

    /// <summary>One letter: its id, its kind, when it was sent, and what stands in it.</summary>
    static string Letter(string id, int type, int sent, string text = "", string more = "") => $$"""{"id":"{{id}}","type":{{type}},"sendTime":{{sent}},"newContent":"{{text}}","fromUid":"u{{id}}"{{more}}}""";

    void Receive(bool all, params string[] letters)
    {
        _server.Forget();
        Mails.RequestMailList(all);
        _server.Answer(0, $$"""{"mailList":[{{string.Join(',', letters)}}]}""");
    }

    /// <summary>What the server wrote, and how it is divided into title and text.</summary>
    [Theory]
    [InlineData("A|B", "A", "B")]
    [InlineData("only text", "", "only text")]
    [InlineData("T#a|b||c", "T", "a|b|c")]
    [InlineData(@"T|x\n||y\n", "T", "x|y")]
    [InlineData("Hello|||Thanks||Bye", "Hello", "|Thanks|Bye")]
    public void A_letter_of_the_server_is_divided(string text, string title, string content)
    {
        Receive(true, Letter("1", 0, 5, text));
        Assert.Equal((title, content), (Mails.MailDatas[0].title, Mails.MailDatas[0].content));
    }

    [Fact]
    public void The_newest_comes_first_and_a_full_list_drops_what_is_gone()
    {
        Receive(true, Letter("a", 0, 100), Letter("b", 0, 200), Letter("c", 0, 100));
        Assert.Equal("b a c", Ids);
        Mails.GetMailData("a")!.IsNew = false;
        Mails.UpdateHasMailIDList();
        Mails.AddLocalMail("Hello");
        Receive(false, Letter("b", 0, 200), Letter("d", 0, 300));
        Assert.Equal("Hello d b a c", Ids);
        Receive(true, Letter("a", 0, 100));
        Assert.Equal("Hello a", Ids);

        // The game's own letters are in the save; the others come again, and are known.
        _user = NewPlayer(Text(_user));
        Assert.Equal("Hello", Ids);
        Receive(true, Letter("a", 0, 100), Letter("e", 0, 50));
        Assert.Equal((false, true), (Mails.GetMailData("a")!.IsNew, Mails.GetMailData("e")!.IsNew));
        Mails.DelFriendsMail("ua");
        Assert.Equal("Hello e", Ids);
    }

    /// <summary>What lies in a letter is given once: also after a second click, a restart, and when the server hasn't heard of it yet.</summary>
    [Fact]
    public void A_gift_is_given_once()
    {
        var cash = _user.Cash;
        var hello = Mails.AddLocalMail("Hello")!;
        Receive(true, Letter("g", 0, 5, "A|B", ",\"attachment\":\"Diamond-0-7\""));
        var gift = Mails.GetMailData("g")!;
        for (var i = 0; i < 2; i++)
        {
            Mails.Claim(hello);
            Mails.Claim(gift);
        }
        Assert.Equal((cash + 107, ""), (_user.Cash, Ids));
        Receive(true, Letter("g", 0, 5, "A|B", ",\"attachment\":\"Diamond-0-7\""));
        Assert.Equal("", Ids);

        Assert.Null(Mails.AddLocalMail("Broken")!.systemAwardItem);
        Assert.Single(Errors);
        Errors.Clear();
    }

    /// <summary>A letter may come again while the first one is still closed. Both hold something, and the player may have paid for it.</summary>
    [Fact]
    public void The_same_letter_may_come_twice()
    {
        var (now, cash) = (Clock.Now, _user.Cash);
        Mails.AddLocalMail("Hello");
        Clock.Wall = () => now.AddDays(30);
        Mails.AddLocalMail("Hello");
        _user = NewPlayer(Text(_user));
        foreach (var mail in Mails.MailDatas.ToArray()) Mails.Claim(mail);
        Assert.Equal((cash + 200, ""), (_user.Cash, Ids));
    }

    /// <summary>A list may name a letter twice, hold nothing in its place, or come late, when the letter has been answered already.</summary>
    [Fact]
    public void A_letter_that_is_listed_again_pays_once()
    {
        var (gift, cash) = (Letter("g", 0, 5, "A|B", ",\"attachment\":\"Diamond-0-7\""), _user.Cash);
        Receive(true, gift, "null", gift, Letter("h", 0, 4));
        Assert.Equal("g h", Ids);
        Mails.Claim(Mails.GetMailData("g")!);
        // The server has heard of it, but its list was on the way already.
        _server.Forget();
        for (var i = 0; i < 100 && !_server.Commands.StartsWith("acceptMail"); i++) Step(60);
        _server.Answer(0, "{}");
        Step(2);
        Receive(true, gift);
        Assert.Equal((cash + 7, ""), (_user.Cash, Ids));
        Receive(true, Letter("g", 0, 6));
        Assert.Equal("g", Ids);
        NewPlayer("""{"dataVersion":8,"mailData":{"mailList":[null,{"id":"x","type":-1,"urlList":[null,"a"]},7,{"id":"x","type":-1}]}}""");
        Assert.Equal(("x", "a"), (Ids, string.Join(' ', Mails.MailDatas[0].urlList)));
        Errors.Clear();
    }

    /// <summary>Lives, and what all letters at once would bring on each tab: two neighbours sent lives, then one asked, then another one sent.</summary>
    [Theory]
    [InlineData(3, "L1 A L2", "L1 L2")]
    [InlineData(4, "L1 A", "L1")]
    [InlineData(5, "A", "")]
    public void No_life_is_lost_by_taking_all(int lives, string all, string gifts)
    {
        Receive(true, Letter("L1", 2, 9), Letter("A", 3, 8), Letter("L2", 2, 7), Letter("L3", 2, 6), Letter("W", 0, 5));
        _user.EnergyStatus.ReduceEnergy(_user.EnergyStatus.Energy - lives);
        string Taken(MailBoxUI.TabType tab) => string.Join(' ', Mails.GetAcceptAll(tab).Select(static mail => mail.ID));
        Assert.Equal((all, gifts, "A", ""), (Taken(MailBoxUI.TabType.All), Taken(MailBoxUI.TabType.Gift), Taken(MailBoxUI.TabType.GiftRequest), Taken(MailBoxUI.TabType.Other)));
    }

    [Fact]
    public void A_new_version_writes_once_the_player_has_a_letter_box()
    {
        CommonConfig.GameVersion = "1.0";
        Assert.False(Mails.CheckVersionUpdate());
        _user.GetTaskInfo("T_EntranceGreetVisitor").SetStatus(TaskStatus.Finish, false);
        Assert.False(Mails.CheckVersionUpdate());
        CommonConfig.GameVersion = "1.1";
        Assert.True(Mails.CheckVersionUpdate());
        _user.VersionRewardsList.Add("1.1");
        Assert.False(Mails.CheckVersionUpdate());
    }
}
