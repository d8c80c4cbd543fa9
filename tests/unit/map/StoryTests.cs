/*
 * Plays the game's whole story through the running map and checks that the scenes, chapters,
 * letters and gifts on the way behave. A test enters the map, waits with Until for a status or an
 * object, acts as the player would, and then looks at the result. The long test keeps going from
 * the map to the task cards, through a cutscene and back, until no task is open. WatchAll clicks
 * through whatever a scene puts up, and uses TellName to answer the box that asks for a name.
 * Status, Find and Cards read the live scene anew at each call, so they follow it from step to
 * step.
 */
using Brisklume;
using StartupTests;
using WqKit;
using Letter = Brisklume.Letter;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>The whole story, task by task, as a player goes through it.</summary>
public sealed class StoryTests : LaunchTest
{
    /// <summary>
    /// Throws before a map has been entered, because there is no current controller until then.
    /// </summary>
    static VuzEnvStatus Status => VuzEnvController.current!.Status;

    /// <summary>Always the first of the open tasks, or always the last; the scenes are watched or skipped.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Every_task_can_be_done_and_repairs_its_things(bool first, bool skips)
    {
        EnterMap();
        // Enough stars from the start, so that the cost of a task never decides how far the story
        // gets.
        User.StarInfo.AddStar(500, TrackGotSource.Cheat);
        // A task in Build counts as open too, so one that takes several visits comes up in several
        // rounds; the bound of 300 rounds turns a story that is stuck into a failure instead of an
        // endless loop.
        for (var done = 0; User.GetTasks(TaskStatus.Active, TaskStatus.Build).Count > 0; done++)
        {
            Assert.True(done < 300);
            Until(() => Status == VuzEnvStatus.Normal);
            Step(60);
            VuzEnvController.current!.Status = VuzEnvStatus.Task;
            Until(() => Cards().Count > 0 && MapUIInfo.Current!.uiEventBlocker.ActiveSelf == false);
            Step(200);
            // A gift may lie over the cards. Find passes over hidden objects, so the loop ends
            // when the view is gone or switched off, and it runs again if another gift follows.
            while (Find("OpenGiftView") is { } gift)
            {
                gift.Get<OpenGiftView>()!.CanEscape();
                Step(30);
            }
            var cards = Cards();
            // The cards are read only after the gifts are closed. Taking the first or the last of
            // them leads through the open tasks in different orders.
            var card = first ? cards[0] : cards[^1];
            var task = card.taskKey;
            // Whatever takes time is over.
            if (User.GetTaskInfo(task).Status == TaskStatus.Build) User.GetTaskInfo(task).SBuildTime = 1;
            Step(2);
            card.OnButtonClick();
            Until(() => Status == VuzEnvStatus.Cutscene);
            if (skips) CutsceneManager.Current!.Get(CutsceneStartType.Block)!.Skip();
            WatchAll();
            Assert.False(Closeup.Current!.IsShow);
            // A task that is only in Build now has nothing to show yet; the next round finds its
            // card again.
            if (User.GetTaskInfo(task).Status != TaskStatus.Finish) continue;
            // An active thing needs a chosen skin, so an index below 0 fails, and that skin's
            // object must be switched on as well.
            foreach (var thing in MapManager.Current!.MapObjects.Values.OfType<MapEnviromentObject>().Where(thing => thing.IsActive))
                Assert.True(thing.CurrentSkinIndex >= 0 && thing.CurrSkin is { ActiveSelf: true }, $"After {task}, {thing.id} looks like before.");
        }
        // The loop also ends when the remaining tasks are neither Active nor Build. Comparing with
        // the whole configuration shows that none was left behind unopened.
        Assert.Equal(TaskConfig.Current.items.Count, User.GetTasks(TaskStatus.Finish).Count);
        // On the way somebody has asked for the player's name.
        Assert.Equal("Ida", User.PlayerName);
        Assert.Empty(Errors);
    }

    /// <summary>The first one is too early.</summary>
    [Theory]
    [InlineData("E_EntranceFerryHouse", false)]
    [InlineData("E_LivingRoomCandle", true)]
    public void A_finished_room_brings_the_question_whether_one_likes_the_game(string chapter, bool asks)
    {
        EnterMap();
        // Read before the clock is replaced, so the new wall clock stands still at one moment, a
        // day ahead.
        var tomorrow = Clock.Now.AddDays(1);
        Clock.Wall = () => tomorrow;
        CutsceneManager.Current!.Play(chapter, CutsceneStartType.Event)!.Skip();
        Until(() => Status == VuzEnvStatus.Normal);
        Runner.Advance(5);
        Assert.Equal(asks, Find("MapUIRatingGame") != null);
        Assert.Empty(Errors);
    }

