namespace Brisklume;

/// <summary>
/// One ride of the train. All of it is decided before anything moves: the model stands at its end already, and the carriages follow, each
/// a moment after the one before it.
/// </summary>
sealed class TrainRoll
{
    const float CarriageDelay = 0.1f, StopTime = 0.533f, EndTime = 0.28f;

    /// <summary>A station that is entered from above lies a little further.</summary>
    const float FurtherDown = 0.24f;

    readonly ToyTrainModel _train;
    readonly Ride[] _rides;

    /// <summary>A carriage's part in it.</summary>
    /// <param name="Cells">From where it stands on.</param>
    public sealed record Ride(ElementModel Carriage, List<CellModel> Cells, float Start, TrainMotion Way, TrainMotion IntoStation)
    {
        public float Arrival => Start + Way.Seconds + IntoStation.Seconds;
        public bool IsBlocked => Cells.Count <= 1;
        public bool IsCollected { get; set; }

        /// <summary>Cells covered at this time of the ride.</summary>
        public float At(float time) => Way.At(time - Start) + IntoStation.At(time - Start - Way.Seconds);
    }

    public TrainRoll(ToyTrainModel train)
    {
        _train = train;
        var paths = train.trainCarriages.ConvertAll(static _ => new List<CellModel>());
        do
            for (var i = 0; i < paths.Count; i++) paths[i].Add(train.trainCarriagesCells[i]);
        while (train.MoveTrainFordwardOneCell());
        _rides = [.. paths.Select((path, i) =>
        {
            var way = TrainMotion.Along(path.Count - 1, !train.win);
            return new Ride(train.trainCarriages[i], path, CarriageDelay * i, way, train.win ? way.Onwards(EnterStation(path)) : default);
        })];
        Seconds = _rides.Max(ride => ride.Arrival) + (train.win ? EndTime : StopTime);
    }

    /// <summary>Lengthens the path to the end of the track.</summary>
    float EnterStation(List<CellModel> path)
    {
        var before = path.Count;
        while (_train.NextTrack(path[^1]) is { } next) path.Add(next);
        return path.Count - before + (path[^1].element is { type: ElementType.TrainStation, subType: > 3 } ? FurtherDown : 0);
    }

    public float Seconds { get; }
    public bool Wins => _train.win;
    public IReadOnlyList<Ride> Rides => _rides;

    /// <summary>Carriages that have come into the station are taken off the board. The whole train counts once.</summary>
    public void Collect(float time)
    {
        if (!_train.win) return;
        foreach (var ride in _rides)
            if (!ride.IsCollected && time >= ride.Arrival)
            {
                ride.IsCollected = true;
                _train.Collect(ride.Carriage);
            }
    }
}
