/*
 * Opens the settings, the questions and answers, and the letter in the running home scene, and has
 * HomeBoxes take each moment in each language. ShowAll lists the moments; its local Show and Close
 * see to it that every one starts without open boxes. A notifier that does nothing is in place for
 * as long as this lasts.
 */
using Brisklume;

/// <summary>The settings, the answers behind them, and the letter to the makers.</summary>
static class Support
{
    sealed class Desktop : INotifier
    {
        public void Plan(IReadOnlyList<Reminder> plan, bool ending) { }
        public void Clear() { }
    }

    static void ShowAll(Page page)
    {
        Home.Enter(page, 0);
        NotificationManager.Notifier = new Desktop();
        var boxes = PopupPanelManager.Current!;
        Show("settings", boxes.ShowSettingBox);
        Show("questions", VuzHelpshift.ShowFAQs);
        Show("answer", static () => VuzHelpshift.ShowSingleFAQ("computer"));
        Show("letter", () =>
        {
            VuzHelpshift.ShowConversation();
            page.Pass(1);
            Scenes.FindComponent<RatingGameFeedbackBox>()!.Object.GetInChildren<InputField>()!.Value = LangConfig.Current.GetLangByKey("support.stuck.answer");
        });
        Show("thanks", () =>
        {
            VuzHelpshift.ShowConversation();
            page.Pass(1);
            var letter = Scenes.FindComponent<RatingGameFeedbackBox>()!;
            letter.Object.GetInChildren<InputField>()!.Value = "...";
            // The letter gets some text before it is confirmed, and the second that follows leaves
            // time for the answer to appear.
            letter.OnConfirm();
            page.Pass(1);
        });
        Show("full disk", () =>
        {
            VuzHelpshift.ShowConversation();
            page.Pass(1);
            boxes.ShowAlert(PopupPanelType.Default, new() { content = LangConfig.Current.GetLangByKey("support.notKept") }, AlertType.OK);
        });
        Show("search", () =>
        {
            VuzHelpshift.ShowFAQs();
            page.Pass(1);
            // Searches for the last word of a known question, without its question mark: "Where
            // are my saves?" would give "saves". A sentence without spaces is taken whole.
            Scenes.FindComponent<SupportBox>()!.Object.GetInChildren<InputField>()!.Value = LangConfig.Current.GetLangByKey("support.saves.ask").Split(' ')[^1].TrimEnd('?');
        });
        NotificationManager.Notifier = null;

        void Show(string moment, Action open)
        {
            // The action runs once per language, so it closes the box left from the language
            // before; the Close after it clears up the last one.
            HomeBoxes.InEachLanguage(page, moment, () =>
            {
                Close();
                open();
            });
            Close();
        }

        // Closes boxes by Escape until none is left, with the focus taken from any field first.
        // There is no limit, so every box opened here must give way to Escape.
        void Close()
        {
            while (Scenes.FindComponent<PopupPanel>() != null)
            {
                Control.Focused = null;
                EscapeTraverse.CanEscape();
                page.Pass(1.2);
            }
        }
    }

    [Page(Width = 1920, Height = 1080)] static void SupportWide(Page page) => ShowAll(page);
    [Page(Width = 1080, Height = 1920)] static void SupportUpright(Page page) => ShowAll(page);
}
