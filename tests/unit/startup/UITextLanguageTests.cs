/*
 * Checks that labels show the text of their key in the current language, shrink their letters to
 * fit, and that Arabic input fields run from the right. The constructor writes small packs: a
 * table gives each key an index, and each language lists its texts in that order. They are read
 * when LoadTexts opens them, or by the launch itself, so a test can write other packs before.
 * Speak sets the language code first and then raises the event on which labels renew their text.
 */
using Brisklume;
using WqKit;

namespace StartupTests;

public class UITextLanguageTests : ConfigTest
{
    readonly SceneObject _canvas;

    public UITextLanguageTests()
    {
        _canvas = new("canvas");
        _canvas.Add<Canvas>();
        LangConfig.Current.SetAndSaveLangCode("en", false);
        // For example "left" has index 2, which is "{0} left" in English and "Noch {0}" in German.
        // The German greeting is long on purpose of the measuring test, where it has to win over
        // "Hello".
        Write(0,
            ("langConfKeys", """{"k":{"hello":0,"hello.de":1,"left":2,"propBuy.button":3,"startProp.name.Square":4,"gameProp.des.Spoon":5}}"""),
            ("langConf_en", """{"v":["Hello","German hello","{0} left","Buy","Round bomb","Breaks one piece."]}"""),
            ("langConf_de", """{"v":["Guten Tag, wie geht es Ihnen heute?","Deutsch","Noch {0}","Kaufen","Runde Bombe","Zerbricht einen Stein."]}"""));
    }

    static void LoadTexts()
    {
        Assert.Null(Config.OpenPacks());
        LangConfig.Current.Init();
    }

    /// <summary>
    /// Without a key the label has just the text that it already shows to go by; the Text is added
    /// before the label that works on it.
    /// </summary>
    T Label<T>(string key = "", string shown = "") where T : UITextLanguage, new()
    {
        var o = new SceneObject("label", _canvas);
        o.Add<Text>().Content = shown;
        var label = o.Add<T>();
        label.langKey = key;
        return label;
    }

    static void Speak(string code)
    {
        LangConfig.Current.CurLangCode = code;
        EventManager.ExecuteEvent(UITextLanguage.CHANGE_UI_LANG_CONTENT_EVENT);
    }

    [Fact]
    public void TextsFollowTheLanguage()
    {
        LoadTexts();
        var (byKey, byText, boosters) = (Label<UITextLanguage>("hello"), Label<UITextLanguage>(shown: "hello"), Label<UITextLanguagePropNameBuy>());
        Step();
        boosters.SetProp(StartPropType.Square);
        // byText had no key and took its shown "hello" as one. The booster label joins "Buy"
        // (index 3) with the name at index 4.
        Assert.Equal(("Hello", "Hello", "Buy Round bomb"), (byKey.textStr, byText.textStr, boosters.textStr));

        // The tail is appended to the key: "hello" and ".de" give "hello.de", index 1, which is
        // "Deutsch" in the German list.
        byText.langKeyTail = ".de";
        Speak("de");
        Assert.StartsWith("Guten Tag", byKey.textStr);
        // The booster text was put together by SetProp in English and is expected to stay so until
        // SetProp is called again.
        Assert.Equal(("Deutsch", "Buy Round bomb"), (byText.textStr, boosters.textStr));

        var (left, description) = (Label<UITextLanguage>("left"), Label<UITextLanguagePropDes>());
        left.arg = "3";
        description.SetProp(PropsType.Spoon);
        Assert.Equal(("Noch 3", "Zerbricht einen Stein."), (left.textStr, description.textStr));
        // A label that is gone must not be reached by the next change of language; the empty
        // Errors at the end confirm it.
        byKey.Object.DestroyNow();
        Step();
        Speak("en");
        Assert.Equal("3 left", left.textStr);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(true, "Hello")]
    [InlineData(false, "hello")]
    public void NobodyReadsKeysWhileTheGameStarts(bool texts, string shown)
    {
        // With no texts in the pack the launch still has to finish, and the label then falls back
        // to its key.
        if (!texts) Write(0, ("no texts", "{}"));
        var label = Label<UITextLanguage>("hello");
        Step();
        // The Text stays disabled until the launch is over, so the raw key is not seen.
        Assert.False(label.text.Enabled);
        GameManager.Instance!.Launch();
        for (var i = 0; i < 2000 && !GameManager.Instance.isLaunched; i++) Step();
        Assert.Equal((true, shown), (label.text.Enabled, label.textStr));
    }

