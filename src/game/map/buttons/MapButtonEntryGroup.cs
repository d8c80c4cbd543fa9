/*
 * Takes a row through SlideIn and Stay when it is wanted, and through SlideOut and Hide when it
 * isn't. Init has to run first, as it sets Container and _place. Entries report through Show and
 * OnItemHide, and the container decides through SlideIn when the row may start. SetState only
 * notes where a slide begins and ends; OnUpdate carries it out, together with the vertical glide.
 * Folding is separate: Expanded sets the arrow, the strip and the targets of the entries together.
 */
namespace Brisklume;

/// <summary>A row of buttons at the side of the map. It shows the first of them; an arrow unfolds the others.</summary>
public sealed class MapButtonEntryGroup : Component
{
    public enum State { Hide, SlideIn, SlideOut, Stay }

    const float SlideInTime = 0.6f, SlideOutTime = 0.4f, MoveUpTime = 0.3f;

    /// <summary>How much room a button takes.</summary>
    public float itemWidth = 130;

    List<MapButtonEntry> _entries = [];
    MapButtonEntryGroupContent _content;
    MapButtonGroupArrow? _arrow;
    UIRect _place;
    /// <summary>
    /// _notRemoveFromList tells SetState whether the row keeps its place once it has slid out.
    /// </summary>
    bool _expanded, _arrowClicked, _notRemoveFromList;
    float _delay, _slideTime, _fromX, _toX, _moveUpTime = MoveUpTime, _fromY, _toY;

    public MapButtonEntryContainer Container { get; private set; }
    public State state { get; private set; }

    /// <summary>It has a place in the column.</summary>
    public bool isActive { get; internal set; }

    /// <summary>From above.</summary>
    public int index { get; private set; }

    public bool Expanded
    {
        get => _expanded;
        set
        {
            _expanded = value;
            _arrow?.toLeft = !value;
            if (value) _content.Expand(GetActiveEntriesCount());
            else _content.Collapse();
            RefreshEntriesTargetX();
        }
    }

    internal void Init(MapButtonEntryContainer container, int i)
    {
        (Container, index, _place) = (container, i, Object.Rect!);
        _content = Object.GetInChildren<MapButtonEntryGroupContent>(true)!;
        _content.Init(itemWidth, container.groupExpandCurve);
        _arrow = Object.GetInChildren<MapButtonGroupArrow>(true);
        _entries = Object.GetAllInChildren<MapButtonEntry>(true);
        (_toX, _toY) = (container.poxXInScreen, _place.At.Y);
        _place.At = new(_toX, _toY);
        RefreshEntriesTargetX();
    }

    /// <summary>A button that doesn't stand in the template of the row.</summary>
    internal void Add(MapButtonEntry entry)
    {
        _entries.Add(entry);
        RefreshEntriesTargetX();
    }

    public int GetActiveEntriesCount() => _entries.Count(static entry => entry.state == MapButtonEntry.State.Showing);

    /// <summary>Folded, the others wait out of sight behind the first.</summary>
    void RefreshEntriesTargetX()
    {
        // The sort is stable: with the base CompareTo, an entry that has just been shown lands
        // behind those already shown.
        _entries = [.. _entries.Order(Comparer<MapButtonEntry>.Create(static (a, b) => a.CompareTo(b)))];
        // With the default width the third entry goes to -260 unfolded and to -600 folded.
        foreach (var (i, entry) in _entries.Index()) entry.SetTargetX(-i * (_expanded ? itemWidth : itemWidth + 170));
    }

    void RefreshAfterActiveEntriesChanged()
    {
        var shown = GetActiveEntriesCount();
        _content.RefreshAfterActiveEntriesChanged(shown);
        _arrow?.isVisible = shown > 1;
    }

    // ---- coming and going

    /// <param name="fromAutoShow">The whole column comes back.</param>
    public void Show(bool fromAutoShow)
    {
        if (state is State.Hide or State.SlideOut)
        {
            isActive = true;
            // A slide out that was to give up the place no longer does.
            if (!fromAutoShow) _notRemoveFromList = true;
            // While the container isn't showing, this only gives the row its place; the slide
            // follows when the container comes back.
            Container.OnItemShow(this);
        }
        RefreshAfterActiveEntriesChanged();
        if (!fromAutoShow) RefreshEntriesTargetX();
    }

