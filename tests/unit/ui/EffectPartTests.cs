/*
 * Checks single effect components on bare objects, without content or a canvas. A test builds what
 * the component needs, steps frames or advances time, and reads position, angle, size or activity.
 * Angles are degrees around Z that start at up and grow to the left, so left is 90 and right is
 * 270. Where several floats are compared at once, a lambda adds up their differences and allows a
 * small tolerance.
 */
using Brisklume;
using WqKit;

namespace UiTests;

/// <summary>The small components that effects are made of.</summary>
public class EffectPartTests : StageTest
{
    [Theory]
    [InlineData(0, 5, 0)]
    [InlineData(5, 0, 270)]
    [InlineData(-5, 0, 90)]
    public void Beams_and_flyers_point_where_they_go(float x, float y, float degrees)
    {
        var ray = LaserRay.CreateRender(null, default, new(x, y, 0), 2, new SceneObject("ray"), null);
        Assert.Equal(degrees, ray.LocalAngles.Z, 0.01f);

        var flyer = new SceneObject("flyer").Add<RotionController>().Object;
        // The flyer learns its direction from its movement, so it needs one step at the old place
        // before it is moved.
        Step();
        flyer.Position = new(x, y, 0);
        Step();
        Assert.Equal(degrees, flyer.LocalAngles.Z, 0.01f);
    }

    [Fact]
    public void A_beam_grows_to_its_target_and_follows_it()
    {
        var target = new SceneObject("target") { Position = new(0, 6, 0) };
        var o = new SceneObject("ray");
        var beam = o.Add<Particles>();
        var ray = LaserRay.CreateRender(null, default, new(0, 3, 0), 1, o, target).Get<LaserRay>()!;
        Step(30);
        // Half of the way has passed, so the length is 6 * 1.12 / 0.6 / 2 = 5.6. The 6 is the
        // distance to the target object, which counts instead of the given point at 3.
        Assert.Equal(6 * 1.12f / 0.6f / 2, beam.Length, 0.01f);
        target.Position = new(-3, 0, 0);
        // At full progress the beam has its whole length for the new distance of 3, again 5.6, and
        // has turned to the left.
        ray.Progress = 1;
        Step();
        Assert.Equal((3 * 1.12f / 0.6f, 90), (beam.Length, o.LocalAngles.Z), (a, b) => MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < 0.01f);
    }

    [Fact]
    public void A_trail_bows_on_its_way()
    {
        var o = new SceneObject("thing");
        Trail.CreateRender(null, default, new(4, 0, 0), o);
        Step(19);
        // The middle of the straight way would be (2, 0), so the trail is one unit off to the side
        // there.
        Assert.Equal(new(2, 1, 0), o.LocalPosition, (a, b) => Vector3.Distance(a, b) < 0.1f);
        Step(18);
        // The variable still holds a reference; the comparison of SceneObject itself reports that
        // the object is destroyed.
        Assert.True(o == null);
    }

    [Fact]
    public void A_shaken_camera_comes_back_to_where_it_belongs()
    {
        var camera = new SceneObject("camera") { Position = new(1, 2, -10) }.Add<Camera>();
        var shake = new SceneObject("shake").Add<CameraShake>();
        // Both curves peak at 0.2 seconds: X goes from 1 by 2 to 3, and the size from 5.4 by 0.5
        // to 5.9.
        shake.Shakes = [new() { animX = new(new(0, 0), new(0.2f, 1), new(0.4f, 0)), CameraSize = new(new(0, 0), new(0.2f, 1)), distanceX = 2, sizeOffset = 0.5f }];
        Step();
        // There is one shake in the list, so index 1 names none and the call must do no harm to
        // the next.
        CameraShake.Current!.StartShake(1);
        CameraShake.Current.StartShake(0);
        Step(12);
        Assert.Equal((3, 5.9f), (camera.Object.Position.X, camera.Size), (a, b) => MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < 0.1f);
        // Somebody else shows another place meanwhile.
        camera.Object.Position = new(7, 2, -10);
        // The shake is over by now. It must give back the size but leave the camera where it was
        // moved meanwhile, not return it to its old place.
        Step(14);
        Assert.Equal((new(7, 2, -10), 5.4f), (camera.Object.Position, camera.Size));
    }

    [Fact]
    public void Everything_below_is_lifted_but_what_has_a_place_of_its_own()
    {
        var top = new SceneObject("top");
        var (low, own) = (new SceneObject("low", top).Add<Sprite>(), new SceneObject("own", top).Add<Sprite>());
        low.Order = 3;
        own.Object.Add<SortingLayerHelper>().SortingLayerName = "Grid";
        top.Add<SortingLayerHelper>().SortingLayerName = "UI";
        Step();
        // The layer passes down to low, which keeps its order of 3, but stops at the object with a
        // helper of its own.
        Assert.Equal(("UI", 3, "Grid"), (low.SortingLayer, low.Order, own.SortingLayer));
    }

    [Fact]
    public void An_effect_hides_itself_when_it_is_over_and_can_be_shown_again()
    {
        var observer = new SceneObject("effect").Add<ParticleHideObserver>();
        var sparks = new SceneObject("sparks", observer.Object).Add<Particles>();
        (sparks.Duration, sparks.Bursts) = (0.1f, [new()]);
        var ended = 0;
        observer.endDelegate += _ => ended++;
        // The second round shows that the observer can start again after it has switched its
        // object off, and that each round reports its end once.
        for (var times = 1; times <= 2; times++)
        {
            observer.ShowEffect();
            Runner.Advance(0.9);
            // The sparks are emitted for 0.1 seconds, but the effect is still on at 0.9, since it
            // must not vanish with sparks in the air.
            Assert.True(observer.Object.Active);
            Runner.Advance(1.2);
            Assert.Equal((false, times), (observer.Object.Active, ended));
        }
    }
}
