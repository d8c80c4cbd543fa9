/*
 * Exercises the story's tasks from table to save: chains, payment, building, what a finished task
 * brings, and the stars and gifts beside them. Load replaces three tables and has to run before
 * NewPlayer, which matches the tasks of a save to the table it finds. Passing Text(user) to
 * NewPlayer again plays a restart, and TaskUpdateShow.starNum tells how many stars were given back
 * on loading.
 */
using Brisklume;
using PlayerTests;
using WqKit;
using TaskStatus = Brisklume.TaskStatus;

namespace MetaTests;

public sealed class TaskTests : PlayerTest
{
    /// <summary>
    /// C, B and A stand in reverse order, so the chain comes out right only if groupPre is followed
    /// and not the order of rows. Old waits for Obsolete, which has no row, and AfterOld waits for
    /// Old. Only B has a buildTime; a task without one goes from Build to Finish at once.
    /// </summary>
    const string Table = """
        {"x":{"C":{"active":["B"],"groupPre":"B","star":3},"B":{"active":["A"],"groupPre":"A","star":2,"buildTime":600},"A":{"active":[],"star":1,"icon":"bed","areaId":"Hall","sBuildCSID":"s"},
        "Old":{"active":["Obsolete"]},"AfterOld":{"active":["Old"],"groupPre":"Old","icon":"Common/moon"},
        "Free":{"active":[],"unLockCharactor":["C1"],"unLockFunFact":["F1","F2","None"]}}}
        """;

    static void Load(string table)
    {
        Reload(("TaskConfig", table), ("CharacterInfo", """{"x":{"1":{"CharacterId":"C1"},"2":{"CharacterId":"C2"}}}"""),
            ("FunFacts", """{"x":{"1":{"FunFactID":"F1","CharacterID":"C1"},"2":{"FunFactID":"F2","CharacterID":"C2"}}}"""));
        TaskConfig.Init();
        CharacterInfoConfig.Init();
    }

    [Fact]
    public void A_chain_is_found_in_any_order()
    {
        Load(Table);
        var tasks = TaskConfig.Current;
        Assert.Equal(["A", "B", "C"], tasks.GetGroups("A")!);
        // groupIndex counts from 0, so B, the second of its chain, has 1.
        Assert.Equal((1, true, true, false), (tasks.GetItem("B")!.groupIndex, tasks.IsGroupFirst("A"), tasks.IsGroupLast("C"), tasks.IsGroupLast("B")));
        // What waits for a task that is gone stays closed, and is nobody's first step.
        Assert.Equal((null, 1, false, false), (tasks.GetItem("Old"), tasks.GetItem("AfterOld")!.groupIndex, tasks.IsGroupFirst("AfterOld"), tasks.IsInGroup("Free")));
        // A bare icon name gets its area in front, bed in Hall becoming Hall/bed. AfterOld has a
        // folder in its icon and no areaId, and keeps the icon as it is.
        Assert.Equal(("Hall/bed", "Common/moon"), (tasks.GetItem("A")!.icon, tasks.GetItem("AfterOld")!.icon));
        Assert.EndsWith("Cutscence/Hall/s.prefab", tasks.GetItem("A")!.GetEndBuildCutsceneIdPath());
    }

    [Fact]
    public void A_finished_task_brings_people_and_what_they_tell()
    {
        Load(Table);
        var user = NewPlayer();
        var told = "";
        // The handler has to be registered before SetStatus, since the event is raised during that
        // call.
        EventManager.RegisterEvent<string>(TaskInfo.FinishTaskEvent, task => told += task);
        user.GetTaskInfo("Free").SetStatus(TaskStatus.Build, true);
        var people = user.GetDataModel<CharacterInfoUserModel>()!;
        // Free names only C1 as a person, but F2 belongs to C2 and brings C2 along. None matches
        // no fact and is left out.
        Assert.Equal(("Free", "C1:F1 C2:F2"), (told, string.Join(' ', people.unlockedCharacters.Select(c => $"{c.Key}:{string.Join(',', c.Value.unlockedFunFacts)}"))));
        // The mark is cleared by hand to show that a fact already known doesn't set it again. C2
        // isn't touched and keeps its own.
        people.GetCharacterById("C1")!.NewInfoToCheck = false;
        people.UnlockFunFacts(["F1"]);
        Assert.False(people.GetCharacterById("C1")!.NewInfoToCheck);
        Assert.True(people.GetCharacterById("C2")!.NewInfoToCheck);
    }

