using WqKit;

namespace Brisklume;

/// <summary>
/// An animal that flies from one place to another. While it is in the air its object is already there, and only the picture is still on its way,
/// with a shadow below it on the ground. So nobody touches it in the air.
/// </summary>
public abstract class MapFlyer : MapAnimal, IContact
{
    /// <summary>In units of the picture, and the seconds in which it gets that high.</summary>
    public float flyHeight = 1.4f, riseTime = 0.8f;

    /// <summary>How large it is drawn, and where above the ground its middle is.</summary>
    public float spineScale = 0.9f;
    public Vector3 spinePosition = new(0, 0.1f, 0);

    /// <summary>Flies in the plane of the picture. Picture and shadow are on it.</summary>
    public SceneObject way;

    CurveTemplate? _currCurveTemplate;
    Collider _touched;
    Vector2 _flyPosition;

    protected MapAnimalArea _mapAnimalArea;

    /// <summary>Busy with sitting, hopping or flying.</summary>
    protected bool _isAction;
    protected bool _isInAir;

    protected void Begin(MapAnimalArea area)
    {
        _mapAnimalArea = area;
        _touched = Get<Collider>()!;
        // It also goes on where nobody looks, or none of those that fly away would ever come back.
        spine.CloseAutoCheck();
        spine.Completed += entry => OnComplete(entry.Animation);
        spine.Object.LocalScale = new(spineScale);
        PointerListener.Of(Object).Down += _ => OnPointerDown();
        Rest();
    }

    void Rest() => (way.LocalPosition, spine.Object.LocalPosition) = (default, spinePosition * spineScale);

    protected virtual void OnComplete(string animation) { }

    protected abstract void Fly();

    /// <summary>Who is startled on the ground flies away.</summary>
    public void OnPointerDown()
    {
        if (_isAction && !_isInAir) Fly();
    }

    /// <summary>Of whom it is afraid.</summary>
    protected virtual bool Flees(string tag) => tag == "Player";

    void IContact.Entered(Collider other)
    {
        if (Flees(other.Object.Tag)) OnPointerDown();
    }

    /// <summary>Plays round after round, unless it does so already.</summary>
    protected bool PlayAnim(string name)
    {
        if (_anim == name) return false;
        _anim = name;
        spine.Show(name, loop: true);
        return true;
    }

    string _anim = "";

    // ---- in the air

    /// <summary>The way to a place as the player sees it.</summary>
    protected Vector2 WayTo(Vector3 place) => Object.ToLocal(place) is var to ? new(to.X, to.Y) : default;

    protected float FlownTime => _currCurveTemplate?.TimeCount(false) ?? 0;

    /// <summary>Sets off along one of the curves, which bends to either side.</summary>
    protected void FlyTo(Vector3 place, string path, float duration, float rate)
    {
        var distance = WayTo(place);
        Object.Position = place;
        way.LocalPosition = new(-distance, 0);
        _flyPosition = -distance;
        _currCurveTemplate = CreateCurveTemplate(path);
        _isInAir = true;
        _touched.Enabled = false;
        if (_currCurveTemplate is not { } curve)
        {
            Land();
            return;
        }
        curve.info.path = 0;
        curve.info.pathRate = Rng.Range(0, 100) % 2 == 0 ? -rate : rate;
        Run(curve, way, new(distance, 0), duration, Land);
    }

    /// <summary>Each is made once and then used again.</summary>
    protected CurveTemplate? CreateCurveTemplate(string path)
    {
        if (Object.Find(path) is { } known) return known.Get<CurveTemplate>();
        var made = AssetUtility.CreateCurveTemplate(path);
        made?.Object.SetParent(Object, keepWorld: false);
        return made;
    }

    protected static void Run(CurveTemplate curve, SceneObject target, Vector3 distance, float duration, Action then)
    {
        (curve.target, curve.endCallBack) = (target, then);
        (curve.info.distanceX, curve.info.distanceY, curve.info.distanceZ) = (distance.X, distance.Y, distance.Z);
        (curve.info.duration, curve.info.autoDestroy) = (duration, false);
        curve.isExecute = true;
    }

    /// <summary>Each frame in the air: rises and sinks, with the shadow below. How far its picture has moved.</summary>
    protected Vector2 Glide()
    {
        var (time, length) = (FlownTime, _currCurveTemplate!.Duration);
        var t = Math.Clamp(MathF.Min(time, length - time) / riseTime, 0, 1);
        var rise = Ease.InOut(t);
        spine.Object.LocalPosition = spinePosition * spineScale + new Vector3(0, rise * flyHeight, 0);
        // The sun stands at the upper left.
        shadow.Object.LocalPosition = new(rise * flyHeight * 0.3f, 0, Behind);
        shadow.Color = shadow.Color.WithAlpha(_shade * (1 - rise * 0.4f));
        spine.Order = MapSpace.Air;
        shadow.Order = OrderAt(MapSpace.ToGround(shadow.Object.Position));
        var place = new Vector2(way.LocalPosition.X, way.LocalPosition.Y + rise * flyHeight);
        var moved = place - _flyPosition;
        _flyPosition = place;
        return moved;
    }

    /// <summary>The shadow lies below who stands in it.</summary>
    const float Behind = 0.01f;

    void Land()
    {
        _isInAir = false;
        _touched.Enabled = true;
        Rest();
        shadow.Object.LocalPosition = new(0, 0, Behind);
        shadow.Color = shadow.Color.WithAlpha(_shade);
        UpdateOrder();
        FlyFinish();
    }

    protected abstract void FlyFinish();

    /// <summary>Degrees from looking up to looking along the way.</summary>
    protected static float Turn(Vector2 moved) => moved == Vector2.Zero ? 0 : MathF.Atan2(-moved.X, moved.Y) * 180 / MathF.PI;
}
