namespace Brisklume;

/// <summary>Somebody who queues for ice cream: he moves up when there is room, takes his cone, and walks off with it.</summary>
public sealed class DeduvuzeCarCustomer
{
    public enum ECustomerState { Freeze, Wait, ChangeWaitPoint, Gohome }

    const string deliverAnim = "Take", walkWithIceAnim = "Lick";
    const float ShortestWait = 0.3f, LongestWait = 1.5f;

    readonly DeduvuzeCar _van;
    readonly MapCharactorObject _who;
    float _wait;
    bool _isServed;

    public DeduvuzeCarCustomer(DeduvuzeCar van, MapCharactorObject who, int place)
    {
        (_van, _who, WaitPoint) = (van, who, place);
        who.PutAt(van.WaitSpot(place));
        StartWaiting();
    }

    public ECustomerState State { get; private set; }

    /// <summary>His place in the queue; -1 when he has left it.</summary>
    public int WaitPoint { get; private set; }

    public bool IsWaitingForCone => State == ECustomerState.Wait && !_isServed;

    void StartWaiting() => (State, _wait) = (ECustomerState.Wait, Rng.Range(ShortestWait, LongestWait));

    public void Step()
    {
        if (_who.Alive() == null) State = ECustomerState.Freeze;
        else if (_isServed && _who.IsFreeAnim(checkWalk: false)) GoHome();
        else if (State == ECustomerState.Wait && WaitPoint > 0 && (_wait -= Clock.Delta) <= 0) CheckNextWaitPoint();
    }

    /// <summary>When the one before him has gone on, he notices it after a moment.</summary>
    void CheckNextWaitPoint()
    {
        if (_van.CheckWaitPointCustomer(WaitPoint - 1) != null)
        {
            StartWaiting();
            return;
        }
        State = ECustomerState.ChangeWaitPoint;
        _who.MoveTo(_van.WaitSpot(--WaitPoint), (_, _) => StartWaiting());
    }

    /// <summary>The van hands him his cone.</summary>
    public void DeliverDedUvuze()
    {
        if (!IsWaitingForCone) return;
        _who.PlayAnim(deliverAnim);
        _isServed = true;
    }

    void GoHome()
    {
        (_isServed, State, WaitPoint) = (false, ECustomerState.Gohome, -1);
        _who.Carries = walkWithIceAnim;
        _who.MoveTo(_van.AnyEndSpot(), (_, _) => Leave());
    }

    /// <summary>He goes home, unless he is the host of a house by now.</summary>
    public void Leave()
    {
        if (State == ECustomerState.Freeze) return;
        State = ECustomerState.Freeze;
        if (_who.Alive() == null) return;
        _who.Carries = "";
        if (MapManager.Current.Alive()?.Host == _who) _who.ResetAnim();
        else _who.Leave();
    }
}
