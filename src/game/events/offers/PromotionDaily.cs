using WqKit;

namespace Brisklume;

/// <summary>
/// Offers a gift for a day or so, and after some days of rest the next one. Whoever has bought something finds a larger gift, whoever has spent
/// nothing at all a smaller one, and whoever has coins enough none.
/// </summary>
public sealed class PromotionDaily : Promotion<PromotionDaily>
{
    const int Day = 86400;

    /// <summary>The grade of offers to players who have spent coins but never bought anything.</summary>
    const int GradeOfSpenders = 2;

    /// <summary>The gift offered last, whether or not it still is.</summary>
    DiamondPayItem? _lastIap;

    /// <summary>When it was offered, and from when on there may be another one; 0 before the first.</summary>
    long _lastGiftTime, _nextGiftTime;

    /// <summary>Coins spent since then.</summary>
    public int CostCoins { get; set; }

    static long Now => TimeUtil.GetUTCTimestamp(true);
    static UserModel User => GameManager.Instance!.User!;
    static DiamondPayConfig Gifts => DiamondPayConfig.Current;

    protected override PopupPanelType GiftBoxType => PopupPanelType.CoinSaleGiftBox;

    public override int GetCurrentGiftLeftTime() => CurrentGift == null ? -1 : (int)Math.Max(0, CurrentGift.DurationTime + _lastGiftTime - Now);

    public override PromotionCheckResult CheckToOpen(PromotionCheckPoint point)
    {
        FollowClock();
        if (CurrentGift != null && GetCurrentGiftLeftTime() == 0) CloseCurrentGift();
        var next = CurrentGift == null ? NextGift() : null;
        var isNew = next?.PriceAvailable == true;
        if (isNew) Offer(next!);
        UpdateIsOpen();
        return new(IsOpen, isNew && point == PromotionCheckPoint.MapScene && ShowBox("AutoPop", true));
    }

    /// <summary>A clock that ran ahead and was put right neither prolongs an offer nor delays the next one.</summary>
    void FollowClock()
    {
        if (_lastGiftTime - Now is not (> 0 and var ahead)) return;
        _lastGiftTime -= ahead;
        _nextGiftTime -= ahead;
    }

    void Offer(DiamondPayItem gift)
    {
        if (User.GetExpensivestPurchaseRecord((int)_lastGiftTime, (int)Now) != null) ScientificRevenueManager.AddUserTag(ScientificRevenueManager.TAG_PURCHASELASTINTERVAL);
        else ScientificRevenueManager.RemoveUserTag(ScientificRevenueManager.TAG_PURCHASELASTINTERVAL);
        CurrentGift = _lastIap = gift;
        (_lastGiftTime, _nextGiftTime, CostCoins) = (Now, Now + gift.GetIntervalTime() + gift.DurationTime, 0);
        User.MarkChanged();
    }

    /// <summary>The days of rest begin when the gift goes.</summary>
    void CloseCurrentGift()
    {
        _nextGiftTime -= GetCurrentGiftLeftTime();
        CurrentGift = null;
        UpdateIsOpen();
        User.MarkChanged();
    }

    protected override void OnPurchaseGranted(IAPItem product)
    {
        if (product.iapID == CurrentGift?.iapId) CloseCurrentGift();
    }

    // ---- which one comes next

    DiamondPayItem? NextGift() => ScientificRevenueManager.isSrUser ? SrGiftLogic() : _nextGiftTime == 0 ? FirstTimeGiftLogic() : NextTimeGiftLogic();

    static long DaysHere => (Now - User.InstallTime) / Day;

    /// <summary>Who has prices of his own finds what the pricing service offers him; for the first one it has a wall apart.</summary>
    DiamondPayItem? SrGiftLogic()
    {
        if (Now <= _nextGiftTime || User.CurrMaxLevel < CommonConfig.FirstPromotionComeOutLevel || DaysHere < CommonConfig.FirstPromotionComeOutDay) return null;
        var first = _nextGiftTime == 0 && !User.HasPurchased ? OnWall(ScientificRevenueManager.NEWNEIGHBOR_ADKEY) : null;
        return first ?? OnWall(ScientificRevenueManager.PROMO_ADKEY);

        static DiamondPayItem? OnWall(string adKey) => ScientificRevenueManager.GetPayMentList(adKey).FirstOrDefault();
    }

    /// <summary>The grade of the dearest thing bought since the last offer; -1 for none.</summary>
    int PurchasedGrade => User.GetExpensivestPurchaseRecord((int)_lastGiftTime, (int)Now) is { } key && Gifts.GetPayItem(key) is { } item ? item.Grade : -1;

    /// <summary>Nobody who is new here is offered anything. In the first days only those who have bought something already are.</summary>
    DiamondPayItem? FirstTimeGiftLogic()
    {
        if (User.CurrMaxLevel < CommonConfig.FirstPromotionComeOutLevel) return null;
        if (DaysHere >= CommonConfig.OtherPromotionComeOutDay)
            return User.Cash >= CommonConfig.OtherPromotionComeOutCoins ? null
                : PurchasedGrade is var grade && grade == 0 ? Gifts.Grade0GiftDiamondPayItem : Gifts.GetPayGiftItemNextGrace(grade, true);
        return DaysHere >= CommonConfig.FirstPromotionComeOutDay && User.Cash < CommonConfig.FirstPromotionComeOutCoins && PurchasedGrade == 0
            ? Gifts.Grade0GiftDiamondPayItem : null;
    }

    DiamondPayItem? NextTimeGiftLogic()
    {
        if (Now <= _nextGiftTime) return null;
        var grade = _lastIap?.Grade ?? 0;
        var gift = PurchasedGrade >= 0 ? Gifts.GetPayGiftItemNextGrace(grade, true)
            : CostCoins > 0 ? Gifts.GetPayGiftItemByGrace(grade == 0 ? GradeOfSpenders : grade, false)
            : Gifts.GetPayGiftItemPreviousGrace(grade, false);
        return User.Cash < gift?.ComeOutCoins ? gift : null;
    }

    // ---- in the save

    public WqJSONObject SerializeToJson()
    {
        var json = SaveWriter.Dict(("DiamondGift_NextGiftTime", _nextGiftTime), ("DiamondGift_CostCoin", CostCoins), ("DiamondGift_lastGiftTime", _lastGiftTime));
        if (_lastIap != null) json.Add("DiamondGift_lastIap", _lastIap.SerializeToJson());
        if (CurrentGift != null) json.Add("DiamondGift_currentIap", CurrentGift.SerializeToJson());
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json)
    {
        (_nextGiftTime, _lastGiftTime) = (json.GetLong("DiamondGift_NextGiftTime", 0), json.GetLong("DiamondGift_lastGiftTime", 0));
        CostCoins = json.GetInt("DiamondGift_CostCoin", 0);
        _lastIap = Read("DiamondGift_lastIap");
        CurrentGift = Read("DiamondGift_currentIap");

        DiamondPayItem? Read(string key)
        {
            if (json.Get(key) is not { isDict: true } saved) return null;
            var item = new DiamondPayItem();
            item.DeserializeFromJson(saved);
            return item;
        }
    }

    public void Reset()
    {
        (_lastGiftTime, _nextGiftTime, CostCoins) = (0, 0, 0);
        CurrentGift = _lastIap = null;
        UpdateIsOpen();
    }
}
