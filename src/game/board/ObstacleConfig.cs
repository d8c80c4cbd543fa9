/*
 * Carries an obstacle's type, hit points and colour between level JSON and ObstacleModel, which
 * clamps the hit points itself.
 */
using WqKit;

namespace Brisklume;

/// <summary>What lies over a cell's piece, as a level has it.</summary>
public sealed class ObstacleConfig
{
    public ObstacleType type;
    public int hp;
    public ElementColor color;

    public ObstacleConfig() { }

    public ObstacleConfig(ObstacleType type, int hp) => (this.type, this.hp) = (type, hp);

    public ObstacleConfig(WqJSONObject json)
    {
        // The type must be there, or reading throws; without the other two, hp is 1 and the colour
        // None.
        type = (ObstacleType)json.dict!["type"]!.i;
        hp = json.GetInt("hp", 1);
        color = (ElementColor)json.GetInt("color", 0);
    }

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("type", (int)type);
        json.Add("hp", hp);
        json.Add("color", (int)color);
        return json;
    }
}
