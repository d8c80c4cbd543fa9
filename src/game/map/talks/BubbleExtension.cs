namespace Brisklume;

[Unbuilt("speech and thought bubbles that follow characters")]
public static class BubbleExtension
{
    static readonly Dictionary<Type, string> Paths = [];

    /// <summary>Tells from which template a kind of bubble is made.</summary>
    public static void RegisterBubbleResoucePath<T>(string path) => Paths[typeof(T)] = path;

    public static void SetBubbleParent(SceneObject parent, Canvas canvas) { }
}

[Unbuilt("a picture above a character's head")]
public sealed class ImaginationBubble : Component;

[Unbuilt("what a character says")]
public sealed class SpeechBubble : Component;

[Unbuilt("a short notice above a place on the map")]
public sealed class NoticeBubble : Component;
