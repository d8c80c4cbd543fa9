#pragma warning disable CS9113 // Parameters are read once these are built.

namespace Brisklume;

// Special pieces whose effects are still to be built. Until then they go like any other piece, so that the board plays on.

/// <summary>Opens the cells of the pieces that it tells the end of.</summary>
public abstract class PlainEndCmd(params ElementModel?[] pieces) : BaseCommand
{
    public override void Start()
    {
        foreach (var piece in pieces)
        {
            if (piece == null) continue;
            Engine.Instance.SetCellRecvDelayTime(piece.range, Engine.RecvDelay);
            if (piece.isDead && Engine.Instance.currGridView is { } board && board.GetElement(piece) is { } view) board.DestroyItem(view, true);
        }
        Done();
    }
}

[Unbuilt("the lines of striped and cross bombs")]
public sealed class ElimStripedCmd(ElementModel? bomb) : PlainEndCmd(bomb)
{
    public const float MAGIC_MIRROR_DELAY = 0.35f;
    public ElimStripedCmd(int row, int col, BombType type, ElementColor color, CellModel? jamSourceCell) : this(null) { }
}

[Unbuilt("the blast of square and cross bombs")]
public sealed class ElimSquareNoColorCmd(ElementModel? bomb, int power) : PlainEndCmd(bomb)
{
    public ElimSquareNoColorCmd(CellModel cell, int power) : this(cell.element, power) { }
}

[Unbuilt("bombs that go off twice")]
public sealed class ElimSquareCmd(ElementModel bomb, int power) : PlainEndCmd(bomb)
{
    public int _bombCount => 0;
    public bool _isSecondBombStart => false;
    public bool StartSecondBomb() => false;
}

[Unbuilt("the crossing lines of two striped bombs")]
public sealed class ElimStripedStripedCmd(ElementModel first, ElementModel second) : PlainEndCmd(first, second);

[Unbuilt("the wide blast of two square or cross bombs")]
public sealed class ElimSquareSquareNoColorCmd(ElementModel first, ElementModel second) : PlainEndCmd(first, second);

[Unbuilt("the three lines of a cross bomb with another")]
public sealed class ElimSquareStripedCmd(ElementModel first, ElementModel second, CellModel? jamSourceCell) : PlainEndCmd(first, second);

[Unbuilt("the colour bomb, which takes every piece of a colour")]
public sealed class ElimColorCmd(params ElementModel?[] pieces) : PlainEndCmd(pieces)
{
    public ElimColorCmd(int row, int col, ElementColor targetColor, bool isProp, List<MatchInfo>? matches) : this([]) { }
    public static void Reset() { }
}

[Unbuilt("two colour bombs, which take the whole board")]
public sealed class ElimColorColorCmd(ElementModel first, ElementModel? second = null) : PlainEndCmd(first, second);

[Unbuilt("the flight of fish")]
public sealed class ElimFishCmd(ElementModel fish, IReadOnlyList<TargetFinder> finders) : PlainEndCmd(fish)
{
    public static void ClearFishMarkedCells() { }
}

[Unbuilt("the missiles of fireworks")]
public sealed class ElimFireWorkCmd(ElementModel fireWork, int targetIndex, IReadOnlyList<TargetFinder> finders) : ElimElementCmd(fireWork, targetIndex)
{
    public static void ClearMarkedCells() { }
}

[Unbuilt("special pieces that go off one after the other when the level is won")]
public sealed class TriggerBombCmd(List<ElementModel> pieces, float interval) : PlainEndCmd;

[Unbuilt("the shake around a square bomb")]
public sealed class SquareElementShakeCmd(GridPosition position) : PlainEndCmd
{
    public static bool isActive => false;
    public static void Reset() { }
}

[Unbuilt("a piece that turns into another before the player's eyes")]
public sealed class JammingTimeCmd(ElementModel old, ElementModel born, float time, bool showScore, JammingTimeCmd.Source source) : BaseCommand
{
    public enum Source { Undefined, PopcornBucket, JammingTime }

    float _left = time;

    public override void Update(float deltaTime)
    {
        if (isDone || (_left -= deltaTime) > 0) return;
        if (!old.isDead) Engine.Instance.ReplaceElement(old, born);
        Done();
    }
}

[Unbuilt("clearing all layers of a cell")]
public sealed class ClearCellCmd(CellModel cell, float recvDelay) : PlainEndCmd(cell.element);

[Unbuilt("popcorn")]
public sealed class TriggerPopcornBucketCmd(List<CellModel> buckets) : PlainEndCmd
{
    public override void Start()
    {
        foreach (var bucket in buckets) bucket.element?.ResetTriggerCD();
        base.Start();
    }
}

[Unbuilt("jellies that fly into a lawnmower")]
public sealed class CollectJellyForLawnmower(ElementModel jelly, ElementModel lawnmower) : PlainEndCmd;

[Unbuilt("the run of a lawnmower")]
public sealed class TriggerLawnmowerCmd(ElementModel lawnmower) : PlainEndCmd(lawnmower);

[Unbuilt("a full lawnmower that sets off")]
public sealed class DelayElimLawnmower(CellModel cell) : PlainEndCmd
{
    public override void Start()
    {
        cell.element!.isInvincible = false;
        base.Start();
    }
}

[Unbuilt("the toy train on its way")]
public sealed class TrainRollingCmd : PlainEndCmd;

[Unbuilt("tickets that fly to the train")]
public sealed class ElimTicketCmd(ElementModel ticket, int targetIndex) : ElimElementCmd(ticket, targetIndex);
