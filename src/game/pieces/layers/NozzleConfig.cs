using WqKit;

namespace Brisklume;

/// <summary>Where beside a cell a bubble nozzle stands, as a level has it.</summary>
public readonly struct NozzleConfig
{
    /// <summary>The side of the cell, as a number of <see cref="Direction"/>.</summary>
    public readonly int position;

    /// <summary>Kept for level files alone: a nozzle always faces its cell.</summary>
    public readonly int direction;

    /// <summary>There is one.</summary>
    public readonly bool notNull;

    public NozzleConfig(WqJSONObject? json)
    {
        position = json?.GetInt("position", 0) ?? 0;
        direction = json?.GetInt("direction", 0) ?? 0;
        notNull = json?.Get("position") != null || json?.Get("direction") != null;
    }

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("position", position);
        json.Add("direction", direction);
        return json;
    }
}