    /// <summary>Stars of a save, its tasks, and what a changed table gives back.</summary>
    [Theory]
    [InlineData("""{"A":{"status":3,"starNum":5}}""", 4, "A")]                                   // cheaper now
    [InlineData("""{"A":{"status":3,"starNum":0},"Gone":{"status":1,"starNum":9}}""", 0, "A")]   // dearer, and one that was never paid
    [InlineData("""{"A":{"status":3,"starNum":0},"Gone":{"status":2,"starNum":9}}""", 8, "A")]
    [InlineData("""{"A":{"status":3,"starNum":1},"C":{"status":3,"starNum":3}}""", 0, "A B C")] // earlier steps are done, too
    [InlineData("""{"Free":{"status":2,"starNum":0}}""", 0, "Free")]                             // takes no time any more
    public void A_save_follows_the_table(string tasks, int stars, string finished)
    {
        Load(Table);
        var save = "{\"dataVersion\":8,\"tasks\":" + tasks + "}";
        // Stars come back as what was paid minus what the finished tasks cost now, or 0 if that is
        // negative. Gone, paid 9 in status 2, and A, paid 0 at a cost of 1, give 9 - 1 = 8; in
        // status 1 Gone counts as unpaid. A and C paid 1 + 3 = 4, but with B they cost 1 + 2 + 3 =
        // 6, so nothing comes back.
        var user = NewPlayer(save);
        Assert.Equal((stars, finished), (TaskUpdateShow.starNum, string.Join(' ', user.GetTasks(TaskStatus.Finish).Order())));
        // It is given back once.
        NewPlayer(Text(user));
        Assert.Equal(stars, TaskUpdateShow.starNum);
        // Of these tasks only Free names people, and they have to come also when loading finishes
        // it and not SetStatus.
        Assert.Equal(finished == "Free", user.GetDataModel<CharacterInfoUserModel>()!.unlockedCharacters.Count > 0);
    }

    /// <summary>What a save holds already doesn't cover what its tasks bring now.</summary>
    [Fact]
    public void A_task_that_a_new_table_finishes_brings_its_letter_and_facts()
    {
        // Free has no buildTime, so a save in which it is still being built gets it finished on
        // loading.
        const string tasks = """{"x":{"Free":{"active":[],"unLockFunFact":["F1"],"localMailWhenFinish":["Hello"]}}}""";
        Load(tasks);
        Reload(("localMails", """{"x":{"Hello":{"Content":"a|b"}}}"""));
        LocalMailsConfig.Init();
        var user = NewPlayer("""
            {"dataVersion":8,"tasks":{"Free":{"status":2}},"characterInfos":{"C1":{"UFF":[],"infoChecked":false}},"mailData":{"mailList":[{"id":"x","type":-1}]}}
            """);
        // The new letter stands before the stored x, F1 joins the empty list of C1, and Free is
        // noted as the last finished task.
        Assert.Equal(("Hello x", "F1", "Free"), (string.Join(' ', MailManager.current.MailDatas.Select(static mail => mail.ID)),
            string.Join(' ', user.GetDataModel<CharacterInfoUserModel>()!.GetCharacterById("C1")!.unlockedFunFacts), user.taskLastAndNewState.LastCompleteTask));
        Errors.Clear();
    }

    /// <summary>A save from before the prices changed: what is open costs what it costs now, and nobody gets stars back that he never paid.</summary>
    [Fact]
    public void A_task_is_paid_at_the_price_of_its_day()
    {
        Load(Table);
        (CommonConfig.buildTimeLength, CommonConfig.buildTimeCost) = ([600], [20]);
        // A was opened at 5 stars but costs 1 now, so 3 stars pay for A and leave 2 for B. A
        // finishes as soon as it is paid, which opens B; B has a buildTime and stays in Build.
        var user = NewPlayer("""{"dataVersion":8,"cash":25,"starInfo":{"base":3},"tasks":{"A":{"status":1,"starNum":5}}}""");
        Assert.True(user.GetTaskInfo("A").Pay());
        Assert.False(user.GetTaskInfo("A").Pay());
        Assert.True(user.GetTaskInfo("B").Pay());
        Assert.Equal((0, 3, TaskStatus.Build), (user.StarInfo.Star, user.StarInfo.StarSpent, user.GetTaskInfo("B").Status));
        user = NewPlayer(Text(user));
        // Both were paid at the current price, so a restart finds nothing to give back.
        Assert.Equal(0, TaskUpdateShow.starNum);

        // Finishing early takes 20 of the 25 cash. The second call fails because B is done, and
        // takes nothing, which leaves 5. B opened C, but 0 stars don't pay its 3.
        Assert.True(user.GetTaskInfo("B").FinishBuild());
        Assert.False(user.GetTaskInfo("B").FinishBuild());
        Assert.False(user.GetTaskInfo("C").Pay());
        Assert.Equal((5, TaskStatus.Finish, TaskStatus.Active), (user.Cash, user.GetTaskInfo("B").Status, user.GetTaskInfo("C").Status));
    }

