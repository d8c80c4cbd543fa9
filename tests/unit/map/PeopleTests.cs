/*
 * Puts the people of the map into chosen situations in a launched game and checks where they
 * stand, walk, act and talk. A test enters the map, mostly through Enter with a number of tasks
 * already done, and then lets time pass by Step, Runner.Advance or Until before it looks. Scenes
 * are started through CutsceneManager or built by hand, and afterwards the people have to be back
 * in the ordinary life of the map. The state is the running game's own, reached through statics
 * such as MapManager.Current, so nothing here works before the map has been entered. Travel
 * changes to another map and serves SceneTests too, which lends its IsHeap in return.
 */
using Brisklume;
using StartupTests;
using WqKit;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>Those who live on the map.</summary>
public sealed class PeopleTests : LaunchTest
{
    /// <summary>
    /// Read anew at each use and not kept in a field, because there is no map until EnterMap has
    /// run.
    /// </summary>
    static MapManager Map => MapManager.Current!;
    /// <summary>
    /// For somebody who must be there. The exclamation mark checks nothing at run time, so tests
    /// that expect an absence ask GetMapCharactorObject themselves and compare with null.
    /// </summary>
    static MapCharactorObject Who(string id) => Map.GetMapCharactorObject(id)!;

    /// <summary>
    /// Finishes that many tasks from the start of the table and returns when nothing plays and no
    /// box is open. Take accepts a number beyond the end, so 200 finishes the whole table if it has
    /// no more tasks than that.
    /// </summary>
    void Enter(int tasks)
    {
        // A test may have entered already to look at the empty beginning; then the story moves
        // ahead on the same map.
        if (MapManager.Current == null) EnterMap();
        foreach (var task in TaskConfig.Current.items.Keys.Take(tasks)) Game.User!.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        // One update after the loop shows the map all the finished tasks together.
        Map.UpdateViews();
        Game.User!.taskLastAndNewState.ClearTaskLastAndNewState();
        // Boxes are closed after this wait, since a scene that still runs could open another one
        // behind the loop.
        Until(() => VuzEnvController.current!.Status == VuzEnvStatus.Normal);
        // Whatever such a player is told has been told.
        for (Runner.Advance(3); UIBoxOverlay.HasBox; Runner.Advance(2)) PressBack();
    }

    [Fact]
    public void People_come_with_the_story_go_about_and_walk_through_nothing()
    {
        EnterMap();
        // The joined text has to be exactly "C1", so an empty map fails as well as a second
        // person.
        Assert.Equal("C1", string.Join(' ', Map.Charactors.Keys));
        Enter(200);
        // Except leaves those who are missing. Others may have come too without failing the test.
        Assert.Empty(new[] { "C1", "C3", "C4", "C6", "C7", "C9", "C16" }.Except(Map.Charactors.Keys));
        var visited = new HashSet<MapSpot>();
        var actions = new HashSet<string>();
        // 3600 single steps instead of one long Advance, so that the positions on the way are
        // looked at and not just where a walk ends.
        for (var i = 0; i < 60 * 60; i++)
        {
            Step();
            foreach (var who in Map.Charactors.Values)
            {
                actions.Add(who.Action);
                // Whoever has a spot stands or sits at a thing, where the ground may well be
                // taken. The ground is therefore tested just for those without one, and a spot
                // counts as a visit.
                if (who.Spot is { } spot) visited.Add(spot);
                else Assert.True(Ground.Current!.TryFindFree(new(who.Object.Position.X, who.Object.Position.Z), 0.3f, out _), $"{who.id} walks through something at {MapSpace.ToFloor(who.Object.Position)}");
            }
        }
        // Both limits are exclusive: 13 places and 9 different actions are the least that pass.
        Assert.True(visited.Count > 12 && actions.Count > 8, $"{visited.Count} places, {string.Join(' ', actions)}");
        Assert.Empty(Errors);
    }

