using System.Numerics;

namespace Stage;

/// <summary>
/// A surface for the interface. It fills the view of its camera, whatever the window's shape, and measures in design pixels.
/// It stands in the world right in front of the camera, so that places on it and in the world can be compared. Everything
/// below it is drawn in tree order, at the canvas's own place among the sorting layers, which is "UI" unless it is told another.
/// </summary>
public sealed class Canvas : Drawable
{
    static readonly int UsualLayer = SortingLayers.Index("UI");

    /// <summary>All live ones.</summary>
    internal static readonly List<Canvas> All = [];

    /// <summary>The camera that it hangs in front of; none: the main camera.</summary>
    public Camera? Camera;

    /// <summary>How far in front of the camera.</summary>
    public float PlaneDistance = 5;

    /// <summary>Stands free in the world, in its own size, instead of filling a camera's view.</summary>
    public bool InWorld;

    /// <summary>The size that the interface is designed for. Its long side follows the long side of the screen.</summary>
    public Vector2 Reference = new(Screen.DesignWidth, Screen.DesignHeight);

    /// <summary>Keeps the reference width (0), its height (1) or something between; below 0: whichever leaves all of it in sight.</summary>
    public float Match = -1;

    /// <summary>Pictures are shown in their own size at 100; with 50 they come out twice as large.</summary>
    public float PixelsPerUnit = Picture.PixelsPerUnit;

    /// <summary>On another canvas: is drawn at its own layer and order, and not with the canvas above.</summary>
    [Authored]
    public bool OwnOrder
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (Live) FindPlace();
        }
    }

    /// <summary>Off: the pointer goes through to what lies behind.</summary>
    public bool Touchable = true;

    /// <summary>Where the pointer finds it among the canvases of its layer; usually where it is drawn.</summary>
    [Runtime] public int? TouchOrder;

    /// <summary>Pixels of the screen for one design pixel.</summary>
    public float ScaleFactor { get; private set; } = 1;

    /// <summary>The canvas at the top, which decides on size and camera.</summary>
    public Canvas Top => Canvas is null ? this : Canvas.Top;

    /// <summary>The camera that shows it. A canvas that stands free in the world is shown by all; this is then the main one.</summary>
    public Camera? SeenBy => Top.Camera.Alive() ?? Camera.Main;

    Fit _fit;

    public Canvas() => LayerIndex = UsualLayer;

    /// <summary>All that the place of a canvas depends on.</summary>
    readonly record struct Fit(Matrix4x4 Camera, Matrix4x4 Parent, float CameraSize, int Width, int Height, float Distance, Vector2 Reference, float Match);

    /// <summary>The nearest canvas on the object or above it, live or not.</summary>
    internal static Canvas? Above(SceneObject? o)
    {
        for (; o is not null; o = o.Parent)
            if (o.Get<Canvas>() is { } canvas) return canvas;
        return null;
    }

    internal int TouchRank => RankOf(LayerIndex, TouchOrder ?? Order);

    internal bool TakesTouches(Camera camera) =>
        (Canvas is null || OwnOrder) && Touchable && IsSeenBy(camera) && (camera.Sees >> Object.Layer & 1) != 0 && Group.TouchableAbove(Object.Parent);

    internal bool IsSeenBy(Camera camera) => Top.InWorld || ReferenceEquals(SeenBy, camera);

    protected override void OnCreate()
    {
        Object.AddRect();
        FindPlaces(Object);
    }

    protected override void OnEnable()
    {
        All.Add(this);
        Place();
    }

    protected override void OnDisable() => All.Remove(this);

    protected override void OnDestroy() => FindPlaces(Object);

    /// <summary>Brings every canvas in front of its camera: at the end of a step, and before drawing since the window may have changed.</summary>
    internal static void PlaceAll()
    {
        for (var i = 0; i < All.Count; i++) All[i].Place();
    }

    void Place()
    {
        if (InWorld || Canvas is not null || SeenBy is not { } camera) return;
        var fit = new Fit(camera.Object.World, Object.Parent?.World ?? Matrix4x4.Identity, camera.Size, Screen.Width, Screen.Height, PlaneDistance, Reference, Match);
        if (fit == _fit) return;
        _fit = fit;
        ScaleFactor = FindScale();
        Object.AddRect().Resize(new Vector2(Screen.Width, Screen.Height) / ScaleFactor);
        Object.Rotation = camera.Object.Rotation;
        Object.WorldScale = new(camera.Size * 2 * ScaleFactor / Screen.Height);
        Object.Position = camera.Object.Position + camera.Forward * PlaneDistance;
    }

    float FindScale()
    {
        var turned = Screen.Landscape != Reference.X >= Reference.Y;
        var x = Screen.Width / (turned ? Reference.Y : Reference.X);
        var y = Screen.Height / (turned ? Reference.X : Reference.Y);
        return Match < 0 ? MathF.Min(x, y) : x * MathF.Pow(y / x, Match);
    }

    protected override void Draw(DrawList list)
    {
        var tint = list.Tint;
        list.Tint = tint * (OwnOrder ? Color.WithAlpha(Color.A * Group.AlphaAbove(Object.Parent)) : Color);
        Draw(Object, list);
        list.Tint = tint;
    }

    void Draw(SceneObject o, DrawList list)
    {
        var (tint, clip) = (list.Tint, list.Clip);
        foreach (var component in o.Components)
            if (component is Canvas canvas && !ReferenceEquals(canvas, this))
            {
                if (canvas is { Live: true, OwnOrder: false }) Painter.Draw(canvas, list);
                return;
            }
        foreach (var component in o.Components)
            switch (component)
            {
                case Group { Live: true } group: list.Tint = list.Tint.WithAlpha(list.Tint.A * group.Alpha); break;
                case ClipArea { Live: true } area: list.Clip = area.Within(clip); break;
            }
        if (list.Tint.A > 0)
        {
            foreach (var component in o.Components)
                if (component is Drawable { Live: true } drawable and not Stage.Canvas) Painter.Draw(drawable, list);
            foreach (var child in o.Children)
                if (child.Active) Draw(child, list);
        }
        (list.Tint, list.Clip) = (tint, clip);
    }

    /// <summary>What the pointer meets first on the object and below it: the last that is drawn.</summary>
    internal SceneObject? Topmost(SceneObject o, in Sight sight)
    {
        if (!sight.Crosses(o, out var local)) return null;
        foreach (var component in o.Components)
            switch (component)
            {
                case Group { Live: true, Touchable: false }: return null;
                case ClipArea { Live: true } when !o.Rect!.Contains(local): return null;
                case Canvas canvas when !ReferenceEquals(canvas, this) && (canvas.OwnOrder || !canvas.Live || !canvas.Touchable): return null;
            }
        for (var i = o.Children.Count - 1; i >= 0; i--)
            if (o.Children[i] is { Active: true } child && Topmost(child, sight) is { } found) return found;
        foreach (var component in o.Components)
            if (component is Drawable { Live: true } drawable && drawable.Meets(local) || component is Collider { Live: true } collider && collider.Meets(sight.From, sight.Forward, out _))
                return o;
        return null;
    }
}
