/*
 * Plays the scenes of tasks, event chapters and daily events and looks for people who appear,
 * jump, crowd or hide one another. For a whole map, Watch follows one scene after another from
 * start to end; it calls NoteWhoComes at each step and LookAround once, when the first words are
 * spoken. The test for newcomers runs a loop of its own with NoteWhoComes. What is wrong is
 * gathered in _wrong and reported at the end of a test. _seen and _came carry what was noticed
 * from one step to the next, and Watch empties them before each scene.
 */
using Brisklume;
using StartupTests;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>Every scene of the story and of live events, on both maps: who comes, and where they stand.</summary>
public sealed class SceneTests : LaunchTest
{
    /// <summary>
    /// Ends with a slash, so that a folder and the name of a scene can be put right behind it.
    /// </summary>
    const string Folder = "Assets/Art/AbResources/Cutscence/";

    static MapManager Map => MapManager.Current!;

    /// <summary>
    /// Gathered instead of failing at once, so that one run lists the faults of all the scenes it
    /// has played.
    /// </summary>
    readonly List<string> _wrong = [];

    /// <summary>
    /// Whoever comes walks in, once, and is there and seen when he talks. Between people is a body's width, nobody stands before somebody who sits or before the thing that
    /// an event is about, and for a photo everybody looks at the player.
    /// </summary>
    [Theory]
    [InlineData("House")]
    [InlineData("Island")]
    public void People_come_once_and_have_room(string map)
    {
        // The narrowest picture.
        Screen.Resize(1080, 1920);
        EnterMap();
        var tasks = TaskConfig.Current.items.Values.ToArray();
        var own = tasks.Where(task => AreaConfig.Current.GetItem(task.areaId)!.MapType == map).ToArray();
        // Finishes what stands in the table before the first task of this map, so that the scenes
        // begin with the people and things of that moment.
        foreach (var task in tasks.TakeWhile(task => task != own[0])) User.GetTaskInfo(task.id).SetStatus(TaskStatus.Finish, false);
        Map.UpdateViews();
        Until(static () => VuzEnvController.current!.Status == VuzEnvStatus.Normal);
        for (Runner.Advance(3); UIBoxOverlay.HasBox; Runner.Advance(2)) PressBack();
        if (map != "House") PeopleTests.Travel(map);
        foreach (var task in own)
        {
            // One at a time and before its scene, so that the map is as far as the story is, and
            // no further.
            User.GetTaskInfo(task.id).SetStatus(TaskStatus.Finish, false);
            Watch(task.GetEndBuildCutsceneIdPath());
            // The chapters that have this task among their conditions play right after its own
            // scene.
            foreach (var chapter in EventConfig.Current.Items.Where(chapter => chapter.conditions.Contains(task.id))) Watch(chapter.id);
        }
        foreach (var folder in new[] { "DailyEventBalloon", "DailyEventFindingDucks", "DailyEventFoodTruck", "DailyEventLuckyStreak", "DailyEventToyCar", "EasterDay" })
            foreach (var scene in Assets.FindAll<SceneObject>(Folder + folder))
            {
                // The scene needs the thing it is about, named by the first step that looks at
                // something. It is put there as already arrived, and if there is none to be had,
                // the scene is passed over.
                var thing = ActivityMapThing.Put(scene.Get<Cutscene>()!.steps.Find(static step => step.look != "")?.look ?? "", hasArrived: true, static () => { });
                if (thing == null) continue;
                Watch($"{Folder}{folder}/{scene.Name}");
                // Taken away again, or it would stand in the picture of the next scene.
                thing.Object.Destroy();
            }
        Assert.True(_wrong.Count == 0, string.Join("\n", _wrong));
        Assert.Empty(Errors);
    }

