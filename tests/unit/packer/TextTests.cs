/// <summary>
/// Packs texts in several languages and checks the tables that come out. The entry langConfKeys
/// gives each key a place, and each language has an array with its text at that place.
/// </summary>
public class TextTests : PackerTest
{
    [Fact]
    public void Languages_share_their_keys_and_english_steps_in()
    {
        Write("texts/en.yaml", "shop: { buy: Buy, left: \"{0} left\" }\nyes: Yes\n");
        Write("texts/events/en.yaml", "event.new: 12");
        Write("texts/ar.yaml", "yes: نعم\nshop.left: باقي {0}\nshop.buy: ~\nevent.new: \"\"");
        Write("texts/events/all.yaml", "event.sign: ×");
        // No errors, although Arabic leaves two texts empty and the other languages have no files:
        // what is missing is taken from English.
        Assert.Empty(Pack());

        var keys = Entry("langConfKeys");
        string Text(string language, string key) => Entry("langConf_" + language)[keys.GetProperty(key).GetInt32()].GetString()!;
        Assert.Equal(("Buy", "{0} left", "Yes", "12"), (Text("en", "shop.buy"), Text("en", "shop.left"), Text("en", "yes"), Text("en", "event.new")));
        // Both ~ and an empty text count as missing, so buy and event.new come in English.
        Assert.Equal(("Buy", "باقي {0}", "نعم", "12"), (Text("ar", "shop.buy"), Text("ar", "shop.left"), Text("ar", "yes"), Text("ar", "event.new")));
        // Five keys in each language, nested and dotted ones alike; the sign from all.yaml reaches
        // them all.
        foreach (var language in "en fr es ja ko pt ru de it zh ar tr cn".Split(' ')) Assert.Equal((5, "×"), (Entry("langConf_" + language).GetArrayLength(), Text(language, "event.sign")));
    }

    [Theory]
    [InlineData("fr", "\nnon: Non", 2, "no English text 'non'")]
    [InlineData("fr", "left: reste {1}", 1, "has no {1}")]
    [InlineData("fr", "left: reste", 1, "also has {0}")]
    [InlineData("fr", "left: \"{0 reste\"", 1, "without its other")]
    [InlineData("fr", "left: \"{0} {reste}\"", 1, "something else")]
    [InlineData("en2", "left: x", 1, "is no language")]
    [InlineData("en", "a: x\na: y", 2, "there twice")]
    public void Mistakes_are_told(string language, string yaml, int line, string message)
    {
        // The English text that the others are held against: its {0} must be used, and no other
        // number may be.
        Write("texts/sub/en.yaml", "left: \"{0} left\"");
        Write($"texts/{language}.yaml", yaml);
        Assert.Contains(Pack(), e => e.StartsWith($"texts/{language}.yaml({line}): error : ") && e.Contains(message));
    }
}
