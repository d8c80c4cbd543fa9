using WqKit;

namespace Brisklume;

/// <summary>Stands beside the board and blows into it.</summary>
public sealed class OutBubbleNozzle : ItemView
{
    const float BlowAfter = 0.1f, BlowTime = 0.3f, Small = 0.1f;

    /// <summary>It leans over the frame, as there is little room beside large boards.</summary>
    const float OverFrame = 0.25f;

    public OutBubbleNozzleModel nozzle => (OutBubbleNozzleModel)model;

    public override void UpdateHolder(Grid grid) => HangInto(grid, GridHolderType.OutElements);

    /// <summary>It is seen together with the cell into which it blows.</summary>
    public override void EndMaskedMove()
    {
        if (Board is { } board) Object.SetActive(board.IsInViewport(nozzle.targetPos));
    }

    /// <summary>It is drawn blowing upwards.</summary>
    public override void UpdateView()
    {
        PlaceAt(new Vector2(col, row) + nozzle.direction * OverFrame);
        Object.LocalAngles = new(0, 0, DirectionUtil.v2ToDir(nozzle.direction) switch { Direction.Down => 180, Direction.Left => 90, Direction.Right => 270, _ => 0 });
    }

    /// <summary>A bubble comes out of its mouth, and flies into the cell before it.</summary>
    public void ShowPopAnim()
    {
        ShowAnim("launch");
        After(0.6f, ShowStillAnim);
        if (AssetUtility.CreateBubble(mask: true) is not { } bubble) return;
        var size = bubble.LocalScale.X;
        bubble.SetParent(Object, keepWorld: false);
        (bubble.LocalPosition, bubble.LocalScale) = (new(0, 0, -0.01f), new(size * Small, size * Small, 1));
        bubble.RunActions(new WqDelayTime(BlowAfter), new WqSpawn(new WqMoveTo(BlowTime, new(0, 1 - OverFrame, -0.01f)), new WqScaleTo(BlowTime, size)), new WqDestroy(0));
        EffectController.current?.ShowEffectAndDestroy("Effects/Particle/Bubble/bubble_flying", Vector3.Zero, duration: BlowAfter + BlowTime, parent: bubble);
    }
}
