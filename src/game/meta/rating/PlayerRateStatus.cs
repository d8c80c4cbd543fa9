using WqKit;

namespace Brisklume;

/// <summary>Whether the player should be asked what he thinks of the game, and how often he liked it.</summary>
public sealed class PlayerRateStatus
{
    public int Times { get; set; }

    /// <summary>The next finished task brings the question.</summary>
    public bool TriggerOnAnyTaskFinished { get; set; }
    public bool NeedPopUpBox { get; set; }

    public void Reset() => (Times, TriggerOnAnyTaskFinished, NeedPopUpBox) = (0, false, false);

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("playerRateTimes", Times);
        json.Add("triggerOnTask", TriggerOnAnyTaskFinished);
        json.Add("needPopUpBox", NeedPopUpBox);
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json) =>
        (Times, TriggerOnAnyTaskFinished, NeedPopUpBox) = (json.GetInt("playerRateTimes", 0), json.GetBool("triggerOnTask", false), json.GetBool("needPopUpBox", false));
}
