/*
 * Plays the lessons of the levels and of the map in the launched game, with taps, drags and the
 * back key, and reads the outcome from the game's managers and the user. Tests of levels call
 * EnterMap, then Enter for a level, and then act on the board. Tests of the map start with
 * EnterKnownMap or Launch, mark lessons and tasks as done to choose what comes next, and use
 * WaitForLesson. Read has to come before a tap that is meant to end a lesson, since earlier clicks
 * don't count.
 */
using Brisklume;
using StartupTests;
using WqKit;

namespace UiTests;

/// <summary>Every lesson of every level, in the running game.</summary>
public sealed class LessonTests : LaunchTest
{
    protected override bool HasLessons => true;

    /// <summary>
    /// Has a value only in a level, so Enter has to come first.
    /// </summary>
    static LevelController Level => LevelController.current!;
    /// <summary>
    /// Null when no lesson of a level is on show, which the tests use as a sign of its end. It is
    /// looked up anew each time, so a kept layer can be compared with the present one.
    /// </summary>
    static TutorLayer? Layer => Scenes.FindObject("TutorCanvas")?.Get<TutorLayer>();

    /// <summary>
    /// A level with several steps is entered only once, hence Distinct.
    /// </summary>
    static IEnumerable<int> Levels => TutorManager.Instance!.Steps.Where(static step => step.actScene == "level").Select(static step => step.level).Distinct().Order();

    /// <summary>What was written for a lesson is said in one, and whatever begins a lesson finds it.</summary>
    [Fact]
    public void No_lesson_is_written_for_nobody()
    {
        Launch();
        var atHome = Assets.Find<SceneObject>("Tutorials/Triggers")!.GetAllInChildren<TutorialTrigger>(true);
        Assert.Equal(atHome.Count, atHome.Select(static trigger => trigger.id).Distinct().Count());
        // The query is lazy: a trigger whose template has no Tutorial throws when Except below
        // runs through it, and that also fails the test.
        var said = atHome.Select(static trigger => Assets.Find<SceneObject>("Tutorials/" + trigger.triggerTutorialName)!.Get<Tutorial>()!.desc).Concat(TutorManager.Instance!.Steps.Select(static step => step.desc));
        var written = LangConfig.Current.LangKeys!.Keys.Where(static key => key.StartsWith("lesson.", StringComparison.Ordinal));
        Assert.Empty(written.Except(said));
    }

    static void Enter(int level)
    {
        // A level that was passed before has to count as new, or its lesson might not come.
        Game.User!.LevelStatus.Reset(level);
        Game.GotoLevelScene(level);
        // The id is compared because the controller of the level before may still be there when
        // levels are entered in a row.
        Until(() => Game.isLevelScene && !Game.HasLoadingScene && LevelController.current.Alive() is { } now && now.levelId == level);
        // Ends with a lesson, or on a board that has been playable for a while without one. The
        // second way keeps a missing lesson from blocking here, so that the caller can report it.
        Until(static () => TutorManager.isTutorAct || Level is { PlayStep: LevelPlayStep.Playing, inTutor: false } && Level.IsOperatable() && Level.TimeCount > 12);
        Runner.Advance(0.8);
    }

    static void Tap(Vector2 at) => Drag(at, at);

    /// <summary>Until clicks count.</summary>
    static void Read() => Runner.Advance(TutoBtn.ReadTime + 0.1);

