using WqKit;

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

    /// <summary>The first piece swells, and the second one slides into it.</summary>
    protected void Melt(ElementModel first, ElementModel second, float seconds)
    {
        if (ViewOf(second)?.Object is { } moving)
        {
            var slide = new WqSpawn(new WqMoveTo(seconds * 0.8f, new(first.col, first.row, moving.LocalPosition.Z)), new WqScaleTo(seconds * 0.8f, 0.4f));
            moving.RunActions(new WqEaseIn(slide, 2), new WqScaleTo(0, 0));
        }
        ViewOf(first)?.Object.RunActions(new WqScaleTo(seconds * 0.2f, 0.92f), new WqScaleTo(seconds * 0.6f, 1.4f), new WqScaleTo(seconds * 0.2f, 1.1f));
    }

    /// <summary>It has spent itself under an obstacle, which keeps what is left of it.</summary>
    protected void LeavePlainPiece(ElementModel piece)
    {
        piece.notElim = false;
        _engine.ReplaceElement(piece, ElementModel.CreateJelly(piece.color));
    }

    /// <summary>What flies to a neighbour takes the shortest time, and from the other end of a large board the longest.</summary>
    protected static float FlightTime(GridPosition from, GridPosition to, float shortest, float longest)
    {
        const float near = 1, far = 120;
        var (rows, cols) = (to.row - from.row, to.col - from.col);
        return shortest + (longest - shortest) * Math.Clamp((rows * rows + cols * cols - near) / (far - near), 0, 1);
    }

    /// <summary>So many special pieces have gone off.</summary>
    protected static void CountExploded(int bombs = 1)
    {
        if (LevelController.current.Alive() is { } level) level.levelLog.bombExplode += bombs;
    }
}
