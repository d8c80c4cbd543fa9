namespace WqKit;

public static partial class WqExtension
{
    /// <summary>
    /// Fades whatever the object and those below it show. Of nested groups only the outermost takes the alpha, or it would
    /// count more than once.
    /// </summary>
    public static void SetAlpha(this SceneObject? o, float alpha) => SetGameObjectAlpha(o, alpha, false);

    public static void SetGameObjectAlpha(SceneObject? o, float alpha, bool ignoreGroups)
    {
        if (o == null) return;
        if ((o.Get<Skeleton>() ?? o.Get<Sprite>() ?? (Drawable?)WorldText(o)) is { } drawable) drawable.Color = drawable.Color.WithAlpha(alpha);
        if (!ignoreGroups && o.Get<Group>() is { } group)
        {
            group.Alpha = alpha;
            ignoreGroups = true;
        }
        foreach (var child in o.Children) SetGameObjectAlpha(child, alpha, ignoreGroups);
    }

    static Text? WorldText(SceneObject o) => o.Rect == null ? o.Get<Text>() : null;
}
