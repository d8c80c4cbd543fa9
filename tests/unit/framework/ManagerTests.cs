/*
 * Checks the singleton base class, coloured log messages and the event manager. The event tests
 * register small listeners that write letters to a shared list, and Taken turns the list into a
 * string and empties it, so each assertion sees just the calls since the one before.
 */
using WqKit;

namespace FrameworkTests;

public class ManagerTests : StageTest
{
    sealed class Keeper : Singleton<Keeper>;

    [Fact]
    public void A_singleton_is_found_or_made_outlives_scenes_and_never_returns()
    {
        // Asking this must not create the singleton; reading Instance does.
        Assert.False(Keeper.IsInstantiated);
        var keeper = Keeper.Instance!;
        Assert.Equal("(singleton) FrameworkTests.ManagerTests+Keeper", keeper.Object.Name);
        Scenes.Load("Elsewhere");
        Assert.Same(keeper, Keeper.Instance);
        keeper.Object.DestroyNow();
        // Once destroyed, the singleton stays null instead of being made anew, unlike on the first
        // request.
        Assert.Null(Keeper.Instance);
        Assert.False(Keeper.IsInstantiated);
    }

    [Fact]
    public void Two_singletons_are_reported_once_and_the_first_serves()
    {
        var first = new SceneObject("a").Add<Keeper>();
        new SceneObject("b").Add<Keeper>();
        Assert.Same(first, Keeper.Instance);
        Scenes.FindObject("b")!.DestroyNow();
        Assert.Same(first, Keeper.Instance);
        // Instance was read twice, the second time with one keeper left, yet there is a single
        // report.
        Assert.StartsWith("[Singleton]", Assert.Single(Errors));
    }

    /// <summary>
    /// Channels are cut, not rounded: 0.5 * 255 = 127.5 gives 7F and 0.25 * 255 = 63.75 gives 3F.
    /// Alpha is left out.
    /// </summary>
    [Fact]
    public void Colours_wrap_a_message() =>
        Assert.Equal("<color=#7F3FFF>3 coins</color>", WqDebug.ColorMessage(new Color(0.5f, 0.25f, 1, 0), "{0} coins", 3));

    readonly List<string> _calls = [];
    void A() => _calls.Add("a");
    void B() => _calls.Add("b");
    void Number(int n) => _calls.Add("n" + n);

    string Taken()
    {
        var all = string.Concat(_calls);
        _calls.Clear();
        return all;
    }

    [Fact]
    public void Events_reach_each_listener_once_in_order()
    {
        EventManager.RegisterEvent("e", A);
        EventManager.RegisterEvent("e", B);
        EventManager.RegisterEvent("e", A);
        EventManager.ExecuteEvent("e");
        EventManager.ExecuteEvent("e", 1);
        EventManager.ExecuteEvent("nobody");
        // The second registration of A neither adds a call nor moves it behind B, and the call
        // with an argument passes both by.
        Assert.Equal("ab", Taken());
        // A name takes one kind of listener at a time; it is free for another once its last
        // listener has gone.
        Assert.ThrowsAny<ArgumentException>(() => EventManager.RegisterEvent<int>("e", Number));
        EventManager.UnregisterEvent("e", A);
        EventManager.UnregisterEvent("e", B);
        EventManager.RegisterEvent<int>("e", Number);
        EventManager.ExecuteEvent("e", 2);
        EventManager.ExecuteEvent("e", 2L);
        Assert.Equal("n2", Taken());

        EventManager.RegisterEvent(this, "own", A);
        EventManager.RegisterEvent(this, "own", A);
        EventManager.ExecuteEvent(this, "own");
        EventManager.UnregisterEvent(this, "own", A);
        EventManager.ExecuteEvent(this, "own");
        // Listeners on an owner do count twice: two calls, then one more after a single removal.
        Assert.Equal("aaa", Taken());
    }

    [Fact]
    public void A_dispatch_goes_by_the_list_that_it_began_with()
    {
        EventManager.RegisterEvent("e", Change);
        EventManager.RegisterEvent("e", A);
        EventManager.ExecuteEvent("e");
        // A still runs although Change has just removed it, and B waits for the next dispatch.
        Assert.Equal("ca", Taken());
        EventManager.ExecuteEvent("e");
        Assert.Equal("b", Taken());

        void Change()
        {
            _calls.Add("c");
            EventManager.UnregisterEvent("e", Change);
            EventManager.UnregisterEvent("e", A);
            EventManager.RegisterEvent("e", B);
        }
    }
}
