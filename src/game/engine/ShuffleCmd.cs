/*
 * Animates a shuffle without touching the models: Start sends the listed views through a queue of
 * timed actions around the board's middle and adds two effects, and Land puts each view back into
 * its normal state. The end comes from a timer of length Duration on the engine, not from the
 * flights, so their times and that constant must be changed together.
 */
using WqKit;

namespace Brisklume;

/// <summary>Lets the pieces of a board that was dealt anew whirl around its middle and fly to their cells. It runs by itself: nothing else moves meanwhile.</summary>
public sealed class ShuffleCmd(List<CellModel> shuffled) : BaseCommand
{
    const float WhirlAfter = 0.2f, GatherAfter = 0.6f, GatherTime = 0.25f, WhirlTime = 1.4f, ShortWay = 0.4f, LongWay = 0.25f, WhirlRadius = 3, InnerRadius = 0.9f;

    /// <summary>Of the longest flight.</summary>
    public const float Duration = GatherAfter + GatherTime + WhirlTime + ShortWay + 0.06f + 0.23f + 0.23f;

    public List<CellModel> shuffleList { get; } = shuffled;

    public override void Start()
    {
        base.Start();
        if (Engine.Instance.currGridView is { } board)
        {
            foreach (var cell in shuffleList)
                if (board.GetElement(cell.element) is { } view) ShuffleAnim(board, view);
            board.After(WhirlAfter, () => EffectController.current?.ShowShuffleElim(new(MiddleOf(board), 0)));
            board.After(WhirlAfter + 0.25f, () => EffectController.current?.ShowShuffleHoleElim(new(MiddleOf(board), 0)));
        }
        SoundManager.Shuffle();
        Engine.Instance.After(Duration, Done);
    }

    static Vector2 MiddleOf(Grid board)
    {
        var shown = board.model.activeRange;
        return new((shown.minCol + shown.maxCol) / 2f, (shown.minRow + shown.maxRow) / 2f);
    }

    /// <summary>In a circle around the middle, then out to its cell, a little too far, and back.</summary>
    static void ShuffleAnim(Grid board, Element view)
    {
        var middle = MiddleOf(board);
        var from = new Vector2(view.Object.LocalPosition.X, view.Object.LocalPosition.Y) - middle;
        // A point on the whirl's circle, turned by 30 degrees from where the piece lies. A piece
        // exactly in the middle has no direction to normalize and stays there.
        var start = from == default ? default : Vector2.Transform(Vector2.Normalize(from) * WhirlRadius, Matrix3x2.CreateRotation(-MathF.PI / 6));
        var way = new Vector2(view.col, view.row) - middle;
        var distance = way == default ? 1 : way.Length();
        // Goes past the cell: a way of 1 becomes 1.54, a way of 4 becomes 4.4, and the middle cell
        // stays at 0.
        var beyond = way * (MathF.Max(way.Length(), distance < 2 ? 1.4f : 2) / distance * 1.1f);
        var startAngle = Angle(start);
        // Brought into the range from 0 up to 360: from 10 to 40 degrees gives 330. With the full
        // turn added below, 10 - 690 = -680 is the same angle as 40.
        var sweep = (startAngle - Angle(beyond) + 360) % 360;

        board.SetBetweenItemTopAndEffect(view.Object);
        var depth = view.Object.LocalPosition.Z;
        GridMask.MaskObject(view.Object, false);
        view.Object.RunActions(
            new WqDelayTime(GatherAfter),
            new WqEaseIn(To(start, GatherTime), 1),
            new WqRotateMoveRoundTo(WhirlTime, InnerRadius, WhirlRadius, At(default), startAngle, -(sweep + 360)),
            new WqSpawn(new WqRotateTo(0.12f, Vector3.Zero), To(beyond, distance < 2 ? ShortWay : LongWay)),
            To(way * 1.05f, 0.06f), To(way * 0.95f, 0.23f), To(way, 0.23f),
            new WqCallFunc(() => Land(board, view)));

        WqMoveTo To(Vector2 fromMiddle, float seconds) => new(seconds, At(fromMiddle));
        Vector3 At(Vector2 fromMiddle) => new(middle + fromMiddle, depth);
    }

    static float Angle(Vector2 direction) => MathF.Atan2(direction.Y, direction.X) * 180 / MathF.PI;

    /// <summary>
    /// Takes back what the flight needed, the raised depth and the lifted mask, and sets position
    /// and rotation exactly.
    /// </summary>
    static void Land(Grid board, Element view)
    {
        view.Object.LocalRotation = Quaternion.Identity;
        view.ResetPosition();
        view.AdjustZOrder(board);
        GridMask.MaskObject(view.Object, view.isGridMasked);
    }
}
