namespace Brisklume;

/// <summary>Hovers over a flower, flies to the next, and rests at the hive.</summary>
public sealed class MapBee : MapAnimal, IContact
{
    public enum BeeState { Idle, Fly, FlyIdle }

    const string IdelAnim = "tingzhi", FlyAnim = "fei";
    const float FlyIdleMinTime = 3, FlyIdelMaxTime = 6;

    /// <summary>Seconds for one unit of the way.</summary>
    const float FlyTimeRate = 1;

    /// <summary>Degrees by which its drawing, whose head is up, leans to one side.</summary>
    const float Lean = 75;

    MapBeeFlyPoint _currPoint;
    MapAnimalArea _mapAnimalArea;
    Vector3 _from, _groudPosition;
    float _flyTime, _flyRemainTime;

    public void Init(MapAnimalArea area)
    {
        _mapAnimalArea = area;
        spine.CloseAutoCheck();
        PointerListener.Of(Object).Down += _ => OnPointerDown();
        _currPoint = area.GetRandomMapBeePoint(null)!;
        Object.Position = _currPoint.GetRandomPosition();
        Face(Rng.Range(0, 2) == 1);
        if (_currPoint.isIdlePoint) CurrState = BeeState.FlyIdle;
        else Fly();
    }

    void Face(bool left) => (spine.FlipX, spine.Object.LocalAngles) = (left, new(0, 0, left ? Lean : -Lean));

    public BeeState CurrState
    {
        get;
        private set
        {
            field = value;
            spine.Show(value == BeeState.Idle ? IdelAnim : FlyAnim, loop: true);
            _flyRemainTime = Rng.Range(FlyIdleMinTime, FlyIdelMaxTime);
        }
    }

    public void Step()
    {
        UpdateOrder();
        if (CurrState == BeeState.Fly) FlyStep();
        else if (_flyRemainTime > 0) _flyRemainTime -= Clock.Delta;
        else Fly();
    }

    void Fly()
    {
        _currPoint = _mapAnimalArea.GetRandomMapBeePoint(_currPoint)!;
        (_from, _groudPosition, _flyTime) = (Object.Position, _currPoint.GetRandomPosition(), 0);
        if (Object.ToLocal(_groudPosition).X is var x && x != 0) Face(x < 0);
        CurrState = BeeState.Fly;
    }

    /// <summary>It hovers there as long as it has flown before it settles.</summary>
    void FlyStep()
    {
        _flyTime += Clock.Delta;
        var duration = FlyTimeRate * Vector3.Distance(_from, _groudPosition);
        var t = duration > 0 ? Math.Clamp(_flyTime / duration, 0, 1) : 1;
        Object.Position = Vector3.Lerp(_from, _groudPosition, (1 - MathF.Cos(t * MathF.PI)) / 2);
        if (_flyTime >= duration * 2) CurrState = _currPoint.isIdlePoint ? BeeState.Idle : BeeState.FlyIdle;
    }

    /// <summary>Who is startled flies away.</summary>
    public void OnPointerDown()
    {
        if (CurrState != BeeState.Fly) Fly();
    }

    void IContact.Entered(Collider other)
    {
        if (other.Object.Tag == "Player") OnPointerDown();
    }
}
