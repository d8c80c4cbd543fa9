namespace Brisklume;

/// <summary>A ticket flies to the train, which then may go one cell further.</summary>
public sealed class ElimTicketCmd(ElementModel ticket, int targetIndex) : ElimElementCmd(ticket, targetIndex)
{
    /// <summary>The carriages hear of it a moment before it is there.</summary>
    const float FadeOutTime = 0.35f, ShortestFlight = 1, LongestFlight = 1.8f;

    readonly ToyTrainModel _train = Engine.Instance.grid.trainModel;
    float _flyTime, _time;
    bool _isAnnounced;

    public override void Start()
    {
        base.Start();
        if (!_train.IsActive || _train.GetTrainHeadCell() is not { } head) return;
        _flyTime = FlightTime(_element.position, head.pos, ShortestFlight, LongestFlight);
        (_view.Alive() as ElementTrainTicket)?.Fly(new(head.col - _element.col, head.row - _element.row + 0.5f), _flyTime, FadeOutTime);
    }

    public override void Update(float deltaTime)
    {
        _time += deltaTime;
        if (!_isAnnounced && _flyTime > 0 && _time > _flyTime - FadeOutTime)
        {
            _isAnnounced = true;
            Board?.toyTrain.Alive()?.OnTicketCollect();
        }
        if (_time < _flyTime) return;
        _train.ticketCount++;
        if (_train.GetTrainHeadCell() is { } head) Board?.ShakeCurtain(head);
        Done();
    }
}
