using Brisklume;
using Stage;
using WqKit;

/// <summary>Boxes over the start screen, as the game opens them.</summary>
static class Boxes
{
    const string Letter = "The old greenhouse key turned up under the flower pots. Shall we open the door today?";

    static PopupPanelManager Manager => PopupPanelManager.Current!;

    /// <summary>The garden with all that boxes need around them.</summary>
    static void Begin(Page page, string language = "en")
    {
        LangConfig.Current.SetAndSaveLangCode(language, false);
        GameConfig.Instance!.Load();
        page.Pass(0.5);
        var ui = new SceneObject("UI");
        ui.Add<Canvas>();
        foreach (var part in new[] { "Start/Garden", "PopupPanelManager", "UIBoxOverlay", "PromptInfo" }) Assets.Find<SceneObject>(part)!.Clone(ui);
        ui.Find("Garden/Mist")?.SetActive(false);
        UIManager.Instance!.CreateUIHierarchy();
        page.Pass(0.2);
    }

    static void Alert(AlertType type, string text = Letter) => Manager.ShowAlert(PopupPanelType.Default, new AlertInfo { content = text }, type);

    [Page]
    static void BoxAlertYesAndNo(Page page)
    {
        Begin(page);
        Alert(AlertType.YesAndNo);
        page.Film("opens", 12, 0.5);
        page.Pass(1);
    }
}
