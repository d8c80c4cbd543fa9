using WqKit;

namespace Brisklume;

/// <summary>When promotions are asked whether they have an offer.</summary>
public enum PromotionCheckPoint { MapScene, DiamondShop }

/// <param name="HasPopup">Its box has opened by itself.</param>
public readonly record struct PromotionCheckResult(bool IsOpen, bool HasPopup);

[Unbuilt("promotion offers")]
public sealed class PromotionManager : Singleton<PromotionManager>
{
    public void Init() { }
    public PromotionCheckResult CheckToOpen(PromotionCheckPoint point) => default;
}
