/*
 * Checks what AssetBundleManager makes of its two manifests, the list of bundles and the
 * dependencies. Init starts the manager with both texts and returns its answer: 0 for success, 1
 * for a bad list of bundles, 2 for bad dependencies. Files put into Cache beforehand show what the
 * start keeps and what it deletes. The last test repeats the start with a thousand random
 * manifests.
 */
namespace StartupTests;

public sealed class BundleManifestTests : BundleTest
{
    [Fact]
    public void The_cache_keeps_what_is_still_good_or_half_there()
    {
        // A name with a checksum in it is an unfinished download: half has 2 of its 4 bytes, while
        // the part of old belongs to content that is no longer wanted.
        foreach (var (name, content) in new[]
                 {
                     ("d-good.ab", "good"), ("d-old.ab", "old"), ("d-ships.ab", "ships"), ("d-free.ab", "anything"), ("unlisted", "x"),
                     ($"d-half.{Md5("half")}.ab", "ha"), ($"d-old.{Md5("older")}.ab", "ol"), ("d-dependencies.json.txt", "{}"),
                 }) File.WriteAllText(Path.Combine(Cache, name), content);
        var outside = Path.Combine(Root, "data/user.db");
        File.WriteAllText(outside, "mine");

        // Good and half match their entries and stay, and so does free, which has no hash to
        // compare, although its 8 bytes aren't the 5 listed. Old differs, ships is there without
        // the cache, and unlisted has no entry, so these are deleted.
        Assert.Equal(0, Init($$"""
            {"assets":[{{Entry("d-good.ab", "good")}},{{Entry("d-old.ab", "new")}},{{Entry("d-ships.ab", "ships", true)}},{{Entry("d-half.ab", "half")}},
                {"name":"d-free.ab","size":5,"hash":""}, {{Entry("d-good.ab", "twice")}}, {{Entry("../user.db", "new")}}, {{Entry("d-empty.ab", "")}}]}
            """));
        Assert.Equal(["d-dependencies.json.txt", "d-free.ab", "d-good.ab", $"d-half.{Md5("half")}.ab"],
            Directory.GetFiles(Cache).Select(Path.GetFileName).Order(StringComparer.Ordinal));
        Assert.Equal("mine", File.ReadAllText(outside));
        // Refused are a second entry for the same name, a name that leads out of the cache and an
        // entry with empty content. The first d-good.ab stays valid.
        Assert.Equal(new[] { "d-good.ab", "../user.db", "d-empty.ab" }.Select(name => "[ABM] A damaged entry in the list of bundles: " + name), Errors);

        // The answer follows the order of the names, without repeats; user.db is passed over
        // because its entry was refused.
        Assert.Equal(["d-old.ab", "d-half.ab"], Manager.GetMissingAssets(true, "old.ab", "good.ab", "ships.ab", "half.ab", "old.ab", "user.db").Select(a => a.name));
        var half = Manager.GetAssetInfo(true, "half.ab")!;
        Assert.Equal((0.5f, Server.Address + $"d-half.{Md5("half")}.ab"), (half.DownloadProgress, half.serverFile));
        Assert.Equal(Path.Combine(Shipped, "d-ships.ab"), Manager.GetAssetInfo(true, "ships.ab")!.localFile);
        Assert.False(Manager.HasMissingAssets(true, "old.ab"));
    }

    [Fact]
    public void What_ships_is_found_where_nothing_can_be_kept()
    {
        Directory.CreateDirectory(Path.Combine(Root, "data"));
        // A plain file in the place of a folder named Assets means that none can be created there;
        // the start succeeds all the same.
        File.WriteAllText(Path.Combine(Root, "data/Assets"), "no folder");
        Assert.Equal(0, Init($$"""{"assets":[{{Entry("d-ships.ab", "ships", true)}},{{Entry("d-far.ab", "far")}}]}"""));
        Assert.Equal((true, false), (Manager.GetAssetInfo(true, "ships.ab")!.exists, Manager.GetAssetInfo(true, "far.ab")!.exists));
    }

    [Fact]
    public void Short_names_lead_to_bundles_in_the_variant_that_there_is()
    {
        // With policy s a bundle is taken as s- if that is listed, else as d-. Cars has the first,
        // ducks the second, and ships, which isn't listed at all, gets d- too.
        Assert.Equal(0, Init($$"""{"assets":[{{Entry("s-cars.ab", "c")}},{{Entry("d-ducks.ab", "d")}},{{Entry("s-icons.ab", "i")}}]}""", """
            {"scenes":{"Assets/Scenes/Pond.scene":"d-ducks.ab"},
             "assets":{"Assets/Art/AbResources/Cars/Red.v2.prefab":"s-cars.ab","Assets/Art/Plain.png":"s-icons.ab","Assets/AbResources/Art/AbResources/Bare":"s-cars.ab"},
             "bundles":{"s-cars.ab":["s-icons.ab","s-nowhere.ab",7],"s-icons.ab":[]}}
            """, policy: "s"));
        Assert.Equal(("s-cars.ab", "d-ducks.ab", "d-ships.ab"), (Manager.GetBundleName(true, "cars.ab"), Manager.GetBundleName(true, "ducks.ab"), Manager.GetBundleName(true, "ships.ab")));
        // A short name begins after the last AbResources/ and ends before the first dot of the
        // file name, so Red.v2.prefab is Red. Scenes keep their ending.
        Assert.Equal("Assets/Art/AbResources/Cars/Red.v2.prefab", Manager.GetBundleAssetFullPath("Cars/Red"));
        Assert.Equal("Assets/AbResources/Art/AbResources/Bare", Manager.GetBundleAssetFullPath("Bare"));
        Assert.Equal("Assets/Scenes/Pond.scene", Manager.GetBundleScenePath("Pond.scene"));
        Assert.Equal(("s-cars.ab", "d-ducks.ab", null), (Manager.GetBundleName(false, "Cars/Red"), Manager.GetBundleName(false, "Pond.scene"), Manager.GetBundleName(false, "Boat")));
        Assert.True(Manager.IsBundleAsset("Assets/Art/Plain.png"));
        // What is needed comes before what needs it, and the icons come once although two assets
        // lead to them. The unknown bundle and the 7 are dropped.
        Assert.Equal(["s-icons.ab", "s-cars.ab"], Manager.GetMissingAssets(false, "Cars/Red", "Assets/Art/Plain.png").Select(a => a.name));
        Assert.Equal(Server.Address + "plain.HASH", Manager.GetServerAssetFile("plain", "HASH"));
        Manager.serverAssetsUrl = "";
        Assert.Equal(Server.Address, Manager.serverAssetsUrl);
        Manager.serverAssetsUrl = "http://elsewhere/art";
        Assert.Equal("http://elsewhere/art/", Manager.serverAssetsUrl);
    }

