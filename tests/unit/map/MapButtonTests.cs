/*
 * Builds a column of button rows, shows and hides single buttons, and compares where the rows
 * stand after given times. Build must come first: it enters the map, clones the rows into _rows
 * from the top down and waits until nothing else is open. The tests then advance the Runner and
 * read the result through Places().
 */
using Brisklume;
using StartupTests;

namespace MapTests;

/// <summary>The column of buttons at the side of the map.</summary>
public sealed class MapButtonTests : LaunchTest
{
    readonly List<MapButtonEntryGroup> _rows = [];

    /// <summary>Beside the game's own column, one whose rows have so many buttons.</summary>
    void Build(params int[] buttons)
    {
        EnterMap();
        var column = new SceneObject("Column", UIManager.Instance!.GetHolderByType(UIHolderType.HUD));
        // Kept inactive until the container has the positions and curves by which the rows are
        // moved.
        column.SetActive(false);
        foreach (var count in buttons)
        {
            var row = Assets.Find<SceneObject>("Map/ButtonRow")!.Clone(column);
            for (var i = 0; i < count; i++) Assets.Find<SceneObject>("Map/SideButton")!.Clone(row.Find("Strip/Buttons")!).Add<VuzUIDailyBonusEntry>();
            _rows.Add(row.Get<MapButtonEntryGroup>()!);
        }
        var container = column.Add<MapButtonEntryContainer>();
        (container.posXOutScreen, container.poxXInScreen) = (-10, 90);
        // Even curves from 0 to 1; a row rests at 90 while hidden and at -10 while shown.
        container.inCurveAction = container.upCurveAction = container.groupExpandCurve = Curve.Linear(0, 0, 1, 1);
        column.SetActive(true);
        Until(() => VuzEnvController.current!.Status == VuzEnvStatus.Normal && !UIBoxOverlay.HasBox);
    }

    static List<MapButtonEntry> ButtonsOf(MapButtonEntryGroup row) => row.Object.GetAllInChildren<MapButtonEntry>(true);

    string Places() => string.Join(' ', _rows.Select(static row => $"{row.Object.Rect!.At.X:0}/{row.Object.Rect.At.Y:0}"));

    [Fact]
    public void Rows_come_one_after_the_other_close_up_and_leave_while_something_else_is_open()
    {
        Build(1, 1, 1);
        Assert.Equal("90/0 90/0 90/0", Places());
        foreach (var row in _rows) ButtonsOf(row)[0].Show();
        Runner.Advance(0.3);
        // Caught on the way: an earlier row has come further from 90 towards -10.
        Assert.True(_rows[0].Object.Rect!.At.X < _rows[1].Object.Rect!.At.X && _rows[1].Object.Rect!.At.X < _rows[2].Object.Rect!.At.X);
        Runner.Advance(1);
        Assert.Equal("-10/0 -10/-100 -10/-200", Places());

        ButtonsOf(_rows[1])[0].Hide();
        Runner.Advance(1);
        // The hidden row keeps its height while it leaves, and the third moves up from -200 to
        // -100 to close the gap.
        Assert.Equal("-10/0 90/-100 -10/-100", Places());

        VuzEnvController.current!.Status = VuzEnvStatus.Task;
        Runner.Advance(1);
        Assert.Equal("90/0 90/-100 90/-100", Places());
        VuzEnvController.current.Status = VuzEnvStatus.Normal;
        ButtonsOf(_rows[1])[0].Show();
        Runner.Advance(2);
        Assert.Equal("-10/0 -10/-100 -10/-200", Places());
    }

    [Fact]
    public void A_row_unfolds_and_any_click_folds_it()
    {
        Build(3);
        var (row, buttons, strip) = (_rows[0], ButtonsOf(_rows[0]), _rows[0].Object.Find("Strip")!);
        buttons[0].Show();
        // One shown button needs no arrow; a second one brings it.
        Assert.False(strip.Find("Arrow")!.ActiveSelf);
        buttons[2].Show();
        Assert.True(strip.Find("Arrow")!.ActiveSelf);
        row.ArrowClick();
        Runner.Advance(1);
        // Two shown buttons of 130 make 260; the hidden middle one takes no place, so the third
        // stands at -130.
        Assert.Equal((260, 0f, -130f), (strip.Rect!.Width, buttons[0].Object.Rect!.At.X, buttons[2].Object.Rect!.At.X));
        Input.FeedTouch(0, TouchPhase.Began, new(5, 5));
        Step(2);
        Input.FeedTouch(0, TouchPhase.Ended, new(5, 5));
        Runner.Advance(1);
        Assert.Equal((130, -300f), (strip.Rect.Width, buttons[2].Object.Rect!.At.X));
    }
}
