/*
 * Plays dialogues and scenes of the map and takes a picture of each line, and sets out the
 * speaking figures on a plain canvas. Read, ArrivalOfTheStory and other pages enter the home scene
 * first, since Closeup, CutsceneManager and MapManager are reached through their Current. ReadOn
 * and ReadThis click through whatever dialogue is open. The pages with busts need no home:
 * MakePaper builds the canvas and Put places the figures on it.
 */
using Brisklume;
using WqKit;

/// <summary>What people say.</summary>
static class Talks
{
    /// <summary>A whole dialogue, line by line, as the player reads it.</summary>
    static void Read(Page page, string line, string language)
    {
        Home.Enter(page, 0);
        VuzEnvController.current!.Status = VuzEnvStatus.Cutscene;
        // Set before the dialogue is opened, so that its first line is already in this language.
        LangConfig.Current.CurLangCode = language;
        Closeup.Current!.ShowById(line);
        page.Film("comes", 8, 0.9);
        ReadOn(page, "line");
        page.Film("goes", 4, 0.4);
    }

    /// <summary>Keeps a picture of each line that is still to come, also of the chapter that may follow.</summary>
    internal static void ReadOn(Page page, string name)
    {
        // Ends after two looks in a row, 0.1 seconds apart, that find no blocking cutscene. While
        // one runs, idle falls to -1 and the count begins again, so a dialogue that it opens later
        // is still read. The line number is carried on, so the pictures are numbered through all
        // chapters.
        for (var (line, idle) = (1, 0); idle < 2; idle++)
        {
            line = ReadThis(page, name, line);
            if (CutsceneManager.Current!.Has(CutsceneStartType.Block)) idle = -1;
            if (idle < 1) page.Pass(0.1);
        }
    }

    /// <summary>Only those of the dialogue that is there.</summary>
    /// <returns>The number of the next line.</returns>
    internal static int ReadThis(Page page, string name, int line = 1)
    {
        // Each click must lead to the next line or close the dialogue, or this does not end. With
        // no dialogue open, the number comes back unchanged.
        while (Closeup.Current!.IsShow)
        {
            page.Pass(1.8);
            page.Shoot(name + line++);
            Closeup.Current.OnClick();
        }
        return line;
    }

    [Page(Width = 1920, Height = 1080)]
    static void TalkWide(Page page) => Read(page, "EntranceOpenDoor_1", "en");

    [Page(Width = 1080, Height = 1920)]
    static void TalkUpright(Page page) => Read(page, "E_EntranceFerryHouse_1", "de");

    [Page(Width = 1920, Height = 1080)]
    static void TalkArabic(Page page) => Read(page, "EntranceGreetVisitor_1", "ar");

    [Page(Width = 1080, Height = 1920)]
    static void TalkJapanese(Page page) => Read(page, "AtticUnlockChest_1", "ja");

    /// <summary>What things answer to a click, how they look when they have been repaired, and the light of an evening.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void ScenesOfTheMap(Page page)
    {
        Home.Enter(page, 0);
        page.Pass(1);
        var map = MapManager.Current!;
        GameManager.Instance!.User!.GetTaskInfo("T_EntranceMeettheNeighbors").SetStatus(Brisklume.TaskStatus.Finish, false);
        foreach (var thing in new[] { "FrontDoor", "Gate" })
        {
            map.ClickObject(thing);
            page.Pass(1.2);
            page.Shoot(thing);
            // Leaves the answer time to go before the next thing is clicked.
            page.Pass(4);
        }
        Home.Play("Entrance/EntranceSweepPath");
        page.Pass(2.4);
        page.Film("repaired", 12, 1.4);
        Home.Play("Entrance/EntranceLightLamp");
        page.Pass(1.6);
        page.Shoot("evening");
        MapLight.Change(map, "night", 0.1f);
        page.Pass(0.2);
        page.Shoot("night");
    }

    /// <summary>The first scene that a new player sees.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void ArrivalOfTheStory(Page page)
    {
        // Unlike the other pages, this one enters with lessons, which the film at the end is to
        // show.
        Home.Enter(page, 0, hasLessons: true);
        page.Film("scene", 16, 5);
        BlackScreen.Current!.ZoomInOut();
        page.Film("iris", 8, 1.4);
        ReadOn(page, "line");
        page.Film("lesson", 8, 3);
    }

