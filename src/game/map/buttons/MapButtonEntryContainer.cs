using WqKit;

namespace Brisklume;

/// <summary>The column of buttons at the side of the map. Its rows leave while something else is going on, and come back one after the other.</summary>
public sealed class MapButtonEntryContainer : Component
{
    const int BIG_STAY_MAX_ITEM_COUNT = 4;
    const float MinScale = 0.8f, ScaleChangeSpeed = 1, NarrowWindow = 1.5f;

    /// <summary>Where a row is shown, and where it waits out of sight.</summary>
    public float posXOutScreen = -350, poxXInScreen;

    public float itemHeight = 100;

    /// <summary>Seconds between rows that come or go together.</summary>
    public float gapTime = 0.07f;

    /// <summary>How far something has come, from 0 to 1: sliding in and out, closing up, and unfolding.</summary>
    public Curve inCurveAction = new(), upCurveAction = new(), groupExpandCurve = new();

    List<MapButtonEntryGroup> _items = [];
    double _nextShowTime, _nextHideTime;
    bool _isShowing;
    float _scale = 1;

    public static MapButtonEntryContainer? Current => SingleObject.Get<MapButtonEntryContainer>();

    /// <summary>There are buttons at the edge of the screen.</summary>
    public bool IsSeen => _isShowing && GetActiveCount() > 0;

    static bool IsFree => VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Normal } && !UIBoxOverlay.HasBox;

    protected override void OnCreate()
    {
        _isShowing = IsFree;
        _items = [.. Object.Children.Select(static row => row.Get<MapButtonEntryGroup>()).OfType<MapButtonEntryGroup>()];
        foreach (var (i, row) in _items.Index()) row.Init(this, i);
        EventManager.RegisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);
        EventManager.RegisterEvent(UIBoxOverlay.UIBoxOverlayInfoChangedEvent, UpdateView);
    }

    protected override void OnDestroy()
    {
        EventManager.UnregisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);
        EventManager.UnregisterEvent(UIBoxOverlay.UIBoxOverlayInfoChangedEvent, UpdateView);
    }

    void OnVuzEnvStatusChanged(VuzEnvStatus status) => UpdateView();

    void UpdateView()
    {
        if (IsFree == _isShowing) return;
        _isShowing = !_isShowing;
        foreach (var row in _items.Where(static row => row.isActive))
            if (_isShowing) row.Show(fromAutoShow: true);
            else row.Hide(notRemoveFromList: true);
    }

    public int GetActiveCount() => _items.Count(static row => row.isActive);

    /// <summary>Rows that aren't there leave no gap.</summary>
    public float GetY(MapButtonEntryGroup row) => itemHeight * (1 - _items.Count(above => above.isActive && above.index <= row.index));

    internal void OnItemShow(MapButtonEntryGroup row)
    {
        if (_isShowing) row.SlideIn(InTurn(ref _nextShowTime));
        CloseUp();
    }

    internal void OnItemHide(MapButtonEntryGroup row, bool keepsPlace)
    {
        if (!keepsPlace) row.isActive = false;
        CloseUp();
    }

    internal float NextHideDelay() => InTurn(ref _nextHideTime);

    float InTurn(ref double next)
    {
        var start = Math.Max(next, Clock.RealTime);
        next = start + gapTime;
        return (float)(start - Clock.RealTime);
    }

    void CloseUp()
    {
        foreach (var row in _items) row.TryMoveUpOrDown();
    }

    /// <summary>Many rows need room; an upright window has it.</summary>
    protected override void OnUpdate()
    {
        var crowded = GetActiveCount() > BIG_STAY_MAX_ITEM_COUNT && (float)Screen.Width / Screen.Height > NarrowWindow;
        var scale = Math.Clamp(_scale + (crowded ? -1 : 1) * Clock.Delta * ScaleChangeSpeed, MinScale, 1);
        if (scale == _scale) return;
        _scale = scale;
        Object.LocalScale = new(scale);
    }
}
