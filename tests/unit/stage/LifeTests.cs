/*
 * Checks the life of scene objects and their components: the order of callbacks, cloning, changes
 * to the tree from inside a callback, routines, and placement below odd parents. Probes write each
 * callback into a shared static list, which Taken reads and empties, so an assertion sees just
 * what happened since the last one. A test can also leave a deed under "name.callback", which the
 * probe carries out when it gets there. Trees are mostly built as templates, which call nothing
 * until they are cloned, and Step then moves time on.
 */
using System.Collections;

namespace StageTests;

public class LifeTests : StageTest
{
    /// <summary>
    /// Static, since probes that come from cloning have no way to the test instance. Entries read
    /// "object.callback", such as "a.enable".
    /// </summary>
    static readonly List<string> Calls = [];

    /// <summary>What a <see cref="Probe"/> does in a callback, once.</summary>
    static readonly Dictionary<string, Action<SceneObject>> Deeds = [];

    /// <summary>
    /// The test framework makes a new instance for each case, so this empties the static state that
    /// the case before has left.
    /// </summary>
    public LifeTests()
    {
        Calls.Clear();
        Deeds.Clear();
    }

    /// <summary>
    /// Besides logging, it carries one field of each kind that cloning has to treat: a reference, a
    /// list, tuples in an array, a nested object, a private value, a runtime value and a
    /// dictionary.
    /// </summary>
    class Probe : Component
    {
        public Probe? other;
        public List<Probe> others = [];
        public (Probe Whom, int Much)[] loves = [];
        public Plain plain = new();
        [Runtime] public int seen;
        [Authored] int _secret;

        public int Secret { get => _secret; set => _secret = value; }

        public Dictionary<int, int> own = [];

        /// <summary>
        /// Logs first and acts afterwards, so what a deed sets off stands behind its cause in the
        /// list. The deed is taken out before it runs; a callback that comes round again by its own
        /// doing finds nothing and can't recurse.
        /// </summary>
        void Say(string what)
        {
            var call = $"{Object.Name}.{what}";
            Calls.Add(call);
            if (Deeds.Remove(call, out var deed)) deed(Object);
        }

        protected override void OnCreate() => Say("create");
        protected override void OnEnable() => Say("enable");
        protected override void OnStart() => Say("start");
        protected override void OnUpdate() => Say("update");
        protected override void OnLateUpdate() => Say("late");
        protected override void OnDisable() => Say("disable");
        protected override void OnDestroy() => Say("destroy");
    }

    [Authored]
    public class Plain
    {
        public int number = 1;
    }

    sealed class Failing : Component
    {
        protected override void OnUpdate() => throw new InvalidOperationException("on purpose");
    }

    static string Taken()
    {
        var all = string.Join(" ", Calls);
        Calls.Clear();
        return all;
    }

    [Fact]
    public void A_component_lives_in_the_documented_order()
    {
        // The tree is a with the children b and c, where c is asleep from the start.
        var template = SceneObject.NewTemplate("a");
        template.Add<Probe>();
        SceneObject.NewTemplate("b", template).Add<Probe>();
        var sleeper = SceneObject.NewTemplate("c", template);
        sleeper.Add<Probe>();
        sleeper.SetActive(false);
        Assert.Equal("", Taken());

        var a = template.Clone();
        // Creation goes through the whole tree before anything is enabled. The sleeping c gets
        // neither call until it is woken.
        Assert.Equal("a.create b.create a.enable b.enable", Taken());
        Step();
        Assert.Equal("a.start b.start a.update b.update a.late b.late", Taken());
        a.Find("c")!.SetActive(true);
        // Waking creates and enables at once, while the start waits for the next step.
        Assert.Equal("c.create c.enable", Taken());
        a.Get<Probe>()!.Enabled = false;
        Step();
        Assert.Equal("a.disable c.start b.update c.update b.late c.late", Taken());
        a.Destroy();
        // Destroy only marks: until the step ends a isn't equal to null and its children still
        // update. Then all are disabled before any is destroyed, the last child first. There is no
        // "a.disable", as that probe was switched off before.
        Assert.False(a == null);
        Step();
        Assert.True(a == null);
        Assert.Null(a.Alive());
        Assert.Equal("b.update c.update b.late c.late c.disable b.disable c.destroy b.destroy a.destroy", Taken());
    }

