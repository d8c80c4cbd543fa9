/*
 * Checks that event arguments become numbered values, that queued events survive a restart, and
 * that they are packed into a signed message. Most tests add a Tracker to a scene object and hand
 * events to the static Track. They then let the runner advance, pause or quit, so that the events
 * are stored before Written() or LoadQueue() reads them back. The last test goes through
 * AdjustHelper.Login instead and finds its marks among the same stored events.
 */
using System.Reflection;
using Brisklume;
using WqKit;

namespace ServiceTests;

/// <summary>What is written down of the game.</summary>
public sealed class TrackerTests : LevelPlayTests.LevelBoxTest
{
    [Fact]
    public void Events_say_what_their_row_asks_for()
    {
        var tracker = new SceneObject("tracker").Add<Tracker>();
        // A known energy makes the first value predictable: it comes out as 3.{cash}, although
        // neither number is passed to Track.
        User.EnergyStatus.Energy = 3;
        var cash = User.Cash;
        // Several arguments may share one value: 2 and 90 become 5=2.90, and 4, 0, 30 become
        // 7=4.0.30, while true is written as 1.
        Tracker.Track("levelEnd", 7, true, 1, 2, 90, "1.5.5", 4, 0, 30, 11);
        // The 5 ends up as the third value here and not as the level, which stays 1.
        Tracker.Track("IceTruckPanel", 5, "Open", "Button");
        Tracker.Track("Dialog", PopupPanelType.SettingBox, 1, "", "");
        // An exact repeat, which must not give a second line below. The empty strings leave no
        // value either.
        Tracker.Track("Dialog", PopupPanelType.SettingBox, 1, "", "");
        Runner.Advance(11);
        // Values that are missing are left out, so each line shows just the numbers of the values
        // that were written.
        string[] lines = [.. Written().Where(static e => e.GetString("action", "") is "levelEnd" or "IceTruckPanel" or "Dialog").Select(static e =>
            $"{e["action"]} {e["level"]}: {string.Join(' ', Enumerable.Range(1, 9).Where(i => e.Get($"v{i}") != null).Select(i => $"{i}={e[$"v{i}"]}"))}")];
        Assert.Equal(
        [
            $"levelEnd 7: 1=3.{cash} 2=StartProp-Stripe.{User.GetStartProp(StartPropType.Stripe)};StartProp-Square.{User.GetStartProp(StartPropType.Square)};StartProp-ColorBomb.{User.GetStartProp(StartPropType.ColorBomb)};Prop-Spoon.{User.GetProp(PropsType.Spoon)} 3=1 4=1 5=2.90 6=1.5.5 7=4.0.30 8=11",
            "IceTruckPanel 1: 1=Open 2=Button 3=5",
            "Dialog 1: 1=SettingBox 2=1",
        ], lines);
        tracker.Object.DestroyNow();
    }

