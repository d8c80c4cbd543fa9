/*
 * Checks helpers for directions, positions, children and alpha, and the components that play
 * skeleton animations. NewPuppet makes skeletons from the data shared with SkeletonTests, so the
 * times used here depend on the lengths of its "wave" and "walk". The tests build small trees of
 * objects, act on them and look at once or after moving the clock.
 */
using StageTests;
using WqKit;

namespace FrameworkTests;

public class SceneTests : StageTest
{
    [Fact]
    public void Directions_are_numbers_and_steps()
    {
        for (var number = 1; number <= 8; number++)
        {
            var (direction, step) = (DirectionUtil.intToDir(number), DirectionUtil.intToV2(number));
            Assert.Equal(number, DirectionUtil.v2ToInt(step));
            Assert.Equal(-step, DirectionUtil.dirToV2(DirectionUtil.GetOppositeDiretion(direction)));
            // Names put the horizontal part first: a step of (-1, 1) must be LeftUp. This also
            // fixes that a positive Y is up.
            Assert.Equal(direction, Enum.Parse<Direction>((step.X < 0 ? "Left" : step.X > 0 ? "Right" : "") + (step.Y < 0 ? "Down" : step.Y > 0 ? "Up" : "")));
        }
        Assert.Equal((Direction.None, Direction.None), (DirectionUtil.intToDir(9), DirectionUtil.GetOppositeDiretion((Direction)9)));
        Assert.Equal(Direction.Right, DirectionUtil.v2ToDir(new(1, 0.000005f)));
        // Vectors are compared with the unit steps and not normalised: an error of 0.000005
        // passes, 0.00002 does not, and neither does a length of 2.
        Assert.Equal((Direction.None, Direction.None), (DirectionUtil.v2ToDir(new(1, 0.00002f)), DirectionUtil.v2ToDir(new(2, 0))));
        // Opposite directions lie on the same line.
        Assert.True(DirectionUtil.isSameLine(Direction.None, Direction.None) && DirectionUtil.isSameLine(Direction.LeftUp, Direction.RightDown));
        Assert.False(DirectionUtil.isSameLine(Direction.Up, Direction.Left));
    }

    [Fact]
    public void Positions_change_in_parts_here_or_in_the_world()
    {
        var parent = new SceneObject("parent") { LocalPosition = new(10, 0, 0) };
        var (a, b) = (new SceneObject("a", parent) { LocalPosition = new(1, 2, 3) }, new SceneObject("b") { LocalPosition = new(4, 5, 6) });
        TransformUtil.SwapPositionXY(a, b, local: false);
        // In the world a starts at (11, 2, 3) because of its parent. X and Y are exchanged there
        // and each object keeps its Z.
        Assert.Equal((new Vector3(4, 5, 3), new Vector3(11, 2, 6)), (a.Position, b.Position));
        TransformUtil.SetPositionX(a, 0, local: false);
        TransformUtil.AddPositionXY(a, 1, 1);
        // World X 0 is local -10 below the parent; adding 1 gives -9, and Y goes from 5 to 6.
        Assert.Equal(new Vector3(-9, 6, 3), a.LocalPosition);
    }

    sealed class Waking : Component
    {
        public static int Count;
        protected override void OnCreate() => Count++;
    }

    [Fact]
    public void Children_are_found_and_removed()
    {
        var root = new SceneObject("root");
        var deep = new SceneObject("x", new SceneObject("first", root));
        var near = new SceneObject("x", root);
        // The nearer match wins, although the deep one sits under an earlier child.
        Assert.Same(near, TransformUtil.FindSubChild(root, "x"));
        root.SetActive(false);
        Assert.Same(deep, TransformUtil.Find("root/first/x"));
        Assert.Same(root, TransformUtil.Find("root"));
        // A path starts at a root object, so a child's name alone finds nothing. Inactive objects
        // are found.
        Assert.Null(TransformUtil.Find("x"));

        deep.Add<Waking>();
        TransformUtil.RemovePartChildren(root, [near]);
        Assert.Equal([near], root.Children);
        Step();
        // The component sits in an inactive tree; taking its branch out must not wake it on the
        // way to destruction.
        Assert.True(deep.Destroyed && Waking.Count == 0);
    }

