using System.Text;
using Brisklume;
using Packer;
using StartupTests;
using WqKit;

/// <summary>Prices against what levels bring, and gifts against what a player can use.</summary>
public sealed class BooksTests : LaunchTest
{
    [Theory]
    [InlineData("a: { subType: Spoon, type: 2, num: 1 }\nb: StartProp-Stripe-2\nc: [{ type: 4, subType: 0, num: 900 }, Sofa_2]", "")]
    [InlineData("a:\n  - { type: 2, subType: Add5Moves, num: 1 }\n  - { type: 7, subType: Nothing_1, num: 1 }", "2 3")]
    [InlineData("a:\n  b: { Reward: Stove_2&TeaTable_2 }\n  c: { Reward: Stove_2&Lamp_2 }\n  d: { Reward: Sofa_2 }", "3 4")]
    [InlineData("a: Skin-Stove_2-1\nb: Skin-Surprise-1", "2")]
    [InlineData("a:\n  b: { MainUnlockLevel: 10 }\n  c: { MainUnlockLevel: 11 }", "2")]
    [InlineData("a: { gift: Prop-Cross-1 }\nb: { type: 1, subType: Spoon, num: 1 }\nc: Diamond-0-0", "1 2 3")]
    public void What_nobody_can_use_is_told(string table, string lines)
    {
        Launch();
        Assert.Equal(lines, string.Join(' ', Check("Gifts.yaml", table).Select(static error => error.Split('(', ')')[1])));
    }

    [Fact]
    public void An_offer_is_worth_the_price_that_it_crosses_out()
    {
        Launch();
        const string gift = "com.quenlark.brisklume.gift199", pack = "com.quenlark.brisklume.coinpackage";
        var table = $"offers:\n  a: {{ iapKey: {gift}, DiscountRate: {pack}499 }}\n  b: {{ iapKey: {gift}, DiscountRate: {pack}999 }}";
        Assert.StartsWith("Offers.yaml(3)", Assert.Single(Check("Offers.yaml", table)));
    }

    [Fact]
    public void The_levels_bring_the_stars_that_the_story_costs()
    {
        Launch();
        var price = TaskConfig.Current.items.Values.Sum(static task => task.starCost);
        Assert.InRange(price, 110, 118);
        Assert.Empty(Check("TaskConfig.yaml", ""));
        GameConfig.TableSource = _ => WqJSON.Deserialize("""{"x":{"A":{"active":[],"star":101},"B":{"active":["A"],"star":20}}}""", true);
        try { TaskConfig.Init(); }
        finally { GameConfig.TableSource = null; }
        Assert.Contains("All tasks cost 121 stars", Assert.Single(Check("TaskConfig.yaml", "")));
    }

    /// <summary>What the code waits for comes some day.</summary>
    [Theory]
    [InlineData("localMails", """{"x":{"Localmail_Balloon":{},"Localmail_GiftCard":{}}}""", "ActivityManager.Letters is about Localmail_FoodTruck")]
    [InlineData("SkinConfig", """{"x":{"1":{"id":"Couch"}}}""", "VexaSocial.SkinToVisit is about Sofa")]
    public void Rows_that_the_code_names_exist(string table, string json, string expected)
    {
        Launch();
        Assert.Empty(Check(table + ".yaml", ""));
        GameConfig.TableSource = _ => WqJSON.Deserialize(json, true);
        try { Assert.Contains(expected, Assert.Single(Check(table + ".yaml", ""))); }
        finally { GameConfig.TableSource = null; }
    }

    /// <summary>Each row is told where it stands, also when only the size of a letter is wrong.</summary>
    [Fact]
    public void Pictures_and_scenes_that_are_named_exist()
    {
        Launch();
        string[] missing = ["Assets/Art/AbResources/VuzUI/SkinIcons/FrontDoor_1.png", "Assets/Art/AbResources/VuzUI/SkinIcons/FrontDoor_0.png", "Assets/Art/AbResources/Cutscence/Entrance/EntranceSweepPath.prefab", "Assets/Art/AbResources/Cutscence/Entrance/EntranceWakeFountain.prefab"];
        var table = "tasks:\n  T_EntranceSweepPath: {}\n  T_EntranceOpenDoor: {}\n  T_EntranceWakeFountain: {}\n";
        Assert.Equal(["2: [TaskConfig] CutscenePathError: " + missing[2], "3: [TaskConfig] TaskIconPathError: " + missing[0], "4: [TaskConfig] CutscenePathError: " + missing[3]],
            Check("TaskConfig.yaml", table, path => !missing.Contains(path)).Select(static error => $"{error.Split('(', ')')[1]}: {error.Split("error : ")[1]}"));
    }

    [Fact]
    public void Little_scenes_that_follow_something_exist() => Assert.StartsWith("Answers.yaml(3)", Assert.Single(
        Check("Answers.yaml", "answers:\n  1: { cutscene: [Try_Sofa, \"\"] }\n  2: { cutscene: [Try_Soda] }", static path => path.EndsWith("/FromResources/Try_Sofa", StringComparison.Ordinal))));

    [Fact]
    public void Goods_have_pictures_of_their_own() => Assert.Equal(["Goods.yaml(3)", "Goods.yaml(4)"],
        Check("Goods.yaml", "goods:\n  a: { iapKey: a, icon: basket }\n  b: { iapKey: b, icon: Basket }\n  c: { GooglePlayIapId: c, icon: treasurechest9 }", static path => path == "IconPrefabs/basket")
            .Select(static error => error[..(error.IndexOf(')') + 1)]));

    static IEnumerable<string> Check(string file, string text, Func<string, bool>? exists = null) => Books.Check([Node.Read(file, Encoding.UTF8.GetBytes(text))], exists ?? (static _ => true));
}
