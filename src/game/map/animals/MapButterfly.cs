/*
 * Alternates between resting at a point and flying to another one of its area. Step runs a flight
 * while one is on; otherwise, once the butterfly is free, it draws evenly between the two.
 * _isAction holds back the next draw until OnComplete sees a resting round end or FlyFinish
 * reports the landing.
 */
namespace Brisklume;

/// <summary>Rests on a flower and flutters to the next.</summary>
public sealed class MapButterfly : MapFlyer
{
    const string FlyPath = "Butterfly_Glide_2d";
    const float FlyTimeRate = 0.5f, FlyPathMinRate = 0.3f, FlyPathMaxRate = 1.2f;

    static readonly string[] Skins = ["hudie_1", "hudie_2", "hudie_3", "hudie_4"];

    /// <summary>How it moves when its way leads up or down the picture, and when it leads across.</summary>
    static readonly (string V, string H) IdelAnim = ("moren_0", "moren_90"), QuicklyFlyAnim = ("qiluo_0", "qiluo_90"), FlyAnim = ("fei_0", "fei_90");

    /// <summary>
    /// Below zero nothing is drawn yet: the first read of GenerateSkinIndex picks at random, later
    /// ones count on, as 2, 3, 0, 1.
    /// </summary>
    static int _generateSkinIndex = -1;

    static MapButterfly() => Runner.Resetting += static () => _generateSkinIndex = -1;

    /// <summary>They come in all colours, one after the other.</summary>
    public static int GenerateSkinIndex => _generateSkinIndex = _generateSkinIndex < 0 ? Rng.Range(0, Skins.Length) : (_generateSkinIndex + 1) % Skins.Length;

    MapButterflyPoint _currPoint;
    float _takeoffTimeCount, _fallTimeCount;
    bool _isV;

    public void Init(MapAnimalArea area)
    {
        spine.Skin = Skins[GenerateSkinIndex];
        Begin(area);
        _isV = Rng.Range(0, 100) % 2 == 0;
        _currPoint = area.GetRandomMapButterflyPoint(null)!;
        Object.Position = _currPoint.GetRandomPosition();
    }

    public void Step()
    {
        if (_isInAir) FlyStep();
        else if (!_isAction) RandomAction();
    }

    void RandomAction()
    {
        if (Rng.Range(0, 50) < 25) Fly();
        else
        {
            UpdateOrder();
            _isAction = true;
            Play(IdelAnim);
        }
    }

    protected override void OnComplete(string animation)
    {
        if (animation == IdelAnim.V || animation == IdelAnim.H) _isAction = false;
    }

    protected override void Fly()
    {
        // Set before FlyTo, which lands at once when it gets no curve and then clears this through
        // FlyFinish.
        _isAction = true;
        _currPoint = _mapAnimalArea.GetRandomMapButterflyPoint(_currPoint)!;
        var to = _currPoint.GetRandomPosition();
        _takeoffTimeCount = Rng.Range(0.2f, 0.5f);
        var landing = Rng.Range(0.2f, 0.5f);
        // A way of 2 with 0.3 to take off and 0.4 to land lasts 1.7 seconds, and landing begins at
        // 1.3.
        var duration = WayTo(to).Length() * FlyTimeRate + _takeoffTimeCount + landing;
        _fallTimeCount = duration - landing;
        Play(QuicklyFlyAnim);
        FlyTo(to, FlyPath, duration, Rng.Range(FlyPathMinRate, FlyPathMaxRate));
    }

    void FlyStep()
    {
        var moved = Glide();
        // The last value outlasts the landing, so it also chooses the resting animation.
        _isV = MathF.Abs(moved.Y) > MathF.Abs(moved.X);
        spine.Object.LocalAngles = new(0, 0, Turn(moved));
        Play(FlownTime < _takeoffTimeCount || FlownTime > _fallTimeCount ? QuicklyFlyAnim : FlyAnim);
    }

    void Play((string V, string H) anim) => PlayAnim(_isV ? anim.V : anim.H);

    protected override void FlyFinish() => _isAction = false;
}
