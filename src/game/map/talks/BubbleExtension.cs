namespace Brisklume;

/// <summary>
/// Gives everything in the world its bubbles, one of each kind. It keeps them as long as it exists, or whoever had a bubble before could stop another's words.
/// </summary>
public static class BubbleExtension
{
    static readonly Dictionary<Type, string> Paths = [];
    internal static readonly List<Bubble> Bubbles = [];

    /// <summary>What new bubbles are put on.</summary>
    public static SceneObject? bubbleParent { get; private set; }

    static BubbleExtension() => Runner.Resetting += static () =>
    {
        Bubbles.Clear();
        bubbleParent = null;
    };

    /// <summary>Tells from which template a kind of bubble is made.</summary>
    public static void RegisterBubbleResoucePath<T>(string path) where T : Bubble => Paths[typeof(T)] = path;

    public static void SetBubbleParent(SceneObject? parent) => bubbleParent = parent;

    /// <summary>The bubble of this kind that belongs to something; null where there is nothing to put it on.</summary>
    public static T? Bubble<T>(this SceneObject target) where T : Bubble
    {
        if (bubbleParent.Alive() is not { } parent) return null;
        Bubbles.RemoveAll(static known => known.Alive() == null);
        var kind = Bubbles.OfType<T>().ToList();
        var bubble = kind.Find(known => known.target == target) ?? kind.Find(static known => known.target.Alive() == null);
        if (bubble == null && Paths.TryGetValue(typeof(T), out var path) && AssetUtility.InstantiatePrefab(path)?.Get<T>() is { } made)
        {
            made.Object.SetParent(parent, keepWorld: false);
            made.Object.SetActive(false);
            Bubbles.Add(bubble = made);
        }
        bubble?.target = target;
        bubble?.Object.SiblingIndex = 0;
        return bubble;
    }
}
