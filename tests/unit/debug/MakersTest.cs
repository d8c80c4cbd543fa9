using Brisklume;
using StartupTests;

namespace DebugTests;

/// <summary>Base of tests with the makers' tools. The player is one of them unless a test says otherwise.</summary>
public abstract class MakersTest : LaunchTest
{
    protected static string Answer => Path.Combine(Folders.Data, "wqauth.bin");

    /// <summary>What a maker does on his device.</summary>
    protected static void LetIn(string text = "our words")
    {
        Prefs.Set("CheatCheckBase", text);
        File.WriteAllText(Answer, WqKit.WqSecurity.Md5Sum(text + "/0") + "\n");
    }

    protected static CheatPanel? Panel => Box<CheatPanel>();

    protected static CheatPanel Open()
    {
        if (Panel == null) PopupPanelManager.Current!.ShowCheatBox();
        Until(static () => Panel != null);
        Runner.Advance(0.1);
        return Panel!;
    }

    protected static IEnumerable<Button> Buttons(CheatPanel panel) => panel._cheatButton.Object.Parent!.Children.Where(static o => o.ActiveSelf).Select(static o => o.Get<Button>()!);

    /// <summary>Presses the label with this on it, and tells what the panel answers, as long as it is still there.</summary>
    protected static string Press(string label, string argument = "")
    {
        var panel = Open();
        panel._inputField.Value = argument;
        Buttons(panel).First(button => button.Object.GetInChildren<Text>()!.Content == label).Click();
        return panel.Alive() == null ? "" : panel.commonText.Content;
    }
}
