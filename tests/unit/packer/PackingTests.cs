/*
 * Runs the whole packer on small content folders that the tests write, and looks at what comes
 * out: error lines, files in the output folder, or assets found after mounting. The usual path is
 * Write, Pack, then Assets.Find or a raw read of the output. Pack unmounts first and mounts again
 * only after a run without errors, so nothing is mounted after a failed one. What earlier runs
 * made is kept beside the output, in a folder with "-made" added to its name. Two tests differ:
 * one mounts the shipped content, one feeds an AssetReader directly.
 */
using System.Text.Json;

public class PackingTests : PackerTest
{
    /// <summary>
    /// The red rectangle spans x 10 to 30 and y 5 to 35 from the top; counted from the lower left,
    /// as pictures are, that is y 15 to 45 of 50. The group "all" covers the whole drawing in blue
    /// with alpha 80 hex. Tests replace "viewBox" and "#ff0000", so each has to occur just once.
    /// </summary>
    const string Square = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 50"><g id="red"><rect x="10" y="5" width="20" height="30" fill="#ff0000"/></g><g id="all"><rect width="100" height="50" fill="#0000ff80"/></g></svg>""";

    static Picture Picture(string path) => Assets.Find<Picture>(path)!;

    /// <summary>The pixel at a place of the picture, in design pixels from its lower left.</summary>
    static string PixelAt(Picture picture, float x, float y)
    {
        // Min and Max bound what trimming left, so the place has to lie between them; outside, a
        // neighbour's pixel in the texture would be read. For a picture from x 10 to 30, x = 20
        // gives 0.5.
        var part = (new Vector2(x, y) - picture.Min) / (picture.Max - picture.Min);
        // Design pixels count upwards but texture rows count downwards, so a part of 0 in y takes
        // UvMax.Y and a part of 1 takes UvMin.Y.
        var uv = new Vector2(picture.UvMin.X + (picture.UvMax.X - picture.UvMin.X) * part.X, picture.UvMax.Y + (picture.UvMin.Y - picture.UvMax.Y) * part.Y);
        var (column, row) = ((int)(uv.X * picture.Texture.Width), (int)(uv.Y * picture.Texture.Height));
        // Four bytes a pixel, row by row; the text is red, green, blue and alpha in hex, such as
        // FF0000FF.
        return Convert.ToHexString(picture.Texture.Pixels, (row * picture.Texture.Width + column) * 4, 4);
    }

    /// <summary>
    /// The same sheet gives one picture trimmed to its red rectangle and one that keeps the full
    /// box, with the pivot and border set in the file.
    /// </summary>
    [Fact]
    public void Pictures_come_out_of_a_sheet_trimmed_and_in_place()
    {
        Write("art/sheets/s.svg", Square);
        Write("art/Toys.yaml", """
            sheet: sheets/s.svg
            box: [0, 0, 100, 50]
            scale: 3
            pictures:
              - red
              - film: { id: all, cut: true, pivot: [0, 1], border: [1, 2, 3, 4] }
            """);
        Assert.Empty(Pack());

        var (red, film) = (Picture("Toys/red"), Picture("Toys/film"));
        // Size stays that of the box, although only the red part is kept; the pivot is the middle
        // when none is given.
        Assert.Equal((new Vector2(100, 50), new Vector2(0.5f)), (red.Size, red.Pivot));
        Assert.Equal((new Vector2(0, 1), new Vector4(1, 2, 3, 4), Vector2.Zero, film.Size), (film.Pivot, film.Border, film.Min, film.Max));
        // The tolerance leaves room for a rim around the trimmed shape; without trimming, Min
        // would be 0 and Max 100, far outside it.
        Assert.Equal(10, red.Min.X, 1.4f);
        Assert.Equal(15, red.Min.Y, 1.4f);
        Assert.Equal(30, red.Max.X, 1.4f);
        // Both places lie one design pixel inside opposite corners of the rectangle (10 to 30, 15
        // to 45), so a shifted picture would show here.
        Assert.Equal(("FF0000FF", "FF0000FF"), (PixelAt(red, 11, 16), PixelAt(red, 29, 44)));
        // Colours come out multiplied by their alpha: blue FF at alpha 80 becomes 80.
        Assert.Equal("00008080", PixelAt(film, 50, 25));
    }

