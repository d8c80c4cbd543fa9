/*
 * Checks what is said on the map: dialogues between two sides, speech and thought bubbles, talk
 * among people, and the sign for new mail. Most tests enter the map, start a line or click a
 * thing, let some game time pass, and look at what is on screen. Dialogue tests go through Talk
 * and Speaker, with ReadLine as the player who clicks; bubble tests read Bubble, which finds the
 * bubble anew each time. Many of the waits are chosen to land inside or just after an animation,
 * so their lengths are part of what is tested.
 */
using Brisklume;
using StartupTests;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>What people say, in the running game.</summary>
public sealed class TalkTests : LaunchTest
{
    protected override bool HasPeople => false;

    static Closeup Talk => Closeup.Current!;
    /// <summary>
    /// Falls back to the right side even when neither is open, so it tells who speaks only after a
    /// wait like the one in ReadLine.
    /// </summary>
    static CloseupSide Speaker => Talk.left.IsDialogOpen ? Talk.left : Talk.right;

    /// <summary>As a player reads, with a click for the impatient and one for the next line.</summary>
    static void ReadLine()
    {
        Until(() => Talk.left.IsDialogOpen || Talk.right.IsDialogOpen);
        Step(8);
        var text = Speaker.dialogText.text;
        // After 8 steps the line is still being written, with 1 to 30 letters to see. The click
        // then brings -1, which stands for the whole line. A line short enough to be complete by
        // now would fail here.
        Assert.InRange(text.ShownLetters, 1, 30);
        Click("Talk/Content");
        Assert.Equal(-1, text.ShownLetters);
        Step(8);
    }

