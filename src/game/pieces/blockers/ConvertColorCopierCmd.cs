/*
 * Swaps the mirror for a jelly in Start, but leaves the mirror's view on the board for 0.35
 * seconds so that its change can be seen, until Done removes it.
 */
namespace Brisklume;

/// <summary>A mirror has seen a match beside it, and turns into a jelly of that colour.</summary>
public sealed class ConvertColorCopierCmd(CellModel cell, ElementColor color) : PieceCommand
{
    const float Seconds = 0.35f;

    /// <summary>
    /// Held from the beginning, because Done needs the old piece to find its view after the swap.
    /// </summary>
    readonly ElementModel _copier = cell.element!;
    float _left = Seconds;

    public override void Start()
    {
        ViewOf(_copier)?.ShowAnim("Mirror_change");
        SoundManager.MirrorTransform();
        var jelly = ElementModel.CreateJelly(color);
        _engine.ReplaceElement(_copier, jelly, destroyOldView: false);
        _copier.hp = 0;
        ViewOf(jelly)?.ShowAnim("change");
        Effects?.ShowEffectAndDestroy("Effects/Particle/Mirror/Mirror_1", cell.row, cell.col);
        Effects?.ShowEffectAndDestroy("Effects/Particle/Mirror/Mirror_2", cell.row, cell.col);
    }

    public override void Update(float deltaTime)
    {
        if ((_left -= deltaTime) < 0) Done();
    }

    public override void Done()
    {
        RemoveView(_copier);
        base.Done();
    }
}
