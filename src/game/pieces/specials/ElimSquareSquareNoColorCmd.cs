/*
 * Delays the inherited blast until the two bombs have melted together; the constructor sets its
 * reach to 2, or to 3 with larger corners cut for two crosses.
 */
namespace Brisklume;

/// <summary>Two square bombs, or two cross bombs, melt into one with a blast of its own size.</summary>
public sealed class ElimSquareSquareNoColorCmd : ElimSquareNoColorCmd
{
    readonly ElementModel _element2;
    float _combine;

    public ElimSquareSquareNoColorCmd(ElementModel first, ElementModel second) : base(first, 2)
    {
        _element2 = second;
        if (first.isCrossBomb && second.isCrossBomb) (_power, _cornerSize) = (3, 2);
    }

    public override void Start()
    {
        Melt(_element!, _element2, GameConfig.COMPLEX_COMBIN_TIME);
        Effects?.ShowCommonCombination(new(_element!.col, _element.row, 0));
        SoundManager.LargePlusLargeCombo();
    }

    public override void Update(float deltaTime)
    {
        // Once the sum is reached it is no longer added to, and the blast starts in that same
        // frame.
        if (_combine < GameConfig.COMPLEX_COMBIN_TIME && (_combine += deltaTime) < GameConfig.COMPLEX_COMBIN_TIME) return;
        base.Update(deltaTime);
    }

    public override void Done()
    {
        CountExploded();
        RemoveView(_element2);
        base.Done();
    }
}
