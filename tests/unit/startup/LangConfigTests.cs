/*
 * Covers how LangConfig picks a language, looks up texts and fills them in, and how texts and
 * pictures in a scene follow the language. Tests of packed texts call WriteTexts, then OpenPacks,
 * then Init, since lookups give back the bare key before that. Tests of the scene instead set the
 * language and look at what a component shows. The device's language is shared by all tests, so
 * Dispose puts it back.
 */
using Brisklume;

namespace StartupTests;

public class LangConfigTests : ConfigTest
{
    readonly string _system = Device.Language;

    public override void Dispose()
    {
        Device.Language = _system;
        base.Dispose();
    }

    static LangConfig Texts => LangConfig.Current;
    static string Stored => PlayerPrefsUtils<LangConfig>.Get(LangConfig.LangCodeKey, "");

    /// <summary>
    /// A stored code wins if it is known. Otherwise the system's language is taken, and English if
    /// that isn't offered either. Whatever was chosen is stored, so "xx" with Turkish leaves "tr"
    /// behind.
    /// </summary>
    [Theory]
    [InlineData("", "Swedish", "en", "en")]
    [InlineData("", "Chinese", "zh", "zh")]
    [InlineData("fr", "Japanese", "fr", "fr")]
    [InlineData("xx", "Turkish", "tr", "tr")]
    [InlineData("xx", "Swedish", "en", "en")]
    public void TheLanguageIsTheStoredOneElseTheSystems(string stored, string system, string expected, string storedThen)
    {
        if (stored != "") PlayerPrefsUtils<LangConfig>.Set(LangConfig.LangCodeKey, stored);
        Device.Language = system;
        Assert.Equal((expected, storedThen, expected), (Texts.CurLangCode, Stored, Text.Language));
    }

    /// <summary>
    /// langConfKeys gives each key a position in the list "v" of each language: "level" is 0, so
    /// "Level {0}" in English. The other entries are wrong on purpose: "null" has no position,
    /// "far" lies past the end, "none" points to a null text, and "odd" isn't a number. German has
    /// a broken placeholder, and French isn't valid JSON.
    /// </summary>
    void WriteTexts() => Write(0,
        ("langConfKeys", """{"k":{"level":0,"broken":1,"null":null,"far":99,"name":2,"none":3,"odd":"x"}}"""),
        ("langConf_en", """{"v":["Level {0}","{0} of {1}","  Hello, <P0>!",null]}"""),
        ("langConf_de", """{"v":["Stufe {0}","{0","Hallo, <P0>!"]}"""),
        ("langConf_ar", """{"v":["{0:يومان;# أيام;# يومًا}"]}"""),
        ("langConf_fr", """{"v":[}"""));

    [Fact]
    public void TextsComeWithArgumentsAndNames()
    {
        WriteTexts();
        Device.Language = "English";
        Assert.Equal("level", Texts.GetLangByKey("level"));
        Assert.Null(Config.OpenPacks());
        Texts.Init();
        // Without arguments the placeholder is left as it stands.
        Assert.Equal(("Level {0}", "Level 12"), (Texts.GetLangByKey("level"), Texts.GetLangByKey("level", 12)));
        // Leading spaces are dropped, and <P0> becomes "objName.default.P0", a key that has no
        // text here.
        Assert.Equal("Hello, objName.default.P0!", Texts.GetLangByKey("name"));
        // Whatever can't be found is shown as its own key, so a gap never gives null.
        foreach (var key in (string[])["null", "far", "none", "unknown", "odd", ""]) Assert.Equal(key, Texts.GetLangByKey(key));
        Assert.Equal((true, false, false), (Texts.HasLangByKey("level"), Texts.HasLangByKey("null"), Texts.HasLangByKey("unknown")));

        Errors.Clear();
        // One argument is too few for "{0} of {1}", and the German "{0" can't be parsed. Both give
        // the raw text and one error each, not an exception.
        Assert.Equal("{0} of {1}", Texts.GetLangByKey("broken", 3));
        Texts.CurLangCode = "de";
        Assert.Equal("{0", Texts.GetLangByKey("broken", 3));
        Assert.Equal(2, Errors.Count);
        Assert.Equal(("Stufe 2", "de", "de"), (Texts.GetLangByKey("level", 2), Stored, Text.Language));
    }

