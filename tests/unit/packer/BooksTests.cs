/*
 * Runs the packer's cross-checks, Books and Names, over short YAML snippets while the game's
 * tables are loaded. Launch loads those tables, Node.Read parses the snippet, and the checks
 * return texts of the form file(line): error : message, from which the tests cut what they
 * compare. Some checks read the snippet and others the loaded config, so several tests pass an
 * empty text. To break the loaded side, a test sets GameConfig.TableSource or a static value and
 * puts it back in finally, because that state outlives the test.
 */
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
        // Splitting at both brackets leaves the line number at [1]; the words of the message are
        // not compared.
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
        // A level counts as one star here, so all tasks together may cost no more than there are
        // levels.
        var (price, levels) = (TaskConfig.Current.items.Values.Sum(static task => task.starCost), GameConfig.Instance!.levelIdList.Count);
        Assert.InRange(price, 110, levels);
        Assert.Equal(levels, LevelSetConfig.MaxOpenedLevel);
        // The snippet can be empty because this check adds up the tasks in TaskConfig.Current.
        Assert.Empty(Check("TaskConfig.yaml", ""));
        // A and B cost levels + 1 together, one star more than can be earned and so the smallest
        // total that must be told.
        GameConfig.TableSource = _ => WqJSON.Deserialize("""{"x":{"A":{"active":[],"star":LEVELS},"B":{"active":["A"],"star":1}}}""".Replace("LEVELS", $"{levels}"), true);
        try { TaskConfig.Init(); }
        finally { GameConfig.TableSource = null; }
        // TableSource is null again by now, but TaskConfig keeps what Init read, so the check
        // still sees the two tasks.
        Assert.Contains($"All tasks cost {levels + 1} stars, but the {levels} levels", Assert.Single(Check("TaskConfig.yaml", "")));
    }

    [Fact]
    public void Every_look_is_offered_or_comes_in_gifts()
    {
        Launch();
        Assert.Empty(Check("SkinGroupConfig.yaml", ""));
        // Sofa 1 to 4 come with the group and 5 by a visit, which leaves 6 without any way to a
        // player. Lamp ends at 3 while the group offers 1 to 4, so its look 4 has no row.
        const string looks = """
            looks:
              a: { id: Sofa, index: 1 }
              b: { id: Sofa, index: 2 }
              c: { id: Sofa, index: 3 }
              d: { id: Sofa, index: 4 }
              e: { id: Sofa, index: 5, unlockByVisit: 2 }
              f: { id: Sofa, index: 6 }
              g: { id: Lamp, index: 1 }
              h: { id: Lamp, index: 2 }
              i: { id: Lamp, index: 3 }
            """;
        // Init needs the looks and the groups, so the source answers by name: looks for
        // SkinConfig, the group for any other. The YAML goes through Node and Json to get the form
        // that the config reads.
        GameConfig.TableSource = name => WqJSON.Deserialize(Encoding.UTF8.GetString(Json.Write(Node.Read("", Encoding.UTF8.GetBytes(name == "SkinConfig" ? looks : "groups: { Room: { skinIds: [Sofa, Lamp], index: [1, 2, 3, 4] } }")))), true);
        try { SkinConfig.Init(); }
        finally { GameConfig.TableSource = null; }
        // Cutting at the next colon or comma keeps only the start of each message, so its advice
        // may change without breaking this.
        Assert.Equal(["Nobody ever gets Sofa_6", "The group of Lamp offers its look 4"], Check("SkinGroupConfig.yaml", "").Select(static error => error.Split("error : ")[1].Split(':', ',')[0]));
    }

    [Fact]
    public void No_level_is_missing_before_the_last()
    {
        Launch();
        var last = LevelSetConfig.MaxOpenedLevel;
        Assert.Empty(Check("LevelSetConf.yaml", ""));
        // With last + 2 opened, two levels are missing, yet one message is expected, about the
        // first gap.
        LevelSetConfig.MaxOpenedLevel = last + 2;
        try { Assert.Contains($"There is no level {last + 1},", Assert.Single(Check("LevelSetConf.yaml", ""))); }
        finally { LevelSetConfig.MaxOpenedLevel = last; }
    }

    /// <summary>What the code waits for comes some day.</summary>
    [Theory]
    [InlineData("localMails", """{"x":{"Localmail_Balloon":{},"Localmail_GiftCard":{}}}""", "ActivityManager.Letters is about Localmail_FoodTruck")]
    [InlineData("SkinConfig", """{"x":{"1":{"id":"Couch"}}}""", "VexaSocial.SkinToVisit is about Sofa")]
    public void Rows_that_the_code_names_exist(string table, string json, string expected)
    {
        Launch();
        // The loaded table passes first, so the error below can come only from the replaced one.
        Assert.Empty(Check(table + ".yaml", ""));
        // No Init follows: the check reads the table through the source itself, so it has to run
        // before finally resets it.
        GameConfig.TableSource = _ => WqJSON.Deserialize(json, true);
        try { Assert.Contains(expected, Assert.Single(Check(table + ".yaml", ""))); }
        finally { GameConfig.TableSource = null; }
    }

    /// <summary>Each row is told where it stands, also when only the size of a letter is wrong.</summary>
    [Fact]
    public void Pictures_and_scenes_that_are_named_exist()
    {
        Launch();
        // Only these four paths are absent, all others count as existing. Both door pictures are
        // among them, but one error is expected for that task, and it names FrontDoor_1.
        string[] missing = ["Assets/Art/AbResources/VuzUI/SkinIcons/FrontDoor_1.png", "Assets/Art/AbResources/VuzUI/SkinIcons/FrontDoor_0.png", "Assets/Art/AbResources/Cutscence/Entrance/EntranceSweepPath.prefab", "Assets/Art/AbResources/Cutscence/Entrance/EntranceWakeFountain.prefab"];
        // The rows are empty: their keys lead to the tasks in the loaded config, from which the
        // paths come, and the text only gives the line.
        var table = "tasks:\n  T_EntranceSweepPath: {}\n  T_EntranceOpenDoor: {}\n  T_EntranceWakeFountain: {}\n";
        Assert.Equal(["2: [TaskConfig] CutscenePathError: " + missing[2], "3: [TaskConfig] TaskIconPathError: " + missing[0], "4: [TaskConfig] CutscenePathError: " + missing[3]],
            Check("TaskConfig.yaml", table, path => !missing.Contains(path)).Select(static error => $"{error.Split('(', ')')[1]}: {error.Split("error : ")[1]}"));
    }

    /// <summary>What the game would go on without is told, in the words in which its maker wrote it.</summary>
    [Theory]
    [InlineData("{ look: Sofaa, seconds: 1 }", "thing or person Sofaa")]
    [InlineData("{ change: Sofaa }", "thing or person Sofaa")]
    [InlineData("{ place: C2, at: Sofa }", "person C2")]
    [InlineData("{ walk: C1, to: Truk }", "thing or person Truk")]
    [InlineData("{ act: Truk, as: Arrive }", "person or thing Truk")]
    [InlineData("{ act: Truck, as: Arive }", "motion of Truck called Arive")]
    [InlineData("{ act: C1, as: Hamer }", "motion of C1 called Hamer")]
    [InlineData("{ act: C4, as: Hammer }", "motion of C4 called Hammer")]
    [InlineData("{ talk: Arrival_0 }", "line Arrival_0")]
    [InlineData("{ say: meet.Coin_3, at: C1 }", "text meet.Coin_3")]
    [InlineData("{ think: ches, at: C1 }", "picture ches")]
    [InlineData("{ read: letter.keper }", "text letter.keper")]
    [InlineData("{ photo: Kichen }", "area Kichen")]
    [InlineData("{ light: nigth }", "light nigth")]
    [InlineData("{ iris: blik }", "darkness blik")]
    [InlineData("{ ask: P9 }", "name to ask for P9")]
    public void A_scene_names_only_what_there_is(string step, string missing)
    {
        Launch();
        const string right = "{ look: Truck }, { act: DuckMother, as: Scatter }, { act: ToyCars, as: Finish }, { act: C4, as: Lick }, { say: sb.default.C1_1, at: C1 }";
        var scenes = $"Right: [{right}]\nWrong:\n  - {step}";
        Assert.Equal([$"Scenes.yaml(3): error : There is no {missing}."], Names.OfScenes(Node.Read("Scenes.yaml", Encoding.UTF8.GetBytes(scenes))));
    }

    /// <summary>
    /// Names in missing are compared in the order in which they are told, which isn't always that
    /// of the row: in Closeup, next comes before anim. A row without names after it must pass, as
    /// Apple_Feature_0801 does. The empty string among the cutscenes isn't told.
    /// </summary>
    [Theory]
    [InlineData("MapPointConfig", "P_C1_Sofa: { active: [[T_Nothing]], mutexPoints: [P_C1_Nowhere], sAction: [Sit], mActions: [Reed] }", "task T_Nothing", "place P_C1_Nowhere", "motion of C1 called Reed")]
    [InlineData("CutsceneFinishFeedbackConfig", "LivingRoomSaveSofa: { cutscene: [Try_Sofa, Try_Soda, \"\"] }", "scene Try_Soda")]
    [InlineData("CutsceneFinishFeedbackConfig", "LivingRoomSaveSoda: { cutscene: [] }", "scene LivingRoomSaveSoda")]
    [InlineData("Closeup", "Arrival_1: { obj: C1, anim: hapy, obj2: C2, anim2: still, next: Arival_2 }", "line Arival_2", "face of C1 called hapy", "person C2")]
    [InlineData("Closeup", "Arrival_0: { obj: C1, anim: happy }", "text closeup.Arrival_0")]
    [InlineData("ClickFeedbackConfig", "1: { obj: Soda, unlockMaps: [Hose] }", "map Hose", "thing Soda")]
    [InlineData("TalkConfig", "C1_1: { obj: C1, actions: [Click, Tink], points: [] }", "motion of C1 called Tink")]
    [InlineData("SkinConfig", "Sofa9: { id: Sofa, index: 9, furnitureType: soda }", "furniture soda", "text skin.name.Sofa_9")]
    [InlineData("IAP", "new.pack: { desKey: shop.coin }", "text shop.coin", "text product.new.pack")]
    [InlineData("ActivityPlan", "Undefined: {}", "row of ActivityManager.Kinds for Undefined", "button for Undefined")]
    [InlineData("ActivityPlan", "Apple_Feature_0801: {}")]
    [InlineData("TaskConfig", "T_EntranceFixBench: { buildIcon: C1_hapy }", "face of C1 called hapy")]
    [InlineData("localMails", "a: { Content: mail.nell.title|mail.nell.txt, Photo: [hose] }", "text mail.nell.txt", "photo hose")]
    [InlineData("ObjectConfig", "Soda: { areaId: LivingRoom, clickSound: Thing_Wod }", "sound Thing_Wod", "thing or person Soda")]
    public void A_table_names_only_what_there_is(string table, string row, params string[] missing)
    {
        Launch();
        Assert.Equal(missing.Select(name => $"{table}.yaml(2): error : There is no {name}."), Names.OfTable(Node.Read(table + ".yaml", Encoding.UTF8.GetBytes("rows:\n  " + row))));
    }

    /// <summary>
    /// Only the lower-case IconPrefabs/basket exists here, so a passes, while b with its capital
    /// letter and c are told. The range keeps each message up to its closing bracket, the file and
    /// line.
    /// </summary>
    [Fact]
    public void Goods_have_pictures_of_their_own() => Assert.Equal(["Goods.yaml(3)", "Goods.yaml(4)"],
        Check("Goods.yaml", "goods:\n  a: { iapKey: a, icon: basket }\n  b: { iapKey: b, icon: Basket }\n  c: { GooglePlayIapId: c, icon: treasurechest9 }", static path => path == "IconPrefabs/basket")
            .Select(static error => error[..(error.IndexOf(')') + 1)]));

    /// <summary>
    /// Without exists every path is there, so tests that aren't about pictures get no errors for
    /// them. The file's name matters even with an empty text, since it decides which checks apply.
    /// </summary>
    static IEnumerable<string> Check(string file, string text, Func<string, bool>? exists = null) => Books.Check([Node.Read(file, Encoding.UTF8.GetBytes(text))], exists ?? (static _ => true));
}
