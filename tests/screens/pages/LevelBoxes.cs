/*
 * Photographs the popups that stand around a level (start, buy, offer, claim, quit) while no level
 * is ever entered. ShootAll and the language page first call Begin, which sets up the user, and
 * then hand Show one opener after another; Show opens, waits, shoots and clears away. The user is
 * shared by these steps and never reset in full between them, so level, energy and props carry
 * over from one picture to the next, and moving a step changes the pictures after it.
 */
using Brisklume;

/// <summary>The boxes around a level, in all the states in which players see them.</summary>
static class LevelBoxes
{
    static UserModel User => GameManager.Instance!.User!;

    /// <summary>A player who is on this level.</summary>
    static void Begin(Page page, int level, string language = "en")
    {
        Boxes.Begin(page, language);
        GameManager.Instance!.InitUser();
        User.LevelStatus.Reset(level);
        User.EnergyStatus.FullEnergy();
    }

    static void Start(int level, ShowStartBoxReason reason = ShowStartBoxReason.fromMapButton) =>
        Boxes.Manager.ShowStartBox(level, PopupPanelWayType.Normal, reason);

    static void Show(Page page, string name, Action open)
    {
        open();
        page.Pass(1.2);
        page.Shoot(name);
        // ToArray takes a copy first, so destroying a box can't disturb the walk. Only children
        // with a PopupPanel go; whatever else the holder contains stays.
        foreach (var box in UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.Children.ToArray()) if (box.Get<PopupPanel>() != null) box.DestroyNow();
        page.Pass(0.5);
    }

    static void ShootAll(Page page)
    {
        Begin(page, 3);
        Show(page, "new", () => Start(3));
        User.LevelStatus.Reset(8);
        User.AddStartProp(StartPropType.ColorBomb, 2, TrackGotSource.MailWq);
        Show(page, "some", () => Start(8));
        User.LevelStatus.Reset(14);
        User.ReduceStartProp(StartPropType.Square, 3, 0);
        Show(page, "chosen", () =>
        {
            Start(14);
            // The box has to stand before its first prop can be clicked. Show then waits another
            // 1.2, so the picture is taken after the click has taken effect.
            page.Pass(1.2);
            LevelStart.Current!.props[0].OnClick();
        });
        Show(page, "again", () => Start(14, ShowStartBoxReason.fromCurrentFailedLevel));
        User.LevelStatus.Reset(LevelSetConfig.MaxOpenedLevel + 1);
        Show(page, "bonus", () => Start(BonusDataManager.Instance.GetBonusLevel()));
        User.LevelStatus.Reset(14);
        Show(page, "buy", () => Boxes.Manager.ShowPropBuyBox(new((int)StartPropType.Square, 1, typeof(LevelStart)), PopupPanelWayType.Normal));
        Show(page, "offer", () => Boxes.Manager.ShowMorePropBuyBox(new((int)PropsType.Spoon, 2), PopupPanelWayType.Normal));
        Show(page, "claim", () => Boxes.Manager.ShowPropClaimBox(new((int)PropsType.Spoon, 2, 3), PopupPanelWayType.Normal));
        User.EnergyStatus.ReduceEnergy(1);
        Show(page, "quit", Boxes.Manager.ShowQuitConfirmBox);
        // Granted only after the plain quit box has been shot, as nothing here takes the grant
        // back.
        User.GetUnlimitedEnergy(new(SysteItemType.UnlimitEnergy, 0, 900), TrackGotSource.Cheat);
        Show(page, "quit free", Boxes.Manager.ShowQuitConfirmBox);
        // Opened without Show, which would destroy the box: both films and the click between them
        // need it to stay.
        Start(14);
        page.Film("opens", 12, 1.1);
        LevelStart.Current!.props[2].OnClick();
        page.Film("takes", 8, 0.35);
    }

    [Page]
    static void LevelBoxesWide(Page page) => ShootAll(page);

    [Page(Width = 540, Height = 960)]
    static void LevelBoxesUpright(Page page) => ShootAll(page);

    /// <summary>The longest words, and letters that run to the left.</summary>
    [Page]
    static void LevelBoxesInOtherLanguages(Page page)
    {
        Begin(page, 9);
        User.EnergyStatus.ReduceEnergy(1);
        foreach (var code in new[] { "de", "ru", "ar", "pt" })
        {
            // No box is open at this point, because Show has cleared the last one, so each box is
            // built under the new language.
            LangConfig.Current.CurLangCode = code;
            Show(page, $"{code}-start", () => Start(9, ShowStartBoxReason.fromCurrentFailedLevel));
            Show(page, $"{code}-offer", () => Boxes.Manager.ShowMorePropBuyBox(new((int)StartPropType.Stripe, 1), PopupPanelWayType.Normal));
            Show(page, $"{code}-quit", Boxes.Manager.ShowQuitConfirmBox);
        }
        // Still in "pt", the last code of the loop; this box is left open.
        Start(9);
        page.Pass(1);
    }
}
