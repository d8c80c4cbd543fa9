/*
 * Puts bubbles into cells as obstacles, and times their views to match. The spraying command lets
 * views fly under the effects' holder, and changes a cell only when its bubble arrives. The
 * pushing command does the reverse: the cell has its bubble from Start on, and the view stays
 * hidden until the push is over. Bubbles that rise leave all their work to RiseCmd.
 */
using WqKit;

namespace Brisklume;

/// <summary>A nozzle blows bubbles. Each flies to a piece and closes around it, unless that has gone meanwhile.</summary>
public sealed class SprayBubblesCmd(ElementModel nozzle, CellModel[] targets) : PieceCommand
{
    const float TimePerCell = 0.2f, GrowTime = 0.3f, EncaseTime = 0.4f;

    /// <summary>
    /// View is null when there is no board or no effects; the bubble still arrives on time in the
    /// model.
    /// </summary>
    readonly List<(float Arrives, CellModel Cell, ObstacleModel Bubble, Obstacle? View)> _flying = [];
    float _time, _lastArrival;

    public override void Start()
    {
        foreach (var cell in targets)
        {
            var bubble = ObstacleModel.CreateBubble();
            bubble.SetPosition(cell.row, cell.col);
            // Distance is measured straight, so a target 3 columns and 4 rows away is 5 cells off
            // and takes 1 second.
            var seconds = TimePerCell * Vector2.Distance(new(nozzle.col, nozzle.row), new(cell.col, cell.row));
            _flying.Add((seconds, cell, bubble, Effects is { } effects && Board != null ? Blow(effects, bubble, seconds) : null));
            _lastArrival = MathF.Max(_lastArrival, seconds);
        }
    }

    Obstacle Blow(EffectController effects, ObstacleModel bubble, float seconds)
    {
        var view = AssetUtility.CreateObstacle(bubble);
        var o = view.Object;
        o.SetParent(effects.gridEffectsHolder, keepWorld: false);
        (o.LocalPosition, o.LocalScale) = (new(nozzle.col, nozzle.row + 0.5f, 0), new(0.1f, 0.1f, 1));
        // A flight of one cell takes 0.2 seconds, less than GrowTime, so growth is cut to the
        // flight's length.
        o.RunAction(new WqSpawn(new WqEaseCubicOut(new WqMoveTo(seconds, new(bubble.col, bubble.row, 0))), new WqScaleTo(MathF.Min(seconds, GrowTime), 1)));
        effects.ShowEffectAndDestroy("Effects/Particle/Bubble/bubble_flying_far", Vector3.Zero, duration: seconds, parent: o);
        return view;
    }

    public override void Update(float deltaTime)
    {
        _time += deltaTime;
        // Runs backwards, since RemoveAt shifts the entries behind the removed one.
        for (var i = _flying.Count - 1; i >= 0; i--)
        {
            if (_flying[i] is var (arrives, cell, bubble, view) && arrives > _time) continue;
            _flying.RemoveAt(i);
            // Asked on arrival and not at launch, because the cell may have changed during the
            // flight.
            if (cell.CanBubbled) cell.AddObstacle(bubble);
            else bubble.hp = 0;
            if (view.Alive() != null && Board is { } board) Land(board, view!);
        }
        if (_time >= _lastArrival + EncaseTime) Done();
    }

    /// <summary>
    /// The flight's actions are stopped first, or they could go on changing the scale and position
    /// set here.
    /// </summary>
    static void Land(Grid board, Obstacle view)
    {
        view.Object.StopAllActions();
        view.Object.LocalScale = Vector3.One;
        board.AddItem(view);
        view.UpdateHolder(board);
        view.ResetPosition();
        if (view.model.isDead) view.OnHPChange();
        else view.ShowAnim("bubble_encase");
    }
}

/// <summary>A nozzle beside the board pushes a bubble into the cell before it.</summary>
public sealed class AddBubbleCmd(CellModel cell, OutBubbleNozzleModel nozzle) : PieceCommand
{
    const float PushTime = 0.4f;

    Obstacle? _view;
    float _left;

    public override void Start()
    {
        // A cell that takes no bubble ends the command at once, and the isDone check in Update
        // then keeps ForbidToReceive from reaching that cell.
        if (!cell.CanBubbled)
        {
            Done();
            return;
        }
        var bubble = ObstacleModel.CreateBubble();
        bubble.SetPosition(cell.row, cell.col);
        cell.AddObstacle(bubble);
        cell.WaitToReceive();
        SoundManager.CreateBubble();
        _left = PushTime;
        if (Board is not { } board) return;
        board.GetOutBubbleNozzle(nozzle)?.ShowPopAnim();
        board.AddItem(_view = AssetUtility.CreateObstacle(bubble));
        // Hidden while the nozzle plays its pop; Update shows it after PushTime.
        _view.Object.SetActive(false);
    }

    public override void Update(float deltaTime)
    {
        if (isDone || (_left -= deltaTime) > 0) return;
        cell.ForbidToReceive();
        if (_view.Alive() != null)
        {
            _view!.Object.SetActive(true);
            _view.ShowAnim("bubble_encase");
        }
        Done();
    }
}

/// <summary>Bubbles rise by a cell, with what is in them.</summary>
public sealed class MoveBubbleCmd(IReadOnlyList<CellModel> chain) : RiseCmd(chain, 0.467f);