    [Fact]
    public void Single_pictures_are_named_after_their_files()
    {
        // A picture without a sheet file takes its scale and pivot from attributes of the svg
        // element. Scale 1 changes the pixels in the texture, not the size of 100 by 50 in design
        // pixels.
        Write("art/Icons/Gold.svg", Square.Replace("viewBox", "data-scale='1' data-pivot='0 1' viewBox"));
        Write("art/Icons/Small/Star.svg", Square);
        Assert.Empty(Pack());
        Assert.Equal((new Vector2(100, 50), new Vector2(0, 1)), (Picture("Icons/Gold").Size, Picture("Icons/Gold").Pivot));
        // Half transparent blue over opaque red: 255 * (1 - 128/255) leaves 127, or 7F, of red,
        // blue adds 80, and alpha stays full.
        Assert.Equal("7F0080FF", PixelAt(Picture("Icons/Gold"), 20, 30));
        Assert.NotNull(Picture("Icons/Small/Star"));
    }

    [Fact]
    public void Tables_become_entries_of_the_configuration_pack()
    {
        // Each value is a case of its own: numbers stay numbers and 1.50 keeps its zero, exponents
        // are written out or normalised, ~ is null, while 007, on and the quoted 5 stay text.
        Write("tables/CommonConf.yaml", "common:\n  a: { value: 5, text: \"5\", list: [1.50, -2e3, 1e5, 2.5e-7, true, ~, 007, on] }\n");
        Write("tables/Zoo.yaml", "z: {}");
        Assert.Empty(Pack());

        // An entry is its name, the length of its packed bytes as an int, then those bytes.
        // Entries are read in sequence, so a change of format or order breaks the reads that
        // follow.
        using var pack = new BinaryReader(File.OpenRead(Path.Combine(Output, "config0.dat")));
        Assert.Equal("CommonConf", pack.ReadString());
        Assert.Equal("""{"common":{"a":{"value":5,"text":"5","list":[1.50,-2000,100000,2.5E-07,true,null,"007","on"]}}}""", System.Text.Encoding.UTF8.GetString(Lzf.Unpack(pack.ReadBytes(pack.ReadInt32()))));
        Assert.Equal("Zoo", pack.ReadString());
        Assert.Equal("""{"z":{}}""", System.Text.Encoding.UTF8.GetString(Lzf.Unpack(pack.ReadBytes(pack.ReadInt32()))));
        // Nothing may follow the two tables that were written.
        Assert.Equal(pack.BaseStream.Length, pack.BaseStream.Position);
        // The packs of both groups are there even when no group has tables.
        Assert.True(File.Exists(Path.Combine(Output, "config1.dat")) && File.Exists(Path.Combine(Output, "config2.dat")));
    }

    [Fact]
    public void A_group_of_players_has_tables_of_its_own_in_place_of_those_of_all()
    {
        Write("tables/Zoo.yaml", "z: { lions: 1 }");
        Write("tables/group1/Zoo.yaml", "z: { lions: 2 }");
        Assert.Empty(Pack());
        Assert.Equal(1, Entry("Zoo").GetProperty("lions").GetInt32());
        Assert.Equal(2, Entry("Zoo", group: 1).GetProperty("lions").GetInt32());
        // A group without tables gets an empty file; the tables of all are not copied into it.
        Assert.Equal(0, new FileInfo(Path.Combine(Output, "config2.dat")).Length);

        // A group can only replace a table that all players have. There is no tables/Zo.yaml, so
        // this one is an error.
        Write("tables/group2/Zo.yaml", "z: {}");
        Assert.StartsWith("tables/group2/Zo.yaml(1)", Assert.Single(Pack()));
        Write("tables/group2/Zo.yaml", "z: { odd }");
        Write("tables/grouped/Zoo.yaml", "z: {}");
        // Only folders of known groups may hold tables, and "grouped" is none. Other errors are
        // told in the same run, hence Contains instead of Single.
        Assert.Contains(Pack(), static error => error.StartsWith("tables/grouped/Zoo.yaml(1)"));
    }

