/*
 * Tests the duck event from hiding to farewell: finding ducklings, the hour for each five, the
 * daily limit, the saved places, the maps themselves and the mother's behaviour. Most tests enter
 * the map during the event and let WatchAll play out its scenes before they look at anything.
 * Hidden keeps a table from place number to whether a duckling still hides there, Seen lists the
 * ones active on the map, and Model holds the counts.
 */
using Brisklume;

namespace EventTests;

public sealed class DucksTests : EventTest
{
    const ActivityType Type = ActivityType.DailyEvent_Ducks;
    const string Key = "MapDucksManager_map_duck_current_points";

    static FindDucksActivityController Ducks => ActivityManager.Find<FindDucksActivityController>()!;
    static FindDucksActivityUserModel Model => Ducks.GetUserModel();
    static FindDucksActivityMapDucksManager Hidden => MapHideManager.Of<FindDucksActivityMapDucksManager>()!;
    /// <summary>
    /// Builds a new array at each call, so a loop over Seen keeps the ducklings it started with
    /// although clicks make them vanish.
    /// </summary>
    static MapHiddenItem[] Seen => [.. Hidden.Object.GetAllInChildren<MapHiddenItem>().Where(static duckling => duckling.Object.Active)];

    static void ComeHome()
    {
        // Sends only the event that follows the arrival on the map, then waits until boxes, scenes
        // and counting on the button are over.
        WqKit.EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
        WatchAll();
    }

    static void ClickOn(Component animal) => ClickOn(animal, 0.75f);

    [Fact]
    public void Ducklings_hide_are_found_and_bring_an_hour_for_each_five()
    {
        EnterMapDuring(Type);
        WatchAll();
        Assert.Equal(7, Seen.Length);
        foreach (var duckling in Seen.Take(3)) ClickOn(duckling);
        Assert.Equal(4, Seen.Length);
        // The program ends before the last one has arrived.
        Assert.NotEqual(0, Model.ducksCache);
        // Writing the model out and reading it back stands for a restart. Ducklings still in the
        // cache must end up in the nest, which makes 3 there and 0 in the cache.
        Model.DeserializeFromJson(Model.SerializeToJson());
        WatchAll();
        Assert.Equal((3, 0), (Model.DucksInNest, Model.ducksCache));

        // Starts with 3 in the nest. A win makes 4, a loss changes nothing, the next win brings
        // the fifth, which empties the nest for one award, and the last win starts again at 1.
        foreach (var (won, inNest, awards) in new[] { (true, 4, 0), (false, 4, 0), (true, 0, 1), (true, 1, 1) })
        {
            PlayLevel(won);
            // The reward text is empty after a lost level, so it tells whether a duckling was won.
            Assert.Equal(won, Ducks.TakeLevelReward() != "");
            ComeHome();
            Assert.Equal((inNest, awards, 0), (Model.DucksInNest, Model.awardReceivedCount, Ducks.GetDelayInfoEnergyCount));
        }

        // The event ends during a level, which still counts.
        Model.ducksCount += 3;
        Game.CurrLevelStatus = User.LevelStatus;
        Events.OnLevelStart();
        // The clock moves only after OnLevelStart, so the event runs out while the level is being
        // played. The nest held 1, 3 were added, and this win brings the fifth, hence the second
        // award.
        Now = Clock.Now.AddDays(5);
        Runner.Advance(3);
        Events.OnLevelWin();
        ComeHome();
        Assert.Equal((2, true, null), (Model.awardReceivedCount, Model.isCloseCutsceneFinished, Ducks.Thing));
        Assert.Empty(Seen);
        Assert.Empty(Errors);
    }

