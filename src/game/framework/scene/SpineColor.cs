namespace WqKit;

/// <summary>Tints the skeleton beside it, for as long as it is enabled.</summary>
public sealed class SpineColor : Component
{
    public Color color = Color.White;
    Color _color = Color.White;

    protected override void OnEnable() => Apply(_color = color);

    protected override void OnUpdate()
    {
        if (color != _color) Apply(_color = color);
    }

    protected override void OnDisable() => Apply(_color = Color.White);

    void Apply(Color tint)
    {
        if (Get<Skeleton>() is { } skeleton) skeleton.Color = tint;
    }
}