    /// <summary>
    /// Two sheets both hold a picture "red", and the word okapi also stands in a YAML comment,
    /// which must not count as a use.
    /// </summary>
    [Fact]
    public void What_nobody_meets_is_listed()
    {
        Write("art/sheets/s.svg", Square);
        Write("art/Icons.yaml", "{ sheet: sheets/s.svg, pictures: [red, { okapi: { id: all } }] }");
        Write("art/Toys.yaml", "{ sheet: sheets/s.svg, pictures: [red] }");
        Write("templates/t.yaml", "Popup/OkapiBox: { Image: { picture: Toys/red } } # okapi");
        Write("tables/Goods.yaml", "goods: { 1: { icon: red } }");
        Write("skeletons/s.yaml", "Toys/wombat:\n  picture: Toys/red\n  bones: { body: [0, 0] }\n  slots: { body: ~ }\n  animations:\n    still: {}\n    waddle_3: {}\n");
        Assert.Empty(Pack());
        var found = Find();
        // Findings that lead to a file start with the content folder, and the name is the text
        // between the first quotes. Icons/red is absent because the table's "icon: red" counts as
        // its use; the others here are met by nothing.
        Assert.Equal(["Icons/okapi", "Popup/OkapiBox", "Toys/wombat", "waddle_3"], found.Where(line => line.StartsWith(Content)).Select(static line => line.Split('\'')[1]).Order(StringComparer.Ordinal));
        Assert.Contains("No level has the ElementType Lollipop.", found);
        Assert.DoesNotContain("No content has a GameManager.", found);

        // Some are meant to be like this, until somebody uses them.
        Write("unused.txt", "# to come\nNo level has the ElementType Lollipop.\nNo level has the ElementType Okapi.\nnobody asks for the Picture 'Icons/okapi'.\n");
        // A listed line that matches no finding is itself reported, so the list can't go stale:
        // nothing was found about an Okapi, so that line is told as wrong.
        Assert.Equal(["unused.txt is wrong by now: No level has the ElementType Okapi."], Find().Except(found));
        // The two silenced findings are Lollipop and Icons/okapi. The latter is listed without the
        // file and place that stand before it in the finding.
        Assert.Equal(2, found.Except(Find()).Count());

        // Reads the jobs the last Pack stored, so it has to run after one; only stored files with
        // a plus in their name are opened.
        string[] Find() => [.. Packer.Unused.Find(Content, [.. Directory.GetFiles(Output + "-made", "*+*").Select(static file => Packer.StoredJob.Open(file)!)])];
    }

    /// <summary>
    /// The table has one good value, one name that is misspelt and one value that is no number.
    /// Both bad ones are told with their lines.
    /// </summary>
    [Fact]
    public void What_the_game_can_not_read_in_a_table_or_never_asks_for_is_told()
    {
        Write("tables/CommonConf.yaml", "common:\n  initCash: { value: 5 }\n  enrgyMax: { value: 5 }\n  recoverInterval: { value: soon }");
        Write("tables/AnimSoundConfig.yaml", "kept: { until: { it: is needed } }");
        var errors = new StringWriter();
        // The second run meets unchanged content and must fail just like the first, not pass
        // because the work was done before. Four lines with a path over the two runs are expected
        // below.
        for (var run = 0; run < 2; run++)
            Assert.Equal(1, Packer.Packing.Run(Content, Output, TextWriter.Null, errors, readsTables: true));
        var told = errors.ToString().Split('\n').Where(e => e.StartsWith(Content)).Select(e => e[(Content.Length + 1)..]).ToArray();
        Assert.Equal(4, told.Length);
        Assert.StartsWith("tables/CommonConf.yaml(4): error : The game can't read this: CommonConfig::Init: recoverInterval", told[0]);
        Assert.Equal("tables/CommonConf.yaml(3): error : The game never asks for 'enrgyMax'.", told[1]);
        Assert.Contains("reads a table 'levels'", errors.ToString());
        // Both runs failed, so not even the output folder may have been made.
        Assert.False(Directory.Exists(Output));
    }