    /// <summary>Words beside what they are about, and a hand on the move that it shows.</summary>
    static void AssertClear(int level, TutorLayer lesson)
    {
        var view = lesson.Get<TutoBtn>()!;
        var (rect, camera) = (view.bubble.Rect!, Camera.Main!);
        // The corners of the bubble in screen coordinates, the same space in which cells and the
        // hand are compared below.
        var (min, max) = (camera.ToScreen(view.bubble.ToWorld(new(rect.Min, 0))), camera.ToScreen(view.bubble.ToWorld(new(rect.Max, 0))));
        Assert.True(min is { X: >= 0, Y: >= 0 } && max.X <= Screen.Width && max.Y <= Screen.Height, $"The words of level {level} are cut off.");
        Assert.False(lesson.HighlightCells.Any(IsHidden), $"The words of level {level} hide what they are about.");
        // Without exactly two cells to swap, no hand has to be checked. Then it matters that a
        // move near the lit cells can be seen, except where a prop is to be used.
        if (lesson.CtrlList is not [var from, var to])
        {
            if (lesson.Step.tutoType != TutorType.UseProp) AssertNextMoveIsSeen();
            return;
        }
        // The hand moves to and fro, so any point near the line between the two cells will do, not
        // just its ends.
        var (start, way, hand) = (On(from), On(to) - On(from), camera.ToScreen(view.hand.Position));
        // The nearest point of the line as a share of it. From (100, 100) with a way of (60, 0), a
        // hand at (140, 110) gives 2400 / 3600, or two thirds. That point is (140, 100), 10 away
        // and below the limit of 30.
        var part = Math.Clamp(Vector2.Dot(hand - start, way) / way.LengthSquared(), 0, 1);
        Assert.True(Vector2.Distance(hand, start + way * part) < way.Length() / 2, $"The hand in level {level} points elsewhere.");

        // Of the matches on what is explained, or beside it.
        void AssertNextMoveIsSeen()
        {
            // Only moves with a matched cell at most one cell from a lit one count. The two
            // swapped cells are added, since they have to be seen as well.
            var matches = from move in Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange)
                          from match in move.Matches
                          where match.matchCells.Any(cell => lesson.HighlightCells.Any(lit => cell.pos.DistanceTo(lit.row, lit.col) <= 1))
                          select match.matchCells.Union([move.activeCell, move.passiveCell]);
            // One move in full sight is enough, and a board without any such move passes.
            Assert.True(!matches.Any() || matches.Any(cells => !cells.Any(IsHidden)), $"The words of level {level} hide every move that they speak of.");
        }

