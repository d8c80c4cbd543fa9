using WqKit;

namespace Brisklume;

/// <summary>She stands on her road and takes part in the game: cheers when a blocker on it goes, and worries when few moves are left.</summary>
public sealed class ElementFairy : Element
{
    public enum State { None, Still, Idle, Worried, HappyRoadCleaned, Walk, ExitintCheckPointTail, EnteringCheckPointHead, DisapearDestination }

    const int WORRIED_COUNT = 5, ROUND_COUNT_PLAY_IDLE = 4;
    const float PERCENTIGE_PLAY_IDEL = 0.4f;
    const double BetweenCheers = 0.2;

    State _state;
    int _roundsUntilIdle = ROUND_COUNT_PLAY_IDLE;
    double _lastCheer = double.MinValue;

    static bool IsWorried => LevelController.current?.level is { moves: <= WORRIED_COUNT };

    public override void ShowStillAnim() => SetState(IsWorried ? State.Worried : State.Still);

    /// <summary>What ends by itself leads back to rest.</summary>
    public void SetState(State state)
    {
        _state = state;
        switch (state)
        {
            case State.Still: ShowAnim("still", true); break;
            case State.Worried: ShowAnim("worried", true); break;
            case State.Idle: ShowAnim("idle"); break;
            case State.HappyRoadCleaned:
                SoundManager.GirlFly();
                ShowAnim("happy");
                break;
            case State.ExitintCheckPointTail: ShowAnim("portal"); break;
            case State.EnteringCheckPointHead: ShowAnim("enter"); break;
            case State.DisapearDestination: ShowAnim("cheer"); break;
        }
    }

    public void Walk(RoadNodeModel.NextRoadNodeDirection way)
    {
        SetState(State.Walk);
        if (way != RoadNodeModel.NextRoadNodeDirection.None) ShowAnim($"walk_{way.ToString()[0]}", true);
    }

    protected override void OnAnimCompleteDelegate(TrackEntry entry)
    {
        if (_state is State.Idle or State.HappyRoadCleaned) ShowStillAnim();
    }

    /// <summary>What goes at the same time is cheered once.</summary>
    public void OnRoadCleaned()
    {
        if (Clock.RealTime - _lastCheer < BetweenCheers) return;
        _lastCheer = Clock.RealTime;
        SetState(State.HappyRoadCleaned);
    }

    public void OnRoundEnded()
    {
        if (--_roundsUntilIdle <= 0 && Rng.OfLooks.NextSingle() < PERCENTIGE_PLAY_IDEL)
        {
            _roundsUntilIdle = ROUND_COUNT_PLAY_IDLE;
            SetState(State.Idle);
        }
        else if (_state is State.Still && IsWorried || _state is State.Worried && !IsWorried) ShowStillAnim();
    }

    // ---- she and the sweets on her road stand over the frame of the board, and fade where it ends

    Element[]? _road;

    protected override void OnLateUpdate()
    {
        if (LevelController.current.Alive() is not { gridBorder: { Destroyed: false } border, currGridView: { Destroyed: false } board } level) return;
        _road ??= [this, .. board.items.Values.OfType<Element>().Where(static e => e.element is { type: ElementType.Lollipop or ElementType.FairyDestination })];
        var (min, max) = border.borderRange;
        foreach (var view in _road)
            if (view.Alive() is { } shown) shown.Object.SetAlpha(GridBorder.AlphaAt(shown.Object.Position, min, max, level.boardScale, 0.1f));
    }
}
