namespace Brisklume;

/// <summary>What the commands of pieces share: the board, its view if there is one, and its effects.</summary>
public abstract class PieceCommand : BaseCommand
{
    protected readonly Engine _engine = Engine.Instance;
    protected readonly GridModel _grid = Engine.Instance.grid;

    protected Grid? Board => _engine.currGridView;
    protected static EffectController? Effects => EffectController.current.Alive();

    protected Element? ViewOf(ElementModel? piece) => Board?.GetElement(piece);

    protected void RemoveView(ElementModel? piece)
    {
        if (Board is { } board && board.GetElement(piece) is { } view) board.DestroyItem(view, true);
    }

    /// <summary>So many special pieces have gone off.</summary>
    protected static void CountExploded(int bombs = 1)
    {
        if (LevelController.current.Alive() is { } level) level.levelLog.bombExplode += bombs;
    }
}
