/*
 * Turns a rectangle measured on the content into limits for a scroll view, and plays queued moves
 * of the content's holder. The constructor ties OnScrolling to the view, so reported positions are
 * clamped to the limits. These are worked out in the elasticRect setter from the content of that
 * moment, so SetContent comes first; on its own it only places the content anew. AutoScrollAction
 * fills a list that RunNextMove works off.
 */
using WqKit;

namespace Brisklume;

/// <summary>
/// Keeps something within an elastic rectangle of a scroll view, and scrolls it by itself until the player takes over.
/// </summary>
public sealed class ScrollHelper
{
    const float UnitsPerPixel = 0.01f;

    readonly ScrollView _scrollRect;
    readonly SceneObject _contentHolder;
    /// <summary>
    /// The first entry is the move now running; it leaves the list only when it has ended.
    /// </summary>
    readonly List<WqMoveTo> _autoScrollActions = [];
    SceneObject? _content;
    (Vector2 Min, Vector2 Size) _elasticRect;
    WqSequenceState? _autoScrollCurrState;
    bool _autoScrollActionInterruptable;

    /// <summary>
    /// Scroll positions as shares, where 0 to 1 spans the elastic rectangle; they go beyond that
    /// where content lies outside it.
    /// </summary>
    public float minHPos, maxHPos = 1, minVPos, maxVPos = 1;
    public float minScrollX, maxScrollX, minScrollY, maxScrollY;

    public ScrollHelper(ScrollView scrollRect, SceneObject contentHolder)
    {
        (_scrollRect, _contentHolder) = (scrollRect, contentHolder);
        scrollRect.Scrolled += OnScrolling;
    }

    public ScrollView ScrollRect => _scrollRect;
    public SceneObject contentHolder => _contentHolder;
    public SceneObject? content => _content;

    Vector2 ViewSize => _scrollRect.Object.Rect!.Size;
    Vector2 ContentSize => _content?.Rect?.Size ?? default;
    Vector2 ElasticMax => _elasticRect.Min + _elasticRect.Size;

    /// <summary>The area over which the content may be scrolled.</summary>
    public (Vector2 Min, Vector2 Size) elasticRect
    {
        get => _elasticRect;
        set
        {
            // Stored first, because UpdateContentPos and ElasticMax below read the field.
            _elasticRect = value;
            UpdateContentPos();
            (minHPos, maxHPos, minVPos, maxVPos) = (0, 1, 0, 1);
            var tooSmall = value.Size.X < 1 || value.Size.Y < 1;
            _contentHolder.Rect!.SizeDelta = tooSmall ? Vector2.Zero : value.Size;
            if (tooSmall || _content == null) return;
            var room = value.Size - ViewSize;
            if (_scrollRect.Horizontal)
            {
                // With content 2000 wide, a rectangle from 200 to 1400 and a view of 800, the room
                // is 400. The left adds 200 / 400, the right 600 / 400, so the limits become -0.5
                // and 2.5.
                minHPos -= Beyond(value.Min.X, room.X);
                maxHPos += Beyond(ContentSize.X - ElasticMax.X, room.X);
            }
            if (_scrollRect.Vertical)
            {
                // The ends are swapped against the horizontal case: Min.Y widens the upper limit,
                // and what lies past the rectangle's far edge widens the lower.
                minVPos -= Beyond(ContentSize.Y - ElasticMax.Y, room.Y);
                maxVPos += Beyond(value.Min.Y, room.Y);
            }
            UpdateScrollX(ViewSize.X);
            UpdateScrollY(ViewSize.Y);
        }
    }

    /// <summary>A share of the way that can be scrolled; none where there is no such way.</summary>
    static float Beyond(float length, float room) => room != 0 && length / room is > 0 and var share ? share : 0;