    [Fact]
    public void A_click_completes_the_line_and_the_next_leads_on()
    {
        EnterMap();
        Game.User!.SetObjectName("C4", "Tiger");
        Talk.ShowById("EntranceOpenDoor_1");
        // This click comes before any step has run. It must not complete the line, since ReadLine
        // still expects to find it half written.
        Talk.OnClick();
        ReadLine();
        Assert.Equal(("C1", "C4", "Nell"), (Talk.left.Who, Talk.right.Who, Speaker.nameText.Content));
        Assert.Equal(LangConfig.Current.GetLangByKey("closeup.EntranceOpenDoor_1"), Speaker.dialogText.textStr);
        // The line is complete by now, so the same click that completed it before leads on to the
        // next.
        Click("Talk/Content");

        // The player has a name for the cat, and can go on with the back key as well.
        ReadLine();
        Assert.Same(Talk.right, Speaker);
        Assert.Equal("Tiger", Speaker.nameText.Content);
        PressBack();
        Assert.False(Talk.IsShow);
        // Time for the dialogue to leave; after that its area must no longer take clicks.
        Runner.Advance(1);
        Assert.False(IsOffered("Talk/Content"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Whoever_stood_on_a_side_stays_there()
    {
        EnterMap();
        // Each call builds on the places left by the one before. C1 keeps the left side throughout
        // the first lines, whoever comes in on the right.
        Places("E_EntranceWelcome_1", "C1", "C3");
        Places("GardenOpenGreenhouse_1", "C1", null);
        // Any line between C3 and C6 will do, in whichever order it names them. C6 stands on the
        // right from the line before, so C3 has to take the left even if the line lists C6 first.
        // Once the remembered places are cleared, the line's own order counts.
        var without = CloseupConfig.Current.items.Values.First(static item => item.objectId is ["C3", "C6"] or ["C6", "C3"]);
        Places("EntranceGreetVisitor_1", "C1", "C6");
        Places(without.id, "C3", "C6");
        Talk.ClearCacheCharactorIds();
        Places(without.id, without.objectId[0], without.objectId[1]);

        // Shows the line, compares the sides and hides it without its follow-up, which would
        // otherwise change the places before the next call. A null for the right side means that
        // it is not checked.
        static void Places(string line, string left, string? right)
        {
            Talk.ShowById(line);
            Assert.Equal(left, Talk.left.Who);
            if (right != null) Assert.Equal(right, Talk.right.Who);
            Talk.Hide(playNext: false);
        }
    }

    [Fact]
    public void The_button_skips_a_scene_with_all_that_would_be_said()
    {
        EnterMap();
        Runner.Advance(1);
        // Puts up a bubble first, so that there is something for the starting scene to take away.
        MapManager.Current!.ClickObject("FrontDoor");
        Runner.Advance(0.5);
        Assert.NotNull(Bubble);
        CutsceneManager.Current!.Play("Assets/Art/AbResources/Cutscence/Entrance/EntranceOpenDoor.prefab", CutsceneStartType.Task);
        Runner.Advance(0.5);
        Assert.Null(Bubble);
        Until(() => Talk.IsShow);
        Click("Skip/View");
        // No time passes between the click and these checks: skipping ends the dialogue and the
        // scene at once. Only the buttons and bars get a second to leave.
        Assert.False(Talk.IsShow);
        Assert.Equal(VuzEnvStatus.Normal, VuzEnvController.current!.Status);
        Runner.Advance(1);
        Assert.False(IsOffered("Skip/View") || IsOffered("Bars/Above/View") || IsOffered("Talk/Content"));
    }

    /// <summary>A wrong name would only show as somebody who isn't there.</summary>
    [Fact]
    public void Everybody_in_a_dialogue_has_the_face_that_it_asks_for()
    {
        EnterMap();
        foreach (var item in CloseupConfig.Current.items.Values)
        {
            // An empty nextId ends a dialogue; any other must lead to an existing line. The item's
            // id is given as the message, so a failure names the line.
            Assert.True(item.nextId == "" || CloseupConfig.Current.GetItem(item.nextId) != null, item.id);
            Assert.True(LangConfig.Current.HasLangByKey("closeup." + item.id), item.id);
            // The two entries are the two sides, and an empty one means that nobody stands there.
            // The character must exist and have the skin that the line names for that side.
            for (var i = 0; i < 2; i++)
                if (item.objectId[i] != "") Assert.Contains(item.SkinName(i), AssetUtility.CreateCharacterSkeletonGraphic(item.objectId[i])!.Skins);
        }
    }

    static SpeechBubble? Bubble => Scenes.FindComponent<SpeechBubble>();

    [Fact]
    public void Things_answer_clicks_in_bubbles_that_stay_in_sight()
    {
        EnterMap();
        Runner.Advance(1);
        // With every task finished and the views updated, the things on the map stand as they do
        // at the end of the story. Names that this map does not have are left out of the loop.
        foreach (var task in TaskConfig.Current.items.Keys) Game.User!.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        var map = MapManager.Current!;
        map.UpdateViews();
        foreach (var thing in new[] { "FrontDoor", "Sofa", "Lighthouse", "Beehives", "Gate" }.Where(map.MapObjects.ContainsKey))
        {
            map.ClickObject(thing);
            Runner.Advance(0.6);
            Assert.Equal(LangConfig.Current.GetLangByKey($"answer.{thing}"), Bubble!.text.Content);
            Assert.InRange(Bubble.content.LocalScale.X, 0.95f, 1.1f);
            // The lower and upper corners of the box are taken from its own space to the world and
            // on to screen pixels, where they must lie inside the window. The scale is checked
            // first, because a bubble that is still growing would be measured too small.
            var (min, max) = (Camera.Main!.ToScreen(Bubble.box.ToWorld(new(Bubble.box.Rect!.Min, 0))), Camera.Main.ToScreen(Bubble.box.ToWorld(new(Bubble.box.Rect.Max, 0))));
            Assert.True(min.X > 0 && min.Y > 0 && max.X < Screen.Width && max.Y < Screen.Height);
            // Only the first click in a row is answered.
            map.ClickObject(thing);
            // Long enough for the first answer to run out. Had the second click been answered too,
            // its bubble could still be there.
            Runner.Advance(5);
            Assert.Null(Bubble);
        }
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("3", "3")]
    [InlineData("2 5", "2 5")]
    [InlineData("1 0 5", "1 2 3 4 5")]
    [InlineData("3 0", "3 4 5 6")]
    [InlineData("0", "1 2 3 4 5 6")]
    public void Rows_say_which_clicks_in_a_row_they_answer(string counts, string answered)
    {
        // The counts become a JSON array and are asked about clicks 1 to 6. A 0 between two
        // numbers fills the gap, so 1 0 5 answers 1 to 5; a 0 at the end leaves the row open, so 3
        // 0 answers from 3 on; a lone 0 answers every click. Without a 0, as in 2 5, just the
        // listed clicks count.
        var row = WqKit.WqJSON.Deserialize($"{{\"clickCount\":[{counts.Replace(' ', ',')}]}}", true)!;
        Assert.Equal(answered, string.Join(' ', Enumerable.Range(1, 6).Where(new ClickFeedbackItem("", row).IsInClickCountArr)));
    }

    [Fact]
    public void What_is_said_again_stays_though_the_last_words_are_just_leaving()
    {
        EnterMap();
        Runner.Advance(1);
        var speaker = MapManager.Current!.MapObjects["Gate"].TalkPoint!;
        // Once at once and once with a delay, because the old words may finish leaving before or
        // after the new ones begin.
        foreach (var delay in new[] { 0, 0.4f })
        {
            Say(0);
            Runner.Advance(0.6);
            Bubble!.Stop();
            Step(3);
            Say(delay);
            // Covers the longer delay of 0.4 seconds and the time to grow to full size. If the end
            // of the old words switched the bubble off, it would be inactive or small here.
            Runner.Advance(1.2);
            Assert.True(Bubble is { content: { Active: true, LocalScale.X: > 0.95f } });
        }
        // What was to come doesn't come any more.
        Say(0.3f);
        // Stopped before its 0.3 seconds are over, so these words never appear.
        Bubble!.Stop();
        Assert.Null(Bubble);
        // Nor does anybody else lose their words when this speaker stops once more.
        var words = speaker.Bubble<SpeechBubble>()!;
        // The other speaker begins before the first is stopped. The stop may end only the words of
        // its own speaker, so the answer of FrontDoor has to be there half a second later.
        MapManager.Current.MapObjects["FrontDoor"].TalkPoint!.Bubble<SpeechBubble>()!.Speak(0, "answer.FrontDoor", autoStop: true, usePadding: true);
        words.Stop();
        Runner.Advance(0.5);
        Assert.Equal(LangConfig.Current.GetLangByKey("answer.FrontDoor"), Bubble?.text.Content);

        void Say(float delay) => speaker.Bubble<SpeechBubble>()!.Speak(delay, "answer.Gate", autoStop: true, usePadding: true);
    }

    [Fact]
    public void A_thought_goes_with_its_scene()
    {
        EnterMap();
        Runner.Advance(1);
        var scene = new SceneObject("Thought").Add<Cutscene>();
        // A scene of a single step that lasts 1 second: the thought is looked for at 0.8 seconds,
        // and must be gone at 1.6.
        scene.steps = [new() { think = "chest", at = "Gate", seconds = 1 }];
        scene.Play();
        Runner.Advance(0.8);
        Assert.NotNull(Scenes.FindComponent<ImaginationBubble>());
        Runner.Advance(0.8);
        Assert.Null(Scenes.FindComponent<ImaginationBubble>());
    }

    [Fact]
    public void Somebody_who_is_just_leaving_a_dialogue_comes_back_for_the_next()
    {
        EnterMap();
        Talk.ShowById("EntranceOpenDoor_1");
        ReadLine();
        Talk.Hide(playNext: false);
        // Three steps are too few for the dialogue to have left, so the next line meets it on its
        // way out. ReadLine then demands an open side and letters that start anew.
        Step(3);
        Talk.ShowById("EntranceSweepPath_1");
        ReadLine();
        Assert.Equal(LangConfig.Current.GetLangByKey("closeup.EntranceSweepPath_1"), Speaker.dialogText.textStr);
    }

    /// <summary>A quiet hour in which everybody is always up to something: a word now and then, and none comes back soon.</summary>
    [Fact]
    public void People_talk_now_and_then_and_do_not_repeat_themselves()
    {
        EnterMap();
        var said = new List<(string Id, double Time)>();
        // Four people ask every second, by turns for Think and for Wave, and with a new third
        // argument each time. GetTalkId returns null when there is nothing to say, and only real
        // talk is noted with its time.
        foreach (var second in Enumerable.Range(0, 3600))
        {
            foreach (var who in new[] { "C3", "C6", "C7", "C16" })
                if (TalkConfig.Current.GetTalkId(who, second % 2 == 0 ? "Think" : "Wave", $"P{second}") is { } talk) said.Add((talk.id, Clock.Time));
            Runner.Advance(1);
        }
        // From one word a minute to one every ten seconds, for all four together. The next check
        // allows no id to come again within 180 seconds, whoever says it.
        Assert.InRange(said.Count, 60, 360);
        Assert.All(said, one => Assert.DoesNotContain(said, other => other.Id == one.Id && other.Time > one.Time && other.Time < one.Time + 180));
        // Whoever is spoken to answers at once, but not with the same words.
        Assert.NotEqual(TalkConfig.Current.GetAnswer("C4", "Click")!.id, TalkConfig.Current.GetAnswer("C4", "Click")!.id);
        Assert.Null(TalkConfig.Current.GetTalkId("C1", "Fly", "C"));
    }

    [Fact]
    public void An_envelope_tells_of_mail_until_the_letter_box_was_opened()
    {
        EnterMap();
        Runner.Advance(1);
        var sign = MapManager.Current!.Object.GetAllInChildren<MapMailBoxTips>(true).Single();
        MailManager.current.AddLocalMail(LocalMailsConfig.Current.MailsData.Keys.First());
        // There is mail already, but the sign stays away until the visitor's task is finished and
        // the map is back to Normal.
        Assert.False(sign.IsSeen);
        Game.User!.GetTaskInfo("T_EntranceGreetVisitor").SetStatus(TaskStatus.Finish, true);
        VuzEnvController.current!.Status = VuzEnvStatus.Normal;
        Assert.True(sign.IsSeen);
        MapManager.Current.ClickObject("Mailbox");
        Until(() => MailManager.current.MailBoxIsShow);
        Runner.Advance(2);
        Assert.False(sign.IsSeen);
        PressBack();
        Runner.Advance(2);
        // Closing the letter box must not bring the sign back.
        Assert.False(sign.IsSeen || UIBoxOverlay.HasBox);
        Assert.Empty(Errors);
    }
}
