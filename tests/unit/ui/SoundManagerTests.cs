/*
 * Plays sounds and music through SoundManager with the real content mounted, and checks which
 * clips the mixer starts. The constructor readies the folder, the user, the bundles and the
 * manager in that order, enters the level scene and only then listens to Mixer.Started. The tests
 * call the static methods, let time pass and compare what Started hands back. Which clips can be
 * heard depends on the scene last given to OnSceneSwitched, so tests of map sounds switch first.
 */
using System.Reflection;
using Brisklume;

/// <summary>Plays the game's own clips.</summary>
public class SoundManagerTests : StageTest
{
    const string Level = "Pellwick Brannock Gameplay Loopable Ver 2 Mastered", Jingle = "Extra Moves Ver 1";

    readonly IAssetSource[] _content;
    /// <summary>
    /// A fresh folder for every test, so that saved settings of one cannot change what another
    /// hears. Dispose deletes it.
    /// </summary>
    readonly string _data = Directory.CreateTempSubdirectory("sound").FullName;
    readonly List<string> _started = [];
    readonly SoundManager _manager;

    static GameManager Game => GameManager.Instance!;

    public SoundManagerTests()
    {
        // The folder must be set before InitUser, so that the user is set up in it.
        Folders.Data = _data;
        _content = Assets.MountContent();
        Game.InitUser();
        var ready = false;
        AssetBundleManager.Instance!.Init("d", "d", null, null, _ => ready = true);
        // The callback comes during a step, once the bundles are known. The short sleep gives work
        // outside the game loop time to finish.
        for (; !ready; Step()) Thread.Sleep(1);
        SoundManager.InitInstance();
        _manager = SoundManager.Instance!;
        SoundManager.OnSceneSwitched(SceneType.LevelScene);
        Runner.Advance(0.2);
        // Listening starts last, so what the setup plays does not count. Only the part after the
        // last slash is kept; a name without a slash stays whole, as LastIndexOf then gives -1 and
        // the cut begins at 0.
        Mixer.Started += clip => _started.Add(clip.Name[(clip.Name.LastIndexOf('/') + 1)..]);
    }

    public override void Dispose()
    {
        base.Dispose();
        foreach (var source in _content) Assets.Unmount(source);
        Directory.Delete(_data, true);
    }

    /// <summary>
    /// Hands over a copy and empties the list, so each call tells only what started since the one
    /// before.
    /// </summary>
    string[] Started()
    {
        var started = _started.ToArray();
        _started.Clear();
        return started;
    }

    /// <summary>Some clips are downloadable art.</summary>
    static void LearnBundles()
    {
        var known = false;
        AssetBundleManager.Instance!.Init("d", "d", null, null, _ => known = true);
        // Gives up quietly after 3000 rounds. The test then goes on and names the clips it misses,
        // instead of hanging.
        for (var i = 0; i < 3000 && !known; i++)
        {
            Thread.Sleep(1);
            Step();
        }
    }

