/*
 * Views of the train's carriages, tickets and station. GridToyTrain drives carriages and station
 * from the time of a ride, while ElimTicketCmd sends a ticket off. A carriage works out its place
 * and direction from that time alone, so frames may be skipped.
 */
using WqKit;

namespace Brisklume;

/// <summary>A carriage of the toy train. It is drawn anew for each way that its track leads; what goes to the left is mirrored.</summary>
public sealed class ElementTrainCarriage : Element
{
    const float EndTime = 0.35f;

    string _look = "";

    public bool IsCollected { get; private set; }

    static ToyTrainModel? Train => LevelController.current.Alive()?.level?.currGrid?.trainModel;

    protected override void InitView()
    {
        base.InitView();
        (_look, IsCollected) = ("", false);
    }

    public override void ShowStillAnim()
    {
        if (Train is { } train && train.trainTracks.Find(cell => cell.pos == element!.position) is { } cell) Face(train.PreTrack(cell), cell, train.NextTrack(cell));
        Play("still_", true);
    }

    public override void OnClick()
    {
        // Only a carriage of subType 1 passes the click on; GridToyTrain then makes all of them
        // react, unless a ride is on.
        if (element is { subType: 1 }) Board?.toyTrain.Alive()?.OnClick();
    }

    /// <summary>
    /// The look is read when the delay is over, so a carriage that has turned meanwhile reacts in
    /// its new direction.
    /// </summary>
    public void React(string animation, float delay, string then) => After(delay, () =>
    {
        Play(animation, false);
        AddAnim(then + _look, true);
    });

    void Play(string animation, bool loop) => ShowAnim(animation + _look, loop);

    /// <summary>Turns to where the track leads: in a bend aslant.</summary>
    void Face(CellModel? from, CellModel at, CellModel? to)
    {
        // At an end of the track the cell itself stands in for the missing neighbour.
        var (next, last) = (to ?? at, from ?? at);
        var (dCol, dRow) = (Math.Sign(next.col - last.col), Math.Sign(next.row - last.row));
        // Coming from column 2, row 3 and going to column 3, row 4 gives (1, 1), thus "45up".
        // Going left gives the same names, and the flip below tells them apart.
        _look = (dCol, dRow) switch { (0, > 0) => "up", (0, < 0) => "down", (_, 0) => "ce", (_, > 0) => "45up", _ => "45down" };
        if (anim is { } skeleton) skeleton.FlipX = dCol < 0;
    }

    /// <summary>It shrinks away.</summary>
    public void ShowCollected()
    {
        IsCollected = true;
        Play("broken_", false);
        RemoveAfter(EndTime);
    }

    internal void Show(TrainRoll.Ride ride, float time)
    {
        // A collected carriage is left to its shrinking, which the ride would otherwise overwrite.
        if (IsCollected || Object == null) return;
        var (way, before) = (ride.At(time), _look);
        // With 2.3 cells covered, i is 2 and the carriage lies 0.3 of the way from cell 2 to cell
        // 3. On the last cell both are the same, so the index can't run over.
        var i = Math.Min((int)way, ride.Cells.Count - 1);
        var (cell, next) = (ride.Cells[i], ride.Cells[Math.Min(i + 1, ride.Cells.Count - 1)]);
        PlaceAt(Vector2.Lerp(new(cell.col, cell.row), new(next.col, next.row), way - i));
        // It turns halfway between two cells.
        var nearest = way - i < 0.5f ? cell : next;
        Face(Train?.PreTrack(nearest), nearest, Train?.NextTrack(nearest));
        var runs = time > ride.Start && time < ride.Arrival && !ride.IsBlocked;
        var playing = runs ? "go_" : ride.IsBlocked ? "hinder_" : "stop_";
        // Played only when the look or the kind of animation changes, or it would start again on
        // every frame.
        if (time >= ride.Start && (before != _look || anim?.Current()?.Animation.StartsWith(playing, StringComparison.Ordinal) != true)) Play(playing, runs);
    }
}

/// <summary>A ticket for the toy train.</summary>
public sealed class ElementTrainTicket : Element
{
    const float Above = 0.7f;

    /// <summary>It shows no hit: it flies, as long as there is a train.</summary>
    public override void OnHPChange()
    {
        // With an active train the base is skipped, and the ticket's view goes through Fly
        // instead.
        if (element is { isDead: true } && Board is not { model.trainModel.IsActive: true }) base.OnHPChange();
    }

    /// <summary>To the head of the train, in which it disappears.</summary>
    public void Fly(Vector2 way, float time, float fadeOutTime)
    {
        ShowAnim("flying", true);
        Board?.SetBetweenItemTopAndEffect(Object);
        Object.SetSortingLayer(GridDisplayData.AboveGrid_SortingLayer);
        MiscUtils.CreateParticle(Object, "Effects/Particle/Door/key_flying");
        // The fade is given as a share of the flight: 0.35 of 1.4 seconds is 0.25, times 0.7 gives
        // 0.175.
        AnimCurveManager.Current.Alive()?.CurveFlyTo(new(Object, way.X, way.Y, 1, 1, time) { fadeOutTimePercentage = fadeOutTime / time * Above }, "KeyCurve");
        RemoveAfter(time);
    }
}

/// <summary>Where the track ends. It is glad of every carriage.</summary>
public sealed class ElementTrainStation : Element
{
    bool _isExpecting;

    protected override void InitView()
    {
        base.InitView();
        (_zOffset, _isExpecting) = (-0.06f, false);
    }

    public void TrainRollBegin()
    {
        // Called on every frame once the head is due, so only the first call may start sound and
        // animation.
        if (_isExpecting) return;
        _isExpecting = true;
        SoundManager.PlaySoundToyTrain(SoundManager.ToyTrainSoundType.Collect, 0);
        ShowAnim("in_1", true);
    }

    public void OneCarriageIn()
    {
        ShowAnim("in_2");
        EffectController.current?.ShowEffectAndDestroy("Effects/Particle/Train/steam_arrived", new Vector3(col, row, 0));
    }
}
