/*
 * Opens alert, confirm, reminder, prompt and error boxes, works them with simulated clicks and
 * keys, and checks which answer came back and whether the box went away. The callbacks built by
 * Info write words into _told, and Told reads and empties that list. Show opens an alert and lets
 * a second pass, because a box does not take keys at first. After an answer the tests let about
 * 0.6 seconds pass before they expect Layers() to be empty.
 */
using Brisklume;
using WqKit;

namespace UiTests;

/// <summary>The boxes that tell or ask something, as a player uses them.</summary>
public class MessageTests : BoxTest
{
    readonly List<string> _told = [];

    AlertInfo Info(bool escape = false) => new()
    {
        content = "?", onEnsure = () => _told.Add("yes"), onCancel = () => _told.Add("no"), onClose = () => _told.Add("close"),
        escapeEvent = escape ? () => _told.Add("escape") : null,
    };

    /// <summary>
    /// Reading empties the list, so an assertion sees only what was told since the last one. A
    /// callback that ran twice would give "yes yes", which is how equality also proves that it ran
    /// once.
    /// </summary>
    string Told()
    {
        var told = string.Join(' ', _told);
        _told.Clear();
        return told;
    }

    static void Show(PopupPanelType type, AlertInfo info, AlertType layout)
    {
        Manager.ShowAlert(type, info, layout);
        Runner.Advance(1);
    }

    /// <summary>
    /// With CloseOK the mouse and the key part ways: the close button tells "close", but Enter
    /// tells "yes", since Enter takes the confirming answer wherever the layout has one.
    /// </summary>
    [Theory]
    [InlineData(AlertType.Close, "Panel/Paper/Close", "close", "close")]
    [InlineData(AlertType.OK, "Panel/Buttons/OK", "yes", "yes")]
    [InlineData(AlertType.CloseOK, "Panel/Paper/Close", "close", "yes")]
    [InlineData(AlertType.YesAndNo, "Panel/Buttons/No", "no", "yes")]
    public void An_alert_answers_the_mouse_and_the_enter_key_once(AlertType layout, string button, string clicked, string entered)
    {
        Show(PopupPanelType.Alert_LevelLocked, Info(), layout);
        Click(button);
        // The second click comes while the box is still going away and must not add a second word.
        Click(button);
        Assert.Equal(clicked, Told());
        Runner.Advance(0.6);

        Show(PopupPanelType.Alert_LevelLocked, Info(), layout);
        Press(Key.Enter);
        Press(Key.Enter);
        Assert.Equal(entered, Told());
        Runner.Advance(0.6);
        Assert.Equal("", Layers());
        Press(Key.Enter);
        Assert.Equal("", Told());
    }

    /// <summary>
    /// The short text has Panel/Things active beside it, the long one has that part switched off.
    /// </summary>
    [Theory]
    [InlineData("Your lives are full.", true)]
    [InlineData("Your lives are full. Would you like to go into the garden, look at the flowers and then come back to the old house?", false)]
    public void A_short_text_is_not_alone_in_its_box(string text, bool withSpeaker)
    {
        Show(PopupPanelType.Default, new() { content = text }, AlertType.OK);
        Assert.Equal(withSpeaker, Holder.Children[^1].Find("Panel/Things")!.Active);
    }

    [Fact]
    public void An_alert_closes_even_if_who_asked_fails()
    {
        // The exception must neither come out of Press nor keep the box from leaving the layers.
        Show(PopupPanelType.Default, new() { onEnsure = () => throw new InvalidOperationException() }, AlertType.OK);
        Press(Key.Enter);
        Runner.Advance(0.6);
        Assert.Equal("", Layers());
    }

    /// <summary>
    /// The first press reaches the focused button below and opens the box. Those at 0.2, 0.4 and
    /// 0.6 seconds come too early to answer it.
    /// </summary>
    [Fact]
    public void Enter_reaches_nothing_below_the_box_and_answers_once_the_box_is_there()
    {
        var below = new SceneObject("below", Canvas.Find("HUD")).Add<Button>();
        below.Clicked += () => Manager.ShowAlert(PopupPanelType.Default, Info(), AlertType.YesAndNo);
        Control.Focused = below;
        for (var time = 0.0; time < 0.8; time += 0.2, Runner.Advance(0.2)) Press(Key.Enter); // nobody can have read the question yet
        Assert.Equal("", Told());
        Runner.Advance(0.2);
        var cover = new SceneObject("cover", Canvas).Add<ConnectingServerCanvas>();
        cover.Show();
        Press(Key.Enter);
        Assert.Equal("", Told());
        cover.Hide();
        // Enter would tell "yes" here by default, so "no" shows that a focused button inside the
        // box goes first.
        Control.Focused = Holder.Children[^1].Find<Button>("Panel/Buttons/No");
        Press(Key.Enter);
        Assert.Equal("no", Told());
    }

