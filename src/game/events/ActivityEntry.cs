using System.Collections;

namespace Brisklume;

/// <summary>The button of a live event at the side of the map. It shows the time that is left, and opens the event's box.</summary>
public class ActivityEntry : MapButtonEntry
{
    static readonly Dictionary<ActivityType, ActivityEntry> Known = [];

    /// <summary>How many buttons of each row are moving. Their row stays unfolded, and boxes wait.</summary>
    static readonly Dictionary<MapButtonEntryGroup, int> _animatingGroups = [];

    static ActivityEntry() => Runner.Resetting += static () =>
    {
        Known.Clear();
        _animatingGroups.Clear();
    };

    public static ActivityEntry? Of(ActivityType type) => Known.GetValueOrDefault(type).Alive();
    public static bool hasAnimatingEntry => _animatingGroups.Count > 0;

    public ActivityType type;
    public Text? time;

    MapButtonEntryGroup? _row;
    readonly Countdown _timeLeft = new();

    protected static ActivityManager Events => ActivityManager.Instance!;

    protected override void OnCreate()
    {
        base.OnCreate();
        _row = Object.GetInParents<MapButtonEntryGroup>();
        Known[type] = this;
        UpdateView();
    }

    protected override void OnEnable() => UpdateView();

    /// <summary>The player looks at something else: what moves here ends, and nothing may wait for it.</summary>
    protected override void OnDisable() => isPlayingAnim = false;

    public virtual void UpdateView()
    {
        if (Events.GetIsShowMapEntry(type)) Show();
        else Hide();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (state == State.Showing) _timeLeft.Show(time, Events.GetTimeLeft(type));
    }

    protected override void OnClick()
    {
        base.OnClick();
        if (!UIBoxOverlay.HasBox) Events.GetController(type, false)?.OnEntryClicked();
    }

    /// <summary>Something on it moves that the player is to see.</summary>
    public bool isPlayingAnim
    {
        get;
        protected set
        {
            if (field == value || _row == null) return;
            field = value;
            var moving = _animatingGroups.GetValueOrDefault(_row) + (value ? 1 : -1);
            if (moving > 0) _animatingGroups[_row] = moving;
            else _animatingGroups.Remove(_row);
            if (value && moving == 1) _row.UnFold();
            else if (moving == 0) _row.Collapse();
        }
    }

    /// <summary>The player comes home, and what is written on it changes before his eyes.</summary>
    protected void Change(Action before, Action now, bool isMore)
    {
        if (state == State.Showing && !isPlayingAnim) StartRoutine(Changing(before, now, isMore));
    }

    IEnumerator Changing(Action before, Action now, bool isMore)
    {
        isPlayingAnim = true;
        before();
        yield return Wait.Seconds(0.9f);
        now();
        Breathe();
        if (isMore) SoundManager.MapLevelButtonOn();
        yield return Wait.Seconds(0.7f);
        isPlayingAnim = false;
    }

    /// <summary>The player sees that something has changed.</summary>
    protected void Breathe()
    {
        if (GetContent() is not { } content || AssetUtility.CreateCurveTemplate("button_Breathe") is not { } breath) return;
        breath.target = content;
        breath.info.loop = false;
        breath.isExecute = true;
    }

    /// <summary>Events stand behind what else is shown in their row; among them that which began last comes first.</summary>
    public override int CompareTo(MapButtonEntry other)
    {
        if (base.CompareTo(other) is not 0 and var shown) return shown;
        if (other is not ActivityEntry entry || entry == this) return 0;
        return (Events.GetStartTime(entry.type), Events.GetConfigOpenTime(entry.type), entry.type).CompareTo((Events.GetStartTime(type), Events.GetConfigOpenTime(type), type));
    }
}
