namespace Brisklume;

/// <summary>
/// Empties a cell of all that lies in it: a hit in each frame, until nothing of that is left that can be hit. What comes there meanwhile
/// is spared.
/// </summary>
public abstract class EmptyCellCmd(CellModel cell, ElimSource source) : PieceCommand
{
    const int MostHits = 999;

    protected readonly CellModel _cell = cell;

    int _hits = MostHits;
    ObstacleModel? _markObstacle;
    ElementModel? _markElem;
    AdditionModel? _markAddition;

    /// <summary>So often the piece may be hit.</summary>
    protected int hitElementMax = MostHits;

    /// <summary>What lies in the cell now is what goes.</summary>
    protected void Mark()
    {
        (_markObstacle, _markElem, _markAddition) = (_cell.obstacle, _cell.element, _cell.addition);
        if (_markElem != null) HandleSpecialElement(_markElem);
    }

    /// <summary>So that the hits finish what otherwise takes more than them.</summary>
    protected virtual void HandleSpecialElement(ElementModel element)
    {
        switch (element.type)
        {
            case ElementType.EndlessWell:
                hitElementMax = 1;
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
                hitElementMax = element.hp == 1 ? 0 : 1;
                break;
            case ElementType.Lawnmower:
                hitElementMax = 0;
                _grid.UseSpoonOnLawnmower(element);
                (ViewOf(element) as ElementLawnmower)?.FullProgressValue();
                break;
        }
    }

    /// <summary>Some pieces are spared.</summary>
    protected virtual bool CanHit(ElementModel element) => true;

    /// <summary>False once nothing is left to hit.</summary>
    protected bool Hit()
    {
        if (!HasTargetToHit()) return false;
        _engine.EliminateCell(_cell, source);
        _engine.StartSideEliminate();
        return true;
    }

    bool HasTargetToHit()
    {
        if (--_hits < 0) return false;
        if (_cell.obstacle is { } obstacle && obstacle == _markObstacle && obstacle.CanUseProp(PropsType.Spoon)) return true;
        if (_cell.element is { } element && element == _markElem && CanHit(element) && element.CanUseProp(PropsType.Spoon) && hitElementMax-- > 0) return true;
        return _cell.addition is { } addition && addition == _markAddition && addition.CanUseProp(PropsType.Spoon);
    }
}