    /// <summary>A new player meets Bruno after his first star, Odile after a few more, and the captain when the house is done. None of them appears out of nothing.</summary>
    [Theory]
    [InlineData("EntranceSweepPath", "C3", 1080, 1920)]
    [InlineData("EntranceSweepPath", "C3", 1920, 1080)]
    [InlineData("EntranceGreetVisitor", "C6", 1080, 1920)]
    [InlineData("EntranceGreetVisitor", "C6", 1920, 1080)]
    [InlineData("AtticSailToIsland", "C10", 1080, 1920)]
    [InlineData("AtticSailToIsland", "C10", 1920, 1080)]
    public void Who_is_new_walks_in_from_the_edge_of_the_picture(string scene, string who, int width, int height)
    {
        Screen.Resize(width, height);
        EnterMap();
        Until(static () => VuzEnvController.current!.Status == VuzEnvStatus.Normal);
        User.GetTaskInfo("T_" + scene).SetStatus(TaskStatus.Finish, true);
        CutsceneManager.Current!.Play(TaskConfig.Current.GetItem("T_" + scene)!.GetEndBuildCutsceneIdPath(), CutsceneStartType.Task);
        Until(() =>
        {
            // Clicks the talk on and closes the photo at each check, so that the scene comes to
            // its end without a player.
            Closeup.Current!.OnClick();
            Box<RoomCompeleteBox>()?.CanEscape();
            NoteWhoComes(scene);
            return VuzEnvController.current!.Status == VuzEnvStatus.Normal;
        });
        // _came counts those who turn from unseen to seen within the picture. Zero for somebody
        // who is now in sight means that he came in from outside it.
        Assert.Equal((true, 0), (Map.GetMapCharactorObject(who)!.IsSeen, _came[who]));
        Assert.True(_wrong.Count == 0, string.Join("\n", _wrong));
    }

    /// <summary>From its first moment to its last.</summary>
    void Watch(string name)
    {
        var scene = CutsceneManager.Current!.Play(name, CutsceneStartType.Event)!;
        var hasTalked = false;
        _seen.Clear();
        _came.Clear();
        // Ends when the scene is gone, or after 6000 steps, so that one which hangs can't stop the
        // whole run.
        for (var i = 0; i < 6000 && scene.Alive() != null; i++, Step())
        {
            NoteWhoComes(name);
            // Just at the first words: by then everybody should have taken his place.
            if (Closeup.Current!.IsShow && !hasTalked)
            {
                hasTalked = true;
                LookAround(name, scene);
            }
            Closeup.Current.OnClick();
            if (Box<RoomCompeleteBox>() is { } photo)
            {
                // Before the box is closed, while they still pose. Whoever shows the back view of
                // his figure doesn't look at the player.
                foreach (var who in Map.Charactors.Values)
                    if (who.Object.ActiveSelf && who.spine.Data == who.back) _wrong.Add($"{name}: {who.id} turns away from the photo");
                photo.CanEscape();
            }
            StoryTests.TellName();
        }
        Map.UpdateViews();
        Step(5);
    }

    /// <summary>Where everybody was a step ago and how clearly he was seen, and how often he has appeared in the picture.</summary>
    readonly Dictionary<string, (Vector3 At, float Alpha)> _seen = [];
    readonly Dictionary<string, int> _came = [];

    /// <summary>
    /// Compares with the call before, so it has to run at each step. After a gap an ordinary walk
    /// would look like a jump.
    /// </summary>
    void NoteWhoComes(string scene)
    {
        foreach (var who in Map.Charactors.Values)
        {
            // Somebody inactive counts as wholly transparent, whatever colour his figure has kept.
            var now = (At: who.Object.Position, Alpha: who.Object.ActiveSelf ? who.spine.Color.A : 0);
            _came.TryAdd(who.id, 0);
            if (_seen.TryGetValue(who.id, out var before) && now.Alpha > 0)
            {
                // The count goes up only if he was unseen a step ago and is now in the picture,
                // because the conditions before it are tested first. The first time makes 1 and is
                // allowed, the second makes 2 and is reported.
                if (before.Alpha == 0 && Map.mapCamera!.Sees(now.At) && ++_came[who.id] > 1) _wrong.Add($"{scene}: {who.id} comes again");
                // More than 0.8 in a single step is no walk. It is allowed to those who start from
                // outside the picture, where nobody sees it.
                if (before.Alpha > 0 && Vector3.Distance(before.At, now.At) > 0.8f && Map.mapCamera!.Sees(before.At)) _wrong.Add($"{scene}: {who.id} jumps");
            }
            // Noted for the unseen, too, since their alpha of 0 is what the next step needs to
            // notice that they appear.
            _seen[who.id] = now;
        }
    }

