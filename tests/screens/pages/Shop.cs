/*
 * Takes the shop through its states and keeps pictures of them: plain, with a gift, at the till,
 * after a purchase that succeeds and after one that fails. ShootAll does this for one language,
 * ShootOwnPrices for a user whose prices and offers come from ScientificRevenueManager and
 * PromotionManager, and ShopAtHome within the started game. Open is the common step that shows a
 * box, waits and returns it. The user, the purchase manager and the data folder have to be there
 * before the shop opens.
 */
using Brisklume;

/// <summary>The shop, its till and what it hands over.</summary>
static class Shop
{
    static PopupPanelManager Boxes => PopupPanelManager.Current!;

    /// <summary>
    /// The box has 1.2 seconds to appear under the Box holder. If none of type T is there by then,
    /// the result is null in spite of its type, and the caller fails when it uses it.
    /// </summary>
    static T Open<T>(Page page, Action open) where T : PopupPanel
    {
        open();
        page.Pass(1.2);
        return UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<T>()!;
    }

    static void ShootAll(Page page, string language)
    {
        global::Boxes.Begin(page, language);
        Directory.CreateDirectory(Folders.Data);
        GameManager.Instance!.InitUser();
        Assets.Find<SceneObject>("UserInfo")!.Clone(UIManager.Instance!.GetHolderByType(UIHolderType.Info)!);
        new SceneObject("purchases").Add<WqPurchaseManager>().Start();
        var shop = Open<DiamondShopBox>(page, static () => Boxes.ShowDiamondShopBox(new(PaySourceVia.UserBar, null, null, "Coins"), false));
        page.Shoot(language + "-shop");
        // Works on this same shop and puts the packs back, so that the purchase below starts from
        // the full list.
        ShootWithGift(page, language, shop);
        shop.items[1].OnBuy();
        page.Pass(1.2);
        page.Shoot(language + "-till");
        // The pack's OnBuy only leads to the till; pressing the button there makes the purchase,
        // and the PurchasePromptBox must be open 1.6 seconds later for OnContinue.
        UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<TillBox>()!.OnBuy();
        page.Pass(1.6);
        page.Shoot(language + "-bought");
        UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<PurchasePromptBox>()!.OnContinue();
        if (language == "en") page.Film("coins", 8, 2.4);
        page.Pass(3);
        // Set only after the purchase that has to succeed, as it changes the answer to those that
        // follow. This time the page presses nothing at the till before the picture.
        LocalStore.Answer = StoreAnswer.Failure;
        shop = Open<DiamondShopBox>(page, static () => Boxes.ShowDiamondShopBox(new(PaySourceVia.UserBar, null, null, "Coins"), false));
        shop.items[1].OnBuy();
        page.Pass(1.6);
        page.Shoot(language + "-failed");
    }

    /// <summary>As it is while a gift is offered: some of the packs wait behind a button.</summary>
    static void ShootWithGift(Page page, string language, DiamondShopBox shop)
    {
        shop.Rect_Gift.SetActive(true);
        shop.Rect_Gift.GetInChildren<DiamondShopItem>()!.UpdateDiamondPayItem(shop, DiamondPayConfig.Current.GetPayGiftItemByGrace(1, high: true)!, PaySourceVia.UserBar);
        // The first three packs stay in sight and the rest are hidden. The range needs at least
        // three items, or it throws.
        foreach (var pack in shop.items[3..]) pack.Object.SetActive(false);
        shop.MoreBtn.SetActive(true);
        // Arrange follows each change of what is visible, here and below, so that the places fit
        // the packs that are shown.
        shop.Arrange(Screen.Landscape);
        page.Pass(0.5);
        page.Shoot(language + "-gift");
        foreach (var pack in shop.items) pack.Object.SetActive(true);
        shop.MoreBtn.SetActive(false);
        shop.Arrange(Screen.Landscape);
        page.Pass(0.5);
        page.Shoot(language + "-all");
        shop.Rect_Gift.SetActive(false);
        shop.UpdateList();
    }

