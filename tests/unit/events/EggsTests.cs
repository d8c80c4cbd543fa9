/*
 * Tests the egg hunt: eggs found on the map or won in levels, the hour for the fifth, places
 * shared with the ducklings, and the reading of damaged saves. The model counts an egg at once,
 * while CountedEggs follows when it has arrived on the button, so several checks look at both
 * before and after WatchAll. The last test works on a bare model without launching the game.
 */
using Brisklume;

namespace EventTests;

public sealed class EggsTests : EventTest
{
    const ActivityType Type = ActivityType.EasterDay;

    static EasterDayActivityController Hunt => ActivityManager.Find<EasterDayActivityController>()!;
    static EasterDayActivityUserModel Model => Hunt.GetUserModel();
    /// <summary>
    /// Not a number of lives but the seconds left of unlimited energy: 0 before the fifth egg, up
    /// to 3600 after it.
    /// </summary>
    static int Lives => User.EnergyStatus.UnLimitEnergyRemainTime;
    static MapHiddenItem[] Seen => [.. MapHideManager.Of<MapEggManager>()!.Object.GetAllInChildren<MapHiddenItem>().Where(static egg => egg.Object.Active)];

    static void ClickOn(MapHiddenItem egg) => ClickOn(egg, 0.3f);

    [Fact]
    public void Eggs_are_found_and_won_and_the_fifth_brings_an_hour_once()
    {
        EnterMapDuring(Type);
        WatchAll();
        Assert.Equal(7, Seen.Length);
        // The skins are read before the clicks, to be compared with what the model has noted in
        // the same order.
        var patterns = Seen.Take(2).Select(static egg => egg.spine.Skin).ToArray();
        foreach (var egg in Seen.Take(2)) ClickOn(egg);
        // In the basket at once, on the button when it has arrived there.
        Assert.Equal((2, true), (Model.eggsCount, Hunt.CountedEggs < 2));
        Assert.Equal(patterns, Model.eggsSkin.Take(2));
        WatchAll();
        Assert.Equal(2, Hunt.CountedEggs);

        // Two were found; a win, a loss and a win make 4, one short of the hour.
        foreach (var won in new[] { true, false, true })
        {
            PlayLevel(won);
            Assert.Equal(won, Hunt.TakeLevelReward() != "");
            WqKit.EventManager.ExecuteEvent(VuzEnvController.AfterEnterMapAnimEvent);
        }
        Assert.Equal((4, 0), (Model.eggsCount, Lives));

        // The fifth empties the basket at once and keeps 5 as the last count, while the button
        // still shows 4 and one hour waits to be announced.
        ClickOn(Seen[0]);
        // The hour is his before he sees it, and the program may end now.
        Assert.Equal((0, 5, 4, 1), (Model.eggsCount, Model.lastEggsCount, Hunt.CountedEggs, Hunt.GetDelayInfoEnergyCount));
        Assert.InRange(Lives, 3590, 3600);
        WatchAll();
        Assert.Equal((0, 0), (Hunt.CountedEggs, Hunt.GetDelayInfoEnergyCount));
        // The upper bound shows that the hour is given once: paying again when it is announced
        // would exceed 3600. The lower one leaves room for the time spent watching.
        Assert.InRange(Lives, 3500, 3600);

        Now = Clock.Now.AddDays(12);
        Runner.Advance(3);
        WatchAll();
        Assert.Equal((true, null), (Model.isCloseCutsceneFinished, Hunt.Thing));
        Assert.Empty(Seen);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(Type)]
    [InlineData(ActivityType.DailyEvent_Ducks)]
    public void Who_has_come_to_the_island_still_finds_them_at_home(ActivityType type)
    {
        EnterMapDuring(type);
        // Finishing this task makes the island the top map while the player is still in the house.
        User.GetTaskInfo("T_AtticSailToIsland").SetStatus(Brisklume.TaskStatus.Finish, false);
        WatchAll();
        Assert.Equal((MapType.House, MapType.Island), (User.CurrentMap, User.CurrentTopMap));
        Assert.Equal(7, MapManager.Current!.Object.GetAllInChildren<MapHiddenItem>().Count(static item => item.Object.Active));
    }

    /// <summary>Both may be on, and eggs that nobody has found keep their places free for a day.</summary>
    [Fact]
    public void Nothing_hides_where_a_duckling_does()
    {
        EnterMapDuring(Type);
        MapHideManager eggs = MapHideManager.Of<MapEggManager>()!, ducklings = MapHideManager.Of<FindDucksActivityMapDucksManager>()!;
        for (var day = 0; day < 20; day++)
        {
            // Each turn both hide anew, one after the other, so each has to avoid the places the
            // other holds at that moment. Twenty turns make a chance success unlikely.
            ducklings.Refresh();
            eggs.Refresh();
            Assert.Equal((7, 7), (eggs.CurrentEggPoints.Count, ducklings.CurrentEggPoints.Count));
            Assert.Empty(eggs.CurrentEggPoints.Keys.Intersect(ducklings.CurrentEggPoints.Keys));
        }
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The saved count is brought into the range 0 to 4: 99 becomes 4 and -3 becomes 0. The next
    /// egg then goes into the slot with that number, and only from 4 does AddEgg report a full
    /// basket. Five slots are written whatever was read.
    /// </summary>
    [Theory]
    [InlineData("3|1|||", 2, 2)]
    [InlineData("", 4, 4)]
    [InlineData("1|2|3|4|5|6|7", 99, 4)]
    [InlineData("1", -3, 0)]
    public void Whatever_was_saved_there_is_room_for_an_egg(string skins, int saved, int read)
    {
        var model = new EasterDayActivityUserModel();
        model.DeserializeFromJson(SaveWriter.Dict(("eggsSkin", skins), ("eggsCount", saved)));
        Assert.Equal(read, model.eggsCount);
        Assert.Equal(read == 4, model.AddEgg("8"));
        Assert.Equal("8", model.eggsSkin[read]);
        Assert.Equal(5, model.SerializeToJson().GetString("eggsSkin", "").Split('|').Length);
    }
}
