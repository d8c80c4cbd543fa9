/*
 * Lists the panel's buttons that check word filter, languages, configs and textures, or start the
 * automatic play. Each gets the text of the panel's field and returns the answer to show, or null
 * for none. Checks that collect faults hand them to Report, which logs them and sums them up in
 * one line.
 */
using WqKit;

namespace Brisklume;

// Whether content goes together, and what there is to read and see of it.
public sealed partial class CheatPanel
{
    static CheatLabel[] CheckLabels =>
    [
        new("Test SwearWord Beta", CheatPages.Map, static text => Tell(SwearWordsConfig.Current.SwearWordsFilter_beta(text))),
        new("Check Multi Lang", CheatPages.All, static _ =>
        {
            // The flag is switched first, because it decides which texts are loaded; the event
            // goes out after loading, so listeners find the new texts.
            UITextLanguage.useLongestText = !UITextLanguage.useLongestText;
            if (UITextLanguage.useLongestText) LangConfig.Current.LoadLongest();
            else LangConfig.Current.LoadAllLangJson();
            EventManager.ExecuteEvent(UITextLanguage.CHANGE_UI_LANG_CONTENT_EVENT);
            return OnOrOff(UITextLanguage.useLongestText);
        }),
        new("Check Lang Config", CheatPages.All, static _ => OnOverlay<CheckLangConfig>()),
        new("任务人物检测", CheatPages.Launch, static _ => Report([.. TaskConfig.Current.CheckCharacterConfig(), .. CharacterInfoConfig.Current.CheckTaskUnlock()])),
        new("Check Map Config", CheatPages.Launch, static _ => Report([.. CheckGameConfig.MapConfigCheck().Select(static fault => fault.Text)])),
        new("Check SkinConfig", CheatPages.Map, static _ => OnMap(static _ => Report([.. CheckGameConfig.CheckAreaId(MapManager.Current!)]))),
        new("<color=#8B7949FF>Auto Play</color>", CheatPages.Map, static mode =>
        {
            // The panel closes only if the play has really started.
            if (CutsceneSim.StartPlay(mode)) Close();
        }),
        new("Change Test Bubble Index", CheatPages.All, static text =>
        {
            if (TestSpeechBubble.Curr is not { } browser) return "the overlay isn't there";
            // Text that is no whole number, also an empty field, gives -1.
            browser.SetTestIndex(int.TryParse(text, out var index) ? index : -1);
            return browser.text.Content;
        }),
        new("Check Texture Memory", CheatPages.All, static name => $"{ResourceCheckManager.Instance.Init(name)} here that shouldn't be"),
        new("Robot Texture Memory", CheatPages.All, static level =>
            ResourceCheckManager.Instance.RunRobot(Math.Max(NumberOrZero(level), 1)) ? null : "check the memory for a name first"),
    ];

    static string Report(string[] faults)
    {
        // The log gets every fault, the panel only the count and the first one; an empty array
        // means all is well.
        foreach (var fault in faults) WqDebug.LogError(fault);
        return faults.Length == 0 ? "all is well" : $"{faults.Length} faults, the first is {faults[0]}";
    }
}
