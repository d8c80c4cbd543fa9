using WqKit;

namespace Brisklume;

/// <summary>What fish prefer in a level, as its seed has it.</summary>
public sealed class FishTargetFinderConfig
{
    /// <summary>The more there is left of a target, the sooner.</summary>
    public bool priorityBasedOnRemainNum;

    /// <summary>What they go for before all else.</summary>
    public ObstacleType forcedObstacleType;
    public ElementType forcedElementType;

    public FishTargetFinderConfig() { }

    public FishTargetFinderConfig(WqJSONObject json)
    {
        priorityBasedOnRemainNum = json.GetBool("priorityBasedOnRemainNum", false);
        forcedObstacleType = (ObstacleType)json.GetInt("forcedObstacleType", 0);
        forcedElementType = (ElementType)json.GetInt("forcedElementType", 0);
    }

    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        UpdateJsonData(json);
        return json;
    }

    public void UpdateJsonData(WqJSONObject json)
    {
        json.Set("priorityBasedOnRemainNum", priorityBasedOnRemainNum);
        SetOrRemove("forcedObstacleType", (int)forcedObstacleType);
        SetOrRemove("forcedElementType", (int)forcedElementType);

        void SetOrRemove(string key, int type)
        {
            if (type == 0) json.Remove(key);
            else json.Set(key, type);
        }
    }
}