    /// <param name="notRemoveFromList">It keeps its place in the column.</param>
    public void Hide(bool notRemoveFromList)
    {
        // Once a row is leaving for good, a later request to keep its place doesn't count: in
        // SlideOut with false stored, true still gives false.
        _notRemoveFromList = notRemoveFromList && (state != State.SlideOut || _notRemoveFromList);
        // A hidden row has nothing to slide, so its place is settled at once.
        if (state == State.Hide) Container.OnItemHide(this, notRemoveFromList);
        else SetState(State.SlideOut);
        if (_expanded) Expanded = false;
        RefreshAfterActiveEntriesChanged();
    }

    internal void OnItemHide()
    {
        if (GetActiveEntriesCount() == 0) Hide(notRemoveFromList: false);
        else
        {
            RefreshAfterActiveEntriesChanged();
            RefreshEntriesTargetX();
        }
    }

    /// <summary>Comes in after some seconds.</summary>
    internal void SlideIn(float delay)
    {
        SetState(State.SlideIn);
        _delay = delay;
    }

    void SetState(State to)
    {
        // Its place is given away before it comes back.
        if (state == State.SlideOut && to == State.SlideIn && !_notRemoveFromList) SetState(State.Hide);
        if (to == state) return;
        state = to;
        switch (to)
        {
            // The slide starts from where the row stands, so it can turn round midway. Whatever
            // the names suggest, posXOutScreen is where a row is seen and poxXInScreen where it
            // waits.
            case State.SlideIn: (_fromX, _toX, _slideTime) = (_place.At.X, Container.posXOutScreen, 0); break;
            // Rows that leave together take turns: with a gapTime of 0.07 they wait about 0, 0.07
            // and 0.14 seconds.
            case State.SlideOut: (_fromX, _toX, _slideTime, _delay) = (_place.At.X, Container.poxXInScreen, 0, Container.NextHideDelay()); break;
            case State.Hide: Container.OnItemHide(this, _notRemoveFromList); break;
        }
        TryMoveUpOrDown();
    }

    /// <summary>Rows close up when one above them goes.</summary>
    internal void TryMoveUpOrDown()
    {
        var y = Container.GetY(this);
        if (!isActive || y == _toY) return;
        (_fromY, _toY, _moveUpTime) = (_place.At.Y, y, 0);
        // Out of sight no glide is needed, so the row jumps to its height.
        if (state == State.Hide || _place.At.X == Container.poxXInScreen) (_moveUpTime, _place.At) = (MoveUpTime, new(_place.At.X, y));
    }

    protected override void OnUpdate()
    {
        if ((_delay -= Clock.Delta) > 0) return;
        var (x, y) = (_place.At.X, _place.At.Y);
        if (_moveUpTime < MoveUpTime)
        {
            _moveUpTime = MathF.Min(_moveUpTime + Clock.Delta, MoveUpTime);
            y = float.Lerp(_fromY, _toY, Container.upCurveAction.Evaluate(_moveUpTime / MoveUpTime));
        }
        if (state is State.SlideIn or State.SlideOut)
        {
            var length = state == State.SlideIn ? SlideInTime : SlideOutTime;
            _slideTime = MathF.Min(_slideTime + Clock.Delta, length);
            x = float.Lerp(_fromX, _toX, Container.inCurveAction.Evaluate(_slideTime / length));
        }
        _place.At = new(x, y);
        // The slide ends when x is exactly _toX, so inCurveAction has to give 1 at its end. The
        // position is written first because SetState may read and change it.
        if (state is State.SlideIn or State.SlideOut && x == _toX) SetState(state == State.SlideIn ? State.Stay : State.Hide);
    }

    // ---- folding

    public void ArrowClick()
    {
        // Keeps OnLateUpdate from taking the touch that hit the arrow for a click elsewhere and
        // folding the row again at once.
        _arrowClicked = true;
        Expanded = !_expanded;
    }

    public void UnFold()
    {
        if (isActive && !_expanded && state is State.SlideIn or State.Stay) Expanded = true;
    }

    public void Collapse()
    {
        if (_expanded) Expanded = false;
    }

    /// <summary>A click anywhere else folds it.</summary>
    protected override void OnLateUpdate()
    {
        // A touch that ends on one of the row's own buttons folds it as well.
        if (!_arrowClicked && _expanded && Input.Touches.Any(static touch => touch.Phase == TouchPhase.Ended)) Expanded = false;
        _arrowClicked = false;
    }
}
