/*
 * Changes the numbers that clock pieces keep in subType, and paces the animations and sounds that
 * go with it. Both commands take their pieces out of the cells when they are built. Update then
 * lets _left run out and takes the next step of a switch, until Done. Counting down changes model
 * and view in the same step, while counting up changes the model in Start and lets the shown
 * numbers follow.
 */
namespace Brisklume;

/// <summary>After every move each clock has one less left. The level is lost when one of them rings.</summary>
public sealed class CountDownClockCmd(CellModel[] cells, int amount) : PieceCommand
{
    const float BeginTime = 0.1f, ChangeTime = 0.7f, RingTime = 1;

    readonly ElementModel[] _clocks = [.. cells.Select(static c => c.element!)];
    readonly List<ElementModel> _over = [];
    float _left = BeginTime;
    int _step;

    public override void Start()
    {
        foreach (var clock in _clocks) ViewOf(clock)?.ShowAnim("change");
    }

    public override void Update(float deltaTime)
    {
        // At most one step runs per call, and overshot time isn't carried into the next wait.
        if (isDone || (_left -= deltaTime) > 0) return;
        switch (_step++)
        {
            case 0:
                CountDown();
                _left = ChangeTime;
                break;
            // When no clock is over this case is passed by, and the default ends the command after
            // 0.8 seconds instead of 1.8.
            case 1 when _over.Count > 0:
                Ring();
                _left = RingTime;
                break;
            default:
                Done();
                break;
        }
    }

    /// <summary>The makers' robot plays on in any case.</summary>
    void CountDown()
    {
        foreach (var clock in _clocks)
        {
            // The amount is added, so it has to be negative here: with -1 a clock at 3 goes to 2,
            // and one at 1 goes to 0 and joins _over. In a simulation the latter keeps its number
            // instead.
            if (clock.subType + amount <= 0 && LevelRobot.IsSimulating) continue;
            clock.subType += amount;
            ViewOf(clock)?.ClockNumber?.Change(clock.subType);
            if (clock.subType <= 0) _over.Add(clock);
        }
        SoundManager.PlayClockSound(SoundManager.ClockSoundType.Countdown);
    }

    void Ring()
    {
        foreach (var clock in _over)
        {
            if (ViewOf(clock) is not { } view) continue;
            if (view.childNode is { } body) Board!.SetBetweenItemTopAndEffect(body);
            view.ShowAnim("Over_show");
            view.AddAnim("Over_still", true);
        }
        SoundManager.PlayClockSound(SoundManager.ClockSoundType.TimeUp);
    }

    public override void Done()
    {
        foreach (var clock in _clocks)
            if (clock.subType > 0) ViewOf(clock)?.ShowStillAnim();
        // Set only now, so that by way of Update the ringing has had its second before the level
        // fails.
        if (_over.Count > 0 && LevelController.current.Alive() is { } level) level.LevelFailState = LevelFailReason.ClockTimeUp;
        base.Done();
    }
}

/// <summary>The player has got more moves, and every clock gets as many. Their numbers climb to that in a few steps.</summary>
public sealed class CountUpClockCmd(CellModel[] cells, int amount) : PieceCommand
{
    const float BeginTime = 1.4f, CalmTime = 0.5f;

    static readonly float[] Steps = [0.06f, 0.06f, 0.06f, 0.1f, 0.1f];

    readonly ElementModel[] _clocks = [.. cells.Select(static c => c.element!)];
    ElementModel[] _rang = [];
    float _left = BeginTime;
    int _step;

    public override void Start()
    {
        // Has to come before the amounts are added: a clock at 0 that gets 5 would no longer be
        // found here.
        _rang = [.. _clocks.Where(static c => c.subType <= 0)];
        foreach (var clock in _clocks) clock.subType += amount;
    }

    public override void Update(float deltaTime)
    {
        if (isDone || (_left -= deltaTime) > 0) return;
        switch (_step++)
        {
            case 0:
                foreach (var clock in _rang) ViewOf(clock)?.ShowAnim("Over_+5");
                _left = CalmTime;
                break;
            case var step when step <= Steps.Length:
                if (step == 1) PutBack();
                ShowNumbers(step);
                _left = Steps[step - 1];
                break;
            default:
                Done();
                break;
        }
    }

    /// <summary>Those that rang stood out before the board.</summary>
    void PutBack()
    {
        foreach (var clock in _rang)
            if (ViewOf(clock) is { childNode: { } body } view) body.LocalPosition = view.childNodeInitLocalPos;
    }

    void ShowNumbers(int step)
    {
        // The model already holds the full number, so the amount is taken off and given back in
        // fifths. From 2 with 5 more, the steps show 3, 4, 5, 6 and 7. Multiplying before the
        // whole-number division makes the last step exact.
        foreach (var clock in _clocks) ViewOf(clock)?.ClockNumber?.Init(clock.subType - amount + amount * step / Steps.Length);
        SoundManager.PlayClockSound(SoundManager.ClockSoundType.ExtraMoves);
    }

    public override void Done()
    {
        foreach (var clock in _clocks) ViewOf(clock)?.ShowStillAnim();
        base.Done();
    }
}
