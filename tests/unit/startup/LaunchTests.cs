/*
 * Plays the whole game from its first scene to the map, into levels and back, and breaks things on
 * the way: lost bundles, a disk that can't be written, listeners that throw, a missing scene or
 * pack. Most tests get to the map with EnterMap and then wait with Until for a state of the game,
 * not for a number of frames. Where order matters, events are collected with Note and compared by
 * Told. Deleting the save file and finding it again is how tests prove that something was saved.
 */
using Brisklume;
using WqKit;

namespace StartupTests;

public sealed class LaunchTests : LaunchTest
{
    readonly List<string> _told = [];

    string SaveFile => Path.Combine(Player, "user.db");

    void Note(string what) => _told.Add(what);

    /// <summary>
    /// Empties the list after comparing, so each call covers only what happened since the last one.
    /// </summary>
    void Told(string expected)
    {
        Assert.Equal(expected, string.Join(", ", _told));
        _told.Clear();
    }

    /// <summary>As a new player may do it: clicking and leaving too early, then clicking twice.</summary>
    [Fact]
    public void From_the_first_scene_through_Play_into_the_map()
    {
        Scenes.SceneLoaded += scene => Note(scene.Name);
        // A scene that goes is noted with a minus; those without a name are left out.
        Scenes.SceneUnloaded += scene => { if (scene.Name != "") Note("-" + scene.Name); };
        EventManager.RegisterEvent("BeforeEnterMapAnimEvent", () => Note("fades"));
        EventManager.RegisterEvent("AfterEnterMapAnimEvent", () => Note("there"));
        Boot.Start();
        Until(() => Scenes.Active.Name == "LauncherScene");
        var bar = Scenes.FindComponent<Launcher>()!.loadingTips;
        // The button is still inactive, but its place is needed to click there too early.
        var play = Camera.Main!.ToScreen(Scenes.FindObject("PlayButton", inactive: true)!.Position);
        // Until the launcher is active, progress may only grow, up to 1, and neither the early
        // touches nor Back may show the button or open a box.
        for (var last = 0f; !Launcher.active; last = bar.progress)
        {
            Assert.InRange(bar.progress, last, 1);
            Assert.False(IsOffered("PlayButton"));
            Assert.True(UIManager.IsLoading);
            Assert.False(UIBoxOverlay.HasBox);
            Input.FeedTouch(0, TouchPhase.Began, play);
            Step();
            Input.FeedTouch(0, TouchPhase.Ended, play);
            if (Scenes.Active.Name == "LauncherScene") PressBack();
        }
        Assert.False(UIManager.IsLoading);
        Until(() => IsOffered("PlayButton"));
        Runner.Advance(1);
        // Back may have been let go just when it counted.
        if (UIBoxOverlay.HasBox) PressBack();
        Runner.Advance(1);
        // The map is loaded while the start screen still stands, so LauncherScene hasn't gone yet.
        Told("FirstScene, -FirstScene, LauncherJustBg, -LauncherJustBg, LauncherScene, MapScene");
        Assert.True(Game.isLaunched && Game.NewInstallUser && Game.isLauncherScene);
        Assert.Equal(LangConfig.Current.GetLangByKey("NameFilter_Replace"), SwearWordsConfig.Current.NameFilter_Replace);

        Click("PlayButton");
        Click("PlayButton");
        Until(() => Game.isMapScene);
        Runner.Advance(1);
        // Each event comes once though Play was clicked twice, and the start screen goes only
        // after the fade.
        Told("fades, there, -LauncherScene");
        Assert.True(Game is { intoMapCount: 1, IsActiveMapScene: true });
        Assert.Equal("MapScene", Camera.Main!.Object.Scene!.Name);
        Assert.Equal(VuzEnvStatus.Normal, VuzEnvController.current!.Status);
        Assert.True(File.Exists(SaveFile));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Play_can_be_clicked_while_it_still_pops_in()
    {
        Boot.Start();
        Until(() => IsOffered("PlayButton"));
        Runner.Advance(0.15);
        // A scale above 0.1 makes sure that there is something to hit.
        Assert.InRange(Scenes.FindObject("PlayButton")!.LocalScale.X, 0.1f, 2);
        Click("PlayButton");
        Assert.False(Launcher.active);
        Until(() => Game.isMapScene);
        Assert.Empty(Errors);
    }

    [Fact]
    public void To_a_level_and_back_behind_the_loading_screen()
    {
        EnterMap();
        // A scene that loads while the cover isn't closed is noted with "open" before it. The
        // lists below have none, so all changes happened out of sight.
        Scenes.SceneLoaded += scene => Note((Cover.isLoading ? "" : "open ") + scene.Name);
        EventManager.RegisterEvent(LoadingScene.LEVEL_SCENE_WALLPAPER_HIDED, () => Note("shown"));
        EventManager.RegisterEvent(UITextLanguage.CHANGE_UI_LANG_CONTENT_EVENT, () => Note("other language"));
        // The file must come back on the way to the level, which shows that going there saves.
        File.Delete(SaveFile);

        // Makes the cover announce the language change, which must come before the first scene is
        // exchanged.
        Cover.sendLangChangeEvent = true;
        Game.User!.LevelStatus.Reset(5);
        Game.GotoLevelScene(5);
        Assert.True(Game is { currLevel: 5, HasLoadingScene: true, IsActiveMapScene: false } && UIManager.IsLoading);
        // Back must do nothing while the loading screen is up.
        PressBack();
        Until(() => !Game.HasLoadingScene);
        Assert.False(UIManager.IsLoading);
        Told("other language, LoadingScene, LevelScene, shown");
        Assert.True(File.Exists(SaveFile));
        Assert.False(Cover.Object.ActiveSelf);
        // The holder of the boxes must have moved along, or boxes would belong to a scene that is
        // gone.
        Assert.Same(UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.Scene, Scenes.Active);

        // Nobody can leave before the goals have been shown.
        PressBack();
        Until(() => LevelController.current!.IsOperatable());
        PressBack();
        Until(() => Game.IsActiveMapScene);
        Told("LoadingScene, MapScene");
        Assert.True(Game is { CurrLevelStatus: null, intoMapCount: 2 });
        Assert.Equal(VuzEnvStatus.Normal, VuzEnvController.current!.Status);

        Game.GotoLevelEditorScene();
        Until(() => !Game.HasLoadingScene);
        PressBack();
        Until(() => Game.IsActiveMapScene);
        Assert.Empty(Errors);
    }

    /// <summary>Whoever turns back while the loading screen is still opening gets there, too.</summary>
    [Fact]
    public void The_loading_screen_can_close_again_at_any_moment()
    {
        EnterMap();
        // Nine rounds, from 0 to 56 steps after the cover began to open, turn back at different
        // moments of its animation.
        for (var steps = 0; steps < 60; steps += 7)
        {
            Game.GotoLevelScene(1);
            Until(() => !Cover.isLoading);
            Step(steps);
            Game.GotoMapScene();
            Until(() => Game.IsActiveMapScene);
            Assert.Equal("MapScene", Scenes.Active.Name);
        }
        var shown = 0;
        // Each call comes from within the callback of the one before. The last callback must still
        // run.
        Cover.Show(false, () => Cover.Hide(() => Cover.Show(false, () => shown++, LoadingAnimType.LoadingAnim)), LoadingAnimType.LoadingAnim);
        Until(() => shown == 1);
    }

    /// <summary>On a machine so slow that each part of a map takes a frame.</summary>
    [Fact]
    public void Nobody_sees_a_map_before_all_of_it_is_there()
    {
        var (time, hidden, seen) = (0, 0, 0);
        // Each look at the clock finds it one further, so work that is shared out by time stops
        // early and goes on in the next frame.
        Clock.RealSource = () => time++;
        Runner.Stepping += () =>
        {
            // Only steps with a map that is still loading are counted, with progress up to 1.
            if (MapManager.Current.Alive() is not { LoadResouceProgress: <= 1 }) return;
            // A map also counts as hidden behind the start screen, as long as the launcher isn't
            // active.
            if (UIManager.IsCovered || Game.isLauncherScene && !Launcher.active) hidden++;
            else seen++;
        };
        EnterMap();
        Game.GotoLevelScene(1);
        Until(() => !Game.HasLoadingScene);
        Game.GotoMapScene();
        Until(() => Game.IsActiveMapScene && !UIManager.IsCovered);
        Cover.Show(true, static () => VuzEnvController.current!.ChangeMap("Island"), LoadingAnimType.MapSwitchAnim);
        Until(() => Game.User!.CurrentMap == MapType.Island && !UIManager.IsCovered);
        // At least 30 hidden steps prove that loading was really spread over frames. Without that,
        // finding nothing seen would mean little.
        Assert.InRange(hidden, 30, 1000);
        Assert.Equal(0, seen);
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_loading_screen_opens_again_whatever_fails_behind_it()
    {
        EnterMap();
        GameConfig.TableSource = static _ => throw new InvalidOperationException("on purpose");
        try
        {
            Game.GotoLevelScene(1);
            Until(() => !Game.HasLoadingScene);
        }
        finally { GameConfig.TableSource = null; }
        Assert.Contains(Errors, e => e.Contains("on purpose"));
    }

    /// <summary>Nothing moves there that could come to its end.</summary>
    [Fact]
    public void Without_the_pictures_of_start_and_loading_screen_the_game_goes_on()
    {
        // Takes away only the bundles start.ab and loading.ab; everything else stays mounted.
        foreach (var lost in Mounted.OfType<Bundle>().Where(b => Path.GetFileName(b.File) is "start.ab" or "loading.ab")) Assets.Unmount(lost);
        EnterMap();
        Game.GotoLevelScene(1);
        Until(() => !Game.HasLoadingScene);
        var there = false;
        Cover.Show(false, () => Cover.Hide(() => there = true), LoadingAnimType.MapSwitchAnim);
        Until(() => there);
    }

    [Fact]
    public void The_start_screen_can_be_entered_again()
    {
        EnterMap();
        var kept = Scenes.Kept.Objects.Count;
        for (var round = 0; round < 2; round++)
        {
            Game.GotoLauncherScene();
            Until(() => IsOffered("PlayButton"));
            Runner.Advance(1);
            PressPlay();
        }
        // Objects that are kept between scenes must not pile up with each round.
        Assert.Equal(kept, Scenes.Kept.Objects.Count);
        Assert.Equal(["MapScene"], Scenes.Loaded.Select(s => s.Name));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Nothing_is_lost_by_a_pause_or_by_quitting()
    {
        EnterMap();
        File.Delete(SaveFile);
        Runner.Pause(true);
        Assert.True(File.Exists(SaveFile));
        Runner.Pause(false);

        // Changes a setting at the last moment, so it survives only if saving comes after this
        // event.
        EventManager.RegisterEvent(GameManager.EVENT_ON_PREPARE_QUIT_GAME, () => Game.User!.MusicEnabled = false);
        Runner.QuitRequested += Runner.Quit;
        GameManager.QuitGame();
        Assert.False(GameManager.GameIsActive);
        Runner.Reset();
        // After the reset the player is read from the file again.
        Game.InitUser();
        Assert.False(Game.User!.MusicEnabled);
    }

    /// <summary>
    /// Makes saving fail from within, as it throws when it is turned into text.
    /// </summary>
    sealed class Unwritable
    {
        public override string ToString() => throw new InvalidOperationException("on purpose");
    }

    /// <summary>With a full disk, until there is room again, and with something in the save that can't be written.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_player_who_cannot_be_saved_plays_on_and_is_told_once(bool full)
    {
        EnterMap();
        // A folder with the name of the temporary file is in the way, so the save can't be written
        // there.
        if (full) Directory.CreateDirectory(SaveFile + "_temp");
        else
        {
            var save = Game.User!.SerializeToJson(UserDataSerializeType.Local);
            save.Add("wild", new Unwritable());
            // The player takes over the bad entry, so each later save meets it again.
            Game.User.DeserializeFromJson(save, UserDataDeserializeType.Local);
        }
        for (var round = 0; round < 2; round++)
        {
            Game.GotoLevelScene(1);
            Until(() => !Game.HasLoadingScene);
            Game.GotoMapScene();
            Until(() => Game.IsActiveMapScene);
            Runner.Advance(1);
            // The message may come in the first round only, though saving fails in the second as
            // well.
            Assert.Equal(round == 0, Scenes.FindComponent<Alert>()?.txtMessage.Content == LangConfig.Current.GetLangByKey("common.notSaved"));
            if (round == 0) PressBack();
            Runner.Advance(1);
        }
        Assert.NotEmpty(Errors);
        if (!full) return;
        Directory.Delete(SaveFile + "_temp");
        File.Delete(SaveFile);
        // With the obstacle gone, the save must come by itself, with no change of scene to cause
        // it.
        Runner.Advance(6);
        Assert.True(File.Exists(SaveFile));
    }

    [Fact]
    public void Listeners_that_fail_end_nothing()
    {
        var failed = 0;
        GameConfig.Instance!.LoadComplete += Fail;
        string[] events = ["BeforeEnterMapAnimEvent", GameManager.EVENT_ON_PREPARE_QUIT_GAME, "Application_Will_Quit"];
        foreach (var name in events) EventManager.RegisterEvent(name, Fail);
        EventManager.RegisterEvent<string>(GameConfig.UI_VIEW_SHOW_START, _ => Fail());
        DeviceOrientationInfo.instance.orientationChanged += _ => Fail();

        EnterMap();
        PressBack();
        Until(() => Scenes.FindComponent<GameQuitComfirmBox>() != null);
        var turned = false;
        // Registered after the listener that throws, so it is reached only if that failure doesn't
        // stop the others.
        DeviceOrientationInfo.instance.orientationChanged += _ => turned = true;
        Screen.Resize(720, 1280);
        Step();
        Assert.True(turned);

        File.Delete(SaveFile);
        Runner.QuitRequested += Runner.Quit;
        GameManager.QuitGame();
        Assert.True(File.Exists(SaveFile));
        // Six listeners fail once each: LoadComplete, the three named events, the shown view and
        // the orientation. Each failure is logged, and the save is still written.
        Assert.Equal((6, 6), (failed, Errors.Count));

        void Fail()
        {
            failed++;
            throw new InvalidOperationException("on purpose");
        }
    }

    [Fact]
    public void A_lost_scene_is_named_and_ends_the_game()
    {
        EnterMap();
        var quits = 0;
        Runner.QuitRequested += () => quits++;
        // SceneType.None has no scene to load, so the change must end in a message that names it.
        Game.ChangeScene(SceneType.None, true);
        Until(() => Scenes.FindComponent<Alert>() != null);
        Runner.Advance(2);
        Assert.Contains("None", Scenes.FindComponent<Alert>()!.txtMessage.Content);
        // The cover must have gone, or it would hide the message and its button.
        Assert.False(Cover.Object.Active);
        Click("Close");
        Assert.Equal(1, quits);
    }

    [Theory]
    [InlineData("config0.dat")]
    [InlineData("config2.dat")]
    public void Without_a_pack_the_game_names_it_and_ends(string missing)
    {
        var content = Directory.CreateDirectory(Path.Combine(Player, "content")).FullName;
        // Packs are copied and the big folders only linked, so one pack can be deleted without
        // touching the shipped content.
        foreach (var pack in Directory.GetFiles(Folders.Content, "*.dat")) File.Copy(pack, Path.Combine(content, Path.GetFileName(pack)));
        File.Delete(Path.Combine(content, missing));
        foreach (var folder in new[] { "resources", "AssetBundles" }) Directory.CreateSymbolicLink(Path.Combine(content, folder), Path.Combine(Folders.Content, folder));
        Folders.Content = content;
        var quits = 0;
        Runner.QuitRequested += () => quits++;

        Boot.Start();
        Until(() => Scenes.FindComponent<Alert>() != null);
        Runner.Advance(1);
        var alert = Scenes.FindComponent<Alert>()!;
        Assert.Contains(missing, alert.txtMessage.Content);
        Assert.False(UIManager.IsLoading);
        // The game asks to quit only when the message is closed, so the player has time to read
        // it.
        Assert.Equal(0, quits);
        Click("Close");
        Assert.Equal(1, quits);
    }
}
