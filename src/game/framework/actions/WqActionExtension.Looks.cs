namespace WqKit;

/// <summary>
/// Opacity, colour, visibility and particle size of objects, as the actions change them. An object's renderer is what it
/// draws in the world; what stands on a canvas has none and fades by its group or image.
/// </summary>
public static partial class WqActionExtension
{
    static Drawable? Renderer(SceneObject? target)
    {
        if (target == null || target.Rect != null) return null;
        foreach (var component in target.Components)
            if (component is Drawable drawable and not SortingGroup) return drawable;
        return null;
    }

    public static bool getVisible(this SceneObject? target) => Renderer(target) is { Enabled: true };

    public static void setVisible(this SceneObject? target, bool visible)
    {
        if (Renderer(target) is { } renderer) renderer.Enabled = visible;
    }

    public static float getOpacity(this SceneObject? target)
    {
        if (target == null) return 0;
        if (target.Get<Group>() is { } group) return group.Alpha;
        return (target.Get<Image>() ?? Renderer(target))?.Color.A ?? 0;
    }

    public static float getOpacity(this Text? text) => text.Alive()?.Color.A ?? 0;

    /// <summary>Fades the object and what is below it. A group or an image takes the alpha for all of its branch.</summary>
    public static void setOpacity(this SceneObject? target, float alpha)
    {
        if (target == null) return;
        if (target.Get<Group>() is { } group)
        {
            group.Alpha = alpha;
            return;
        }
        if (target.Get<Image>() is { } image)
        {
            SetAlpha(image, alpha);
            return;
        }
        if (Renderer(target) is { } renderer) SetAlpha(renderer, alpha);
        foreach (var child in target.Children) child.setOpacity(alpha);
    }

    static void SetAlpha(Drawable drawable, float alpha) => drawable.Color = drawable.Color.WithAlpha(alpha);

    public static void setTextOpacity(this Text? text, float alpha)
    {
        if (text != null) SetAlpha(text, alpha);
    }

    public static void setTextOpacity(this SceneObject? target, float alpha) => target.Alive()?.Get<Text>().setTextOpacity(alpha);

    public static Color getColor(this SceneObject? target) => Renderer(target)?.Color ?? Color.Clear;

    public static void setColor(this SceneObject? target, Color color)
    {
        if (Renderer(target) is { } renderer) renderer.Color = color;
    }

    /// <summary>Makes every renderer of the tree clear.</summary>
    public static void Hide(this SceneObject? target)
    {
        if (target == null) return;
        if (Renderer(target) is { } renderer) SetAlpha(renderer, 0);
        foreach (var child in target.Children) child.Hide();
    }

    /// <summary>Of the first particles found on the object or below it; -1 when there are none.</summary>
    public static float GetParticleStartSize(this SceneObject? target)
    {
        if (target == null) return -1;
        if (target.Get<Particles>() is { } particles) return particles.StartSize;
        foreach (var child in target.Children)
            if (child.GetParticleStartSize() is > 0 and var size) return size;
        return -1;
    }

    /// <summary>For all particles on the object and below it.</summary>
    public static void SetParticleSize(this SceneObject? target, float size)
    {
        if (target == null) return;
        if (target.Get<Particles>() is { } particles) particles.StartSize = size;
        foreach (var child in target.Children) child.SetParticleSize(size);
    }
}
