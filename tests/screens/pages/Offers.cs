/*
 * Photographs the gift boxes in two ways, each on a wide and an upright page. ShootBoxes opens
 * them directly through the popup manager, one gift after the other, with only a user and a
 * purchase manager set up. ShootAtHome goes through the game instead: an offer appears, is closed,
 * is found again in the row beside the map and is bought. Open boxes are looked up under Holder,
 * so time must pass for them to appear before they are used.
 */
using Brisklume;

/// <summary>Gifts that are offered for a while.</summary>
static class Offers
{
    static PopupPanelManager Manager => PopupPanelManager.Current!;

    /// <summary>Every gift in its box, in each language.</summary>
    static void ShootBoxes(Page page)
    {
        Boxes.Begin(page);
        Directory.CreateDirectory(Folders.Data);
        GameManager.Instance!.InitUser();
        new SceneObject("purchases").Add<WqPurchaseManager>().Start();
        var gifts = DiamondPayConfig.Current;
        Show("0", gifts.Grade0GiftDiamondPayItem!);
        Show("lowest", gifts.GetPayGiftItemByGrace(1, high: false)!);
        // Both ends are included: grades 1 to 3 would give three boxes, named 1, 2 and 3.
        for (var grade = gifts.minGrade; grade <= gifts.maxGrade; grade++) Show($"{grade}", gifts.GetPayGiftItemByGrace(grade, high: true)!);
        Show("season", gifts.GetPayItem(PromotionFeature.IAP_KEY_GIFT)!);
        Show("card", gifts.GetPayItem(PromotionAmazonGift.IAP_KEY_GIFT)!);
        Show("duckling", gifts.GetPayItem(PromotionFindDucks.IAP_KEY_BABY_GIFT)!);
        Show("duck", gifts.GetPayItem(PromotionFindDucks.IAP_KEY_MAMA_GIFT)!);

        void Show(string name, DiamondPayItem gift)
        {
            Manager.ShowGiftBox(PopupPanelType.CoinSaleGiftBox, gift, "ClickBtn", false);
            HomeBoxes.InEachLanguage(page, name, static () => { });
            // Called for what it does to the open box, as the answer is dropped. The second after
            // it passes before the next gift is shown.
            EscapeTraverse.CanEscape();
            page.Pass(1);
        }
    }

    [Page(Width = 1600, Height = 900)] static void OfferBoxes(Page page) => ShootBoxes(page);
    [Page(Width = 720, Height = 1280)] static void OfferBoxesUpright(Page page) => ShootBoxes(page);

    /// <summary>An offer comes by itself, is closed, and waits at the side of the map until the player buys it.</summary>
    static void ShootAtHome(Page page)
    {
        Home.Enter(page, 0, knowsStory: true);
        // Level and cash are set before GoTo brings the offers, so that these are chosen for this
        // player.
        GameManager.Instance!.User!.LevelStatus.Reset(30);
        GameManager.Instance.User.CashBase = 300;
        Events.GoTo(Clock.Now.AddDays(5), withOffers: true);
        page.Film("comes", 8, 4);
        Holder.GetInChildren<GiftBox>()!.BoxOverlayClick();
        page.Pass(2);
        page.Shoot("map");
        UnfoldAll(page);
        page.Shoot("row");
        Home.Click("Offers/Strip/Buttons/PromotionDaily/Content/Button");
        page.Pass(1.5);
        // The store's answer must be there before Purchase asks for it.
        LocalStore.Answer = StoreAnswer.Yes;
        Holder.GetInChildren<GiftBox>()!.Purchase();
        page.Pass(2);
        page.Shoot("bought");
        Holder.GetInChildren<PurchasePromptBox>()!.OnContinue();
        page.Pass(4);
    }

    /// <summary>As many offers as there can be at once wait in one row.</summary>
    static void UnfoldAll(Page page)
    {
        var now = Clock.Now.ToUnixTimeSeconds();
        ActivityType[] sales = [ActivityType.DailyEvent_Ducks, ActivityType.Apple_Feature_0801, ActivityType.feature_promotion_amazon];
        // Each sale began 9 seconds ago and lasts for more than a day, so it is running now; the
        // ids count up from 900.
        var list = sales.Select((type, i) => $$"""{"activityID":{{900 + i}},"type":"{{type}}","startAt":{{now - 9}},"endAt":{{now + 99999}},"duration":-1}""");
        ActivityManager.Instance!.UpdateActivitiesInfo(WqKit.WqJSON.Deserialize($"[{string.Join(',', list)}]", true));
        var ducks = ActivityManager.Instance.GetUserModel<FindDucksActivityUserModel>(ActivityType.DailyEvent_Ducks)!;
        // The ducks count as played and their opening scene as seen before the promotions are
        // checked below.
        ducks.isOncePlayedLevel = ducks.isOpenCutsceneTriggered = ducks.isOpenCutsceneFinished = true;
        foreach (var promotion in PromotionManager.Instance!.Promotions)
        {
            // Promotions without a popup are passed over. For the others the box needs time to
            // appear before it can be found, and is closed before the next check.
            if (!promotion.CheckToOpen(PromotionCheckPoint.MapScene).HasPopup) continue;
            page.Pass(1.5);
            Holder.GetInChildren<GiftBox>()!.Close();
            page.Pass(1);
        }
        Home.Click("Offers/Strip/Arrow");
        page.Pass(1);
    }

    static SceneObject Holder => UIManager.Instance!.GetHolderByType(UIHolderType.Box)!;

    [Page(Width = 1600, Height = 900)] static void OfferAtHome(Page page) => ShootAtHome(page);
    [Page(Width = 720, Height = 1280)] static void OfferAtHomeUpright(Page page) => ShootAtHome(page);
}
