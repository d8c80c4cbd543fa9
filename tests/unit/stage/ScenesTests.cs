/*
 * Checks the order in which scenes load, unload and bring their objects to life, and how objects
 * are looked up. The constructor registers two scene templates whose objects carry a Probe, which
 * writes each lifecycle call to the shared Calls list. Tests compare that list through Taken,
 * which also empties it, so each comparison covers only what happened since the last one.
 */
using System.Collections;

namespace StageTests;

public class ScenesTests : StageTest
{
    static readonly List<string> Calls = [];

    public ScenesTests()
    {
        Calls.Clear();
        AddScene("Home", "a", "b");
        AddScene("Level", "c");
        Scenes.BuildOrder = ["Home", "Level"];
    }

    sealed class Probe : Component
    {
        protected override void OnCreate() => Calls.Add($"{Object.Name}.create");
        protected override void OnEnable() => Calls.Add($"{Object.Name}.enable");
        protected override void OnDestroy() => Calls.Add($"{Object.Name}.destroy");
    }

    static void AddScene(string name, params string[] objects)
    {
        var content = SceneObject.NewTemplate(name);
        foreach (var o in objects) SceneObject.NewTemplate(o, content).Add<Probe>();
        Assets.Add("Scenes/" + name, content);
    }

    static string Taken()
    {
        var all = string.Join(" ", Calls);
        Calls.Clear();
        return all;
    }

    [Fact]
    public void A_scene_is_there_as_a_whole_before_it_lives_and_replaces_the_others()
    {
        // The throwing handler comes first to show that the next one still runs and that the
        // exception ends up in Errors.
        Scenes.SceneLoaded += s => throw new InvalidOperationException("on purpose");
        Scenes.SceneLoaded += s => Calls.Add($"{s.Name} loaded");
        Scenes.SceneUnloaded += s => Calls.Add($"{s.Name} unloaded");
        Scenes.Load("Home");
        // The leading blank is the empty name of the scene that was active before. Both objects
        // are created before either is enabled.
        Assert.Equal(" unloaded a.create b.create a.enable b.enable Home loaded", Taken());
        Assert.Single(Errors);
        // A kept object outlives its scene, which is why no a.destroy appears below.
        Scenes.FindObject("a")!.Keep();
        Runner.Advance(1);
        // Index 1 is Level in BuildOrder. An added scene leaves Home active and its clock running.
        Scenes.Load(1, add: true);
        Assert.Equal(("Home", 1), (Scenes.Active.Name, Math.Round(Clock.SceneTime, 3)));
        Taken();
        Scenes.Load(1);
        Assert.Equal("b.destroy c.destroy Home unloaded Level unloaded c.create c.enable Level loaded", Taken());
        Assert.Equal(("Level", 0), (Scenes.Active.Name, Clock.SceneTime));
        Assert.NotNull(Scenes.FindObject("a"));
        Scenes.Unload(Scenes.Active);
        Assert.Equal("c.destroy Level unloaded", Taken());
    }

    [Fact]
    public void A_load_can_be_held_back_and_waited_for()
    {
        var load = Scenes.LoadAsync("Level");
        load.MayBegin = false;
        // Kept, because the load replaces the current scene and would otherwise end the waiting
        // routine with it.
        new SceneObject("waiting").Keep();
        Scenes.FindObject("waiting")!.Add<Probe>().StartRoutine(Waits());
        Step(5);
        Assert.Equal((0.9f, false), (load.Progress, load.Done));
        Taken();
        load.MayBegin = true;
        // One step is enough to finish the load and then resume the routine, after the new objects
        // are enabled.
        Step();
        Assert.Equal("c.create c.enable waited", Taken());
        Assert.Equal(1, load.Progress);

        IEnumerator Waits()
        {
            yield return load;
            Calls.Add("waited");
        }
    }

    sealed class Replacing : Component
    {
        static SceneObject? _last;
        /// <summary>
        /// Each ghost makes another when destroyed, so unloading has to cope with objects that keep
        /// appearing.
        /// </summary>
        protected override void OnDestroy() => (_last = new("ghost")).Add<Replacing>();
        /// <summary>
        /// Nothing resets _last, so this turns false only if a destroyed object compares equal to
        /// null.
        /// </summary>
        public static bool Lives => _last != null;
    }

    [Fact]
    public void What_is_made_while_a_scene_ends_goes_with_it()
    {
        Scenes.Load("Home", add: true);
        new SceneObject("first").Add<Replacing>();
        // This one sits below an object of the added scene, while the first is made without a
        // parent.
        new SceneObject("second", Scenes.Find("Home")!.Objects[0]).Add<Replacing>();
        Scenes.Load("Level");
        Assert.False(Replacing.Lives);
        Assert.Single(Scenes.Active.Objects);
    }

    [Theory]
    [InlineData("a", "a"), InlineData("/a", "a"), InlineData("/x", null), InlineData("x", "a/x"), InlineData("/a/x/y", "a/x/y")]
    [InlineData("x/y", "a/x/y"), InlineData("a/y", null), InlineData("hidden", null), InlineData("z", "b/z")]
    public void Objects_are_found_by_name_and_path(string path, string? found)
    {
        // The tree becomes a/x/y, a/hidden/z and b/z. A leading slash starts at the roots, so /x
        // finds nothing, while x/y may start deeper. Each step must be a direct child, so a/y
        // fails.
        Scenes.Load("Home");
        var (a, b) = (Scenes.FindObject("a")!, Scenes.FindObject("b")!);
        new SceneObject("y", new SceneObject("x", a));
        // Parent is the hidden object, so z is inactive only through it and the search for z goes
        // on to b/z.
        new SceneObject("z", new SceneObject("hidden", a)).Parent!.SetActive(false);
        new SceneObject("z", b);
        Assert.Equal(found, Scenes.FindObject(path)?.Path);
    }
}
