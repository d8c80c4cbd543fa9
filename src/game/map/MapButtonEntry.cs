using WqKit;

namespace Brisklume;

/// <summary>A button at the side of the map, which decides by itself whether it is shown.</summary>
[Unbuilt("the rows and the column in which the buttons move")]
public abstract class MapButtonEntry : Component
{
    public enum State { Hide, Showing }

    /// <summary>The template of what is shown, unless it lies below the entry from the start.</summary>
    public string buttonPrafebName = "";

    SceneObject? _content;
    State _state;

    public State state => _state;

    protected override void OnCreate()
    {
        if (Object.Children.Count > 0) _content = Take(Object.Children[0]);
        _content?.SetActive(false);
        Object.SiblingIndex = int.MaxValue;
    }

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
    }

    public void Hide(bool notRemoveFromList)
    {
        if (_state == State.Hide) return;
        _state = State.Hide;
        GetContent()?.SetActive(false);
    }

    protected virtual void OnClick() { }
}