    [Fact]
    public void Only_the_outermost_group_fades()
    {
        var outer = new SceneObject("outer").Add<Group>();
        var inner = new SceneObject("inner", outer.Object).Add<Group>();
        var sprite = inner.Object.Add<Sprite>();
        outer.Object.SetAlpha(0.5f);
        // The sprite's own colour is set as well, while the inner group is passed over.
        Assert.Equal((0.5f, 1, 0.5f), (outer.Alpha, inner.Alpha, sprite.Color.A));
    }

    static Skeleton NewPuppet(SceneObject? parent = null)
    {
        var skeleton = new SceneObject("puppet", parent).Add<Skeleton>();
        skeleton.Data = SkeletonTests.NewData();
        return skeleton;
    }

    [Fact]
    public void Skeletons_below_an_object_begin_together_at_a_moment_of_choice()
    {
        var root = new SceneObject("root");
        Skeleton[] all = [NewPuppet(root), NewPuppet(root)];
        root.InitSpineAnim("blue", "wave", true);
        // Letting "wave" run first shows that "walk" begins at the moment given, not where the old
        // animation was.
        Step(9);
        root.ShowSpineAnim("walk", false, 0.5f);
        // The bone is read without another step, so the pose must already be applied.
        foreach (var skeleton in all)
            Assert.Equal(("blue", "walk", 3f), (skeleton.Skin, skeleton.Current()!.Animation, skeleton.Bone("body")!.Value.Position.X));
    }

    [Fact]
    public void An_object_goes_when_its_animation_or_its_particles_end()
    {
        var shown = NewPuppet().Object;
        shown.SetActive(false);
        shown.Add<SpineHideObserver>().ShowAnimation("wave");
        var (played, empty) = (NewPuppet().Object, new SceneObject("empty"));
        played.Add<SpineDestroyer>().animationName = "walk";
        empty.Add<ParticleDestroyer>();
        Runner.Advance(0.45);
        Assert.True(shown.Active && played.Active && empty.Active);
        Runner.Advance(0.1);
        // "wave" ends between 0.45 and 0.55 seconds and its object is merely hidden; "walk" is
        // still running.
        Assert.False(shown.Active || shown.Destroyed || played.Destroyed);
        Runner.Advance(0.5);
        // An object without any particles counts as finished and is removed too.
        Assert.True(played.Destroyed && empty.Destroyed);
    }

    [Fact]
    public void An_animator_passes_from_state_to_state()
    {
        var template = SceneObject.NewTemplate("character");
        template.Add<Skeleton>().Data = SkeletonTests.NewData();
        template.Add<Animator>().States = [new() { Name = "pose", Loop = true }, new() { Name = "wave", Next = "walk", Mix = 0.2f }, new() { Name = "walk", Loop = true }];
        var animator = template.Clone().Get<Animator>()!;
        string? Doing() => animator.GetEffectiveAnimatorStateInfo()?.Name;

        Step();
        Assert.Equal("pose", Doing());
        animator.Play("wave", 0.1f);
        // During a mix the effective state is the one being entered, while Current remains the one
        // being left.
        Assert.Equal(("wave", "pose"), (Doing(), animator.Current!.Name));
        // An unknown state is ignored and "wave" goes on.
        animator.Play("dance");
        Runner.Advance(0.45);
        Assert.Equal(("wave", "wave"), (Doing(), animator.Current!.Name));
        Runner.Advance(0.1);
        // "wave" has ended and mixes into its Next for 0.2 seconds, so the two differ again.
        Assert.Equal(("walk", "wave"), (Doing(), animator.Current!.Name));
        Runner.Advance(3);
        Assert.Equal(("walk", "walk"), (animator.Current!.Name, animator.Get<Skeleton>()!.Current()!.Animation));
    }
}
