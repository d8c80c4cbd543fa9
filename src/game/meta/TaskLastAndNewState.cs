using WqKit;

namespace Brisklume;

[Unbuilt("the task that was finished last, and those that it opened")]
public sealed class TaskLastAndNewState : CarriedSection
{
    public void ClearTaskLastAndNewState() => Reset();

    /// <summary>It belongs to the device, so another device's save begins anew.</summary>
    public void DeserializeFromJson(WqJSONObject? json, UserDataDeserializeType type)
    {
        if (type == UserDataDeserializeType.ServerOverride) Reset();
        else if (json != null) DeserializeFromJson(json);
    }
}
