using WqKit;

namespace Brisklume;

/// <summary>What is seen of a colour bomb: it charges, aims a beam at each piece that it takes, and bursts. Its command says when.</summary>
public sealed class ColorBombShow
{
    const string Path = "Effects/Particle/Color_ColorBomb_vuz/ColorBomb_";

    readonly EffectController _effects;
    readonly Vector3 _place;

    /// <summary>The special piece that it was swapped with, and whose kind its targets become.</summary>
    readonly BombType _partner;

    /// <summary>What stays until the pieces go.</summary>
    readonly List<SceneObject> _held = [];
    bool _charges;

    static Grid? Board => LevelController.current?.currGridView.Alive();

    /// <param name="waits">A booster is seen by itself first.</param>
    public ColorBombShow(EffectController effects, GridPosition cell, ElementModel? bomb, ElementModel? other, bool waits)
    {
        (_effects, _place) = (effects, new(cell.col, cell.row, 0));
        if (other is { isBomb: true, isColorBomb: false }) _partner = (BombType)other.subType;
        if (waits) return;
        Board?.GetElement(bomb)?.Object.SetActive(false);
        if (_partner != BombType.None) Board?.GetElement(other)?.FadeOut(0.25f);
        Charge();
    }

    void Charge()
    {
        _charges = true;
        var kind = _partner == BombType.None ? "yuansu" : "zhadan";
        Hold(_effects.ShowEffectAndDestroy($"{Path}{kind}_1_a", _place, duration: 0));
        Hold(_effects.ShowEffectAndDestroy($"{Path}{kind}_1_b", _place, duration: 0));
        var body = _effects.ShowEffectAndDestroy("Effects/Spine/SpecialEffect/" + (_partner == BombType.None ? "ColorBomb_yuansu" : "ColorBomb_zha"), _place, duration: 0);
        if (body?.GetInChildren<Skeleton>() is { } skeleton)
        {
            if (_partner != BombType.None) skeleton.Skin = _partner switch
            {
                BombType.Horizontal => "heng",
                BombType.Vertical => "shu",
                BombType.Square => "shizi",
                _ => "zhadan",
            };
            skeleton.Play(_partner == BombType.None ? "zhuanq" : "xuanzhuan", loop: true);
        }
        Hold(body);
    }

    void Hold(SceneObject? effect)
    {
        if (effect != null) _held.Add(effect);
    }

    /// <summary>All beams have arrived. The pieces go a moment later.</summary>
    public void Explode()
    {
        _effects.ShowEffectAndDestroy(Path + (_partner == BombType.None ? "yuansu_4" : "zhadan_4"), _place, duration: 1.6f);
        if (!_charges) Charge();
    }

    public void FireLaser(ElementModel target, float seconds)
    {
        if (AssetUtility.InstantiatePrefab("Effects/Spine/SpecialEffect/SpineColorLaser") is not { } laser) return;
        LaserRay.CreateRender(_effects.gridEffectsHolder, _place, new Vector3(target.col, target.row, 0) - _place, seconds, laser, null);
        Hold(laser);
    }

    /// <summary>A beam has reached a piece, which may have become a special one by that.</summary>
    public void LaserArrives(ElementModel target)
    {
        if (Board?.GetElement(target) is not { } view) return;
        _effects.PlayComplexBornEffect(view);
        if (target.isBomb) return;
        view.ShowAnim("shake", true);
        Hold(_effects.ShowEffectAndDestroy(Path + "yuansu_2", new Vector3(target.col, target.row, 0), duration: 0));
    }

    public void End()
    {
        foreach (var effect in _held) EffectController.DestroyEffect(effect);
        _held.Clear();
    }
}
