namespace Brisklume;

/// <summary>Special pieces vanish when the camera sets off, and are there again on the part of the board where it arrives.</summary>
public sealed class TransferSpeicalPiecesCmd(GridModel grid, UnMatchHandler unmatcher, CameraMoveCmd camera, GridRange entered) : BaseCommand
{
    readonly Engine _engine = Engine.Instance;
    Dictionary<GridPosition, GridPosition> _keptPositions = [];

    public override void Start()
    {
        _keptPositions = new SpecialPieceKeeper(grid, unmatcher).GetKeepDictionary(grid.activeRange, entered);
        ShowOld(false);
    }

    void ShowOld(bool active)
    {
        foreach (var old in _keptPositions.Keys) _engine.currGridView?.GetElement(grid.GetCellAt(old)?.element)?.Object.SetActive(active);
    }

    public override void Update(float deltaTime)
    {
        if (!camera.isDone || isDone) return;
        ShowOld(true); // Where nobody looks any more.
        foreach (var (from, to) in _keptPositions)
        {
            if (grid.GetCellAt(from)?.element is not { } piece || grid.GetCellAt(to)?.element is not { } jelly) continue;
            var born = new ElementModel(piece.type, piece.subType, piece.color, piece.hp);
            _engine.ReplaceElement(jelly, born);
            _engine.currGridView?.GetElement(born)?.ShowBombAnim();
        }
        Done();
    }
}
