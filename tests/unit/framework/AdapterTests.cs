/*
 * Checks how screen size and touches are turned into what the game sees: the camera's view of the
 * world, the touches on a collider, and clicks on canvas buttons. Settings are made on templates
 * and the clones are tested, so a clone has its values from the start. Touch feeds one change of a
 * finger and steps one frame, and the handlers collect what they are told for comparison. A test's
 * order of touches matters, since each depends on which fingers are still down.
 */
using WqKit;

namespace FrameworkTests;

public class AdapterTests : StageTest
{
    /// <summary>A design of 720 x 1280 on different screens; what is seen of the world, and the side by which a canvas is fitted.</summary>
    [Theory]
    [InlineData(1080, 2340, 5.9077f, 12.8f, 1), InlineData(1536, 2048, 7.2f, 9.6f, 0), InlineData(2340, 1080, 12.8f, 7.2f, 0)]
    public void The_camera_shows_the_whole_design(int width, int height, float seenWidth, float seenHeight, float match)
    {
        var template = SceneObject.NewTemplate("camera");
        template.Add<Camera>();
        var canvas = SceneObject.NewTemplate("canvas", template).Add<Canvas>();
        var adapter = template.Add<CameraAdapter>();
        (adapter.designWidth, adapter.designHeight, adapter.canvasScaler) = (720, 1280, canvas);
        adapter = template.Clone().Get<CameraAdapter>()!;

        Camera? told = null;
        // Must be registered before the resize, which raises the event.
        EventManager.RegisterEvent<Camera>(CameraAdapter.CAMERA_ADAPTOR_SIZE_CHANGED, camera => told = camera);
        Screen.Resize(width, height);
        Assert.Same(adapter.Get<Camera>(), told);
        // A height of 1280 is 12.8 in the world. On 1080 x 2340 the width follows from it: 12.8 *
        // 1080 / 2340 = 5.9077. The camera's Size is half the height seen.
        Assert.Equal((seenWidth, seenHeight, seenHeight / 2), (adapter.cameraSize.X, adapter.cameraSize.Y, told!.Size), (a, b) =>
            MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) + MathF.Abs(a.Item3 - b.Item3) < 0.001f);
        Assert.Equal(match, adapter.canvasScaler!.Match);
    }

    /// <summary>
    /// Here x counts from 960, the middle of a screen 1920 wide. The step gives each change its own
    /// frame.
    /// </summary>
    static void Touch(int finger, TouchPhase phase, float x)
    {
        Input.FeedTouch(finger, phase, new(960 + x, 540));
        Step();
    }

    [Fact]
    public void A_touch_area_follows_the_last_finger_that_came()
    {
        new SceneObject("camera") { LocalPosition = new(0, 0, -10) }.Add<Camera>();
        var board = new SceneObject("board") { LocalPosition = new(1, 0, 0) };
        board.Add<BoxCollider>().Size = new(4, 4, 0);
        var told = new List<string>();
        var area = board.Add<TouchSimulator>();
        area.RegisterEventHandler(Tell("began"), Tell("moved"), Tell("ended"), Tell("held"));
        // Positions are told relative to the board, rounded to whole units. The board lies at 1
        // and 100 pixels are about one unit, so a touch at 200 is told as 1.
        Action<Vector2> Tell(string what) => at => told.Add($"{what} {(int)MathF.Round(at.X)}");
        // Compares all that was told since the last call, then forgets it; without arguments it
        // demands silence.
        void Told(params string[] expected)
        {
            Assert.Equal(expected, told);
            told.Clear();
        }

        // A finger that comes down beside the board is ignored even when it slides onto it.
        Touch(0, TouchPhase.Began, -300);
        Touch(0, TouchPhase.Moved, 100);
        Told();
        Touch(1, TouchPhase.Began, 100);
        Touch(1, TouchPhase.Moved, 200);
        Touch(2, TouchPhase.Began, 0);
        // Finger 2 has taken over by now, so the end of finger 1 is not told a second time.
        Touch(1, TouchPhase.Ended, 200);
        Told("began 0", "moved 1", "ended 1", "began -1");
        Runner.Advance(2);
        Told("held -1");
        // Leaving the board ends the touch at its last place on it, and coming back doesn't begin
        // a new one.
        Touch(2, TouchPhase.Moved, -300);
        Touch(2, TouchPhase.Moved, 100);
        Told("ended -1");
        Touch(3, TouchPhase.Began, 200);
        area.CancelTouch();
        // CancelTouch has told the end already; lifting the finger adds nothing.
        Touch(3, TouchPhase.Ended, 200);
        Told("began 1", "ended 1");

        // An image on a canvas lies over the board and keeps the touch from it.
        new SceneObject("button", new SceneObject("canvas").Add<Canvas>().Object).Add<Image>();
        Step();
        Touch(4, TouchPhase.Began, 0);
        Told();
    }

    [Fact]
    public void Where_one_finger_must_do_the_others_wait_and_double_clicks_count_once()
    {
        new SceneObject("camera") { LocalPosition = new(0, 0, -50) }.Add<Camera>();
        var canvas = new SceneObject("canvas").Add<Canvas>().Object;
        var told = "";
        foreach (var (name, x) in new[] { ("a", 0), ("b", 200) })
        {
            var button = new SceneObject(name, canvas);
            button.Rect!.At = new(x, 0);
            button.Add<Image>();
            PointerListener.Of(button).Clicked += o => told += o.Name;
        }
        var template = SceneObject.NewTemplate("input");
        var module = template.Add<WqStandaloneInputModule>();
        // The switch is found by its name and set on the template before the clone is made.
        Assert.True(AuthoredMembers.Of(module.GetType()).TryFind("multiTouchEnabled", out var several));
        several.Set(module, false);
        var input = template.Clone();
        void Tap(int finger, float x)
        {
            Touch(finger, TouchPhase.Began, x);
            Touch(finger, TouchPhase.Ended, x);
        }

        Touch(1, TouchPhase.Began, 0);
        // Finger 1 is still down on a, so this tap on b is lost.
        Tap(2, 200);
        Touch(1, TouchPhase.Ended, 0);
        // Too soon after the first click on a to count. The next tap does count, as it hits
        // another button.
        Tap(1, 0);
        Tap(2, 200);
        Assert.Equal("ab", told);
        Runner.Advance(0.25);
        Tap(1, 200);
        // Without the module, the quick second tap on b counts as well, hence the third b.
        input.DestroyNow();
        Tap(1, 200);
        Assert.Equal("abbb", told);
    }
}
