/*
 * Checks how AssetUtility turns ids and short names into pictures, characters and cutscenes, and
 * which effects it lists for a board. The tests register assets under long paths with AddPicture
 * or AddTemplate and then ask for them by the short form. Errors tells a gap that is tolerated
 * from one that is reported.
 */
using Brisklume;
using WqKit;

namespace StartupTests;

public sealed class AssetUtilityTests : StageTest
{
    const string Art = "Assets/Art/AbResources/";

    static Picture AddPicture(string path)
    {
        var picture = new Picture { Name = path };
        Assets.Add(path, picture);
        return picture;
    }

    static void AddTemplate<T>(string path) where T : Component, new()
    {
        var template = SceneObject.NewTemplate("template");
        template.Add<T>();
        Assets.Add(path, template);
    }

    [Fact]
    public void Items_have_icons()
    {
        var (gold, spoon) = (AddPicture("Icons/Gold"), AddPicture("Icons/PropSpoon"));
        Assert.Same(gold, AssetUtility.CreateSystemItem(SysteItemType.Diamond, 0));
        Assert.Same(gold, AssetUtility.CreateSystemItem("Diamond-None"));
        Assert.Same(spoon, AssetUtility.CreateSystemItem(UserModel.GetSystemId(SysteItemType.Prop, PropsType.Spoon)));
        // These ids give null and no error, unlike the missing skin image below, which is reported
        // with its full path.
        foreach (var id in new[] { "AutoStartProp-1", "BeachActivityEnergy-None", "Prop-Nothing", "Nonsense", "" }) Assert.Null(AssetUtility.CreateSystemItem(id));
        Assert.Empty(Errors);
        Assert.Null(AssetUtility.CreateSkinImage("lamp"));
        Assert.Equal([$"CreateSkinImage Error: {Art}VuzUI/SkinIcons/lamp.png"], Errors);
    }

    [Fact]
    public void Characters_and_cutscenes_are_found_by_short_names()
    {
        AddTemplate<GameObjectPoolManager>("pools");
        Assets.Find<SceneObject>("pools")!.Clone();
        AddTemplate<Skeleton>($"{Art}VuzUI/Character/C1/Spine");
        AddTemplate<Cutscene>($"{Art}Cutscence/FromResources/Door");
        // Stored with round brackets, asked for with square ones.
        AddTemplate<Cutscene>($"{Art}Cutscence/(CatName)");
        // No asset is registered for Ghost, and still an object of that name comes back without an
        // error.
        Assert.Equal(["C1", "Ghost"], new[] { "C1", "Ghost" }.Select(id => AssetUtility.CreateCharacterSkeletonGraphic(id)!.Object.Name));
        foreach (var name in new[] { "Door", "Door.prefab", $"{Art}Cutscence/FromResources/Door.prefab", $"{Art}Cutscence/[CatName]" })
            Assert.NotNull(AssetUtility.GetCutscene(name));
        Assert.Null(AssetUtility.GetCutscene(""));
        Assert.Empty(Errors);
        Assert.Null(AssetUtility.GetCutscene("Attic"));
        Assert.Equal(2, Errors.Count);
    }

    [Fact]
    public void A_missing_shop_icon_gives_way_to_another()
    {
        AddTemplate<Image>("IconPrefabs/coins1");
        Assets.Find<SceneObject>("IconPrefabs/coins1")!.Get<Image>()!.Picture = Picture.White;
        // The first name has no asset, so the second is used; an error comes when no name is left
        // to try.
        Assert.Same(Picture.White, AssetUtility.CreateIconImage("treasurechest7", "coins1"));
        Assert.Empty(Errors);
        Assert.Null(AssetUtility.CreateIconImage("treasurechest7"));
        Assert.NotEmpty(Errors);
    }

    [Fact]
    public void A_board_has_the_effects_of_its_pieces_ready()
    {
        AssetUtility.RefreshPreloadList(null);
        Assert.Equal((8, 30), Counted());
        // The null cell is skipped. The expected sums build on each other: 8 entries adding up to
        // 30 without a board, 60 and 355 here, 72 and 412 below.
        AssetUtility.RefreshPreloadList(WqJSON.Deserialize("""{"cells":[null,{"element":{"type":1}}],"collections":[{"type":2}]}""", false));
        Assert.Equal((8 + 52, 30 + 325), Counted());
        // The spaces between closing braces keep the JSON's own braces apart from those that end
        // an interpolation.
        AssetUtility.RefreshPreloadList(WqJSON.Deserialize($$"""
            {"cells":[null,{"element":{"type":{{(int)ElementType.FireWork}} } },{"dyeRug":3},{"teleId":1},{"teleId":0},{"collection":{"type":{{(int)CollectionType.ToyUnicorn}}} }]}
            """, false));
        Assert.Equal((8 + 52 + 3 + 5 + 2 + 2, 30 + 325 + 30 + 15 + 8 + 4), Counted());

        static (int, int) Counted() => (AssetUtility.currPreloadDict.Count, AssetUtility.currPreloadDict.Values.Sum());
    }
}
