/*
 * Opens the boxes that concern the user and his friends, and the friends' panel of the map, and
 * keeps pictures of them at several sizes and in several languages. A page calls Begin, which sets
 * up the boxes and the user, and then runs a list of steps: Each, Map, Compose's four fields, or
 * the loop over languages. Most steps of Each go through Show, which opens, waits, shoots and
 * clears. The steps share the one user of GameManager and the Box holder of UIManager, so what one
 * step changes there is what the next one finds.
 */
using Brisklume;
using WqKit;

/// <summary>What a player has to do with others and with himself: lives, faces, names, neighbours, two saves.</summary>
static class Players
{
    static UserModel User => GameManager.Instance!.User!;

    static void Begin(Page page, string language = "en")
    {
        Boxes.Begin(page, language);
        // User reads GameManager.Instance.User, so this has to come before anything that touches
        // User.
        GameManager.Instance!.InitUser();
        (User.avataId, User.EnergyStatus.Energy) = (5, 5);
    }

    static void Each(Page page)
    {
        // Begin has set the lives to 5, so the first box appears with 2 of them spent; the same
        // box is opened again after they are put back to 5.
        User.EnergyStatus.ReduceEnergy(2);
        Show(page, "lives", () => Boxes.Manager.ShowEnergyBox(new(), PopupPanelWayType.Normal));
        User.EnergyStatus.Energy = 5;
        Show(page, "full", () => Boxes.Manager.ShowEnergyBox(new(), PopupPanelWayType.Normal));
        Show(page, "portraits", Boxes.Manager.ShowChooseAvatarBox);
        Show(page, "name", () => Boxes.Manager.ShowInputNameBox("P0", null), "Clementine");
        // The name comes from the user here, while for P0 it is written into the field once the
        // box is open.
        User.SetObjectName("C9", "Pickle");
        Show(page, "pet", () => Boxes.Manager.ShowInputNameBox("C9", null));
        Show(page, "nobody", Boxes.Manager.ShowNetworkDisconnectivityBox);
        Show(page, "link", () => Boxes.Manager.ShowDeepLinkAwardErrorBox("1"));
        Show(page, "alone", () => Boxes.Manager.ShowSendMessageBox(new(FriendActionType.Ask, "Energy-None", null, null, null)));
        ChooseSave();
        // ChooseSave has already opened the box, so the action is empty and Show only waits,
        // shoots and clears.
        Show(page, "saves", () => { });
        // Show has destroyed the box, so it is opened afresh to go on from it: OnServer has to
        // lead to the confirm box within the 1.2 seconds before Find looks for it.
        ChooseSave();
        page.Pass(1.2);
        Find<UserSyncChooseBox>().OnServer();
        page.Pass(1.2);
        Find<UserSyncConfirmBox>().Object.GetInChildren<InputField>()!.Value = "ok";
        page.Pass(0.1);
        page.Shoot("sure");
        Clear(page);
        foreach (var id in VexaSocial.EventAchievementIds.Take(3)) PlayerPrefsUtils<LocalGamesService>.Set(id, true);
        AchievementConfig.Current.Init("GooglePlay");
        Show(page, "achievements", Boxes.Manager.ShowAchievementsBox);
        Befriend(14);
        Boxes.Manager.ShowSendMessageBox(new(FriendActionType.Send, "Energy-None", null, null, null));
        page.Pass(1.2);
        // Clicks the last item but one, so the list must hold at least two; Befriend has to run
        // before the box opens to fill it.
        Find<SendMessageBox>().Object.GetAllInChildren<SendMessageItem>()[^2].OnClick();
        Show(page, "friends", () => { });
    }

    /// <summary>
    /// Puts a save in the server's cache first and then asks whether the choice can be shown.
    /// Callers look for UserSyncChooseBox straight afterwards, so the question is relied on to open
    /// the box as well.
    /// </summary>
    static void ChooseSave()
    {
        UserSyncChooseBox.UpdateCacheServerJS(WqJSON.Deserialize("""{"dataVersion":8,"levelStatus":{"level":58},"cash":12450,"starInfo":{"base":3}}""", true));
        UserSyncChooseBox.CanShowUserSyncChooseBox(null);
    }

    /// <summary>
    /// Makes up to fourteen friends, as Take gives no more than there are names. Each is counted
    /// from 0: the third, Tilda, has uid 2, level 400 - 2 * 17 = 366 and avatar 3. The names go
    /// into the JSON as they stand, so a new one must not contain a quotation mark or a backslash.
    /// </summary>
    static void Befriend(int count)
    {
        string[] names = ["Rosehip", "Maple", "Tilda", "Oskar", "Juniper", "Maximiliane", "Barnaby", "Clementine", "Hugo", "Wren", "明美", "Ольга", "ليلى", "Jo"];
        User.UpdateFriendModels([.. names.Take(count).Select((name, i) =>
            WqJSON.Deserialize($$"""{"uid":"{{i}}","name":"{{name}}","level":{{400 - i * 17}},"avatarId":{{i % 15 + 1}}}""", true)!)]);
    }

    /// <summary>
    /// A text in written goes into the field of an InputNameBox, so it may be given only when open
    /// shows that box; with null no field is looked for.
    /// </summary>
    static void Show(Page page, string name, Action open, string? written = null)
    {
        open();
        page.Pass(1.2);
        if (written != null)
        {
            Find<InputNameBox>().Object.GetInChildren<InputField>()!.Value = written;
            page.Pass(0.1);
        }
        page.Shoot(name);
        Clear(page);
    }

