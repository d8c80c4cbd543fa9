/*
 * Runs the game from its first scene on mounted content and drives it with fed keys, touches and
 * stepped frames. The constructor loads the scene but steps no frame, so a test decides how far
 * the start has got when it acts. Tests that need the play button run WaitForPlay first, which
 * steps until Launcher.active is set. Dispose lets the base class clean up while the content is
 * still mounted, then unmounts it.
 */
using Brisklume;

namespace StartupTests;

/// <summary>The game as it starts, up to the offer to play.</summary>
public class StartScreenTests : StageTest
{
    readonly IAssetSource[] _content;

    public StartScreenTests()
    {
        _content = Assets.MountContent();
        Scenes.BuildOrder = [Boot.FirstScene, nameof(SceneType.LauncherScene)];
        Scenes.Load(Boot.FirstScene);
    }

    public override void Dispose()
    {
        base.Dispose();
        foreach (var source in _content) Assets.Unmount(source);
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// The key is down for one step. With steps at 0 the release is fed but no further frame is
    /// run.
    /// </summary>
    static void Press(Key key, int steps = 60)
    {
        Input.FeedKey(key, true);
        Step();
        Input.FeedKey(key, false);
        Step(steps);
    }

    /// <summary>
    /// Looked up anew at each access, so null means that no such box lies in the layer at that
    /// moment.
    /// </summary>
    static GameQuitComfirmBox? Question => UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<GameQuitComfirmBox>();

    static void WaitForPlay()
    {
        // The limit turns a start that hangs into a failing assertion in the test instead of an
        // endless loop.
        for (var i = 0; i < 1000 && !Launcher.active; i++) Step();
    }

    [Fact]
    public void A_double_click_is_one_and_a_second_finger_waits()
    {
        Step(5);
        var clicks = "";
        var canvas = new SceneObject("canvas").Add<Canvas>();
        // The high order puts the two test buttons above what the starting scene draws.
        canvas.Order = 1000;
        foreach (var (name, x) in new[] { ("a", 0f), ("b", 200f) })
        {
            var button = new SceneObject(name, canvas.Object);
            button.Rect!.At = new(x, 0);
            button.Add<Image>();
            PointerListener.Of(button).Clicked += o => clicks += o.Name;
        }
        Step();
        void Touch(int finger, TouchPhase phase, float x)
        {
            // x counts from the middle of the screen, so 0 hits button a and 200 hits button b.
            Input.FeedTouch(finger, phase, new Vector2(Screen.Width, Screen.Height) / 2 + new Vector2(x, 0));
            Step();
        }

        // The second round follows within a few frames, as in a double click. Finger 1 goes down
        // and up while finger 0 is held, so b gets no click, and a gets one for both rounds.
        for (var i = 0; i < 2; i++)
        {
            Touch(0, TouchPhase.Began, 0);
            Touch(1, TouchPhase.Began, 200);
            Touch(1, TouchPhase.Ended, 200);
            Touch(0, TouchPhase.Ended, 0);
        }
        Assert.Equal("a", clicks);
    }

    [Fact]
    public void Escape_asks_before_the_game_ends()
    {
        var quits = 0;
        Runner.QuitRequested += () => quits++;
        // A back key during loading must not leave a question behind for the moment when play is
        // offered.
        Press(Key.Back, 0);
        WaitForPlay();
        Assert.Null(Question);

        foreach (var answer in new[] { Key.Back, Key.Enter })
        {
            Press(Key.Back);
            Assert.False(Question!.IsShowingOrHiding);
            Press(answer);
            Assert.Null(Question);
        }
        Press(Key.Back);
        Question!.Object.Find<Button>("Panel/Buttons/Leave")!.Click();
        // One quit in total also shows that neither Back nor Enter on the question had asked for
        // the end.
        Assert.Equal((1, false), (quits, GameManager.GameIsActive));
    }

    [Fact]
    public void Boxes_go_along_to_the_map()
    {
        WaitForPlay();
        Runner.Advance(4);
        PromptInfo.Current!.ShowPrompt("on the way", 60);
        GameConfig.Instance!.enableTutor = false;
        Pointers.Click(Scenes.FindObject("PlayButton")!);
        Runner.Advance(2);
        Assert.True(GameManager.Instance!.isMapScene);
        // The same prompt object now hangs below the canvas of the map, so it was carried over and
        // not lost with the old scene.
        Assert.Equal("/UI/Info", "/" + PromptInfo.Current.Object.Parent!.Path);
        Press(Key.Back);
        Assert.False(Question!.IsShowingOrHiding);
        Press(Key.Back);
        Assert.Null(Question);
    }
}
