/*
 * Plays through scenes on the home map and records panels, gifts, letters, building work,
 * decorations and trees with the page's Compare, Film and Shoot. A shared method holds each
 * scenario, and two small page methods run it in a wide and an upright window. A scenario enters
 * home first, then writes progress straight into the user model and the managers, and opens what
 * is to be seen. That state is global and carries over from step to step, so the order of the
 * steps decides what a picture shows. Scenes in several languages go through InEachLanguage, which
 * ends in English.
 */
using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

/// <summary>Boxes and panels over the map, in both shapes of the window and in four languages.</summary>
static class HomeBoxes
{
    /// <summary>
    /// Indexed by the picture number in InEachLanguage, so the order here is the order of the
    /// pictures; four entries fill two rows of two.
    /// </summary>
    internal static readonly string[] Languages = ["en", "de", "ar", "ja"];

    /// <summary>
    /// Looked up again at each use, so it follows the current GameManager. It throws if there is no
    /// instance or no user yet, which is why scenarios call Home.Enter first.
    /// </summary>
    static UserModel User => GameManager.Instance!.User!;

    /// <summary>The same in all languages, side by side; what was shown for the one before is closed first.</summary>
    internal static void InEachLanguage(Page page, string moment, Action show)
    {
        page.Compare(moment, Languages.Length, i =>
        {
            // The language changes before show runs, so a box that takes its texts while opening
            // already finds the new code.
            Speak(Languages[i]);
            show();
            page.Pass(1.6);
        }, columns: 2);
        // Without this the steps after the comparison would go on in Japanese, the last entry of
        // the list.
        Speak("en");
    }

    /// <summary>
    /// The code is set before the event is fired, so listeners that read it in answer to the event
    /// get the new language. No page time passes here; the caller has to grant it.
    /// </summary>
    internal static void Speak(string language)
    {
        LangConfig.Current.CurLangCode = language;
        WqKit.EventManager.ExecuteEvent(UITextLanguage.CHANGE_UI_LANG_CONTENT_EVENT);
    }

    /// <summary>
    /// Goes through the escape handling and not through a button of the box. CanEscape is called
    /// for its effect and its result is dropped; the 1.5 of page time lets the closing finish
    /// before the caller looks for boxes or opens another.
    /// </summary>
    static void Close(Page page)
    {
        EscapeTraverse.CanEscape();
        page.Pass(1.5);
    }

    static void ShowPeople(Page page)
    {
        Home.Enter(page, 0);
        var known = User.GetDataModel<CharacterInfoUserModel>()!;
        // Unlocked before the gallery opens, so its first picture already has them. C1 has to be
        // among them for the box shown further down.
        known.UnlockCharactors(["C1", "C3", "C4", "C6"]);
        known.UnlockFunFacts(["FF1", "FF2", "FF3", "FF4", "FF5", "FF11"]);
        InEachLanguage(page, "gallery", () =>
        {
            // From the second language on the status is already CharacterInfo. The detour over
            // Normal, with a little time in between, makes the next assignment a change again.
            VuzEnvController.current!.Status = VuzEnvStatus.Normal;
            page.Pass(0.1);
            VuzEnvController.current.Status = VuzEnvStatus.CharacterInfo;
        });
        InEachLanguage(page, "nell", () =>
        {
            // In the first language no such box is open, and an escape would then hit whatever
            // else is on the screen, so the box is looked for first.
            if (Scenes.FindObject("CharacterInfoBox") != null) Close(page);
            PopupPanelManager.Current!.ShowCharacterInfoBox(new CharacterInfoBoxData("C1"));
        });
        // The last round leaves its box open, as the check above only closes the one from the
        // round before.
        Close(page);
    }

    [Page(Width = 1920, Height = 1080)] static void PeopleWide(Page page) => ShowPeople(page);
    [Page(Width = 1080, Height = 1920)] static void PeopleUpright(Page page) => ShowPeople(page);