    /// <summary>
    /// Half the surplus to either side, in units: a rectangle of 1200 in a view of 800 gives -2 to
    /// 2.
    /// </summary>
    public void UpdateScrollX(float scrollerSize) => minScrollX = -(maxScrollX = (_elasticRect.Size.X - scrollerSize) * 0.5f * UnitsPerPixel);
    public void UpdateScrollY(float scrollerSize) => minScrollY = -(maxScrollY = (_elasticRect.Size.Y - scrollerSize) * 0.5f * UnitsPerPixel);

    public void SetContent(SceneObject? value, bool destroyOld)
    {
        // Setting the same content again neither destroys nor detaches it, even with destroyOld.
        if (value != _content)
        {
            if (destroyOld) _content.Alive()?.Destroy();
            else _content.Alive()?.SetParent(null, false);
            _content = value;
            value.Alive()?.SetParent(_contentHolder, false);
        }
        UpdateContentPos();
    }

    public void UpdateContentPos()
    {
        if (_content == null) return;
        // Shifts the content so that the rectangle's middle falls on the holder's. With the
        // numbers above, X is (2000 - 1400 - 200) / 2 = 200. Y has the opposite sign.
        var at = _elasticRect.Size.X < 1 || _elasticRect.Size.Y < 1
            ? Vector2.Zero
            : new Vector2(ContentSize.X - ElasticMax.X - _elasticRect.Min.X, _elasticRect.Min.Y - (ContentSize.Y - ElasticMax.Y)) * 0.5f;
        _content.LocalPosition = new(at, _content.LocalPosition.Z);
    }

    /// <summary>
    /// Math.Clamp needs each minimum to be no greater than its maximum, which holds while the
    /// rectangle is at least as large as the view.
    /// </summary>
    public Vector3 GetCorrectedContentPos(Vector3 position) => new(
        Math.Clamp(position.X, minScrollX, maxScrollX), Math.Clamp(position.Y, minScrollY, maxScrollY), position.Z);

    public void SetActive(bool active) => _scrollRect.Enabled = active;

    // ---- scrolling by itself

    public void AutoScrollAction(bool interruptable, params ReadOnlySpan<WqMoveTo> moves)
    {
        StopAutoScrollAction();
        _autoScrollActionInterruptable = interruptable;
        _autoScrollActions.AddRange(moves);
        RunNextMove();
    }

    void RunNextMove()
    {
        // A state that is set means the first move has just ended. On the call from
        // AutoScrollAction it is null, so that the first move is kept and run.
        if (_autoScrollCurrState != null) _autoScrollActions.RemoveAt(0);
        _autoScrollCurrState = null;
        if (_autoScrollActions.Count == 0) return;
        _autoScrollCurrState = _contentHolder.RunActions(_autoScrollActions[0], new WqCallFunc(RunNextMove)) as WqSequenceState;
    }

    public void StopAutoScrollAction()
    {
        // List and state are cleared together: a state left over an empty list would make RemoveAt
        // fail in RunNextMove.
        _autoScrollActions.Clear();
        _contentHolder.StopAction(_autoScrollCurrState);
        _autoScrollCurrState = null;
    }

    public void OnScrolling(Vector2 position)
    {
        // The move's own scrolling arrives here too, so it is stopped only if the holder is not
        // where the move last put it.
        if (_autoScrollActionInterruptable && _autoScrollCurrState != null && !IsWhereMoved()) StopAutoScrollAction();
        var kept = position;
        if (_scrollRect.Horizontal) kept.X = Math.Clamp(kept.X, minHPos, maxHPos);
        if (_scrollRect.Vertical) kept.Y = Math.Clamp(kept.Y, minVPos, maxVPos);
        // Written only if clamping changed something, so a position within the limits is left
        // alone.
        if (kept != position) _scrollRect.Position = kept;
    }

    /// <summary>The running move has brought the content to where it is; otherwise it was the player.</summary>
    bool IsWhereMoved() => _autoScrollCurrState!.ActionStates(0) is WqMoveToState move &&
        Vector3.DistanceSquared(move.IsWorld ? _contentHolder.Position : _contentHolder.LocalPosition, move.PreviousPosition) < 1e-10f;
}