    [Fact]
    public void A_clone_has_its_own_values_and_points_into_itself()
    {
        var template = SceneObject.NewTemplate("a");
        var (top, below) = (template.Add<Probe>(), SceneObject.NewTemplate("b", template).Add<Probe>());
        (top.other, top.others, top.Secret, top.seen, top.plain.number) = (below, [below, top], 7, 8, 9);
        below.other = top;
        top.loves = [(below, 3)];

        // References that point into the template must come out pointing at the matching parts of
        // the copy, also inside lists and tuples; the template's own stay as they were.
        var copy = template.Clone().Get<Probe>()!;
        Assert.Same(copy.Object.Find<Probe>("b"), copy.other);
        Assert.Same(copy, copy.other!.other);
        Assert.Equal([copy.other, copy], copy.others);
        Assert.Equal([(copy.other, 3)], copy.loves);
        Assert.Equal([(below, 3)], top.loves);
        copy.plain.number = 10;
        // The private authored 7 is carried over, the runtime 8 starts again at 0, and writing 10
        // into the copy's nested object leaves the template's 9 alone.
        Assert.Equal((7, 0, 9), (copy.Secret, copy.seen, top.plain.number));
        Assert.NotSame(top.own, copy.own);
    }

    public static readonly TheoryData<string> Upheavals = [.. Upheaval.Keys];

    /// <summary>
    /// A property, not a field: Upheavals above is filled while the statics are set up, when a
    /// field declared here would still be null.
    /// </summary>
    static Dictionary<string, Action<SceneObject>> Upheaval => new()
    {
        ["destroys itself"] = o => o.DestroyNow(),
        ["destroys its parent"] = o => o.Parent?.DestroyNow(),
        ["destroys all around"] = o => { foreach (var other in o.Parent!.Children.ToArray()) other.DestroyNow(); },
        ["leaves"] = o => o.SetParent(null),
        ["falls asleep"] = o => o.SetActive(false),
        ["wakes up again"] = o =>
        {
            o.SetActive(false);
            o.SetActive(true);
        },
        ["has children"] = o => new SceneObject("new", o).Add<Probe>(),
        ["brings neighbours"] = o => new SceneObject("new", o.Parent).Add<Probe>(),
        ["brings strangers"] = o => new SceneObject("new").Add<Probe>(),
        ["removes itself only"] = o => o.Get<Probe>()?.DestroyNow(),
        ["changes the scene"] = o => Scenes.Load("Scenes/Empty"),
    };