    /// <summary>
    /// Walks through the contents of the shipped bundles and loads each asset by its path and type,
    /// so one that is listed but unreadable turns up in missing.
    /// </summary>
    [Fact]
    public void Everything_that_ships_can_be_read()
    {
        var mounted = Assets.MountContent();
        // ToArray loads everything now; the query is lazy, and would otherwise run only after the
        // sources are unmounted.
        var missing = mounted.SelectMany(m => m.Contents).Where(c => Assets.Find(c.Path, typeof(Assets).Assembly.GetType("Stage." + c.Type)!) == null).ToArray();
        foreach (var source in mounted) Assets.Unmount(source);
        Assert.Empty(missing);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Each step changes one thing and names the output files that may be rewritten for it. The
    /// order matters, as every step builds on the content left by the one before.
    /// </summary>
    [Fact]
    public void Only_what_has_changed_is_made_anew()
    {
        Write("art/sheets/s.svg", Square);
        Write("art/A.yaml", "{ sheet: sheets/s.svg, pictures: [red] }");
        Write("art/B.yaml", "{ sheet: sheets/s.svg, pictures: [red, all] }");
        Write("tables/T.yaml", "t: { a: 1 }");
        Assert.Empty(Pack());
        Assert.Empty(Changed());

        // B gives up the red picture here so that the next step, which recolours only red in the
        // shared sheet, touches a.ab alone.
        Write("art/B.yaml", "{ sheet: sheets/s.svg, pictures: [all] } # another one");
        Assert.Equal(["resources/b.ab"], Changed());
        Write("art/sheets/s.svg", Square.Replace("#ff0000", "#00ff00"));
        Assert.Equal(["resources/a.ab"], Changed());
        Assert.Equal("00FF00FF", PixelAt(Picture("A/red"), 11, 80));

        // A removed file doesn't show in Changed, which lists only files that exist after packing;
        // that its picture is gone is checked through Assets instead.
        File.Delete(Path.Combine(Content, "art/A.yaml"));
        Write("tables/T.yaml", "t: { a: 2 }");
        Assert.Equal(["config0.dat"], Changed());
        Assert.Null(Assets.Find<Picture>("A/red"));
        // Content is unchanged here, so the packer has to notice the missing output itself.
        File.Delete(Path.Combine(Output, "config0.dat"));
        Assert.Equal(["config0.dat"], Changed());

        // Their lengths are in a list of their own.
        string[] Changed()
        {
            // Every output file gets an old time before packing; whatever has another time
            // afterwards was written by that run, new files included.
            var long_ago = new DateTime(2001, 1, 1);
            foreach (var file in Files()) File.SetLastWriteTime(file, long_ago);
            Assert.Empty(Pack());
            return [.. Files().Where(f => File.GetLastWriteTime(f) != long_ago).Select(f => Path.GetRelativePath(Output, f).Replace('\\', '/'))];
        }

        string[] Files() => [.. Directory.GetFiles(Output, "*", SearchOption.AllDirectories).Where(static f => !f.EndsWith("files.txt"))];
    }

    /// <summary>
    /// Two mistakes of different kinds: a table with a second root, and a template name that
    /// another file already has, told on the line of the second.
    /// </summary>
    [Fact]
    public void An_error_leaves_the_old_content_and_is_told_again()
    {
        Write("tables/T.yaml", "t: { a: 1 }");
        Write("templates/t.yaml", "A: {}");
        Assert.Empty(Pack());
        var before = File.ReadAllBytes(Path.Combine(Output, "config0.dat"));

        Write("tables/T.yaml", "t: { a: 2 }\nu: {}");
        Write("templates/u.yaml", "\nA: {}");
        // The second round packs the same content: errors must come again rather than be forgotten
        // with the work that was kept, and the old pack must stay byte for byte.
        for (var run = 0; run < 2; run++)
        {
            var errors = Pack();
            Assert.Equal(["tables/T.yaml(1)", "templates/u.yaml(2)"], errors.Select(e => e.Split(':')[0]));
            Assert.Equal(before, File.ReadAllBytes(Path.Combine(Output, "config0.dat")));
        }
    }

    /// <summary>
    /// Four runs share content, output and store. Each puts its exit code into its own place of the
    /// array, so the lambda needs no lock.
    /// </summary>
    [Fact]
    public void Runs_that_start_at_once_do_not_disturb_each_other()
    {
        Write("art/sheets/s.svg", Square);
        for (var i = 0; i < 5; i++) Write($"art/P{i}.yaml", "{ sheet: sheets/s.svg, pictures: [red, all] }");
        var runs = new int[4];
        Parallel.For(0, runs.Length, i => runs[i] = Packer.Packing.Run(Content, Output, TextWriter.Null, TextWriter.Null));
        Assert.All(runs, code => Assert.Equal(0, code));
        // A further run and a look at a pixel show that the files left behind fit together, not
        // just that each run ended with 0.
        Assert.Empty(Pack());
        Assert.Equal("FF0000FF", PixelAt(Picture("P3/red"), 11, 80));
    }

    /// <summary>
    /// Art and templates under AbResources go to AssetBundles instead of resources. A bundle is
    /// named after the sheet's file, as d-skinicons.ab, or after the template's folder, as
    /// d-ducks.ab.
    /// </summary>
    [Fact]
    public void Downloadable_art_is_listed_in_the_manifests()
    {
        Write("art/sheets/s.svg", Square);
        Write("art/AbResources/VuzUI/SkinIcons.yaml", "{ sheet: sheets/s.svg, pictures: [red] }");
        Write("templates/t.yaml", """
            AbResources/Activity/Ducks/Box: { Image: { picture: AbResources/VuzUI/SkinIcons/red } }
            Popup/Here: { Puppet: { template: Assets/Art/AbResources/Activity/Ducks/Box.prefab } }
            """.Replace("Puppet", "TemplateTests+Puppet"));
        Assert.Empty(Pack());

        // The template's reference and the full path with its ending have to lead to one and the
        // same object, not to two copies.
        Assert.Same(Picture("Assets/Art/AbResources/VuzUI/SkinIcons/red.png"), Assets.Find<SceneObject>("Assets/Art/AbResources/Activity/Ducks/Box.prefab")!.Get<Image>()!.Picture);
        Assert.NotNull(Assets.Find<SceneObject>("Popup/Here")!.Get<TemplateTests.Puppet>()!.template);

        var bundles = ReadManifest("d-assets.json.txt").GetProperty("assets").EnumerateArray().ToList();
        Assert.Equal(["d-ducks.ab", "d-skinicons.ab"], bundles.Select(b => b.GetProperty("name").GetString()));
        var file = File.ReadAllBytes(Path.Combine(Output, "AssetBundles/d-ducks.ab"));
        // Size and hash have to be those of the file as written: its length in bytes and its MD5
        // in upper case hex.
        Assert.Equal((file.Length, Convert.ToHexString(System.Security.Cryptography.MD5.HashData(file)), true),
            (bundles[0].GetProperty("size").GetInt32(), bundles[0].GetProperty("hash").GetString(), bundles[0].GetProperty("pack").GetBoolean()));
        // The box shows a picture of the other bundle, so d-ducks.ab lists d-skinicons.ab as
        // needed. Popup/Here is not downloadable and is missing here.
        Assert.Equal("""{"scenes":{},"assets":{"Assets/Art/AbResources/Activity/Ducks/Box.prefab":"d-ducks.ab","Assets/Art/AbResources/VuzUI/SkinIcons/red.png":"d-skinicons.ab"},"bundles":{"d-ducks.ab":["d-skinicons.ab"],"d-skinicons.ab":[]}}""",
            ReadManifest("d-dependencies.json.txt").GetRawText());

        JsonElement ReadManifest(string name) => JsonDocument.Parse(File.ReadAllText(Path.Combine(Output, "AssetBundles", name))).RootElement;
    }

    /// <summary>
    /// The way leads from the yard over its child to Toy and on to the picture's texture. Toy
    /// refers back to the yard, so reading ahead also has to end on a circle.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_scene_needs_is_read_ahead_through_all_that_it_refers_to_and_kept_until_the_next(bool next)
    {
        Write("art/sheets/s.svg", Square);
        Write("art/Toys.yaml", "{ sheet: sheets/s.svg, pictures: [red] }");
        Write("templates/t.yaml", """
            Scenes/Yard: { children: { Spot: { TemplateTests+Puppet: { template: Toy } } } }
            Toy: { TemplateTests+Puppet: { template: Scenes/Yard }, Sprite: { picture: Toys/red } }
            """);
        Assert.Empty(Pack());
        Assets.ReadsAhead = true;
        try
        {
            var ahead = Assets.Prepare("Scenes/Yard");
            Assert.True(SpinWait.SpinUntil(() => ahead.IsCompleted, 20_000));
            // Only what was read ahead is still there without the file.
            foreach (var bundle in Mounted.OfType<Bundle>()) bundle.Dispose();
            var texture = Mounted.Select(m => m.PartsOf(nameof(Texture), "Toys#0")).OfType<AssetParts>().Single().Blobs[0];
            Runner.Advance(3);
            // Unloading the active scene ends the hold on what was read ahead. With the bundles
            // disposed, Take then has nowhere to read from and throws.
            if (next) Scenes.Unload(Scenes.Active);
            Runner.Advance(3);
            if (next) Assert.ThrowsAny<Exception>(texture.Take);
            else Assert.Contains(texture.Take(), b => b != 0);
        }
        finally
        {
            // ReadsAhead is static and would stay on for later tests.
            Assets.ReadsAhead = false;
        }
    }

    /// <summary>Lists within lists could each claim to be as long as the rest of the file.</summary>
    [Fact]
    public void Nonsense_takes_no_more_memory_than_it_could_fill()
    {
        var nonsense = new AssetReader("", [.. Enumerable.Repeat((byte)100, 1000)]);
        var claimed = 0;
        Assert.Throws<InvalidDataException>(() =>
        {
            // Each count of 100 would fit into the rest of the 1000 bytes by itself, and a hundred
            // of them would claim 10000. The sum is what is limited: ten calls reach 1000 and the
            // next throws.
            for (var i = 0; i < 100; i++) claimed += nonsense.Many();
        });
        Assert.Equal(1000, claimed);
    }

    [Fact]
    public void A_damaged_store_heals_and_one_that_cannot_be_written_is_told()
    {
        Write("templates/t.yaml", "A/a: { tag: one }\nB/b: { tag: two }");
        Write("tables/T.yaml", "t: { a: 1 }");
        Assert.Empty(Pack());
        var (store, bundle) = (Output + "-made", Path.Combine(Output, "resources/a.ab"));
        var whole = File.ReadAllBytes(bundle);
        // Each stored file is spoilt in three ways: cut short, last byte changed, a byte near the
        // start replaced. The output is deleted each time so that packing has to turn to the
        // store.
        foreach (var file in Directory.GetFiles(store, "T*"))
        {
            var good = File.ReadAllBytes(file);
            foreach (var bad in new[] { good[..^2], [.. good[..^1], (byte)(good[^1] ^ 1)], [.. good[..20], 77, .. good[21..]] })
            {
                File.WriteAllBytes(file, bad);
                Unmount();
                Directory.Delete(Output, true);
                Assert.Empty(Pack());
                // The spoilt file must be made anew with the same bytes as before, so equal
                // content has to give equal files.
                Assert.Equal(good, File.ReadAllBytes(file));
                Assert.Equal(whole, File.ReadAllBytes(bundle));
            }
        }
        // The store is whole here, but the bundle in the output is two bytes short and has to be
        // replaced.
        File.WriteAllBytes(bundle, whole[..^2]);
        Assert.Empty(Pack());
        Assert.Equal(whole, File.ReadAllBytes(bundle));

        File.Delete(Path.Combine(store, "lock"));
        // A link to itself can't be opened by any user, whereas missing rights would not stop an
        // administrator.
        File.CreateSymbolicLink(Path.Combine(store, "lock"), "lock");
        Assert.StartsWith("packer : error : ", Assert.Single(Pack()));
    }

    /// <summary>Whatever byte breaks, at worst one thing is missing and the log says so; nothing else suffers.</summary>
    [Fact]
    public void Damage_costs_only_what_is_damaged()
    {
        Write("templates/t.yaml", "A/a: { tag: one }\nA/b: { tag: two }\nB/c: { tag: three }");
        Assert.Empty(Pack());
        Unmount();
        var file = Path.Combine(Output, "resources/a.ab");
        var good = File.ReadAllBytes(file);
        // Flips bits in one byte per round; the round after the last byte cuts off the final three
        // instead.
        for (var i = 0; i <= good.Length; i++)
        {
            var bad = (byte[])good.Clone();
            if (i < good.Length) bad[i] ^= 0x55;
            else bad = good[..^3];
            File.WriteAllBytes(file, bad);
            Mount();
            // Either may be null now, but looking for them must not throw. Only B/c, which lies in
            // a bundle of its own, has to be intact.
            _ = Assets.Find<SceneObject>("A/a");
            _ = Assets.Find<SceneObject>("A/b");
            Assert.Equal("three", Assets.Find<SceneObject>("B/c")!.Tag);
            Unmount();
        }
        Assert.NotEmpty(Errors);
    }

    /// <summary>Errors lead to files as they lie now, and tables are read from there.</summary>
    [Fact]
    public void A_folder_that_was_moved_is_packed_anew()
    {
        Write("tables/group1/Ant.yaml", "a: {}");
        Assert.StartsWith("tables/group1/Ant.yaml(1)", Assert.Single(Pack()));
        var (moved, errors) = (Path.Combine(Root, "moved"), new StringWriter());
        Directory.Move(Content, moved);
        Packer.Packing.Run(moved, Output, TextWriter.Null, errors);
        Assert.StartsWith(moved, errors.ToString());
    }

    /// <summary>
    /// The leftovers hold a lone brace, which is no valid YAML, so reading one of them would fail
    /// the run. The third even ends in .yaml.
    /// </summary>
    [Fact]
    public void What_an_editor_keeps_beside_an_open_level_is_no_level()
    {
        Write("tables/LevelSetConf.yaml", "settings:\n  hintInterval: { Value: 5 }\n");
        Write("levels/1.yaml", """
            1:
              moves: 9
              targets: { Jelly Red: 9 }
              colors: [Red, Blue, Green, Yellow]
              board: |
                . . . .
                . . . .
                . . . .
                . . . .
            """);
        Assert.Empty(Pack());
        foreach (var kept in new[] { ".1.yaml.swp", "1.yaml~", ".#1.yaml" }) Write("levels/" + kept, "{");
        var told = new StringWriter();
        Assert.Equal(0, Packer.Packing.Run(Content, Output, told, told));
        // Output and errors go to the same writer: a run that finds nothing new says nothing at
        // all.
        Assert.Equal("", told.ToString());
    }
}