    /// <summary>Whoever tells less than a row wants to know doesn't end the game.</summary>
    [Fact]
    public void What_is_not_known_is_empty()
    {
        var tracker = new SceneObject("tracker").Add<Tracker>();
        // The table is a private constant, so it is read by reflection. Each line is a row, and
        // its first word is the action.
        var rows = ((string)typeof(Tracker).GetField("Events", BindingFlags.NonPublic | BindingFlags.Static)!.GetRawConstantValue()!)
            .Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(static row => row.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToArray();
        foreach (var row in rows) Tracker.Track(row[0]);
        // The last entry of each action is compared, so an earlier one of the same name does no
        // harm.
        var told = tracker.LoadQueue();
        // A word that nobody knows would stand there as it is.
        foreach (var row in rows) Assert.DoesNotContain(told.Last(item => item.action == row[0]).v, value => value != "" && char.IsAsciiLetterLower(value[0]) && row.Contains(value));
    }

    /// <summary>Whoever sends it gets what happened before, in one message that nobody else could have written.</summary>
    [Fact]
    public void What_was_told_outlives_the_game()
    {
        var tracker = new SceneObject("tracker").Add<Tracker>();
        var number = tracker.TrackId;
        Tracker.Track("techLog", "Zoë");
        Tracker.Track("handleMail", "WqMail", "", true);
        Runner.Advance(11);
        Tracker.Track("techLog", "two");
        // "two" was told after the last advance, so it is still there later only if pausing or
        // destroying stores it.
        Runner.Pause(true);
        // A record cut off in the middle of writing. Loading must get past it and still return the
        // whole ones.
        File.AppendAllText(Path.Combine(Folders.Data, "iitit.bin"), "{\"time\":17");
        tracker.Object.DestroyNow();
        // The device changes while no tracker lives. The next one has to keep the old TrackId and
        // report the new device as changeID.
        Prefs.Set("DeviceId", "another");

        tracker = new SceneObject("tracker").Add<Tracker>();
        (tracker.appId, tracker.signKey) = ("brisk", "secret");
        var told = tracker.LoadQueue();
        Assert.Equal(number, tracker.TrackId);
        Assert.Equal(["another"], told.Where(static item => item.action == "changeID").SelectMany(static item => item.v));
        // The empty second argument leaves out v2 without moving the third, which stays v3.
        tracker.BuildMessage(told.FindAll(static item => item.action is "techLog" or "handleMail"), out var text, out var signature);
        Assert.Matches("""^{"app":"brisk","client":"Android","uid":"0","confVersion":\d+,"ver":"[\d.]+","fbid":"","events":\[""" +
            """{"action":"techLog","level":1,"time":"\d+","v1":"Zo\\u00eb"},{"action":"handleMail","level":1,"time":"\d+","v1":"WqMail","v3":"1"},{"action":"techLog","level":1,"time":"\d+","v1":"two"}]}$""", text);
        // The key is appended to the finished text before hashing, so any later change to the text
        // breaks the signature.
        Assert.Equal(WqSecurity.Md5Sum(text + "secret"), signature);
        tracker.BuildMessage([], out text, out signature);
        Assert.Equal("", text + signature);
    }

    /// <summary>However long somebody plays, and whatever goes wrong all the time.</summary>
    [Fact]
    public void Files_stay_small_and_name_nobody()
    {
        // HOME belongs to the whole process, so the old value is kept and put back below.
        var (before, home) = (Environment.GetEnvironmentVariable("HOME"), Directory.CreateDirectory(Path.Combine(Folders.Data, "Zoë")).FullName);
        Environment.SetEnvironmentVariable("HOME", home);
        var services = new SceneObject("services");
        services.Add<Tracker>();
        services.Add<ExceptionLogger>();
        // The events alone carry over 900,000 characters (3000 times 300), stored in six portions
        // of 500.
        for (var i = 0; i < 3000; i++)
        {
            Tracker.Track("techLog", $"{i} {home}/" + new string('x', 300));
            if (i % 500 == 499) Runner.Advance(11);
            Log.Error($"Reading {home}/save {i}");
        }
        Runner.Quit();
        Environment.SetEnvironmentVariable("HOME", before);
        services.DestroyNow();
        // The lower bound shows that something was written at all, the upper one that it doesn't
        // grow without end.
        Assert.InRange(new DirectoryInfo(Folders.Data).GetFiles().Sum(static file => file.Length), 100_000, 1_500_000);
        var errors = File.ReadAllText(Path.Combine(Folders.Data, "exceptionLog.txt"));
        // The space after the 1 keeps "save 10" from matching, so this early error itself must
        // still be there.
        Assert.Contains("Reading ~/save 1 ", errors);
        Assert.DoesNotContain(home + "/", errors);
        // Only the plain letters are searched for, as the ë may be stored as an escape.
        Assert.DoesNotContain("/Zo", File.ReadAllText(Path.Combine(Folders.Data, "iitit.bin")));
    }

    [Fact]
    public void Days_after_the_first_are_marked_once()
    {
        new SceneObject("tracker").Add<Tracker>();
        // Starting at 23:00 UTC, two hours are enough to reach the next calendar day, long before
        // 24 hours have passed.
        var first = new DateTimeOffset(2026, 3, 1, 23, 0, 0, TimeSpan.Zero);
        foreach (var hours in new[] { 0, 2, 3, 24, 24 * 6, 24 * 6 + 1, 24 * 20 })
        {
            Clock.Wall = () => first.AddHours(hours);
            // The first login stays the same in each call and only the clock moves on. Seven
            // logins must leave two marks.
            AdjustHelper.Login(first.ToUnixTimeSeconds());
        }
        Runner.Quit();
        Assert.Equal(["d5ys1n", "m2pq7x"], Written().Where(static e => e.GetString("action", "") == "attribution").Select(static e => e.GetString("v1", "")));
    }
}