    /// <summary>Otherwise all that is due on the map would wait for the button for ever.</summary>
    [Fact]
    public void Who_leaves_while_the_fifth_is_counted_is_thanked_later()
    {
        EnterMapDuring(Type);
        WatchAll();
        Model.ducksCount = 4;
        PlayLevel(won: true);
        // The event is sent directly, because ComeHome would wait until the counting is over and
        // there would be nothing left to interrupt.
        WqKit.EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
        Runner.Advance(0.2);
        Assert.True(ActivityEntry.hasAnimatingEntry);
        // Leaves the normal map view while the button is still counting. The hour must stay noted
        // as due, and the flag must be cleared later: WatchAll starts its quiet seconds anew as
        // long as hasAnimatingEntry is set, so a flag that stuck would keep it from returning.
        VuzEnvController.current!.Status = VuzEnvStatus.Task;
        Runner.Advance(1);
        VuzEnvController.current.Status = VuzEnvStatus.Normal;
        Assert.Equal(1, Ducks.GetDelayInfoEnergyCount);
        WatchAll();
        Assert.Equal((0, false), (Ducks.GetDelayInfoEnergyCount, ActivityEntry.hasAnimatingEntry));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Each_day_they_hide_anew_where_none_was_left_and_at_most_so_many_come_home()
    {
        EnterMapDuring(Type);
        WatchAll();
        ClickOn(Seen[0]);
        WatchAll();
        // Taken after the first find and before the second, so it holds the places where a
        // duckling still hid at that moment.
        var left = Hidden.CurrentEggPoints.Where(static point => point.Value).Select(static point => point.Key).ToArray();
        // The saved form is the place numbers joined by bars, with an underscore after those
        // already found: 3|7_|12 means that 3 and 12 still hide one and 7 was found.
        Assert.Equal(string.Join('|', Hidden.CurrentEggPoints.Select(static point => point.Value ? $"{point.Key}" : $"{point.Key}_")), Prefs.Get(Key, ""));
        // One below the limit, so the next find reaches it. The ducklings that remain then
        // disappear from the map, and a won level brings none either.
        Model.ducksCountOneDay = FindDucksActivityController.MAX_DUCK_COUNT_ONE_DAY - 1;
        ClickOn(Seen[0]);
        Assert.Empty(Seen);
        WatchAll();
        Assert.True(Model.hasAlertedMaxDuckCount);
        PlayLevel(won: true);
        Assert.Equal("", Ducks.TakeLevelReward());

        Now = Clock.Now.AddDays(1);
        Runner.Advance(3);
        Assert.Equal((7, 0), (Seen.Length, Model.ducksCountOneDay));
        // The first place in left is skipped, as one more duckling was found after the list was
        // made. The others still hid one when the day ended, and the new day must not use them.
        Assert.Empty(left.Skip(1).Intersect(Hidden.CurrentEggPoints.Keys));
        Assert.Empty(Errors);
    }

    /// <summary>Each can be touched a little beside it, and one is before the other.</summary>
    [Fact]
    public void Of_two_the_one_that_was_hit_is_found()
    {
        EnterMapDuring(Type);
        WatchAll();
        const int front = 5, behind = 9;
        // The table is changed between Hide and Show, so that what stands on the map is built from
        // the two places given here.
        Hidden.Hide();
        Hidden.CurrentEggPoints.Clear();
        foreach (var place in new[] { front, behind }) Hidden.CurrentEggPoints[place] = true;
        Hidden.Show();
        // The click is aimed low on the duckling at place 9. True means still hidden, so 5 must
        // stay true and 9 must turn false even though both are near enough to be touched.
        ClickOn(Seen.First(static duckling => duckling.Object.Position == Hidden.Object.Get<MapHideouts>()!.At(behind)), 0.2f);
        Assert.Equal((true, false), (Hidden.CurrentEggPoints[front], Hidden.CurrentEggPoints[behind]));
    }

    /// <summary>
    /// In the first row 7 is marked as found, so 3 and 12 remain. In the last one x is no number,
    /// -1 and 999 are no places and 5 was found, which leaves 4.
    /// </summary>
    [Theory]
    [InlineData("3|7_|12", 3, 12)]
    [InlineData("", new int[0])]
    [InlineData("x|-1|999|5_|4", 4)]
    public void What_is_remembered_may_be_damaged(string saved, params int[] hidden)
    {
        EnterMapDuring(ActivityType.DailyEvent_LuckyStreak);
        Prefs.Set(Key, saved);
        Assert.Equal(hidden, Hidden.CurrentEggPoints.Where(static point => point.Value).Select(static point => point.Key));
        // Hiding anew fills the table up to 7 places and avoids those where one was still hidden
        // before.
        Hidden.Refresh();
        Assert.Equal(7, Hidden.CurrentEggPoints.Count);
        Assert.Empty(hidden.Intersect(Hidden.CurrentEggPoints.Keys));
    }

    /// <summary>Wherever one hides, whatever stands there for other events, and in a window of either shape. A third of it shows.</summary>
    [Theory]
    [InlineData("House", 1920, 1080)]
    [InlineData("House", 1080, 1920)]
    [InlineData("Island", 1920, 1080)]
    [InlineData("Island", 1080, 1920)]
    public void Each_can_be_seen_and_touched(string map, int width, int height)
    {
        Screen.Resize(width, height);
        EnterMapDuring(Type);
        WatchAll();
        if (map != "House") MapTests.PeopleTests.Travel(map);
        WatchAll();
        var (eye, places) = (MapManager.Current!.mapCamera!, Hidden.Object.Get<MapHideouts>()!);
        // Puts something at each event place that is still empty, so that the ducklings are tested
        // with everything in their way. This comes before the drawings are gathered, or these
        // things would be missing from the list.
        foreach (var place in Hidden.Object.Find("Events")!.Children.Where(static place => ActivityMapThing.Find(place.Name) == null)) ActivityMapThing.Put(place.Name, hasArrived: true, static () => { });
        foreach (var who in MapManager.Current.Charactors.Values) who.PauseOrResume(true, changeActive: true);
        var drawings = MapManager.Current.Object.GetAllInChildren<Sprite>().FindAll(static drawing => drawing is { Light: 0, Order: < MapSpace.Air, Picture: not null });
        // She walks about.
        Ducks.Thing!.Object.SetActive(false);
        for (var place = 0; place < places.Count; place++)
        {
            // One duckling at a time, so that another can't cover it or catch the click meant for
            // it.
            Hidden.Hide();
            Hidden.CurrentEggPoints.Clear();
            Hidden.CurrentEggPoints[place] = true;
            Hidden.Show();
            eye.ViewPosition(places.At(place));
            Runner.Advance(0.5);
            var duckling = Assert.Single(Seen);
            // A grid of 9 by 9 points over the body, from -0.24 to 0.24 across and from 0.06 to
            // 0.54 up, 81 in all. With whole-number division at least 28 must be seen and 41
            // touched.
            Vector3[] feathers = [.. from x in Enumerable.Range(-4, 9) from y in Enumerable.Range(1, 9) select duckling.Object.ToWorld(new(x * 0.06f, y * 0.06f, 0))];
            var before = drawings.FindAll(drawing => drawing.Order > duckling.spine.Order);
            // A point counts as seen if no drawing with a higher order has it within its outline.
            // The point is brought into the drawing's own space first, since the outline is given
            // there.
            var seen = feathers.Count(at => !before.Exists(drawing => PolygonCollider.Contains(drawing.Picture!.Outline, drawing.Object.ToLocal(at).AsVector2())));
            var touched = feathers.Count(at => PointerHit.Find(eye.camera.ToScreen(at)).Object == duckling.Object);
            Assert.True(seen > feathers.Length / 3 && touched > feathers.Length / 2, $"At place {place} of the {map} {seen} of {feathers.Length} points are seen, and {touched} can be touched");
        }
        Assert.Empty(Errors);
    }

    /// <summary>Their places are numbered alike, nobody hides in a wall, and the mother gets round all of her ways.</summary>
    [Theory]
    [InlineData("House")]
    [InlineData("Island")]
    public void Maps_have_places_to_hide_and_ways_to_search(string map)
    {
        Launch();
        var made = AssetUtility.InstantiatePrefab($"Assets/Art/AbResources/VuzEnv/Default/{map}Default/VuzEnv.prefab")!;
        var (places, ground) = (made.Get<MapHideouts>()!, made.Get<Ground>()!);
        Assert.Equal((12, 10), (places.easy.Length, places.hard.Length));
        Assert.All(Enumerable.Range(0, places.easy.Length), place => Assert.True(ground.IsFree(Flat(places.At(place))), $"{places.easy[place]}"));
        // Pairs each point with the next and the last with the first, so A, B, C gives A-B, B-C
        // and C-A. The way back to the start is thus checked too.
        Assert.All(places.walks, way => Assert.All(way.Zip(way.Skip(1).Append(way[0])), stretch =>
            Assert.True(ground.Sees(OnGround(stretch.First), OnGround(stretch.Second)) && ground.IsFree(OnGround(stretch.First)), $"{stretch}")));

        static Vector2 OnGround(Vector2 floor) => Flat(MapSpace.ToWorld(new(floor, 0)));
        // Drops the height and keeps X and Z, the plane in which the ground is asked.
        static Vector2 Flat(Vector3 world) => new(world.X, world.Z);
    }

    [Fact]
    public void Their_mother_searches_flees_and_quacks()
    {
        EnterMapDuring(Type);
        WatchAll();
        var mother = (DuckMomAnimal)Ducks.Thing!;
        // Her little ones are hidden, also when their scene was skipped.
        Assert.DoesNotContain(mother.ducklings, static duckling => duckling.Object.Active);
        var (home, states, farthest) = (mother.Object.Position, new HashSet<DuckMomAnimal.DuckState>(), 0f);
        // Forty seconds in steps of a tenth, noting each state and the greatest distance from her
        // start.
        for (var i = 0; i < 400; i++)
        {
            Runner.Advance(0.1);
            states.Add(mother.CurrentState);
            farthest = Math.Max(farthest, Vector3.Distance(home, mother.Object.Position));
        }
        Assert.Contains(DuckMomAnimal.DuckState.Walk, states);
        // Her way can end where it began.
        Assert.True(farthest > 1);
        ClickOn(mother);
        Assert.Equal(DuckMomAnimal.DuckState.ClickFeedBack, mother.CurrentState);

        // Somebody tagged as a player, with a collider, stands 0.3 beside her. That must make her
        // run, and she must end up farther from him than she was.
        var somebody = new SceneObject("somebody") { Tag = "Player", Position = mother.Object.Position + new Vector3(0.3f, 0, 0) };
        somebody.Add<CircleCollider>().Radius = 0.3f;
        var before = Vector3.Distance(somebody.Position, mother.Object.Position);
        // Where she runs to can be near.
        states.Clear();
        for (var i = 0; i < 30; i++)
        {
            Step();
            states.Add(mother.CurrentState);
        }
        Assert.Contains(DuckMomAnimal.DuckState.Run, states);
        Assert.True(Vector3.Distance(somebody.Position, mother.Object.Position) > before);
        Assert.Empty(Errors);
    }
}
