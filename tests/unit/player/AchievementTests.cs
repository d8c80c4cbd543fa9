/*
 * Checks how the game reports achievements to a platform service, which is replaced here by a fake
 * that logs each call as a word. Requests start from finished tasks, from events in the game or
 * from opening the achievements screen, and pass through the shared VexaSocial object, which signs
 * in where needed, loads the platform's list and reports what is earned and not yet marked there.
 * Told returns the log and empties it, so each check covers only what happened since the one
 * before. With Slow set, an answer waits in Open until the test lets it through.
 */
using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

namespace PlayerTests;

public sealed class AchievementTests : PlayerTest
{
    /// <summary>A platform where the player is signed in, or not, and has what the test says.</summary>
    sealed class Platform : IGamesService
    {
        public bool IsSignedIn { get; set; }
        public readonly Dictionary<string, bool> Achievements = [];
        public readonly List<string> Told = [];
        public bool Slow;

        /// <summary>An answer that is still to come.</summary>
        public Action? Open;

        public void SignIn(Action<bool, string> answer)
        {
            Told.Add("sign in");
            // Being signed in begins with the answer, not with the request, so a slow sign-in can
            // be caught halfway.
            Open = () => answer(IsSignedIn = true, "");
            if (!Slow) Open();
        }

        public void LoadAchievements(Action<IReadOnlyDictionary<string, bool>> answer)
        {
            Told.Add("load");
            Open = () => answer(Achievements);
            if (!Slow) Open();
        }

        /// <summary>
        /// The list isn't changed, so the game is told of the same id again at the next load unless
        /// the test marks it as reached.
        /// </summary>
        public void CompleteAchievement(string id) => Told.Add(id);
        public void ShowAchievements() => Told.Add("show");
    }

    readonly Platform _platform = new();

    static VexaSocial Social => VexaSocial.Instance!;

    public AchievementTests() => Social.Service = _platform;

    string Told()
    {
        var told = string.Join(' ', _platform.Told);
        _platform.Told.Clear();
        return told;
    }

    [Fact]
    public void Finished_tasks_earn_achievements()
    {
        var user = NewPlayer("""{"dataVersion":8,"tasks":{"T_Sweep":{"status":3}}}""");
        foreach (var id in (string[])["first", "second", "gift"]) _platform.Achievements[id] = false;
        Write(0, ("GooglePlay", """{"x":{"first":{"taskId":["T_Sweep"]},"second":{"taskId":["T_Sweep","T_Paint"]},"gift":{"taskId":[]},"broken":{"taskId":5}}}"""));
        Assert.Null(Config.OpenPacks());
        Social.Init();
        // The list is loaded twice, and first is told both times because the platform still has it
        // as false. Second lacks T_Paint, and gift has no conditions. The malformed entry costs
        // one error and doesn't hold up the others.
        Assert.Equal("sign in load first load first gift", Told());
        Assert.Single(Errors);

        // The platform has taken note, and has one from another device.
        (_platform.Achievements["first"], _platform.Achievements["gift"]) = (true, true);
        user.GetTaskInfo("T_Paint").SetStatus(TaskStatus.Finish, true);
        Assert.Equal("load second", Told());
        // No entry names this task, so the list isn't even loaded, although second is still false
        // there.
        user.GetTaskInfo("T_AtticSailToIsland").SetStatus(TaskStatus.Finish, true);
        Assert.Equal("", Told());
    }

    [Theory]
    [InlineData(null, "Config is null.")]
    [InlineData("{}", "Config has no items.")]
    [InlineData("""{"x":{"a":{"taskId":["T"]}},"y":{}}""", "Config should has only one object.")]
    public void A_table_that_is_not_in_order_is_told(string? table, string complaint)
    {
        if (table != null) Write(0, ("GooglePlay", table));
        Config.OpenPacks();
        AchievementConfig.Current.Init("GooglePlay");
        Assert.Contains($"AchievementConfig::LoadConfig: {complaint} confName = GooglePlay", Errors);
        // The complaint about a second object doesn't discard the first: its one achievement is
        // kept.
        Assert.Equal(table?.Length > 2 ? 1 : 0, AchievementConfig.Current.taskConditionAchievementIds.Count);
    }

    [Fact]
    public void What_happens_in_the_game_earns_achievements_once()
    {
        _platform.IsSignedIn = true;
        foreach (var id in VexaSocial.EventAchievementIds) _platform.Achievements[id] = false;
        // All three lie just short of what is needed, and then not even the list is loaded.
        Social.TryVisitorAchievement(99);
        Social.TryDailyBoundsIndexAchievement(5);
        Social.TryGotVisitUnlockSkinAchievement("TeaTable");
        Assert.Equal("", Told());
        Social.TryVisitorAchievement(100);
        Assert.Equal("load brisk_100_visitors", Told());
        Social.TryVisitorAchievement(101);
        Assert.Equal("", Told());

        // While one answer is awaited, others join it.
        _platform.Slow = true;
        Social.TryDailyBoundsIndexAchievement(6);
        Social.TryGotVisitUnlockSkinAchievement("Sofa");
        // Open is still the answer to the first load. The second event must not start another, or
        // the log would show load twice.
        _platform.Open!();
        // The 100 visitors are told again because the platform never marked them.
        Assert.Equal("load brisk_visited_skin brisk_seven_chests brisk_100_visitors", Told());
    }

    [Fact]
    public void Who_signs_out_is_not_signed_in_again()
    {
        _platform.Slow = true;
        Social.Init();
        Runner.Pause(true);
        // Leaving while the sign-in is still open must not be taken for signing out. Coming back
        // signed out after it had succeeded is.
        Assert.True(VexaSocial.AutoLogin);
        _platform.Open!();
        _platform.IsSignedIn = false;
        Runner.Pause(false);
        Assert.False(VexaSocial.AutoLogin);
        // Called only to empty the log.
        Told();
        Social.Init();
        Assert.Equal("", Told());
        // Asking for the screen signs in even with AutoLogin off, and shows it once the answer has
        // come.
        Social.ShowAchievementsUI();
        _platform.Open!();
        Assert.Equal("sign in show", Told());
    }
}
