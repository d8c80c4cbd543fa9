using Brisklume;
using WqKit;

namespace EventTests;

public sealed class RememberedEventsTests : EventTest
{
    const ActivityType Type = ActivityType.DailyEvent_FoodTruck_A;

    static string OldFile => Folders.Data + "/activity_conf.db";

    /// <summary>As the game does when it starts.</summary>
    static void Restart()
    {
        Events.SerializeToJson();
        Events.Controllers.Clear();
        Events.OnGameInited();
    }

    /// <summary>Settings once lay in a file of their own, and the save didn't say whether an event was settled.</summary>
    [Fact]
    public void Events_of_an_older_save_go_on()
    {
        EnterMapDuring(Type);
        WatchAll();
        PlayLevel(won: true);
        Events.SerializeToJson();
        var section = User.GetDataModel<ActivityUserDataModel>()!;
        var configs = WqJSONObject.CreateList();
        foreach (var saved in section.Data.dict!.Values)
        {
            configs.Add(saved!.Get("config"));
            saved.Remove("config");
            saved.Remove("isSettled");
        }
        File.WriteAllText(OldFile, WqJSON.Serialize(configs, false));
        Events.Controllers.Clear();
        Events.OnGameInited();
        Assert.Equal((ActivityStatus.Started, 1, true), (Events.GetActivityStatus(Type), Events.GetUserModel<FoodTruckActivityUserModel>(Type)!.foodCount, File.Exists(OldFile)));
        // The save has them now. One byte is enough to damage the file.
        File.WriteAllText(OldFile, """[{"activityID":7Streak"}]""");
        Restart();
        Assert.Equal((1, false), (Events.GetUserModel<FoodTruckActivityUserModel>(Type)!.foodCount, File.Exists(OldFile)));
        Assert.Empty(Errors);
    }

    /// <summary>What can't be read of the server's answers costs only itself.</summary>
    [Fact]
    public void An_odd_entry_keeps_no_event_away()
    {
        EnterMapDuring(Type);
        WatchAll();
        var now = Clock.Now.ToUnixTimeSeconds();
        var (running, odd) = (Events.GetController(Type, false)!.Id, """null,5,{"type":[1],"activityID":"x"},{"type":"ToyCarEvent","activityID":{}},{"type":"None","activityID":3}""");
        Events.OnResponseActivityList(WqJSON.Deserialize($$"""[{{odd}},{"type":"{{Type}}","activityID":{{running}}}]""", true));
        Events.UpdateActivitiesInfo(WqJSON.Deserialize($$"""[{{odd}},{"type":"DailyEvent_LuckyStreak","activityID":9,"startAt":{{now - 10}},"endAt":{{now + 9999}},"duration":-1}]""", true));
        Assert.Equal((ActivityStatus.Started, ActivityStatus.Started, ActivityStatus.Closed),
            (Events.GetActivityStatus(Type), Events.GetActivityStatus(ActivityType.DailyEvent_LuckyStreak), Events.GetActivityStatus(ActivityType.ToyCarEvent)));

        // What the server takes back doesn't come again.
        Events.OnResponseActivityList(WqJSONObject.CreateList());
        EventManager.ExecuteEvent(VuzEnvController.BeforeEnterMapAnimEvent);
        Assert.Equal(ActivityStatus.Closed, Events.GetActivityStatus(Type));
    }
}