    /// <summary>All in the living room is done, and there is mail.</summary>
    static void FinishRoom(Page page)
    {
        Home.Enter(page, 0);
        var user = GameManager.Instance!.User!;
        // The tasks of both areas are finished in the user only; the map shows it after
        // UpdateViews.
        foreach (var (task, item) in TaskConfig.Current.items)
            if (item.areaId is "Entrance" or "LivingRoom") user.GetTaskInfo(task).SetStatus(Brisklume.TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        MailManager.current.AddLocalMail(LocalMailsConfig.Current.MailsData.Keys.First());
        page.Pass(1);
        page.Shoot("mail");
        CutsceneManager.Current!.Play("E_LivingRoomCandle", CutsceneStartType.Event);
        page.Pass(0.95);
        page.Film("photo", 8, 1.6);
        page.Pass(1);
        page.Shoot("framed");
        // Escape puts the framed photo away, and the cutscene goes on from there.
        EscapeTraverse.CanEscape();
        page.Film("goes on", 8, 3);
    }

    [Page(Width = 1920, Height = 1080)]
    static void RoomDoneWide(Page page) => FinishRoom(page);

    [Page(Width = 1080, Height = 1920)]
    static void RoomDoneUpright(Page page) => FinishRoom(page);

    /// <summary>
    /// The reference is the page's own size, so places on the canvas can be reckoned in the page's
    /// pixels.
    /// </summary>
    static Canvas MakePaper(int width, int height)
    {
        new SceneObject("Pools").Add<GameObjectPoolManager>();
        var canvas = new SceneObject("Busts").Add<Canvas>();
        canvas.Reference = new(width, height);
        return canvas;
    }

    /// <summary>
    /// The skin is named after person and face, as in C1_happy, so a new face needs a skin of that
    /// name in each skeleton it is used with.
    /// </summary>
    static Skeleton Put(Canvas paper, string who, string face, Vector2 at)
    {
        var figure = AssetUtility.CreateCharacterSkeletonGraphic(who)!;
        figure.Object.SetParent(paper.Object, false);
        figure.Object.Rect!.At = at;
        figure.Skin = $"{who}_{face}";
        return figure;
    }

    /// <summary>Everybody with each of their faces, breathing and speaking.</summary>
    [Page(Width = 2100, Height = 1600)]
    static void Busts(Page page)
    {
        var paper = MakePaper(2100, 1600);
        var people = new List<Skeleton>();
        string[] faces = ["still", "happy", "sad", "surprised", "thinking", "laughing"];
        foreach (var (i, who) in new[] { "C1", "C3", "C4", "C6", "C7", "C9", "C10", "C16" }.Index())
            foreach (var (j, face) in faces.Index())
            {
                // Places count from the middle of the canvas, so -1050 and 800 are its left and
                // upper edges. Four rows hold two people each, with six faces side by side. C9 (i
                // = 5) looking sad (j = 2) stands in column 1 * 6 + 2 = 8 and row 1, at x = -920 +
                // 8 * 167 = 416 and y = 460 - 385 = 75.
                var figure = Put(paper, who, face, new(-1050 + 130 + (i / 4 * 6 + j) * 167, 800 - 340 - i % 4 * 385));
                figure.Object.LocalScale = new(0.24f);
                people.Add(figure);
            }
        page.Pass(0.5);
        page.Shoot("still");
        foreach (var figure in people) figure.Play("talk", true, 1);
        page.Film("talk", 6, 0.7, 2);
    }

    /// <summary>What they wear at home, and beside it what at the beach.</summary>
    [Page(Width = 1400, Height = 850)]
    static void BustsAtBeach(Page page)
    {
        var paper = MakePaper(1400, 850);
        foreach (var who in new[] { "C1", "C3", "C6", "C7", "C10", "C16" })
        {
            var (home, beach) = (Put(paper, who, "happy", new(-350, -425)), Put(paper, who, "happy", new(350, -425)));
            // The clothes are changed slot by slot, through the attachment named after the map,
            // while skin and face stay the same as in the figure beside it.
            foreach (var slot in beach.Data!.Slots) beach.SetAttachment(slot.Name, $"{MapType.BeachParty}");
            page.Pass(0.5);
            page.Shoot(who);
            // Both go before the next person is put in the same two places.
            home.Object.Destroy();
            beach.Object.Destroy();
        }
    }
}
