/*
 * Checks actions that move, turn, scale and resize objects. Shape and end points are tested by
 * starting an action by hand and setting its progress; timing is tested by running it on the
 * object and stepping frames. The object starts at (1, 2, 0) under a parent shifted by 5 in Z, so
 * local and world results differ.
 */
using WqKit;

namespace FrameworkTests;

public class TransformActionTests : StageTest
{
    readonly SceneObject _o;

    public TransformActionTests() => _o = new("o", new SceneObject("parent") { LocalPosition = new(0, 0, 5) }) { LocalPosition = new(1, 2, 0) };

    static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"{expected} {actual}");

    [Fact]
    public void Offsets_keep_what_else_moves_the_object_and_places_do_not()
    {
        var end = new Vector3(11, 2, 0);
        // Each case is nudged by one in Y halfway. Actions that add offsets keep the nudge, even
        // jumps and curves given an end point; a plain move to a place overrides it.
        var cases = new (WqFiniteTimeAction Action, Vector3 End)[]
        {
            (new WqMoveBy(1, new(10, 0, 0)), end + Vector3.UnitY),
            (new WqJumpBy(1, new(10, 0, 0), 5, 2), end + Vector3.UnitY),
            (new WqJumpTo(1, end, 5, 2), end + Vector3.UnitY),
            (new WqBezierBy(1, new(Vector3.UnitY, Vector3.UnitY, new(10, 0, 0))), end + Vector3.UnitY),
            (new WqBezierTo(1, new(Vector3.UnitY, Vector3.UnitY, end)), end + Vector3.UnitY),
            (new WqMoveTo(1, end), end),
            (new WqMoveTo(1, end + new Vector3(0, 0, 5), true), end),
        };
        foreach (var (action, expected) in cases)
        {
            // Every case needs the same start, since the previous one left the object elsewhere.
            _o.LocalPosition = new(1, 2, 0);
            var state = action.StartAction(_o);
            state.Update(0);
            Near(new(1, 2, 0), _o.LocalPosition);
            state.Update(0.5f);
            _o.LocalPosition += Vector3.UnitY;
            state.Update(1);
            Near(expected, _o.LocalPosition);
        }
    }

    [Fact]
    public void Paths_have_their_shape()
    {
        var jump = new WqJumpBy(1, default, 50, 2).StartAction(_o);
        // Two jumps share the time, so the peaks of 50 are at 0.25 and 0.75, with a landing
        // between them.
        foreach (var (time, height) in new[] { (0.25f, 50), (0.5f, 0), (0.75f, 50), (1, 0) })
        {
            jump.Update(time);
            Near(new(1, 2 + height, 0), _o.LocalPosition);
        }
        new WqBezierBy(1, new(new(0, 4, 0), new(4, 4, 0), new(4, 0, 0))).StartAction(_o).Update(0.5f);
        // The points are offsets from the start. At 0.5 the curve gives X (3 * 4 + 4) / 8 = 2 and
        // Y (3 * 4 + 3 * 4) / 8 = 3, added to (1, 2).
        Near(new(3, 5, 0), _o.LocalPosition);
        var (a, b) = (Vector3.UnitX, Vector3.UnitY);
        // The curve runs from the second point to the third; the outer two just bend it.
        Near(a, WqSplineMath.WqCardinalSplineAt(-a, a, b, -b, 0.5f, 0));
        Near(b, WqSplineMath.WqCardinalSplineAt(-a, a, b, -b, 0.5f, 1));
        // A tension of 2 has the same effect as 1.
        Assert.Equal(WqSplineMath.WqCardinalSplineAt(-a, a, b, -b, 2, 0.3f), WqSplineMath.WqCardinalSplineAt(-a, a, b, -b, 1, 0.3f));
    }

    [Fact]
    public void Reversed_actions_undo_or_refuse()
    {
        _o.LocalScale = new(1, 2, 3);
        foreach (var action in new WqFiniteTimeAction[]
        {
            new WqMoveBy(1, Vector3.One), new WqJumpBy(1, Vector3.One, 3, 1), new WqScaleBy(1, 2, 4, 8), new WqRotateBy(1, 0, 0, 40),
            new WqBezierBy(1, new(new(0, 4, 0), new(4, 4, 0), new(4, 0, 0))),
        })
        {
            action.StartAction(_o).Update(1);
            action.Reverse()!.StartAction(_o).Update(1);
            Near(new(1, 2, 0), _o.LocalPosition);
            Near(new(1, 2, 3), _o.LocalScale);
            Near(default, _o.LocalAngles);
        }
        // Actions towards a target differ in reverse: this one gives an offset move, the next
        // throws, and the last reports an error and returns null.
        Assert.IsType<WqMoveBy>(new WqMoveTo(1, Vector3.One).Reverse());
        Assert.Throws<NotImplementedException>(() => new WqScaleTo(1, 2).Reverse());
        Assert.Null(new WqUISizeChangeTo(1, default).Reverse());
        Assert.Equal(["not support"], Errors);
    }

    [Fact]
    public void Orbits_run_by_their_own_clock()
    {
        _o.RunAction(new WqEaseQuadIn(new WqRotateRoundTo(1, 2, new(1, 1, 0), 0, 180)));
        Step(31);
        // 31 steps are 30 frames of progress, because the first one starts at 0. That is 90 of 180
        // degrees, so 2 above the centre (1, 1); the ease would have given 45, but is not
        // followed.
        Near(new(1, 3, 0), _o.LocalPosition);
        Near(new(0, 0, 90), _o.LocalAngles);

        // The radius shrinks from 4 to 2 and then swings back by 22.5 % of the difference.
        _o.StopAllActions();
        _o.RunAction(new WqRotateMoveRoundTo(1, 2, 4, default, 0, 360));
        Step(51);
        Assert.Equal(2, _o.LocalPosition.Length(), 0.05f);
        Step(9);
        Assert.Equal(2.4f, _o.LocalPosition.Length(), 0.1f);

        _o.RunAction(new WqRotateToTest(0.5f, new(0, 0, 270)));
        // A duration of zero must go straight to the end angle: 90 degrees at radius 1 is (0, 1,
        // 0).
        _o.RunAction(new WqRotateRoundTo(0, 1, default, 0, 90));
        Step(40);
        Near(new(0, 1, 0), _o.LocalPosition);
    }

    [Fact]
    public void Rectangles_cameras_and_places_change()
    {
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Size = 4;
        var owner = new SceneObject("ui");
        owner.AddRect().At = new(10, 10);
        owner.RunAction(new WqSpawn(new WqUIAnchorPositionChangeTo(0.5f, new(30, 50)), new WqUISizeChangeTo(0.5f, new(200, 300)),
            new WqCameraOSizeChangeTo(0.5f, 8, camera)));
        // 15 frames of progress are half of 0.5 seconds, so each value stands midway, such as 6
        // between 4 and 8 for the camera.
        Step(16);
        Assert.True(Vector2.Distance(new(20, 30), owner.Rect!.At) < 0.01f);
        Assert.True(Vector2.Distance(new(150, 200), owner.Rect.SizeDelta) < 0.01f);
        Assert.Equal(6, camera.Size, 0.01f);
        // This object has no rectangle, and the action must pass without throwing.
        new WqUISizeChangeTo(1, default).StartAction(_o).Update(1);

        new WqPlace(3, 4, 5).StartAction(_o);
        Near(new(3, 4, 5), _o.LocalPosition);
        new WqPlace(new(3, 4, 5), true).StartAction(_o);
        // Placed in the world at Z 5, the object has local Z 0 below its parent. Both placements
        // happen on starting, without an update.
        Near(new(3, 4, 0), _o.LocalPosition);
    }
}
