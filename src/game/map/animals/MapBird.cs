using WqKit;

namespace Brisklume;

/// <summary>Sits, pecks and hops about, and flies to other places, also when somebody comes too near.</summary>
public sealed class MapBird : MapFlyer
{
    public const string FallAnim = "luo", TakeOffAnim = "qifei", GlideAnim = "fei";

    /// <summary>Ways that are shorter are often flown without gliding.</summary>
    const float IgnoreGlideLength = 5;

    public string[] perchedAnims = ["di_1", "di_2", "di_3"];
    public string[] moveAnims = ["di_yidong"], movePathes = ["Bird_Jump"];
    public float moveScale = 1;

    /// <summary>How it may get somewhere: each path with the seconds for one unit of the way, and how far it bends.</summary>
    public string[] glidePathes = ["Bird_Glide_2d", "Bird_Glide_2d_8", "Bird_Glide_2d_o", "Bird_Glide_2d_c"];
    public float[] glideTimeRates = [0.25f, 2, 1.5f, 0.5f], glidePathMinRates = [0.3f, 0.9f, 0.8f, 0.3f], glidePathMaxRates = [1.2f, 1.1f, 1.2f, 1.2f];

    MapBirdPoint _currPoint;
    float _takeoffTimeCount, _fallTimeCount;

    public BirdType BirdType { get; private set; }
    public MapAnimalGenerateSource MapAnimalGenerateSource { get; private set; }

    /// <summary>Where it goes as soon as it is free.</summary>
    public MapBirdPoint? NextMapBirdPoint { get; set; }

    public void Init(MapAnimalArea area, BirdType type, MapAnimalGenerateSource source)
    {
        (BirdType, MapAnimalGenerateSource) = (type, source);
        Object.Name = $"{type}";
        Begin(area);
        _currPoint = area.GetRandomMapBirdPoint(null, type)!;
        Object.Position = _currPoint.GetRandomPosition();
        UpdateOrder();
    }

    public void Step()
    {
        if (_isInAir) FlyStep();
        else if (_jump != null) UpdateOrder();
        else if (_isAction) return;
        else if (NextMapBirdPoint.Alive() != null) Fly();
        else RandomAction();
    }

    /// <summary>Birds that came for bonus levels stay where they are.</summary>
    void RandomAction()
    {
        var drawn = Rng.Range(0, 75);
        if (drawn < 25 && MapAnimalGenerateSource != MapAnimalGenerateSource.BonusLevel) Fly();
        else if (drawn < 50 && _currPoint.Jumpable) Move();
        else Idel();
    }

    void Idel()
    {
        _isAction = true;
        PlayAnim(perchedAnims[Rng.Range(0, perchedAnims.Length)]);
        spine.FlipX = Rng.Range(0, 100) == 2;
    }

    protected override void OnComplete(string animation)
    {
        if (!_isInAir && Array.IndexOf(perchedAnims, animation) >= 0) _isAction = false;
    }

    /// <summary>Hops to another spot of the same place.</summary>
    void Move()
    {
        var way = _currPoint.GetRandomPosition() - Object.Position;
        if (way.Length() is var distance && distance < 0.1f || CreateCurveTemplate(movePathes[Rng.Range(0, movePathes.Length)]) is not { } curve)
        {
            Idel();
            return;
        }
        _isAction = true;
        var time = distance * Rng.Range(1f, 1.2f) / moveScale;
        spine.FlipX = WayTo(Object.Position + way).X > 0;
        PlayAnim(moveAnims[Rng.Range(0, moveAnims.Length)]);
        spine.TimeScale = 1 / time;
        (_jump, curve.info.path) = (curve, -1);
        Run(curve, Object, way, time, MoveFinish);
    }

    CurveTemplate? _jump;

    void MoveFinish()
    {
        (_isAction, _jump, spine.TimeScale) = (false, null, 1);
        UpdateOrder();
    }

    protected override bool Flees(string tag) => tag is "Player" or "Duck";

    /// <summary>Comes the straight way from where the others leave the map.</summary>
    public void FlyIn()
    {
        if (_mapAnimalArea.southPoint is { } south) Object.Position = south.Object.Position;
        NextMapBirdPoint = _mapAnimalArea.arrivalPoint;
        Fly(0);
    }

    protected override void Fly() => Fly(Rng.Range(0, glidePathes.Length));

    void Fly(int longPath)
    {
        if (_jump != null)
        {
            _jump.endCallBack = null;
            _jump.isExecute = false;
            MoveFinish();
        }
        _isAction = true;
        _currPoint = NextMapBirdPoint.Alive() ?? _mapAnimalArea.GetRandomMapBirdPoint(_currPoint, BirdType)!;
        NextMapBirdPoint = null;
        var to = _currPoint.GetRandomPosition();
        var (way, path) = (WayTo(to), 0);
        float duration;
        var distance = way.Length();
        if (distance >= IgnoreGlideLength || Rng.Range(0, 100) % 2 == 1)
        {
            path = longPath;
            _takeoffTimeCount = Rng.Range(0.5f, 1);
            var landing = Rng.Range(0.5f, 1);
            duration = distance * glideTimeRates[path] + _takeoffTimeCount + landing;
            _fallTimeCount = duration - landing;
        }
        else
        {
            // All the way down it lands, and all the way up it takes off.
            duration = distance * glideTimeRates[0];
            _takeoffTimeCount = _fallTimeCount = way.Y < 0 ? -1 : duration + 1;
        }
        PlayAnim(_takeoffTimeCount < 0 ? FallAnim : TakeOffAnim);
        FlyTo(to, glidePathes[path], duration, Rng.Range(glidePathMinRates[path], glidePathMaxRates[path]));
    }

    /// <summary>Seen from the side as it rises and lands, and from above in between, turned along its way.</summary>
    void FlyStep()
    {
        var moved = Glide();
        var (time, turn) = (FlownTime, 0f);
        if (time >= _takeoffTimeCount && time <= _fallTimeCount)
        {
            PlayAnim(GlideAnim);
            turn = Turn(moved);
        }
        else
        {
            PlayAnim(time < _takeoffTimeCount ? TakeOffAnim : FallAnim);
            spine.FlipX = moved.X > 0;
        }
        spine.Object.LocalAngles = new(0, 0, turn);
    }

    protected override void FlyFinish()
    {
        _isAction = false;
        spine.Object.LocalAngles = default;
        if (_currPoint == _mapAnimalArea.southPoint) _mapAnimalArea.RemoveMapBird(this);
    }
}
