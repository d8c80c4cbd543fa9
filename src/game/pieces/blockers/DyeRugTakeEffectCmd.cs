/*
 * Two waits share _left: after 0.167 s the piece takes the colour, and after another 0.4 s the
 * command ends.
 */
namespace Brisklume;

/// <summary>A rug gives its colour to the piece that stands on it.</summary>
public sealed class DyeRugTakeEffectCmd(CellModel cell) : PieceCommand
{
    const float ExplodeTime = 0.167f, ShowTime = 0.4f, ParticleTime = 1.3f;

    /// <summary>
    /// Piece and colour are read at construction, so the cell must hold both a piece and a rug by
    /// then.
    /// </summary>
    readonly ElementModel _element = cell.element!;
    readonly ElementColor _color = cell.dyeRug!.color;
    float _left = ExplodeTime;
    bool _dyed;

    public override void Start()
    {
        ViewOf(_element)?.ShowAnim("explode");
        Effects?.ShowEffectAndDestroy($"Effects/Particle/dye_rug/dye_rug_{(int)_color}", _element.row, _element.col, duration: ParticleTime);
    }

    public override void Update(float deltaTime)
    {
        if (isDone || (_left -= deltaTime) >= 0) return;
        if (_dyed)
        {
            Done();
            return;
        }
        _dyed = true;
        // Set afresh, not added to, so one long frame cannot skip the second wait.
        _left = ShowTime;
        _element.color = _color;
        if (ViewOf(_element) is not { } view) return;
        view.UpdateView();
        view.ShowBombAnim();
    }

    public override void Done()
    {
        ViewOf(_element)?.ShowStillAnim();
        base.Done();
    }
}
