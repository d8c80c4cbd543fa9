/*
 * Gives files to the resource manager and checks what it hands back by name, also when files are
 * missing, damaged or enciphered. Item writes a file and returns the request for it; a test passes
 * such requests to LoadResources and steps the game until the completion events have come. Tables
 * go another way, through LoadConfigs, which finds the folder by the player's group.
 */
using System.Text;
using Brisklume;
using WqKit;

namespace StartupTests;

public sealed class ResourceManagerTests : BundleTest
{
    static ResourceManagerSingleton Resources => ResourceManagerSingleton.Instance!;

    /// <summary>However busy the machine is, each file is there as soon as it has been asked for.</summary>
    public ResourceManagerTests() => Background.IsWaitedFor = true;

    /// <summary>
    /// The flag is static and would outlast this test, so it is put back before the base takes the
    /// rest down.
    /// </summary>
    public override void Dispose()
    {
        Background.IsWaitedFor = false;
        base.Dispose();
    }

    /// <summary>
    /// The same flag enciphers the file and goes into the request, so the two agree unless the
    /// caller changes the request afterwards.
    /// </summary>
    ResourceItem Item(string name, ResourceType type, byte[] content, bool enciphered = false)
    {
        File.WriteAllBytes(Path.Combine(Shipped, name), enciphered ? WqXXTea.Encrypt(content, "h4Tz8nWc1E") : content);
        return new(name, type, $"{Resources.streamingAssetsURL}AssetBundles/{name}", enciphered);
    }

    [Fact]
    public void Files_come_one_after_the_other_and_are_kept_by_name()
    {
        var (told, texture) = (new List<string>(), new Texture(3, 2));
        Resources.ItemLoadComplete += item => told.Add(item.name);
        Resources.AllLoadComplete += () => told.Add("all");
        // The events must come in the order of the requests. The prefab and the missing file are
        // reported as complete too, so only the getters tell whether something was loaded.
        Resources.LoadResources(
            Item("plain text", ResourceType.Text, "Tee für zwei"u8.ToArray()), Item("secret", ResourceType.Text, "psst"u8.ToArray(), true),
            Item("json", ResourceType.Json, "{\"a\":5}"u8.ToArray(), true), Item("no json", ResourceType.Json, "{"u8.ToArray()),
            Item("bin", ResourceType.Bin, [1, 2, 3], true), Item("picture", ResourceType.Texture, texture.ToPng()), Item("prefab", ResourceType.Prefab, [1]),
            new("missing", ResourceType.Text, Resources.streamingAssetsURL + "missing", false));
        Until(() => told.Contains("all"));
        Assert.Equal("plain text, secret, json, no json, bin, picture, prefab, missing, all", string.Join(", ", told));

        Assert.Equal(("Tee für zwei", "psst", 5, "010203"),
            (Resources.GetText("plain text"), Resources.GetText("secret"), Resources.GetJson("json")!["a"]!.i, Convert.ToHexString(Resources.GetBytes("bin")!)));
        Assert.Equal((3, 2), (Resources.GetTexture("picture")!.Width, Resources.GetTexture("picture")!.Height));
        // A file that was read but holds no valid JSON counts as loaded, with null as its content.
        Assert.True(Resources.IsConfigLoaded("no json") && Resources.GetConfig("no json") == null);
        Assert.False(Resources.IsResourceLoaded("missing", ResourceType.Text) || Resources.IsResourceLoaded("prefab", ResourceType.Prefab));
        // With remove the text is handed out once and then dropped, so the next call gives null.
        Assert.NotNull(Resources.GetText("secret", remove: true));
        Assert.Null(Resources.GetText("secret"));
    }

    static byte[] Jpeg()
    {
        using var bitmap = new SkiaSharp.SKBitmap(20, 20);
        using var file = bitmap.Encode(SkiaSharp.SKEncodedImageFormat.Jpeg, 90);
        return file.ToArray();
    }

    [Fact]
    public void A_picture_or_listener_that_fails_does_not_hold_up_the_others()
    {
        var wild = Jpeg();
        // In a JPEG the frame header starts with FF C0, then two bytes of length and one of
        // precision; height and width follow at offset 5, two bytes each. Filled with FE, they
        // claim 65278 x 65278 pixels for a picture of 20 x 20.
        var size = wild.AsSpan().IndexOf((byte[])[0xFF, 0xC0]) + 5;
        wild.AsSpan(size, 4).Fill(0xFE);
        var all = false;
        // Throws for each item, and still the second file and the final event must come.
        Resources.ItemLoadComplete += _ => throw new InvalidOperationException();
        Resources.AllLoadComplete += () => all = true;
        Resources.LoadResources(Item("wild", ResourceType.Texture, wild), Item("text", ResourceType.Text, "here"u8.ToArray()));
        Until(() => all);
        Assert.Equal((null, "here"), (Resources.GetTexture("wild"), Resources.GetText("text")));
    }

    [Theory]
    [InlineData("0", "config")]
    [InlineData("2", "config2")]
    public void Tables_come_from_the_folder_of_the_players_group(string group, string folder)
    {
        // The group is on disk before loading starts, since LoadConfigs is told only the table's
        // name. Group 0 has the folder without a number.
        Directory.CreateDirectory(Path.Combine(Root, "data"));
        File.WriteAllText(Path.Combine(Root, "data/group.db"), group);
        Directory.CreateDirectory(Path.Combine(Root, "content", folder));
        File.WriteAllBytes(Path.Combine(Root, "content", folder, "levels.conf"), WqXXTea.Encrypt("{\"levels\":[]}", "h4Tz8nWc1E"));
        Resources.LoadConfigs("levels");
        Until(() => Resources.IsConfigLoaded("levels"));
        Assert.Equal(0, Resources.GetConfig("levels", true)!["levels"]!.count);
        Assert.Null(Resources.GetConfig("levels"));
    }

    [Fact]
    public void Damaged_files_give_nothing_and_do_no_harm()
    {
        // The fixed seed gives the same damage on each run, so a failure can be repeated.
        var random = new Random(5);
        var picture = new Texture(40, 30).ToPng();
        byte[][] good = [picture, Jpeg(), Encoding.UTF8.GetBytes("{\"a\":[1,2,{\"b\":\"\\u00e4\"}],\"c\":1E-05}"), WqXXTea.Encrypt("{\"a\":1}", "h4Tz8nWc1E")];
        // Ends at 0 only if the reports number exactly 2000; one too many would make it negative.
        var left = 2000;
        Resources.ItemLoadComplete += _ => left--;
        for (var i = 0; i < 2000; i++)
        {
            var bytes = good[random.Next(good.Length)].ToArray();
            // One to five bytes are overwritten, in a copy, so the good files stay good for later
            // rounds.
            for (var hits = random.Next(1, 6); hits > 0; hits--) bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
            // The cut may leave anything from no bytes to all of them, and type and encryption
            // flag are drawn without regard to the content.
            Resources.LoadResources(Item($"{i}", (ResourceType)random.Next(6), bytes[..random.Next(bytes.Length + 1)]) with { isEncrypted = random.Next(2) == 0 });
        }
        // The bound turns a missing report into a failed assertion instead of an endless loop.
        for (var i = 0; i < 20_000 && left > 0; i++) Step();
        Assert.Equal(0, left);
        Assert.Empty(Errors);
    }
}
