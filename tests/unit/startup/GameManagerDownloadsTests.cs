/*
 * Checks what GameManager decides about downloads, and two small stores it keeps: chosen boosters
 * and parked objects. The download test launches the game with its shipped content, then swaps in
 * a small content folder with one missing bundle and flips the conditions one by one. The other
 * tests call GameManager directly, without a launch.
 */
using Brisklume;
using WqKit;

namespace StartupTests;

public sealed class GameManagerDownloadsTests : BundleTest
{
    static GameManager Game => GameManager.Instance!;

    [Fact]
    public void Downloads_run_while_the_start_needs_them_and_then_as_the_network_and_the_player_allow()
    {
        // The whole game starts, with what ships with it.
        Folders.Content = ShippedContent;
        Game.Launch();
        // The bundles are opened beside the launch, and may take longer.
        Until(() => Game.isLaunched && Manager.maxAssetDownloaders == 1);
        Assert.NotEmpty(Manager.GetBundleName(false, "Assets/Art/AbResources/Musics/Pellwick_BGM_3_Ver_4.wav")!);

        Folders.Content = Path.Combine(Root, "content");
        Server.Files[$"x-a.{Md5("a")}.ab"] = "a"u8.ToArray();
        // A stalling server keeps the download unfinished, so that only the conditions below can
        // switch it on or off.
        Server.Be(BundleServer.Mood.Stalls);
        Assert.Equal(0, Init($"{{\"assets\":[{Entry("x-a.ab", "a")}]}}", policy: "x"));
        var told = 0;
        EventManager.RegisterEvent(GameManager.ResourceDownloadStatusChange, () => told++);
        Manager.DownloadMissingAssets(true, "a.ab");
        Game.UpdateDownloadResourceStatus();
        Assert.True(Manager.isDownloadingMissingAssets);
        // What the start needs is there now, so downloading stops. Allowing carrier data isn't
        // enough to resume it: the connection must be active too, and that is noticed at the
        // connectivity event.
        Game.HasDownloadSmallNecessaryAssetBundle = true;
        Assert.False(Manager.isDownloadingMissingAssets);
        Game.CanDownloadAtCarrierData = true;
        Assert.False(Manager.isDownloadingMissingAssets);
        TimeManager.Instance!.IsConnectActive = true;
        EventManager.ExecuteEvent(NetworkStatus.ConnectivityChange);
        Assert.True(Manager.isDownloadingMissingAssets);
        Game.CanDownloadAtCarrierData = false;
        Assert.False(Manager.isDownloadingMissingAssets);
        // As many notices as occasions: the update, three changed settings and the connectivity
        // event. Allowing carrier data is among them, though downloading stayed off.
        Assert.Equal(5, told);

        // A server that fails gets some rest before it is asked again.
        Server.Be(BundleServer.Mood.Refuses);
        // Drops the stalled connection, and the list is emptied so that only requests to the
        // refusing server are counted.
        Server.HangUp();
        Server.Ranges.Clear();
        Game.CanDownloadAtCarrierData = true;
        for (var i = 0; i < 1000; i++)
        {
            Thread.Sleep(1);
            Step();
        }
        // At least 2 requests show that it tries again, at most 5 in 1000 steps that it pauses in
        // between.
        Assert.InRange(Server.Ranges.Count, 2, 5);
    }

    [Theory]
    [InlineData("b", 1, "abc")]
    [InlineData("b", 0, "ab")]
    [InlineData("b", -3, "ab")]
    [InlineData("a", 9, "abcd")]
    [InlineData("none", 0, "abcd")]
    public void Areas_are_asked_up_to_one_and_some_more(string meant, int more, string expected)
    {
        var areas = "abcd".Select(id => new AreaItem(id.ToString(), WqJSONObject.CreateDict()));
        // The result runs through the meant area plus "more" others: "b" with 1 gives "abc". A
        // negative number counts as 0, one too large stops at the last area, and without a match
        // all areas come.
        Assert.Equal(expected, string.Concat(GameManager.AreasUpTo(areas, a => a.id == meant, more).Select(a => a.id)));
    }

    [Fact]
    public void Chosen_boosters_wait_for_the_level()
    {
        // Reducing or using a booster that was never chosen must not leave an entry behind.
        Game.ReduceSelectedStartProp(StartPropType.Square, 1);
        Game.UseSelectedStartProp(StartPropType.Square);
        Assert.Empty(Game.SelectedStartPropDict);
        Game.AddSelectedStatrProp(StartPropType.Stripe, 2);
        Game.AddSelectedStatrProp(StartPropType.Stripe, 1);
        Game.ReduceSelectedStartProp(StartPropType.Stripe, 3);
        // 2 and 1 add up to 3, and taking 3 leaves an entry of 0. Only using the booster removes
        // it.
        Assert.Equal(0, Game.SelectedStartPropDict[StartPropType.Stripe]);
        Game.UseSelectedStartProp(StartPropType.Stripe);
        Assert.Empty(Game.SelectedStartPropDict);
    }

    [Fact]
    public void Parked_objects_outlive_their_scene()
    {
        var (room, other) = (new SceneObject("room") { Position = new(1, 2, 3) }, new SceneObject("other"));
        Assert.True(Game.AddCashObject("Room", room));
        // A name holds one object: the second is refused and stays active, while the parked one
        // has been switched off.
        Assert.False(Game.AddCashObject("Room", other) || room.Active || !other.Active);
        Scenes.Load("Elsewhere");
        Assert.Same(room, Game.GetCashObject("Room"));
        Assert.True(room.Active && room.Position == new Vector3(1, 2, 3));
        // Getting an object also takes it out, so a second request finds nothing.
        Assert.Null(Game.GetCashObject("Room"));

        Game.AddCashObject("Room", room);
        // A destroyed object must not go on blocking its name.
        room.DestroyNow();
        Assert.True(Game.AddCashObject("Room", new SceneObject("new")));
    }
}
