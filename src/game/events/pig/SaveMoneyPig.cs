namespace Brisklume;

/// <summary>The pig itself: the more coins, the fatter.</summary>
public sealed class SaveMoneyPig : Component
{
    const string Rest = "Still", EatAction = "Eat", GrowAction = "Grow", BreakAction = "Break";
    const int Stages = 5, MoneyOfStage = SaveMoneyActivityController.MONEY_FULL / (Stages - 1);

    public Skeleton spine;

    int _stage;

    protected override void OnCreate() => spine.Signalled += static (_, cue) => SoundManager.EventThing(cue);

    public void Show(int money)
    {
        _stage = StageOf(money);
        Dress();
        spine.Play(Rest, true);
    }

    /// <summary>A coin has arrived.</summary>
    public void Eat(int money)
    {
        var grows = StageOf(money) > _stage;
        if (grows)
        {
            _stage = StageOf(money);
            Dress();
        }
        spine.Play(grows ? GrowAction : EatAction);
        spine.Queue(Rest, true);
    }

    /// <summary>It bursts, and its coins lie there in a heap. Returns how long that takes.</summary>
    public float Break()
    {
        spine.Play(BreakAction);
        return spine.Length(BreakAction);
    }

    void Dress() => spine.Data = Assets.Find<SkeletonData>($"Events/Pig_{_stage}");

    static int StageOf(int money) => Math.Clamp(money / MoneyOfStage + 1, 1, Stages);
}
