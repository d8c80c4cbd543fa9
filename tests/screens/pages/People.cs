/*
 * Stages people, things and scenes of the running game and has a Page take rows of pictures of
 * them. The methods marked Page are the entries; wide and upright ones often share one Show method
 * that holds the work. A show first brings the game to a known state with Enter, or with
 * OnBothMaps, which runs it at the house and then on the island. It then gives Page.Compare a
 * number of pictures and a callback that sets up picture i and lets game time pass. Several
 * callbacks do their setup only at the first picture of a group and keep it in captured locals, so
 * pictures must be made in rising order. Camera, UI and cutscenes are shared by the whole game, so
 * what a show changes stays until something puts it back.
 */
using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

/// <summary>Who lives on the maps: at home, at work in the first scenes, and each of them in all that he does.</summary>
static class People
{
    /// <summary>
    /// Looked up anew at each use, so it follows whichever controller is current; there must be
    /// one.
    /// </summary>
    static MapCamera Eye => VuzEnvController.current!.mapCamera;

    /// <summary>
    /// Finishes the first tasks in the order of the config. Zero leaves all of them open, and a
    /// number above the count, as 200 is meant to be, simply finishes all there are.
    /// </summary>
    static void Enter(Page page, int tasks)
    {
        Home.Enter(page, 9);
        foreach (var task in TaskConfig.Current.items.Keys.Take(tasks)) GameManager.Instance!.User!.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        // The statuses are set one by one before this, so the map is brought up to date once for
        // all of them and then gets a second to settle.
        MapManager.Current!.UpdateViews();
        page.Pass(1);
    }

    /// <summary>A quiet hour with all tasks done: who goes where, and what he does there.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void PeopleAtHome(Page page)
    {
        Enter(page, 200);
        Scenes.FindObject("/UI")!.SetActive(false);
        page.Film("house", 8, 24, columns: 2);
        // A copy, because game time passes inside the loop while the manager's own collection
        // stays in use.
        foreach (var who in MapManager.Current!.Charactors.Values.ToArray())
        {
            Eye.Operable = false;
            Eye.SetOrthographicSize(2.2f);
            page.Compare(who.id, 8, _ =>
            {
                // The camera is aimed again every tenth of a second, so it keeps up with somebody
                // who walks. Twenty steps make 2 seconds for each picture, and eight pictures
                // follow one person for 16 seconds.
                for (var i = 0; i < 20; i++)
                {
                    Eye.ViewPosition(who.Object.Position + Vector3.UnitY);
                    page.Pass(0.1);
                }
            });
        }
    }

    /// <summary>Whoever can talk does so in the middle of the picture, at all its edges, near by and from afar: he stays in sight, and the words lead to him.</summary>
    static void ShowTalkers(Page page)
    {
        // Shares of half the picture, from the middle: x = 0.93 is close to the right edge, y =
        // -0.8 close to the bottom. The last two are both the middle, since their indexes 7 and 8
        // choose the near and the far camera below.
        Vector2[] places = [new(0, 0), new(0.93f, 0), new(-0.93f, 0.1f), new(0, 0.75f), new(0, -0.8f), new(0.9f, 0.72f), new(-0.9f, -0.8f), new(0, 0), new(0, 0)];
        Enter(page, 200);
        var map = MapManager.Current!;
        var nell = map.GetMapCharactorObject("C1")!;
        Show("People", ["C3", "C7", "C9", "C16"], static id => MapManager.Current!.GetMapCharactorObject(id)!.headRoot);
        // This callback runs for every picture, so it seats her only when the spot changes;
        // otherwise she would start sitting down again at each of the nine places. A seat that
        // this map lacks leaves her where she is.
        Show("Seats", ["Sofa", "Hammock", "GardenSwing"], seat =>
        {
            if (MapManager.Current!.FindSpot(seat) is not { } spot) return nell.headRoot;
            if (nell.Spot == spot) return nell.headRoot;
            nell.ResetAnim();
            nell.PutAt(spot);
            nell.PlayAnim("Sit");
            nell.PlayAnim("Read", 60);
            page.Pass(0.6);
            return nell.headRoot;
        });
        ActivityMapThing? shown = null;
        Show("Things", ["Balloon", "Truck", "Carriage", "DuckMother", "ToyCars"], name =>
        {
            // The same thing serves all places of one name. It is recognised by the name given to
            // its object below, so without that assignment the check would depend on whatever name
            // Put gives it.
            if (shown.Alive()?.Object.Name.StartsWith(name) == true) return shown!.mouth!;
            shown.Alive()?.Object.Destroy();
            shown = ActivityMapThing.Put(name, hasArrived: true, static () => { })!;
            shown.Object.Name = name;
            return shown.mouth!;
        });

        // Goes through all places for one name before the next: with nine places, picture 20 is
        // name 2 at place 2. In landscape three columns make a block of three rows for each name,
        // and upright each name is one row.
        void Show(string kind, string[] names, Func<string, SceneObject> find) => page.Compare(kind, names.Length * places.Length, i =>
        {
            var (place, mouth, eye) = (places[i % places.Length], find(names[i / places.Length]), Eye.camera);
            Eye.Operable = false;
            // Must come before the aiming, which reads the camera's size to turn shares of the
            // picture into distances.
            Eye.SetOrthographicSize((i % places.Length) switch { 7 => 3.5f, 8 => 8.5f, _ => 5.4f });
            // Turns the place into an offset along the camera's own axes and looks at a point that
            // far the other way from the mouth, so the mouth lands on the place. With size 5.4, a
            // 16 to 9 screen and x = 0.93 the offset is 0.93 * 5.4 * 16 / 9, about 8.9 units.
            Eye.ViewPosition(mouth.Position - (eye.Object.ToWorld(new(place.X * eye.Size * Screen.Width / Screen.Height, place.Y * eye.Size, 0)) - eye.Object.Position), 0);
            page.Pass(0.1);
            // Bubbles of earlier pictures or of people nearby would otherwise stand beside the one
            // that is looked at.
            foreach (var other in BubbleExtension.Bubbles) other.IsActive = false;
            mouth.Bubble<SpeechBubble>()!.Speak(0, "answer.Gate", autoStop: true, usePadding: true);
            page.Pass(0.6);
        }, columns: Screen.Landscape ? 3 : places.Length);
    }

