/*
 * Shows ice, honey, dust, tiles and other layers of a cell, and how they come and go. OnHPChange
 * compares the hit points with the last ones and goes to ShowHit or ShowAdded, which play effects
 * and sound and bring the look up to date, at once or after a delay. ShowCollectAnim sends a copy
 * to the bar, in the same order of turns as the pieces.
 */
using WqKit;

namespace Brisklume;

/// <summary>Shows a layer that lies under a piece.</summary>
public class Addition : ItemView
{
    public AdditionModel? addition => model as AdditionModel;

    /// <summary>Pieces are frozen into ice: it is drawn before them.</summary>
    const float BeforePieces = -3.5f;

    /// <summary>Dust takes so long to settle, and honey to arrive.</summary>
    const float DustTime = 0.44f, HoneyTime = 0.2f;

    protected override void InitView()
    {
        _zOffset = addition is { IsIceLayer: true } ? BeforePieces : 0;
        base.InitView();
    }

    public override void UpdateHolder(Grid grid) => HangInto(grid, GridHolderType.Addition);

    /// <summary>What lies under the pieces ends with the board.</summary>
    public override void EndMaskedMove() => BeginMaskedMove();

    public override void UpdateView()
    {
        base.UpdateView();
        ShowStillAnim();
    }

    public override void ShowStillAnim() => ShowAnim("still", addition?.type == AdditionType.Cloud);

    /// <summary>
    /// Honey and the last layer of dust also depend on the cell, so their skin can change while the
    /// hit points don't: dust at 1 is "dust_Road" over a road node and "dust_blank" elsewhere.
    /// </summary>
    protected override void UpdateAnimSkin(string? animName = null, bool loop = false, float startTime = 0) => SetAnimSkin(addition?.type switch
    {
        AdditionType.IceLayer => $"IceLayer_{model.hp}",
        AdditionType.Honey => CellOf(model)?.dyeRug != null ? "Honey1" : "Honey2",
        AdditionType.Cloud => model.hp switch { 3 => "dust_Three", 2 => "dust_Two", _ => CellOf(model) is { HasRoadNode: true } ? "dust_Road" : "dust_blank" },
        AdditionType.Tiles => $"FloorLayer_{model.hp}",
        _ => null,
    }, animName, loop, startTime);

    // ---- it is hit, or has just come

    public override void OnHPChange()
    {
        // Equal hit points count as added, not as a hit.
        if (model.hp < model.lastHp) ShowHit();
        else ShowAdded();
    }

    void ShowHit()
    {
        var seconds = ShowCrushAnim();
        EffectController.current?.PlayCrushAdditionEffect(this);
        PlayHpChangeSound();
        // The base step waits 0.44 s for dust that is gone, so that "break" can be seen. For all
        // else the time is 0 and it runs within this call.
        if (seconds > 0) After(seconds, base.OnHPChange);
        else base.OnHPChange();
    }

    /// <summary>How long its end takes.</summary>
    float ShowCrushAnim()
    {
        // Dust that only gets thinner, say from 3 to 2, has no animation of its own here.
        if (addition is not { type: AdditionType.Cloud, isDead: true }) return 0;
        ShowAnim("break");
        return DustTime;
    }

    void PlayHpChangeSound()
    {
        switch (addition?.type)
        {
            case AdditionType.IceLayer: SoundManager.CrushIceLayer(CellOf(model) is { collectionModel.type: CollectionType.ToyUnicorn }); break;
            case AdditionType.Honey: SoundManager.CrushHoney(); break;
            case AdditionType.Tiles: SoundManager.PlayTileSound(SoundManager.TileSoundType.Collect, 0); break;
        }
    }

    void ShowAdded()
    {
        EffectController.current?.PlayAddAdditionEffect(this);
        // Only honey at 1 hit point has to wait for its arrival. It stays invisible for 0.2 s and
        // then appears with its own animation, without the base step.
        if (addition is not { IsHoney: true, hp: 1 })
        {
            base.OnHPChange();
            return;
        }
        Object.SetAlpha(0);
        After(HoneyTime, () =>
        {
            Object.SetAlpha(1);
            UpdateAnimSkin("honey1_appear");
        });
    }

    /// <summary>Tiles and carpets fly to the bar; from other layers nothing does.</summary>
    public override bool ShowCollectAnim(int index)
    {
        // The index is checked first because a negative one can't be looked up in the targets.
        if (index < 0 || EffectController.current is not { } effects || LevelController.current?.level?.targets[index] is not { } target) return false;
        if (AssetUtility.CreateFlyingTargetByTargetModel(target, null) is not { } flying) return false;
        // The hit points have already gone down, so the copy wears the layer just lost: with 1
        // left it is FloorLayer_2.
        if (addition is { type: AdditionType.Tiles } tiles) flying.Get<Addition>()?.SetAnimSkin($"FloorLayer_{tiles.hp + 1}", "FloorLayer_fly");
        flying.Position = Object.Position;
        var carried = target.Carry();
        // The turn is shared with the pieces: after two of them in the same frame this waits 0.12
        // s, already visible in its place.
        flying.RunActions(new WqDelayTime(Element.NextTurn()), new WqCallFunc(() =>
        {
            if (carried) target.PutDown();
            effects.ItemFlyToTargetByAnimCurve(flying, index, false, 0, EffectController.CURVE_ITEM_FLY, null, true, true);
        }));
        return true;
    }
}