    static void OpenGift(Page page)
    {
        Home.Enter(page, 0);
        foreach (var (moment, gift) in new[] { ("few", "UnlimitEnergy-0-900;Diamond-0-100"), ("many", "UnlimitEnergy-0-900;Diamond-0-100;Prop-Spoon-3;StartProp-Stripe-2;StartProp-Square-2"), ("look", "Skin-Fireplace_4-1"), ("flat look", "Skin-LivingWall_1-1") })
        {
            // A gift is a list of codes parted by semicolons, one award for each:
            // "UnlimitEnergy-0-900;Diamond-0-100" gives two items, the "many" gift five, and a
            // look a single one.
            List<SystemAwardItem> awards = [.. gift.Split(';').Select(static code => new SystemAwardItem(code, TrackGotSource.Cheat))];
            // Grant is an argument here, so it runs before the view opens, and the view shows what
            // it returned.
            PopupPanelManager.Current!.ShowOpenGiftView(OpenGiftView.Grant(awards, TrackGotSource.Cheat, null));
            if (moment == "few") page.Film("opens", 16, 2);
            page.Pass(4);
            page.Shoot(moment);
            // The view has to be gone before the next round opens its own.
            Close(page);
        }
    }

    [Page(Width = 1920, Height = 1080)] static void GiftOpensWide(Page page) => OpenGift(page);
    [Page(Width = 1080, Height = 1920)] static void GiftOpensUpright(Page page) => OpenGift(page);

    /// <summary>The chart of the world, in the moment in which the island is opened, and later.</summary>
    static void ShowWorld(Page page)
    {
        Home.Enter(page, 0);
        InEachLanguage(page, "closed", Show);
        Close(page);
        // Comes after the "closed" pictures, which need the tasks unfinished; from here on the
        // chart is seen with all of them done.
        foreach (var task in TaskConfig.Current.items.Keys) User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        // Has to be set before the click below, so that the chart finds the newly opened map when
        // it comes up.
        VuzEnvController.current!.newOpenMap = "Island";
        Home.Click("World/Content/Button");
        page.Film("opens", 16, 3);
        Close(page);
        InEachLanguage(page, "world", Show);

        void Show()
        {
            // Called once for each language; only a chart left from the round before is closed, so
            // the first call does not send an escape to the map.
            if (Scenes.FindObject("MapUIWorldMap") != null) Close(page);
            PopupPanelManager.Current!.ShowWorldMap();
        }
    }

    [Page(Width = 1920, Height = 1080)] static void WorldWide(Page page) => ShowWorld(page);
    [Page(Width = 1080, Height = 1920)] static void WorldUpright(Page page) => ShowWorld(page);

    static void ShowLetters(Page page)
    {
        Home.Enter(page, 0);
        User.GetTaskInfo("T_EntranceGreetVisitor").SetStatus(TaskStatus.Finish, false);
        // All five letters are added before the button is filmed and the box opened; three of them
        // are opened one by one further down.
        foreach (var letter in new[] { "Localmail_Nell", "Localmail_Auction", "Localmail_Odile", "Localmail_Bruno", "Localmail_Marit" }) MailManager.current.AddLocalMail(letter);
        page.Film("button", 4, 1);
        InEachLanguage(page, "box", () =>
        {
            if (MailManager.current.MailBoxIsShow) Close(page);
            MailManager.current.ShowMailBoxUI();
        });
        // The picture number picks the tab. "All" stands last, so the box is left on that tab when
        // the letters are opened.
        page.Compare("empty", 4, tab =>
        {
            Home.Click("MailBox/Panel/Tabs/" + new[] { "Lives", "Asked", "Friends", "All" }[tab]);
            page.Pass(0.3);
        }, columns: 2);
        foreach (var letter in new[] { "Localmail_Nell", "Localmail_Auction", "Localmail_Bruno" })
            InEachLanguage(page, letter, () => MailManager.current.ShowMailLetterPaper(MailManager.current.GetMailData(letter)));
        // The loop ends with Localmail_Bruno and does not close its paper, so this claims what
        // that letter holds, in English again.
        Home.Click("MailLetterPaper/Panel/Claim");
        page.Film("claimed", 12, 2);
    }