    [Page(Width = 2700, Height = 1518)] static void TalkersWide(Page page) => ShowTalkers(page);
    [Page(Width = 2430, Height = 4320)] static void TalkersUpright(Page page) => ShowTalkers(page);

    /// <summary>The same people on the island.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void PeopleOnIsland(Page page)
    {
        Enter(page, 200);
        Home.Travel(page, MapType.Island, 8);
        // Only after the trip, so that the travel itself still has its UI.
        Scenes.FindObject("/UI")!.SetActive(false);
        page.Film("island", 8, 24, columns: 2);
    }

    /// <summary>The first tasks with those who do them.</summary>
    static void ShowScenes(Page page)
    {
        // Calls Home.Enter itself, not the helper above, so no task is finished beforehand; each
        // is then started from the task list by its card.
        Home.Enter(page, 9);
        foreach (var task in new[] { "T_EntranceSweepPath", "T_EntranceOpenDoor", "T_EntranceGreetVisitor", "T_EntranceFixBench" })
        {
            Home.Click("Tasks");
            page.Pass(4);
            Home.Card(task).OnButtonClick();
            page.Film(task, 16, 7);
            Talks.ReadOn(page, task);
            page.Pass(3);
        }
    }

    [Page(Width = 1920, Height = 1080)] static void FirstScenesWide(Page page) => ShowScenes(page);
    [Page(Width = 1080, Height = 1920)] static void FirstScenesUpright(Page page) => ShowScenes(page);

