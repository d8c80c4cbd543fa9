/*
 * Opens the game's popup boxes over the garden and photographs them in several window sizes and
 * languages. Begin sets up language, pools, config and interface and has to run before Manager or
 * a box is used; Downloads relies on it as well. ShootAll then sends one box after another through
 * Show, which opens, shoots and destroys it, so that no box is left for the next.
 * QuitFromTheStartScreen goes another way: it boots the game and feeds it keys and touches.
 */
using Brisklume;
using WqKit;

/// <summary>Boxes over the start screen's garden, as the game opens them.</summary>
static class Boxes
{
    const string Question = "The old greenhouse key turned up under the flower pots. Shall we open the door today?";

    public static PopupPanelManager Manager => PopupPanelManager.Current!;

    /// <summary>The garden, all that boxes need around them, and the texts of a language.</summary>
    public static void Begin(Page page, string language = "en")
    {
        // The language is set before any interface exists, so the parts cloned below are created
        // under it.
        LangConfig.Current.SetAndSaveLangCode(language, false);
        new SceneObject("Pools").Add<GameObjectPoolManager>();
        GameConfig.Instance!.Load();
        page.Pass(2);
        var ui = new SceneObject("UI");
        ui.Add<Canvas>();
        foreach (var part in new[] { "Start/Garden", "PopupPanelManager", "UIBoxOverlay", "PromptInfo" }) Assets.Find<SceneObject>(part)!.Clone(ui);
        ui.Find("Garden/Mist")?.SetActive(false);
        // Comes after the parts are cloned into the canvas; the holders that GetHolderByType looks
        // up later belong to this interface.
        UIManager.Instance!.CreateUIHierarchy();
        page.Pass(0.2);
    }

    static void Alert(AlertType type, string text = Question) => Manager.ShowAlert(PopupPanelType.Default, new AlertInfo { content = text }, type);

    /// <summary>Each box by itself.</summary>
    static void ShootAll(Page page)
    {
        // Goes through the enum, so a new AlertType gets its picture without a change here, named
        // after its value. The long question is kept for YesAndNo.
        foreach (var type in Enum.GetValues<AlertType>()) Show(page, type.ToString(), () => Alert(type, type == AlertType.YesAndNo ? Question : "Your lives are full."));
        Show(page, "award", Manager.ShowAlertOKItemAward);
        Show(page, "confirm", () => Manager.ShowConfirmBox(new() { content = "The pig still has room. Would you like to open it now all the same?", num = 3000, icon = Assets.Find<Picture>("Pieces/coin") }));
        Show(page, "reminders", () => Manager.ShowNotiPromptBox(new(null, null)));
        Show(page, "quit", Manager.ShowQuitGameConfirmBox);
    }

    /// <summary>
    /// The action must leave a PopupPanel under the Box holder, or the lookup after the picture
    /// fails. The box is destroyed rather than closed, which spares its closing animation, and the
    /// last pause lets it go before the next one opens.
    /// </summary>
    static void Show(Page page, string name, Action open)
    {
        open();
        page.Pass(1.2);
        page.Shoot(name);
        UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<PopupPanel>()!.Object.Destroy();
        page.Pass(0.5);
    }

    [Page]
    static void BoxesInLandscape(Page page)
    {
        Begin(page);
        ShootAll(page);
        Alert(AlertType.YesAndNo);
        page.Film("opens", 12, 0.5);
        page.Pass(1);
        // Calls the cancel handler itself, so the closing is filmed without any input being fed.
        UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<Alert>()!.onBtCancel();
        page.Film("closes", 8, 0.5);
    }

