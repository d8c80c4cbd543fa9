using Brisklume;
using WqKit;

namespace ServiceTests;

public sealed class KilledPurchaseTests : ShopTest
{
    /// <summary>The player's files as they were when the program was killed, and whether something had been sold by then.</summary>
    sealed record Moment(string Name, string Files, bool IsSold);

    readonly List<Moment> _moments = [];
    bool _isSold;

    void Remember(string name)
    {
        var copy = Directory.CreateDirectory(Folders.Data + "-killed" + _moments.Count).FullName;
        foreach (var file in Directory.GetFiles(Folders.Data)) File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
        _moments.Add(new(name, copy, _isSold));
    }

    void OnWritten(string path)
    {
        _isSold |= path.EndsWith("till.db", StringComparison.Ordinal);
        Remember(Path.GetFileName(path));
    }

    /// <summary>Somebody presses the button of something in a box, pays at the till and takes what he has bought, while his files are watched.</summary>
    void Watch(Action press)
    {
        Game.SaveData();
        FileUtil.Written += OnWritten;
        EventManager.RegisterEvent<WqPurchasePurchaseEvent, string, string>(WqPurchaseManager.PurchaseEvent, (kind, _, _) => Remember($"{kind}"));
        EventManager.RegisterEvent<string, WqPurchaseResult, string>(WqPurchaseManager.PurchaseFinished, (_, _, _) => Remember("finished"));
        EventManager.RegisterEvent(PurchaseRecord.PurchaseRecordUpdateEvent, () => Remember("given, but nobody knows"));
        EventManager.RegisterEvent<IAPItem>(WqPurchaseManager.PurchaseGranted, _ => Remember("given, but not saved"));
        try
        {
            press();
            Runner.Advance(1);
            Remember("at the till");
            Box<TillBox>().OnBuy();
            for (var i = 0; i < 4; i++)
            {
                Remember("the shop closes");
                Runner.Advance(0.25);
            }
            // The pig bursts first.
            Runner.Advance(1.5);
            Box<PurchasePromptBox>().OnContinue();
            for (var i = 0; i < 5; i++)
            {
                Remember("coins fly");
                Runner.Advance(0.5);
            }
        }
        finally { FileUtil.Written -= OnWritten; }
        Assert.InRange(_moments.Count, 20, 60);
        Assert.Contains(_moments, static moment => !moment.IsSold);
    }

    /// <summary>Killed in whatever moment, the player has what was sold, once, and nothing that wasn't.</summary>
    [Fact]
    public void What_was_paid_for_is_given_once()
    {
        Watch(BuyCoins);
        Assert.Equal((3200, 499), (User.Cash, User.GetPurchaseRMCount(0, int.MaxValue)));
        foreach (var (name, files, isSold) in _moments)
            for (var start = 0; start < 2; start++)
            {
                using var next = new NextRun(files);
                Assert.Equal((name, isSold ? (3200, 499) : (500, 0)), (name, (next.Coins, next.Bought)));
                Assert.False(next.HasMore);
                Assert.Empty(next.Errors);
            }
    }

    /// <summary>What there is only once isn't for sale any more when it has been sold, and still is when it hasn't.</summary>
    [Theory]
    [InlineData(ActivityType.Undefined)]
    [InlineData(ActivityType.DailyEvent_SaveMoney)]
    [InlineData(ActivityType.DailyEvent_Ducks)]
    public void What_was_sold_is_not_offered_again(ActivityType during)
    {
        User.LevelStatus.Reset(40);
        Watch(during switch
        {
            ActivityType.DailyEvent_SaveMoney => OpenPig(),
            ActivityType.DailyEvent_Ducks => OpenNest(),
            _ => OpenGift(),
        });
        Assert.False(IsForSale(during));
        foreach (var (name, files, isSold) in _moments)
        {
            using var next = new NextRun(files);
            Assert.Equal((name, isSold, !isSold), (name, next.Bought > 0, IsForSale(during)));
            Assert.Empty(next.Errors);
        }
    }

    static bool IsForSale(ActivityType during)
    {
        if (during == ActivityType.DailyEvent_SaveMoney) return SaveMoneyActivityController.Current?.GetActivityStatus() == ActivityStatus.Started;
        if (during == ActivityType.Undefined) return PromotionDaily.Instance.CurrentGift != null;
        // After the duckling's nest comes the mother's.
        PromotionFindDucks.Instance.CheckToOpen(PromotionCheckPoint.MapScene);
        return PromotionFindDucks.Instance.CurrentGift!.iapKey == PromotionFindDucks.IAP_KEY_BABY_GIFT;
    }

    // Each opens the box of something, and returns what its button does.

    static Action OpenGift()
    {
        var later = Clock.Now.AddDays(10);
        Clock.Wall = () => later;
        return Open(PromotionDaily.Instance);
    }

    static Action OpenNest()
    {
        Meet<FindDucksActivityUserModel>(ActivityType.DailyEvent_Ducks).isOncePlayedLevel = true;
        return Open(PromotionFindDucks.Instance);
    }

    static Action Open(Promotion offer)
    {
        Assert.True(offer.CheckToOpen(PromotionCheckPoint.MapScene).HasPopup);
        Runner.Advance(1);
        return Box<GiftBox>().Purchase;
    }

    static Action OpenPig()
    {
        Meet<SaveMoneyActivityUserModel>(ActivityType.DailyEvent_SaveMoney).money = 4000;
        Manager.ShowSaveMoneyActivityBox(false);
        Runner.Advance(1);
        return Box<SaveMoneyActivityBox>().Buy;
    }

    /// <summary>An event that the player has met on the map.</summary>
    static T Meet<T>(ActivityType type) where T : ActivityUserModel
    {
        var now = Clock.Now.ToUnixTimeSeconds();
        ActivityManager.Instance!.UpdateActivitiesInfo(WqJSON.Deserialize($$"""[{"activityID":9,"type":"{{type}}","startAt":{{now - 10}},"endAt":{{now + 99999}},"duration":-1}]""", true));
        var model = ActivityManager.Instance.GetUserModel<T>(type)!;
        (model.startTime, model.lastRefreshTime, model.timeLeft, model.isOpenCutsceneTriggered, model.isOpenCutsceneFinished) = (now, now, 99999, true, true);
        return model;
    }
}
