using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>
/// Lets makers see how something flies before they write it down. A click sends it there from the start, which the other button of the mouse moves. What flies, and where it
/// may bend, can be typed.
/// </summary>
public sealed class BesizePathTest : Component
{
    const float Time = 0.8f, TimeAtEnd = 0.2f;
    const int Steps = 24, MostPaths = 12;

    static readonly Color OfPath = Color.Parse("#ffc62e"), OfControl = Color.Parse("#6fb7ff");

    /// <summary>Lies over the game and takes the clicks; paths are drawn on it.</summary>
    public SceneObject ground, paths, startMark;

    /// <summary>A template, and the limits of each control point: least and most angle, least and most part of the way. A curve's name in their place.</summary>
    public InputField thing, way;
    public Text answer;

    protected override void OnCreate() => PointerListener.Of(ground).Down += _ => answer.Content = Fly(Pointed) ?? "";

    Vector2 Pointed => ground.GetInParents<Canvas>()!.SeenBy!.ToLocal(ground, Input.Pointer);

    public void OnClose() => Object.Destroy();

    protected override void OnUpdate()
    {
        if (Input.Pressed(Key.Mouse2)) startMark.LocalPosition = new(Pointed, 0);
    }

    /// <summary>What is wrong with what was typed, or nothing.</summary>
    string? Fly(Vector2 to)
    {
        if (Assets.Find<SceneObject>(thing.Value) == null) return $"there is no template {thing.Value}";
        var (start, end) = (startMark.LocalPosition, new Vector3(to, 0));
        var isCurve = AnimCurveManager.Names.Contains(way.Value);
        var limits = isCurve ? [] : way.Value.Split(',').Select(Read).ToArray();
        if (isCurve && AnimCurveManager.Current.Alive() == null) return "only levels know this curve";
        if (!isCurve && (limits.Length > 2 || limits.Contains(null))) return "write 30 50 -0.3 -0.2 for one control point, and the same behind a comma for another, or the name of a curve";

        var flyer = AssetUtility.InstantiatePrefab(thing.Value)!;
        flyer.SetParent(ground, keepWorld: false);
        flyer.LocalPosition = start;
        After(Time + TimeAtEnd, () => AssetUtility.PoolDestroy(flyer, 0, checkChildInPool: false));
        if (isCurve)
        {
            AnimCurveManager.Current!.CurveFlyTo(new(flyer, end.X - start.X, end.Y - start.Y, 1, 1, Time), way.Value);
            return null;
        }
        // This object lies at the world's origin, so the places are taken as they are.
        var flight = limits is [{ } first, { } second] ? EffectUtil.CreateBesizeAction(Object, start, end, Time, first, second) : EffectUtil.CreateBesizeAction(Object, start, end, Time, limits[0]!.Value);
        flyer.RunAction(flight);
        Draw(start.AsVector2(), flight.BezierConfig);
        return null;
    }

    static BesizeControlConfig? Read(string text)
    {
        var numbers = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static word => float.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : float.NaN).ToArray();
        return numbers is [var from, var to, var near, var far] && from <= to && !float.IsNaN(near + far) ? new((int)from, (int)to, near, far) : null;
    }

    /// <summary>The path, and how far its control points are from its ends.</summary>
    void Draw(Vector2 start, WqBezierConfig bend)
    {
        var (one, two, end) = (bend.ControlPoint1.AsVector2(), bend.ControlPoint2.AsVector2(), bend.EndPosition.AsVector2());
        if (paths.Children.Count == MostPaths) paths.Children[0].DestroyNow();
        var path = new SceneObject("Path", paths);
        MakersView.AddLine(path, OfControl, start, one);
        MakersView.AddLine(path, OfControl, end, two);
        MakersView.AddLine(path, OfPath, [.. Enumerable.Range(0, Steps + 1).Select(i => (float)i / Steps).Select(t => new Vector2(WqSplineMath.CubicBezier(start.X, one.X, two.X, end.X, t), WqSplineMath.CubicBezier(start.Y, one.Y, two.Y, end.Y, t)))]);
    }
}
