/*
 * Carries one belt cell between level JSON and the vectors a Conveyor is built from, turning
 * directions into numbers and back through DirectionUtil.
 */
using WqKit;

namespace Brisklume;

/// <summary>A cell of a conveyor belt, as a level has it.</summary>
public sealed class ConveyorConfig
{
    public Vector2 outDirection, inDirection;
    public int teleInId, teleOutId;

    public ConveyorConfig() { }

    public ConveyorConfig(WqJSONObject json)
    {
        // Both directions must be there, as nothing replaces a missing one; a missing teleport
        // number becomes 0, which Conveyor takes as no teleport.
        outDirection = DirectionUtil.intToV2(json.dict!["outDirection"]!.i);
        inDirection = DirectionUtil.intToV2(json.dict!["inDirection"]!.i);
        teleInId = json.GetInt("teleInId", 0);
        teleOutId = json.GetInt("teleOutId", 0);
    }

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("outDirection", DirectionUtil.v2ToInt(outDirection));
        json.Add("inDirection", DirectionUtil.v2ToInt(inDirection));
        json.Add("teleInId", teleInId);
        json.Add("teleOutId", teleOutId);
        return json;
    }
}