    /// <summary>Whatever happens meanwhile: nobody is left out, and every life has its beginning and its end.</summary>
    [Theory, MemberData(nameof(Upheavals))]
    public void A_callback_may_change_the_tree_that_calls_it(string deed)
    {
        Assets.Add("Scenes/Empty", SceneObject.NewTemplate(""));
        foreach (var callback in new[] { "create", "enable", "start", "update", "disable", "destroy" })
        {
            var template = SceneObject.NewTemplate("root");
            foreach (var name in new[] { "a", "b", "c", "d" }) SceneObject.NewTemplate(name, template).Add<Probe>();
            // Only b acts, with a before it and c and d behind it, so both a skipped and a doubled
            // neighbour would show.
            Deeds["b." + callback] = Upheaval[deed];
            var root = template.Clone();
            Step(2);
            // A child passes if its probe is live or gone. One that isn't live is excused only
            // when the child is inactive or the root is destroyed.
            foreach (var child in root.Children) Assert.True(child.Get<Probe>() is null or { Live: true } || !child.Active || root.Destroyed, $"{callback}: {child.Name} was left out");
            root.DestroyNow();
            // Ends the lives of those outside the root, such as a "stranger" or a b that has left,
            // so that the pattern below can demand a destroy for each.
            Scenes.Load("Scenes/Empty");
            // Calls are grouped by object name, then each group must read as complete lives:
            // "create destroy" passes, "create enable destroy" doesn't, since a disable is
            // missing. Several lives in a row may share a name.
            foreach (var life in Calls.Select(c => c.Split('.')).ToLookup(c => c[0], c => c[1]))
                Assert.Matches("^(create (enable ((start|update|late) )*disable )*destroy )*$", string.Join("", life.Select(c => c + " ")));
            // An empty table proves that the callback was reached and its deed carried out.
            Assert.Empty(Deeds);
            Taken();
        }
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_failing_component_stops_nobody_else()
    {
        new SceneObject("bad").Add<Failing>();
        new SceneObject("good").Add<Probe>();
        Step(2);
        // One error for each of two steps: a component that fails is called again in the next one.
        Assert.Equal(2, Errors.Count);
        Assert.Equal(2, Calls.Count(c => c == "good.update"));
    }

    [Fact]
    public void Routines_run_at_once_wait_and_end_with_their_object()
    {
        var o = new SceneObject("o");
        var probe = o.Add<Probe>();
        Taken();
        // The routine runs up to its first yield within this very call, before any step.
        var routine = probe.StartRoutine(Steps());
        Assert.Equal("begun", Taken());
        Step();
        Calls.RemoveAll(c => c.StartsWith("o."));
        Assert.Equal("next", Taken());
        // The half second passes and the inner routine runs to its end. The outer one then waits
        // for something that never comes true, so only putting the object to sleep can finish it.
        Runner.Advance(0.5);
        Calls.RemoveAll(c => c.StartsWith("o."));
        Assert.Equal("waited inner", Taken());
        Assert.False(routine.Done);
        o.SetActive(false);
        Assert.True(routine.Done);
        Assert.Equal("o.disable", Taken().Replace("ended ", ""));

        static IEnumerator Steps()
        {
            Calls.Add("begun");
            yield return null;
            Calls.Add("next");
            yield return Wait.Seconds(0.5f);
            Calls.Add("waited");
            yield return Inner();
            yield return Wait.Until(() => false);
        }

        static IEnumerator Inner()
        {
            Calls.Add("inner");
            yield break;
        }
    }

    [Fact]
    public void Placement_survives_new_parents_and_flat_axes()
    {
        var parent = new SceneObject("p") { LocalPosition = new(1, 2, 3), LocalScale = new(2, 2, 0), LocalAngles = new(0, 0, 90) };
        var child = new SceneObject("c", parent) { LocalPosition = new(1, 0, 5) };
        // The child's (1, 0, 5) is scaled to (2, 0, 0), turned by 90 degrees to (0, 2, 0) and
        // moved to (1, 4, 3). The flat axis swallows the 5, so the way back gives 0 for it.
        Assert.True(Vector3.Distance(new(1, 4, 3), child.Position) < 1e-5f);
        Assert.True(Vector3.Distance(new(1, 0, 0), parent.ToLocal(child.Position)) < 1e-5f);
        child.SetParent(null);
        Assert.True(Vector3.Distance(new(1, 4, 3), child.Position) < 1e-5f);
        Assert.Equal(90, child.LocalAngles.Z, 3);
        foreach (var angles in new Vector3[] { new(10, 20, 30), new(300, 5, 200), new(90, 40, 0) })
        {
            Assert.True(Vector3.Distance(angles, Rotations.ToAngles(Rotations.FromAngles(angles))) < 0.1f, angles.ToString());
            var way = Vector3.Normalize(angles - new Vector3(50));
            var towards = Rotations.Towards(way);
            Assert.True(Vector3.Distance(way, Vector3.Transform(Vector3.UnitZ, towards)) < 1e-5f, way.ToString());
            // Facing a direction must not tilt: the side axis stays level and the upper one never
            // points down.
            Assert.True(MathF.Abs(Vector3.Transform(Vector3.UnitX, towards).Y) < 1e-5f && Vector3.Transform(Vector3.UnitY, towards).Y >= 0);
        }
    }
    /// <summary>Parents that are mirrored, stretched or both, each with children turned so that nothing comes out slanted.</summary>
    [Theory]
    [InlineData(-1, 1, 1, 30)]
    [InlineData(2, -2, 2, -70)]
    [InlineData(3, 1, 1, 90)]
    [InlineData(-3, 2, -0.5f, 270)]
    public void Turn_and_scale_in_the_world_are_right_below_mirrored_and_stretched_parents(float x, float y, float z, float angle)
    {
        var top = new SceneObject("top") { LocalPosition = new(1, 2, 3), LocalScale = new(x, y, z), LocalAngles = new(0, 0, 20) };
        // Where the parent's stretch differs between its axes the angle is a quarter turn, and
        // elsewhere the sizes are alike. So the result can still be told as one turn and one
        // scale.
        var middle = new SceneObject("middle", top) { LocalPosition = new(4, 0, 1), LocalAngles = new(0, 0, angle), LocalScale = new(1, -2, 1) };
        var child = new SceneObject("child", middle) { LocalPosition = new(0, 1, 0), LocalAngles = new(0, 0, 180) };
        // Taken once before any move; each later check compares with it, so small errors can't add
        // up unseen.
        var place = child.World;
        Check("as it was made");
        child.SetParent(null);
        Check("free");
        child.SetParent(top);
        Check("below the parent's parent");
        child.SetParent(middle);
        Check("back");
        child.Angles = new(0, 0, 20);
        child.WorldScale = new(5, 6, 7);
        var (turn, scale) = (child.Angles, child.WorldScale);
        Assert.True(MathF.Abs(turn.Z - 20) < 0.01f && Vector3.Distance(scale, new(5, 6, 7)) < 1e-3f, $"{turn} {scale}");

        void Check(string when)
        {
            // Position, turn and scale read one by one must build the same matrix as World, or a
            // mirrored axis was put into the wrong one of them.
            var described = Matrix4x4.CreateScale(child.WorldScale) * Matrix4x4.CreateFromQuaternion(child.Rotation) * Matrix4x4.CreateTranslation(child.Position);
            for (var row = 0; row < 4; row++)
                Assert.True((place[row] - child.World[row]).Length() < 1e-4f && (place[row] - described[row]).Length() < 1e-4f, $"{when}: {place} {child.World} {described}");
        }
    }
}
