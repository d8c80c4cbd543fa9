namespace Brisklume;

/// <summary>
/// Empties a cell of all that lies in it when a lawnmower passes: a hit in each frame, until nothing of that is left that can be hit.
/// What comes there meanwhile is spared.
/// </summary>
public sealed class ClearCellCmd(CellModel cell, float recvDelay) : PieceCommand
{
    const int MostHits = 999;

    ObstacleModel? _obstacle;
    ElementModel? _markElem;
    AdditionModel? _addition;
    int _hits = MostHits, _elementHits = MostHits;

    public override void Start()
    {
        (_obstacle, _markElem, _addition) = (cell.obstacle, cell.element, cell.addition);
        if (_markElem != null) HandleSpecialElement(_markElem);
    }

    /// <summary>So that the sweep finishes what otherwise takes more than hits.</summary>
    void HandleSpecialElement(ElementModel element)
    {
        switch (element.type)
        {
            case ElementType.EndlessWell:
                _elementHits = 1;
                break;
            case ElementType.AntiqueBox or ElementType.MiceBox:
                element.hp = 1;
                break;
            case ElementType.Alternater or ElementType.Telephone:
                element.isInvincible = false;
                break;
            case ElementType.Umbrella:
                element.hp = 1;
                element.umbrellaColorsGot.AddRange(element.umbrellaColorsToGet);
                element.umbrellaColorsToGet.Clear();
                break;
            case ElementType.Lamp:
                _elementHits = element.hp == 1 ? 0 : 1;
                break;
            case ElementType.Door:
                element.hp = 1;
                _grid.UseSpoonOnDoor(element);
                break;
            case ElementType.Lawnmower:
                _elementHits = 0;
                _grid.UseSpoonOnLawnmower(element);
                (ViewOf(element) as ElementLawnmower)?.FullProgressValue();
                break;
        }
    }

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        if (HasTargetToHit())
        {
            _engine.EliminateCell(cell, ElimSource.Lawnmower);
            _engine.StartSideEliminate();
        }
        else Done();
        _engine.SetCellRecvDelayTime(cell, recvDelay);
    }

    bool HasTargetToHit()
    {
        if (--_hits < 0) return false;
        if (cell.obstacle is { } obstacle && obstacle == _obstacle && obstacle.CanUseProp(PropsType.Spoon)) return true;
        if (cell.element is { isMusicNote: false, isColorBomb: false, isElimLocked: false } element && element == _markElem && element.CanUseProp(PropsType.Spoon) && _elementHits-- > 0) return true;
        return cell.addition is { } addition && addition == _addition && addition.CanUseProp(PropsType.Spoon);
    }
}