    [Page(Width = 1920, Height = 1080)] static void LettersWide(Page page) => ShowLetters(page);
    [Page(Width = 1080, Height = 1920)] static void LettersUpright(Page page) => ShowLetters(page);

    /// <summary>Something takes its time: what is seen of that on the map, the box that shortens it, and the end. And what whoever lacks stars is told.</summary>
    static void Build(Page page)
    {
        const string task = "T_LivingRoomPaperWalls";
        Home.Enter(page, 2);
        // Finishes the tasks that stand before this one in the order of the configuration: with a,
        // b, task, c it would finish a and b. The map is then refreshed once, and the task itself
        // becomes active.
        foreach (var before in TaskConfig.Current.items.Keys.TakeWhile(static id => id != task)) User.GetTaskInfo(before).SetStatus(TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        User.GetTaskInfo(task).SetStatus(TaskStatus.Active, false);
        Home.Click("Tasks");
        page.Pass(2);
        Home.Card(task).OnButtonClick();
        page.Film("begins", 16, 9);
        page.Pass(4);
        page.Shoot("site");
        // The list is opened a second time because the card now belongs to a task that is being
        // worked on.
        Home.Click("Tasks");
        page.Pass(2);
        page.Shoot("card");
        Close(page);
        InEachLanguage(page, "box", () =>
        {
            while (UIBoxOverlay.HasBox) Close(page);
            PopupPanelManager.Current!.ShowTimeSpeedUpBox(task, PopupPanelWayType.Normal, null);
        });
        Close(page);
        // A second task is put straight into Build, just for the picture of its box, and is
        // finished afterwards so that it does not stay under construction in the later scenes.
        User.GetTaskInfo("T_EntranceWakeFountain").SetStatus(TaskStatus.Build, false);
        PopupPanelManager.Current!.ShowTimeSpeedUpBox("T_EntranceWakeFountain", PopupPanelWayType.Normal, null);
        page.Pass(2);
        page.Shoot("free");
        Close(page);
        User.GetTaskInfo("T_EntranceWakeFountain").SetStatus(TaskStatus.Finish, false);
        // Moves the stored build time back by 1000, so the work is over without that time passing
        // on the page. The short pass lets the map notice it before "ready" is taken.
        User.GetTaskInfo(task).SBuildTime -= 1000;
        page.Pass(1);
        page.Shoot("ready");
        page.Film("ends", 16, 12);
        // The end of the work leads into a talk, which has to be read through before the box for
        // stars can be shown.
        Talks.ReadOn(page, "ends");
        page.Pass(3);
        InEachLanguage(page, "stars", () =>
        {
            while (UIBoxOverlay.HasBox) Close(page);
            PopupPanelManager.Current!.ShowAddStarBox();
        });
    }

    [Page(Width = 1920, Height = 1080)] static void BuildWide(Page page) => Build(page);
    [Page(Width = 1080, Height = 1920)] static void BuildUpright(Page page) => Build(page);

    /// <summary>Signs on all that can be decorated; one thing tries its looks, and keeps one.</summary>
    static void Decorate(Page page)
    {
        Home.Enter(page, 0);
        // Goes by the beginning of the task's name, so new tasks of these two areas are included
        // by themselves.
        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => task.StartsWith("T_Entrance") || task.StartsWith("T_Living"))) User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        // The brush comes along with the first things that have looks.
        Scenes.FindComponent<MapUINormal>()!.Show();
        page.Pass(0.5);
        Home.Click("Decorate/Content/Button");
        page.Pass(1.5);
        page.Shoot("signs");
        // Opens the panel by its event, with the name of the thing, in place of a tap on its sign.
        WqKit.EventManager.ExecuteEvent(SkinCustomizePanel.UpdateEditerSkinEvent, "Fountain", SkinCustomizePanelEntry.Edit);
        page.Film("opens", 8, 1.4);
        // Collected after the panel has opened, since the items are its children. Their number
        // sets how many pictures are taken.
        var looks = Scenes.FindObject("Looks/Content/Strip/Panel/Looks")!.GetAllInChildren<SkinChoiceItem>();
        page.Compare("looks", looks.Count, i =>
        {
            looks[i].OnClick();
            page.Pass(0.8);
        }, columns: 2);
        // Confirms what was clicked last, so the final look of the strip is the one that is kept.
        SkinCustomizePanel.Current!.OnClickConfirm();
        page.Film("kept", 8, 1.6);
        // What is large is seen whole, too.
        WqKit.EventManager.ExecuteEvent(SkinCustomizePanel.UpdateEditerSkinEvent, "LivingWall", SkinCustomizePanelEntry.Edit);
        page.Pass(1.4);
        page.Shoot("wall");
    }

    [Page(Width = 1920, Height = 1080)] static void DecorateWide(Page page) => Decorate(page);
    [Page(Width = 1080, Height = 1920)] static void DecorateUpright(Page page) => Decorate(page);

    /// <summary>The wishing trees of both maps as more and more visitors come, and the newest ribbon on its way.</summary>
    static void WishingTrees(Page page)
    {
        Home.Enter(page, 0);
        foreach (var task in TaskConfig.Current.items.Keys) User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        Grow("WishTree", WishingTreeModel.WishTreeType.House);
        // Grow has just left 5 added visitors in the model with its last picture, and the film
        // shows what follows from that.
        page.Film("ribbon", 12, 2);
        Home.Travel(page, MapType.Island, 6);
        Grow("IslandWishTree", WishingTreeModel.WishTreeType.Island);

        void Grow(string tree, WishingTreeModel.WishTreeType type)
        {
            var model = User.GetDataModel<WishingTreeModel>()!;
            // The pairs lie one below and one above 150 and 450, so a change of the tree at these
            // counts shows between neighbouring pictures.
            int[] visitors = [0, 149, 151, 449, 451, 1500];
            // The counts are written before the views are updated, or the tree would show the
            // round before. Only the last picture has added visitors: i = 5 gives 1500 and 5, i =
            // 1 gives 149 and 0.
            page.Compare(tree, visitors.Length, i =>
            {
                (model.visitInfoDic[type], model.visitInfoAddDic[type]) = (visitors[i], i == visitors.Length - 1 ? 5 : 0);
                MapManager.Current!.UpdateViews();
                MapManager.Current.ViewThing(tree, 0);
                page.Pass(0.1);
            }, columns: 3);
        }
    }

    [Page(Width = 1920, Height = 1080)] static void WishingTreesWide(Page page) => WishingTrees(page);
    [Page(Width = 1080, Height = 1920)] static void WishingTreesUpright(Page page) => WishingTrees(page);

    static void AskForRating(Page page)
    {
        Home.Enter(page, 0);
        // The two methods are bound to the current manager while the array is built, so home must
        // be entered before this line.
        foreach (var (moment, show) in new (string, Action)[]
                 {
                     ("like", PopupPanelManager.Current!.ShowEvaluationBox), ("why", PopupPanelManager.Current.ShowRatingTransistionPopup),
                 })
            InEachLanguage(page, moment, () =>
            {
                if (UIBoxOverlay.HasBox) Close(page);
                show();
            });
    }

    [Page(Width = 1920, Height = 1080)] static void RatingWide(Page page) => AskForRating(page);
    [Page(Width = 1080, Height = 1920)] static void RatingUpright(Page page) => AskForRating(page);
}