    void LookAround(string name, Cutscene scene)
    {
        var eye = Map.mapCamera!;
        // The last thing looked at, since that is what the picture shows in the end.
        var shown = Map.FindSpot(scene.steps.FindLast(static step => step.look != "")?.look ?? "");
        foreach (var who in Map.Charactors.Values)
            if (shown != null && who.Spot == shown && scene.Actors.Contains(who.id) && eye.camera.ToScreen(who.Object.Position).X is var x && (x < 0 || x > Screen.Width)) _wrong.Add($"{name}: {who.id} isn't in the picture");
        // A side of the talk without a known character is left out. The others must be there and
        // standing still, and those who don't sit may be covered by half at most.
        foreach (var who in new[] { Closeup.Current!.left.Who, Closeup.Current.right.Who }.Where(CharactorConfig.Current.ContainsId))
            if (Map.GetMapCharactorObject(who) is not { Object.Active: true, IsMovingStatus: false } talker) _wrong.Add($"{name}: {who} isn't there");
            else if (talker is { Spot: { } spot, Action: not MapCharactorObject.SitAction } && Map.ShareCovered(spot, talker.Object.Position) > 0.5f) _wrong.Add($"{name}: {who} stands behind something");
        // Those who sit are compared separately below, where it matters who is in front.
        var people = Map.Charactors.Values.Where(static who => who.Object.Active && who.Action != MapCharactorObject.SitAction)
            .Select(who => (who.id, Feet: eye.WorldToCameraPoint(who.Object.Position).AsVector2())).ToArray();
        foreach (var (i, (who, feet)) in people.Index())
        {
            // Just with those earlier in the list, so that a pair is reported once: three people
            // make 0 + 1 + 2 = 3 comparisons.
            foreach (var (other, there) in people.Take(i))
                if (IsHeap(feet - there)) _wrong.Add($"{name}: {who} and {other} stand in a heap, {feet - there}");
            // A positive Y means that the sitting one is higher in the picture, so the other
            // stands in front of him. Standing behind him is allowed.
            foreach (var sitting in Map.Charactors.Values.Where(static who => who.Object.Active && who.Action == MapCharactorObject.SitAction))
                if (eye.WorldToCameraPoint(sitting.Object.Position).AsVector2() - feet is { Y: > 0 } way && IsHeap(way)) _wrong.Add($"{name}: {who} stands before {sitting.id}, who sits");
            if (Map.Object.Find<MapEventPlace>("Events/" + scene.steps.Find(static step => step.look != "")?.look) is not { } place) continue;
            var thing = eye.WorldToCameraPoint(place.Object.Position);
            // Before the thing means within a quarter of its width from its middle, and with feet
            // less than 1.6 below it. For a width of 4 and a thing at (0, 0), feet at (0.5, -1)
            // are reported, while (1.2, -1) is beside it and (0, -2) far enough below.
            if (MathF.Abs(feet.X - thing.X) < place.FrameIn(eye).Size.X * 0.25f && feet.Y < thing.Y && feet.Y + 1.6f > thing.Y) _wrong.Add($"{name}: {who} stands before {place.Object.Name}");
        }
    }

    /// <summary>In the picture one of them hides more of the other than his legs.</summary>
    internal static bool IsHeap(Vector2 between) => MathF.Abs(between.X) < 1 && MathF.Abs(between.Y) < 1;
}
