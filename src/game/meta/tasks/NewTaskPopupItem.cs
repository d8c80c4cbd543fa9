/*
 * Moves one sign by its own age: in from the side, down a row for each later sign, and out again.
 * NewTaskPopup calls Show and MoveDown, and reads IsStill and IsGone to time the next sign and to
 * take this one back.
 */
namespace Brisklume;

/// <summary>The sign of one new task: it slides in, makes room for later ones, and goes after a while.</summary>
public sealed class NewTaskPopupItem : Component
{
    const float SHOW_TIME = 2, SlideTime = 0.35f, Aside = -320;

    public Image iconImage;

    [Runtime] public NewTaskPopup container;

    /// <summary>
    /// _leavesAt is the age at which it starts to go. _place follows the whole number _index, one
    /// row per SlideTime.
    /// </summary>
    float _age, _leavesAt, _place, _index;

    /// <summary>It has come all the way.</summary>
    public bool IsStill => _age >= SlideTime && _age < _leavesAt;
    /// <summary>
    /// With no earlier Leave it starts to go at 2.35 seconds and is gone at 2.7.
    /// </summary>
    public bool IsGone => _age >= _leavesAt + SlideTime;

    public void Show(string task)
    {
        (_age, _leavesAt, _index, _place) = (0, SlideTime + SHOW_TIME, 0, 0);
        if (TaskConfig.Current.GetItem(task) is { } item) iconImage.Picture = AssetUtility.CreateTaskIcon(item.icon);
        Object.SetActive(true);
        // Puts it at its start beside the view before it is first drawn, instead of where it was
        // last.
        Place();
    }

    public void MoveDown() => _index++;

    /// <summary>After some seconds, or earlier.</summary>
    public void Leave(float seconds) => _leavesAt = MathF.Min(_leavesAt, MathF.Max(_age, SlideTime) + seconds);

    protected override void OnUpdate()
    {
        _age += Clock.Delta;
        _place = MathF.Min(_place + Clock.Delta / SlideTime, _index);
        Place();
        if (IsGone) Object.SetActive(false);
    }

    void Place()
    {
        var (come, gone) = (Math.Clamp(_age / SlideTime, 0, 1), Math.Clamp((_age - _leavesAt) / SlideTime, 0, 1));
        // 1 is fully aside, 0 in place. Halfway in, at age 0.175, it is 0.125, which is 40 units
        // to the left.
        var aside = MathF.Pow(1 - come, 3) + gone * gone;
        var step = _place - MathF.Floor(_place);
        // Only the fraction is eased, so that each row is a movement of its own: 1.5 gives one row
        // plus the eased half.
        var way = MathF.Floor(_place) + Ease.InOut(step);
        Object.Rect!.At = new(Aside * aside, -way * (Object.Rect.Height + container.gap));
    }

    public void OnClick() => container.OpenTasks();
}