    /// <summary>Who acts in it is there in time, and all others are out of the way as long as it lasts.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_scene_has_its_actors_and_gives_them_back(bool skips)
    {
        // Three tasks are enough for C4 to live here, and the next line makes sure of it.
        // Otherwise his being hidden by the scene would prove nothing.
        Enter(3);
        Assert.NotNull(Who("C4"));
        var scene = CutsceneManager.Current!.Play(TaskConfig.Current.GetItem("T_EntranceFixBench")!.GetEndBuildCutsceneIdPath(), CutsceneStartType.Task)!;
        var bench = Map.MapObjects["YardBench"].Get<MapSpot>()!;
        // Long enough for the scene to have begun its work, and still before its end.
        Runner.Advance(1.2);
        // What happens in the middle can be seen only if the scene isn't skipped. There Nell
        // hammers and C4, who has no part, is inactive.
        if (skips) scene.Skip();
        else Assert.Equal(("Hammer", false), (Who("C1").Action, Who("C4").Object.ActiveSelf));
        // Holds on both ways: a skipped scene has to leave Nell where a watched one has her.
        Assert.Equal(bench, Who("C1").Spot);
        Until(() =>
        {
            // The talk is clicked on at each check of the wait, so that the scene gets past its
            // words.
            if (Closeup.Current is { IsShow: true } talk) talk.OnClick();
            return VuzEnvController.current!.Status == VuzEnvStatus.Normal;
        });
        Runner.Advance(1);
        Assert.True(Who("C4").Object.ActiveSelf);
        for (; UIBoxOverlay.HasBox; Runner.Advance(2)) PressBack();
        // Having a map point again means that the two have gone back to their own doings. Boxes
        // are closed first, and the time this takes is left open.
        Until(() => Who("C1").CurrMapPoint != null && Who("C4").CurrMapPoint != null);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Whoever_sits_in_a_scene_stays_seated_when_it_is_over()
    {
        // One task more than in the test above, so the map is in a later state when the same scene
        // plays.
        Enter(4);
        CutsceneManager.Current!.Play(TaskConfig.Current.GetItem("T_EntranceFixBench")!.GetEndBuildCutsceneIdPath(), CutsceneStartType.Task);
        Until(() =>
        {
            if (Closeup.Current is { IsShow: true } talk) talk.OnClick();
            return VuzEnvController.current!.Status == VuzEnvStatus.Normal;
        });
        // Taken in the very moment the scene is over, before anybody could send her elsewhere.
        var (nell, seat) = (Who("C1"), Who("C1").Object.Position);
        // Compared with the first position and not with that of the step before, so slow sliding
        // adds up and is found as well.
        for (var i = 0; i < 180; i++, Step()) Assert.InRange(Vector3.Distance(seat, nell.Object.Position), 0, 0.05f);
        // Nor does Bruno stand before her knees.
        Assert.True(Vector3.Distance(seat, Who("C3").Object.Position) > 1.4f);
    }

    /// <summary>Whoever came only for a scene doesn't stay, whether it was watched or skipped.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Guests_leave_after_their_scene(bool skips)
    {
        Enter(20);
        var scene = new SceneObject("Party").Add<Cutscene>();
        // Guest_2 isn't on the map before. The first step puts him at the gate, and the second
        // walks him for one second.
        scene.steps = [new() { place = "Guest_2", at = "Gate" }, new() { walk = "Guest_2", to = "YardPath", seconds = 1 }];
        // This scene is started directly and not by CutsceneManager.Play, so the test passes the
        // news of its end on by itself. The handler has to be there before Play.
        scene.Finished += static done => EventManager.ExecuteEvent(CutsceneManager.CutsceneFinishEvent, done, CutsceneStartType.OtherNoBlock);
        scene.Play();
        // Half of the walk is over, so the guest must be there whether or not the scene is skipped
        // next.
        Runner.Advance(0.5);
        Assert.NotNull(Who("Guest_2"));
        if (skips) scene.Skip();
        // Covers the half second that is left of a watched scene and the guest's leaving after it.
        Runner.Advance(3);
        Assert.Null(Map.GetMapCharactorObject("Guest_2"));
    }

    [Fact]
    public void Several_at_one_thing_stand_side_by_side_and_guests_leave_again()
    {
        Enter(20);
        var gate = Map.MapObjects["Mailbox"].Get<MapSpot>()!;
        // One after the other at the same spot: whoever comes later has to find room beside those
        // who are there.
        foreach (var id in new[] { "C1", "C3", "C6" }) Who(id).PutAt(gate);
        var places = new[] { "C1", "C3", "C6" }.Select(id => Who(id).Object.Position).ToArray();
        // Two differing positions have to be at least 0.5 apart.
        Assert.All(places, place => Assert.DoesNotContain(places, other => other != place && Vector3.Distance(place, other) < 0.5f));
        // Loading the model is enough to put a guest on the map, without any scene, and Who finds
        // him right after it.
        Assert.NotNull(Map.LoadCharactorModel("Guest_2"));
        Who("Guest_2").Leave();
        // Leaving takes some time, so his absence is checked a second later.
        Runner.Advance(1);
        Assert.Null(Map.GetMapCharactorObject("Guest_2"));
        Assert.Empty(Errors);
    }

    /// <summary>Else the player would look at an empty place.</summary>
    [Fact]
    public void Whoever_acts_in_a_scene_has_come_for_it_and_knows_how()
    {
        EnterMap();
        // The scenes at the start and at the end of each task, those of the event chapters, and
        // the arrival. A name that occurs twice is examined once.
        var scenes = TaskConfig.Current.items.Values.SelectMany(static task => new[] { task.GetStartBuildCutsceneIdPath(), task.GetEndBuildCutsceneIdPath() })
            .Concat(EventConfig.Current.Items.Select(static chapter => chapter.id)).Append("Arrival").Distinct();
        // Gathered and compared at the end, so that one run names everything that is wrong.
        var wrong = new List<string>();
        foreach (var name in scenes)
        {
            // Grows while the steps are read in order, and begins empty for each scene. Somebody
            // placed in step 2 may act in step 2 or 5, but an act in step 1 is reported.
            var there = new HashSet<string>();
            foreach (var step in AssetUtility.GetCutscene(name)!.steps)
            {
                // Joining the two gives the id as long as a step fills one of them: "C3" and ""
                // make "C3". If both are empty, nobody comes.
                if (step.place + step.walk is not "" and var comes) there.Add(comes);
                if (step.act != "" && !there.Contains(step.act)) wrong.Add($"{name}: {step.act} isn't there");
                // An animation without length counts as one that the model doesn't have. Loading
                // the model makes this work for those who aren't on the map yet, too.
                if (step.act != "" && Map.LoadCharactorModel(step.act)!.spine.Length(step.@as) == 0) wrong.Add($"{name}: {step.act} can't {step.@as}");
                // These four may be left empty, and whatever they name must be in the table of map
                // objects.
                foreach (var thing in new[] { step.look, step.change, step.at, step.to })
                    if (thing != "" && MapObjectConfig.Current.GetItem(thing) == null) wrong.Add($"{name}: there is no {thing}");
            }
        }
        Assert.Empty(wrong);
    }

    /// <summary>The player holds the sofa, and somebody stands before it.</summary>
    [Fact]
    public void Whoever_is_in_the_way_of_a_long_press_lets_it_through()
    {
        Enter(20);
        var (nell, sofa) = (Who("C1"), (MapEnviromentObject)Map.MapObjects["Sofa"]);
        // The view comes first, and a step for it to take effect, because the place on the screen
        // that is pressed below depends on where the camera stands.
        Map.mapCamera!.ViewPosition(sofa.PointOf(default), 0);
        Step();
        Input.FeedPointer(Map.mapCamera.camera.ToScreen(sofa.PointOf(default)));
        Step();
        // Nell is told of the press as if it were held longer and longer: 0.21, 0.31 and so on to
        // 0.91. The pointer rests on the sofa all the while, and the status below shows that the
        // press got through to it.
        for (var held = 0.21f; held < 1; held += 0.1f) nell.OnHoldPress(held);
        Assert.Equal(VuzEnvStatus.Editer, VuzEnvController.current!.Status);
        Assert.Empty(Errors);
    }

    /// <summary>In a window of either shape, wherever the speaker stands in the picture, and from near by as from afar.</summary>
    [Theory]
    [InlineData(1920, 1080, 5.4f)]
    [InlineData(1080, 1920, 5.4f)]
    [InlineData(1920, 1080, 3.5f)]
    [InlineData(1080, 1920, 8.5f)]
    public void Words_come_from_their_speaker_and_hide_neither_him_nor_a_button(int width, int height, float size)
    {
        // Before the map is entered, so that it is built up in a window of this shape.
        Screen.Resize(width, height);
        Enter(200);
        var eye = Map.mapCamera!;
        // A smaller size shows less of the map and so brings the people nearer.
        eye.SetOrthographicSize(size);
        foreach (var who in new[] { "C3", "C4", "C6", "C7", "C9" }.Select(Who))
            foreach (var place in new[] { new Vector2(0.5f, 0.5f), new(0.03f, 0.5f), new(0.97f, 0.6f), new(0.5f, 0.8f), new(0.95f, 0.8f), new(0.5f, 0.3f) })
            {
                Runner.Advance(1);
                // Somebody who walks on would leave the place in the picture that is chosen below.
                Until(() => !who.IsMovingStatus);
                who.TalkPoint.Bubble<SpeechBubble>()!.Speak(0, "sb.default.C3_2", autoStop: true, usePadding: false);
                // Moves the view by the way from the wanted place to the middle of the picture, so
                // that the speaker ends up at that place. For (0.5, 0.5) both parts cancel out.
                // For 0.03 in a width of 1920 the view goes 0.47 of it, about 902 pixels, to the
                // right, and he stands near the left edge.
                eye.ViewPosition(who.Object.Position + eye.camera.ToWorld(new Vector2(0.5f) * new Vector2(width, height)) - eye.camera.ToWorld(place * new Vector2(width, height)), 0);
                Runner.Advance(0.8);
                var bubble = who.TalkPoint.Bubble<SpeechBubble>()!;
                // Where somebody else has just come or gone, it may still be on its way.
                for (var (last, i) = (default(Vector2), 0); i < 60 && Vector2.Distance(last, bubble.box.Rect!.At) > 0.5f; i++)
                {
                    // Keeps the place of one step ago. The loop ends when a step moves the box by
                    // no more than 0.5, or after 60 steps, so a box that never rests is judged
                    // where it is.
                    last = bubble.box.Rect.At;
                    Step();
                }
                // Words that aren't shown can't hide anything. Whether they should be shown is a
                // question for Only_who_is_seen_talks_to_himself.
                if (!bubble.content.Active) continue;
                var (min, max) = (eye.camera.ToScreen(bubble.box.ToWorld(new(bubble.box.Rect!.Min, 0))), eye.camera.ToScreen(bubble.box.ToWorld(new(bubble.box.Rect.Max, 0))));
                // Sorted on each axis, so that low is the smaller corner whichever way the box is
                // turned.
                var (low, high) = (Vector2.Min(min, max), Vector2.Max(min, max));
                // At the lower edge 200 pixels stay free and at the upper one 150. In a height of
                // 1080 the words have to lie between 200 and 930.
                Assert.True(low.X >= 0 && high.X <= width && low.Y >= 200 && high.Y <= height - 150, $"{who.id} at {place}: {low} to {high}");
                var (top, feet) = (eye.camera.ToScreen(who.TalkPoint.Position), eye.camera.ToScreen(who.spine.Object.Position));
                // He is hidden if the top of him lies between the sides of the box and the stretch
                // from feet to top overlaps it in height. Words beside him or wholly above him
                // pass.
                Assert.False(top.X > low.X && top.X < high.X && top.Y > low.Y && feet.Y < high.Y, $"{who.id} at {place} can't be seen: {feet} to {top} in {low} to {high}");
                // Half a head away from the middle of him.
                var (tail, head) = (eye.camera.ToScreen(bubble.arrow.Object.ToWorld(new(0, -32, 0))), height / eye.camera.Size / 2);
                // The height of the tail is clamped to the stretch from feet to top, so along his
                // body just the distance sideways counts. With a height of 1080 and a Size of 5.4,
                // head is 100 pixels and the tail may be almost 50 away.
                Assert.True(Vector2.Distance(tail, new(top.X, Math.Clamp(tail.Y, feet.Y, top.Y))) < head / 2, $"The tail of {who.id} at {place} ends at {tail}, not between {feet} and {top}");
                // The box has to end to the left of where a showing button begins, at whatever
                // height the two are.
                foreach (var button in Scenes.FindObject("/UI")!.GetAllInChildren<MapButtonEntry>().Where(static button => button.state == MapButtonEntry.State.Showing))
                    Assert.True(high.X < eye.camera.ToScreen(button.Object.ToWorld(new(button.Object.Rect!.Min, 0))).X, $"{who.id} at {place} talks over {button.Object.Name}");
            }
    }

    /// <summary>Bruno's hat alone looks in at the lower edge, and then all of him is there.</summary>
    [Theory]
    [InlineData(0.02f, false)]
    [InlineData(0.5f, true)]
    public void Only_who_is_seen_talks_to_himself(float height, bool talks)
    {
        Enter(200);
        var (eye, bruno) = (Map.mapCamera!, Who("C3"));
        var size = new Vector2(Screen.Width, Screen.Height);
        // The same shift of the view as for the speakers above, with the top of him in the middle
        // of the width and at the given share of the height.
        eye.ViewPosition(bruno.TalkPoint.Position + eye.camera.ToWorld(size / 2) - eye.camera.ToWorld(size * new Vector2(0.5f, height)), 0);
        bruno.TalkPoint.Bubble<SpeechBubble>()!.Speak(0, "sb.default.C3_2", autoStop: true, usePadding: false);
        Runner.Advance(0.3);
        // Makes sure of the picture before the words are judged: for 0.02 he must be between 0.005
        // and 0.035. Otherwise silence could come from a view that is elsewhere.
        Assert.InRange(eye.camera.ToScreen(bruno.TalkPoint.Position).Y / Screen.Height, height - 0.015f, height + 0.015f);
        Assert.Equal(talks, bruno.TalkPoint.Bubble<SpeechBubble>()!.content.Active);
    }

    /// <summary>Nell tells of the chest for as long as it waits, and somebody beside her says something.</summary>
    [Fact]
    public void Words_hide_no_other_bubble()
    {
        Enter(200);
        var (first, second) = (Who("C1"), Who("C3"));
        Until(() => first.Spot != null);
        // Both at one spot, so that their bubbles want the same room.
        second.PutAt(first.Spot!);
        Map.mapCamera!.ViewPosition(first.Object.Position, 0);
        // Without autoStop the thought is still there when the words come.
        first.TalkPoint.Bubble<ImaginationBubble>()!.Image(0, "DailyBonus", autoStop: false, usePadding: false, "");
        Runner.Advance(0.2);
        second.TalkPoint.Bubble<SpeechBubble>()!.Speak(0, "sb.default.C3_2", autoStop: true, usePadding: false);
        Runner.Advance(0.6);
        var (thought, words) = (Box(first.TalkPoint.Bubble<ImaginationBubble>()!), Box(second.TalkPoint.Bubble<SpeechBubble>()!));
        // Two boxes are apart if on one axis one of them ends before the other begins, so one of
        // the four is enough. Words that begin at 400 pass beside a thought that ends at 390,
        // whatever their heights.
        Assert.True(words.Low.X > thought.High.X || words.High.X < thought.Low.X || words.Low.Y > thought.High.Y || words.High.Y < thought.Low.Y, $"{words} lies on {thought}");

        // Where a bubble lies on the screen, with its corners sorted. It has to be shown, because
        // the place of a hidden one would make the comparison worthless.
        static (Vector2 Low, Vector2 High) Box(Bubble bubble)
        {
            Assert.True(bubble.content.Active);
            var (a, b) = (Corner(bubble.box.Rect!.Min), Corner(bubble.box.Rect.Max));
            return (Vector2.Min(a, b), Vector2.Max(a, b));

            Vector2 Corner(Vector2 at) => Map.mapCamera!.camera.ToScreen(bubble.box.ToWorld(new(at, 0)));
        }
    }

    /// <summary>Words that jump about can't be read. They give way to a face only when it stays.</summary>
    [Fact]
    public void Words_stay_where_they_are_while_somebody_walks_past_behind_them()
    {
        Enter(200);
        var (nell, bruno, eye) = (Who("C1"), Who("C3"), Map.mapCamera!);
        // She must not wander off by herself, since her words are compared with one fixed place.
        nell.StandStill();
        nell.PlayAnim("Read", 60);
        // Gives him a way to go, so that he is somebody who walks past. He is paused right after,
        // and from then on the test alone moves him.
        bruno.MoveTo(Map.FindSpot("Sofa")!, null);
        // Everybody is paused, but only those who have no part here are hidden as well.
        foreach (var who in Map.Charactors.Values) who.PauseOrResume(true, changeActive: who != nell && who != bruno);
        eye.ViewPosition(nell.Object.Position, 0);
        // Four to the left of her before the words appear, so that they choose their place without
        // regard to him.
        PutBruno(-4);
        nell.TalkPoint.Bubble<SpeechBubble>()!.Speak(0, "sb.default.C3_2", autoStop: false, usePadding: false);
        Runner.Advance(0.5);
        var box = nell.TalkPoint.Bubble<SpeechBubble>()!.box.Rect!;
        var place = box.At;
        // About eighty small steps, each compared with the place at the beginning, so that the
        // words can't creep away either.
        for (var x = -4f; x < 0; x += 0.05f)
        {
            PutBruno(x);
            Step();
            Assert.True(Vector2.Distance(place, box.At) < 1, $"They jump to {box.At} from {place} with Bruno at {x}");
        }
        // Ends his walk and keeps him busy. He is where he was in the last step, and the
        // difference is that he now stays, which is why the words have to move.
        bruno.MoveTo(null, null);
        bruno.PlayAnim("Read", 60);
        Runner.Advance(0.5);
        Assert.True(Vector2.Distance(place, box.At) > 50, "They hide Bruno, who has stopped behind them");

        // Turns an offset in the picture into one on the map: taking the camera's position away
        // again leaves the direction alone. So x goes sideways as the player sees it, however the
        // camera is tilted.
        void PutBruno(float x) => bruno.Object.Position = nell.Object.Position + eye.camera.Object.ToWorld(new(x, 1.2f, 0)) - eye.camera.Object.Position;
    }

    /// <summary>A quarter of an hour after the story, on each map.</summary>
    [Theory]
    [InlineData("House")]
    [InlineData("Island")]
    public void Every_place_is_visited_and_nobody_stands_in_a_heap(string map)
    {
        Enter(200);
        if (map != "House") Travel(map);
        var (visited, heaps) = (new HashSet<string>(), new HashSet<string>());
        // 1200 rounds of a second each, looked at once a round.
        for (var second = 0; second < 1200; second++)
        {
            Runner.Advance(1);
            // Those on their way are left out, since they may pass close by each other.
            var people = Map.Charactors.Values.Where(static who => who.Spot != null && !who.IsMovingStatus).ToArray();
            foreach (var who in people)
            {
                // Built like the keys of the map points, for instance P_C1_Sofa, so that the two
                // can be compared at the end.
                visited.Add($"P_{who.id}_{who.Spot!.Object.Name}");
                // A pair comes up from both sides and is listed under both names. The set keeps a
                // heap that lasts for minutes from filling the report.
                foreach (var other in people)
                    if (other != who && SceneTests.IsHeap((Map.mapCamera!.WorldToCameraPoint(who.Object.Position) - Map.mapCamera.WorldToCameraPoint(other.Object.Position)).AsVector2()))
                        heaps.Add($"{who.id} at {who.Spot.Object.Name}, {other.id} at {other.Spot!.Object.Name}");
            }
        }
        // Asks just for points that this map has, that are active and whose type is 0. What is
        // left after Except has had no visitor.
        Assert.Empty(MapPointConfig.Current.Items.Keys.Where(static id => Map.GetPoint(id) is { IsActive: true, MapPointItem.type: 0 }).Except(visited));
        Assert.Empty(heaps);
    }

    /// <summary>
    /// Changes the map behind the loading picture, as the callback of its Show, and returns when
    /// the player can see the new map.
    /// </summary>
    internal static void Travel(string map)
    {
        LoadingTips.Instance!.Show(true, () => VuzEnvController.current!.ChangeMap(map), LoadingAnimType.MapSwitchAnim);
        // The name alone isn't enough: the picture may still cover everything when the map has
        // already changed.
        Until(() => $"{Game.User!.CurrentMap}" == map && !UIManager.IsCovered);
    }

    /// <summary>Between the cloth and its near side, which hides nobody who walks past.</summary>
    [Fact]
    public void One_lies_in_a_hammock()
    {
        Enter(200);
        Travel("Island");
        var (nell, hammock, eye) = (Who("C1"), (MapEnviromentObject)Map.MapObjects["PalmHammock"], Map.mapCamera!);
        var spot = hammock.Get<MapSpot>()!;
        nell.ResetAnim();
        nell.PutAt(spot);
        nell.PlayAnim("Sit");
        // Asked to read, she has to lie all the same, because the hammock decides how one is in
        // it. The check below expects "Lie".
        nell.PlayAnim("Read", 9);
        Runner.Advance(0.5);
        var near = hammock.CurrSkin!.Find("Front")!.Get<Sprite>()!;
        // With the same order, depth is left to decide who is in front, and the next line looks at
        // that.
        Assert.Equal(("Lie", nell.spine.Order), (nell.spine.Current()!.Animation, near.Order));
        // The limits fix a sequence, too: seen along the camera's Z, first the place of the
        // hammock, then its near side, then Nell.
        Assert.InRange(Depth(near.Object.Position), Depth(spot.Place), Depth(nell.Object.Position));

        float Depth(Vector3 world) => eye.Object.ToLocal(world).Z;
    }

    /// <summary>After its scene, and for as long as the player only looks.</summary>
    [Theory]
    [InlineData("House", 15)]
    [InlineData("Island", 6)]
    public void Somebody_tries_what_is_new(string map, int count)
    {
        Enter(200);
        if (map != "House") Travel(map);
        var tried = 0;
        foreach (var task in TaskConfig.Current.items.Values.Where(task => AreaConfig.Current.GetItem(task.areaId)!.MapType == map))
        {
            // The table is asked by the bare name of the scene, without folder and extension. An
            // empty answer means that nobody tries anything after this task.
            if (FeedbackConfig.Current.GetCutsceneFinishMapCutsceneId(Path.GetFileNameWithoutExtension(task.GetEndBuildCutsceneIdPath())) is not "" and var name) tried++;
            else continue;
            CutsceneManager.Current!.Play(task.GetEndBuildCutsceneIdPath(), CutsceneStartType.Task)!.Skip();
            // Waits up to 300 times 0.05, or 15 seconds, for the second scene to begin by itself
            // after the first was skipped.
            for (var i = 0; i < 300 && !CutsceneManager.Current.Has(name); i++) Runner.Advance(0.05);
            var scene = CutsceneManager.Current.Get(name)!;
            // Still normal while it plays, so the player isn't held up by it.
            Assert.Equal(VuzEnvStatus.Normal, VuzEnvController.current!.Status);
            // Exactly one actor may be in it, and its first step says where he goes.
            var (who, thing, isThere) = (Who(Assert.Single(scene.Actors)), Map.MapObjects[scene.steps[0].to].Get<MapSpot>()!, false);
            // Known collects those whom this task or any task before it brings, so nobody tries a
            // thing before the player has met him.
            Assert.Contains(who.id, Known(task));
            // Noted in the moment the scene ends, since he is free to go elsewhere right after it.
            scene.Finished += _ => isThere = who.IsAt(thing);
            for (var i = 0; i < 300 && CutsceneManager.Current.Has(name); i++) Runner.Advance(0.05);
            Assert.True(isThere, name);
        }
        // An exact number, so a scene that drops out of the table is noticed although the loop
        // passes over it.
        Assert.Equal(count, tried);

        // By then, in whatever order tasks are done.
        static IEnumerable<string> Known(TaskItem task) => task.UnLockCharactors.Concat(task.activeTaskArr.SelectMany(static before => Known(TaskConfig.Current.GetItem(before)!)));
    }

    /// <summary>Every few minutes two people come together, and a scene of their own plays that the player may overlook.</summary>
    [Fact]
    public void People_meet_now_and_then_and_belong_to_the_place_until_they_have_talked()
    {
        Enter(200);
        var met = new List<(string Id, double Time)>();
        for (var second = 0; second < 1500; second++)
        {
            Runner.Advance(1);
            if (CutsceneManager.Current!.Get(CutsceneStartType.Point) is not { } scene) continue;
            // Looked at once a second, a scene is found many times in a row. It is added only if
            // it differs from the last one, with the time at which it was first seen.
            if (met.Count == 0 || met[^1].Id != scene.Object.Name) met.Add((scene.Object.Name, Clock.Time));
            // As long as the scene lasts its actors belong to it and hold a map point of type 1.
            // Nobody may go back to his own doings before the end.
            Assert.All(scene.Actors, id => Assert.True(Who(id).CurrCutscene == scene && Who(id).CurrMapPoint is { IsAction: true, MapPointItem.type: 1 }, $"{id} has left {scene.Object.Name}"));
            Assert.Equal(VuzEnvStatus.Normal, VuzEnvController.current!.Status);
        }
        Assert.InRange(met.Count, 3, 6);
        // The same two don't meet again within 1100 seconds. Begun at 100, a second time at 1000
        // fails and one at 1300 passes.
        Assert.All(met, one => Assert.DoesNotContain(met, other => other.Id == one.Id && other.Time > one.Time && other.Time < one.Time + 1100));
        Assert.Empty(Errors);
    }

    /// <summary>It waits while the player looks at something else, and ends without whoever is needed in another.</summary>
    [Fact]
    public void A_little_scene_keeps_step_with_its_people()
    {
        Enter(200);
        var scenes = CutsceneManager.Current!;
        scenes.Play("Try_Sofa", CutsceneStartType.MapNext);
        Runner.Advance(1);
        Map.SetPause(true);
        // Far longer than the pause needs to be noticed: had the scene gone on by itself, it could
        // be over by now.
        Runner.Advance(30);
        Assert.True(scenes.Has("Try_Sofa"));
        Map.SetPause(false);
        Runner.Advance(4);
        Assert.Equal("Drink", Who("C6").Action);
        scenes.Play("Try_FlowerBeds", CutsceneStartType.MapNext);
        // Both scenes need C6. The first has to be gone as soon as the second is started, without
        // a step between.
        Assert.Equal((false, "Try_FlowerBeds"), (scenes.Has("Try_Sofa"), Who("C6").CurrCutscene!.Object.Name));
        Until(() => Who("C6").Spot == Map.MapObjects["FlowerBeds"].Get<MapSpot>());
        Assert.Empty(Errors);
    }

    /// <summary>Nell and Sami have repaired the bathroom and go to the gate.</summary>
    [Fact]
    public void Of_two_who_leave_together_neither_hides_the_other()
    {
        Enter(200);
        var (nell, sami, hidden) = (Who("C1"), Who("C7"), 0);
        // Copied to an array first, because leaving may change the collection that is being walked
        // through.
        foreach (var who in Map.Charactors.Values.Except([nell, sami]).ToArray()) who.Leave();
        foreach (var who in new[] { nell, sami })
        {
            who.ResetAnim();
            who.PutAt(Map.MapObjects["Bathtub"].Get<MapSpot>()!);
        }
        // A loop of its own, so that both are at the bathtub before either sets out, and they
        // leave in the same step.
        foreach (var who in new[] { nell, sami }) who.MoveTo(Map.MapObjects["Gate"].Get<MapSpot>()!, null);
        // Ends when the first of them arrives, since at the gate they stand side by side by other
        // rules.
        for (; nell.IsMovingStatus && sami.IsMovingStatus; Step())
            if (SceneTests.IsHeap((Map.mapCamera!.WorldToCameraPoint(nell.Object.Position) - Map.mapCamera.WorldToCameraPoint(sami.Object.Position)).AsVector2())) hidden++;
        // Up to 60 steps are allowed, for the moment in which they get clear of each other.
        Assert.InRange(hidden, 0, 60);
    }

    /// <summary>All are about to meet at the bench when a bird comes that Nell looks at from there.</summary>
    [Fact]
    public void Who_only_watches_walks_nowhere_and_hides_nobody()
    {
        Enter(200);
        var bench = Map.MapObjects["YardBench"].Get<MapSpot>()!;
        foreach (var who in Map.Charactors.Values)
        {
            who.ResetAnim();
            who.MoveTo(bench, null);
        }
        // They are under way by now but needn't have arrived, so the scene has to stop them in the
        // middle of a walk.
        Runner.Advance(2);
        CutsceneManager.Current!.Play("Activity_Bird", CutsceneStartType.Event);
        Until(() => Who("C1").Action == MapCharactorObject.SitAction);
        Runner.Advance(0.5);
        var watching = Map.Charactors.Values.Where(static who => who.id != "C1" && who.IsHere).ToArray();
        // Assert.All passes on an empty list, so somebody must be there to watch.
        Assert.NotEmpty(watching);
        Assert.All(watching, static who => Assert.False(who.IsMovingStatus, $"{who.id} walks"));
        Assert.All(watching, who => Assert.False(MapManager.IsBefore(who.Object.Position, bench.Place), $"{who.id} stands before Nell"));
    }

    /// <summary>Bruno is at the piano, which Odile is about to play.</summary>
    [Fact]
    public void Who_is_out_of_the_way_of_a_scene_takes_no_room()
    {
        Enter(200);
        var piano = Map.MapObjects["Piano"].Get<MapSpot>()!;
        Who("C3").ResetAnim();
        // Bruno is put right where Odile has to go.
        Who("C3").PutAt(piano, Vector3.Zero);
        CutsceneManager.Current!.Play("Assets/Art/AbResources/Cutscence/LivingRoom/LivingRoomTunePiano", CutsceneStartType.Task);
        Until(() => Who("C6").IsAt(piano));
        // Her goal is the very place of the piano. If he still counted, she would be sent beside
        // it, as several at one thing are.
        Assert.Equal(piano.Place, Who("C6").Goal);
    }

    /// <summary>She comes down where nobody sees it, and no scene waits until she has walked all the way from the door.</summary>
    [Fact]
    public void Who_is_upstairs_comes_in_time()
    {
        Enter(200);
        var nell = Who("C1");
        nell.ResetAnim();
        // An empty scene is enough to make her somebody who is needed in one.
        nell.SetCurrCutscene(new SceneObject("Scene").Add<Cutscene>());
        nell.PutAt(Map.MapObjects["Telescope"].Get<MapSpot>()!);
        Map.mapCamera!.ViewPosition(nell.Object.Position);
        Runner.Advance(1);
        // She has to be in the picture at the start, or the test would not show how she leaves a
        // place that is being looked at.
        Assert.True(nell.IsSeen);
        nell.ArriveAt(Map.MapObjects["PicnicTable"].Get<MapSpot>()!, 1);
        // Much less than the whole way on foot would take, and yet she has to be at the table and
        // standing still.
        Runner.Advance(2.5);
        Assert.Equal(("PicnicTable", false), (nell.Spot?.Object.Name, nell.IsMovingStatus));
    }

    [Fact]
    public void Whom_a_scene_hides_can_leave()
    {
        Enter(200);
        // Paused and inactive at once, as a scene does with those who have no part in it. Leaving
        // must not depend on his being shown.
        Who("C3").PauseOrResume(true, changeActive: true);
        Runner.Advance(1);
        Who("C3").Leave();
        Runner.Advance(0.5);
        Assert.Null(Map.GetMapCharactorObject("C3"));
    }

    /// <summary>The ferryman comes through the gate, and not out of the house, though the player sees both.</summary>
    [Fact]
    public void Who_is_new_on_the_map_begins_at_his_place()
    {
        Enter(200);
        // Even after 200 tasks he is missing, so it is the scene that brings him.
        Assert.Null(Map.GetMapCharactorObject("C10"));
        CutsceneManager.Current!.Play("E_AtticFerry", CutsceneStartType.Event);
        Until(() =>
        {
            // A box may open during the scene and hold it up, so each check of the wait tries to
            // close it.
            Box<RoomCompeleteBox>()?.CanEscape();
            return Map.GetMapCharactorObject("C10") != null;
        });
        // Read at the first check that finds him, before he has had time to walk there from
        // somewhere else.
        Assert.Equal("Gate", Who("C10").Spot?.Object.Name);
    }

    /// <summary>Their way is narrow, and neither of them steps into the flowers.</summary>
    [Theory]
    [InlineData("YardLamps", "FrontDoor")]
    [InlineData("Greenhouse", "Beehives")]
    [InlineData("Wardrobe", "ToyChest")]
    [InlineData("Mailbox", "FlowerBeds")]
    public void Two_who_meet_pass_each_other(string from, string to)
    {
        Enter(200);
        var (nell, other) = (Who("C1"), Who("C3"));
        var (bench, beds) = (Map.MapObjects[from].Get<MapSpot>()!, Map.MapObjects[to].Get<MapSpot>()!);
        foreach (var who in Map.Charactors.Values.Except([nell, other]).ToArray()) who.Leave();
        nell.ResetAnim();
        other.ResetAnim();
        nell.PutAt(bench);
        other.PutAt(beds);
        // They change places, so each comes towards the other on the same way.
        nell.MoveTo(beds, null);
        other.MoveTo(bench, null);
        var nearest = float.MaxValue;
        // Over as soon as one of them has arrived, because after that nobody is left to be passed.
        for (; nell.IsMovingStatus && other.IsMovingStatus; Step())
        {
            // Measured between the figures that are drawn, which may step aside from the objects
            // they belong to.
            nearest = MathF.Min(nearest, Vector3.Distance(nell.spine.Object.Position, other.spine.Object.Position));
            foreach (var feet in new[] { nell, other }.Select(static who => who.spine.Object.Position))
                Assert.True(Ground.Current!.TryFindFree(new(feet.X, feet.Z), 0.25f, out _), $"Somebody walks through something at {MapSpace.ToFloor(feet)}.");
        }
        // The least distance of the whole way counts, so a single step in which they touch is
        // enough to fail.
        Assert.True(nearest > 0.5f, $"They come as near as {nearest}.");
    }
}
