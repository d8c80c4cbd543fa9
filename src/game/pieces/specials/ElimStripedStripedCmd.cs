/*
 * Plays the melting first and calls the inherited Start only when it is over, so the sweeps don't
 * exist before then. The inherited Update takes over in the next frame.
 */
namespace Brisklume;

/// <summary>Two line bombs, or one with a square bomb: the second melts into the first, and a cross goes off.</summary>
public sealed class ElimStripedStripedCmd : ElimStripedCmd
{
    readonly ElementModel _element2;
    float _combine;

    public ElimStripedStripedCmd(ElementModel first, ElementModel second) : base(first)
    {
        (_element2, _bombType) = (second, BombType.Cross);
        // Each direction takes the colour of the bomb that ran that way, whichever came first in
        // the swap; two horizontal bombs both give way to the second one's colour.
        _hColor = second.isHorizontalBomb ? second.color : first.color;
        _vColor = first.isVerticalBomb ? first.color : second.color;
    }

    public override void Start()
    {
        Melt(_element!, _element2, GameConfig.COMPLEX_COMBIN_TIME);
        Effects?.ShowCommonCombination(new(_element!.col, _element.row, 0));
        SoundManager.LinePlusSmallCombo();
    }

    public override void Update(float deltaTime)
    {
        if (_combine >= GameConfig.COMPLEX_COMBIN_TIME) base.Update(deltaTime);
        else if ((_combine += deltaTime) >= GameConfig.COMPLEX_COMBIN_TIME) base.Start();
    }

    public override void Done()
    {
        CountExploded();
        RemoveView(_element2);
        base.Done();
    }
}
