namespace Brisklume;

/// <summary>A piece of a conveyor belt. Arrows lie on it, which run along with what the belt carries.</summary>
public sealed class ConveyorView : Component
{
    public bool isTurn;

    /// <summary>It comes out from under another belt, on which its arrows must not lie.</summary>
    [Runtime] public bool comesFromBelow;

    /// <summary>Those on one cell, which lie as far from each other as from those of the next cell.</summary>
    public SceneObject[] arrows = [];

    protected override void OnStart() => Run(0);

    /// <param name="progress">1 after a whole cell: then all looks as before.</param>
    public void Run(float progress)
    {
        for (var i = 0; i < arrows.Length; i++) PlaceArrow(arrows[i], (progress + (float)i / arrows.Length) % 1);
    }

    /// <summary>As drawn, a straight piece leads from the right to the left and a turn from above to the left.</summary>
    void PlaceArrow(SceneObject arrow, float way)
    {
        var place = new Vector2(0.5f - way, 0);
        var angle = 0f;
        if (isTurn)
        {
            angle = 90 * (1 - way);
            var (sin, cos) = MathF.SinCos(way * MathF.PI / 2);
            place = new((cos - 1) / 2, (1 - sin) / 2);
        }
        const float half = 0.1f;
        arrow.SetActive(!comesFromBelow || way > half);
        (arrow.LocalPosition, arrow.LocalAngles) = (new(place, arrow.LocalPosition.Z), new(0, 0, angle));
    }
}
