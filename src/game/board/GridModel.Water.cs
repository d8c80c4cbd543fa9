namespace Brisklume;

// Below the water line pieces rise instead of falling. No stream crosses it.
public sealed partial class GridModel
{
    public WaterModel water { get; } = new();

    /// <summary>Fills all parts of the board as the level wants it.</summary>
    void InitWater()
    {
        cameraInfo.InitWaterInfo(this);
        foreach (var point in cameraInfo.points)
            if (point.waterLevelConf > 0) UpdateCellIsFill(point.predefinedId);
        water.SetWaterLevel(CurrentPoint.waterLevel);
    }

    /// <summary>Takes the water of the part that the camera looks at. Where it moves freely, that counts at the start alone.</summary>
    public void UpdateWater(bool init)
    {
        if (!init && cameraInfo.IsScrollType) return;
        CurrentPoint.RecoverWaterLevel();
        water.ResetWaterOffset(0);
        water.SetWaterLevel(CurrentPoint.waterLevel);
        UpdateWaterLevel();
    }

    /// <summary>To call when the water has moved.</summary>
    public void UpdateWaterLevel()
    {
        if (cameraInfo.IsScrollType) return;
        var point = CurrentPoint;
        cameraInfo.UpdateWaterLevel(point.index, water.currentLevel);
        UpdateCellIsFill(point.predefinedId);
        ResetStreams(point.cellRangeBelongToThisPoint);
    }

    public void UpdateCellIsFill(int pointId)
    {
        var point = cameraTargets[pointId];
        foreach (var cell in CellsOf(point.cellRangeBelongToThisPoint))
        {
            cell.isFill = cell.row < point.waterLevel;
            cell.direction = cell.isFill ? -cell.rawDirection : cell.rawDirection;
        }
    }
}