    /// <summary>
    /// The three forms are for 2, for 3 to 10 and for 11 upwards, with # as the number. Plain .NET
    /// formatting would read the same sections as positive, negative and zero, and give the first
    /// one for 3.
    /// </summary>
    [Theory]
    [InlineData(2, "يومان")]
    [InlineData(3, "3 أيام")]
    [InlineData(10, "10 أيام")]
    [InlineData(11, "11 يومًا")]
    [InlineData(62, "62 يومًا")]
    public void Arabic_counts_in_three_ways(int days, string text)
    {
        WriteTexts();
        Assert.Null(Config.OpenPacks());
        Texts.Init();
        Texts.CurLangCode = "ar";
        Assert.Equal(text, Texts.GetLangByKey("level", days));
    }

    /// <summary>A damaged language speaks English; an unknown one changes nothing.</summary>
    [Theory]
    [InlineData("fr", "fr")]
    [InlineData("it", "it")]
    [InlineData("xx", "en")]
    [InlineData("", "en")]
    public void ThereAreAlwaysTexts(string code, string current)
    {
        WriteTexts();
        Device.Language = "English";
        Assert.Null(Config.OpenPacks());
        Texts.Init();
        Texts.CurLangCode = code;
        // French stays chosen though its texts can't be read, and so does Italian, which has none
        // here; both show the English "Level 1". The unknown code and the empty one leave English
        // chosen.
        Assert.Equal((current, "Level 1"), (Texts.CurLangCode, Texts.GetLangByKey("level", 1)));
    }

    [Fact]
    public void TextsOfTheSceneNeedNoPacks()
    {
        var label = new SceneObject("label");
        var text = label.Add<Text>();
        text.Align = TextAlign.Left;
        var info = label.Add<UITextLocalLanguageInfo>();
        (info.key, info.infos) = ("quit", [new() { code = "en", content = "Quit?" }, new() { code = "ar", content = "خروج؟" }]);
        var local = label.Add<UITextLocalLanguage>();
        Assert.Equal(("Quit?", TextAlign.Left), Shown("en", "quit"));
        // Arabic also turns the alignment from left to right, and the next language must turn it
        // back.
        Assert.Equal(("خروج؟", TextAlign.Right), Shown("ar", "quit"));
        // There is no fallback to English here: a language or key without an entry shows nothing.
        Assert.Equal(("", TextAlign.Left), Shown("de", "quit"));
        Assert.Equal(("", TextAlign.Left), Shown("en", "other"));

        (string, TextAlign) Shown(string code, string key)
        {
            Texts.SetAndSaveLangCode(code, false);
            local.Refresh(key);
            return (text.Content, text.Align);
        }
    }

    [Fact]
    public void PicturesAndSkinsFollowTheLanguage()
    {
        // The different sizes show that the image's rectangle takes on the size of its picture.
        var (korean, english) = (new Picture { Size = new(4, 6) }, new Picture { Size = new(8, 2) });
        Assets.Add("MultiLanguage/ko/ui/logo_ko", korean);
        Assets.Add("MultiLanguage/en/ui/logo_en", english);
        // There is no German picture, so the English one is shown.
        Assert.Equal((korean, english), (Shown("ko"), Shown("de")));

        static Picture? Shown(string code)
        {
            Texts.SetAndSaveLangCode(code, false);
            var canvas = new SceneObject("canvas");
            canvas.Add<Canvas>();
            var o = new SceneObject("logo", canvas);
            var image = o.Add<Image>();
            Assert.True(AuthoredMembers.Of(typeof(MultiLaunguageImage)).TryFind("spriteName", out var name));
            // The name must be set before the step, in which the component looks for its picture.
            name.Set(o.Add<MultiLaunguageImage>(), "logo");
            Step();
            Assert.Equal(image.Picture!.Size, o.Rect!.Size);
            return image.Picture;
        }
    }
}
