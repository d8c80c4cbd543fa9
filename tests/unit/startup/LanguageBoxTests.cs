/*
 * Opens the language settings with Russian as the current language and plays through a choice. The
 * constructor opens the packs, sets the language and shows the box. Choose then clicks an entry by
 * its code and gives the next box time to come. Picking another language asks first, and only
 * agreeing changes and stores it.
 */
using Brisklume;

namespace StartupTests;

public class LanguageBoxTests : UiTests.BoxTest
{
    public LanguageBoxTests()
    {
        Assert.Null(GameConfig.Instance!.OpenPacks());
        LangConfig.Current.SetAndSaveLangCode("ru", true);
        LangConfig.Current.Init();
        Manager.ShowLanguageSettingBox();
        Runner.Advance(2);
    }

    static LanguageSettingBox Box => Holder.GetInChildren<LanguageSettingBox>()!;

    static void Choose(string code)
    {
        Box.allItems.Single(i => i.langKeyCode == code).Get<Button>()!.Click();
        Runner.Advance(1);
    }

    [Fact]
    public void TheCurrentLanguageIsTickedInTheMiddle()
    {
        var box = Box;
        Assert.Equal(LangConfig.ActiveLang, box.allItems.Select(i => i.langKeyCode));
        Assert.Equal("Русский", box.curSelectedItem!.name.textStr);
        Assert.Equal(["ru"], box.allItems.Where(i => i.checkMarkObj.Active).Select(i => i.langKeyCode));
        var content = box.firstItem.Object.Parent!;
        // Adds the item's height within the list to the list's offset from the top of its window.
        // The sum must be half the window's height downwards, give or take 1, so the item sits in
        // the middle.
        Assert.InRange(content.LocalPosition.Y - content.Parent!.Rect!.Max.Y + box.curSelectedItem.Object.Rect!.At.Y, -content.Parent.Rect.Height / 2 - 1, -content.Parent.Rect.Height / 2 + 1);

        // Choosing the language already in use asks nothing.
        Choose("ru");
        Assert.Null(Scenes.FindComponent<LanguageSettingComfirmBox>());
    }

    [Theory]
    [InlineData(true, "de")]
    [InlineData(false, "ru")]
    public void TheLanguageChangesWhenThePlayerAgrees(bool agrees, string then)
    {
        Choose("de");
        var question = Holder.GetInChildren<LanguageSettingComfirmBox>()!;
        Assert.Equal("Deutsch", question.Object.GetInChildren<Text>()!.Content);
        if (agrees) question.OnSure();
        else Assert.True(question.CanEscape());
        Runner.Advance(1);
        Assert.Equal((then, then), (LangConfig.Current.CurLangCode, PlayerPrefsUtils<LangConfig>.Get(LangConfig.LangCodeKey, "")));
        // Agreeing enters the map once and closes the settings, while refusing leaves them open
        // and enters nothing.
        Assert.Equal((agrees ? 1UL : 0, !agrees), (GameManager.Instance!.intoMapCount, Scenes.FindComponent<LanguageSettingBox>() != null));
        Assert.Null(Scenes.FindComponent<LanguageSettingComfirmBox>());
    }
}
