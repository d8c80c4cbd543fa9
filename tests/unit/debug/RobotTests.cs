/*
 * Lets the makers' own checks and the robot player loose on the real content. Labels are pressed
 * through the base class, which opens the panel when needed, and the outcome is read from the
 * panel's answer, the robot's switch or the bubble browser.
 */
using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

namespace DebugTests;

public sealed class RobotTests : MakersTest
{
    [Theory]
    [InlineData("sn")]
    [InlineData("NC")]
    public void The_story_plays_by_itself(string mode)
    {
        LetIn();
        EnterMap();
        Press("<color=#8B7949FF>Auto Play</color>", mode);
        Assert.True(Cheat.Current!.robotSwitch.ActiveSelf);
        static int Done() => Game.User!.GetTasks(TaskStatus.Finish).Count;
        // At most 36000 steps, which is ten minutes at 60 a second, and fewer once four tasks are
        // finished.
        for (var i = 0; i < 60 * 600 && Done() < 4; i++) Step();
        // If the robot gets stuck, the message tells how far it came and which boxes are open.
        Assert.True(Done() >= 4, $"{Done()} tasks, {VuzEnvController.current?.Status}, {string.Join(',', UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetAllInChildren<PopupPanel>().Select(static box => box.Object.Name))}");
        Cheat.Current.OnRobotSwitchClick();
        Assert.False(Cheat.Current.robotSwitch.ActiveSelf);
        Assert.Empty(Errors);
    }

    [Fact]
    public void All_that_is_said_can_be_read_in_turn()
    {
        LetIn();
        EnterMap();
        var browser = TestSpeechBubble.Curr!;
        Assert.Equal(("Bubble:-1/0", ""), (browser.text.Content, TestSpeechBubble.TestBubbleKey));
        browser.TestBubbles();
        // The content reads "Bubble:index/count", and the count is known only after the browser
        // has been switched on.
        var count = int.Parse(browser.text.Content.Split('/')[1]);
        Assert.InRange(count, 100, 5000);
        // Indices start at 0, so this is the last line, and its key must exist.
        Press("Change Test Bubble Index", $"{count - 1}");
        Assert.True(LangConfig.Current.HasLangByKey(TestSpeechBubble.TestBubbleKey));
        // The second call switches the browser off: the index goes back to -1, while the count
        // stays.
        browser.TestBubbles();
        Assert.Equal((false, $"Bubble:-1/{count}"), (TestSpeechBubble.IsTestBubbleKey, browser.text.Content));
    }

    [Fact]
    public void Things_looks_and_lines_belong_together()
    {
        LetIn();
        Launch();
        Assert.EndsWith("all is well", Press("Check Map Config"));
        // The panel is closed first, so that the play button can be pressed.
        Panel!.OnClose();
        Runner.Advance(0.5);
        PressPlay();
        Assert.EndsWith("all is well", Press("Check SkinConfig"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Every_line_of_a_dialogue_fits_its_bubble()
    {
        EnterMap();
        Closeup.Current!.ShowById("Arrival_1");
        Runner.Advance(1);
        var box = Closeup.Current.left.dialogText.Object.Get<Text>()!;
        Assert.Empty(TextCheck.CheckText(box, "closeup."));
        // As it would be told if one didn't.
        box.Object.Rect!.Resize(new(box.Object.Rect.Width, 20));
        // With only 20 units of height the text no longer fits, which shows that the empty result
        // above wasn't for want of checking.
        Assert.NotEmpty(TextCheck.CheckText(box, "closeup.Arrival_1"));
        Assert.Equal("en", LangConfig.Current.CurLangCode);
    }
}
