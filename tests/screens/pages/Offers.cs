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
        Show("first", gifts.Grade0GiftDiamondPayItem!, Manager.ShowSaleGiftBoxUI);
        Show("larger", gifts.GetPayGiftItemByGrace(1, high: true)!, Manager.ShowSaleGiftBoxUI);
        Show("season", gifts.GetPayItem(PromotionFeature.IAP_KEY_GIFT)!, Manager.ShowSaleFeatureGiftBoxUI);
        Show("card", gifts.GetPayItem(PromotionAmazonGift.IAP_KEY_GIFT)!, Manager.ShowAmazonGiftBox);
        Show("duckling", gifts.GetPayItem(PromotionFindDucks.IAP_KEY_BABY_GIFT)!, Manager.ShowFindDucksGiftBox);
        Show("duck", gifts.GetPayItem(PromotionFindDucks.IAP_KEY_MAMA_GIFT)!, Manager.ShowFindDucksGiftBox);

        void Show(string name, DiamondPayItem gift, Func<DiamondPayItem, string, bool, bool> open)
        {
            open(gift, "ClickBtn", false);
            HomeBoxes.InEachLanguage(page, name, static () => { });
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
        GameManager.Instance!.User!.LevelStatus.Reset(30);
        GameManager.Instance.User.CashBase = 300;
        Events.GoTo(Clock.Now.AddDays(5), withOffers: true);
        page.Film("comes", 8, 4);
        Holder.GetInChildren<CoinSaleGiftBoxPop>()!.BoxOverlayClick();
        page.Pass(2);
        page.Shoot("map");
        Home.Click("Offers/Strip/Buttons/Daily/Content/Button");
        page.Pass(1.5);
        LocalStore.Answer = StoreAnswer.Yes;
        Holder.GetInChildren<CoinSaleGiftBoxPop>()!.Purchase();
        page.Pass(2);
        page.Shoot("bought");
        Holder.GetInChildren<PurchasePromptBox>()!.OnContinue();
        page.Pass(4);
    }

    static SceneObject Holder => UIManager.Instance!.GetHolderByType(UIHolderType.Box)!;

    [Page(Width = 1600, Height = 900)] static void OfferAtHome(Page page) => ShootAtHome(page);
    [Page(Width = 720, Height = 1280)] static void OfferAtHomeUpright(Page page) => ShootAtHome(page);
}
