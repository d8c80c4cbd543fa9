/*
 * Shows the start screen, the language list and its question once for each active language, and
 * plays through a change to German. Two pages boot the whole game and wait for the launcher; the
 * list and question page uses Boxes.Begin instead. Speak switches the texts in place, while Open
 * replaces the box before, so pictures do not pile up boxes.
 */
using Brisklume;
using WqKit;

/// <summary>What the player reads first, in all languages: nothing is cut off, shows its key or lacks its letters.</summary>
static class Languages
{
    static readonly string[] Codes = LangConfig.ActiveLang;

    static void Speak(Page page, string code)
    {
        LangConfig.Current.CurLangCode = code;
        EventManager.ExecuteEvent(UITextLanguage.CHANGE_UI_LANG_CONTENT_EVENT);
        page.Pass(0.1);
    }

    [Page(Width = 1920, Height = 1080)]
    static void StartScreenInAllLanguages(Page page)
    {
        page.Camera.Object.DestroyNow();
        Boot.Start();
        while (Scenes.FindComponent<RandomLoadingTips>() == null || !LangConfig.Current.IsLoaded) page.Pass(0.02);
        page.Compare("load", Codes.Length, i =>
        {
            // The tip is drawn anew after the switch, so that it comes in the new language.
            LangConfig.Current.SetAndSaveLangCode(Codes[i], false);
            Scenes.FindComponent<RandomLoadingTips>()!.RandomText();
        }, columns: 3);
        // Waits at most 200 times 0.1, then goes on even if the launcher is not active, so a
        // failed start shows in the pictures and does not hang the run.
        for (var i = 0; i < 200 && !Launcher.active; i++) page.Pass(0.1);
        page.Pass(3);
        page.Compare("play", Codes.Length, i => Speak(page, Codes[i]), columns: 3);
        Speak(page, "en");
    }

    /// <summary>The list comes to the current language by itself.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void LanguageBoxInAllLanguages(Page page)
    {
        Boxes.Begin(page);
        page.Compare("list", Codes.Length, i =>
        {
            Speak(page, Codes[i]);
            Open(page, Boxes.Manager.ShowLanguageSettingBox);
        }, columns: 3);
        page.Compare("question", Codes.Length, i =>
        {
            Speak(page, Codes[i]);
            Open(page, () => Boxes.Manager.ShowLanguageSettingComfirmBox("en"));
        }, columns: 3);
        Speak(page, "en");
        Open(page, Boxes.Manager.ShowLanguageSettingBox);
    }

    /// <summary>As a player does it: from the list over the question and the loading screen into a map that speaks German.</summary>
    [Page]
    static void ChangeOfLanguage(Page page)
    {
        page.Camera.Object.DestroyNow();
        Boot.Start();
        for (var i = 0; i < 200 && !Launcher.active; i++) page.Pass(0.1);
        GameManager.Instance!.GotoMapScene();
        page.Pass(1);
        Boxes.Manager.ShowLanguageSettingBox();
        page.Pass(1.5);
        Scenes.FindComponent<LanguageSettingBox>()!.allItems.Find(i => i.langKeyCode == "de")!.OnClick();
        page.Pass(1.5);
        page.Shoot("question");
        Scenes.FindComponent<LanguageSettingComfirmBox>()!.OnSure();
        page.Film("reload", 12, 3.5);
        // Reached after the reload has had its 3.5 on film; if loading still goes on, that is
        // noted as a fault of the page.
        if (LoadingTips.Instance!.isLoading) page.Faults.Add("The loading screen never opens again.");
        Boxes.Manager.ShowLanguageSettingBox();
        page.Pass(1.5);
        LangConfig.Current.SetAndSaveLangCode("en", true);
    }

    /// <summary>In place of the box before.</summary>
    static void Open(Page page, Action show)
    {
        // Destroyed at once and not closed, so no closing movement gets into the next picture.
        // With no box there, nothing happens.
        UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<PopupPanel>()?.Object.DestroyNow();
        show();
        page.Pass(1.5);
    }
}
