using WqKit;

namespace Brisklume;

/// <summary>Lets promotions look for something to offer when the player comes home, and when he enters the shop. Whoever has an offer keeps those behind him from looking for one.</summary>
public sealed class PromotionManager : Singleton<PromotionManager>, IOrderAction
{
    /// <summary>The first comes first.</summary>
    readonly Promotion[] _promotions = [PromotionFeature.Instance, PromotionAmazonGift.Instance, PromotionFindDucks.Instance, PromotionDaily.Instance];

    long _checkedAt;

    public IReadOnlyList<Promotion> Promotions => _promotions;
    public int GetPromotionPriority(Promotion promotion) => Array.IndexOf(_promotions, promotion);

    public void Init()
    {
        foreach (var promotion in _promotions) new Action(promotion.Init).Tell();
    }

    public PromotionCheckResult CheckToOpen(PromotionCheckPoint point)
    {
        var result = default(PromotionCheckResult);
        foreach (var promotion in _promotions)
            if ((result = promotion.CheckToOpen(point)).IsOpen) break;
        return result;
    }

    public IOrderActionType CurrOrderActionType => IOrderActionType.Promotion;

    /// <summary>Once there is an offer, nothing more comes until the player comes home again.</summary>
    public bool Execute()
    {
        // Offers are a matter of seconds; looking for them in every frame would cost more.
        if (!OrderActionManager.IsMapFree || TimeUtil.GetUTCTimestamp(true) is var now && now == _checkedAt) return false;
        _checkedAt = now;
        var result = CheckToOpen(PromotionCheckPoint.MapScene);
        if (result.IsOpen) OrderActionManager.UnRegisterAction(this);
        return result.HasPopup;
    }
}