    /// <summary>
    /// Finds the events by reflection, so a new public static method on SoundManager is tested
    /// without being listed here. If it sounds only on the map, or needs special arguments, the
    /// lists below must learn its name.
    /// </summary>
    [Fact]
    public void Every_event_that_has_a_sound_has_a_clip()
    {
        string[] texts = ["Combine", "StartTrail", "StartEliminate", "big_1", "big_2", "middle_1", "middle_2", "middle_3", "middle_4", "small_1", "small_2", "small_3", "small_4", "small_5"];
        var silent = new List<string>();
        LearnBundles();
        foreach (var method in typeof(SoundManager).GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly))
        {
            // A body of at most two bytes of IL does nothing but return: an event that is meant to
            // be silent. Accessors of properties and events have special names and are left out
            // too.
            if (method.IsSpecialName || method.GetMethodBody()!.GetILAsByteArray()!.Length <= 2) continue;
            // These steer the manager or need more than a simple value, so they are not events
            // with a sound of their own.
            if (method.Name is "InitInstance" or "OnSceneSwitched" or "StopBGMusic" or "ResumeBGMusic" or "PlaySoundBundle" or "PlayAnimStateSoundEffect") continue;
            SoundManager.OnSceneSwitched(method.Name is "Voice" or "Photo" or "Work" or "EventThing" or "Hammering" or "SpendStar" or "RewardSettles" ? SceneType.MapScene : SceneType.LevelScene);
            Step();
            foreach (var first in Arguments(method, texts))
            {
                // Only the first parameter varies; the others get 0, converted to their type. For
                // a method without parameters the one null from Arguments is never passed on.
                method.Invoke(null, [.. method.GetParameters().Select((p, i) => i == 0 ? first : Convert.ChangeType(0, p.ParameterType))]);
                // Some sounds start late, such as that of Shuffle after more than half a second,
                // so the test waits before it calls a method silent.
                Runner.Advance(1.6);
                if (Started().Length == 0) silent.Add($"{method.Name}({first})");
                // Asking for the music that is already playing starts nothing. Another name in
                // between lets the next method that wants the same music be heard.
                _manager.PlayBGMusic("Nothing", false, true);
            }
        }
        Assert.Equal([], silent);
    }

    static IEnumerable<object?> Arguments(MethodInfo method, string[] texts)
    {
        var type = method.GetParameters().FirstOrDefault()?.ParameterType;
        if (type == null) return [null];
        if (type == typeof(bool)) return [true];
        if (type == typeof(int)) return method.Name == "ElimElement" ? Enumerable.Range(1, 9).Cast<object>() : [1];
        if (method.Name == "Voice") return ["C1", "C3", "C4", "C6", "C7", "C9", "C10", "C16"];
        if (method.Name == "Work") return Cues("Walkers");
        if (method.Name == "EventThing") return [.. Cues("Events"), "duckling", "egg"];
        // The texts with an underscore belong to Combo, and the other methods with a string get
        // those without one. The comparison of two truth values makes both choices at once.
        if (type == typeof(string)) return texts.Where(t => t.Contains('_') == (method.Name == "Combo"));
        // Other enums are tried with every value they have, so a new member without a clip shows
        // up as silent.
        return type == typeof(ElementType) ? [ElementType.EndlessWell, ElementType.PopcornBucket] : Enum.GetValues(type).Cast<object>();
    }

    /// <summary>The sounds that motions ask for.</summary>
    static IEnumerable<string> Cues(string folder, string name = "") =>
        Assets.FindAll<SkeletonData>(folder).Where(s => s.Name.StartsWith($"{folder}/{name}")).SelectMany(static s => s.Animations.Values).SelectMany(static a => a.Cues).Select(static c => c.Name).Distinct();

    /// <summary>What no list of a scene holds is silent there, and nobody notices.</summary>
    [Fact]
    public void Every_sound_is_on_the_list_of_where_it_plays()
    {
        GameConfig.Instance!.Load();
        var clips = Assets.FindAll<Clip>("Sounds").Select(static c => c.Name["Sounds/".Length..]).Where(static c => !c.StartsWith("Commercial_")).ToArray();
        // ToArray matters: Knows asks about the present scene, so the answers must be gathered
        // before the switch to the map below.
        var atLevels = clips.Where(Knows).ToArray();
        // What a won level has brought is shown there.
        string[] brought = [.. Cues("Events", "Pig"), "egg"];
        Assert.Equal([], brought.Select(static c => "Event_" + c).Except(atLevels));

        SoundManager.OnSceneSwitched(SceneType.MapScene);
        Step();
        // A clip may be missing from one scene but not from both: what the levels do not know, the
        // map has to.
        Assert.Equal([], clips.Except(atLevels).Where(c => !Knows(c)));
        // An empty clickSound means that the item has none.
        Assert.Equal([], MapObjectConfig.Current.GetItemKeys().Select(static id => MapObjectConfig.Current.GetItem(id)!.clickSound).Where(c => c != "" && !Knows(c)));

        bool Knows(string clip) => _manager.GetCatchedAudioClip(clip) != null;
    }

    [Fact]
    public void A_clip_starts_at_most_once_in_a_tenth_of_a_second()
    {
        for (var i = 0; i < 12; i++) SoundManager.MoveHit();
        SoundManager.SwapFail();
        // Twelve calls in one moment give one start. The limit counts for each clip by itself, so
        // another clip is still heard.
        Assert.Equal(["Match_Settle", "Swap Pieces Fail Ver 1"], Started());

        Step(5);
        SoundManager.MoveHit();
        Assert.Empty(Started());
        Step(2);
        // Seven steps after the first start the tenth is over. The refused call at five steps has
        // not begun the wait anew, or this one would be refused as well.
        SoundManager.MoveHit();
        Assert.Single(Started());
    }

    /// <summary>
    /// In the second round of each control it is not interactable, so Enter must make no sound. The
    /// toggle is therefore turned once in all and ends up off.
    /// </summary>
    [Fact]
    public void Buttons_and_toggles_are_heard_when_the_player_uses_them()
    {
        var (button, toggle) = (new SceneObject("button").Add<Button>(), new SceneObject("toggle").Add<Toggle>());
        toggle.On = true;
        foreach (var control in new Control[] { button, toggle })
            for (var i = 0; i < 2; i++)
            {
                (control.Interactable, Control.Focused) = (i == 0, control);
                Input.FeedKey(Key.Enter, true);
                // Pressing and letting go take 0.2 seconds together, which keeps the limit of a
                // tenth from swallowing the next control's sound.
                Runner.Advance(0.1);
                Input.FeedKey(Key.Enter, false);
                Runner.Advance(0.1);
            }
        Assert.Equal(["UI_Button_Regular", "UI_Button_Regular"], Started());
        Assert.False(toggle.On);
    }

    [Fact]
    public void Sounds_follow_the_players_switch_also_when_they_were_asked_for_before()
    {
        SoundManager.Shuffle();
        // The sound of Shuffle is still waiting for its time. The switch is looked at when the
        // sound is due and not only when it is asked for.
        Game.User!.SoundEnabled = false;
        Runner.Advance(1);
        SoundManager.MoveHit();
        Assert.Empty(Started());
        Game.User.SoundEnabled = true;
        SoundManager.Shuffle();
        Runner.Advance(0.5);
        Assert.Empty(Started());
        Runner.Advance(0.1);
        Assert.Single(Started());
    }

    [Fact]
    public void The_map_and_the_levels_have_clips_of_their_own()
    {
        SoundManager.SwapFail();
        SoundManager.Hammering();
        Assert.Equal(["Swap Pieces Fail Ver 1"], Started());
        SoundManager.OnSceneSwitched(SceneType.MapScene);
        // The loading scene brings no list of its own: the clips of the map are still known after
        // it, and those of the levels are not.
        SoundManager.OnSceneSwitched(SceneType.LoadingScene);
        Runner.Advance(0.2);
        SoundManager.SwapFail();
        SoundManager.Hammering();
        SoundManager.ButtonOn();
        Assert.Equal(["Hammering Ver 1", "UI_Button_Regular"], Started());
    }

    [Fact]
    public void Music_fades_and_is_not_begun_anew_by_asking_for_it_again()
    {
        SoundManager.PlayMapBGM(MapType.House);
        // Music starts silent and takes one second to reach full volume, so half a second gives
        // 0.5. Asking for it again later neither starts it nor lowers the volume.
        Assert.Equal(0, _manager.GetBGVol());
        Runner.Advance(0.5);
        Assert.Equal(0.5, _manager.GetBGVol(), 0.02);
        Runner.Advance(1);
        SoundManager.PlayMapBGM(MapType.House);
        Assert.Equal(["BGM_map"], Started());
        Assert.Equal(1, _manager.GetBGVol());

        SoundManager.StopBGMusic();
        Runner.Advance(0.75);
        Assert.Equal(0.25, _manager.GetBGVol(), 0.02);
        SoundManager.PlayMapBGM(MapType.House); // in the middle of its fade it comes back, from the beginning
        Assert.Equal(["BGM_map"], Started());
        Runner.Advance(1.1);
        Assert.Equal(1, _manager.GetBGVol());

        SoundManager.StopBGMusic();
        Runner.Advance(1.1);
        // Once faded out the music is really stopped, not just playing at volume 0.
        Assert.False(_manager.bgMusic.Playing);
    }

    [Fact]
    public void Music_that_is_switched_off_stays_off_and_comes_back_with_what_is_due()
    {
        SoundManager.PlayMapBGM(MapType.House);
        Runner.Advance(1.1);
        Game.User!.MusicEnabled = false;
        Runner.Advance(0.5);
        SoundManager.PlayMapBGM(MapType.House);
        Runner.Advance(1);
        Assert.False(_manager.bgMusic.Playing);
        // What is asked for while the music is off is only remembered. Switching it on starts the
        // latest wish at once, without a step, and not the track that was playing before.
        SoundManager.PlaySocialBGM();
        Runner.Advance(1);
        Assert.Equal(["BGM_map"], Started());
        Game.User.MusicEnabled = true;
        Assert.Equal(["Pellwick_Brannock_Social_Loop"], Started());
        Assert.True(_manager.bgMusic.Loop);
    }

    [Fact]
    public void A_jingle_leads_into_the_loop_unless_something_else_is_played()
    {
        // A name without a clip is passed over, so the jingle starts right away. The last name
        // follows when the jingle has run its length, checked from 0.1 seconds before to 0.1
        // after.
        _manager.PlayOrderedBgm("Missing", Jingle, Level);
        Assert.Equal([Jingle], Started());
        Runner.Advance(_manager.bgMusic.Clip!.Length - 0.1);
        Assert.Empty(Started());
        Runner.Advance(0.2);
        Assert.Equal([Level], Started());

        SoundManager.PlayLevelStartMelody();
        Runner.Advance(0.5);
        SoundManager.PlayLevelFailBGM();
        // 20 seconds are enough for the loop of the start melody to begin if it were still
        // waiting. The new music has to cancel it.
        Runner.Advance(20);
        Assert.Equal(["Victory Loop Begin Ver 1", "Defeat"], Started());
    }

    [Fact]
    public void Music_that_returns_during_a_jingle_still_reaches_its_loop_and_no_loop_begins_before_it_returns()
    {
        _manager.PlayOrderedBgm(Jingle, Level);
        Runner.Advance(0.5);
        SoundManager.StopBGMusic();
        // While the music is stopped the loop must not begin, even though the jingle's time runs
        // out.
        Runner.Advance(20);
        Assert.Equal([Jingle], Started());
        SoundManager.ResumeBGMusic();
        Runner.Advance(0.5);
        Game.User!.MusicEnabled = false;
        Runner.Advance(0.5);
        Game.User.MusicEnabled = true;
        Runner.Advance(20);
        // Resuming starts the jingle from its beginning, and so does switching the music off and
        // on. The loop follows only after the last of these.
        Assert.Equal([Jingle, Jingle, Level], Started());
        Assert.True(_manager.bgMusic.Playing);
    }

    /// <summary>
    /// -1 stands for no level at all, which gets the first track. Level 2 has another one, and by
    /// level 31 the turn is back at the first.
    /// </summary>
    [Theory]
    [InlineData(-1, Level)]
    [InlineData(1, Level)]
    [InlineData(2, "Assets/Art/AbResources/Musics/Pellwick_BGM_3_Ver_4.wav")]
    [InlineData(31, Level)]
    public void Levels_take_turns_with_their_music(int level, string music)
    {
        Game.CurrLevelStatus = level < 0 ? null : new(Game.User!, level, LevelGroupType.Main);
        Assert.Equal(music, _manager.CurLevelBgMusic);
    }

    [Fact]
    public void An_animators_state_is_heard_each_time_that_it_is_entered()
    {
        var door = new SceneObject("door");
        var animator = door.Add<Animator>();
        animator.States.AddRange([new() { Name = "Closed" }, new() { Name = "Open" }]);
        var check = door.Add<AnimStateCheck>();
        (check.state, check.sfxTime, check.sfxName) = ("Open", 0.25f, "UI_Button_Regular");
        Runner.Advance(1);
        Assert.Empty(Started());
        for (var i = 0; i < 2; i++)
        {
            // In the second round the animator is already in "Open", and playing the state again
            // still counts as entering it. The sound comes at 0.25 seconds: silent at 0.2, and
            // heard only once while the state lasts.
            animator.Play("Open");
            Runner.Advance(0.2);
            Assert.Empty(Started());
            Runner.Advance(1);
            Assert.Single(Started());
        }
    }

    [Fact]
    public void An_animation_has_its_sound_from_the_table()
    {
        GameConfig.Instance!.Load();
        Runner.Advance(2);
        AnimSoundConfig.Instance.PlayAnimSound("OpenGift");
        // This name brings no sound and must pass without an error. The other clip starts in the
        // call itself, so no time needs to pass.
        AnimSoundConfig.Instance.PlayAnimSound("Sleep");
        Assert.Equal(["VFX_OpenGiftBox"], Started());
    }
}