    [Fact]
    public void The_back_key_closes_what_lies_on_top()
    {
        Show(PopupPanelType.Default, Info(escape: true), AlertType.Close);
        Show(PopupPanelType.Default, Info(), AlertType.YesAndNo);
        // The newest box answers first. It has no escapeEvent, so the back key counts as its
        // cancel; the older one has one, and that runs instead of onClose.
        foreach (var answer in new[] { "no", "escape" })
        {
            // CanEscape does more than ask: the call itself gives the answer that the next line
            // reads.
            Assert.True(EscapeTraverse.CanEscape());
            Assert.Equal(answer, Told());
            Runner.Advance(0.6);
        }
        Assert.False(EscapeTraverse.CanEscape());
    }

    /// <summary>
    /// The things appear only with both an icon and a number above zero; 3000 is written with a
    /// separator, as "3,000".
    /// </summary>
    [Theory]
    [InlineData(3000, true, true)]
    [InlineData(0, true, false)]
    [InlineData(3, false, false)]
    public void A_question_about_things_shows_how_many(int num, bool icon, bool shown)
    {
        Manager.ShowConfirmBox(new() { num = num, icon = icon ? Picture.White : null, onCancel = () => _told.Add("no") });
        Runner.Advance(1);
        var things = Holder.Children[^1].Find("Panel/Things")!;
        Assert.Equal(shown, things.Active);
        if (shown) Assert.Equal("3,000", things.Find<Text>("Number")!.Content);
        Click("Panel/Buttons/No");
        Runner.Advance(0.6);
        Assert.Equal(("no", ""), (Told(), Layers()));
    }

    [Fact]
    public void The_question_about_reminders_fades_when_another_box_comes_back()
    {
        foreach (var comesBack in new[] { false, true })
        {
            Manager.ShowNotiPromptBox(new(x => comesBack == (bool)x!, true));
            Runner.Advance(1);
            Click("Panel/Buttons/No");
            Runner.Advance(0.2);
            Assert.Equal(comesBack, Layers() == "");
            // Together with the 0.2 seconds above, this gives the slower box of the first round
            // time to go before the second round opens its own.
            Runner.Advance(0.3);
        }
    }

    /// <summary>
    /// "b" comes at 0.8 seconds and lasts until 1.8. At 1.6 the time of "a" is long over and must
    /// not hide it, and at 1.9 it is gone. A duration of 0 means that the line stays.
    /// </summary>
    [Fact]
    public void A_short_line_gives_way_to_the_next_whose_time_then_counts()
    {
        var prompt = PromptInfo.Current!;
        Assert.False(prompt.Object.Active);
        prompt.ShowPrompt("a", 1);
        Runner.Advance(0.8);
        prompt.ShowPrompt("b", 1);
        Runner.Advance(0.8);
        Assert.Equal(("b", true), (prompt.proText.Content, prompt.Object.Active));
        Runner.Advance(0.3);
        Assert.False(prompt.Object.Active);
        prompt.ShowPrompt("c", 0);
        Runner.Advance(60);
        Assert.True(prompt.Object.Active);
    }

    /// <summary>
    /// The box that is shown stays and the other is destroyed. Hide destroys the box too, rather
    /// than only switching it off.
    /// </summary>
    [Fact]
    public void Errors_show_in_one_box()
    {
        var boxes = new[] { 0, 1 }.Select(_ => Assets.Find<SceneObject>("ErrorBox")!.Clone().Get<ErrorBox>()!).ToArray();
        boxes[0].Show(string.Join('\n', Enumerable.Range(1, 99)));
        Step(2);
        Assert.Equal([false, true], boxes.Select(b => b.Destroyed));
        Assert.Equal(1, boxes[0].scrollText.Position.Y);
        boxes[0].Hide();
        Step();
        Assert.True(boxes[0].Destroyed);
    }
}