    [Fact]
    public void Without_a_table_the_save_keeps_its_tasks()
    {
        // A task without a row is normally refunded, as Gone is above. An empty table must not
        // count that way, or A's 5 stars would be paid out.
        Load("{}");
        var user = NewPlayer("""{"dataVersion":8,"tasks":{"A":{"status":3,"starNum":5}}}""");
        Assert.Equal(0, TaskUpdateShow.starNum);
        Assert.Contains("""{"A":{"status":3,"starNum":5}}""", Text(user));
        Errors.Clear();
    }

    [Fact]
    public void The_last_task_is_remembered_until_its_end_was_shown()
    {
        Load(Table);
        var user = NewPlayer();
        // A is done at once and opens B, which is how B gets into NewUnlockedTask without being
        // named here.
        user.GetTaskInfo("A").SetStatus(TaskStatus.Build, true);
        var state = user.taskLastAndNewState;
        (state.LastCompleteTask, state.LastCompleteTaskUiIndex) = ("A", 2);
        Assert.Equal(["B"], state.NewUnlockedTask);
        Assert.False(state.WillHasAnimation());
        var again = NewPlayer(Text(user)).taskLastAndNewState;
        Assert.Equal(("A", 2, "B"), (again.LastCompleteTask, again.LastCompleteTaskUiIndex, string.Join(' ', again.NewUnlockedTask)));
        // The copy has to be taken before the clearing and needs a list of its own: it still holds
        // B after the other one is emptied.
        var copy = again.Copy();
        again.ClearTaskLastAndNewState();
        Assert.Equal(("", 0, "A", 1), (again.LastCompleteTask, again.NewUnlockedTask.Count, copy.LastCompleteTask, copy.NewUnlockedTask.Count));
    }

    [Fact]
    public void Stars_that_are_spent_fill_the_next_gift()
    {
        var stars = NewPlayer().StarInfo;
        stars.AddStar(3, TrackGotSource.PassLevel);
        // Taking 5 after adding 3 leaves Star at 0, yet both counters rise by the full 5.
        stars.ReduceStar(5, UseStarSourceType.Task);
        Assert.Equal((0, 5, 5), (stars.Star, stars.ReduceCount, stars.StarSpent));
        // The gift uses up 4 of the 5 in ReduceCount and leaves 1 towards the next; StarSpent is a
        // running total and stays.
        stars.GetGift(4);
        Assert.Equal((1, 1, 5), (stars.GiftIndex, stars.ReduceCount, stars.StarSpent));
    }

    [Fact]
    public void The_last_gift_comes_again_and_again()
    {
        Reload(("GiftList", """{"x":{"default":{"star":9,"awards":[{"type":5}]},"b":{"index":1,"star":2},"a":{"index":0,"star":1,"awards":[{"type":2,"subType":"Spoon","num":3}]}}}"""));
        // Rows are found by their index member, not by key or order: a is 0 and b is 1. Past the
        // last index the default row answers, so 2 and 50 both give 9.
        Assert.Equal([1, 2, 9, 9], new[] { 0, 1, 2, 50 }.Select(i => GiftListConfig.Current.GetItem(i)!.star));
        var award = GiftListConfig.Current.GetItem(0)!.awardItems[0];
        Assert.Equal("""{"type":2,"subType":"Spoon","num":3,"trackSource":0}""", WqJSON.Serialize(award.SerializeToJson(), false));
        Assert.Equal(PropsType.Spoon, award.subType);
        // One without a count is no reward.
        Assert.Empty(GiftListConfig.Current.GetItem(2)!.awardItems);
        Errors.Clear();
    }
}