    /// <summary>No button comes only to be taken away again, and the cat still tries the fireplace when all is told.</summary>
    [Fact]
    public void A_chapter_goes_on_from_the_scene_of_its_last_task()
    {
        EnterMap();
        Until(static () => Status == VuzEnvStatus.Normal);
        // Relies on the order of the configuration: everything listed before the first kitchen
        // task is finished. Only the fireplace task, whose scene is played below, is set with
        // true.
        foreach (var task in TaskConfig.Current.items.Keys.TakeWhile(static task => !task.StartsWith("T_Kitchen", StringComparison.Ordinal))) User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, task == "T_LivingRoomLightFire");
        var seen = new List<string>();
        // Both listeners write into one list, so it keeps the order between changes of status and
        // starts of scenes. They are registered after the setup, which therefore leaves no
        // entries.
        EventManager.RegisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, status => seen.Add($"{status}"));
        EventManager.RegisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneStartEvent, (scene, _) => seen.Add(scene.Object.Name));
        CutsceneManager.Current!.Play("Assets/Art/AbResources/Cutscence/LivingRoom/LivingRoomLightFire.prefab", CutsceneStartType.Task);
        WatchAll();
        Until(static () =>
        {
            // There are letters, too.
            if (UIBoxOverlay.HasBox) PressBack();
            return CutsceneManager.Current.Has("Try_Fireplace");
        });
        // The task's scene and the chapter's scene each bring Cutscene and their name, with no
        // Normal between them. A Normal there would mean that the buttons had come back for a
        // moment. The single Normal comes before the cat's scene, which starts without a Cutscene
        // status of its own.
        Assert.Equal("Cutscene LivingRoomLightFire Cutscene E_LivingRoomCandle Normal Try_Fireplace", string.Join(' ', seen));
        Assert.True(User.IsEventPlayed("E_LivingRoomCandle"));
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_letter_is_read_before_anybody_talks_and_goes_with_its_scene(bool skips)
    {
        EnterMap();
        Until(static () => Status == VuzEnvStatus.Normal);
        // Remembered before the scene starts, to be compared with what plays after it.
        var music = SoundManager.Instance!.bgMusic.Clip;
        var scene = CutsceneManager.Current!.Play("E_IMLighthouseFriday", CutsceneStartType.Event)!;
        Until(static () =>
        {
            if (UIBoxOverlay.HasBox) PressBack();
            return Scenes.FindComponent<Letter>() != null;
        });
        Runner.Advance(1.5);
        Assert.Equal("To whoever comes next:", Find("ReadAloud/Words")!.Get<Text>()!.Content.Trim());
        // 26 seconds after the letter was found it is still being read, and no dialogue may have
        // opened over it.
        Runner.Advance(24.5);
        Assert.False(Closeup.Current!.IsShow || Scenes.FindComponent<Letter>()!.IsRead);
        if (skips) scene.Skip();
        else
        {
            Until(static () => Closeup.Current.IsShow);
            WatchAll();
        }
        Runner.Advance(1);
        Assert.Null(Scenes.FindComponent<Letter>());
        Assert.Equal((music, true), (SoundManager.Instance.bgMusic.Clip, SoundManager.Instance.bgMusic.Playing));
    }

    [Fact]
    public void Whatever_can_be_given_has_a_picture()
    {
        Launch();
        // Walks through both bonus tables by day, row and item, then through gifts 0 to 99, each
        // of which must exist, and adds a star by hand.
        var gifts = VuzDailyBonusConfig.Current.fixedBonus.Concat(VuzDailyBonusConfig.Current.cycleBonus).SelectMany(static day => day).SelectMany(static row => row.awailableItems)
            .Concat(Enumerable.Range(0, 100).SelectMany(static index => GiftListConfig.Current.GetItem(index)!.awardItems)).Append(new(SysteItemType.Star, null, 1));
        Assert.All(gifts, static gift => Assert.NotNull(AssetUtility.CreateSystemItem(gift.type, gift.subType)));
    }

    /// <summary>The sign at the gate has to say something.</summary>
    internal static bool TellName()
    {
        // False means that nobody is asking at the moment, so this can be called at every poll.
        if (Find("InputNameBox") is not { } box) return false;
        box.GetInChildren<InputField>()!.Value = "Ida";
        box.Get<InputNameBox>()!.OnClick();
        return true;
    }

    /// <summary>To the end of the scene, and of the chapter that may begin with it.</summary>
    static void WatchAll()
    {
        // Normal may last only a moment before the next chapter begins, so it has to be met five
        // times in a row. Any other status sets the count back: after three good rounds, one
        // Cutscene makes it 0, and the next Normal counts as the first of five again.
        for (var free = 0; free < 5; free++)
            Until(() =>
            {
                Closeup.Current!.OnClick();
                Find("RoomCompeleteBox")?.Get<RoomCompeleteBox>()!.OnClose();
                TellName();
                if (Status != VuzEnvStatus.Normal) free = 0;
                return Status == VuzEnvStatus.Normal;
            });
    }

    static SceneObject? Find(string name) => Scenes.FindObject(name) is { Active: true } found ? found : null;

    /// <summary>
    /// A finished task's card can still be on screen, so the task's own status is asked as well.
    /// Without an active Cards object the list is empty.
    /// </summary>
    static List<MapUITaskItem> Cards() => [.. (Find("Cards")?.GetAllInChildren<MapUITaskItem>() ?? []).Where(static card => card.Object.Active && User.GetTaskInfo(card.taskKey).Status is TaskStatus.Active or TaskStatus.Build)];
}
