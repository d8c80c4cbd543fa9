/*
 * Carries a layer's data between level JSON and the game; the type must be there, while missing
 * hit points or spans are read as 1.
 */
using WqKit;

namespace Brisklume;

/// <summary>The layer under a cell's piece, as a level has it.</summary>
public sealed class AdditionConfig
{
    public AdditionType type;
    public int hp, rowSpan = 1, colSpan = 1;

    public AdditionConfig() { }

    public AdditionConfig(WqJSONObject json)
    {
        type = (AdditionType)json.dict!["type"]!.i;
        hp = json.GetInt("hp", 1);
        rowSpan = json.GetInt("rowSpan", 1);
        colSpan = json.GetInt("colSpan", 1);
    }

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("type", (int)type);
        json.Add("hp", hp);
        // Reading gives 1 for a missing span, so leaving it out loses nothing.
        if (rowSpan != 1) json.Add("rowSpan", rowSpan);
        if (colSpan != 1) json.Add("colSpan", colSpan);
        return json;
    }
}