    /// <summary>Every scene of the story in the order in which a player sees them: a picture for each area, and in it a row of moments for each scene.</summary>
    static void ShowStory(Page page, string map)
    {
        const int moments = 4;
        Enter(page, 0);
        // Keeps the order of the config, which counts as the order of the story. At least one task
        // must belong to the map, because the first one is used below.
        var story = TaskConfig.Current.items.Values.Where(task => AreaConfig.Current.GetItem(task.areaId)!.MapType == map).ToArray();
        // Finishes what comes before the first task of this map, so the island starts with the
        // earlier tasks done. When the map's first task is also the first of all, nothing is
        // finished here.
        foreach (var task in TaskConfig.Current.items.Values.TakeWhile(task => task != story[0])) GameManager.Instance!.User!.GetTaskInfo(task.id).SetStatus(TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        if (map != "House") Home.Travel(page, MapType.Island, 8);
        // Boxes must still come, unseen.
        Scenes.FindObject("/UI")!.Get<Canvas>()!.Enabled = false;
        // Groups come in the order in which their first task appears, so the areas keep the order
        // of the story too.
        foreach (var area in story.GroupBy(static task => task.areaId))
        {
            var tasks = area.Select(static task => (Scene: task.GetEndBuildCutsceneIdPath(), Task: task.id)).ToArray();
            // Chapters that have any task of this area among their conditions. The empty Task
            // marks them as chapters, and they are placed after all task scenes of the area.
            var events = EventConfig.Current.Items.Where(chapter => chapter.conditions.Any(area.Select(static task => task.id).Contains)).Select(static chapter => (Scene: chapter.id, Task: ""));
            var rows = tasks.Concat(events).ToArray();
            // Set at the first picture of a row and read by the other three.
            var length = 0f;
            page.Compare(area.Key, rows.Length * moments, i =>
            {
                if (i % moments == 0)
                {
                    CutsceneManager.Current!.StopAllCutScene();
                    // CanEscape is called for its effect and its result is dropped: one call and
                    // one second at a time until no box is left, so that the next scene starts
                    // without leftovers.
                    for (; UIBoxOverlay.HasBox; page.Pass(1)) EscapeTraverse.CanEscape();
                    // The task counts as done before its scene plays, and stays so for the rows
                    // after it. Chapters have no task and change nothing.
                    if (rows[i / moments].Task is not "" and var task) GameManager.Instance!.User!.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
                    // Length adds up the steps, where those marked along run beside the step
                    // before them and only the longest of such a group counts. Steps of 2 seconds,
                    // 3 seconds along and 1 second give 3 + 0 + 1 = 4.
                    length = Length(CutsceneManager.Current!.Play(rows[i / moments].Scene, CutsceneStartType.Task)!.steps);
                }
                // The small deduction keeps the last picture just inside the scene: a length of 8
                // gives 1.97 for each, so the fourth is taken at 7.88. Time spent on talk is not
                // in the length.
                page.Pass(length / moments - 0.03);
            }, columns: Screen.Landscape ? moments : 3 * moments);
        }
    }

    /// <summary>Every scene as the talk begins: who is there, and where they stand.</summary>
    static void ShowGatherings(Page page) => OnBothMaps(page, map =>
    {
        const string scenes = "Assets/Art/AbResources/Cutscence/";
        string[] events = ["Balloon/E_HotAirBalloon_Intro", "FindingDucks/E_DailyEvent_FoundDucks_End", "FoodTruck/E_DedUvuzeTruck_Complete", "LuckyStreak/E_LuckyStreak_Intro", "ToyCar/E_DailyEvent_RaceTrack_Start"];
        Show("Tasks", [.. TaskConfig.Current.items.Values.Where(task => AreaConfig.Current.GetItem(task.areaId)!.MapType == map).Select(static task => task.GetEndBuildCutsceneIdPath())]);
        // Both sides are truth values: on the island it keeps ids that begin with E_IM, at the
        // house all others.
        Show("Chapters", [.. EventConfig.Current.Items.Select(static chapter => chapter.id).Where(id => id.StartsWith("E_IM") == (map == "Island"))]);
        // The folder prefix ends up directly before each name, so the first becomes
        // Assets/Art/AbResources/Cutscence/DailyEventBalloon/E_HotAirBalloon_Intro. Unlike tasks
        // and chapters, these are shown on both maps.
        Show("Events", [.. events.Select(static name => $"{scenes}DailyEvent{name}"), $"{scenes}EasterDay/E_EasterStart"]);

        void Show(string kind, string[] names)
        {
            ActivityMapThing? shown = null;
            page.Compare(map + kind, names.Length, i =>
            {
                CutsceneManager.Current!.StopAllCutScene();
                for (; UIBoxOverlay.HasBox; page.Pass(1)) EscapeTraverse.CanEscape();
                // Only one thing stands at a time; the one from the picture before goes before the
                // next scene starts.
                shown.Alive()?.Object.Destroy();
                var scene = CutsceneManager.Current.Play(names[i], CutsceneStartType.Event)!;
                // The scene itself tells which thing belongs to it: the first step with a look
                // that is not empty names it.
                shown = ActivityMapThing.Put(scene.steps.Find(static step => step.look != "")!.look, hasArrived: true, static () => { });
                // Waits for the closeup, which marks the start of the talk, for at most 500
                // tenths, that is 50 seconds. It also stops when the scene has ended without one,
                // and boxes that come up on the way are closed so that they do not hold it up.
                for (var t = 0; t < 500 && scene.Alive() != null && !Closeup.Current!.IsShow; t++)
                {
                    if (UIBoxOverlay.HasBox) EscapeTraverse.CanEscape();
                    page.Pass(0.1);
                }
                page.Pass(0.3);
                Scenes.FindObject("/UI")!.Get<Canvas>()!.Enabled = false;
            }, columns: Screen.Landscape ? 4 : 8);
            // Clears the last thing and scene and shows the canvas again, since another kind or
            // the trip to the other map follows.
            shown.Alive()?.Object.Destroy();
            CutsceneManager.Current!.StopAllCutScene();
            Scenes.FindObject("/UI")!.Get<Canvas>()!.Enabled = true;
        }
    });

    [Page(Width = 2560, Height = 1440)] static void GatheringsWide(Page page) => ShowGatherings(page);
    [Page(Width = 2880, Height = 5120)] static void GatheringsUpright(Page page) => ShowGatherings(page);

    /// <summary>The last task and the last chapter, with all that is said.</summary>
    static void ShowEnd(Page page)
    {
        Enter(page, 0);
        var last = TaskConfig.Current.items.Values.Last();
        // All tasks but the last are done while the map is changed; the last is active until the
        // arrival and is finished just before its scene plays.
        foreach (var task in TaskConfig.Current.items.Keys) GameManager.Instance!.User!.GetTaskInfo(task).SetStatus(task == last.id ? TaskStatus.Active : TaskStatus.Finish, false);
        Home.Travel(page, MapType.Island, 8);
        GameManager.Instance!.User!.GetTaskInfo(last.id).SetStatus(TaskStatus.Finish, false);
        foreach (var scene in new[] { last.GetEndBuildCutsceneIdPath(), "E_IMLighthouseFriday" })
        {
            // Cuts a path down to a bare name for the pictures: a/b/E_x.prefab becomes E_x. An id
            // without a slash stays whole, because LastIndexOf gives -1 and the cut then starts at
            // 0.
            var name = scene[(scene.LastIndexOf('/') + 1)..].Replace(".prefab", "");
            CutsceneManager.Current!.Play(scene, CutsceneStartType.Event);
            page.Film(name, 8, 5);
            for (; UIBoxOverlay.HasBox; page.Pass(1)) EscapeTraverse.CanEscape();
            // Only this chapter gets an extra film, taken before the talk is read on.
            if (scene == "E_IMLighthouseFriday")
            {
                page.Pass(2.5);
                page.Film(name + "Letter", 16, 27);
            }
            Talks.ReadThis(page, name);
            page.Film(name + "After", 8, 5);
            Talks.ReadOn(page, name + "After");
            page.Pass(3);
        }
    }

    [Page(Width = 1920, Height = 1080)] static void EndOfStoryWide(Page page) => ShowEnd(page);
    [Page(Width = 1080, Height = 1920)] static void EndOfStoryUpright(Page page) => ShowEnd(page);

    /// <summary>Nell on every seat of both maps.</summary>
    [Page(Width = 2400, Height = 1350)]
    static void Seats(Page page)
    {
        Enter(page, 200);
        Show("House");
        Home.Travel(page, MapType.Island, 8);
        Show("Island");

        void Show(string map)
        {
            // Kept in a local so that the very same object is switched on again at the end, before
            // the trip to the island.
            var ui = Scenes.FindObject("/UI")!;
            ui.SetActive(false);
            Eye.Operable = false;
            Eye.SetOrthographicSize(2);
            // Things without a MapSpot fail the pattern just as spots that are no seats do.
            var seats = MapManager.Current!.MapObjects.Values.Where(static thing => thing.Get<MapSpot>() is { isSeat: true }).ToArray();
            page.Compare(map, seats.Length, i =>
            {
                var (nell, spot) = (MapManager.Current.GetMapCharactorObject("C1")!, seats[i].Get<MapSpot>()!);
                // She is the same figure in every picture, so the pose of the last seat is cleared
                // before she is moved, and sitting comes before the reading that is played with
                // it.
                nell.ResetAnim();
                nell.PutAt(spot);
                nell.PlayAnim("Sit");
                nell.PlayAnim("Read", 9);
                Eye.ViewPosition(spot.seat);
                page.Pass(0.7);
            });
            ui.SetActive(true);
        }
    }

    /// <summary>Three who are about each thing of both maps: before it and beside each other, and nobody in a wall.</summary>
    [Page(Width = 2800, Height = 2000)]
    static void PlacesAtThings(Page page) => OnBothMaps(page, map =>
    {
        var ui = Scenes.FindObject("/UI")!;
        ui.SetActive(false);
        Eye.Operable = false;
        Eye.SetOrthographicSize(2.6f);
        var people = MapManager.Current!.Charactors.Values.ToArray();
        var things = MapManager.Current.MapObjects.Values.Where(static thing => thing.Get<MapSpot>() != null).ToArray();
        page.Compare(map, things.Length, i =>
        {
            // Everybody is put away first, also the three who are wanted, so each picture starts
            // empty and nobody who just walks by gets into it.
            foreach (var who in people) who.PauseOrResume(true, changeActive: true);
            page.Pass(0.4);
            foreach (var who in people.Where(static who => who.id is "C1" or "C3" or "C7"))
            {
                who.ResetAnim();
                who.PauseOrResume(false, changeActive: true);
                // All three are given the same spot one after another; how they are spread around
                // it is up to PutAt, and that is what the picture shows.
                who.PutAt(things[i].Get<MapSpot>()!);
                who.PlayAnim("Look", 9);
            }
            Eye.ViewPosition(things[i].Get<MapSpot>()!.Place + Vector3.UnitY, 0);
            page.Pass(0.5);
        }, columns: 8);
        // Everybody comes back, not only the three, because the next map is shown in the same
        // running game.
        foreach (var who in people) who.PauseOrResume(false, changeActive: true);
        ui.SetActive(true);
        Eye.Operable = true;
    });

    /// <summary>White where a click meets the thing of a live event. Ducklings and eggs may hide beside it.</summary>
    [Page(Width = 2400, Height = 1600)]
    static void ClicksOnEvents(Page page) => OnBothMaps(page, map =>
    {
        // Pixels between two probes in both directions: a screen of 800 by 600 gets 80 * 60 = 4800
        // of them. A smaller step gives a finer picture, but halving it makes four times the work.
        const int step = 10;
        var ui = Scenes.FindObject("/UI")!;
        ui.SetActive(false);
        Eye.Operable = false;
        Eye.SetOrthographicSize(3.4f);
        foreach (var who in MapManager.Current!.Charactors.Values) who.PauseOrResume(true, changeActive: true);
        // The names of these children are passed to Put, so each must be the name of an event's
        // thing.
        var places = MapManager.Current.Object.Find("Events")!.Children;
        ActivityMapThing? thing = null;
        var dots = new SceneObject("dots");
        page.Compare(map, places.Count, i =>
        {
            thing.Alive()?.Object.Destroy();
            // Copied first, since destroying dots changes the list of children, and destroyed at
            // once so that none of the last picture's dots remain in this one.
            foreach (var dot in dots.Children.ToArray()) dot.DestroyNow();
            thing = ActivityMapThing.Put(places[i].Name, hasArrived: true, static () => { })!;
            Eye.ViewPosition(thing.Object.Position + Vector3.UnitY * 1.4f, 0);
            page.Pass(0.5);
            for (var x = 0; x < Screen.Width; x += step)
                for (var y = 0; y < Screen.Height; y += step)
                {
                    // Counts a hit on any part of the thing by searching upwards from the object
                    // that was hit. A click that meets nothing gives null, which is not the thing
                    // either, and is skipped.
                    if (PointerHit.Find(new(x, y)).Object?.GetInParents<ActivityMapThing>() != thing) continue;
                    // The dot is moved 5 units along the view so that it lies before the camera,
                    // turned as the map is, and ordered above MapSpace.Air so that nothing up to
                    // that order covers it.
                    var dot = new SceneObject("dot", dots) { Position = Eye.camera.ToWorld(new(x, y)) + Eye.camera.Forward * 5, Angles = MapSpace.Turn, LocalScale = new(0.02f) }.Add<Sprite>();
                    (dot.Picture, dot.Order) = (Picture.White, MapSpace.Air + 1);
                }
        }, columns: 3);
        thing.Alive()?.Object.Destroy();
        dots.Destroy();
        foreach (var who in MapManager.Current.Charactors.Values) who.PauseOrResume(false, changeActive: true);
        ui.SetActive(true);
        Eye.Operable = true;
    });

    /// <summary>Rows of moments for each motion of the hands, the last one from behind: all have the same motions, and heads and arms of their own.</summary>
    [Page(Width = 2640, Height = 460)]
    static void HandsAndFaces(Page page)
    {
        string[] people = ["C1", "C3", "C6", "C7", "C10", "C16", "Guest_1", "Guest_2", "Guest_3", "Guest_4", "Guest_5"];
        // The division is between whole numbers, so eleven people stand from -5 * 1.3 to 5 * 1.3,
        // with the sixth in the middle. The names also choose the skeleton files below.
        var figures = people.Select((who, i) => new SceneObject(who) { Position = new((i - people.Length / 2) * 1.3f, 0, 0) }.Add<Skeleton>()).ToArray();
        (page.Camera.Object.Position, page.Camera.Size) = (new(0, 1.1f, -10), 1.25f);
        foreach (var motion in new[] { "Look", "Think", "Drink", "Lick", "Take", "Read", "Wave", "Point", "Bow", "Fume", "Stretch", "Startle", "Stir", "Hammer", "Mend", "Brush", "Wipe", "Paint", "Dig", "Water", "Play", "Throw", "Feed" })
            page.Compare(motion, 4, i =>
            {
                foreach (var figure in figures)
                {
                    // Pictures 0 to 2 show the front and picture 3 the back. The data changes
                    // before the motions are played, as these belong to the figure that is shown.
                    figure.Data = Assets.Find<SkeletonData>($"Walkers/{figure.Object.Name}_{(i < 3 ? "front" : "back")}");
                    figure.Play("Stand", true);
                    // Played on top of standing and set straight to a moment: a quarter, a half
                    // and three quarters of the motion, then a quarter again from behind. A motion
                    // of 1.2 seconds is seen at 0.3, 0.6, 0.9 and 0.3.
                    figure.Play(motion, true, 1)!.Time = figure.Length(motion) * (i % 3 + 1) / 4;
                }
                page.Pass(0.02);
            }, columns: 1);
    }

    /// <summary>Both maps with all done, looked at as players do.</summary>
    static void OnBothMaps(Page page, Action<string> show)
    {
        Enter(page, 200);
        // The house comes first because Enter already leaves the game there; only the island needs
        // a trip.
        foreach (var map in new[] { MapType.House, MapType.Island })
        {
            if (map != MapType.House) Home.Travel(page, map, 8);
            // Passed on as text, because the shows compare it with the map of an area and build
            // picture names from it.
            show($"{map}");
        }
    }

    /// <summary>Whoever meets at a place, from the first word to the last.</summary>
    static void ShowMeetings(Page page) => OnBothMaps(page, map =>
    {
        const int moments = 6;
        // OfType drops the points for which this map's manager returns null, so each map shows
        // only those it has.
        var points = MapPointConfig.Current.Items.Values.Where(static item => item.type != 0).Select(static item => MapManager.Current!.GetPoint(item.id)).OfType<MapPoint>().ToArray();
        page.Compare(map, points.Length * moments, i =>
        {
            var point = points[i / moments];
            if (i % moments == 0)
            {
                MapManager.Current!.ViewThing(point.MapPointItem.ThingId, 0.01f);
                point.TriggerAction(true);
                // The pair may have to walk first, so this waits for the scene of the meeting to
                // start, for 40 seconds at most. The six pictures then follow 1.1 seconds apart,
                // the last 6.6 seconds after the wait.
                for (var t = 0; t < 400 && CutsceneManager.Current!.Has(CutsceneStartType.Point) != true; t++) page.Pass(0.1);
            }
            page.Pass(1.1);
        }, columns: Screen.Landscape ? 3 : moments);
    });

    [Page(Width = 1920, Height = 1080)] static void MeetingsWide(Page page) => ShowMeetings(page);
    [Page(Width = 1080, Height = 1920)] static void MeetingsUpright(Page page) => ShowMeetings(page);

    /// <summary>Somebody has a word for the chest of the day, and what people think of.</summary>
    static void ShowWords(Page page) => OnBothMaps(page, map =>
    {
        const int moments = 3;
        string[] scenes = ["Chest_Nell_1", "Chest_Nell_2", "Chest_Nell_3", "Chest_Bruno", "Chest_Odile", "Chest_Cat"];
        // A scene stays only if every one of its actors lives on this map, so the two maps can
        // have different rows.
        scenes = [.. scenes.Where(static scene => AssetUtility.GetActors(scene).All(MapManager.Current!.LivesHere))];
        page.Compare(map + "Chest", scenes.Length * moments, i =>
        {
            if (i % moments == 0)
            {
                MapManager.Current!.ViewEntrance();
                CutsceneManager.Current!.StopAllCutScene();
                CutsceneManager.Current.Play(scenes[i / moments], CutsceneStartType.MapNext);
            }
            page.Pass(1.7);
        }, columns: Screen.Landscape ? moments : 2 * moments);
        // Otherwise the last chest scene would still run in the pictures of thoughts.
        CutsceneManager.Current!.StopAllCutScene();
        // Only those with an entry made of their id and _thought, such as C1_thought, have
        // something to show; the others are left out.
        var thinking = MapManager.Current!.Charactors.Values.Where(static who => TalkConfig.Current.GetItem(who.id + "_thought") != null).ToArray();
        page.Compare(map + "Thoughts", thinking.Length, i =>
        {
            Eye.ViewPosition(thinking[i].TalkPoint.Position, 0);
            thinking[i].TalkPoint.Bubble<ImaginationBubble>()!.Image(0, TalkConfig.Current.GetItem(thinking[i].id + "_thought")!.image, autoStop: true, usePadding: false, "");
            page.Pass(0.8);
        }, columns: 3);
    });

    [Page(Width = 1920, Height = 1080)] static void HomeWordsWide(Page page) => ShowWords(page);
    [Page(Width = 1080, Height = 1920)] static void HomeWordsUpright(Page page) => ShowWords(page);

    /// <summary>First looks that are put together, each of the two that can come first.</summary>
    [Page(Width = 2560, Height = 1440)]
    static void PutTogether(Page page) => OnBothMaps(page, map =>
    {
        const int moments = 8;
        Scenes.FindObject("/UI")!.Get<Canvas>()!.Enabled = false;
        Eye.Operable = false;
        Eye.SetOrthographicSize(2.2f);
        // Tries looks 1 and 2 of each thing and keeps those with a picture for a first piece,
        // named by map, id and look. A thing may thus give two rows, one or none.
        var looks = MapManager.Current!.MapObjects.Values.OfType<MapEnviromentObject>().SelectMany(static thing => new[] { (Thing: thing, Look: 1), (Thing: thing, Look: 2) })
            .Where(one => Assets.Find<Picture>($"{map}/{one.Thing.id}_{one.Look}.piece0") != null).ToArray();
        page.Compare(map, looks.Length * moments, i =>
        {
            var (thing, look) = looks[i / moments];
            if (i % moments == 0)
            {
                // The look goes into the user's skin status before SetSkin is called, which is
                // given -1 and not the look itself.
                GameManager.Instance!.User!.GetSkinStatus(thing.MapObjectItem!.skinId).CurrSkin = look;
                thing.SetSkin(-1);
                Eye.ViewPosition(thing.PointOf(default), 0);
                thing.ShowChange();
                // Runs once for each row, so the eight pictures lie at 0.41, 0.62 and so on up to
                // 1.88 seconds after the change begins.
                page.Pass(0.2);
            }
            page.Pass(0.21);
        }, columns: moments);
        Eye.Operable = true;
        Scenes.FindObject("/UI")!.Get<Canvas>()!.Enabled = true;
    });

    /// <summary>What residents do at the things of live events.</summary>
    static void ShowNoticedEvents(Page page) => OnBothMaps(page, map =>
    {
        const int moments = 3;
        // One group for each thing, with all points at which somebody does something there while
        // its event is live.
        var things = MapPointConfig.Current.Items.Values.Where(static item => item.activeActivity != ActivityType.Undefined).GroupBy(static item => item.ThingId).ToArray();
        ActivityMapThing? shown = null;
        page.Compare(map, things.Length * moments, i =>
        {
            var thing = things[i / moments];
            if (i % moments == 0)
            {
                shown.Alive()?.Object.Destroy();
                shown = ActivityMapThing.Put(thing.Key, hasArrived: true, static () => { });
                MapManager.Current!.ViewThing(thing.Key, 0.01f);
                foreach (var who in MapManager.Current.Charactors.Values) who.ResetAnim();
                // One person for the spot itself and one for each place beside it: with two places
                // beside, three points are used and further ones are left out, as there would be
                // no room for them.
                foreach (var point in thing.Select(static item => MapManager.Current!.GetPoint(item.id)!).Take(1 + MapManager.Current.FindSpot(thing.Key)!.beside.Length))
                {
                    // The point must know its person before it is triggered.
                    point.InitCharactors(MapManager.Current.GetMapCharactorObject(point.MapPointItem.CharactorId)!);
                    point.TriggerAction(true);
                }
            }
            page.Pass(1.8);
        }, columns: Screen.Landscape ? moments : 2 * moments);
        shown.Alive()?.Object.Destroy();
    });

    [Page(Width = 1920, Height = 1080)] static void NoticedEventsWide(Page page) => ShowNoticedEvents(page);
    [Page(Width = 1080, Height = 1920)] static void NoticedEventsUpright(Page page) => ShowNoticedEvents(page);

    /// <summary>What others do with something new when its scene is over.</summary>
    [Page(Width = 2560, Height = 1440)]
    static void NewThingsTried(Page page)
    {
        const int moments = 4;
        Enter(page, 200);
        Show("House");
        Home.Travel(page, MapType.Island, 8);
        Show("Island");

        void Show(string map)
        {
            Scenes.FindObject("/UI")!.Get<Canvas>()!.Enabled = false;
            // Looks up, by the bare file name of each task's scene, the scene that follows it on
            // the map. An empty id means that none follows, and the task gets no row.
            string[] scenes =
            [
                .. TaskConfig.Current.items.Values.Where(task => AreaConfig.Current.GetItem(task.areaId)!.MapType == map)
                    .Select(static task => FeedbackConfig.Current.GetCutsceneFinishMapCutsceneId(Path.GetFileNameWithoutExtension(task.GetEndBuildCutsceneIdPath()))).Where(static id => id != ""),
            ];
            var length = 0f;
            page.Compare(map, scenes.Length * moments, i =>
            {
                if (i % moments == 0)
                {
                    CutsceneManager.Current!.StopAllCutScene();
                    var steps = CutsceneManager.Current.Play(scenes[i / moments], CutsceneStartType.MapNext)!.steps;
                    length = Length(steps);
                    // The first step tells where the scene takes place, so a scene needs at least
                    // one step to be shown here.
                    MapManager.Current!.ViewThing(steps[0].to, 0.01f);
                }
                page.Pass(length / moments - 0.03);
            }, columns: 2 * moments);
            Scenes.FindObject("/UI")!.Get<Canvas>()!.Enabled = true;
        }
    }

    /// <summary>Every scene of the house in which somebody is surprised or angry, at that moment and near him.</summary>
    static void ShowFeelings(Page page)
    {
        Enter(page, 0);
        // Goes through every key, so all tasks are done however many there are, and the views are
        // brought up to date after the last.
        foreach (var task in TaskConfig.Current.items.Keys) GameManager.Instance!.User!.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        // Takes the house only, by the beginnings of area and chapter ids, and keeps scenes with
        // at least one step whose motion is a feeling. A scene for which no cutscene is found is
        // dropped as well.
        var scenes = TaskConfig.Current.items.Values.Where(static task => !task.areaId.StartsWith("IM")).Select(static task => task.GetEndBuildCutsceneIdPath())
            .Concat(EventConfig.Current.Items.Select(static chapter => chapter.id).Where(static id => !id.StartsWith("E_IM")))
            .Where(static scene => AssetUtility.GetCutscene(scene)?.steps.Exists(static step => Feelings.Contains(step.@as)) == true).ToArray();
        page.Compare("felt", scenes.Length, i =>
        {
            CutsceneManager.Current!.StopAllCutScene();
            for (; UIBoxOverlay.HasBox; page.Pass(1)) EscapeTraverse.CanEscape();
            CutsceneManager.Current.Play(scenes[i], CutsceneStartType.Task);
            page.Pass(0.1);
            MapCharactorObject? who = null;
            // Looks every tenth of a second, for 10 seconds at most, for somebody active who plays
            // one of the feelings, and closes boxes meanwhile. The camera needs that person
            // afterwards, so the feeling must come within this time.
            for (var t = 0; t < 100 && who == null; t++)
            {
                if (UIBoxOverlay.HasBox) EscapeTraverse.CanEscape();
                page.Pass(0.1);
                who = MapManager.Current.Charactors.Values.FirstOrDefault(static who => !who.IsPuase && who.IsAnim(Feelings));
            }
            Eye.SetOrthographicSize(3);
            Eye.ViewPosition(who!.TalkPoint.Position);
            page.Pass(0.5);
        }, columns: 3);
    }

    /// <summary>
    /// Used twice: to choose scenes by the motions in their steps, and to notice the moment by the
    /// motion that a person plays. A name added here must therefore be the same in both.
    /// </summary>
    static readonly string[] Feelings = ["Startle", "Fume"];

    [Page(Width = 1920, Height = 1080)] static void FeelingsWide(Page page) => ShowFeelings(page);
    [Page(Width = 1080, Height = 1920)] static void FeelingsUpright(Page page) => ShowFeelings(page);

    /// <summary>In seconds, without what is talked.</summary>
    static float Length(List<CutsceneStep> steps) =>
        steps.Select((step, i) => step.along ? 0 : steps.Skip(i + 1).TakeWhile(static next => next.along).Append(step).Max(static s => s.seconds)).Sum();

    /// <summary>
    /// The text must equal the map of the areas, as ShowStory chooses its tasks by it; House also
    /// means that no trip is made.
    /// </summary>
    [Page(Width = 2560, Height = 1440)] static void StoryAtHome(Page page) => ShowStory(page, "House");
    [Page(Width = 2560, Height = 1440)] static void StoryOnIsland(Page page) => ShowStory(page, "Island");
    /// <summary>
    /// Upright, three scenes share a row of twelve pictures, where the wide pages give each scene a
    /// row of its own.
    /// </summary>
    [Page(Width = 2700, Height = 4800)] static void StoryAtHomeUpright(Page page) => ShowStory(page, "House");
    [Page(Width = 2700, Height = 4800)] static void StoryOnIslandUpright(Page page) => ShowStory(page, "Island");
}
