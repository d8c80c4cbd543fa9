/*
 * Stands for one button of a row and reports to the MapButtonEntryGroup above it when it comes or
 * goes. OnCreate finds the row and hides the content; Show and Hide switch the content and then
 * tell the row, which counts and sorts its entries by state and answers through SetTargetX. From
 * there OnUpdate slides the entry to its new x. OnClick does nothing here and is left to derived
 * entries.
 */
using WqKit;

namespace Brisklume;

/// <summary>A button at the side of the map, which decides by itself whether it is shown.</summary>
public abstract class MapButtonEntry : Component
{
    public enum State { Hide, Showing }

    const float MoveTime = 0.6f;

    /// <summary>The template of what is shown, unless it lies below the entry from the start.</summary>
    public string buttonPrafebName = "";

    MapButtonEntryGroup? _entryGroup;
    SceneObject? _content;
    State _state;
    double _movesSince;
    float _posXBeforeMove, _targetPosX;

    public State state => _state;

    protected override void OnCreate()
    {
        _entryGroup = Object.GetInParents<MapButtonEntryGroup>();
        if (Object.Children.Count > 0) _content = Take(Object.Children[0]);
        _content?.SetActive(false);
        Object.SiblingIndex = int.MaxValue;
    }

    /// <summary>
    /// A failed load leaves _content null, so the next call tries again.
    /// </summary>
    public SceneObject? GetContent() => _content ??= LoadContent();

    SceneObject? LoadContent()
    {
        if (AssetUtility.InstantiatePrefab(buttonPrafebName) is not { } made)
        {
            WqDebug.LogError("创建右侧按钮失败：" + buttonPrafebName);
            return null;
        }
        made.Name = "Content";
        made.SetParent(Object, false);
        return Take(made);
    }

    SceneObject Take(SceneObject content)
    {
        if (content.GetInChildren<Button>(inactive: true) is { } button) button.Clicked += OnClick;
        return content;
    }

    public void Show()
    {
        if (_state == State.Showing) return;
        _state = State.Showing;
        GetContent()?.SetActive(true);
        Object.SiblingIndex = 0;
        _entryGroup?.Show(fromAutoShow: false);
    }

    public void Hide()
    {
        if (_state == State.Hide) return;
        // The state changes before the row is told, because OnItemHide counts the entries that are
        // still Showing.
        _state = State.Hide;
        GetContent()?.SetActive(false);
        _entryGroup?.OnItemHide();
    }

    protected virtual void OnClick() { }

    /// <summary>Where it stands in its row: those that are shown come first.</summary>
    public virtual int CompareTo(MapButtonEntry other) => _state == other._state ? 0 : _state == State.Hide ? 1 : -1;

    /// <summary>Moves it along its row.</summary>
    internal void SetTargetX(float x)
    {
        // The same target again must not restart a move that is under way.
        if (x == _targetPosX) return;
        (_movesSince, _posXBeforeMove, _targetPosX) = (Clock.RealTime, Object.Rect!.At.X, x);
    }

    protected override void OnUpdate()
    {
        var rect = Object.Rect!;
        if (_entryGroup == null || rect.At.X == _targetPosX) return;
        var done = (float)Math.Min((Clock.RealTime - _movesSince) / MoveTime, 1);
        // At the end the target itself is written, so the comparison above stops the updates
        // whatever the curve gives at 1.
        rect.At = new(done >= 1 ? _targetPosX : float.Lerp(_posXBeforeMove, _targetPosX, _entryGroup.Container.groupExpandCurve.Evaluate(done)), rect.At.Y);
    }
}
