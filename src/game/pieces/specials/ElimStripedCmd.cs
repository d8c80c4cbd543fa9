/*
 * Start builds one sweep for each direction of _bombType, and Update advances them until they are
 * over and the effect time has passed. Each sweep reports its cells to Hit, which eliminates a
 * cell once however many sweeps cross it. Subclasses may change the type and the two colours
 * before Start runs, since the sweeps and effects are made from them there.
 */
namespace Brisklume;

/// <summary>A line bomb: its blast runs along its row, its column or both.</summary>
public class ElimStripedCmd : PieceCommand
{
    public const float MAGIC_MIRROR_DELAY = 0.35f;
    const float RecvDelay = 0.4f, ShakeMagnitude = 0.2f, ShakeTime = 0.2f;

    readonly GridPosition _pos;
    readonly CellModel? _jamSourceCell;
    readonly HashSet<CellModel> _handled = [];
    protected readonly ElementModel? _element;
    protected BombType _bombType;
    protected ElementColor _hColor, _vColor;
    /// <summary>
    /// Empty until Start. TrueForAll holds for an empty array, so an Update without Start would end
    /// the command without a blast.
    /// </summary>
    Sweep[] _sweeps = [];
    float _timeCount, _effectDelay;

    public ElimStripedCmd(ElementModel bomb) : this(bomb.row, bomb.col, (BombType)bomb.subType, bomb.color, null) => _element = bomb;

    public ElimStripedCmd(int row, int col, BombType type, ElementColor color, CellModel? jamSourceCell)
    {
        (_pos, _hColor, _vColor, _jamSourceCell) = (new(row, col), color, color, jamSourceCell);
        // What goes no certain way goes both.
        _bombType = type is BombType.Horizontal or BombType.Vertical ? type : BombType.Cross;
    }

    public override void Start()
    {
        _timeCount = 0;
        _sweeps = _bombType switch
        {
            BombType.Horizontal => [NewSweep(true)],
            BombType.Vertical => [NewSweep(false)],
            _ => [NewSweep(true), NewSweep(false)],
        };
        // The mirror's own animation comes first: effect, sound and sweeps all wait for
        // _effectDelay.
        if (_hColor == ElementColor.MagicMirror)
        {
            _effectDelay = MAGIC_MIRROR_DELAY;
            if (_element is { isDead: true }) ViewOf(_element)?.ShowAnim("FireworkPillows_eliminate");
            return;
        }
        if (_element is { notElim: false }) ViewOf(_element)?.Object.SetActive(false);
        PlayBombEffect();
    }

    Sweep NewSweep(bool horizontal) => new(_engine, _pos, horizontal, 1, _jamSourceCell, (cell, jam) => Hit(cell, jam, horizontal));

    void PlayBombEffect()
    {
        var byColorBomb = _bombType != BombType.Cross && _element is { isMadeByRainbow: true };
        if (_bombType != BombType.Vertical) Effects?.ShowHBombEffect(_hColor, _pos.row, _pos.col, 1, byColorBomb);
        if (_bombType != BombType.Horizontal) Effects?.ShowVBombEffect(_vColor, _pos.row, _pos.col, 1, byColorBomb);
        if (_bombType == BombType.Cross) SoundManager.CrossBombExplode();
        else SoundManager.StripedBombExplode();
    }

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        if (_effectDelay > 0)
        {
            if ((_effectDelay -= deltaTime) <= 0) PlayBombEffect();
            // The sweeps' time hasn't begun to count yet; they start from zero in the next frame,
            // after the effect has been shown.
            return;
        }
        _timeCount += deltaTime;
        Sweep.Advance(_engine, _timeCount, _sweeps);
        if (_timeCount >= GameConfig.STRIPED_EXPLODE_TIME && Array.TrueForAll(_sweeps, static s => s.IsOver)) Done();
    }

    void Hit(CellModel cell, CellModel? jamSource, bool horizontal)
    {
        // In a cross the two sweeps meet in the bomb's own cell, which must be hit once only.
        if (!_handled.Add(cell)) return;
        var side = horizontal ? Vector2.UnitY : Vector2.UnitX;
        _engine.TryAddSideShake(cell.pos, [side, -side], ShakeMagnitude, ShakeTime);
        // A bomb marked notElim survives its own blast, so its cell is neither hit nor closed;
        // Done then leaves it as a plain piece.
        if (cell.pos == _pos && _element is { notElim: true }) return;
        _engine.EliminateCell(cell, ElimSource.Bomb, jamSourceCell: jamSource);
        _engine.SetCellRecvDelayTime(cell, RecvDelay);
    }

    public override void Done()
    {
        CountExploded();
        if (_element is { notElim: true }) LeavePlainPiece(_element);
        else RemoveView(_element);
        base.Done();
    }
}
