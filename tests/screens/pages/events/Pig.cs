/*
 * Follows the coin-saving event to one of two ends, chosen by breaks: on the wide screen the pot
 * is bought and bursts, on the upright one the player backs out of the shop and seven days pass.
 * Both share the way there, by the first box, a won level and the shop. LetOthersCome clears the
 * screen before the map is shot and again at the end.
 */
using Brisklume;

/// <summary>The pig that saves coins, until it is broken or has gone.</summary>
static class Pig
{
    static SaveMoneyActivityController Bank => SaveMoneyActivityController.Current!;

    /// <summary>
    /// Looks the panel up anew at each use, so it has to be open by then; hence the pauses before
    /// the calls.
    /// </summary>
    static T Box<T>() where T : PopupPanel => UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<T>()!;

    static void SaveMoney(Page page, bool breaks)
    {
        Events.Enter(page, ActivityType.DailyEvent_SaveMoney);
        page.Pass(2);
        page.Shoot("box");
        HomeBoxes.InEachLanguage(page, "languages", static () => { });
        LetOthersCome(page);
        page.Shoot("map");
        WinALevel(page);
        // Overwrites what the level has left, so the sum in the box does not depend on the
        // winnings.
        Bank.GetUserModel().money = breaks ? 6400 : 2000;
        PopupPanelManager.Current!.ShowSaveMoneyActivityBox(false);
        page.Pass(1.5);
        page.Shoot("saved");
        Box<SaveMoneyActivityBox>().Buy();
        page.Pass(1.5);
        page.Shoot("asks");
        EscapeTraverse.CanEscape();
        page.Pass(1.5);
        EscapeTraverse.CanEscape();
        page.Pass(1.5);
        PopupPanelManager.Current.ShowDiamondShopBox(new(PaySourceVia.UserBar, null, null, "Coins"), false);
        page.Pass(1.5);
        page.Shoot("shop");
        if (breaks)
        {
            Box<DiamondShopBox>().Object.GetInChildren<DiamondShopItemSavePot>()!.OnBuy();
            page.Pass(1.5);
            page.Shoot("till");
            Box<TillBox>().OnBuy();
            page.Film("bursts", 16, 3);
            page.Shoot("bought");
            Box<PurchasePromptBox>().OnContinue();
            page.Pass(3);
        }
        else
        {
            EscapeTraverse.CanEscape();
            Events.GoTo(Clock.Now.AddDays(7));
            page.Pass(3);
        }
        LetOthersCome(page);
        page.Shoot("ends");
    }

    /// <summary>Another event is on as well.</summary>
    static void LetOthersCome(Page page)
    {
        // Ends after four quiet rounds. A box or a blocking scene sets quiet to 0, which the loop
        // raises to 1, so three more quiet rounds must follow. There is no upper limit: while
        // something keeps coming, this goes on.
        for (var quiet = 0; quiet < 4; quiet++)
        {
            if (UIBoxOverlay.HasBox || CutsceneManager.Current?.Has(CutsceneStartType.Block) == true) quiet = 0;
            CutsceneManager.Current?.StopAllCutScene();
            if (UIBoxOverlay.HasBox) EscapeTraverse.CanEscape();
            page.Pass(0.7);
        }
    }

    /// <summary>The coins of a real level.</summary>
    static void WinALevel(Page page)
    {
        Bank.GetUserModel().money = 1400;
        Events.WinARealLevel(page, () => page.Film("eats", 12, 3), coins: 23);
    }

    [Page(Width = 1920, Height = 1080)] static void PigWide(Page page) => SaveMoney(page, breaks: true);
    [Page(Width = 1080, Height = 1920)] static void PigUpright(Page page) => SaveMoney(page, breaks: false);
}