    /// <summary>Somebody waits for a box that takes long; a short line comes up; a tester sees an error.</summary>
    [Page]
    static void AroundBoxes(Page page)
    {
        Begin(page);
        Manager.Object.SetActive(true);
        page.Film("waiting", 4, 2.1);
        page.Shoot("waits");
        Manager.Reset();
        PromptInfo.Current!.ShowPrompt("Your neighbours have got your invitation.", 3);
        page.Film("line", 8, 0.2);
        // The current call stack gives the box a long text of many lines.
        Assets.Find<SceneObject>("ErrorBox")!.Clone().Get<ErrorBox>()!.Show("Could not read the letter.\n" + new InvalidOperationException().StackTrace + Environment.StackTrace);
        page.Pass(0.5);
    }

    [Page(Width = 540, Height = 960)]
    static void BoxesUpright(Page page)
    {
        Begin(page);
        ShootAll(page);
    }

    [Page(Width = 400, Height = 240)]
    static void BoxesInASmallWindow(Page page)
    {
        Begin(page);
        ShootAll(page);
    }

    /// <summary>The longest words, and letters that run to the left.</summary>
    [Page]
    static void BoxesInOtherLanguages(Page page)
    {
        Begin(page);
        foreach (var (code, text) in new[]
        {
            ("de", "Die Eisenbahnschienen im Gewächshaus sind leider vollständig überwuchert. Möchtest du die Aufräumarbeiten trotzdem schon heute Nachmittag beginnen, obwohl der Gärtnermeister noch Wettervorhersagen abwarten wollte?"),
            ("ru", "Старый ключ от оранжереи нашёлся под цветочными горшками. Открыть дверь прямо сегодня или сначала расспросить соседей о том, что там хранилось все эти годы?"),
            ("ar", "عُثر على مفتاح البيت الزجاجي القديم تحت أصص الزهور. هل نفتح الباب اليوم، أم نسأل الجيران أولًا عمّا كان محفوظًا هناك طوال 25 عامًا؟"),
        })
        {
            // Switched while the interface stands, so the boxes opened afterwards show the new
            // language. The code also goes into the picture names, which keeps the languages
            // apart.
            LangConfig.Current.CurLangCode = code;
            Show(page, $"{code}-question", () => Alert(AlertType.YesAndNo, text));
            Show(page, $"{code}-quit", Manager.ShowQuitGameConfirmBox);
            Show(page, $"{code}-reminders", () => Manager.ShowNotiPromptBox(new(null, null)));
        }
        PromptInfo.Current!.ShowPrompt("تم إرسال دعوتك إلى الجيران", 5);
        page.Pass(0.5);
    }

    /// <summary>The game itself: escape asks, the player stays, asks again and leaves.</summary>
    [Page]
    static void QuitFromTheStartScreen(Page page)
    {
        // The page's own camera goes before the game boots; Middle later relies on Camera.Main
        // being there again.
        page.Camera.Object.DestroyNow();
        Boot.Start();
        // Waits at most 200 steps of 0.1, so 20 in all, and then goes on whether or not the
        // launcher is active.
        for (var i = 0; i < 200 && !Launcher.active; i++) page.Pass(0.1);
        page.Pass(3);
        Press(Key.Back);
        page.Pass(1);
        page.Shoot("asks");
        Click("Stay");
        page.Film("stays", 8, 0.7);
        Press(Key.Back);
        page.Pass(1);
        Input.FeedPointer(Middle("Leave"));
        page.Pass(0.3);

        void Press(Key key)
        {
            // Time passes between down and up, so the game gets to run while the key is held.
            Input.FeedKey(key, true);
            page.Pass(0.05);
            Input.FeedKey(key, false);
        }

        void Click(string button)
        {
            Input.FeedTouch(0, TouchPhase.Began, Middle(button));
            page.Pass(0.05);
            Input.FeedTouch(0, TouchPhase.Ended, Middle(button));
        }

        // Looks the button up in the open quit box on each call. Click asks twice, so the box must
        // still be there when the finger is lifted.
        static Vector2 Middle(string button) =>
            Camera.Main!.ToScreen(UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<GameQuitComfirmBox>()!.Object.Find("Panel/Buttons/" + button)!.Position);
    }
}
