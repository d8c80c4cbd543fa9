/*
 * Plays the game from its first start by looking at its state and choosing the next input from
 * that. Show starts the game and hands Next to the page's comparisons. Next carries out the answer
 * kept from the time before, then lets time pass until Notice finds another one, so each picture
 * shows a state before it is answered. The pending answer and the count of moves are static, and
 * Show has to clear them for each run.
 */
using Brisklume;

/// <summary>The first ten minutes of a new player, who does what he is shown: from the start to the third repaired thing.</summary>
static class FirstMinutes
{
    static LevelController? Level => LevelController.current.Alive();

    /// <summary>What the player answers to the picture that was just taken.</summary>
    static Action? _answer;
    /// <summary>
    /// Counts over all levels of a run, not for each level.
    /// </summary>
    static int _moves;

    /// <summary>Goes on until there is something new to see.</summary>
    static void Next(Page page)
    {
        // On the first call there is no answer yet, and nothing is done.
        _answer?.Invoke();
        page.Pass(1);
        // Looks up to 600 times, 0.1 apart, which is about a minute of game time, before it is a
        // fault.
        for (var i = 0; i < 600; i++, page.Pass(0.1))
        {
            if ((_answer = Notice()) == null) continue;
            // The answer is chosen already and isn't looked for again after this wait.
            page.Pass(1.2);
            return;
        }
        page.Faults.Add("Nothing goes on");
    }

    /// <summary>
    /// The first case that fits wins, so the order is one of precedence: lessons come before talk,
    /// talk before boxes, and boxes before the map. Null means that there is nothing to do yet, and
    /// Next keeps waiting.
    /// </summary>
    static Action? Notice()
    {
        if (VuzEnvController.current.Alive() is not { Status: not VuzEnvStatus.None } && Level == null && Scenes.FindObject("PlayButton") is { Active: true }) return static () => Home.Click("PlayButton");
        var game = GameManager.Instance;
        if (game == null || game.HasLoadingScene) return null;
        if (TutorManager.isTutorAct) return FollowLesson;
        if (TutorialManager.Current.Alive() is { CurrTutorial: not null } lessons) return lessons.IsShown ? static () => Home.Click("TutorCanvas/Hand") : null;
        if (Closeup.Current is { IsShow: true }) return static () => Closeup.Current!.OnClick();
        if (Scenes.FindObject("OpenGiftView/Stage/Continue") is { Active: true }) return static () => Home.Click("OpenGiftView/Stage");
        if (Scenes.FindObject("Panel/Buttons/Play") is { Active: true }) return static () => Home.Click("Panel/Buttons/Play");
        // While the map shows its tasks, the switch below decides instead, or the cards would be
        // closed before a star is spent.
        if (UIBoxOverlay.HasBox && VuzEnvController.current.Alive() is not { Status: VuzEnvStatus.Task }) return static () => EscapeTraverse.CanEscape();
        // A level answers only when its board takes moves and isn't complete; the map isn't
        // considered meanwhile.
        if (game.isLevelScene) return Level is { } level && level.IsOperatable() && !level.level!.isComplete ? Play : null;
        if (VuzEnvController.current.Alive() is not { } map) return null;
        if (CutsceneManager.Current?.Has(CutsceneStartType.Block) == true) return null;
        // With a star he opens the tasks and spends it there; without one he goes to play a level.
        return map.Status switch
        {
            VuzEnvStatus.Normal when game.User!.StarInfo.Star > 0 => static () => Home.Click("Tasks"),
            VuzEnvStatus.Normal => static () => Home.Click("Play/Content/Button"),
            VuzEnvStatus.Task when game.User!.StarInfo.Star > 0 && Scenes.FindObject("Cards/Card/Content/Stars") is { Active: true } => static () => Home.Click("Cards/Card/Content/Stars"),
            VuzEnvStatus.Task => static () => EscapeTraverse.CanEscape(),
            VuzEnvStatus.Cutscene => null,
            _ => static () => EscapeTraverse.CanEscape(),
        };
    }

    static void FollowLesson()
    {
        var lesson = Scenes.FindObject("TutorCanvas")!.Get<TutorLayer>()!;
        if (lesson.Step.tutoType == TutorType.Swap) Drag(lesson.CtrlList[0], lesson.CtrlList[1]);
        else Touch(new(3, 3), new(3, 3));
    }

    /// <summary>A few moves of his own, and then he is lucky.</summary>
    static void Play()
    {
        // Moves 0 and 1 are plain; move 2, and each third one after it, wins by cheat first. The
        // swap is still made afterwards.
        if (_moves++ % 3 == 2) Level!.level!.CheatWin();
        var move = Engine.Instance.GetAllSwapablePairs(Engine.Instance.grid.activeRange)![0];
        Drag(move.activeCell, move.passiveCell);
    }

    static void Drag(CellModel from, CellModel to) => Touch(On(from), On(to));

    /// <summary>
    /// Column and row serve as x and y in the grid's own space, which is then taken to the world
    /// and to the screen.
    /// </summary>
    static Vector2 On(CellModel cell) => Camera.Main!.ToScreen(Level!.currGridView!.Object.ToWorld(new(cell.col, cell.row, 0)));

    static void Touch(Vector2 from, Vector2 to)
    {
        Input.FeedTouch(0, TouchPhase.Began, from);
        // The game has to run between the phases, so that it meets them one after the other.
        Runner.Advance(0.05);
        Input.FeedTouch(0, TouchPhase.Moved, to);
        Runner.Advance(0.05);
        Input.FeedTouch(0, TouchPhase.Ended, to);
    }

    static void Show(Page page)
    {
        (_answer, _moves) = (null, 0);
        page.Camera.Object.DestroyNow();
        Boot.Start();
        for (var i = 0; i < 200 && !Launcher.active; i++) page.Pass(0.1);
        page.Pass(3);
        foreach (var part in new[] { "way1", "way2", "way3" }) page.Compare(part, 24, _ => Next(page));
    }

    [Page(Width = 1920, Height = 1080)] static void FirstMinutesWide(Page page) => Show(page);
    [Page(Width = 1080, Height = 1920)] static void FirstMinutesUpright(Page page) => Show(page);
}
