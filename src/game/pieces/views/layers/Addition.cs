namespace Brisklume;

/// <summary>Shows a layer that lies under a piece.</summary>
[Unbuilt("how layers break, appear and are collected")]
public class Addition : ItemView
{
    public AdditionModel? addition => model as AdditionModel;

    /// <summary>Pieces are frozen into ice: it is drawn before them.</summary>
    const float BeforePieces = -3.5f;

    protected override void InitView()
    {
        _zOffset = addition is { IsIceLayer: true } ? BeforePieces : 0;
        base.InitView();
    }

    public override void UpdateHolder(Grid grid) => HangInto(grid, GridHolderType.Addition);

    public override void UpdateView()
    {
        base.UpdateView();
        ShowAnim("still", addition?.type == AdditionType.Cloud);
    }

    public override void OnHPChange()
    {
        EffectController.current?.PlayCrushAdditionEffect(this);
        base.OnHPChange();
    }

    /// <summary>Tiles and carpets fly to the bar; from other layers nothing does.</summary>
    public override bool ShowCollectAnim(int index)
    {
        if (index < 0 || EffectController.current is not { } effects || LevelController.current?.level?.targets[index] is not { } target) return false;
        if (AssetUtility.CreateFlyingTargetByTargetModel(target, null) is not { } flying) return false;
        if (addition is { type: AdditionType.Tiles } tiles) flying.Get<Addition>()?.SetAnimSkin($"FloorLayer_{tiles.hp + 1}", "FloorLayer_fly");
        flying.Position = Object.Position;
        effects.ItemFlyToTargetByAnimCurve(flying, index, false, 0, EffectController.CURVE_ITEM_FLY, null, true, true);
        return true;
    }

    protected override void UpdateAnimSkin(string? animName = null, bool loop = false, float startTime = 0) => SetAnimSkin(addition?.type switch
    {
        AdditionType.IceLayer => $"IceLayer_{model.hp}",
        AdditionType.Honey => CellOf(model)?.dyeRug != null ? "Honey1" : "Honey2",
        AdditionType.Cloud => model.hp == 2 ? "dust_Two" : CellOf(model) is { HasRoadNode: true } ? "dust_Road" : "dust_blank",
        AdditionType.Tiles => $"FloorLayer_{model.hp}",
        _ => null,
    }, animName, loop, startTime);

    static CellModel? CellOf(ItemModel item) => LevelController.current?.currGridView.Alive()?.model.GetCellAt(item.position);
}

[Unbuilt("the red carpet's smooth corners")]
public sealed class RedCarpetAddition : Addition;
