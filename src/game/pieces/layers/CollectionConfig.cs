using WqKit;

namespace Brisklume;

/// <summary>Whether a collection lies on its board each time.</summary>
public enum OccurrenceType
{
    /// <summary>One of those among which chance decides.</summary>
    Possible,
    Inevitable,
    Impossible,
}

/// <summary>A picture hidden under a rectangle of cells, as a level has it.</summary>
public sealed class CollectionConfig
{
    public CollectionType type;

    /// <summary>Which way the picture is turned.</summary>
    public Vector2 dir = new(0, 1);

    /// <summary>The bottom left cell.</summary>
    public int row, col;

    public int rowSpan, colSpan;
    public OccurrenceType occurrence;

    public CollectionConfig() { }

    public CollectionConfig(CollectionType type, Vector2 dir, int row, int col, int rowSpan, int colSpan, OccurrenceType occurrence) =>
        (this.type, this.dir, this.row, this.col, this.rowSpan, this.colSpan, this.occurrence) = (type, dir, row, col, rowSpan, colSpan, occurrence);

    /// <summary>A row or column of -1 is read as well.</summary>
    public CollectionConfig(WqJSONObject json, int row, int col)
    {
        var members = json.dict!;
        type = (CollectionType)members["type"]!.i;
        dir = DirectionUtil.intToV2(members["direction"]!.i);
        this.row = row == -1 ? members["row"]!.i : row;
        this.col = col == -1 ? members["col"]!.i : col;
        rowSpan = members["rowSpan"]!.i;
        colSpan = members["colSpan"]!.i;
        occurrence = (OccurrenceType)json.GetInt("occurrence", 0);
    }

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("type", (int)type);
        json.Add("direction", DirectionUtil.v2ToInt(dir));
        json.Add("row", row);
        json.Add("col", col);
        json.Add("rowSpan", rowSpan);
        json.Add("colSpan", colSpan);
        json.Add("occurrence", (int)occurrence);
        return json;
    }

    /// <summary>The name under which collections of one kind and size are counted, whichever way they lie: "ToyDuck_2_1".</summary>
    public static string GetKeyByTypeAndSpan(CollectionType type, int rowSpan, int colSpan) =>
        $"{type}_{Math.Max(rowSpan, colSpan)}_{Math.Min(rowSpan, colSpan)}";

    public static string GetKeyByTypeAndSpan(CollectionConfig conf) => GetKeyByTypeAndSpan(conf.type, conf.rowSpan, conf.colSpan);
}