    /// <summary>
    /// Looks only below the Box holder. The exclamation mark checks nothing at run time: if no such
    /// box is open the result is null, and the caller fails at its first use.
    /// </summary>
    static T Find<T>() where T : class => UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<T>()!;

    static void Clear(Page page)
    {
        foreach (var box in UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetAllInChildren<PopupPanel>()) box.Object.Destroy();
        page.Pass(0.5);
    }

    [Page]
    static void PlayerBoxes(Page page)
    {
        Begin(page);
        Each(page);
    }

    [Page(Width = 540, Height = 960)]
    static void PlayerBoxesUpright(Page page)
    {
        Begin(page);
        Each(page);
    }

    /// <summary>What an input method is busy with, in the name and across the lines of a letter.</summary>
    static void Compose(Page page)
    {
        Begin(page, "ja");
        page.Compare("fields", 4, i =>
        {
            // The box of the previous picture goes first, so that the search for a PopupPanel
            // below meets the new one.
            Clear(page);
            if (i < 3) Boxes.Manager.ShowInputNameBox("P0", null);
            else Boxes.Manager.ShowRatingGameFeedbackBox();
            page.Pass(1.2);
            var field = Find<PopupPanel>().Object.GetInChildren<InputField>()!;
            field.Value = i == 3 ? "庭の花がとてもきれいです。" : i == 1 ? "さくら" : "";
            field.Activate(select: false);
            // Start and length are places within the text being composed: 3 and 0 put the caret
            // behind はなこ, 3 and 3 cover 花子さ, 2 and 4 cover 少しずつ. The Korean syllable comes with
            // -1, that is, without a place.
            var (text, start, length) = i switch
            {
                0 => ("はなこ", 3, 0),
                1 => ("日本の花子さんです", 3, 3),
                2 => ("지", -1, 0),
                _ => ("毎日少しずつ新しい部屋が明るくなるのを楽しみにしています", 2, 4),
            };
            Input.FeedComposition(text, start, length);
            page.Pass(0.1);
        }, columns: 2);
    }

    [Page(Width = 1920, Height = 1080)] static void Composing(Page page) => Compose(page);
    [Page(Width = 1080, Height = 1920)] static void ComposingUpright(Page page) => Compose(page);

    /// <summary>The panel of the map, and the counter of lives above it.</summary>
    [Page]
    static void Neighbours(Page page)
    {
        Begin(page);
        Map(page);
    }

    [Page(Width = 540, Height = 960)]
    static void NeighboursUpright(Page page)
    {
        Begin(page);
        Map(page);
    }

    static void Map(Page page)
    {
        var holder = UIManager.Instance!.GetHolderByType(UIHolderType.HUD)!;
        Assets.Find<SceneObject>("UserInfo")!.Clone(holder).Get<UserInfo>()!.Show(new() { showHeart = true, showHeartPlus = true });
        User.EnergyStatus.ReduceEnergy(2);
        page.Pass(1);
        page.Shoot("lives");
        User.GetUnlimitedEnergy(new(SysteItemType.UnlimitEnergy, 0, 4 * 3600), TrackGotSource.Cheat);
        (User.currentVisitCount, User.lastVisitCount) = (128, 125);
        Befriend(14);
        // Befriend gave this uid to its third friend, so the two have to stay in step.
        User.UpdateGiftSended([new("2")]);
        var panel = Assets.Find<SceneObject>("Map/Neighbours")!.Clone(holder).Get<MapUISocial>()!;
        panel.Show();
        page.Film("comes", 8, 1);
        page.Pass(0.5);
        page.Shoot("there");
        User.ClearFriendModels();
    }

    /// <summary>The longest words, and letters that run to the left.</summary>
    [Page]
    static void PlayerBoxesInOtherLanguages(Page page)
    {
        Begin(page);
        foreach (var code in (string[])["de", "ru", "ar", "ja"])
        {
            LangConfig.Current.CurLangCode = code;
            // Sent after the code has changed, so that texts which answer the event read the new
            // language.
            EventManager.ExecuteEvent(UITextLanguage.CHANGE_UI_LANG_CONTENT_EVENT);
            // The order counts: the sixth action presses a button in the box that the fifth,
            // ChooseSave, has opened.
            Action[] boxes =
            [
                () => Boxes.Manager.ShowEnergyBox(new(), PopupPanelWayType.Normal),
                () => Boxes.Manager.ShowInputNameBox("P0", null),
                Boxes.Manager.ShowNetworkDisconnectivityBox,
                () => Boxes.Manager.ShowSendMessageBox(new(FriendActionType.Ask, "Energy-None", null, null, null)),
                ChooseSave,
                () => Find<UserSyncChooseBox>().OnLocal(),
                Boxes.Manager.ShowAchievementsBox,
            ];
            User.EnergyStatus.Energy = 2;
            AchievementConfig.Current.Init("GooglePlay");
            page.Compare(code, boxes.Length, i =>
            {
                // Index 5 is OnLocal, which needs the box of index 4 still open; before all others
                // the old boxes are cleared away.
                if (i != 5) Clear(page);
                boxes[i]();
                page.Pass(1.2);
            }, columns: 2);
        }
    }
}