    /// <summary>One line has room at the designed size, two at the one halfway, more only at the smallest.</summary>
    [Theory]
    [InlineData("one", 40)]
    [InlineData("two two", 33)]
    [InlineData("six six six six six six six six six six", 24)]
    public void LongTextsGetSmallerLetters(string words, int size)
    {
        LoadTexts();
        // These words are no key in the packs, so the label shows them as they are and each row
        // chooses its text directly.
        var label = Label<UITextLanguage>(words);
        label.Object.Rect!.Resize(new(100, 95));
        label.minFontSize = 24;
        Set(label, "defaultFontSize", 40);
        Step();
        Assert.Equal(size, label.text.Size);
    }

    /// <summary>
    /// Sets a member by its name and fails at once if no member of that name is found.
    /// </summary>
    static void Set(object owner, string name, object value)
    {
        Assert.True(AuthoredMembers.Of(owner.GetType()).TryFind(name, out var member));
        member.Set(owner, value);
    }

    [Fact]
    public void MeasuringFindsTheSizeForTheLongestTranslation()
    {
        LoadTexts();
        var label = Label<UITextLanguage>("hello");
        label.text.Size = 40;
        label.Object.Rect!.Resize(new(220, 60));
        // Measures over the languages of the configuration, not just the current one: English is
        // set, yet the German text is found to be the longest.
        label.AutoCalculateMinFontSize(LangConfig.Current);
        Assert.StartsWith("Guten Tag", label.longestContent);
        Assert.InRange(label.minFontSize, 10, 24);
        Assert.Equal(40, label.text.Size);

        // The size found must be the largest that fits: at it the wrapped text is at most 60 high,
        // and one step larger it is higher.
        label.textStr = label.longestContent;
        label.text.Size = label.minFontSize;
        Assert.True(label.text.Preferred(220).Y <= 60);
        label.text.Size++;
        Assert.False(label.text.Preferred(220).Y <= 60);

        // Emptied so that the last entry is the report about the unknown key, which names the key
        // and the path of the label.
        Errors.Clear();
        Assert.False(Label<UITextLanguage>("nobody.wrote.this").CheckHasAnyKeyMatch(LangConfig.Current));
        Assert.Contains("key == nobody.wrote.this canvas/label", Errors[^1]);
    }

    [Fact]
    public void ArabicFieldsBeginAtTheRight()
    {
        LangConfig.Current.SetAndSaveLangCode("ar", false);
        var view = new SceneObject("view", _canvas);
        view.Rect!.Resize(new(200, 50));
        var o = new SceneObject("text", view);
        o.Rect!.Fill();
        var text = o.Add<Text>();
        (text.Align, text.Wrap) = (TextAlign.Left, false);
        var field = view.Add<InputField>();
        (field.Text, field.Cursor) = (text, new("cursor", view));
        view.Add<Arabic_UGUI_InputField>();
        Assert.Equal(TextAlign.Right, text.Align);

        field.Activate();
        // The view is 200 wide around its middle, so X runs from -100 to 100, and an empty field
        // has its cursor at the right edge.
        Assert.InRange(field.Cursor.LocalPosition.X, 90, 100);
        foreach (var words in (string[])["بيت", "كل نجمة تصلح جزءًا من البيت وكل نجمة تفتح بابًا"])
        {
            field.Value = "";
            Input.FeedText(words);
            Step();
            // The value keeps the letters in the order in which they were typed, however they are
            // laid out on the screen.
            Assert.Equal(words, field.Value);
            Assert.InRange(field.Cursor.LocalPosition.X, -100, 80);
        }
        // The last words are wider than the field and do not wrap, so the cursor stops at the left
        // edge instead of leaving the view.
        Assert.InRange(field.Cursor.LocalPosition.X, -100, -90);
    }
}
