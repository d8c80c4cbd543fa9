using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>The points at which the camera looks, one after the other, on a board that is larger than what is seen of it.</summary>
public sealed class CameraTrackPath
{
    /// <summary>The number of the point that is seen, or to which the camera is on its way.</summary>
    public int curCameraTarget = -1;

    /// <summary>The camera moves freely, and the water with it.</summary>
    public bool IsScrollType;

    /// <summary>What the camera shows before the level begins. It rests at the negative numbers.</summary>
    public int[] cameraSequenceLevelBegin = [];

    /// <summary>By their numbers.</summary>
    public readonly List<GridCameraPointConfig> points = [];

    public bool HasPreview => cameraSequenceLevelBegin.Length > 1;

    public void InitPoints(GridModel grid)
    {
        points.Clear();
        foreach (var (_, point) in grid.cameraTargets.OrderBy(static target => target.Key))
        {
            point.index = points.Count;
            point.InitRange(grid);
            points.Add(point);
        }
    }

    /// <summary>Reads "1|-2|3". Without one, or when it leads nowhere, the camera begins at the first point and stays.</summary>
    public void InitCameraSequenceLevelBegin(string sequence)
    {
        cameraSequenceLevelBegin = [points[0].predefinedId];
        if (sequence != "")
        {
            var ids = Array.ConvertAll(sequence.Split('|'), static part =>
                int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) ? id : int.MaxValue);
            if (Array.TrueForAll(ids, id => points.Exists(p => p.predefinedId == Math.Abs(id)))) cameraSequenceLevelBegin = ids;
            else WqDebug.LogError($"[CameraTrackPath] InitCameraSequenceLevelBegin contain invalid charactor! + \n{sequence}");
        }
        curCameraTarget = Math.Abs(cameraSequenceLevelBegin[0]);
    }

    public void InitWaterInfo(GridModel grid)
    {
        foreach (var point in points)
        {
            point.InitWaterRange(grid);
            point.waterLevel = 0;
            if (point.waterLevelConf >= 0) point.RecoverWaterLevel();
        }
    }

    /// <summary>The water is as high at the neighbouring points, up to those that have a level of their own.</summary>
    public void UpdateWaterLevel(int index, int level)
    {
        points[index].waterLevel = level;
        for (var i = index + 1; i < points.Count && points[i].waterLevelConf < 0; i++) points[i].waterLevel = level;
        for (var i = index - 1; i >= 0 && points[i].waterLevelConf < 0; i--) points[i].waterLevel = level;
    }

    public GridCameraPointConfig GetFirstSegment() => points[0];

    /// <summary>Where the camera goes on to once all is done at the point that is seen; none before that, and at the last one.</summary>
    public GridCameraPointConfig? GetNextSegment(GridModel grid)
    {
        if (points.Count <= 1 || LevelController.current?.TargetCompeleteCurrentScreen() != true) return null;
        return grid.cameraTargets.TryGetValue(curCameraTarget, out var current) && current.index + 1 < points.Count ? points[current.index + 1] : null;
    }

    public GridCameraPointConfig GetPointContainCell(int row, int col) =>
        points.FindLast(p => p.cellRangeBelongToThisPoint.Contains(row, col)) ?? points[0];
}
