namespace Brisklume;

/// <summary>The race track on the map. Its cars go round and round, and now and then one of them takes another way.</summary>
public sealed class ToyCarRacingActivityMapController : ActivityMapThing
{
    /// <summary>The first car leaves the road and comes back; all others go home, and it is still driving.</summary>
    const string Boom = "Boom", Finish = "Finish", Arrive = "Arrive", Leave = "Leave", Click = "Click";

    const string Scenes = "Assets/Art/AbResources/Cutscence/DailyEventToyCar/";
    static readonly string[] _carFlyCutscene = [Scenes + "E_DailyEvent_RaceTrack_CarBoom", Scenes + "E_DailyEvent_RaceTrack_CarBoom2"];

    /// <summary>How often a round ends so.</summary>
    const float CarFlyRate = 0.2f;

    const float LapTime = 10;

    /// <summary>So many cars come and go in a second.</summary>
    const float CarsPerSecond = 4;

    /// <summary>When a car would be seen from before or behind, it is only so wide.</summary>
    const float Narrowest = 0.4f;

    public Skeleton[] cars = [];

    /// <summary>What stands beside the road, and the middle of the road from that of the track, in the world.</summary>
    public Drawable gate;
    public float gateScale = 1;
    public Vector2 road;
    public float carScale = 1;

    /// <summary>Rounds that the first car has driven; cars that are there, and are to be. The gate comes before the first and goes after the last.</summary>
    float _laps, _there, _goal;

    protected override void OnCreate()
    {
        base.OnCreate();
        _there = _goal = cars.Length;
        foreach (var car in cars) car.Signalled += static (_, cue) => SoundManager.EventThing(cue);
        Drive(0);
    }

    protected override void SetOrder(int order)
    {
        base.SetOrder(order);
        gate.Order = order;
        foreach (var car in cars) car.Order = order;
    }

    protected override void OnUpdate()
    {
        if (spine.Object.ActiveSelf) Drive(Clock.Delta);
    }

    void Drive(float delta)
    {
        var laps = MathF.Floor(_laps);
        _laps += delta / LapTime;
        if (_laps >= laps + 1 && IsQuiet && Rng.Range(0f, 1f) < CarFlyRate) CutsceneManager.Current?.Play(_carFlyCutscene[Rng.Range(0, _carFlyCutscene.Length)], CutsceneStartType.OtherNoBlock, trackable: false);
        _there = _there < _goal ? MathF.Min(_there + CarsPerSecond * delta, _goal) : MathF.Max(_there - CarsPerSecond * delta, _goal);
        gate.Object.LocalScale = new(gateScale * Math.Clamp(_there + 1, 0, 1));
        for (var i = 0; i < cars.Length; i++)
        {
            var (sin, cos) = MathF.SinCos((_laps + (float)i / cars.Length) * MathF.Tau);
            var car = cars[i].Object.Parent!;
            // Who is nearer lies in front.
            car.LocalPosition = new(road.X * cos, road.Y * sin, -0.5f + sin * 0.1f);
            var size = carScale * Math.Clamp(_there - i, 0, 1);
            var side = Math.Clamp(-sin * 2.5f, -1, 1);
            car.LocalScale = new((side < 0 ? -1 : 1) * MathF.Max(MathF.Abs(side), Narrowest) * size, size, 1);
        }
    }

    static bool IsQuiet => IsMapAwake && !UIBoxOverlay.HasBox && MapCharactorObject.IsSilent && VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Normal };

    public override bool Does(string action) => action is Boom or Finish or Leave || base.Does(action);

    public override void Act(string action, float seconds)
    {
        switch (action)
        {
            case Arrive:
                // The road first.
                (_there, _goal) = (-CarsPerSecond * 0.8f, cars.Length);
                break;
            case Click:
                foreach (var car in cars) Jump(car, "strike");
                break;
            case Boom:
                Jump(cars[0], "boom");
                return;
            case Finish:
                _goal = 1;
                return;
            case Leave:
                _goal = -1;
                break;
        }
        base.Act(action, seconds);
    }

    static void Jump(Skeleton car, string how)
    {
        car.Play(how);
        car.Queue("go", true);
    }
}
