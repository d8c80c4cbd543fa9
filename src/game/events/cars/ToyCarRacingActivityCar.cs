using WqKit;

namespace Brisklume;

/// <summary>A lane of the race. The road runs below its car, which moves only to where it stands among the others.</summary>
public sealed class ToyCarRacingActivityCar : Component
{
    /// <summary>Design pixels in a second: from the start, later on, and when the player has got further.</summary>
    const float StartSpeed = 430, NormalSpeed = 120, FastSpeed = 260;

    /// <summary>So far the player's car shoots ahead.</summary>
    const float Overshoot = 80;

    const float RoadSpeed = 300;

    public int id;
    public Skeleton car;

    /// <summary>What moves with the car: how far it has come, and the flame of the player's own.</summary>
    public SceneObject place, bubble, gas;
    public Text scoreLabel;
    public HeadIcon headIcon;

    /// <summary>Marks the player's lane.</summary>
    public SceneObject selectedTrack;

    /// <summary>The road, which repeats after this width, and the line from which all have started.</summary>
    public SceneObject trackLine, startLine;
    public float trackWidth;

    float _target, _driven;
    bool _isRaceStarted, _isPlayer;

    /// <summary>Stands as the player has left it.</summary>
    public void Show(ToyCarRacingActivityUserModel race, float target)
    {
        (_isPlayer, _target, _isRaceStarted) = (id == race.carId, target, race.isMainUIRaceStarted);
        headIcon.SetFaceBookId("", race.DriverOf(id)?.avatar ?? GameManager.Instance?.User?.avataId ?? 0);
        scoreLabel.Content = StringUtil.FormatNum(race.ScoreOf(id));
        selectedTrack.SetActive(_isPlayer);
        gas.SetActive(false);
        startLine.SetActive(!_isRaceStarted);
        bubble.SetActive(_isRaceStarted);
        car.Play(_isRaceStarted ? "go" : "still", true);
        place.LocalPosition = place.LocalPosition with { X = _isRaceStarted ? (float)race.carPoses[id - 1] : 0 };
        race.carPoses[id - 1] = target;
    }

    /// <param name="isFurther">The player has got further since he looked last.</param>
    public void StartRace(bool isFurther)
    {
        var (from, to) = (place.LocalPosition, place.LocalPosition with { X = _target });
        var way = MathF.Abs(to.X - from.X);
        gas.SetActive(_isPlayer && isFurther);
        if (_isRaceStarted && gas.ActiveSelf)
            place.RunAction(new WqSequence(new WqMoveTo((way + Overshoot) / FastSpeed, to + new Vector3(Overshoot, 0, 0)), new WqCallFunc(() => gas.SetActive(false)), new WqMoveTo(Overshoot / NormalSpeed, to)));
        else if (way > 0)
            place.RunAction(new WqSequence(new WqMoveTo(way / (_isRaceStarted ? NormalSpeed : StartSpeed), to), new WqCallFunc(Arrive)));
        else Arrive();
        _isRaceStarted = true;
        car.Play("go", true);
    }

    void Arrive()
    {
        gas.SetActive(false);
        if (bubble.ActiveSelf) return;
        bubble.SetActive(true);
        bubble.LocalScale = new(0.2f);
        bubble.RunAction(new WqEaseBackOut(new WqScaleTo(0.3f, 1, 1, 1)));
    }

    protected override void OnUpdate()
    {
        if (!_isRaceStarted) return;
        _driven += RoadSpeed * Clock.Delta;
        trackLine.LocalPosition = trackLine.LocalPosition with { X = -(_driven % trackWidth) };
        if (startLine.ActiveSelf) startLine.LocalPosition -= new Vector3(RoadSpeed * Clock.Delta, 0, 0);
    }
}
