/*
 * Sets up what boxes need in order to open and gives derived tests helpers to ask for boxes, feed
 * input and read the layers. The content is mounted first, because the manager, the darkness and
 * the prompt are cloned from its templates. The canvas follows, then the UI hierarchy, and two
 * steps let the components start before a test runs. Input helpers step frames themselves, whereas
 * Ask does not.
 */
using Brisklume;
using WqKit;

namespace UiTests;

/// <summary>A canvas with all that boxes need around them, and the game's own templates.</summary>
public abstract class BoxTest : StageTest
{
    readonly IAssetSource[] _content;
    protected readonly SceneObject Canvas;

    protected static PopupPanelManager Manager => PopupPanelManager.Current!;
    /// <summary>
    /// Looked up at each access, so it stays right after a test has rebuilt the hierarchy or
    /// changed the canvas.
    /// </summary>
    protected static SceneObject Holder => UIManager.Instance!.GetHolderByType(UIHolderType.Box)!;

    protected BoxTest()
    {
        _content = Assets.MountContent();
        new SceneObject("camera") { Position = new(0, 0, -50) }.Add<Camera>();
        new SceneObject("pools").Add<GameObjectPoolManager>();
        Canvas = new("UI");
        Canvas.Add<Canvas>();
        foreach (var part in new[] { "PopupPanelManager", "UIBoxOverlay", "PromptInfo" }) Assets.Find<SceneObject>(part)!.Clone(Canvas);
        UIManager.Instance!.CreateUIHierarchy();
        Step(2);
    }

    public override void Dispose()
    {
        // The base class cleans up while the content is still mounted.
        base.Dispose();
        foreach (var source in _content) Assets.Unmount(source);
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// This puts the alert in the queue; it lies in the layer only after a following step.
    /// </summary>
    protected static void Ask(string text, Action? escape = null, AlertType type = AlertType.YesAndNo) =>
        Manager.ShowAlert(PopupPanelType.Default, new AlertInfo { content = text, escapeEvent = escape }, type);

    /// <summary>What lies in the layer of boxes, from below: alerts by their texts, and the darkness.</summary>
    protected static string Layers() => string.Join(' ', Holder.Children.ToArray().Where(o => o.ActiveSelf)
        .Select(o => o.Get<Alert>()?.txtMessage.Content ?? (o.Get<UIBoxOverlay>() != null ? "#" : o.Name)));

    /// <summary>Clicks the middle of something in the topmost box.</summary>
    protected static void Click(string path) => Click(Holder.Children[^1].Find(path)!);

    /// <summary>
    /// The centre goes from local to world to screen coordinates and is touched there, so the click
    /// takes the way of real input and does not call the object directly.
    /// </summary>
    protected static void Click(SceneObject o)
    {
        var at = Camera.Main!.ToScreen(o.ToWorld(new(o.Rect!.Centre, 0)));
        Input.FeedTouch(0, TouchPhase.Began, at);
        Step();
        Input.FeedTouch(0, TouchPhase.Ended, at);
        Step(2);
    }

    protected static void Press(Key key)
    {
        Input.FeedKey(key, true);
        Step();
        Input.FeedKey(key, false);
        Step();
    }
}
