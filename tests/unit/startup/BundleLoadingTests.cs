/*
 * Packs a few templates into real bundles and loads them back through AssetBundleManager, within a
 * call or over several steps. The constructor writes the sources, packs them, adds a scene to the
 * manifest and starts the manager. Ducks and cars share the icon bundle, and HasIcon shows whether
 * its picture can be found at the moment. The last test leaves the manager out and hands damaged
 * bundles straight to Bundle and Assets.
 */
using System.Runtime.InteropServices;
using Brisklume;
using WqKit;

namespace StartupTests;

/// <summary>Bundles as the packer makes them: ducks and cars, which both need the icons.</summary>
public sealed class BundleLoadingTests : PackerTest
{
    /// <summary>
    /// Field initialisers run before the constructor's body, so this is the folder from before the
    /// change there; Dispose puts it back.
    /// </summary>
    readonly string _content = Folders.Content;

    static AssetBundleManager Manager => AssetBundleManager.Instance!;

    public BundleLoadingTests()
    {
        (Folders.Data, Folders.Content) = (Path.Combine(Root, "data"), Output);
        Write("art/sheets/s.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><g id="red"><rect width="9" height="9" fill="#f00"/></g></svg>""");
        Write("art/AbResources/VuzUI/SkinIcons.yaml", "{ sheet: sheets/s.svg, box: [0, 0, 9, 9], pictures: [red] }");
        Write("templates/a.yaml", """
            AbResources/Activity/Ducks/Box: { Image: { picture: AbResources/VuzUI/SkinIcons/red } }
            AbResources/Activity/Ducks/Pond: { children: { Water: {}, Reeds: {} } }
            AbResources/Activity/Cars/Box: { Image: { picture: AbResources/VuzUI/SkinIcons/red } }
            """);
        Assert.Empty(Pack());
        Unmount();
        var manifest = Path.Combine(Output, "AssetBundles/d-dependencies.json.txt");
        // Makes Pond loadable as a scene. No comma follows the new entry, so the packed list of
        // scenes has to be empty.
        File.WriteAllText(manifest, File.ReadAllText(manifest).Replace("\"scenes\":{", "\"scenes\":{\"Assets/Art/AbResources/Activity/Ducks/Pond\":\"d-ducks.ab\""));
        Init();
    }

    public override void Dispose()
    {
        base.Dispose();
        Folders.Content = _content;
    }

    static void Init()
    {
        var code = -1;
        Manager.Init("d", "d", null, null, answer => code = answer);
        Until(() => code >= 0);
        Assert.Equal(0, code);
    }

    static void Until(Func<bool> reached)
    {
        for (var i = 0; i < 5000 && !reached(); i++)
        {
            Thread.Sleep(1);
            Step();
        }
        Assert.True(reached());
    }

    static bool HasIcon => Assets.Find<Picture>("Assets/Art/AbResources/VuzUI/SkinIcons/red") != null;

    [Fact]
    public void A_bundle_stays_for_as_long_as_somebody_needs_it()
    {
        var ducks = Manager.LoadAsset<SceneObject>("Activity/Ducks/Box")!;
        // Without a tag of its own a load is held under the asset's name, so ducks are now held
        // twice: by "Activity/Ducks/Box" and by "mine".
        Assert.Same(ducks.Get<Image>(), Manager.LoadAsset<Image>("Activity/Ducks/Box", "mine"));
        Assert.Same(ducks.Get<Image>()!.Picture!.Texture, Manager.LoadAsset<Texture>("VuzUI/SkinIcons/red"));
        Manager.LoadAsset<SceneObject>("Activity/Cars/Box");

        // Ducks go when both tags are gone. The icons outlast their own tag, because the cars
        // still need them, and go with the cars.
        Manager.UnloadAssetsByTag("mine", isCustomTag: true);
        Manager.UnloadAssetsByTag("VuzUI/SkinIcons/red");
        Manager.UnloadAssetsByTag("Activity/Ducks/Box");
        Assert.True(HasIcon);
        Assert.Null(Assets.Find<SceneObject>("Assets/Art/AbResources/Activity/Ducks/Box"));
        Manager.UnloadAssetsByTag("Activity/Cars/Box");
        Assert.False(HasIcon);

        // Whoever holds something goes on using it.
        Assert.True(MemoryMarshal.Cast<byte, uint>(ducks.Get<Image>()!.Picture!.Texture.Pixels).Contains(0xFF0000FF));
        Assert.Empty(Errors);
        Manager.LoadAsset<SceneObject>("Activity/Cars/Box", "a");
        // Takes the icons away although the cars need them. Loading the cars' bundle again, under
        // another tag, has to bring them back.
        Manager.UnloadBundle("skinicons.ab", true);
        Assert.False(HasIcon);
        Assert.NotNull(Manager.LoadAssetBundle("d-cars.ab", "b"));
        Assert.True(HasIcon);
    }

    [Fact]
    public void Whoever_asks_for_the_same_is_told_together()
    {
        var told = new List<object?>();
        // One delegate for both calls: asked twice for the same asset, it is told once. That makes
        // three answers in all, not four.
        Action<SceneObject?> tell = told.Add;
        Manager.LoadAssetAsync("Activity/Ducks/Box", tell);
        Manager.LoadAssetAsync("Activity/Ducks/Box", tell);
        Manager.LoadAssetAsync<Image>("Activity/Ducks/Box", told.Add);
        // Asks again for the same asset from inside its answer, while the first request is just
        // being finished.
        Manager.LoadAssetAsync<SceneObject>("Activity/Cars/Box", _ => Manager.LoadAssetAsync("Activity/Cars/Box", tell));
        Assert.Empty(told);
        Until(() => told.Count == 3);
        var box = Manager.LoadAsset<SceneObject>("Activity/Ducks/Box")!;
        Assert.Equal([box, box.Get<Image>(), Manager.LoadAsset<SceneObject>("Activity/Cars/Box")], told);

        Assert.Empty(Errors);
        Manager.LoadAssetAsync("Activity/Boats/Box", tell);
        Assert.Null(told[3]);
        Assert.Null(Manager.LoadAsset<SceneObject>("Activity/Boats/Box"));
        Assert.Equal(["[ABM] Load asset async failed!\n(False) : Activity/Boats/Box", "[ABM] Load asset failed!\n(False) : Activity/Boats/Box"], Errors);
    }

    [Fact]
    public void Scenes_come_out_of_bundles_too()
    {
        var told = new List<(bool, SceneLoad?)>();
        // With true the scene starts by itself and the callback gets no SceneLoad; with false it
        // gets one, and the scene waits until MayBegin is set.
        Manager.LoadSceneAsync("Pond", true, (done, load) => told.Add((done, load)));
        Until(() => told.Count == 1);
        Assert.Equal((true, null), told[0]);
        Assert.Equal(["Water", "Reeds"], Scenes.Active.Objects.Select(o => o.Name));

        Scenes.Load("Elsewhere");
        Manager.LoadSceneAsync("Pond", false, (done, load) => told.Add((done, load)));
        Until(() => told.Count == 2);
        Assert.Empty(Scenes.Active.Objects);
        told[1].Item2!.MayBegin = true;
        Until(() => Scenes.Active.Objects.Count == 2);

        Manager.LoadSceneAsync("Lake", true, (done, load) => told.Add((done, load)));
        // Unlike a missing asset, which is answered within the call, a missing scene is told in a
        // later step.
        Assert.Equal(2, told.Count);
        Until(() => told.Count == 3);
        Assert.Equal((false, null), told[2]);
        Scenes.Load("Elsewhere");
        Manager.LoadScene("Pond");
        Assert.Equal(2, Scenes.Active.Objects.Count);
    }

    [Fact]
    public void A_damaged_bundle_is_a_missing_one()
    {
        File.WriteAllText(Path.Combine(Output, "AssetBundles/d-skinicons.ab"), "no bundle");
        Assert.Null(Manager.LoadAsset<SceneObject>("Activity/Ducks/Box"));
        var told = 0;
        // Null counts 1 and a box 100, so a sum of 1 means one answer, and an empty one. Damaged
        // icons are enough to make the boxes that need them unloadable.
        Manager.LoadAssetAsync<SceneObject>("Activity/Cars/Box", box => told += box == null ? 1 : 100);
        Until(() => told > 0);
        Assert.Equal(1, told);
    }

    /// <summary>Wild numbers whose checksums are right, as from another packer: whatever can't be read counts as missing.</summary>
    [Fact]
    public void Nonsense_costs_only_what_it_hits()
    {
        var (random, file) = (new Random(3), Path.Combine(Root, "wild.ab"));
        var job = new Packer.Job(Content, [new(Content, "templates/a.yaml")]);
        new Packer.Templates().Make(job);
        var good = job.Assets.ToArray();
        for (var round = 0; round < 2000; round++)
        {
            // Odd rounds damage the assets before writing, so the writer computes its checksums
            // over the damage. Even rounds write good assets and damage the index afterwards.
            for (var i = 0; i < good.Length; i++) job.Assets[i] = round % 2 == 0 ? good[i] : good[i] with { Data = Damage(good[i].Data) };
            var stored = Packer.StoredJob.Write(file + "-made", job, "");
            using (var to = File.Create(file)) Packer.BundleWriter.Write(to, [.. stored.Assets.Select(a => (stored, a))]);
            if (round % 2 == 0) File.WriteAllBytes(file, DamageIndex(File.ReadAllBytes(file)));
            Bundle bundle;
            // Refusing a bundle by an exception is fine, but these three types pass the filter and
            // fail the test.
            try { bundle = new(file); }
            catch (Exception e) when (e is not (OutOfMemoryException or IndexOutOfRangeException or NullReferenceException)) { continue; }
            Assets.Mount(bundle);
            foreach (var (type, path) in bundle.Contents.ToArray())
                if (type == nameof(SceneObject)) Assets.Find<SceneObject>(path)?.Clone().DestroyNow();
            Assets.Unmount(bundle);
            bundle.Dispose();
        }

        byte[] Damage(byte[] bytes)
        {
            // Works on a copy, since the good bytes are used again in later rounds.
            bytes = [.. bytes];
            for (var i = random.Next(1, 5); i > 0; i--) bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
            return bytes;
        }

        byte[] DamageIndex(byte[] bundle)
        {
            // The header holds the packed length at 4, the unpacked one at 8 and the checksum at
            // 12; the index begins at 16. Equal lengths mean that it isn't packed.
            var (packed, index) = (BitConverter.ToInt32(bundle, 4), new byte[BitConverter.ToInt32(bundle, 8)]);
            if (packed == index.Length) index = bundle[16..(16 + packed)];
            else Assert.True(Lzf.TryUnpack(bundle.AsSpan(16, packed), index, out _));
            index = Damage(index);
            // Stores the index unpacked, hence the same length twice, with a new checksum: with
            // the old one the damage would show there, before the index is interpreted.
            return [.. bundle[..4], .. BitConverter.GetBytes(index.Length), .. BitConverter.GetBytes(index.Length), .. BitConverter.GetBytes(Checksum.Of(index)), .. index, .. bundle[(16 + packed)..]];
        }
    }
}
