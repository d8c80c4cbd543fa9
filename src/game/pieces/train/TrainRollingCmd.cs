/*
 * Plays a ride of the toy train, or takes all its carriages off the board at once. TrainRollingCmd
 * waits, builds a TrainRoll, and from then on passes one clock to the view and to the roll until
 * the roll's time is up. CollectTrainCmd does its work in Start and then only waits.
 */
namespace Brisklume;

/// <summary>The board is at rest, and the train uses up its tickets.</summary>
public sealed class TrainRollingCmd : BaseCommand
{
    const float Delay = 0.5f;

    readonly ToyTrainModel _train = Engine.Instance.grid.trainModel;
    readonly GridToyTrain? _view = Engine.Instance.currGridView?.toyTrain;
    TrainRoll? _roll;
    float _time = -Delay;

    public override void Start()
    {
        if (!_train.IsActive) Done();
    }

    public override void Update(float deltaTime)
    {
        // The clock starts at -0.5, so the ride's own time counts from about 0.
        if (isDone || (_time += deltaTime) < 0) return;
        if (_roll == null)
        {
            // Building the roll already moves the model to its end, so it must happen only once.
            _roll = new(_train);
            _view.Alive()?.BeginRoll(_roll);
        }
        _view.Alive()?.Show(_roll, _time);
        _roll.Collect(_time);
        if (_time >= _roll.Seconds) Done();
    }

    public override void Done()
    {
        // Also reached from Start when the train is inactive.
        _train.ClearLockedCells();
        _view.Alive()?.EndRoll();
        base.Done();
    }
}

/// <summary>A spoon takes the whole train off the board.</summary>
public sealed class CollectTrainCmd : BaseCommand
{
    const float EndTime = 0.28f, RecvDelay = 1;

    float _time;

    public override void Start()
    {
        var train = Engine.Instance.grid.trainModel;
        foreach (var carriage in train.trainCarriages)
        {
            var cell = Engine.Instance.grid.GetCellAt(carriage.position)!;
            train.Collect(carriage);
            Engine.Instance.SetCellRecvDelayTime(cell, RecvDelay);
            EffectController.current?.ShowEffectAndDestroy("Effects/Particle/Mirror/Mirror_2", cell.row, cell.col, duration: 1.4f);
        }
    }

    public override void Update(float deltaTime)
    {
        if ((_time += deltaTime) >= EndTime) Done();
    }
}