    /// <summary>
    /// Bad entries such as null and 5 don't spoil the list of bundles: that case gets past it and
    /// fails with 2 at the dependencies.
    /// </summary>
    [Theory]
    [InlineData(1, "", "{}")]
    [InlineData(1, "{\"assets\":", "{}")]
    [InlineData(1, "{\"assets\":{}}", "{}")]
    [InlineData(1, "7", "{}")]
    [InlineData(2, "{\"assets\":[]}", "")]
    [InlineData(2, "{\"assets\":[null,5]}", "[1]")]
    [InlineData(0, "{\"assets\":[]}", "{}")]
    public void The_start_always_gets_an_answer(int code, string assets, string dependencies)
    {
        File.WriteAllText(Path.Combine(Cache, "d-kept.ab"), "kept");
        Assert.Equal(code, Init(assets, dependencies));
        // A list that can't be read says nothing about what is outdated.
        Assert.Equal(code == 1, File.Exists(Path.Combine(Cache, "d-kept.ab")));
        Assert.Empty(Manager.GetMissingAssets(false, "anything"));
        Assert.Null(Manager.GetAssetInfo(true, "anything"));
        Assert.Null(Manager.LoadAsset<SceneObject>("anything"));
    }

    [Fact]
    public void Missing_manifests_are_told() => Assert.Equal(1, Start());

    /// <summary>Wild manifests: no crash, no hang, and no file outside of the cache is touched.</summary>
    [Fact]
    public void Nothing_in_a_manifest_can_do_harm()
    {
        var random = new Random(7);
        var outside = Path.Combine(Root, "data/Assets/user.db");
        Directory.CreateDirectory(Path.GetDirectoryName(outside)!);
        File.WriteAllText(outside, "mine");
        // Among these are names that leave the folder, are absolute, are too long for a file name
        // or hold half a surrogate pair. The doubled backslashes become JSON escapes in the
        // manifest.
        string[] names = ["d-a.ab", "../user.db", "..", ".", "", "/etc/hostname", "a/b", "a\\\\b", "C:user.db", "\\u0000", "d-a.ab ", new('x', 300), "\\ud800", "%2e%2e"];
        string[] values = ["5", "-1", "1e9", "99999999999999", "\"7\"", "null", "[]", "{}", "true", "\"\"", "\"../../user.db\"", "\"/..\"", $"\"{Md5("a")}\""];
        for (var round = 0; round < 1000; round++)
        {
            var assets = $"{{\"assets\":[{AnyEntry()},{AnyEntry()},{AnyEntry()}]}}";
            var needs = $$"""{"scenes":{{Any(values)}},"assets":{"A/AbResources/x.png":"{{Any(names)}}"},"bundles":{"{{Any(names)}}":["{{Any(names)}}",{{Any(values)}}] } }""";
            // Rounds 0, 15, 30 and so on garble both. More than half of the rounds garble neither,
            // so that the wild values get past the parser.
            if (round % 3 == 0) assets = Garble(assets);
            if (round % 5 == 0) needs = Garble(needs);
            Assert.InRange(Init(assets, needs), 0, 2);
            Manager.LoadAssetBundle(Any(names), "tag");
            Manager.LoadAsset<SceneObject>("x");
            Manager.GetMissingAssets(false, "x");
            foreach (var missing in Manager.GetMissingAssets(true, "a.ab")) Assert.Equal(Cache, Path.GetDirectoryName(missing.downloadFile));
        }
        Assert.Equal("mine", File.ReadAllText(outside));

        string AnyEntry() => $$"""{"name":"{{Any(names)}}","size":{{Any(values)}},"hash":{{Any(values)}},"pack":{{Any(values)}}}""";
        string Any(string[] all) => all[random.Next(all.Length)];
        string Garble(string text)
        {
            // Cuts off at least one character and then overwrites up to three. An empty rest is
            // left alone, as it has no index to pick.
            var letters = text[..random.Next(text.Length)].ToCharArray();
            for (var i = random.Next(4); i > 0 && letters.Length > 0; i--) letters[random.Next(letters.Length)] = (char)random.Next(128);
            return new(letters);
        }
    }
}
