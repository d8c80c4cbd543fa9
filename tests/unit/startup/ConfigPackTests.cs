/*
 * Checks which configuration pack the game picks, how entries of a group's pack override those of
 * the base pack, and what happens when packs or tables are broken. Tests write packs into the
 * temporary content folder, then open them alone with OpenPacks or go through the whole Load. The
 * chosen group and the settings live beyond a single call, so a test that changes them calls
 * Runner.Reset to get the state of a new run. The random tests use fixed seeds and thus repeat
 * exactly.
 */
using Brisklume;
using WqKit;

namespace StartupTests;

public class ConfigPackTests : ConfigTest
{
    [Fact]
    public void AGroupsPackWinsOverTheBaseEntryByEntry()
    {
        // A name's length is stored in a single byte, so 255 is the most a pack can hold.
        var longest = new string('n', 255);
        Write(0, ("a", "{\"x\":0}"), (longest, "{\"x\":2}"));
        Write(1, ("a", "{\"x\":1}"));
        // Group 2's pack has no entry "a", so the base's 0 is found there, too.
        Assert.Equal((0, 0), (GroupsValue(0), GroupsValue(2)));
        Assert.Equal(1, GroupsValue(1));
        Assert.Equal(2, Config.GetConfig(longest)!.GetInt("x", -1));
        Assert.Null(Config.GetConfig("none"));
        Assert.Contains("[GameConfig.GetConfig] Config none not exist!", Errors);

        static int GroupsValue(int group)
        {
            // The group has to be written before the reset, so that the new run finds it when it
            // opens the packs.
            Assert.True(GameConfig.WriteLocalGroupId(group));
            Runner.Reset();
            Assert.Null(Config.OpenPacks());
            return Config.GetConfig("a")!.GetInt("x", -1);
        }
    }

    [Theory]
    [InlineData(null, "12 200003 abc", 200003, "200003")]
    [InlineData(null, "200001", 200001, "200001")]
    [InlineData(null, "200000", 200000, "")]
    [InlineData(null, "199999", 200000, "")]
    [InlineData("1", "200003", 200001, "200003")]
    [InlineData("7", "", 200000, "")]
    [InlineData("one", "", 200000, "")]
    public void TheNewestPackIsChosen(string? group, string numbered, int version, string left)
    {
        var folder = Directory.CreateDirectory(Path.Combine(Folders.Data, "Config")).FullName;
        foreach (var name in numbered.Split(' ', StringSplitOptions.RemoveEmptyEntries)) File.WriteAllBytes(Path.Combine(folder, name + ".dat"), []);
        if (group != null) File.WriteAllText(Folders.Data + "/group.db", group);
        // Files have to be in place before this first use of Config. Of the numbered packs the
        // highest above 200000 wins and the others are deleted, as is "abc". With group 1 the
        // version is 200001 although 200003 lies there, and that file is kept; a group of 7 or
        // "one" counts as the base, 200000.
        Assert.Equal(version, Config.confVersion);
        Assert.Equal(left, string.Join(' ', Directory.GetFiles(folder).Select(Path.GetFileNameWithoutExtension)));
    }

    [Fact]
    public void PacksThatAreNoFilesYetAreCopiedFirst()
    {
        var shipped = Folders.Content;
        Directory.Move(shipped, shipped + "2");
        var old = Directory.CreateDirectory(Path.Combine(Folders.Data, "PackConfig/of an earlier build")).FullName;
        // The instance is first asked for while the shipped folder is away, so it can't find the
        // packs as plain files; they are back before Load needs them.
        _ = Config;
        Directory.Move(shipped + "2", shipped);
        Assert.True(Load());
        // The three are the packs of groups 0 to 2, which the base class wrote. The folder of the
        // earlier build has to be gone after the same load.
        Assert.Equal(3, Directory.GetFiles(Path.Combine(Folders.Data, "PackConfig"), "config?.dat", SearchOption.AllDirectories).Length);
        Assert.False(Directory.Exists(old));
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("empty")]
    [InlineData("cut")]
    [InlineData("half zeros")]
    [InlineData("a table")]
    public void AMissingOrDamagedPackEndsTheLoadWithItsName(string damage)
    {
        var whole = Pack(("levels", "{\"x\":0}"), ("b", "{\"x\":0}"));
        var half = whole.Length / 2;
        // "levels" takes 1 byte for its length, 6 for its name and 4 for the data's length, so
        // byte 11 is the first of its compressed data: 255 there spoils the table but leaves the
        // pack's structure intact. "cut" makes the last entry shorter than its length field says.
        if (damage == "missing") File.Delete(PackFile(0));
        else File.WriteAllBytes(PackFile(0), damage switch { "empty" => [], "cut" => whole[..^1], "a table" => [.. whole[..11], 255, .. whole[12..]], _ => [.. whole[..half], .. new byte[half]] });
        string? missing = null;
        Config.LoadFailed += path => missing = path;
        Assert.False(Load());
        Assert.Equal(PackFile(0), missing);
        // A failure in one pack mustn't cost the others their files.
        Assert.True(File.Exists(PackFile(1)));
    }