        // Compares the middle of the cell only, so a bubble may cover its rim. A point right on
        // the edge of the bubble counts as seen.
        bool IsHidden(CellModel cell) => On(cell) is var at && at.X > min.X && at.Y > min.Y && at.X < max.X && at.Y < max.Y;
    }

    /// <summary>All of the piece that is taught is lit, not what else the same move does.</summary>
    static void AssertShape(TutorLayer lesson)
    {
        // Takes the largest group of one colour. When four red cells and three blue ones are lit,
        // this is 4, enough for a Line but not for a form that needs five.
        var alike = lesson.HighlightCells.GroupBy(static cell => cell.element!.color).Max(static group => group.Count());
        Assert.True(alike >= lesson.Step.forms switch { "Three" => 3, "Line" or "Square" => 4, "Pair" => 1, _ => 5 }, $"{lesson.Step.forms} lights {alike} alike.");
    }

    /// <summary>The player does what he is shown, until nothing more is explained.</summary>
    static void Follow()
    {
        // The limit ends the loop even if lessons never stop. The caller then finds isTutorAct
        // still true and names the level.
        for (var step = 0; step < 4 && TutorManager.isTutorAct; step++)
        {
            // Praise for a long cascade comes first.
            Until(static () => !Level.IsPraising);
            Read();
            // A lesson may act without a layer for the moment. Such a round still counts towards
            // the four.
            if (Layer is not { } lesson) continue;
            switch (lesson.Step.tutoType)
            {
                case TutorType.Swap:
                    AssertShape(lesson);
                    Drag(On(lesson.CtrlList[0]), On(lesson.CtrlList[1]));
                    break;
                case TutorType.UseProp:
                    // A prop takes two taps: one on its place in the bottom bar, and after a short
                    // wait one on a lit cell.
                    Tap(Camera.Main!.ToScreen(LevelBottomBar.current!.GetItem(PropsType.Spoon)!.Position));
                    Runner.Advance(0.3);
                    Tap(On(lesson.HighlightCells.First()));
                    break;
                default: Tap(new(3, 3)); break;
            }
            // The deed has to end this explanation at once. Null or the layer of the next one are
            // both fine.
            Assert.NotSame(lesson, Layer);
            // The shown move may win the level, and then the board need not become operable again,
            // so completion ends the wait too.
            Until(static () => TutorManager.isTutorAct || Level.IsOperatable() || Level.level!.isComplete);
        }
    }

    [Fact]
    public void Whoever_does_what_is_shown_gets_on()
    {
        EnterMap();
        // Collected rather than asserted in the loop, so that one run names all levels whose
        // lesson didn't begin. These are also excused from the check for passed lessons below.
        var missing = new List<int>();
        foreach (var level in Levels)
        {
            Enter(level);
            if (!TutorManager.isTutorAct) missing.Add(level);
            Follow();
            Assert.False(TutorManager.isTutorAct, $"Level {level} goes on explaining.");
            Assert.True(Game.User!.IsTutorPassed(level) || missing.Contains(level), $"The lesson of level {level} would come again.");
        }
        Assert.Equal([], missing);
        Assert.Empty(Errors);
    }

    /// <summary>In level 3 one piece is missing in a square, and there are two ways for it to get there.</summary>
    [Fact]
    public void A_lesson_takes_whatever_makes_the_same()
    {
        EnterMap();
        Enter(3);
        // Moves that the lesson allows, without the one that the hand shows. Both cells have to be
        // among the shown ones for a move to be left out, so a move that shares just one of them
        // stays.
        var others = Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange)!
            .FindAll(move => Layer!.Allows(move.activeCell, move.passiveCell) && !(Layer.CtrlList.Contains(move.activeCell) && Layer.CtrlList.Contains(move.passiveCell)));
        Assert.NotEmpty(others);
        Assert.All(others, static move => Assert.Contains(move.Matches, static match => match.complex is { isBomb: true, subType: (int)BombType.Square }));
        var moves = Level.level!.moves;
        // Dragged from the passive cell to the active one, so the direction of the swap must not
        // matter either.
        Drag(On(others[0].passiveCell), On(others[0].activeCell));
        Runner.Advance(0.5);
        // Exactly one move is spent, and the lesson counts as passed although its own move was
        // never made.
        Assert.Equal((moves - 1, false, true), (Level.level.moves, TutorManager.isTutorAct, Game.User!.IsTutorPassed(3)));
    }

    /// <summary>A click leads from one explanation to the next. Whoever plays on gets the next after his move, even if that does nothing, and Escape ends both.</summary>
    [Theory]
    [InlineData("click", "lesson.moves")]
    [InlineData("swap", "lesson.moves")]
    [InlineData("swap in vain", "lesson.moves")]
    [InlineData("escape", null)]
    public void Two_explanations_come_in_a_row(string deed, string? then)
    {
        EnterMap();
        Enter(1);
        // The first explanation ends with the move that it shows. The deed under test is done
        // during the second, "lesson.target".
        Drag(On(Layer!.CtrlList[0]), On(Layer.CtrlList[1]));
        Until(static () => Layer is { Step.desc: "lesson.target" });
        Runner.Advance(2);
        if (deed == "click") Tap(new(3, 3));
        else if (deed == "escape") PressBack();
        else
        {
            var (from, to) = FindSwap(works: deed == "swap");
            Drag(On(from), On(to));
            // The drag takes the words away at once, before the board has come to rest.
            Assert.Null(Layer);
            Until(static () => Level.IsOperatable());
        }
        Runner.Advance(3);
        Assert.Equal(then, Layer?.Step.desc);
        Read();
        // After Escape there is nothing left to click away, and the lesson has to count as passed
        // all the same.
        if (then != null) Tap(new(3, 3));
        Assert.Equal((false, true), (TutorManager.isTutorAct, Game.User!.IsTutorPassed(1)));
    }

    /// <summary>
    /// Gives two neighbouring cells whose swap makes a match, or for false two that lie side by
    /// side in a row and make none. It throws if the board has no such pair.
    /// </summary>
    static (CellModel, CellModel) FindSwap(bool works)
    {
        var grid = Engine.Instance.grid;
        var moves = Engine.Instance.GetAllSwapablePairs(grid.activeRange)!;
        if (works) return (moves[0].activeCell, moves[0].passiveCell);
        // A pair is listed in one direction only or in either, so both are compared before a swap
        // is called vain.
        foreach (var cell in new ActiveCellWalk(grid))
            if (grid[cell.row, cell.col + 1] is { } next && !moves.Exists(move => move.activeCell == cell && move.passiveCell == next || move.activeCell == next && move.passiveCell == cell))
                return (cell, next);
        throw new InvalidOperationException("Every swap does something.");
    }

    /// <summary>By a player who has heard how it began.</summary>
    static void EnterKnownMap()
    {
        Launch();
        // Has to be set before the map is entered, or the story of the arrival would come before
        // the lessons.
        Game.User!.SetEventIsPlayed("Arrival");
        PressPlay();
    }

    /// <summary>The Enter key presses the button that was used last, without any click.</summary>
    [Fact]
    public void A_lesson_of_the_map_makes_room_for_a_box()
    {
        EnterKnownMap();
        // With no tutorial the comparison is null == true, which is false, so the wait goes on
        // until one is really shown.
        Until(static () => TutorialManager.Current!.CurrTutorial?.Get<Tutorial>()!.IsShown == true);
        PopupPanelManager.Current!.ShowStartBox(1, PopupPanelWayType.Normal, ShowStartBoxReason.fromMapButton);
        Runner.Advance(1);
        Assert.Null(TutorialManager.Current!.CurrTutorial);
        // The canvas has to go along with the tutorial, or it would stay above the box.
        Assert.Null(Scenes.FindObject("TutorCanvas"));
    }

    [Fact]
    public void What_a_lesson_gives_at_its_end_is_given_once()
    {
        EnterKnownMap();
        Until(static () => TutorialManager.Current!.CurrTutorial?.Get<Tutorial>()!.IsShown == true);
        var (lesson, gifts) = (TutorialManager.Current!.CurrTutorial!, new SceneObject("FinishProjectEvents"));
        // Hung below the running lesson, where its end finds the events by the name of this
        // object.
        gifts.SetParent(lesson, false);
        gifts.Add<ProjectUserModelAddCashEvent>().num = 7;
        var before = Game.User!.Cash;
        Read();
        lesson.Get<Tutorial>()!.Stop();
        // The second call must do nothing: the cash rises by 7, not by 14.
        lesson.Get<Tutorial>()!.Stop();
        Assert.Equal(before + 7, Game.User.Cash);
    }

    /// <summary>Clicks that were meant for the talk before it don't end it. What was gone before anybody could read it comes again.</summary>
    [Fact]
    public void Hasty_clicks_miss_no_lesson()
    {
        EnterKnownMap();
        var user = Game.User!;
        user.LevelStatus.Reset(2);
        user.GetTaskInfo("T_EntranceSweepPath").SetStatus(Brisklume.TaskStatus.Finish, false);
        user.GetTaskInfo("T_EntranceOpenDoor").SetStatus(Brisklume.TaskStatus.Finish, false);
        Come();
        // Without Read before them, these come too early and must leave the lesson open.
        for (var click = 0; click < 3; click++) Tap(new(3, 3));
        Assert.True(TutorialManager.Current!.IsShown);
        PopupPanelManager.Current!.ShowSettingBox();
        Runner.Advance(1);
        // The box takes the lesson away, but lesson 4 isn't marked as completed and can therefore
        // come again.
        Assert.Equal((null, false), (TutorialManager.Current.CurrTutorial, user.IsCompletedTutorialId(4)));
        PressBack();
        Runner.Advance(1);

        Come();
        Read();
        Tap(new(3, 3));
        Assert.True(user.IsCompletedTutorialId(4));

        // The tuple assigns from left to right, so the status goes through Cutscene and ends at
        // Normal. This return to the map is what brings the lesson.
        static void Come()
        {
            (VuzEnvController.current!.Status, VuzEnvController.current.Status) = (VuzEnvStatus.Cutscene, VuzEnvStatus.Normal);
            WaitForLesson("FirstLook");
        }
    }

    /// <summary>Somebody who was away while the game learned new things. What waits for him isn't behind all that there is to explain.</summary>
    [Fact]
    public void Lessons_of_the_map_leave_room_between_them()
    {
        Launch();
        User.SetEventIsPlayed("Arrival");
        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => task.StartsWith("T_Entrance", StringComparison.Ordinal))) User.GetTaskInfo(task).SetStatus(Brisklume.TaskStatus.Finish, false);
        (CommonConfig.dailyBonuesEnableLevel, CommonConfig.dailyBonusTimeFirstDayMinutes) = (0, -1);
        PressPlay();
        // The order is part of the test: each lesson has to come after the one before it was
        // clicked away.
        foreach (var lesson in new[] { "FirstPlay", "FirstLook", "Mailbox" })
        {
            WaitForLesson(lesson);
            Read();
            Tap(new(3, 3));
            Assert.Null(TutorialManager.Current!.CurrTutorial);
            // The condition acts as well as asks: it closes boxes that open meanwhile, since they
            // would keep the entry of the daily bonus from showing.
            Until(static () =>
            {
                // The letter for new players.
                if (UIBoxOverlay.HasBox) PressBack();
                return VuzUIDailyBonusEntry.Instance!.state == MapButtonEntry.State.Showing;
            });
            Runner.Advance(5);
            // Five seconds later there is still no next lesson. Only the change of status below
            // makes way for it.
            Assert.Null(TutorialManager.Current.CurrTutorial);
            (VuzEnvController.current!.Status, VuzEnvController.current.Status) = (VuzEnvStatus.Cutscene, VuzEnvStatus.Normal);
        }
    }

    /// <summary>Whoever holds a thing, opens his letters and looks for neighbours by himself needs nobody to tell him.</summary>
    [Fact]
    public void Nobody_is_taught_what_he_has_done_already()
    {
        EnterKnownMap();
        var user = Game.User!;
        // Completes 1 to 7, so that 9, 10 and 11, which are checked below, can only come from what
        // the player does here.
        foreach (var lesson in Enumerable.Range(1, 7)) user.AddCompletedTutorialId(lesson);
        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => task.StartsWith("T_Entrance", StringComparison.Ordinal))) user.GetTaskInfo(task).SetStatus(Brisklume.TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        var map = VuzEnvController.current!;
        var bench = (MapEnviromentObject)MapManager.Current.MapObjects["YardBench"];
        Input.FeedTouch(0, TouchPhase.Began, map.mapCamera.camera.ToScreen(bench.PointOf(default)));
        Runner.Advance(1);
        // Ends where it began, so the second between them makes a long press and not a drag of the
        // map.
        Input.FeedTouch(0, TouchPhase.Ended, map.mapCamera.camera.ToScreen(bench.PointOf(default)));
        Assert.Equal((VuzEnvStatus.Editer, true), (map.Status, user.IsCompletedTutorialId(10)));
        MailManager.current.ShowMailBoxUI();
        Runner.Advance(1);
        map.Status = VuzEnvStatus.Social;
        // Opening the letters and going to the neighbours have completed these two, without either
        // lesson being shown.
        Assert.True(user.IsCompletedTutorialId(9) && user.IsCompletedTutorialId(11));
    }

    /// <summary>From the list of tasks out of the house, and home again with a look that the player didn't have.</summary>
    [Fact]
    public void The_first_visit_is_worth_it()
    {
        EnterKnownMap();
        var user = Game.User!;
        foreach (var lesson in Enumerable.Range(1, 10)) user.AddCompletedTutorialId(lesson);
        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => task.StartsWith("T_Entrance", StringComparison.Ordinal))) user.GetTaskInfo(task).SetStatus(Brisklume.TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        VuzEnvController.current!.Status = VuzEnvStatus.Task;
        // Each lesson is answered by pressing the button that it is about, not by a click
        // anywhere.
        foreach (var (lesson, press) in new[] { ("Neighbours", "Tabs/Neighbours"), ("Stroll", "Neighbours/Panel/Stroll") })
        {
            WaitForLesson(lesson);
            Runner.Advance(0.5);
            Click(press);
        }
        WaitForLesson("TakeHome");
        // Has to be asked before the taps, because the look is no longer locked after them.
        var found = user.FindLockedSkin("FlowerBeds");
        Assert.StartsWith("FlowerBeds_", found, StringComparison.Ordinal);
        Runner.Advance(0.5);
        // Kept for both taps, since the sign may be gone after the first one.
        var sign = Camera.Main!.ToScreen(Scenes.FindObject("LookSign/Content/Take")!.Position);
        Tap(sign);
        Tap(sign);
        // Two quick taps must unlock the look once, not twice.
        Assert.Single(Scenes.FindComponents<MapVisitUnlockSkinItem>());
        var (id, index) = SkinItem.GetIdAndIndex(found);
        Assert.False(user.IsLockSkin(id, index));
        // The second argument of Range is a count, so this means lessons 11, 12 and 13.
        Assert.True(Enumerable.Range(11, 3).All(user.IsCompletedTutorialId) && TutorialManager.Current!.CurrTutorial == null);
        Assert.Empty(Errors);
    }

    /// <summary>It opens by itself, once, whatever else there is to explain. Whoever closes it at once sees it again, but not when all is built.</summary>
    [Fact]
    public void The_first_wait_costs_nothing()
    {
        EnterKnownMap();
        var user = Game.User!;
        foreach (var task in new[] { "T_EntranceSweepPath", "T_EntranceOpenDoor", "T_EntranceFixBench" }) user.GetTaskInfo(task).SetStatus(Brisklume.TaskStatus.Finish, false);
        var fountain = user.GetTaskInfo("T_EntranceWakeFountain");
        // The building starts now, so nearly all of its time is still to be waited for when the
        // lesson comes.
        fountain.SBuildTime = TimeUtil.GetUTCTimestamp(true);
        fountain.SetStatus(Brisklume.TaskStatus.Build, false);
        VuzEnvController.current!.Status = VuzEnvStatus.Normal;
        WaitForLesson("BuildFree");
        PressBack();
        PressBack();
        Until(static () => !UIBoxOverlay.HasBox);
        // Closing it without using the offer leaves lesson 8 open, and so it comes again below.
        Assert.False(user.IsCompletedTutorialId(8));
        VuzEnvController.current.Status = VuzEnvStatus.Normal;
        WaitForLesson("BuildFree");
        Runner.Advance(0.5);
        Click("TimeSpeedUpBox/Panel/Building/Now");
        // The fountain is finished without its time having passed, and the cash stands at 500.
        Assert.Equal((Brisklume.TaskStatus.Finish, 500), (fountain.Status, user.Cash));
    }

    /// <summary>The bar above the tasks is full: its gift opens above the tab that is to be explained. On the map a box is opened before the lesson shows.</summary>
    [Fact]
    public void A_lesson_of_the_map_waits_until_nothing_lies_above_what_it_is_about()
    {
        EnterKnownMap();
        PopupPanelManager.Current!.ShowSettingBox();
        // Long enough for the lesson to come if the box didn't hold it back.
        Runner.Advance(5);
        Assert.False(TutorialManager.Current!.IsShown);
        PressBack();
        WaitForLesson("FirstPlay");

        var user = Game.User!;
        foreach (var lesson in Enumerable.Range(1, 10)) user.AddCompletedTutorialId(lesson);
        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => task.StartsWith("T_Entrance", StringComparison.Ordinal))) user.GetTaskInfo(task).SetStatus(Brisklume.TaskStatus.Finish, false);
        // Just as many stars as the first gift asks for, which fills the bar.
        user.StarInfo.ReduceCount = GiftListConfig.Current.GetItem(0)!.star;
        VuzEnvController.current!.Status = VuzEnvStatus.Task;
        // Either may come first. If it is the lesson, the assertion in the next wait fails.
        Until(static () => Box<OpenGiftView>() != null || TutorialManager.Current.IsShown);
        // Asked again and again, it checks each time that no lesson shows, presses the gift
        // whenever that is possible, and ends when its box is gone.
        Until(static () =>
        {
            Assert.False(TutorialManager.Current.IsShown);
            if (IsOffered("OpenGiftView/Stage")) Click("OpenGiftView/Stage");
            return Box<OpenGiftView>() == null;
        });
        WaitForLesson("Neighbours");
        Assert.Empty(Errors);
    }

    [Fact]
    public void Whoever_is_quicker_than_a_lesson_of_the_map_gets_the_one_for_where_he_is()
    {
        EnterKnownMap();
        Game.User!.StarInfo.AddStar(1, TrackGotSource.PassLevel);
        // Waits only until a lesson is chosen, not until it is shown, so the click below gets
        // ahead of it.
        Until(static () => TutorialManager.Current!.CurrTutorial != null);
        Click("Tasks");
        Runner.Advance(4);
        // The lesson for the map has given way to the one for the list of tasks.
        Assert.Equal("FirstCard", TutorialManager.Current!.CurrTutorial?.Name);
        PressBack();
        Assert.Null(TutorialManager.Current.CurrTutorial);
    }

    /// <summary>
    /// The name counts as well as being shown, so another lesson on show doesn't end the wait.
    /// </summary>
    static void WaitForLesson(string name)
    {
        Until(() => TutorialManager.Current is { IsShown: true, CurrTutorial: { } lesson } && lesson.Name == name);
    }

    /// <summary>A card that its rules would still hide, and a thing of the map to which the camera has to go, and before which nobody stands.</summary>
    [Fact]
    public void Lessons_bring_into_sight_what_they_are_about()
    {
        EnterKnownMap();
        var user = Game.User!;
        // Leaves only 6 and 7 of these thirteen open, the two that are tested here.
        foreach (var lesson in Enumerable.Range(1, 13).Except([6, 7])) user.AddCompletedTutorialId(lesson);
        user.LevelStatus.Reset(VideoAdsConfig.Current.taskUnlockLevel);
        Click("Tasks");
        WaitForLesson("FirstFilm");
        Assert.True(Scenes.FindObject("Cards/Film")!.Active);
        Read();
        Tap(new(3, 3));
        PressBack();
        // The letter for new players.
        Until(static () => UIBoxOverlay.HasBox);
        PressBack();
        Runner.Advance(2);

        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => !task.StartsWith("T_IM", StringComparison.Ordinal))) user.GetTaskInfo(task).SetStatus(Brisklume.TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        VuzEnvController.current!.Status = VuzEnvStatus.Normal;
        WaitForLesson("WishTree");
        var (tree, eye) = (MapManager.Current.FrameOf("WishTree")!.Value, VuzEnvController.current.mapCamera.camera);
        // Size is half the height of what the camera sees. With a size of 5 and an aspect of 2 the
        // reach is (10, 5), and a camera at x = 3 sees from -7 to 13.
        var (reach, at) = (new Vector2(eye.Size * eye.Aspect, eye.Size), eye.Object.LocalPosition.AsVector2());
        Assert.True(tree.Min.X > at.X - reach.X && tree.Min.Y > at.Y - reach.Y && tree.Max.X < at.X + reach.X && tree.Max.Y < at.Y + reach.Y);
        Read();
        // The characters are hidden as long as the lesson shows, and at least one is back half a
        // second after it.
        Assert.DoesNotContain(MapManager.Current.Charactors.Values, static who => who.Object.ActiveSelf);
        Tap(new(3, 3));
        Runner.Advance(0.5);
        Assert.Contains(MapManager.Current.Charactors.Values, static who => who.Object.ActiveSelf);
        Assert.True(user.IsCompletedTutorialId(7) && VuzEnvController.IsIdle);
    }

    /// <summary>Somebody swaps other pieces, clicks at random, resizes the window, and at last wants to leave.</summary>
    [Fact]
    public void Whoever_does_anything_else_is_never_stuck()
    {
        EnterMap();
        foreach (var level in Levels)
        {
            Enter(level);
            if (Layer is { Step.tutoType: TutorType.Swap } lesson)
            {
                var moves = Level.level!.moves;
                // Drags up to three real moves that the lesson doesn't allow. None may cost a
                // move.
                foreach (var move in Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange)!.Where(move => !lesson.Allows(move.activeCell, move.passiveCell)).Take(3)) Drag(On(move.activeCell), On(move.passiveCell));
                Assert.Equal(moves, Level.level.moves);
            }
            var (width, height) = (Screen.Width, Screen.Height);
            if (Layer is { } wide) AssertClear(level, wide);
            // Width and height change places, so the words have to be laid out again for the other
            // format.
            Screen.Resize(height, width);
            Runner.Advance(1);
            // Asks for the layer again, since a lesson without words on show has nothing to check.
            if (Layer is { } upright) AssertClear(level, upright);
            // The size is put back for the levels that follow.
            Screen.Resize(width, height);
            PressBack();
            Assert.False(TutorManager.isTutorAct, $"Level {level} can't be left.");
            Until(static () => Level.IsOperatable());
            var move2 = Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange)![0];
            var before = Level.level!.moves;
            Drag(On(move2.activeCell), On(move2.passiveCell));
            Runner.Advance(0.4);
            // The count of moves has to change, which shows that the board takes swaps again after
            // the lesson was left.
            Assert.False(before == Level.level.moves, $"Nothing can be moved in level {level}.");
        }
        Assert.Empty(Errors);
    }
}
