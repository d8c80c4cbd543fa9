namespace Brisklume;

// Special pieces go off, alone or two together. Each can be told by the shape of its blast: a line, a plus, a round square, the whole board.
public sealed partial class EffectController
{
    static readonly Numbered Squares = new("Effects/Particle/explode_square/brick", "_square");

    // ---- lines

    public void ShowHBombEffect(ElementColor color, int row, int col, float scale, bool madeByColorBomb) => ShowEffectAndDestroy(
        color == ElementColor.MagicMirror ? "Effects/Particle/FireworkPillows/FireworkPillows_heng"
        : madeByColorBomb ? "Effects/Particle/explode_striped_vuz/zha_heng_cai" : "Effects/Particle/explode_striped_vuz/zha_heng", row, col, duration: 2, scale: scale);

    public void ShowVBombEffect(ElementColor color, int row, int col, float scale, bool madeByColorBomb) => ShowEffectAndDestroy(
        color == ElementColor.MagicMirror ? "Effects/Particle/FireworkPillows/FireworkPillows_shu"
        : madeByColorBomb ? "Effects/Particle/explode_striped_vuz/zha_shu_cai" : "Effects/Particle/explode_striped_vuz/zha_shu", row, col, duration: 2, scale: scale);

    public void ShowEightDirectionBombEffect(ElementColor color, int row, int col, float scale)
    {
        ShowEffectAndDestroy("Effects/Particle/explode_striped/brick2_horizontal", row, col, duration: 2, scale: scale);
        ShowEffectAndDestroy("Effects/Particle/explode_striped/brick2_vertical", row, col, duration: 2, scale: scale);
        ShowEffectAndDestroy("Effects/Particle/explode_striped/brick1_northEast", row, col, duration: 2, scale: scale);
        ShowEffectAndDestroy("Effects/Particle/explode_striped/brick1_northWest", row, col, duration: 2, scale: scale);
    }

    /// <summary>A huge line bomb forms and fires along three rows or columns after so many seconds.</summary>
    public void ShowLargeStripedBomb(int row, int col, bool horizontal, float explodesAfter)
    {
        const float FormTime = 0.2f;
        ShowEffectAndDestroy(horizontal ? "Effects/Particle/explode_striped_vuz/zha_heng_3" : "Effects/Particle/explode_striped_vuz/zha_shu_3",
            row, col, explodesAfter - FormTime, 2);
    }

    // ---- areas

    /// <summary>A cell and its four neighbours.</summary>
    public void ShowSBombEffect(ElementColor color, int row, int col) =>
        ShowEffectAndDestroy("Effects/Spine/Bomb/SpineZhaShizi", row, col, duration: 2);

    /// <param name="power">How far it reaches: 1 to 3 cells.</param>
    public void ShowSquareWithSquare(Vector3 position, ElementColor color, int power)
    {
        var blast = ShowEffectAndDestroy("Effects/Spine/Bomb/SpineZhaSquare", position, duration: 1.5f);
        blast?.Get<Animator>()?.Play(power switch
        {
            1 => "bomb_cross_3x3",
            2 => "bomb_cross_5x5",
            _ => "bomb_cross_7x7",
        });
    }

    /// <summary>Between two cells.</summary>
    public void ShowSquareWithSquare(int row1, int col1, int row2, int col2, ElementColor color) =>
        ShowEffectAndDestroy(Squares[color == ElementColor.None ? ElementColor.Blue : color], new((col1 + col2) / 2f, (row1 + row2) / 2f, 0), scale: 1.67f);

    // ---- the whole board

    /// <summary>Two colour bombs charge each other, or the big bomb itself.</summary>
    public void ShowColorWithColorCombination(Vector3 position, bool alone = false)
    {
        ShowEffectAndDestroy("Effects/Particle/Color_ColorBomb_vuz/ColorBomb_ColorBomb_1_a", position, duration: 3);
        ShowEffectAndDestroy("Effects/Particle/Color_ColorBomb_vuz/ColorBomb_ColorBomb_1_b", position, duration: 2.1f);
        if (alone) return;
        // They lie beside each other, or one above the other.
        ShowEffectAndDestroy("Effects/Spine/SpecialEffect/ColorBomb_ColorBomb", position, duration: 2.3f, rotation: position.Y % 1 != 0 ? 90 : 0);
    }

    public void ShowColorWithColorExplosion(Vector3 position) => ShowColorWithColorExplosion(position, 2.1f);
    public void ShowColorWithColorExplosionMagicMirror(Vector3 position) => ShowColorWithColorExplosion(position, 0);

    void ShowColorWithColorExplosion(Vector3 position, float delay) =>
        ShowEffectAndDestroy("Effects/Particle/Color_ColorBomb_vuz/ColorBomb_ColorBomb_2", position, delay, 2);

    // ---- before it goes off

    /// <summary>Two special pieces melt into one.</summary>
    /// <param name="quickly">In 0.2 seconds.</param>
    public void ShowCommonCombination(Vector3 position, bool quickly = false) =>
        ShowEffectAndDestroy(quickly ? "Effects/Particle/move_combination/move_combination_2" : "Effects/Particle/move_combination/move_combination_1", position, duration: quickly ? 1 : 3);

    // ---- the board is dealt anew

    public void ShowShuffleElim(Vector3 position) => ShowEffectAndDestroy("Level/Grid/shuffle_top", position, duration: 2.5f, scale: 0.6f, sortingLayer: GridDisplayData.AboveGrid_SortingLayer);

    public void ShowShuffleHoleElim(Vector3 position) =>
        ShowEffectAndDestroy("Effects/Particle/shuffle_bottom/shuffle_bottom", position, duration: 4, scale: 0.6f, sortingLayer: GridDisplayData.AboveGrid_SortingLayer);
}
