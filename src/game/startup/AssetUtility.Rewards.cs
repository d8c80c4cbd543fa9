/*
 * Clones the reward template and fills in picture, count and flight settings, each only if a child
 * has the component for it; a missing template is logged and gives null.
 */
using WqKit;

namespace Brisklume;

public static partial class AssetUtility
{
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
            // Both kinds of energy fly as hearts. Diamonds get no custom curve, but they do share
            // the gold particle with all the rest.
            fly.customCurve = energy ? "Heart_flying" : item.type == SysteItemType.Diamond ? null : "DedUvuzeProp_Fly";
            fly.customParticle = energy ? "Effects/Particle/Gold/Heart_flying_Particle" : "Effects/Particle/Gold/Gold_flying_y";
        }
        return made;
    }
}
