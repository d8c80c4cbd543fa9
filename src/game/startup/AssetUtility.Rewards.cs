using WqKit;

namespace Brisklume;

/// <summary>Icons of what the player can own, and rewards made of them.</summary>
public static partial class AssetUtility
{
    public static Picture? CreateIcon(string name) => Assets.Find<Picture>("Icons/" + name);
    public static Picture? CreateDiamondImage() => CreateIcon("Gold");
    public static Picture? CreateHeartImage() => CreateIcon("Heart");
    public static Picture? CreateStarImage() => CreateIcon("Star");
    public static Picture? CreateUnlimitedEnergyImage() => CreateIcon("UnlimitedEnergy");
    public static Picture? CreatePreLevelGroupIcon() => CreateIcon("Prelevel_Boosters_Group");
    public static Picture? CreateGamePropImage(PropsType type) => CreateIcon("Prop" + type);
    public static Picture? CreateStartPropImage(StartPropType type) => CreateIcon("StartProp" + type);

    [Unbuilt("icons of skins")]
    public static Picture? CreateSystemItem(SysteItemType mainType, object? subType) => mainType switch
    {
        SysteItemType.StartProp when subType is StartPropType type => CreateStartPropImage(type),
        SysteItemType.Prop when subType is PropsType type => CreateGamePropImage(type),
        SysteItemType.Energy => CreateHeartImage(),
        SysteItemType.UnlimitEnergy => CreateUnlimitedEnergyImage(),
        SysteItemType.Diamond => CreateDiamondImage(),
        SysteItemType.Star => CreateStarImage(),
        _ => null,
    };

    /// <summary>An icon with its count, ready to fly.</summary>
    public static SceneObject? CreateRewardItem(SystemAwardItem item, SceneObject? parent)
    {
        if (Assets.Find<SceneObject>("UIRewardAnimation/RewardItem") is not { } template)
        {
            WqDebug.LogError("[AssetUtility] RewardItem is null.");
            return null;
        }
        var made = template.Clone(parent);
        if (made.GetInChildren<Image>() is { } image) image.Picture = CreateSystemItem(item.type, item.subType);
        if (made.GetInChildren<Text>() is { } text) text.Content = item.numToString;
        if (made.GetInChildren<FlyProp>() is { } fly)
        {
            var energy = item.type is SysteItemType.Energy or SysteItemType.UnlimitEnergy;
            fly.item = item;
            fly.customCurve = energy ? "Heart_flying" : item.type == SysteItemType.Diamond ? null : "DedUvuzeProp_Fly";
            fly.customParticle = energy ? "Effects/Particle/Gold/Heart_flying_Particle" : "Effects/Particle/Gold/Gold_flying_y";
        }
        return made;
    }
}