    [Fact]
    public void WhatMakersSwitchHoldsForOneRun()
    {
        (GameConfig.VUZ_TYPE, GameConfig.MATCH_FOURSQUARE, GameConfig.HINT_INTERVAL, UITextLanguage.useLongestText) = (1, false, 9, true);
        Runner.Reset();
        Assert.Equal((0, true, 5, false), (GameConfig.VUZ_TYPE, GameConfig.MATCH_FOURSQUARE, GameConfig.HINT_INTERVAL, UITextLanguage.useLongestText));
    }

    /// <summary>Cut, overwritten and random packs: what can be read is read, and nothing else happens.</summary>
    [Fact]
    public void DamagedPacksAreHarmless()
    {
        string[] names = ["levels", "CommonConf", "langConfKeys"];
        var whole = Pack([.. names.Select(n => (n, $"{{\"{n}\":[{string.Join(',', Enumerable.Range(0, 200))}]}}"))]);
        var random = new Random(1);
        for (var round = 0; round < 4000; round++)
        {
            // A quarter of the rounds are pure noise; the rest are a beginning of the real pack,
            // possibly the whole, with up to five bytes overwritten. Nothing is asserted, as
            // either answer of OpenPacks will do: the test fails by an exception.
            var pack = whole[..random.Next(whole.Length + 1)];
            if (round % 4 == 0) random.NextBytes(pack);
            else if (pack.Length > 0)
                for (var i = random.Next(6); i > 0; i--) pack[random.Next(pack.Length)] = (byte)random.Next(256);
            File.WriteAllBytes(PackFile(0), pack);
            Config.OpenPacks();
            foreach (var name in names) Config.GetConfig(name);
        }
    }

    /// <summary>JSON of every kind where it isn't expected: the game still starts.</summary>
    [Fact]
    public void WildTablesNeverKeepTheGameFromStarting()
    {
        Load();
        // With next to empty packs, Load complains about the tables it misses, and the third word
        // of such a message is the table's name. The range check below notices if the wording
        // changes and the list shrinks, which would leave the rounds testing nothing.
        var tables = Errors.Where(e => e.EndsWith("not exist!")).Select(e => e.Split(' ')[2]).Distinct().Append("langConf_en").ToArray();
        Assert.InRange(tables.Length, 50, 100);
        var random = new Random(2);
        for (var round = 0; round < 100; round++)
        {
            Write(0, [.. tables.Select(t => (t, Wild(random, 0)))]);
            Runner.Reset();
            Assert.True(Load());
        }
    }

    static string Wild(Random random, int depth)
    {
        // From depth 5 on just the first eight cases, the plain values, can come up, which ends
        // the recursion. Among them are a number too big for 64 bits, a format placeholder without
        // an argument and a stray brace that makes the JSON invalid.
        var deep = depth > 4;
        return random.Next(deep ? 8 : 14) switch
        {
            0 => "null",
            1 => "-1",
            2 => "99999999999999999999",
            3 => "1.5",
            4 => "true",
            5 => "\"{9}\"",
            6 => "\"\"",
            7 => "}",
            < 11 => "[" + string.Join(',', Enumerable.Range(0, random.Next(4)).Select(_ => Wild(random, depth + 1))) + "]",
            _ => "{" + string.Join(',', Enumerable.Range(0, random.Next(1, 5)).Select(_ => $"\"{Names[random.Next(Names.Length)]}\":{Wild(random, depth + 1)}")) + "}",
        };
    }

    /// <summary>
    /// With so few keys an object often repeats one, so duplicates are tried as well.
    /// </summary>
    static readonly string[] Names = ["levels", "id", "value", "Value", "energyMax", "buildTimeCost", "maxOpenedLevel", "seeds", "order", "EN", "mapType", "active"];

    [Fact]
    public void LevelsAreFiledByTheirNumbers()
    {
        int[] ids = [3, 1, 61, 100001, 110000, 110001, 2];
        Write(0, ("levels", $$"""{"levels":[{"id":"none"},null,{{string.Join(',', ids.Select(i => $$"""{"id":{{i}}}"""))}}]}"""));
        Assert.True(Load());
        // Ids come out sorted whatever their order in the table, and the entries "none" and null
        // are skipped. 61 is dropped altogether, 100001 to 110000 are bonus levels including both
        // ends, and 110001 can be had by its number but is in neither list.
        Assert.Equal([1, 2, 3], Config.levelIdList);
        Assert.Equal([100001, 110000], Config.GetBonusLevelList().Select(l => l.id));
        Assert.Equal((110001, 100001, null), (Config.GetLevel(110001)!.id, Config.GetLevel(100001)!.id, Config.GetLevel(61)?.id));
    }
}
