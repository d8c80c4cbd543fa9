namespace Brisklume;

/// <summary>A square or cross bomb: everything around it goes in one blast.</summary>
public class ElimSquareNoColorCmd : PieceCommand
{
    const int EXTRA_LARGE_POWER = 3;
    const float RecvDelay = 0.5f, LargeRecvDelay = 0.65f;

    readonly GridPosition _pos;
    protected readonly ElementModel? _element;

    /// <summary>How far it reaches, and how much of the corners stays.</summary>
    protected int _power, _cornerSize = 1;
    float _timeCount;
    bool _bombDone, _bornDone;

    public ElimSquareNoColorCmd(ElementModel bomb, int power)
    {
        (_element, _pos) = (bomb, bomb.position);
        _power = IsSmallCross ? 1 : power;
    }

    /// <summary>Something has flown there, whatever lies in the cell.</summary>
    public ElimSquareNoColorCmd(CellModel cell, int power) => (_pos, _power) = (cell.pos, power);

    /// <summary>One made by a colour bomb takes the full square of nine.</summary>
    bool IsSmallCross => _element is { isCrossBomb: true, isMadeByRainbow: true };

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        _timeCount += deltaTime;
        if (!_bombDone) Bomb();
        else if (_bornDone ? _timeCount >= GameConfig.COMPLEX_BORN_TIME : _timeCount >= GameConfig.ELIMINATE_TIME && !NewElementBorn()) Done();
    }

    void Bomb()
    {
        (_bombDone, _timeCount) = (true, 0);
        foreach (var wall in _grid.GetRectBorders(_pos.row - _power, _pos.row + _power, _pos.col - _power, _pos.col + _power, true)) _engine.EliminateBorder(wall);
        var jamSource = _grid.GetCellAt(_pos);
        foreach (var cell in _engine.GetAdjacentCells(_pos.row, _pos.col, _power, includeSelf: true, includeCorner: IsSmallCross, cornerSize: _cornerSize))
        {
            _engine.EliminateCell(cell, ElimSource.Bomb, jamSourceCell: jamSource);
            _engine.SetCellRecvDelayTime(cell, _power == EXTRA_LARGE_POWER ? LargeRecvDelay : RecvDelay);
        }
        _engine.StartSideEliminate();
        PlayEffect();
        RemoveView(_element);
        _engine.PlayShakeSquareEffect(_pos, _power);
    }

    void PlayEffect()
    {
        if (_power == 1 && !IsSmallCross)
        {
            Effects?.ShowSBombEffect(ElementColor.Blue, _pos.row, _pos.col);
            SoundManager.SquareBombExplode();
            return;
        }
        Effects?.ShowSquareWithSquare(new(_pos.col, _pos.row, 0), _element?.color ?? ElementColor.None, _power);
        if (_power == EXTRA_LARGE_POWER) SoundManager.ExtraLargeBombExplode();
        else SoundManager.LargeBombExplode();
    }

    /// <summary>A special piece that a match has formed here in the meantime. Whether there is one.</summary>
    bool NewElementBorn()
    {
        if (_element == null || _engine.GetDelayBornElement(_element) is not { } born) return false;
        (_bornDone, _timeCount) = (true, 0);
        born.position = _pos;
        _grid.GetCellAt(_pos)?.AddElement(born);
        if (Board is { } board)
        {
            var view = AssetUtility.CreateElement(born);
            board.AddItem(view);
            Effects?.PlayComplexBornEffect(view);
        }
        return true;
    }

    public override void Done()
    {
        CountExploded();
        base.Done();
    }
}
