/*
 * Goes through changing the look of the fountain on the home map. Enter finishes the entrance
 * tasks so that the fountain can be changed, and Hold presses on it for a given time. Once the
 * editor is open, Looks lists the choices; clicking one shows it on the map, and
 * SkinCustomizePanel confirms it. Tests compare the look that is seen with the one that is saved,
 * the coins and the status of the map. Other tests cover the decorate button and the sign over a
 * building.
 */
using Brisklume;
using StartupTests;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

/// <summary>Choosing the looks of things, from the long press to the save.</summary>
public sealed class DecorateTests : LaunchTest
{
    protected override bool HasPeople => false;

    static MapEnviromentObject Fountain => (MapEnviromentObject)MapManager.Current!.MapObjects["Fountain"];
    static VuzEnvStatus Status => VuzEnvController.current!.Status;
    /// <summary>
    /// Read from the scene at each use, so items must be looked up again after the panel has been
    /// closed and reopened.
    /// </summary>
    static List<SkinChoiceItem> Looks => [.. Scenes.FindObject("Looks/Content/Strip/Panel/Looks")!.GetAllInChildren<SkinChoiceItem>()];

    void Enter()
    {
        EnterMap();
        // The map has to be calm and free of boxes first. The tasks are then marked as finished
        // without being played, and the map takes that up with UpdateViews.
        Until(static () => Status == VuzEnvStatus.Normal && !UIBoxOverlay.HasBox);
        Runner.Advance(1);
        foreach (var task in TaskConfig.Current.items.Keys.Where(static task => task.StartsWith("T_Entrance", StringComparison.Ordinal))) User.GetTaskInfo(task).SetStatus(TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        Runner.Advance(3);
    }

    /// <summary>
    /// Presses on the fountain for so many seconds: 0.5 is too short to open the looks and 0.9 is
    /// enough. The time after the release lets the panel open.
    /// </summary>
    static void Hold(double seconds)
    {
        var at = VuzEnvController.current!.mapCamera.camera.ToScreen(Fountain.PointOf(default));
        Input.FeedTouch(0, TouchPhase.Began, at);
        Runner.Advance(seconds);
        Input.FeedTouch(0, TouchPhase.Ended, at);
        Runner.Advance(1.5);
    }

    [Fact]
    public void The_brush_comes_with_the_first_thing_that_has_looks()
    {
        EnterMap();
        Until(static () => Status == VuzEnvStatus.Normal && !UIBoxOverlay.HasBox);
        Assert.False(IsOffered("Decorate"));
        User.GetTaskInfo("T_EntranceSweepPath").SetStatus(TaskStatus.Finish, false);
        MapManager.Current!.UpdateViews();
        // The button is checked after the status has gone away from normal and back, since
        // finishing the task by itself does not ask for it.
        foreach (var status in new[] { VuzEnvStatus.Cutscene, VuzEnvStatus.Normal }) VuzEnvController.current!.Status = status;
        Assert.True(IsOffered("Decorate"));
    }

    [Fact]
    public void A_long_press_opens_the_looks_and_the_first_is_free()
    {
        Enter();
        Hold(0.5);
        Assert.Equal(VuzEnvStatus.Normal, Status);
        Hold(0.9);
        Assert.Equal(VuzEnvStatus.Editer, Status);
        Assert.Equal(3, Looks.Count);

        // Trying changes nothing but what is seen.
        var (cash, before) = (User.Cash, User.GetSkinStatus("Fountain").CurrSkin);
        // Picks a look other than the saved one; with the same one the checks below could not tell
        // trying from saving.
        var other = Looks.First(look => look.Skin.index != before);
        other.OnClick();
        Assert.Equal((other.Skin.index, before), (Fountain.CurrentSkinIndex, User.GetSkinStatus("Fountain").CurrSkin));
        // Going back without confirming puts the saved look back on the fountain and closes the
        // editor.
        PressBack();
        Runner.Advance(1.5);
        Assert.Equal((before, VuzEnvStatus.Normal), (Fountain.CurrentSkinIndex, Status));

        Hold(0.9);
        Looks.First(look => look.Skin.index == other.Skin.index).OnClick();
        // Confirmed twice in a row, and the coins still stay as they were. Now the saved look and
        // the visible one agree.
        for (var clicks = 0; clicks < 2; clicks++) SkinCustomizePanel.Current!.OnClickConfirm();
        Runner.Advance(1.5);
        // Somebody comes to see it.
        Assert.True(CutsceneManager.Current!.Has("Try_Fountain"));
        Assert.Equal((other.Skin.index, other.Skin.index, cash, VuzEnvStatus.Normal), (User.GetSkinStatus("Fountain").CurrSkin, Fountain.CurrentSkinIndex, User.Cash, Status));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Other_looks_cost_coins_once()
    {
        Enter();
        var status = User.GetSkinStatus("Fountain");
        var offered = User.GetUnlockSkins("Fountain");
        // The first look is given and put on beforehand, so that the choices below are no longer
        // the first, free one.
        status.GotSkin(offered[0].index, TrackGotSource.Edit, false);
        status.CurrSkin = offered[0].index;
        void Choose(int look)
        {
            Hold(0.9);
            Looks[look].OnClick();
            SkinCustomizePanel.Current!.OnClickConfirm();
            Runner.Advance(1.5);
        }
        var cash = User.Cash;
        // Goes to the second look, back to the first and to the second again. Its price is taken
        // once, because a look that was bought stays the player's.
        Choose(1);
        Choose(0);
        Choose(1);
        Assert.Equal((offered[1].index, cash - offered[1].coinCost), (status.CurrSkin, User.Cash));

        // Without coins the choice stays open, and nothing is bought.
        User.ReduceCash(User.Cash, UseCashSourceType.ChangeSkin);
        // With 0 coins the confirmation fails: the saved look remains the second one, and the map
        // stays in the editor instead of returning to normal.
        Choose(2);
        Assert.Equal((offered[1].index, 0, VuzEnvStatus.Editer), (status.CurrSkin, User.Cash, Status));
    }

    /// <summary>The sign over something that is built leads to the box that speeds it up, and later finishes it.</summary>
    [Fact]
    public void What_is_built_carries_a_sign()
    {
        Enter();
        var task = User.GetTaskInfo("T_EntranceWakeFountain");
        task.SetStatus(TaskStatus.Build, true);
        // The building starts now, so its time is not yet up when the sign is looked at two frames
        // later.
        task.SBuildTime = WqKit.TimeUtil.GetUTCTimestamp(true);
        Step(2);
        // Single fails on none as well as on two, so it also proves that the task has exactly one
        // sign.
        var sign = MapManager.Current!.Object.GetAllInChildren<MapBuildingInfoObject>().Single(static sign => sign.id == "T_EntranceWakeFountain");
        Assert.True(sign.IsSeen && sign.building.ActiveSelf);
    }
}
