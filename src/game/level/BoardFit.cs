using WqKit;

namespace Brisklume;

/// <summary>
/// Lets the camera on its object show the board as large as the bars around it leave room for, whatever the window's shape. The camera
/// hangs where the board is looked at; this moves it aside by as much as the room is aside from the middle of the window.
/// </summary>
public sealed class BoardFit : Component
{
    /// <summary>Kept free by the bars of a wide and of an upright window: left, bottom, right and top, in design pixels.</summary>
    public Vector4 wide, upright;

    /// <summary>Kept free at the right or at the top of a board that has gone aside: there is less to see then.</summary>
    public float rightAside = 330, topAside = 150;

    /// <summary>What a board needs: its cells, and the frame around them.</summary>
    public float leastCells = 9, frame = 0.26f;

    const float AsideTime = 0.5f, Air = 30;

    SceneObject? _panel;
    Vector4 _margin;
    float _covered, _aside;

    /// <summary>
    /// Something lies over the window for a while, at the left of a wide one and at the bottom of an upright one. All of the board goes aside, and comes
    /// back when nothing is there any more.
    /// </summary>
    public void GoAsideOf(SceneObject? panel) => _panel = panel;

    protected override void OnCreate() => Screen.Resized += Fit;
    protected override void OnDestroy() => Screen.Resized -= Fit;

    /// <summary>The board is known by now.</summary>
    protected override void OnStart() => Fit();

    protected override void OnUpdate()
    {
        if (_panel.Alive() is { Parent.Rect: { } window, Rect: { } rect } panel)
        {
            // Up to its upper right corner, with what hangs over its edges and some air.
            var corner = panel.LocalPosition.AsVector2() + (rect.Max + new Vector2(Air)) * panel.LocalScale.AsVector2() - window.Min;
            _covered = Screen.Landscape ? corner.X : corner.Y;
        }
        var step = Clock.Delta / AsideTime;
        _aside = Math.Clamp(_aside + (_panel.Alive() == null ? -step : step), 0, 1);
        if (_margin != Margin) Fit();
    }

    Vector4 Margin
    {
        get
        {
            var free = Screen.Landscape ? wide : upright;
            var bars = free;
            // It goes away from the panel as far as it can, and only then gets smaller.
            if (Screen.Landscape) (free.X, free.Z) = Push(free.X, free.Z, rightAside);
            else (free.Y, free.W) = Push(free.Y, free.W, topAside);
            return Vector4.Lerp(bars, free, Ease.InOut(_aside));

            (float, float) Push(float near, float far, float least) => _covered <= near ? (near, far) : (_covered, MathF.Max(least, far - (_covered - near)));
        }
    }

    void Fit()
    {
        if (Get<Camera>() is not { } camera) return;
        var window = new Vector2(Screen.Width, Screen.Height);
        var design = Screen.Landscape ? new Vector2(Screen.DesignWidth, Screen.DesignHeight) : new(Screen.DesignHeight, Screen.DesignWidth);
        // The same as that of the canvas, so that bars and room agree.
        var pixel = MathF.Min(window.X / design.X, window.Y / design.Y);
        _margin = Margin;
        var margin = _margin * pixel;
        var room = window - new Vector2(margin.X + margin.Z, margin.Y + margin.W);
        var wanted = Wanted();
        var unit = MathF.Max(wanted.X / room.X, wanted.Y / room.Y);
        camera.Size = window.Y * unit / 2;
        Object.LocalPosition = new(new Vector2(margin.Z - margin.X, margin.W - margin.Y) / 2 * unit, Object.LocalPosition.Z);
        EventManager.ExecuteEvent(CameraAdapter.CAMERA_ADAPTOR_SIZE_CHANGED, camera);
    }

    /// <summary>Cells are of one size in all levels, unless more of them are to be seen than usual.</summary>
    Vector2 Wanted()
    {
        var cells = new Vector2(leastCells);
        foreach (var point in LevelController.current?.level?.currGrid?.cameraTargets.Values ?? (IEnumerable<GridCameraPointConfig>)[])
        {
            var seen = point.cellRangeBelongToThisPoint;
            cells = Vector2.Max(cells, new(seen.colSpan, seen.rowSpan));
        }
        return (cells + new Vector2(2 * frame)) * (LevelController.current?.boardScale ?? 1);
    }
}
