namespace Brisklume;

// Pieces whose fall has ended.
public sealed partial class Engine
{
    readonly Dictionary<ElementModel, Vector2> _moveDoneElements = [], _lastFrameMoveDoneElements = [];

    /// <summary>A piece has arrived in its cell, with the direction in which it moved. Whether it has landed is seen once all new moves are known.</summary>
    internal void OnMoveDone(ElementModel element, Vector2 direction) => _moveDoneElements[element] = direction;

    /// <summary>A piece right behind one that goes on falling will most likely do the same, so its landing waits for a frame.</summary>
    void HandleMoveDoneElements()
    {
        foreach (var (element, direction) in _lastFrameMoveDoneElements)
            if (element is { isMoving: false, isDead: false }) EndElementMove(element, direction);
        _lastFrameMoveDoneElements.Clear();
        if (_moveDoneElements.Count == 0) return;

        foreach (var element in _moveDoneElements.Keys)
        {
            if (!element.isMoving || element.isDead) continue;
            for (var cell = _grid!.GetCellAt(element.position)?.prev; cell?.element is { isMoving: false } behind && _moveDoneElements.TryGetValue(behind, out var direction); cell = cell.prev)
                if (!_lastFrameMoveDoneElements.TryAdd(behind, direction)) break;
        }
        foreach (var (element, direction) in _moveDoneElements)
            if (element is { isMoving: false, isDead: false } && !_lastFrameMoveDoneElements.ContainsKey(element)) EndElementMove(element, direction);
        _moveDoneElements.Clear();
    }

    void EndElementMove(ElementModel element, Vector2 direction)
    {
        element.moveInfo.Reset();
        if (currGridView?.GetElement(element) is { CanShowFallingOrDroppedAnim: true } view) view.ShowDroppedAnim(direction);
        if (!element.soundFlag) return;
        SoundManager.MoveHit();
        element.soundFlag = false;
    }
}
