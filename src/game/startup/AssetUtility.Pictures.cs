namespace Brisklume;

// Pictures by name. None of them is pooled; what is missing comes back as none.
public static partial class AssetUtility
{
    const string Art = "Assets/Art/AbResources/", SkinEditFolder = Art + "VuzEnv/UI/SkinEdit";

    /// <summary>Pictures of targets that were asked for before, by path.</summary>
    public static Dictionary<string, Picture> PreLoadSpriteDict { get; } = [];

    static readonly Dictionary<string, Picture> skinEditSprites = [];

    static AssetUtility() => Runner.Resetting += static () =>
    {
        PreLoadSpriteDict.Clear();
        skinEditSprites.Clear();
        currPreloadDict.Clear();
    };

    /// <summary>An icon of something that the player can own, such as "Gold".</summary>
    public static Picture? CreateIcon(string name) => Assets.Find<Picture>("Icons/" + name);
    public static Picture? CreateDiamondImage() => CreateIcon("Gold");
    public static Picture? CreateHeartImage() => CreateIcon("Heart");
    public static Picture? CreateStarImage() => CreateIcon("Star");
    public static Picture? CreateUnlimitedEnergyImage() => CreateIcon("UnlimitedEnergy");
    public static Picture? CreatePreLevelGroupIcon() => CreateIcon("Prelevel_Boosters_Group");
    public static Picture? CreateGamePropImage(PropsType type) => CreateIcon("Prop" + type);
    public static Picture? CreateStartPropImage(StartPropType type) => CreateIcon("StartProp" + type);

    public static Picture? CreateSystemItem(SysteItemType mainType, object? subType) => mainType switch
    {
        SysteItemType.StartProp => subType is StartPropType type ? CreateStartPropImage(type) : CreatePreLevelGroupIcon(),
        SysteItemType.Prop when subType is PropsType type => CreateGamePropImage(type),
        SysteItemType.Energy => CreateHeartImage(),
        SysteItemType.UnlimitEnergy => CreateUnlimitedEnergyImage(),
        SysteItemType.Diamond => CreateDiamondImage(),
        SysteItemType.Star => CreateStarImage(),
        SysteItemType.Skin when subType is SkinItem.Surprise => CreateIcon("Surprise"),
        SysteItemType.Skin when subType is string key && SkinConfig.Current.GetItem(key) is { } skin => CreateSkinImage(skin.icon),
        _ => null,
    };

    /// <summary>Somebody of the story, from the chest up.</summary>
    public static Picture? CreatePortrait(string character) => Assets.Find<Picture>("Cast/" + character);

    /// <summary>By the text that stands for an item, such as "Prop-Spoon".</summary>
    public static Picture? CreateSystemItem(string systemId)
    {
        UserModel.GetTypeBySystemId(systemId, out var type, out var subType);
        return CreateSystemItem(type, subType);
    }

    /// <summary>Things are drawn once for all areas, so these don't matter here.</summary>
    public static Picture? CreateSkinImage(string skinName) => Downloadable(SkinImagePath(skinName), "CreateSkinImage Error: ");

    public static string SkinImagePath(string skinName) => $"{Art}VuzUI/SkinIcons/{ThingOf(skinName)}.png";

    /// <summary>The thing that a task repairs, as it will be; or a sign for what is no thing.</summary>
    public static Picture? CreateTaskIcon(string name) =>
        IsSign(name) ? Downloadable(SignPath(name), NoIcon) : Assets.Find<Picture>(SkinIcon(name, FutureLook(ThingOf(name)))) ?? Assets.Find<Picture>(SkinIcon(name, 1)) ?? Downloadable(SkinIcon(name, 0), NoIcon);

    const string NoIcon = "LoadSprite Error: ";

    /// <summary>One of these is there, or the task has no icon.</summary>
    public static string[] TaskIconPaths(string name) => IsSign(name) ? [SignPath(name)] : [SkinIcon(name, 1), SkinIcon(name, 0)];

    static bool IsSign(string name) => name.StartsWith("Common/", StringComparison.Ordinal);
    static string SignPath(string name) => $"{Art}VuzUI/TaskIcons/{name}.png";
    static string SkinIcon(string name, int look) => SkinImagePath($"{name}_{look}");

    /// <summary>What the thing will look like in the player's house.</summary>
    static int FutureLook(string thing) =>
        MapObjectConfig.Current.GetItem(thing) is { skinId: not "" and var slot } && GameManager.Instance?.User is { } user ? user.GetSkinStatus(slot).CurrSkin : 0;

    static string ThingOf(string name) => name[(name.LastIndexOf('/') + 1)..];

    static Picture? Downloadable(string address, string complaint)
    {
        var picture = Assets.Find<Picture>(address);
        if (picture == null) Log.Error(complaint + address);
        return picture;
    }

    /// <summary>What is to be collected in a level.</summary>
    public static Picture? CreateRequireImage(string name, bool check = true)
    {
        var key = "Requires/" + name;
        if (PreLoadSpriteDict.TryGetValue(key, out var known)) return known;
        var picture = Assets.Find<SceneObject>(key)?.Get<Sprite>()?.Picture;
        if (picture != null) PreLoadSpriteDict[key] = picture;
        return picture;
    }

    public static Picture? CreateTutorImage(string name) => Assets.Find<SceneObject>("Tutorial/" + name)?.Get<Sprite>()?.Picture;

    /// <summary>An icon of the shop; when it is missing, another one if there is a name for that.</summary>
    public static Picture? CreateIconImage(string name, string defaultName = "")
    {
        var template = LoadAsset(IconPath(name), check: defaultName == "");
        if (template == null && defaultName != "") template = Assets.Find<SceneObject>("IconPrefabs/" + defaultName);
        return template?.Get<Image>()?.Picture;
    }

    public static string IconPath(string name) =>
        name.StartsWith("treasurechest", StringComparison.Ordinal) ? $"{Art}VuzUI/CoinSaleGiftBox/{name}.prefab" : "IconPrefabs/" + name;

    public static Picture? CreateMultiLangSprite(string path) => Assets.Find<Picture>(path);

    /// <summary>A photo that comes with a letter, read in the background.</summary>
    public static AssetLoad<Picture> CreateLocalMailPhoto(string name) => new("LocalMailPhotos/" + name);

    // ---- choosing the look of things

    public static Picture? GetSkinEditSpriteWithName(string name)
    {
        if (skinEditSprites.Count == 0) LoadSkinEditSprites();
        return skinEditSprites.GetValueOrDefault(name);
    }

    static void LoadSkinEditSprites()
    {
        foreach (var picture in Assets.FindAll<Picture>(SkinEditFolder)) skinEditSprites.TryAdd(picture.Name[(picture.Name.LastIndexOf('/') + 1)..], picture);
    }

    /// <summary>One brush changes all kinds of things; a kind may have a picture of its own.</summary>
    public static Picture? CreateEditorViewIcon(string name) => GetSkinEditSpriteWithName(name) ?? SkinEditSprite("brush", "LoadEditorSprite Error:");
    public static Picture? CreateEditorBubble(bool isEditor) => SkinEditSprite("articleLabelBg", "LoadEditorSprite Error: ");

    static Picture? SkinEditSprite(string name, string complaint)
    {
        var picture = GetSkinEditSpriteWithName(name);
        if (picture == null) Log.Error($"{complaint}{name}.png");
        return picture;
    }
}
