using Brisklume;
using Stage;
using WqKit;

/// <summary>Boxes over the start screen's garden, as the game opens them.</summary>
static class Boxes
{
    const string Question = "The old greenhouse key turned up under the flower pots. Shall we open the door today?";

    public static PopupPanelManager Manager => PopupPanelManager.Current!;

    /// <summary>The garden, all that boxes need around them, and the texts of a language.</summary>
    public static void Begin(Page page, string language = "en")
    {
        LangConfig.Current.SetAndSaveLangCode(language, false);
        new SceneObject("Pools").Add<GameObjectPoolManager>();
        GameConfig.Instance!.Load();
        page.Pass(2);
        var ui = new SceneObject("UI");
        ui.Add<Canvas>();
        foreach (var part in new[] { "Start/Garden", "PopupPanelManager", "UIBoxOverlay", "PromptInfo" }) Assets.Find<SceneObject>(part)!.Clone(ui);
        ui.Find("Garden/Mist")?.SetActive(false);
        UIManager.Instance!.CreateUIHierarchy();
        page.Pass(0.2);
    }

    static void Alert(AlertType type, string text = Question) => Manager.ShowAlert(PopupPanelType.Default, new AlertInfo { content = text }, type);

    /// <summary>Each box by itself.</summary>
    static void ShootAll(Page page)
    {
        foreach (var type in Enum.GetValues<AlertType>()) Shoot(type.ToString(), () => Alert(type, type == AlertType.YesAndNo ? Question : "Your lives are full."));
        Shoot("award", Manager.ShowAlertOKItemAward);
        Shoot("confirm", () => Manager.ShowConfirmBox(new() { content = "The pig still has room. Would you like to open it now all the same?", num = 3000, icon = Assets.Find<Picture>("Pieces/coin") }));
        Shoot("notifications", () => Manager.ShowNotiPromptBox(new(null, null)));
        Shoot("quit", Manager.ShowQuitGameConfirmBox);

        void Shoot(string name, Action show)
        {
            show();
            page.Pass(1.2);
            page.Shoot(name);
            UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<PopupPanel>()!.Object.Destroy();
            page.Pass(0.5);
        }
    }

    [Page]
    static void BoxesInLandscape(Page page)
    {
        Begin(page);
        ShootAll(page);
        Alert(AlertType.YesAndNo);
        page.Film("opens", 12, 0.5);
        page.Pass(1);
        UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<Alert>()!.onBtCancel();
        page.Film("closes", 8, 0.5);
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
}