    /// <summary>What is shown at the start when something was bought just before the end, and the shop over the map.</summary>
    [Page]
    static void ShopAtHome(Page page)
    {
        Directory.CreateDirectory(Folders.Data);
        // Has to be written before Boot.Start, so that the start finds a purchase not yet handed
        // over. WriteAllText makes no folders, hence the line before it.
        File.WriteAllText(Path.Combine(Folders.Data, "till.db"), """{"1":"com.quenlark.brisklume.gift999"}""");
        page.Camera.Object.DestroyNow();
        Boot.Start();
        // Waits for the launcher for at most 300 * 0.1 = 30 seconds, then goes on whether it is
        // active or not.
        for (var i = 0; i < 300 && !Launcher.active; i++) page.Pass(0.1);
        page.Pass(2);
        page.Shoot("start");
        UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<PurchasePromptBox>()!.OnContinue();
        page.Film("taken", 8, 2);
        GameManager.Instance!.User!.SetEventIsPlayed("Arrival");
        GameManager.Instance.GotoMapScene();
        page.Pass(3);
        page.Shoot("map");
        // Goes the player's way, by the plus button of the user bar, instead of calling the panel
        // manager.
        Open<DiamondShopBox>(page, static () => UserInfo.Current!.OnGoldPlusClick());
    }

    /// <summary>The shop of somebody for whom a service sets the prices: its packs with the offer of these days, and that offer in its box.</summary>
    static void ShootOwnPrices(Page page)
    {
        global::Boxes.Begin(page, "en");
        Directory.CreateDirectory(Folders.Data);
        GameManager.Instance!.InitUser();
        Assets.Find<SceneObject>("UserInfo")!.Clone(UIManager.Instance!.GetHolderByType(UIHolderType.Info)!);
        new SceneObject("purchases").Add<WqPurchaseManager>().Start();
        ScientificRevenueManager.SetIfSrUser(true);
        ScientificRevenueManager.Init();
        GameManager.Instance.User!.LevelStatus.Reset(30);
        var shop = Open<DiamondShopBox>(page, static () => Boxes.ShowDiamondShopBox(new(PaySourceVia.UserBar, null, null, "Coins"), false));
        page.Shoot("shop");
        // The moment is worked out once and kept, so the clock stands still three days ahead.
        // Worked out inside the function, it would be asked of the clock that it sets.
        var now = Clock.Now.AddDays(3);
        Clock.Wall = () => now;
        PromotionManager.Instance!.CheckToOpen(PromotionCheckPoint.DiamondShop);
        // The shop was open before the offer began, so its list has to be built again to take it
        // in.
        shop.UpdateList();
        page.Pass(0.5);
        page.Shoot("offer");
        shop.UnFold();
        page.Pass(0.5);
        page.Shoot("more");
        shop.ClickClose();
        page.Pass(1);
        PromotionDaily.Instance.ShowBox("ClickBtn", false);
        page.Pass(1.5);
    }

    [Page(Width = 1600, Height = 900)] static void ShopWithOwnPrices(Page page) => ShootOwnPrices(page);
    [Page(Width = 720, Height = 1280)] static void ShopWithOwnPricesUpright(Page page) => ShootOwnPrices(page);

    [Page(Width = 1600, Height = 900)] static void ShopInEnglish(Page page) => ShootAll(page, "en");
    [Page] static void ShopInGerman(Page page) => ShootAll(page, "de");
    [Page] static void ShopInArabic(Page page) => ShootAll(page, "ar");
    [Page] static void ShopInJapanese(Page page) => ShootAll(page, "ja");
    [Page(Width = 720, Height = 1280)] static void ShopUprightInEnglish(Page page) => ShootAll(page, "en");
    [Page(Width = 540, Height = 960)] static void ShopUprightInGerman(Page page) => ShootAll(page, "de");
    [Page(Width = 540, Height = 960)] static void ShopUprightInArabic(Page page) => ShootAll(page, "ar");
    [Page(Width = 540, Height = 960)] static void ShopUprightInJapanese(Page page) => ShootAll(page, "ja");
}
